namespace Vessick.Presentation;

/// <summary>Counts down to the start of what is scheduled, or to its end while it runs. Afterwards the texts keep what they showed last.</summary>
public abstract class LimitedTimeActivityTimerDisplay : Component, IInjectable
{
    [Stored] public Label[] timerTexts = [];

    protected ILimitedTimeActivitySchedulerService? _limitedTimeActivitySchedulerService;
    private long _shownTicks = -1;

    public abstract void Inject(IResolver resolver);

    /// <summary>Whether what is scheduled is not what the texts speak of.</summary>
    protected virtual bool IsOver => false;

    protected override void Enabled() => Update();

    protected override void Update()
    {
        if (_limitedTimeActivitySchedulerService?.LimitedTimeActivityScheduler is not { HasActivityScheduled: true } scheduler || IsOver)
            return;
        var ticks = scheduler.CurrentActivityScheduledState == LimitedTimeActivityScheduledState.Future ? scheduler.TicksUntilStartDate : scheduler.TicksUntilEndDate;
        if (ticks <= 0)
            return;
        ticks = Utils.TimeFormat.AsShown(TimeSpan.FromTicks(ticks)).Ticks;
        if (ticks == _shownTicks)
            return;
        _shownTicks = ticks;
        var text = Utils.TimeFormat.TimerOutput(TimeSpan.FromTicks(ticks));
        foreach (var label in timerTexts)
            label.Text = text;
    }
}

public class EventTimerDisplay : LimitedTimeActivityTimerDisplay
{
    private ICurrencyService? _currencyService;

    /// <summary>Inside an event that is over nobody is told of the next one.</summary>
    protected override bool IsOver => _currencyService?.isTillClosed == true;

    public override void Inject(IResolver resolver)
    {
        _limitedTimeActivitySchedulerService = resolver.Resolve<IGameEventSchedulerService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
    }
}

public class DailyBattleTimerDisplay : LimitedTimeActivityTimerDisplay
{
    public override void Inject(IResolver resolver) => _limitedTimeActivitySchedulerService = resolver.Resolve<IDailyBattleSchedulerService>();
}
