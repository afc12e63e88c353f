/*
 * Fits the general scheduling of limited-time activities to live events: an id is valid if event
 * settings resolve for it, and a new schedule or a change of its state is sent out as an action.
 * The service opens scheduling once it is initialized.
 */
namespace Plovent.Implementation;

/// <summary>Holds the window of the live event that runs or comes next.</summary>
public class EventScheduler : LimitedTimeActivityScheduler, IEventScheduler
{
    private IEntityResolver _entityResolver = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _entityResolver = resolver.Resolve<IEntityResolver>();
    }

    public override void Eject()
    {
        _entityResolver = null!;
        base.Eject();
    }

    public override void SetSchedulingError(string errorMessage) => base.SetSchedulingError("Event Scheduler: " + errorMessage);

    protected override bool ValidateActivityExists(string activityId) => _entityResolver.CanResolve<IEventSettings>(activityId);

    protected override void SendActivityScheduledAction()
    {
        var action = _actionService.Get<EventScheduledAction>();
        // The id is read at this moment, so it has to be set before this method is called; the
        // same holds for the state sent below.
        action.Initialize(ScheduledActivityId);
        _actionService.Dispatch(action);
    }

    protected override void SendScheduledActivityStateChangeAction()
    {
        var action = _actionService.Get<EventScheduleStateChangeAction>();
        action.Initialize(CurrentActivityScheduledState);
        _actionService.Dispatch(action);
    }
}

/// <summary>Takes schedules from its start on: the events' settings are loaded before the first one arrives.</summary>
public class EventSchedulerService : LimitedTimeActivitySchedulerService<EventScheduler>, IGameEventSchedulerService
{
    public override void Initialize(Action<IService>? callback = null)
    {
        base.Initialize(callback);
        // A static call on the base scheduler class, made last so that the base service is
        // initialized before schedules are taken.
        LimitedTimeActivityScheduler.SetReadyToScheduleActivity(true);
    }
}
