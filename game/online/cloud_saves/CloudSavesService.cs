using Harrowdell.Networking.AmbrelGameServices;
using Harrowdell.Networking.Exceptions;
using Harrowdell.Networking.Interfaces;

namespace Vessick.CloudSaves;

/// <summary>
/// The one way between the game and its copy in the cloud. A run sends the whole tower first and then what changes; whenever
/// something had to be dropped, it begins with the whole tower again. So the copy is always one moment of one tower.
/// </summary>
public class CloudSavesService : ICloudSavesService
{
    private const double SecondsToFinishOnQuit = 2;

    private readonly List<CloudBehaviour> _externalCloudBehaviours = [];

    /// <summary>The groups that the cloud has, or will have when all is sent; none while it waits for a whole copy.</summary>
    private readonly SortedSet<string> _groups = new(StringComparer.Ordinal);

    private IResolver _resolver = null!;
    private IActionService _actionService = null!;
    private IUserAuthenticationService _authenticationService = null!;
    private IStartup _startup = null!;
    private Dictionary<string, string>? _loadedMetadata;
    private bool _hasLoaded;

    public event Action? TakenOver;

    public bool CloudSavesResolved { get; set; }

    public bool CloudSavesEnabledForUser => true;

    public bool CanSave => CloudSavesResolved && !CloudSaveHelpers.GetForceLoadCloudSavesPrefVal() && !SaveDoubt.IsRaised && !cloudDisabler.SavesDisabled;

    public CloudDisabler cloudDisabler { get; private set; } = null!;

    public CloudFileWriter cloudFileWriter { get; private set; } = null!;

    public CloudLoader cloudLoader { get; private set; } = null!;

    public ValidCloudLoadConditions cloudLoadConditions { get; private set; } = null!;

    public OwnCopies ownCopies { get; private set; } = null!;

    /// <summary>The cache and the serializer both ask for this service when they are made.</summary>
    private ICloudSavesCacheService Cache => _resolver.Resolve<ICloudSavesCacheService>();

    private ISerializer Serializer => _resolver.Resolve<ISerializer>();

    public void Inject(IResolver resolver)
    {
        if (_resolver is not null)
            return;
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _authenticationService = resolver.Resolve<IUserAuthenticationService>();
        _startup = resolver.Resolve<IStartup>();
        var files = resolver.Resolve<ISaveFileManager>();
        cloudDisabler = new CloudDisabler(this, _actionService);
        cloudFileWriter = new CloudFileWriter(this, files);
        cloudLoader = new CloudLoader(this, resolver);
        cloudLoadConditions = new ValidCloudLoadConditions(this, resolver);
        ownCopies = new OwnCopies(files);
    }

    public void Initialize(Action<IService>? callback = null)
    {
        // After the save that the same moments bring.
        _actionService.Subscribe<AmbrelPausedAction>(OnPaused, 0);
        _actionService.Subscribe<AmbrelTerminatedAction>(OnTerminated, 0);
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnLoadComplete, _startup, 0);
        callback?.Invoke(this);
    }

    public void Cleanup()
    {
        _actionService.Unsubscribe<AsyncLoadCompleteAction>(OnLoadComplete, _startup);
        _actionService.Unsubscribe<AmbrelTerminatedAction>(OnTerminated);
        _actionService.Unsubscribe<AmbrelPausedAction>(OnPaused);
        TakenOver = null;
        cloudDisabler.Cleanup();
        _externalCloudBehaviours.ForEach(static behaviour => behaviour.Cleanup());
        _externalCloudBehaviours.Clear();
    }

    public void AddExternalCloudBehaviour(CloudBehaviour behaviour)
    {
        _externalCloudBehaviours.Add(behaviour);
        behaviour.Initialize();
    }

    public TCloudBehaviour? GetExternalCloudBehaviour<TCloudBehaviour>() where TCloudBehaviour : CloudBehaviour
    {
        var behaviour = _externalCloudBehaviours.OfType<TCloudBehaviour>().FirstOrDefault();
        if (behaviour is null)
            Log.Error("[CloudSavesService] Error: Could not locate external cloud behaviours of type: TCloudBehaviour. "
                + "This is likely due to the add external cloud behaviours load phase not happening when this method was called.");
        return behaviour;
    }

    public void SaveValues(Dictionary<string, object> values)
    {
        if (!MaySend())
            return;
        values[CloudSaveKeyNames.LastSavedKey] = CloudSaveHelpers.FormatTime(GameTime.UtcNow);
        values[CloudSaveKeyNames.LastDeviceId] = CloudSaveHelpers.GetCloudSaveDeviceIdentifier();
        Cache.SubmitData(values, null).Forget();
    }

    public void SaveGroups(WrittenGroups written)
    {
        // A save that does not load must not take the place of one that did.
        if (!_hasLoaded || !MaySend())
            return;
        var beginsCopy = _groups.Count == 0;
        if (beginsCopy && !written.IsWhole)
        {
            Serializer.MarkAllDirty();
            return;
        }

        if (beginsCopy)
            Cache.BeginCopy();
        _groups.UnionWith(written.Forms.Select(static form => form.GroupId));
        var values = written.Preferences.ToDictionary();
        foreach (var form in written.Forms)
            values[CloudSaveHelpers.GetCloudSaveDataEntryPrefix(form.GroupId, CloudSaveDataType.Plovent, form.Format)] = form;
        values[CloudSaveKeyNames.Groups] = string.Join(',', _groups);
        SaveValues(values);
        if (beginsCopy)
            Flush();
    }

    public IReadOnlyDictionary<string, object> TakePreferences(bool isWhole) =>
        _externalCloudBehaviours.OfType<PlayerPrefsCloudSaver>().FirstOrDefault()?.Take(isWhole) ?? [];

    public void TakeOver()
    {
        ownCopies.Claim();
        _groups.Clear();
        if (_hasLoaded)
            SaveEverything();
    }

    public async Task<Dictionary<string, string>> GetAllValues() => await ReadCopy(nameof(GetAllValues), static client => client.LoadAllItemsAsync()) ?? [];

    public async Task<Dictionary<string, string>> GetValuesByKeys(HashSet<string> keys) => await TryGetValuesByKeys(keys) ?? [];

    public Task<Dictionary<string, string>?> TryGetValuesByKeys(HashSet<string> keys) =>
        ReadCopy(nameof(GetValuesByKeys), client => client.LoadItemsByKeysAsync([.. keys, .. CloudSaveKeyNames.MetadataKeys]));

    public async Task<Dictionary<string, string>> GetValueByKey(string key) => await Read(nameof(GetValueByKey), client => client.LoadItemsByKeysAsync([key])) ?? [];

    public async Task<DateTime?> GetLastSavedUTCTime()
    {
        if (await GetMetadata(CloudSaveKeyNames.LastSavedKey) is not { } text)
            Log.Info("GetLastSavedUTCTime :: Last Saved DateTime wasn't loaded from metadata.");
        else if (CloudSaveHelpers.ParseTime(text) is { } time)
            return time;
        else
            Log.Info("GetLastSavedUTCTime couldn't parse last saved DateTime.");
        return null;
    }

    public async Task<string?> GetLastDeviceID()
    {
        var device = await GetMetadata(CloudSaveKeyNames.LastDeviceId);
        if (device is null)
            Log.Info("GetLastDeviceID :: Last Saved Device ID wasn't loaded from metadata.");
        return device;
    }

    /// <summary>A write that was refused for another device's, or that was another player's, is no failure of the backend.</summary>
    public void HandleCloudSaveExceptionAndDisable(Exception? e, bool logException)
    {
        if (logException)
            Log.Warning(e is null ? "CloudSavesService :: Encountered an unknown error." : "CloudSavesService :: Encountered error: " + e.Message);
        if (e is NetworkingConflictException)
            TakenOver?.Invoke();
        else if (e is not OperationCanceledException)
            cloudDisabler.DisableSavesForSession(ReasonOf(e));
    }

    private static DisableCloudSaveReason ReasonOf(Exception? failure) => failure switch
    {
        NetworkingAuthenticationException => DisableCloudSaveReason.AuthenticationFailed,
        NetworkingUnavailableException => DisableCloudSaveReason.NoInternetConnection,
        NetworkingTooManyRequestsException or NetworkingCatastrophicException => DisableCloudSaveReason.NetworkError,
        _ => DisableCloudSaveReason.Unknown,
    };

    private bool MaySend()
    {
        if (CanSave && CheckCanRetrieveCloudSaveData(nameof(SaveValues)))
            return true;
        _groups.Clear();
        return false;
    }

    private void SaveEverything()
    {
        Serializer.MarkAllDirty();
        _resolver.Resolve<SerializationService>().TrySerializeSavedData();
    }

    private void Flush()
    {
        if (!Cache.IsIdle)
            Cache.Flush().Forget();
    }

    private bool CheckCanRetrieveCloudSaveData(string source)
    {
        var lack = !_authenticationService.IsUserAuthenticated() && !RequestUtils.WillRenewSession ? "user is not authenticated"
            : NetworkInitializer.CloudSavesClient is null ? "NetworkInitializer.CloudSavesClient was null"
            : null;
        if (lack is not null)
            Log.Warning($"CloudSavesService :: Method {source} was called when {lack}.");
        return lack is null;
    }

    /// <summary>Reads something that holds the metadata, and so shows whose the copy is.</summary>
    private async Task<Dictionary<string, string>?> ReadCopy(string source, Func<ICloudSavesClient, Task<Dictionary<string, string>>> read)
    {
        var values = await Read(source, read);
        ownCopies.See(values);
        return values;
    }

    private async Task<Dictionary<string, string>?> Read(string source, Func<ICloudSavesClient, Task<Dictionary<string, string>>> read)
    {
        if (!CheckCanRetrieveCloudSaveData(source))
            return null;
        try
        {
            return await read(NetworkInitializer.CloudSavesClient!);
        }
        catch (Exception failure)
        {
            HandleCloudSaveExceptionAndDisable(failure, logException: true);
            return null;
        }
    }

    private async Task<string?> GetMetadata(string key)
    {
        if (_loadedMetadata?.ContainsKey(key) != true && !cloudDisabler.SavesDisabled)
            _loadedMetadata = await ReadCopy("GetMetadataFromCloud", static client => client.LoadItemsByKeysAsync([.. CloudSaveKeyNames.MetadataKeys]));
        return _loadedMetadata?.GetValueOrDefault(key);
    }

    private void OnLoadComplete(AsyncLoadCompleteAction action)
    {
        if (_hasLoaded)
            return;
        _hasLoaded = true;
        // During the start no flow was there to hear it.
        if (cloudDisabler.SavesDisabledForSession)
            cloudDisabler.Announce();
        else if (CanSave)
            SaveEverything();
    }

    private void OnPaused(AmbrelPausedAction action)
    {
        if (action.pauseStatus)
            Flush();
    }

    private void OnTerminated(AmbrelTerminatedAction action)
    {
        if (!CanSave)
            return;
        Flush();
        GameHost.Current.FinishWork(() => Cache.IsIdle, SecondsToFinishOnQuit);
    }
}
