namespace Plovent.Implementation;

/// <summary>Frames the catch-up after the player was away. Not delivered to listeners of this class itself.</summary>
public abstract class OfflineAction : BaseAction
{
    /// <summary>The timers that ran out in the meantime.</summary>
    public ITimerListener[]? timerListeners { get; set; }

    /// <summary>Milliseconds away.</summary>
    public long timeOffline { get; set; }

    public override void ResetAction()
    {
        timerListeners = null;
        timeOffline = 0;
    }
}

/// <summary>The timers are about to catch up.</summary>
public class OfflineProgressStartAction : OfflineAction;

/// <summary>The timers have caught up.</summary>
public class OfflineProgressEndAction : OfflineAction;
