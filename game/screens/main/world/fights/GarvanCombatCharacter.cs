/*
 * Plays a hand's blocks, cheers and special attacks, and keeps its other animations out while a
 * special runs. A special is either a strike on the spot or a leap whose arrival starts the first
 * strike. From there AttackImpact makes the boss block, and AttackComplete strikes again or sends
 * the hand home, where EndSpecialAttack frees it. _performingSpecialAttack is the lock behind
 * this: IsFree reads it here, and the monsters read it through PerformingSpecialAttack. Configure
 * has to come first, because the hand counts as inactive until its representation is found.
 */
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>The fighting side of a hand. While it performs a special it does nothing else.</summary>
public class GarvanCombatCharacter : CombatCharacter<MonsterCombatCharacter>
{
    public const int MinLungeAttacks = 1;

    /// <summary>One more than there ever are.</summary>
    public const int MaxLungeAttacks = 3;

    [Stored] public string[] specialAttackAnimations = ["special"];
    [Stored] public string cheerAnimation = "victory";
    [Stored] public CombatEffect? specialAttackEffect;
    [Stored] public CombatEffect? lungeAttackEffect;
    [Stored] public CombatEffect? specialBlockEffect;

    /// <summary>What takes a light shade of the colour of the hand's beam.</summary>
    [Stored] public Particles[] ownColouredLayers = [];

    [Stored] public float lungeDuration = 0.2f;
    [Stored] public GarvanAudioData audioData = null!;

    private BossCombatCharacter? _boss;
    private int _lungeAttacksToPerform;
    private WorkerRepresentation? _representation;
    private bool _performingSpecialAttack;

    public override CombatCharacterAudioData AudioData => audioData;

    /// <summary>Whether the player has this hand.</summary>
    public bool Active => _representation is { Active: true };

    /// <summary>
    /// A hand whose object is switched off does not count as performing, so the monsters that ask
    /// are not held back by it.
    /// </summary>
    public bool PerformingSpecialAttack => _performingSpecialAttack && Object.Active;

    public MonsterCombatCharacter? Opponent => HasOpponent ? _opponents[0] : null;

    private bool IsFree => Active && !PerformingSpecialAttack;

    public void Configure(BossCombatCharacter boss, MonsterCombatCharacter opponent)
    {
        // Must come before the test, since Active is false while _representation is null. An
        // inactive hand returns with its boss and opponents unchanged.
        _representation ??= Get<WorkerRepresentation>();
        if (!Active)
            return;
        _boss = boss;
        Configure([opponent]);
    }

    public void PlayMeleeSpecialAttack()
    {
        if (IsFree)
            Strike(specialAttackEffect);
    }

    /// <summary>Leaps to a place in the world, strikes once or twice and comes back.</summary>
    public void PlayLungingSpecialAttack(Vector2 target, float lungeDelay)
    {
        if (!IsFree)
            return;
        // Set before the leap and not just at the strike, so that idle, attack, block and cheer
        // are already shut out during the delay and the flight.
        _performingSpecialAttack = true;
        _lungeAttacksToPerform = EngineRandom.Range(MinLungeAttacks, MaxLungeAttacks);
        Object.MoveTo(target, lungeDuration).Eased(Ease.OutQuint).Delayed(lungeDelay).OnComplete(PlaySingularLungeSpecialAttack);
    }

    /// <summary>Not during a special, which would never come to its end.</summary>
    public void Cheer()
    {
        if (!IsFree)
            return;
        animator.Set(cheerAnimation, loop: false);
        PlayIdleAnimation(0);
    }

    public override void PlayIdleAnimation(float delay)
    {
        if (IsFree)
            base.PlayIdleAnimation(delay);
    }

    public override void PlayBasicAttackAnimation()
    {
        if (IsFree)
            base.PlayBasicAttackAnimation();
    }

    public override void PlayBlockAnimation()
    {
        if (!IsFree)
            return;
        if (!HasOpponent)
        {
            Log.Warning("PlayBlockAnimation: _opponents array is null/empty!");
            return;
        }
        (Opponent == _boss ? specialBlockEffect : blockEffect)?.PlayEffect();
        BasePlayBlockAnimation();
    }

    /// <summary>
    /// Breaks off a running special and puts the hand back in its place before it idles, so that no
    /// leap is left to end in a strike.
    /// </summary>
    public override void AutomationStarted()
    {
        CancelSpecialAttack();
        lungeAttackEffect?.StopEffect();
        PlayIdleAnimationInstantly();
    }

    protected override void Created()
    {
        // Mixes 40 percent white into the beam's primary colour: a red of (0.5, 0, 0) becomes
        // (0.7, 0.4, 0.4). Without a beam effect the layers keep their own colours.
        if (beamInEffect is not null)
            foreach (var layer in ownColouredLayers)
                layer.StartColor = Color.Lerp(beamInEffect.colourPalette.primaryColour, Color.White, 0.4f);
    }

    protected override void Disabled() => CancelSpecialAttack();

    protected override void AttackImpact()
    {
        // A special is aimed at the boss even when the hand's configured opponent is a grunt;
        // ordinary blows take the base path.
        if (PerformingSpecialAttack)
            _boss?.PlayBlockAnimation();
        else
            base.AttackImpact();
    }

    protected override void AttackComplete()
    {
        if (!PerformingSpecialAttack)
            return;
        // A lunge that drew 2 goes to 1 and strikes again, then to 0 and heads home. A strike on
        // the spot has no count, stays at 0 and takes the same way home, which is how its lock is
        // released too.
        _lungeAttacksToPerform = Math.Max(0, _lungeAttacksToPerform - 1);
        if (_lungeAttacksToPerform > 0)
            PlaySingularLungeSpecialAttack();
        else
            Object.LocalMoveTo(Vector2.Zero, lungeDuration).Eased(Ease.OutQuint).OnComplete(EndSpecialAttack);
    }

    private void PlaySingularLungeSpecialAttack() => Strike(lungeAttackEffect);

    private void Strike(CombatEffect? effect)
    {
        PlaySpecialAttack();
        effect?.PlayEffect();
        PlaySound(audioData.GarvanEffectAudio);
    }

    private void PlaySpecialAttack()
    {
        if (!Active)
            return;
        if (specialAttackAnimations.Length == 0)
        {
            Log.Warning("PlaySpecialAttack: specialAttackAnimations array is null/empty!");
            return;
        }
        // The strike on the spot has no leap to set this. It comes before the call to the
        // opponent, whose OpponentPerformingSpecial is then already true.
        _performingSpecialAttack = true;
        Opponent?.PlayIdleAnimationInstantly();
        PlayOneOf(specialAttackAnimations);
    }

    private void EndSpecialAttack()
    {
        // Has to be cleared first, because PlayIdleAnimation does nothing while the lock is set.
        _performingSpecialAttack = false;
        PlayIdleAnimation(0);
    }

    private void CancelSpecialAttack()
    {
        (_performingSpecialAttack, _lungeAttacksToPerform) = (false, 0);
        // The move is killed before the position is reset; a tween still running would carry the
        // hand away again.
        Tweens.Kill(Object);
        Object.LocalPosition = Vector2.Zero;
    }
}
