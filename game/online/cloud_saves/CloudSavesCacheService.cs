using Harrowdell.Networking.AmbrelGameServices;
using Harrowdell.Networking.Interfaces;
using Vessick.Networking.Utility;

namespace Vessick.CloudSaves;

/// <summary>Cloud entries that wait to be sent; a later value takes the place of an earlier one.</summary>
public class CloudSavesCacheSubmission : ICacheSubmission<Dictionary<string, object>>
{
    private Dictionary<string, object> data = [];

    public Action<bool>? OnComplete { get; set; }

    public bool HasData => data.Count > 0;

    public void AddData(Dictionary<string, object> newData)
    {
        foreach (var (key, value) in newData)
            data[key] = value;
    }

    public Dictionary<string, object> GetData() => data;

    public void ClearData() => data = [];
}

/// <summary>Sends cloud entries at most every 15 seconds. The service flushes it on a pause, once the last save has been handed over.</summary>
public class CloudSavesCacheService()
    : RequestCacheService<Dictionary<string, object>, CloudSavesCacheSubmission>(15_000, 1_000, flushRequestsOnGamePause: false), ICloudSavesCacheService
{
    private ICloudSavesService _cloudSaveService = null!;
    private string? _writer;
    private bool _isSending;

    public bool IsIdle => !_isSending && !_queuedSubmission.HasData;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _cloudSaveService = resolver.Resolve<ICloudSavesService>();
    }

    public void BeginCopy()
    {
        _writer = CloudWriteHold.Current.Writer;
        if (!_isSending)
            _queuedSubmission.ClearData();
    }

    protected override async Task<bool> SendDataToNetworkService()
    {
        if (!_queuedSubmission.HasData)
            return true;
        if (_cloudSaveService.cloudDisabler.SavesDisabled)
        {
            Log.Warning("CloudSavesCacheService :: Cloud saves have been disabled since this data was queued - not sending.");
            _queuedSubmission.OnComplete?.Invoke(false);
            return false;
        }
        _isSending = true;
        var isSent = await TrySend(_queuedSubmission.GetData());
        _isSending = false;
        _queuedSubmission.OnComplete?.Invoke(isSent);
        return isSent;
    }

    private static bool IsTwin(KeyValuePair<string, object> entry) => entry.Key.StartsWith(CloudSaveKeyNames.PloventJSONPrefix, StringComparison.Ordinal);

    private static object TextOf(object value) => value is GroupBytes form ? CloudSaveHelpers.FormatDataForCloudSaves(form.Bytes, form.Format)! : value;

    /// <summary>All that a load reads goes in the first request, so that the copy is always one moment; the twins for people to read follow.</summary>
    private async Task<bool> TrySend(Dictionary<string, object> entries)
    {
        var copies = _cloudSaveService.ownCopies;
        var copy = new CloudCopyStamp((string)entries[CloudSaveKeyNames.LastDeviceId], (string)entries[CloudSaveKeyNames.LastSavedKey]);
        var terms = new CloudWriteTerms(_writer, copies.Expected, entries.Count(static entry => !IsTwin(entry)));
        // Whoever is cut off as soon as the server has the copy must find it noted.
        var noted = copies.BeginSending(copy);
        // A window that was minimized has no frame in which this could go on.
        if (GameHost.Current.IsPaused)
            Task.WaitAny(noted);
        await noted;
        if (_cloudSaveService.cloudDisabler.SavesDisabled)
            return false;
        try
        {
            await NetworkInitializer.CloudSavesClient!.ForceSaveItemsAsync(entries.OrderBy(IsTwin).ToDictionary(static entry => entry.Key, static entry => TextOf(entry.Value)), terms);
            copies.EndSending(copy);
            return true;
        }
        catch (Exception failure)
        {
            Log.Warning("CloudSavesCacheService :: Encountered error while saving cloud data: " + failure.Message);
            _cloudSaveService.HandleCloudSaveExceptionAndDisable(failure, logException: false);
            return false;
        }
    }
}
