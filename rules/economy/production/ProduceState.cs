/*
 * Runs one cycle of a collector on a timer that does not loop. Enter builds the timer on the saved
 * record and subscribes, UpdateProgression takes in the progress, and OnTimerEnded moves the
 * collector on to waiting for collection. Exit ends the subscription.
 */
namespace Plovent.Implementation;

/// <summary>One cycle is running; its end waits for the player.</summary>
public class ProduceState : IProduceState, ITimerListener, IInjectable
{
    private ITimerSubscription? _timerSubscription;
    private IBaseCollectorEntity _baseCollectorEntity = null!;
    private ITimerService _timerService = null!;

    public string generatorStateType => "Produce";
    public bool canBuy => false;
    public bool canIncrementGeneratorUnit => true;
    public bool canCollect => false;
    public bool canAutomate => true;
    public float progress { get; private set; }
    public ITimerSubscription? timerSubscription => _timerSubscription;

    public void Inject(IResolver resolver) => _timerService = resolver.Resolve<ITimerService>();

    public void Enter(IBaseCollectorEntity entity, IGeneratorState? previousState)
    {
        _baseCollectorEntity = entity;
        // The start time is read from the saved record and not set here, so production must
        // already have begun there.
        _timerSubscription = new ProductionTimer(entity.baseCollectorEntitySavedData, entity.duration, loop: false);
        _timerService.Subscribe(this);
    }

    public void Exit(IGeneratorState? nextState) => _timerService.Unsubscribe(this);

    /// <summary>A changed speed counts from the start that the cycle already has, which may end it at once.</summary>
    public void RefreshTimer()
    {
        // Needs an earlier Enter. A cycle started at 1000 with 600 ms ends at 1600; shortened to
        // 300 ms it ends at 1300.
        _timerSubscription!.duration = _baseCollectorEntity.duration;
        _timerService.Subscribe(this);
    }

    public void UpdateProgression(float progression) => progress = progression;

    public void OnTimerEnded(long count)
    {
        progress = 1;
        _baseCollectorEntity.ChangeState<IWaitToCollectState>();
    }
}
