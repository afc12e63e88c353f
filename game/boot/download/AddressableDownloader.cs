using System.Collections;

namespace Vessick.DependencyInjection;

/// <summary>How large a download must be to earn something, and what.</summary>
[Record]
public class DownloadRewardData : DataAsset
{
    [Stored] private CurrencyAmount _rewardedCurrency;
    [Stored] private int _minRewardSizeInMegaBytes;

    public CurrencyAmount RewardedCurrency => _rewardedCurrency;
    public int MinRewardSizeInMegaBytes => _minRewardSizeInMegaBytes;

    /// <summary>The currency is named for small downloads too, with nothing of it.</summary>
    public CurrencyAmount RewardFor(long bytes) => bytes >= _minRewardSizeInMegaBytes * AddressableDownloadExtensions.BytesToMegabyte
        ? _rewardedCurrency
        : new CurrencyAmount(_rewardedCurrency.currencyId, 0);
}

/// <summary>
/// Fetches the content that the game lacks, asking first, and then enters the game. Whatever goes wrong is told, and begins anew
/// when the player has read it. It has a small action bus of its own: the game is not composed yet.
/// </summary>
public class AddressableDownloader : Component, IDownloadAsyncLoadable, IAsyncLoadable
{
    [Stored] public DownloadRewardData? downloadRewardData;

    private readonly Container _container = new();
    private IActionService? _actionService;
    private DownloadWarningPanel? _downloadWarningPanel;
    private NetworkConnectionLostPanel? _networkConnectionLostPanel;
    private LoadingPanel? _loadingPanel;
    private ContentDownload? _download;
    private bool _playerHasAcceptedDownload;

    public double GetDownloadedAmountInMegabytes() => AddressableDownloadExtensions.GetDownloadAmountInMegabytes(_download?.DownloadedBytes ?? 0);

    public double GetTotalDownloadAmountInMegabytes() => AddressableDownloadExtensions.GetDownloadAmountInMegabytes(_download?.TotalBytes ?? 0);

    /// <summary>Not loaded by anyone: the loading panel only wants to know what is loading.</summary>
    public void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) { }

    public void CancelLoad() { }

    protected override void Created()
    {
        _container.BindService<IActionService, ActionService>();
        _container.BindService<IActionResolver, ActionResolver>();
        _container.BindActions(typeof(RetryDownloadAction), typeof(DownloadAcceptedAction));
        _actionService = _container.Resolve<IActionService>();
        _actionService.Subscribe<RetryDownloadAction>(OnRetryDownload);
        _actionService.Subscribe<DownloadAcceptedAction>(OnDownloadAccepted);
    }

    protected override void Started() => StartRoutine(DownloadAddressables());

    protected override void Destroyed()
    {
        _actionService?.Unsubscribe<RetryDownloadAction>(OnRetryDownload);
        _actionService?.Unsubscribe<DownloadAcceptedAction>(OnDownloadAccepted);
    }

    private void OnRetryDownload(RetryDownloadAction action) => StartRoutine(DownloadAddressables());

    private void OnDownloadAccepted(DownloadAcceptedAction action) => _playerHasAcceptedDownload = true;

    private IEnumerator DownloadAddressables()
    {
        _playerHasAcceptedDownload = false;
        _download = null;
        var downloads = Engine.Assets.System.Downloads;
        var check = UpdateCatalogue(downloads);
        while (!check.IsCompleted)
            yield return null;
        if (!check.IsCompletedSuccessfully)
        {
            ShowNetworkConnectionLostPanel(check.Exception?.InnerException);
            yield break;
        }

        if (downloads.MissingBytes > 0)
        {
            ShowDownloadWarningPanel(downloads.MissingBytes);
            while (!_playerHasAcceptedDownload)
                yield return null;
            ShowLoadingPanel();
            _download = downloads.Start();
            while (!_download.IsDone)
            {
                UpdateDownloadProgress(_download);
                yield return null;
            }
            if (_download.Failure is { } failure)
            {
                ShowNetworkConnectionLostPanel(failure);
                yield break;
            }
        }
        _loadingPanel?.Hide();
        yield return LoadingFailedPanel.InsistOnScene(GameScene.Name);
    }

    /// <summary>Keeping the new catalogue can fail like fetching it: the disk may be full.</summary>
    private static async Task UpdateCatalogue(ContentDownloads downloads)
    {
        if (await downloads.FindUpdate())
            downloads.Update();
    }

    private void ShowLoadingPanel()
    {
        _loadingPanel ??= PanelManager.Instance.FindPanel<LoadingPanel>();
        _loadingPanel?.Show(PanelBackButtonAction.Ignore);
    }

    private void UpdateDownloadProgress(ContentDownload download) =>
        _loadingPanel?.UpdateProgress(this, download.TotalBytes < 1 ? 0 : (float)((double)download.DownloadedBytes / download.TotalBytes));

    private void ShowNetworkConnectionLostPanel(Exception? failure)
    {
        Log.Warning($"The content cannot be downloaded: {failure?.Message}");
        if (_networkConnectionLostPanel is null)
        {
            _networkConnectionLostPanel = PanelManager.Instance.FindPanel<NetworkConnectionLostPanel>();
            _networkConnectionLostPanel?.Inject(_container);
        }
        _networkConnectionLostPanel?.SetRetryDownload(true);
        if (failure is DownloadNotKeptException)
            _networkConnectionLostPanel?.ShowDownloadFailed("DiskFull");
        else if (failure is InvalidDataException)
            _networkConnectionLostPanel?.ShowDownloadFailed("DataProcessingError");
        else
            _networkConnectionLostPanel?.Show();
    }

    private void ShowDownloadWarningPanel(long bytes)
    {
        if (_downloadWarningPanel is null)
        {
            _downloadWarningPanel = PanelManager.Instance.FindPanel<DownloadWarningPanel>();
            _downloadWarningPanel?.Inject(_container);
            // Only once: what was promised for the whole still holds for the rest after a failure.
            _downloadWarningPanel?.Configure(bytes, downloadRewardData?.RewardFor(bytes) ?? default);
        }
        _downloadWarningPanel?.Show();
    }
}
