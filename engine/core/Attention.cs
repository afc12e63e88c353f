namespace Engine;

/// <summary>How a game reaches a player who is elsewhere: an alarm that also rings while no frames run, and a call that the window passes on.</summary>
public sealed class Attention
{
    private readonly GameHost _host = GameHost.Current;

    public Attention()
    {
        _host.During(FrameStage.FinishedWork, RingIfDue);
        _host.FocusChanged += hasFocus =>
        {
            if (hasFocus)
                Call(null);
        };
    }

    public event Action? Rang;

    /// <summary>The window is to show another <see cref="Reason"/>, or none.</summary>
    public event Action? Called;

    /// <summary>By the device's clock, in UTC. It is taken back when it rings.</summary>
    public DateTime? AlarmAt { get; set; }

    public TimeSpan? UntilAlarm => AlarmAt - _host.Clock.UtcNow;

    /// <summary>Why the window asks for the player; none once they are back.</summary>
    public string? Reason { get; private set; }

    public void Call(string? reason)
    {
        if (reason is null && Reason is null)
            return;
        Reason = reason;
        Called?.Invoke();
    }

    /// <summary>For whoever waits while the game is paused.</summary>
    public void RingIfDue()
    {
        if (UntilAlarm is not { Ticks: <= 0 })
            return;
        AlarmAt = null;
        _host.Run(() => _host.Guard(() => Rang?.Invoke()));
    }
}
