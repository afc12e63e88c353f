/*
 * Shows what a fighter suffers. The skill code of the striking fighter calls ReceiveAction, which
 * picks out the states meant for this fighter and takes stuns before health, so that the pose
 * chosen after a blow already knows of the stun. ChangeHealth compares the new health with the one
 * shown and goes on to a flinch, a fall or getting up. A fatal blow with a flinch ends in Die when
 * the red flash is over, so for that time IsDefeated is true while _isDown is not.
 */
using System.Globalization;
using System.Numerics;
using SkillAction = Vessick.Presentation.Fighters.SkillAction;

namespace Vessick.Presentation;

// What a fighter suffers: blows, healing, stuns, and the end of the battle.
public partial class FighterCharacterController
{
    /// <summary>
    /// Seconds at normal speed; HoldStill divides them by the battle's speed, so at double speed
    /// 0.05 becomes 0.025.
    /// </summary>
    private const float HitStop = 0.05f;
    private const float HeavyHitStop = 0.1f;

    private static readonly Color Greyed = new(0.75f, 0.75f, 0.75f);

    [Stored] public Particles[] hitReactVfx = [];

    /// <summary>Over the head while the fighter is stunned.</summary>
    [Stored] public SceneObject? fazedParticleEffect;

    /// <summary>Over the head while the fighter is out.</summary>
    [Stored] public SceneObject? sulkEffect;

    [Stored] public Particles? victoryEffect;
    [Stored, AudioGroup] public string hitSound = "";
    [Stored, AudioGroup] public string heavyHitSound = "";
    [Stored, AudioGroup] public string deathSound = "";
    [Stored] public SoundWord? deathWord;
    [Stored] public Vector2 damageNumberOffset;
    [Stored] public FloatingNumber defaultDamageNumberStyle = null!;
    [Stored] public FloatingNumber criticalNumberStyle = null!;
    [Stored] public FloatingNumber healNumberStyle = null!;

    /// <summary>A share of the full health.</summary>
    [Stored] public float criticalDamageThresholdPercent;

    [Stored] public float hitReactAnimationDuration = 0.2f;
    [Stored] public float deathAnimationMixDuration = 0.1f;
    [Stored] public float hitFlashRedDuration = 0.05f;
    [Stored] public int flashAmount = 3;

    private int _currentHealth;
    private int _maxModifiedHealth;
    private bool isStunned;
    private bool _isDown;
    private bool _inVictoryState;
    private Tween? _flash;
    private Tween? _hitStop;

    public bool IsDefeated => _currentHealth == 0;

    public int GetCurrentHealth() => _currentHealth;

    /// <summary>Takes what the action does to this fighter, and nothing of what it does to others.</summary>
    public void ReceiveAction(BattleAction action, SkillAction skillAction)
    {
        foreach (var state in action.TargetFighterStates ?? [])
        {
            if (_fighterGrid.GetFighterCharacter(state.Team, state.LaneIndex) != this)
                continue;
            foreach (var result in state.StatusEffectResults ?? [])
                HandleStatusEffectResult(result);
            if (state.Health is { } health)
                ChangeHealth(health, state.Team, skillAction);
        }
    }

    public void HandleStatusEffectResult(StatusEffectResult result)
    {
        // Anything but a stun that comes or goes throws before the fighter's state is touched.
        if (result is not { type: StatusEffectType.Stunned, change: StatusEffectChange.Added or StatusEffectChange.Removed })
            throw new NotSupportedException($"A fighter cannot show {result}.");
        isStunned = result.change == StatusEffectChange.Added;
        ShowOverHead();
        // The end of a stun brings back the usual pose at once. A stun that is added changes just
        // the effect over the head here; its pose follows when Flinch queues Pose or Rest calls
        // ShowPose.
        if (!isStunned && !IsDefeated)
            ShowPose();
    }

    /// <summary>Cheers after some seconds, unless the fighter is out.</summary>
    public void EnterVictoryState(float delay = 0)
    {
        if (IsDefeated)
            return;
        (_inVictoryState, isStunned) = (true, false);
        hpBar.SetVisibility(BattleHPBarVisibility.HIDDEN);
        ShowOverHead();
        // _inVictoryState is set before the delay, so a ShowPose in between already cheers, and
        // Rest leaves the health bar hidden.
        Tweens.After(delay, Cheer).On(this);

        void Cheer()
        {
            animator.Set(victoryAnimation, loop: true)?.MixSeconds = 0.05f;
            Play(victoryEffect);
        }
    }

    public void Die()
    {
        // The end of a flash and ChangeHealth can both lead here, and a second call must not
        // repeat the sound and the fall.
        if (_isDown)
            return;
        _isDown = true;
        AudioManager.PlayOneShot(deathSound);
        animator.Set(defeatedAnimation, loop: false)?.MixSeconds = deathAnimationMixDuration;
        animator.Color = Greyed;
        hpBar.SetVisibility(BattleHPBarVisibility.HIDDEN);
        ShowOverHead();
        if (deathWord is not null)
            _fighterGrid.commotion.Say(deathWord, _idlePos, Speed);
    }

    /// <summary>
    /// Defeat outranks victory, and victory outranks a stun. It is worked out at each call, so
    /// health and flags must be set before it is asked.
    /// </summary>
    private string Pose => IsDefeated ? defeatedAnimation : _inVictoryState ? victoryAnimation : isStunned ? stunnedAnimation : idleAnimation;

    /// <summary>Who is down stays down: the animation begins standing.</summary>
    private void ShowPose()
    {
        if (animator.Current()?.Animation != Pose)
            animator.Set(Pose, loop: !IsDefeated);
    }

    private void ShowOverHead()
    {
        // Both effects go by _isDown and not by the health: the sulking begins with the fall, not
        // with the fatal blow.
        fazedParticleEffect?.Active = isStunned && !_isDown;
        sulkEffect?.Active = _isDown;
    }

    private void ChangeHealth(int health, BattleTeam team, SkillAction skillAction)
    {
        // Positive for a blow, negative for healing: from 100 to 70 gives 30, from 70 to 90 gives
        // -20.
        var damage = _currentHealth - health;
        _currentHealth = health;
        // The new health must be stored by now, since GetUp picks its pose by it.
        if (damage < 0)
            GetUp();
        hpBar.UpdateHealth(health, _maxModifiedHealth, Speed);
        ShowNumber(damage);
        _battleTeamStatsDisplay?.SubtractHealth(damage, team);
        // With a flinch the fall waits for the end of the flash; without one it comes at once.
        if (damage > 0 && skillAction.PlayHitReactVFX)
            Flinch(skillAction);
        else if (damage > 0 && IsDefeated)
            Die();
    }

    private void GetUp()
    {
        if (!_isDown)
            return;
        _isDown = false;
        animator.Color = Color.White;
        hpBar.SetVisibility(BattleHPBarVisibility.OPAQUE);
        ShowOverHead();
        ShowPose();
    }

    private void ShowNumber(int damage)
    {
        // The threshold is tested first: with a share of 0.25 and a full health of 200, 50 is
        // critical and 49 is not. With a share above zero, a change of zero takes the healing
        // style and reads "+0".
        var style = criticalDamageThresholdPercent * _maxModifiedHealth <= damage ? criticalNumberStyle : damage <= 0 ? healNumberStyle : defaultDamageNumberStyle;
        var text = (damage <= 0 ? "+" : "") + Math.Abs(damage).ToString(CultureInfo.CurrentCulture);
        style.Spawn(_fighterGrid.commotion.Object, _idlePos + Size * damageNumberOffset, text, Speed);
    }

    private void Flinch(SkillAction skillAction)
    {
        animator.Set(hitReactAnimation, loop: true)?.MixSeconds = 0.03f;
        // Nothing is queued for a fighter without health, so the hit animation goes on until Die
        // replaces it.
        if (!IsDefeated)
            animator.Queue(Pose, loop: true, hitReactAnimationDuration);
        if (hitReactVfx.Length > 0)
            Play(hitReactVfx[skillAction.UseRandomHitReactVFX ? EngineRandom.Range(0, hitReactVfx.Length) : 0]);
        HoldStill(skillAction);

        _flash?.Kill();
        // A flash cut short can leave the figure half red, and the new one has to begin and end on
        // white.
        animator.Color = Color.White;
        // An even number of passes ends on white again: 3 flashes are 6 passes of 0.05 seconds,
        // 0.3 in all at normal speed. The health is asked again at the end, so a fighter healed
        // meanwhile does not fall.
        _flash = animator.ColorTo(Palette.Red.Base, hitFlashRedDuration).Eased(Ease.Linear).Looped(2 * flashAmount, yoyo: true).AtSpeed(Speed).OnComplete(() =>
        {
            if (IsDefeated)
                Die();
        });
    }

    /// <summary>A blow has weight when both figures freeze on it. Nothing else stops.</summary>
    private void HoldStill(SkillAction blow)
    {
        // The timer of an earlier blow would let the figure go too soon.
        _hitStop?.Kill();
        animator.Speed = 0;
        // Speed is read again when the time is up, so a change during the stop is taken over.
        _hitStop = Tweens.After((blow.IsHeavy ? HeavyHitStop : HitStop) / Speed, () => animator.Speed = Speed).On(this);
    }

    private void Play(Particles? effect)
    {
        if (effect is null)
            return;
        // The speed is given at the start; a later change does not reach these particles, as they
        // are not in ownedEffectObjects.
        foreach (var particles in effect.Object.FindAllBelow<Particles>())
            particles.Speed = Speed;
        effect.Play();
    }
}
