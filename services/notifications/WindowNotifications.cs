namespace Services;

/// <summary>
/// The notifications of a game that installs nothing: the schedule ends with the program. What falls due while the player is
/// elsewhere has the window call for them; with the window in front it is dropped.
/// </summary>
public sealed class WindowNotifications : INotifications
{
    private const int MostRemembered = 20;

    private readonly GameHost _host = GameHost.Current;
    private readonly Attention _attention = GameHost.Current.Part<Attention>();

    /// <summary>The earliest first.</summary>
    private readonly List<Notice> _scheduled = [];
    private readonly List<Notice> _shown = [];

    public WindowNotifications() => _attention.Rang += ShowWhatIsDue;

    public IReadOnlyList<Notice> Scheduled => _scheduled;

    /// <summary>The last few.</summary>
    public IReadOnlyList<Notice> Shown => _shown;

    /// <summary>A window needs nobody's leave to call for attention.</summary>
    public NoticePermission Permission => NoticePermission.Allowed;

    public void RequestPermission() { }

    public bool Initialize() => true;

    /// <summary>A window has one way to call, whatever the channel.</summary>
    public void RegisterChannel(NoticeChannel channel) { }

    public void Schedule(Notice notice)
    {
        Cancel(notice.Id);
        _scheduled.Insert(_scheduled.FindLastIndex(other => other.At <= notice.At) + 1, notice);
        SetAlarm();
    }

    public void Cancel(int id)
    {
        _scheduled.RemoveAll(notice => notice.Id == id);
        SetAlarm();
    }

    public bool IsScheduled(int id) => _scheduled.Exists(notice => notice.Id == id);

    private void SetAlarm() => _attention.AlarmAt = _scheduled.Count > 0 ? _scheduled[0].At : null;

    private void ShowWhatIsDue()
    {
        while (_scheduled is [var notice, ..] && notice.At <= _host.Clock.UtcNow)
        {
            _scheduled.RemoveAt(0);
            if (notice.RepeatsEvery is { Ticks: > 0 } interval)
                Schedule(notice with { At = _host.Clock.UtcNow + interval });
            if (!_host.HasFocus)
                Show(notice);
        }
        SetAlarm();
    }

    private void Show(Notice notice)
    {
        if (_shown.Count == MostRemembered)
            _shown.RemoveAt(0);
        _shown.Add(notice);
        _attention.Call(notice.Title);
        Platform.Current.Announce(notice.Title, notice.Text);
    }
}
