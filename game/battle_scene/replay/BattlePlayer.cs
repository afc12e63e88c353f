using System.Collections;

namespace Vessick.Presentation;

/// <summary>Shows a battle that is decided already, one action after the other, and tells the game when all of it was seen.</summary>
public class BattlePlayer : Component, IInjectable
{
    public const string BGMBattleKey = "BGM_Battle";
    public const string BGMBossBattleKey = "BGM_BossBattle";

    /// <summary>The winners cheer one after the other, so many seconds apart.</summary>
    private const float CheerInterval = 0.08f;

    [Stored] public FighterGrid fighterGrid = null!;
    [Stored] public BattleSpeedupControls speedupControls = null!;
    [Stored] public BattleOptions? battleOptions;
    [Stored] public float endBattleDuration;

    private IResolver _resolver = null!;
    private IActionService _actionService = null!;
    private BattleResult _battleResult = null!;
    private Task? _shownAction;
    private bool _speedButtonsInitialized;
    private bool hasBattleStarted;
    private int roundIndex;
    private int actionIndex;
    private double _startedAt;

    public event Action<float>? onSpeedMultiplierChanged;
    public event Action<BattleResult>? onEndingBattle;

    public float SpeedMultiplier { get; private set; } = 1;

    /// <summary>From the last action until the scene goes.</summary>
    public bool IsEndingBattle { get; private set; }

    public float EndBattleDuration => endBattleDuration;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
    }

    public void StartBattle(BattleResult result)
    {
        SetupSpeedControls();
        if (hasBattleStarted)
        {
            Log.Warning("Battle has already begun!");
            return;
        }
        _startedAt = GameTime.RealSeconds;
        hasBattleStarted = true;
        roundIndex = actionIndex = 0;
        fighterGrid.HandleStartBattle();
        _battleResult = result;
        var battleType = _resolver.Resolve<IBattleProgressService>().LastSeenBattleType;
        var decided = _actionService.Get<BattleDecidedAction>();
        decided.Initialize(battleType, result);
        _actionService.Dispatch(decided);
        AudioManager.BGM.Play(battleType == BattleType.Boss ? BGMBossBattleKey : BGMBattleKey, 1);
        StartRoutine(BeginWhenAllStand());
    }

    public void SetSpeedMultiplier(float multiplier)
    {
        SpeedMultiplier = multiplier;
        onSpeedMultiplierChanged.Each(multiplier);
    }

    private IEnumerator BeginWhenAllStand()
    {
        yield return Wait.Until(() => fighterGrid.HaveTakenPlaces);
        StepBattle();
    }

    /// <summary>After the fighters have moved, so that a turn begins in the frame in which the one before it ends.</summary>
    protected override void LateUpdate()
    {
        if (_shownAction is { IsCompleted: true })
            StepBattle();
    }

    /// <summary>Goes on to the next action that takes time.</summary>
    private void StepBattle()
    {
        _shownAction = null;
        for (; roundIndex < _battleResult.Rounds.Count; roundIndex++, actionIndex = 0)
        {
            var actions = _battleResult.Rounds[roundIndex].Actions;
            while (actionIndex < actions.Count)
            {
                if (ExecuteAction(actions[actionIndex++]) is not { IsCompleted: false } shown)
                    continue;
                _shownAction = shown;
                return;
            }
        }
        HandleEndBattle();
    }

    /// <summary>An action that cannot be shown is left out: the battle has its outcome all the same.</summary>
    private Task? ExecuteAction(BattleAction action)
    {
        try
        {
            if (action.Id != BattleAction.StatusEffectUpdateActionId)
                return FighterOf(action.CurrentFighterState)?.StartAction(action);
            foreach (var state in action.TargetFighterStates ?? [])
                foreach (var change in state.StatusEffectResults ?? [])
                    FighterOf(state)?.HandleStatusEffectResult(change);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
        return null;
    }

    private FighterCharacterController? FighterOf(FighterState state) => fighterGrid.GetFighterCharacter(state.Team, state.LaneIndex);

    private void HandleEndBattle()
    {
        IsEndingBattle = true;
        var result = _battleResult;
        new DailyPvpBattleResultValidator(_resolver).Validate(ref result);
        if (_battleResult.Status is BattleCompletionStatus.Win or BattleCompletionStatus.Loss)
        {
            var winners = _battleResult.Status == BattleCompletionStatus.Win ? fighterGrid.PlayerFighterCharacters : fighterGrid.EnemyFighterCharacters;
            for (var lane = 0; lane < winners.Count; lane++)
                winners[lane]?.EnterVictoryState(lane * CheerInterval);
            StartRoutine(WaitForEndBattleIE());
        }
        else
        {
            EndBattle();
        }
        onEndingBattle.Each(_battleResult);
    }

    private IEnumerator WaitForEndBattleIE()
    {
        yield return Wait.Seconds(endBattleDuration);
        EndBattle();
    }

    private void EndBattle()
    {
        _battleResult.Duration = GameTime.RealSeconds - _startedAt;
        _battleResult.SpeedMultiplier = SpeedMultiplier;
        hasBattleStarted = false;
        speedupControls.ShowControls(false);
        AudioManager.BGM.Default.Play(1);
        var completed = _actionService.Get<BattleCompletedAction>();
        completed.Initialize(_battleResult);
        _actionService.Dispatch(completed);
    }

    /// <summary>The buttons go with the scene, and their listeners with them.</summary>
    private void SetupSpeedControls()
    {
        speedupControls.ShowControls(true);
        if (!_speedButtonsInitialized)
            foreach (var (index, button) in speedupControls.SpeedupButtons.Index())
                button.Button.onClickActions += () => OnSpeedupButtonClicked(index);
        _speedButtonsInitialized = true;
        OnSpeedupButtonClicked(0);
    }

    private void OnSpeedupButtonClicked(int index)
    {
        if (speedupControls.SpeedupButtons[index] is { State: BattleSpeedupButtonState.Locked, Tooltip: { } tooltip })
        {
            tooltip.Toggle();
            return;
        }
        SetSpeedMultiplier(speedupControls.GetSpeedValue(index));
        speedupControls.RefreshButtonStates(index);
    }
}
