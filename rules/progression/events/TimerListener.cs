/*
 * Ties an action to the end of a time span: the constructor registers the listener with the timer
 * service, OnTimerEnded runs the action, and Cleanup withdraws it. EventTimerListener behaves the
 * same under a further interface.
 */
namespace Plovent.Implementation;

/// <summary>Calls back once, at a moment of the game's time. It runs from its making on.</summary>
public class TimerListener : ITimerListener
{
    private readonly ITimerService _timerService;
    private readonly Action? _endAction;

    public TimerListener(ITimerService timerService, DateTime startTime, DateTime endTime, Action? endAction)
    {
        _timerService = timerService;
        _endAction = endAction;
        // Set before Subscribe, so the service receives a listener whose times are known.
        // TimerSubscription takes the end first.
        timerSubscription = new TimerSubscription(endTime, startTime);
        timerService.Subscribe(this);
    }

    public ITimerSubscription? timerSubscription { get; private set; }

    public void UpdateProgression(float progression) { }

    public void OnTimerEnded(long count) => _endAction?.Invoke();

    /// <summary>
    /// Needed to stop a timer early; the action is not run by it.
    /// </summary>
    public void Cleanup()
    {
        _timerService.Unsubscribe(this);
        timerSubscription = null;
    }
}

public class EventTimerListener(ITimerService timerService, DateTime startTime, DateTime endTime, Action? endAction)
    : TimerListener(timerService, startTime, endTime, endAction), IEventTimerListener;
