/*
 * Connects a load run to what the player sees and hears. A start method picks the panel and the
 * closing music, then InitialiseController shows the panel, subscribes to the run's actions and
 * starts the loading music. Progress goes to the active panel, while download and connection
 * actions open panels found through the panel manager. Completion, by action or by
 * CompleteLoading, changes the music and hides the panel but keeps the subscriptions; those go
 * with Cleanup, on destruction or when the next run starts.
 */
namespace Vessick.Presentation;

/// <summary>Covers the screen during each load run, follows its progress and plays its music.</summary>
public class LoadingPanelController : Component, ILoadingPanelController
{
    private const float MusicFade = 1;

    [Stored] public LoadingPanel? loadingPanel;
    [Stored] public EventLoadingPanel? eventLoadingPanel;

    /// <summary>
    /// The panel chosen for the current run, which may be null; Cleanup leaves it set, so it can
    /// still be hidden afterwards.
    /// </summary>
    private LoadingPanel? _activeLoadingPanel;
    private IStartup? _startup;
    private IActionService? _actionService;
    private bool _playDefaultBGM;

    /// <summary>
    /// Does nothing here; a derived controller can use it to prepare before StartLoading or
    /// StartLoadingForEvent is called.
    /// </summary>
    public virtual void Configure(bool loadingIntoEvent) { }

    public virtual void StartLoading(IStartup startup, IActionService actionService) =>
        InitialiseController(loadingPanel, playDefaultBGM: true, startup, actionService);

    /// <summary>
    /// Falls back to the plain panel when there is no event panel or it cannot be configured. The
    /// music that follows is still that of the event, as the flag does not depend on the panel.
    /// </summary>
    public void StartLoadingForEvent(IStartup startup, IActionService actionService) =>
        InitialiseController(eventLoadingPanel?.ConfigureForActiveEvent() == true ? eventLoadingPanel : loadingPanel, playDefaultBGM: false, startup, actionService);

    public virtual void CompleteLoading() => OnExitLoading();

    public void Cleanup()
    {
        // The action service and the startup are set and cleared together, so this one check
        // covers both, and a repeated call does nothing.
        if (_actionService is not null)
        {
            _actionService.Unsubscribe<NetworkConnectivityRequestAction>(OnNetworkConnectivityRequested);
            _actionService.Unsubscribe<DownloadFailedAction>(OnDownloadFailed);
            _actionService.Unsubscribe<DownloadRequiredAction>(OnDownloadRequired);
            // Progress and completion were subscribed with the startup as a second argument, so
            // the same one must be given here, before the field is cleared.
            _actionService.Unsubscribe<AsyncLoadProgressAction>(OnAsyncLoadProgress, _startup!);
            _actionService.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        }
        _actionService = null;
        _startup = null;
    }

    protected override void Destroyed() => Cleanup();

    private void InitialiseController(LoadingPanel? panel, bool playDefaultBGM, IStartup startup, IActionService actionService)
    {
        // A run that failed left its subscriptions behind; a second set would count every report twice.
        Cleanup();
        _activeLoadingPanel = panel;
        _activeLoadingPanel?.Show(PanelBackButtonAction.Ignore);
        _playDefaultBGM = playDefaultBGM;
        _startup = startup;
        _actionService = actionService;
        actionService.Subscribe<AsyncLoadProgressAction>(OnAsyncLoadProgress, startup);
        actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, startup);
        actionService.Subscribe<DownloadRequiredAction>(OnDownloadRequired);
        actionService.Subscribe<DownloadFailedAction>(OnDownloadFailed);
        actionService.Subscribe<NetworkConnectivityRequestAction>(OnNetworkConnectivityRequested);
        AudioManager.InitSFXVolume();
        AudioManager.InitBGMVolume();
        AudioManager.BGM.Continue(AudioManager.BGMLoadingId, MusicFade);
    }

    private void OnAsyncLoadProgress(AsyncLoadProgressAction action) => _activeLoadingPanel?.UpdateProgress(action.loadable!, action.progress);

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => OnExitLoading();

    private void OnExitLoading()
    {
        // Can run more than once for a run, through the completion action and through
        // CompleteLoading. The check below keeps a panel that is no longer presented from being
        // hidden again.
        AudioManager.BGM.Default.Play(MusicFade, _playDefaultBGM ? AudioManager.BGMMainId : AudioManager.BGMEventId);
        if (_activeLoadingPanel?.IsBeingPresented() == true)
            _activeLoadingPanel.Hide();
    }

    // The panels are those of whoever manages panels now: until late in the start that is still the splash.
    private void OnDownloadRequired(DownloadRequiredAction action)
    {
        if (PanelManager.Instance.FindPanel<DownloadWarningPanel>() is not { } panel)
            return;
        panel.Configure(action.DownloadAmount, action.RewardedCurrency);
        panel.Show();
    }

    private void OnDownloadFailed(DownloadFailedAction action)
    {
        if (PanelManager.Instance.FindPanel<NetworkConnectionLostPanel>() is not { } panel)
            return;
        // Set before the panel is shown, because closing the panel is what reads the flag and
        // dispatches the retry.
        panel.SetRetryDownload(true);
        // A connection error keeps the texts the panel sets when it is shown; other results
        // replace them with texts about the failed download.
        if (action.WebRequestResult == WebRequestResult.ConnectionError)
        {
            panel.Show();
            return;
        }
        if (action.WebRequestResult is not (WebRequestResult.ProtocolError or WebRequestResult.DataProcessingError))
            Log.Error("Unable to identify type of WebRequestResult error. Showing default error text.");
        // Anything but a protocol error gets the data processing text, including a result that was
        // just logged as unknown.
        panel.ShowDownloadFailed(action.WebRequestResult == WebRequestResult.ProtocolError ? "ProtocolError" : "DataProcessingError");
    }

    private void OnNetworkConnectivityRequested(NetworkConnectivityRequestAction action)
    {
        if (PanelManager.Instance.FindPanel<NetworkConnectionLostPanel>() is not { } panel)
            return;
        // Sets only the connection flag. A download retry that is still pending on the same panel
        // stays, and closing it then dispatches both.
        panel.SetRetryNetworkConnection(true);
        panel.Show();
    }
}
