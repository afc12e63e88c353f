/*
 * Makes the monsters of a room fight, block and gloat, and hold back while a hand performs a
 * special. They learn of that through OpponentPerformingSpecial, which reads the hands' own state,
 * while the hands call back to make them idle or block. The boss's melee effect plays with the
 * animation, but its throw is only noted in _pendingRangedAttack and let go at AttackImpact.
 * Blocking, idling instantly or a melee blow clears that note, so a throw that was broken off does
 * not fly later.
 */
namespace Vessick.Presentation;

/// <summary>One of the Gloam, who wants its room back.</summary>
public abstract class MonsterCombatCharacter : CombatCharacter<GarvanCombatCharacter>
{
    /// <summary>
    /// Looks at the first two opponents. With none, or with a null array, neither pattern matches
    /// and the answer is false.
    /// </summary>
    public bool OpponentPerformingSpecial => _opponents is [{ PerformingSpecialAttack: true }, ..] or [_, { PerformingSpecialAttack: true }, ..];
}

/// <summary>A small Gloamling that scuffles with one hand.</summary>
public class GruntCombatCharacter : MonsterCombatCharacter
{
    [Stored] public string defeatedAnimation = "defeat";
    [Stored] public GruntAudioData audioData = null!;

    public override CombatCharacterAudioData AudioData => audioData;

    /// <summary>
    /// The hand has just set this grunt to idle for its special; the tests here and in
    /// PlayBlockAnimation keep it from moving again until the special is over.
    /// </summary>
    public override void PlayBasicAttackAnimation()
    {
        if (!OpponentPerformingSpecial)
            base.PlayBasicAttackAnimation();
    }

    public override void PlayBlockAnimation()
    {
        if (!OpponentPerformingSpecial)
            base.PlayBlockAnimation();
    }

    public override void AutomationStarted() => animator.Set(defeatedAnimation, loop: false);
}

/// <summary>The big Gloamling of a room: it gloats and throws things from behind its grunts, and strikes when they are gone.</summary>
public class BossCombatCharacter : MonsterCombatCharacter
{
    private const float VictorySeconds = 1;

    [Stored] public BossAudioData audioData = null!;
    [Stored] public string[] victoryAnimations = ["victory"];
    [Stored] public string[] specialAttackAnimations = ["attackRanged"];
    [Stored] public float victoryChance = 0.15f;
    [Stored] public float specialAttackChance = 0.15f;
    [Stored] public SceneObject[] rangedEffectsTransforms = [];

    /// <summary>One for each opponent.</summary>
    [Stored] public BossRangedEffect[] rangedEffects = [];

    /// <summary>
    /// When set, just the first throw of a volley goes out without the flash override.
    /// </summary>
    [Stored] public bool useSingleFlashForRangedAttacks;
    [Stored] public CombatEffect? meleeAttackEffect;
    [Stored] public CombatEffect? specialBlockEffect;

    /// <summary>
    /// Set by Configure: whether this boss shows its special block effect against a hand's special.
    /// </summary>
    private bool _specialBlock;
    private bool _pendingRangedAttack;

    public override CombatCharacterAudioData AudioData => audioData;

    /// <summary>It does not fight an empty room.</summary>
    private bool HasTarget => Array.Exists(_opponents, static opponent => opponent.Object.Active);

    public void Configure(bool specialBlock, GarvanCombatCharacter[] opponents)
    {
        _specialBlock = specialBlock;
        Configure(opponents);
    }

    public void AttemptVictoryOrSpecial()
    {
        if (!Object.Active || OpponentPerformingSpecial)
            return;
        // One roll serves both chances, stacked on each other. With the defaults 0.1 gives a
        // victory, 0.2 a ranged attack and 0.5 nothing.
        var roll = EngineRandom.Range(0f, 1f);
        if (roll <= victoryChance)
            PlayVictoryAnimation();
        else if (roll <= victoryChance + specialAttackChance)
            PlaySpecialAttackAnimation(ranged: true);
    }

    public void PlayVictoryAnimation()
    {
        PlayOneOf(victoryAnimations);
        PlayIdleAnimation(VictorySeconds);
    }

    public void PlaySpecialAttackAnimation(bool ranged)
    {
        // With no active opponent nothing changes, not even a throw that is still pending.
        if (!HasTarget)
            return;
        PlayOneOf(ranged ? specialAttackAnimations : basicAttackAnimations);
        // A throw waits for the impact of the animation, while a melee blow shows its effect and
        // sound at once. Assigning false for melee also drops an older throw.
        _pendingRangedAttack = ranged;
        if (!ranged)
        {
            meleeAttackEffect?.PlayEffect();
            PlaySound(audioData.BossMeleeEffectAudio);
        }
        PlayIdleAnimation(0);
    }

    public void StopRangedEffects()
    {
        _pendingRangedAttack = false;
        foreach (var effect in rangedEffects)
            effect.StopEffect();
    }

    public override void PlayBasicAttackAnimation()
    {
        if (!OpponentPerformingSpecial)
            PlaySpecialAttackAnimation(ranged: false);
    }

    public override void PlayBlockAnimation()
    {
        // The block takes the place of the throwing animation, so its throw must not be released
        // by a later impact.
        _pendingRangedAttack = false;
        if (_specialBlock && OpponentPerformingSpecial)
            specialBlockEffect?.PlayEffect();
        BasePlayBlockAnimation();
    }

    /// <summary>
    /// Reached when a hand begins a special against this boss, possibly in the middle of a blow.
    /// </summary>
    public override void PlayIdleAnimationInstantly()
    {
        StopRangedEffects();
        // The swipe of a blow that was broken off must not come without it.
        meleeAttackEffect?.StopEffect();
        base.PlayIdleAnimationInstantly();
    }

    public override void AutomationStarted() => PlayVictoryAnimation();

    protected override void AttackImpact()
    {
        // The throw is let go before the base handles the impact, and Throw clears the flag, so
        // each ranged animation throws once.
        if (_pendingRangedAttack)
            Throw();
        base.AttackImpact();
    }

    private void Throw()
    {
        var hasThrown = false;
        // The index ties an effect to its opponent, so rangedEffects must be at least as long as
        // _opponents. If opponent 0 is inactive and 1 and 2 are active, effect 1 plays as it is
        // and effect 2 gets the override when single flash is on.
        for (var i = 0; i < _opponents.Length; i++)
        {
            if (!_opponents[i].Object.Active)
                continue;
            rangedEffects[i].Configure(_opponents[i].Object);
            if (hasThrown && useSingleFlashForRangedAttacks)
                rangedEffects[i].SetPlayFlashOverride(true);
            rangedEffects[i].PlayEffect();
            hasThrown = true;
        }
        // Once for the whole volley, however many effects were played.
        PlaySound(audioData.BossRangedEffectAudio);
        _pendingRangedAttack = false;
    }
}

/// <summary>Where the boss of a fight stands.</summary>
public class BossAnchor : Component
{
    [Stored] public BossCombatCharacter boss = null!;

    public BossCombatCharacter Boss => boss;

    public void DestroyChildren()
    {
        // Goes backwards so that removing a child does not shift the ones still to be destroyed.
        for (var i = Object.Children.Count - 1; i >= 0; i--)
            Object.Children[i].DestroyNow();
    }

    public void Cleanup() => DestroyChildren();
}
