namespace Vessick.Presentation;

/// <summary>The daily battle's tile, which follows its schedule.</summary>
public class DailyBattleBattleHubModeContainer : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public SceneObject activeContainer = null!;
    [Stored] public SceneObject inactiveContainer = null!;
    [Stored] public BaseButton openDailyBattlePanelButton = null!;

    private IActionService? _actionService;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<DailyBattleScheduleStateChangeAction>(OnDailyBattleScheduleStateChange, 500);
    }

    public void Eject()
    {
        _actionService?.Unsubscribe<DailyBattleScheduleStateChangeAction>(OnDailyBattleScheduleStateChange);
        _actionService = null;
    }

    protected override void Deinitialise()
    {
        Eject();
        base.Deinitialise();
    }

    private void OnDailyBattleScheduleStateChange(DailyBattleScheduleStateChangeAction action)
    {
        var isScheduled = LimitedTimeActivityUtils.IsActivityScheduled(action.State);
        (activeContainer.Active, inactiveContainer.Active) = (isScheduled, !isScheduled);
        openDailyBattlePanelButton.Object.Active = action.State == LimitedTimeActivityScheduledState.Active;
    }
}
