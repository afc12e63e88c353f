namespace Plovent.Tools;

/// <summary>The kinds of dialogs; each can be silenced as a whole.</summary>
public enum DialogId
{
    None,
    Ascension,
    GoalClaimed,
    UnitTargetHit,
    GachaReceived,
    EventRewardsClaimed,
    Modifier,
    EventEnded,
    ContentComplete,
    TimedActivatableEnded,
    TrackComplete,
    MilestoneTrackClaimed,
    TimedTrackClaimed,
}

public readonly record struct DialogData(DialogId dialogId, string title, string body, string button, Action? onClose);

/// <summary>The one message box of the canvas. What comes while it is up waits for its turn.</summary>
public class CanvasGenericDialog : Component
{
    [Stored] public Label _titleText = null!;
    [Stored] public Label _bodyText = null!;
    [Stored] public FlatButton _button = null!;
    [Stored] public Toggle _toggle = null!;

    private readonly Queue<DialogData> _dialogQueue = [];
    private readonly HashSet<DialogId> _ignoredIds = [];
    private DialogId _currentDialogId;
    private Action? _onClose;

    public event Action? onDialogOpened;

    public event Action? onAllDialogsClosed;

    public virtual DialogId currentDialogId => _currentDialogId;

    public virtual void Show(DialogId dialogId, string title, string body, string button = "Okay", Action? onClose = null) =>
        Show(new DialogData(dialogId, title, body, button, onClose));

    /// <summary>A dialog of a silenced kind is not seen, but closes like any other.</summary>
    public virtual void Show(DialogData data)
    {
        _toggle.IsOn = false;
        if (Object.Active)
        {
            _dialogQueue.Enqueue(data);
            return;
        }

        _onClose = data.onClose;
        if (_ignoredIds.Contains(data.dialogId))
        {
            PloventLog.Log($"Suppressed Dialog: {data.title} - {data.body}");
            FireCallback();
            ShowNextDialog();
            return;
        }

        Object.Active = true;
        _currentDialogId = data.dialogId;
        _toggle.Object.Active = !IsAnswer(data.dialogId);
        (_titleText.Text, _bodyText.Text, _button.Caption) = (data.title, data.body, data.button);
        onDialogOpened?.Invoke();
    }

    public virtual void Hide()
    {
        // The callback may open the next dialog: this one must be over by then.
        Object.Active = false;
        if (_toggle.IsOn)
            _ignoredIds.Add(_currentDialogId);
        _currentDialogId = DialogId.None;
        FireCallback();
        ShowNextDialog();
    }

    /// <summary>Drops all dialogs without closing them, and forgets which were silenced.</summary>
    public virtual void Clear()
    {
        Object.Active = false;
        _dialogQueue.Clear();
        _ignoredIds.Clear();
        _onClose = null;
        _currentDialogId = DialogId.None;
        onAllDialogsClosed?.Invoke();
    }

    protected override void Created() => _button.Clicked += HandleButtonClick;

    protected virtual void HandleButtonClick() => Hide();

    protected virtual void FireCallback()
    {
        var onClose = _onClose;
        _onClose = null;
        onClose?.Invoke();
    }

    /// <summary>What somebody has just asked for is never silenced: its button would seem dead.</summary>
    private static bool IsAnswer(DialogId id) => id is DialogId.None or DialogId.Modifier or DialogId.ContentComplete;

    protected virtual void ShowNextDialog()
    {
        if (Object.Active)
            return;
        if (_dialogQueue.TryDequeue(out var next))
            Show(next);
        else
            onAllDialogsClosed?.Invoke();
    }
}
