/*
 * Takes the references from SetData, loads the database objects in Initialize and then loads or
 * unloads the assets inside them on request. A content id leads to a theme id, and the theme id to
 * one of the loaded databases; the stage id comes from the content entity. The loaded ids remember
 * what has to be unloaded at the next change. Calls must run in the order Inject, SetData,
 * Initialize, LoadContent, with SwitchStage only after that, and they must not overlap, since they
 * share this state without a lock.
 */
namespace Vessick.Assets;

/// <summary>
/// Loads the databases of pictures and looks: once what all contents share, and in turn those of the content and the
/// stage being played.
/// </summary>
public class ContentAssetDatabaseProvider : IContentAssetDatabaseProvider, IInjectable
{
    private AssetReference<GlobalAssetDatabase> _globalDatabaseReference = new();
    private AssetReference<ContentAssetDatabase>[] _contentDatabaseReferences = [];
    private AssetReference<ThemeIdDatabase> _themeIdDatabaseReference = new();
    private List<ContentAssetDatabase> _databases = [];
    private IEntityResolver _entityResolver = null!;
    private IEventService _eventService = null!;
    private bool _isInitialized;
    /// <summary>
    /// Written only after loading has finished, so both ids name the last complete load and not one
    /// still under way.
    /// </summary>
    private string? _loadedContentId;
    private string? _loadedStageId;

    public IGlobalAssetDatabase? GlobalContentAssetDatabase { get; private set; }

    public IContentAssetDatabase? CurrentContentAssetDatabase { get; private set; }

    public IAssetDatabase? CurrentThemeAssetDatabase => CurrentContentAssetDatabase;

    public IStageAssetDatabase? CurrentStageAssetDatabase { get; private set; }

    public IThemeIdDatabase? ThemeIdDatabase { get; private set; }

    public void Inject(IResolver resolver)
    {
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _eventService = resolver.Resolve<IEventService>();
    }

    public void SetData(
        AssetReference<GlobalAssetDatabase> globalDatabaseReference,
        AssetReference<ContentAssetDatabase>[] contentDatabaseReferences,
        AssetReference<ThemeIdDatabase> themeIdDatabaseReference)
    {
        _globalDatabaseReference = globalDatabaseReference;
        _contentDatabaseReferences = contentDatabaseReferences;
        _themeIdDatabaseReference = themeIdDatabaseReference;
    }

    /// <summary>Loads the databases themselves, not yet what is in them; a second call finds it done.</summary>
    public async Task Initialize(Action<float>? onProgress)
    {
        if (!_isInitialized)
        {
            onProgress?.Invoke(0);
            var global = await _globalDatabaseReference.LoadRequired();
            onProgress?.Invoke(0.25f);
            await _contentDatabaseReferences.LoadCollection();
            onProgress?.Invoke(0.5f);
            var themes = await _themeIdDatabaseReference.LoadRequired();
            onProgress?.Invoke(0.75f);

            // Published only after the awaits above have returned; an exception there leaves
            // _isInitialized false, and the next call starts over.
            GlobalContentAssetDatabase = global;
            // OfType also skips null, so a reference without a loaded asset is left out here and
            // shows up later as a content without a database.
            _databases = [.. _contentDatabaseReferences.Select(reference => reference.Asset).OfType<ContentAssetDatabase>()];
            foreach (var database in _databases)
                database.GlobalAssetDatabase = global;
            ThemeIdDatabase = themes;
            _isInitialized = true;
        }
        onProgress?.Invoke(1);
    }

    public Task LoadGlobal()
    {
        Report("Loading assets for global database");
        // Before Initialize, or when the assets are already in, a finished task is returned and
        // nothing is loaded.
        return GlobalContentAssetDatabase is { } database && !database.AssetsLoaded() ? database.LoadAssets() : Task.CompletedTask;
    }

    public Task LoadMetaAssetDatabases() => GlobalContentAssetDatabase?.LoadMetaAssets() ?? Task.CompletedTask;

    public async Task LoadContent(string contentId)
    {
        if (CurrentContentAssetDatabase is { } last)
        {
            // The old assets go first, so the two contents are not held together; the stage needs
            // its own call, since UnloadAssets covers only the content.
            last.UnloadAssets();
            if (_loadedStageId is not null)
                last.UnloadStageAssets(_loadedStageId);
            Report($"Unloaded assets for content: {_loadedContentId}");
            Report($"Unloaded assets for stage: {_loadedStageId}");
        }
        var database = GetContentAssetDatabase(contentId);
        // Set before loading ends, so readers can already see the new databases while their assets
        // are still on the way; await this method before looking anything up.
        CurrentContentAssetDatabase = database;
        var stageId = CurrentStageOf(contentId);
        CurrentStageAssetDatabase = database.GetStageAssetDatabase(stageId);
        Report($"Loading assets for content: {contentId}");
        Report($"Loading assets for stage: {stageId}");
        await Task.WhenAll(database.LoadAssets(), database.LoadStageAssets(stageId));
        _loadedContentId = contentId;
        _loadedStageId = stageId;
        Report($"Loaded assets for content: {contentId}");
        Report($"Loaded assets for stage: {stageId}");
    }

    /// <summary>Follows the loaded content to its current stage. The last stage's database stays current until the new one is loaded.</summary>
    public async Task SwitchStage()
    {
        if (CurrentContentAssetDatabase is not ContentAssetDatabase database || _loadedStageId is null || _loadedContentId is null)
            throw new InvalidOperationException("There is no content whose stage could be switched.");
        database.UnloadStageAssets(_loadedStageId);
        Report($"Unloaded assets for stage: {_loadedStageId}");
        // Reads the stage from the entity anew, so the content must have moved on before the call;
        // if it has not, the same stage is unloaded and loaded again.
        var stageId = CurrentStageOf(_loadedContentId);
        Report($"Loading assets for stage: {stageId}");
        await database.LoadStageAssets(stageId);
        CurrentStageAssetDatabase = database.GetStageAssetDatabase(stageId);
        _loadedStageId = stageId;
        Report($"Loaded assets for stage: {stageId}");
    }

    public ContentAssetDatabase GetContentAssetDatabase(string contentId)
    {
        var themeId = "";
        // Main content takes its theme straight from the theme database; an event goes from
        // content id to event settings to their instanceId to theme id. Missing settings stop the
        // chain before instanceId is read, and a null ThemeIdDatabase counts as not found, because
        // null differs from true.
        if (Utils.Content.IsMainGameContentId(contentId))
            themeId = ThemeIdDatabase?.MainGameTheme;
        else if (_eventService.GetEventSettings(contentId) is not { } settings
            || ThemeIdDatabase?.TryGetThemeIdFromEventSettingsId(settings.instanceId, out themeId) != true)
            throw new ArgumentException($"No theme id for content id: {contentId}");
        return _databases.Find(database => database.ThemeId == themeId)
            ?? throw new ArgumentException($"No IContentAssetDatabase for content id: {contentId} | theme id: {themeId}");
    }

    public void Cleanup()
    {
        // Assets go before the references, because unloading them still needs the database objects
        // that the references loaded.
        CurrentContentAssetDatabase?.UnloadAssets();
        if (_loadedStageId is not null)
            CurrentContentAssetDatabase?.UnloadStageAssets(_loadedStageId);
        GlobalContentAssetDatabase?.UnloadAssets();
        GlobalContentAssetDatabase = null;
        ThemeIdDatabase = null;
        _contentDatabaseReferences.UnloadCollection();
        _globalDatabaseReference.Release();
        _themeIdDatabaseReference.Release();
    }

    private static void Report(string message) => Log.Info($"[{nameof(ContentAssetDatabaseProvider)}] {message}");

    private string CurrentStageOf(string contentId) =>
        _entityResolver.Resolve<IContent>(contentId)?.currentStageId
        ?? throw new InvalidOperationException($"The content {contentId} is not loaded.");
}
