namespace Vessick.Presentation;

/// <summary>Tells that there is no connection, or that a download failed; closing it tries again.</summary>
public class NetworkConnectionLostPanel : Panel, IInjectable
{
    public const string TitleTerm = "UIStatic/NetworkConnectionLost/Title";
    public const string BodyTerm = "UIStatic/NetworkConnectionLost/Body";

    [Stored] public Label? titleText;
    [Stored] public Label? descriptionText;

    private IActionService? _actionService;
    private bool _retryDownloadOnPanelClose;
    private bool _retryNetworkConnectionOnPanelClose;

    public virtual void Inject(IResolver resolver) => _actionService = resolver.Resolve<IActionService>();

    public void SetRetryDownload(bool retry) => _retryDownloadOnPanelClose = retry;

    public void SetRetryNetworkConnection(bool retry) => _retryNetworkConnectionOnPanelClose = retry;

    public void ShowWithCustomText(string title, string description)
    {
        Show();
        SetTexts(title, description);
    }

    /// <summary>Takes the last part of the text's term.</summary>
    public void ShowDownloadFailed(string reason) => ShowWithCustomText(QvTranslation.Get(TitleTerm + "/DownloadFailed"), QvTranslation.Get($"{BodyTerm}/{reason}"));

    protected override void OnShow()
    {
        base.OnShow();
        SetTexts(QvTranslation.Get(TitleTerm), QvTranslation.Get(BodyTerm));
    }

    protected override void OnHide()
    {
        // Each flag is cleared first: the retry may fail at once and show this panel again.
        if (_retryDownloadOnPanelClose)
        {
            _retryDownloadOnPanelClose = false;
            _actionService?.Dispatch<RetryDownloadAction>();
        }
        if (_retryNetworkConnectionOnPanelClose)
        {
            _retryNetworkConnectionOnPanelClose = false;
            _actionService?.Dispatch<NetworkConnectivityRetryAction>();
        }
        base.OnHide();
    }

    protected override void Deinitialise()
    {
        _actionService = null;
        base.Deinitialise();
    }

    private void SetTexts(string title, string description)
    {
        if (titleText is not null)
            titleText.Text = title;
        if (descriptionText is not null)
            descriptionText.Text = description;
    }
}

/// <summary>The live event cannot go on; closing it leads back to the main game.</summary>
public class ForceExitEventPanel : IdleGamePanel
{
    private IEventConductorService? _eventConductorService;

    public override void Inject(IResolver resolver) => _eventConductorService = resolver.Resolve<IEventConductorService>();

    public override void Eject() => _eventConductorService = null;

    public override void InitializeIdleGameReferences() { }

    public override void CleanupIdleGameReferences() { }

    public override void OnBackPressed() { }

    protected override void ClosePanel()
    {
        base.ClosePanel();
        _eventConductorService?.ExitEvent();
    }
}

/// <summary>The same for want of a connection, with texts of its own. One that still waits when the line is back never comes.</summary>
public class NoConnectionForceExitEventPanel : ForceExitEventPanel
{
    private IActionService? _actionService;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<NetworkConnectionStatusChangedAction>(OnConnectionChanged);
    }

    public override void Eject()
    {
        _actionService?.Unsubscribe<NetworkConnectionStatusChangedAction>(OnConnectionChanged);
        _actionService = null;
        base.Eject();
    }

    private void OnConnectionChanged(NetworkConnectionStatusChangedAction action)
    {
        if (action.IsConnected)
            PanelManager.Instance.TakeBack(this);
    }
}
