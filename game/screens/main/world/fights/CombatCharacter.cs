using Harrowdell.Utils;

namespace Vessick.Presentation;

/// <summary>Somebody who takes part in the fight of a room.</summary>
public interface ICombatCharacter
{
    CombatCharacterAudioData AudioData { get; }
    SceneObject Object { get; }

    void SetAudioSource(AudioSource? audioSource);
    void PlayIdleAnimation(float delay);
    void PlayBlockAnimation();
    void PlayBasicAttackAnimation();
}

/// <summary>A figure that attacks, parries and rests. Its animations say when a blow lands and when an attack is over.</summary>
public abstract class CombatCharacter<T> : Component, ICombatCharacter where T : class, ICombatCharacter
{
    public const string ImpactEvent = "Impact";
    public const string CompleteEvent = "Complete";

    private const float BlockSeconds = 0.5f;

    [Stored] public Skeleton animator = null!;
    [Stored] public string[] idleAnimations = ["idle"];
    [Stored] public string[] blockAnimations = ["block"];
    [Stored] public string[] basicAttackAnimations = ["attack"];
    [Stored] public CombatEffect? blockEffect;
    [Stored] public CombatCharacterBeamInEffect? beamInEffect;

    protected T[] _opponents = [];

    private AudioSource? _audioSource;

    public abstract CombatCharacterAudioData AudioData { get; }

    public CombatCharacterBeamInEffect? BeamInEffect => beamInEffect;

    public bool HasOpponent => _opponents.Length > 0;

    public void Configure(T[] opponents)
    {
        _opponents = opponents;
        animator.EventPassed -= HandleAnimationStateEvent;
        animator.EventPassed += HandleAnimationStateEvent;
    }

    public void SetAudioSource(AudioSource? audioSource) => _audioSource = audioSource;

    /// <summary>Rests after what plays now: at its end, or so many seconds after its start.</summary>
    public virtual void PlayIdleAnimation(float delay)
    {
        // Behind an idle they would pile up faster than they are played.
        if (animator.Current() is not { Loop: true })
            animator.Queue(idleAnimations.RandomItem(), loop: true, delay);
    }

    public virtual void PlayBlockAnimation()
    {
        blockEffect?.PlayEffect();
        BasePlayBlockAnimation();
    }

    public virtual void PlayBasicAttackAnimation()
    {
        PlayOneOf(basicAttackAnimations);
        PlayIdleAnimation(0);
    }

    public virtual void PlayIdleAnimationInstantly() => animator.Set(idleAnimations.RandomItem(), loop: true);

    public abstract void AutomationStarted();

    /// <summary>Who is not seen is simply there.</summary>
    public void BeamIn()
    {
        if (Object.ActiveInHierarchy)
            beamInEffect?.PlayEffect();
    }

    /// <summary>No two figures breathe in step.</summary>
    protected override void Enabled()
    {
        if (animator.Set(idleAnimations.RandomItem(), loop: true) is { } idle)
            idle.Time = EngineRandom.Range(0, idle.Length);
    }

    protected override void Destroyed() => animator.EventPassed -= HandleAnimationStateEvent;

    protected virtual void AttackImpact()
    {
        if (!HasOpponent)
            return;
        PlaySound(AudioData.CharacterHitEffectAudio);
        foreach (var opponent in _opponents)
            opponent.PlayBlockAnimation();
    }

    protected virtual void AttackComplete() { }

    protected void BasePlayBlockAnimation()
    {
        PlayOneOf(blockAnimations);
        PlayIdleAnimation(BlockSeconds);
    }

    protected void PlayOneOf(string[] animations) => animator.Set(animations.RandomItem(), loop: false);

    protected void PlaySound(string groupId) => FightSounds.Play(groupId, _audioSource);

    private void HandleAnimationStateEvent(string name)
    {
        if (name == ImpactEvent)
            AttackImpact();
        else if (name == CompleteEvent)
            AttackComplete();
    }
}
