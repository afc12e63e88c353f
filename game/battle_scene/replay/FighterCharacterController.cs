/*
 * Sets a fighter up and shows what can be known of it before the fight: health, power, tags and
 * skills. FighterGrid puts the fighter into its slot and then calls Initialise, which fills the
 * fields that its reactions and turns rely on. UpdateFighterData shows everything afresh for new
 * data, and SetIdleBattlePosition hides all but the health once the battle has begun and notes the
 * place to which the fighter returns. The battle's speed is handed on to the animation, the
 * running move and the living effects.
 */
using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>One fighter in one battle: what it shows of itself beforehand, what it suffers, and what it does when its turn has come.</summary>
public partial class FighterCharacterController : Component, ICheckedData
{
    [Stored] public Skeleton animator = null!;

    /// <summary>Figure and shadow: what leaves the lane for a blow.</summary>
    [Stored] public SceneObject body = null!;

    [Stored] public string idleAnimation = "idle";
    [Stored] public string hitReactAnimation = "hit";
    [Stored] public string stunnedAnimation = "stunned";
    [Stored] public string defeatedAnimation = "defeat";
    [Stored] public string victoryAnimation = "victory";
    [Stored] public string landingAnimation = "beamIn";

    /// <summary>Where that animation is entered: the beam has done most of the falling.</summary>
    [Stored] public float landingTrackTime;

    [Stored] public Color indicatorColor = Color.White;
    [Stored] public FighterCanvas fighterCanvas = null!;
    [Stored] public BattleHPBar hpBar = null!;
    [Stored] public SceneObject battlePowerObject = null!;
    [Stored] public Label powerLevel = null!;
    [Stored] public TagFilterItem[] tagIcons = [];
    [Stored] public SkillTagRowItemIcon[] skillIcons = [];
    [Stored] public LevelLockedAbility[] skillTooltipHandlers = [];
    [Stored] public float statsAnimationDuration = 0.5f;

    private FighterGrid _fighterGrid = null!;
    private BattleTeamStatsDisplay? _battleTeamStatsDisplay;
    private IBattleData _battleData = null!;
    private ITagDatabase _tagDatabase = null!;
    private IBattleSystemDatabase _battleSystemDatabase = null!;
    private BattlePlayer? _battlePlayer;
    private Routine? _powerCount;
    /// <summary>
    /// What has already gone into the team's total, so that DisplayPower can add just the
    /// difference.
    /// </summary>
    private double _displayedBattlePower;
    /// <summary>
    /// In the world, and set by SetIdleBattlePosition. Damage numbers, the death word and moves of
    /// type Idle go by it, so that call has to come before the first turn.
    /// </summary>
    private Vector2 _idlePos;

    public IFighterData FighterData { get; private set; } = null!;
    public Color IndicatorColor => indicatorColor;

    /// <summary>
    /// Normal speed as long as Initialise has not run.
    /// </summary>
    private float Speed => _battlePlayer?.SpeedMultiplier ?? 1;

    /// <summary>How large the lane shows its fighter.</summary>
    private float Size => Object.WorldMatrix.M22;

    public void Initialise(FighterGrid fighterGrid, BattleTeamStatsDisplay? battleTeamStatsDisplay, IResolver resolver, IFighterData fighterData, IBattleData battleData, BattlePlayer battlePlayer)
    {
        (_fighterGrid, _battleTeamStatsDisplay, FighterData, _battleData, _battlePlayer) = (fighterGrid, battleTeamStatsDisplay, fighterData, battleData, battlePlayer);
        _tagDatabase = resolver.Resolve<ITagDatabase>();
        _battleSystemDatabase = resolver.Resolve<IBattleSystemDatabase>();
        battlePlayer.onSpeedMultiplierChanged += OnSpeedMultiplierChanged;
        // Throws unless the grid already counts this fighter to a team, so its slot must be filled
        // before Initialise is called.
        fighterCanvas.Initialize(this, fighterGrid);
        // Nobody breathes in step with a neighbour.
        animator.Set(idleAnimation, loop: true)?.Time = fighterGrid.GetLaneIndex(this) * 0.7f;
        // The event tells of later changes; the speed at which the battle already runs is taken
        // over here.
        OnSpeedMultiplierChanged(Speed);
        SetVisualState();
    }

    public void DeInitialise() => hpBar.CleanupDividers();

    /// <summary>Steps out of the beam.</summary>
    public void Land()
    {
        // Without a blend, or the idle pose set by Initialise would show through the landing.
        if (animator.Set(landingAnimation, loop: false) is { } landing)
            (landing.Time, landing.MixSeconds) = (landingTrackTime, 0);
        animator.Queue(idleAnimation, loop: true);
    }

    public void UpdateFighterData(IFighterData fighterData)
    {
        FighterData = fighterData;
        SetVisualState();
    }

    /// <summary>
    /// Puts the shown health back to full. That suits a team being chosen, but in a fight it would
    /// undo the blows.
    /// </summary>
    public void SetVisualState()
    {
        var baseHealth = FighterData.GetHealthForBattle(null);
        _currentHealth = _maxModifiedHealth = FighterData.GetHealthForBattle(_battleData);
        // Null leaves the battle out of the reckoning: with 100 usually and 120 in this battle,
        // the bar is told both.
        if (baseHealth < _maxModifiedHealth)
            hpBar.SetHPBarSize(_maxModifiedHealth, baseHealth, statsAnimationDuration);
        hpBar.SetupHPBar(_currentHealth, _maxModifiedHealth);
        ShowPower();
        ShowTags();
        ShowSkills();
    }

    /// <summary>From now on only the health is told.</summary>
    public void SetIdleBattlePosition()
    {
        // The grid calls this again whenever it moves the lanes after the start, so the last call
        // leaves the place where the fighter fights.
        _idlePos = Object.Position;
        battlePowerObject.Active = false;
        foreach (var icon in tagIcons)
            icon.Object.Active = false;
        foreach (var icon in skillIcons)
            icon.Object.Active = false;
    }

    public IEnumerable<string> FindFaults()
    {
        foreach (var container in skillAnimationSequencePairs)
        {
            if (container.skillId.Contains(' '))
                yield return "Skill IDs should not have any spaces.";
            foreach (var step in container.skillActions.Concat(container.secondarySkillActions))
            {
                // A skeleton without data counts as having no animations, so a step that names one
                // is a fault, while a step that names none passes.
                if (!Array.TrueForAll(step.animations, animation => animator.Data?.HasAnimation(animation) == true))
                    yield return $"Character is assigned {container.skillId} that has an animation not present in the rig";
                foreach (var fault in step.battleSystemSkillVisual?.FindFaults() ?? [])
                    yield return fault;
            }
        }
    }

    protected override void Destroyed()
    {
        // A fighter destroyed before Initialise has no player to leave.
        _battlePlayer?.onSpeedMultiplierChanged -= OnSpeedMultiplierChanged;
        _actionShown?.TrySetResult();
    }

    private void OnSpeedMultiplierChanged(float speed)
    {
        // A figure frozen by a blow stays frozen; the end of the stop gives it the new speed.
        animator.Speed = _hitStop is { IsAlive: true } ? 0 : speed;
        currentMoveTween?.Speed = speed;
        ownedEffectObjects.RemoveAll(static effect => !effect.IsAlive());
        foreach (var effect in ownedEffectObjects)
            effect.SetSpeedMultiplier(speed);
    }

    /// <summary>What the battle's tags add is counted up before the player's eyes.</summary>
    private void ShowPower()
    {
        battlePowerObject.Active = true;
        double usual = FighterData.GetPowerForBattle(null), here = FighterData.GetPowerForBattle(_battleData);
        // A count still running would go on adding to the team's total beside the new one.
        StopRoutine(_powerCount);
        _displayedBattlePower = 0;
        // A count needs something to add, a duration to divide by and an active object; otherwise
        // the full power stands there at once.
        var counts = usual < here && statsAnimationDuration > 0 && Object.ActiveInHierarchy;
        DisplayPower(counts ? usual : here);
        if (counts)
            _powerCount = StartRoutine(CountPower(usual, here));
    }

    private IEnumerator CountPower(double from, double to)
    {
        for (var time = 0f; time < 1;)
        {
            yield return Wait.Frame;
            // Goes by the frame's time without the battle's speed. Frames of 0.1 in a duration of
            // 0.5 add 0.2 each, and the cap at 1 makes the count end on exactly the full power.
            time = MathF.Min(1, time + GameTime.Delta / statsAnimationDuration);
            // Slow at both ends: after a quarter of the time 0.15625 of the way is done, so from
            // 100 to 140 it shows 106.25.
            DisplayPower(double.Lerp(from, to, time * time * (3 - 2 * time)));
        }
    }

    private void DisplayPower(double power)
    {
        powerLevel.Text = new BattlePower(power).ToString();
        // The first call adds the whole power, as nothing was displayed before, and later ones add
        // their increase: 100, then 6.25. Enemies are left out, since the grid hands over their
        // total in one go.
        if (_fighterGrid.GetBattleTeam(this) == BattleTeam.Player)
            _battleTeamStatsDisplay?.AddGarvanBattlePower(power - _displayedBattlePower);
        _displayedBattlePower = power;
    }

    private void ShowTags()
    {
        var carried = _battleData.GetAllTags(TagResolution.All).Where(tag => FighterData.HasTag(tag.Tag.Id, tag.Type));
        // Zip ends with the shorter side: with three chips and five tags, the last two tags are
        // not shown.
        foreach (var (chip, (tag, type)) in tagIcons.Zip(carried))
        {
            chip.Object.Active = true;
            chip.Configure(tag, type, _tagDatabase.GetTagIcon(tag.Id, type), tag.Modifier);
        }
    }

    private void ShowSkills()
    {
        // A whole division: of five lanes, 0 and 1 are the upper half.
        var isInUpperHalf = _fighterGrid.GetLaneIndex(this) < _battleSystemDatabase.NumLanes / 2;
        // Skills without an icon are dropped before the pairing, so they do not use up a place.
        foreach (var (icon, handler, skill) in skillIcons.Zip(skillTooltipHandlers, FighterData.Skills.Where(static skill => skill.Icon is not null)))
        {
            icon.Object.Active = true;
            icon.SetIcon(skill.Icon);
            handler.SetState(0, 0, isInUpperHalf);
            var (title, description) = skill.GetSkillDetails();
            handler.tooltip?.SetText(title, description);
            handler.altTooltip?.SetText(title, description);
        }
    }
}
