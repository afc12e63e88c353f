namespace Vessick.Simulation;

/// <summary>Loads the pictures of the explanations that the player has not seen yet, once the game has started.</summary>
public class ExplainerDataService : IExplainerDataService
{
    private readonly Dictionary<string, ExplainerAssetData> explainerDictionary = new(StringComparer.Ordinal);
    private ExplainerAssetDatabaseData? _explainerAssetDatabase;
    private IFTUEProgressService? _ftueProgressService;
    private IActionService? _actionService;
    private IStartup? _startup;
    private bool dataLoaded;

    public void Inject(IResolver resolver)
    {
        _startup = resolver.Resolve<IStartup>();
        _ftueProgressService = resolver.Resolve<IFTUEProgressService>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
    }

    public void Initialize(Action<IService>? callback = null) { }

    public void Configure(ExplainerAssetDatabaseData explainerAssetDatabase) => _explainerAssetDatabase = explainerAssetDatabase;

    public void Cleanup()
    {
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        _actionService = null;
        _ftueProgressService = null;
        _startup = null;
        foreach (var reference in References)
            reference.AssetReference.Release();
        _explainerAssetDatabase = null;
        explainerDictionary.Clear();
    }

    /// <summary>The panel gives the pictures back after it has hidden. They are fetched again: somebody may ask once more.</summary>
    public async void CleanupExplainerAsset(string id)
    {
        if (!explainerDictionary.Remove(id))
            return;
        await GameHost.Current.NextFrame();
        if (Find(id) is { } reference)
            Load(reference);
    }

    public (AssetIdReference<ExplainerAssetData>? Reference, ExplainerAssetData Data)? TryGetExplainerData(string id) =>
        explainerDictionary.TryGetValue(id, out var data) ? (Find(id), data) : null;

    private AssetIdReference<ExplainerAssetData>[] References => _explainerAssetDatabase?.ExplainerAssetIdReferences ?? [];

    private AssetIdReference<ExplainerAssetData>? Find(string id) => Array.Find(References, reference => reference.Id == id);

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => TryLoadExplainerData();

    private void TryLoadExplainerData()
    {
        if (dataLoaded)
            return;
        dataLoaded = true;
        foreach (var reference in References)
            if (!_ftueProgressService!.CheckIfFTUEMomentCompleted(reference.Id))
                Load(reference);
    }

    private async void Load(AssetIdReference<ExplainerAssetData> reference)
    {
        if (await reference.AssetReference.Load() is { } data)
            explainerDictionary.TryAdd(reference.Id, data);
    }
}
