using System.Collections;

namespace Vessick.Presentation;

/// <summary>
/// Has the fighters of a room trade blows, with pauses of any length between them, and breaks in with a special when told to.
/// A fight that is switched off with its room goes on when the room is back.
/// </summary>
public abstract class AttackSequence : Component
{
    /// <summary>What is seen of this fight alone; the hands belong to both fights of a room.</summary>
    [Stored] public SceneObject sequenceTransform = null!;

    [Stored] public float minAttackInterval = 1.2f;
    [Stored] public float maxAttackInterval = 2.5f;
    [Stored] public BossAnchor bossAnchor = null!;

    /// <summary>A hand is the first child of its anchor.</summary>
    [Stored] public SceneObject[] garvanParentAnchors = [];

    private GeneratorAudioComponent? generatorAudioComponent;
    private Routine? _basicAttack;
    private Routine? _specialAttack;

    public abstract IReadOnlyList<ICombatContainer> CombatContainers { get; }

    /// <summary>Whether the fight was started and not stopped since; it runs only while its object is active.</summary>
    public bool IsDue { get; private set; }

    public AudioSource? AudioSource => generatorAudioComponent?.GeneratorAudioSource;

    /// <summary>Shows the fight and tells everybody who their opponents are, or stops and hides it.</summary>
    public void Configure(bool active)
    {
        generatorAudioComponent = Object.FindAbove<GeneratorAudio>()?.GeneratorAudioComponent;
        sequenceTransform.Active = active;
        if (active)
            ConfigureCharacters();
        else
            StopSequence();
    }

    public void StartSequence()
    {
        sequenceTransform.Active = true;
        StartBasicAttackSequence();
    }

    /// <summary>The first blow comes at once, or after a pause.</summary>
    public void StartBasicAttackSequence(float pause = 0)
    {
        ResetBasicAttack();
        IsDue = true;
        if (Object.ActiveInHierarchy)
            _basicAttack = StartRoutine(BasicAttackSequence_IE(pause));
    }

    public void StartSpecialAttackSequence()
    {
        if (!Object.ActiveInHierarchy || !sequenceTransform.Active)
            return;
        ResetBasicAttack();
        ResetSpecialAttack();
        _specialAttack = StartRoutine(SpecialAttackSequence_IE());
    }

    public void StopSequence()
    {
        IsDue = false;
        ResetBasicAttack();
        ResetSpecialAttack();
    }

    /// <summary>Rooms that come back together must not fight in step.</summary>
    protected override void Enabled()
    {
        if (IsDue)
            StartBasicAttackSequence(EngineRandom.Range(0.1f, minAttackInterval));
    }

    protected override void Disabled()
    {
        ResetBasicAttack();
        ResetSpecialAttack();
    }

    protected abstract void ConfigureCharacters();

    protected abstract IEnumerator DoSpecialAttack();

    protected virtual void InitiateAttacks()
    {
        for (var i = 0; i < CombatContainers.Count; i++)
            DoBasicAttack(ShouldGarvansPerformBasicAttack() ? CombatContainers[i].Garvans : CombatContainers[i].Monsters);
    }

    protected virtual bool ShouldGarvansPerformBasicAttack() => EngineRandom.Range(0, 2) == 0;

    protected static T? FirstBelow<T>(SceneObject anchor) where T : class => anchor.Children.Count > 0 ? anchor.Children[0].Get<T>() : null;

    private static void DoBasicAttack(ICombatCharacter[] attackers)
    {
        foreach (var attacker in attackers)
            if (attacker.Object.Active)
                attacker.PlayBasicAttackAnimation();
    }

    private static void DoIdle(ICombatCharacter[] characters)
    {
        foreach (var character in characters)
            if (character.Object.Active)
                character.PlayIdleAnimation(0);
    }

    private IEnumerator BasicAttackSequence_IE(float pause)
    {
        for (var i = 0; i < CombatContainers.Count; i++)
            DoIdle(CombatContainers[i].Characters);
        while (true)
        {
            for (; pause > 0; pause -= GameTime.Delta)
                yield return Wait.Frame;
            InitiateAttacks();
            pause = EngineRandom.Range(minAttackInterval, maxAttackInterval);
            yield return Wait.Frame;
            pause -= GameTime.Delta;
        }
    }

    private IEnumerator SpecialAttackSequence_IE()
    {
        yield return DoSpecialAttack();
        StartBasicAttackSequence();
    }

    private void ResetBasicAttack()
    {
        StopRoutine(_basicAttack);
        _basicAttack = null;
    }

    private void ResetSpecialAttack()
    {
        StopRoutine(_specialAttack);
        _specialAttack = null;
    }
}
