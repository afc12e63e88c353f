/*
 * Runs four steps of loading and cleanup: one pair for the entity databases, one for the story
 * database. The entity phase starts all its references together, sorts each result by name and
 * hands the whole set to a callback at the end; its counterpart releases the references and then
 * calls back. The story phases only pass calls on to a database that they resolve when they are
 * built.
 */
using Vessick.Balancing;

namespace Marrowby.Addressables;

/// <summary>Loads the records of the main game, those that all contents share and, once the player may meet them, those of the live events.</summary>
public class LoadEntitiesAssetDatabaseLoadPhase(
    Action<GameEntitiesDatabase?, IdleGameEntitiesDatabase?, GameEntitiesDatabase[]> setDatabaseAction,
    IdleGameEntitiesAssetDatabaseData entitiesAssetDatabaseData) : ConstructedLoadPhase
{
    /// <summary>
    /// Filled in the order in which loads finish, which may differ from the order of the
    /// references.
    /// </summary>
    private readonly List<GameEntitiesDatabase> _eventDatabases = [];
    private GameEntitiesDatabase? _mainGameDatabase;
    private IdleGameEntitiesDatabase? _globalDatabase;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => LoadAsync(async () =>
    {
        var data = entitiesAssetDatabaseData;
        List<AssetIdReference<IdleGameEntitiesDatabase>> references = [data.MainGameAssetReference, data.GlobalGameAssetReference];
        // Below this stage index only the main and the global database are requested, and the
        // events are left out of the progress too.
        if (AddressableExtensions.GetStageIndex() >= AddressableExtensions.EndOfFtueStageIndex)
            references.AddRange(data.EventAssetReferences);

        // Has to be set before the loads start, because each one counts it down; with three
        // references the first to finish leaves 2 and reports (3 - 2) / 3, about 0.33.
        var remaining = references.Count;
        await Task.WhenAll(references.Select(LoadOne).ToArray());
        // Runs after all loads have ended; a database that came back null is passed on as null or
        // is absent from the array.
        setDatabaseAction(_mainGameDatabase, _globalDatabase, [.. _eventDatabases]);
        onComplete?.Invoke(this);

        async Task LoadOne(AssetIdReference<IdleGameEntitiesDatabase> reference)
        {
            var database = await reference.AssetReference.Load();
            remaining--;
            // A null result is logged but still counts towards the progress, so the phase
            // completes without it.
            if (database is null)
                Log.Error($"Idle Game Entities asset failed to load: {reference.Id}");
            else
                Place(database);
            var progress = (references.Count - remaining) / (float)references.Count;
            onProgress?.Invoke(this, progress);
            if (database is null)
                return;
            Log.Info($"Idle Game Entities asset Loaded: {reference.Id}");
            Log.Info($"Remaining Idle Game Entities assets to load is {remaining} out of a total {references.Count}");
            Log.Info($"Progress is now {progress}");
        }
    });

    /// <summary>A database is known by its name, which is the id of its reference.</summary>
    private void Place(IdleGameEntitiesDatabase database)
    {
        // Name and type must both fit, or the database falls through to the next branches; one
        // that fits none is dropped without a message. The global branch needs only the name.
        if (database.Name == entitiesAssetDatabaseData.MainGameAssetReference.Id && database is GameEntitiesDatabase main)
            _mainGameDatabase = main;
        else if (database.Name == entitiesAssetDatabaseData.GlobalGameAssetReference.Id)
            _globalDatabase = database;
        else if (database is GameEntitiesDatabase liveEvent && entitiesAssetDatabaseData.EventAssetReferences.Exists(reference => reference.Id == database.Name))
            _eventDatabases.Add(liveEvent);
    }
}

/// <summary>Lets go of the records of the main game, of all towers and of the events.</summary>
public class CleanupEntitiesAssetDatabasesLoadPhase(Action cleanupAction, IdleGameEntitiesAssetDatabaseData entitiesAssetDatabaseData)
    : ConstructedLoadPhase
{
    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        entitiesAssetDatabaseData.MainGameAssetReference.AssetReference.Release();
        entitiesAssetDatabaseData.GlobalGameAssetReference.AssetReference.Release();
        foreach (var reference in entitiesAssetDatabaseData.EventAssetReferences)
            reference.AssetReference.Release();
        // Comes after the releases, so the callback must not rely on the databases any more.
        cleanupAction();
        Complete(onProgress, onComplete);
    }
}

/// <summary>Loads the story databases that the player may see by now.</summary>
public class LoadStorySequenceAssetDatabaseLoadPhase(IResolver resolver, Func<StorySequenceAssetDatabaseData> dataRetrieveFunc) : ConstructedLoadPhase
{
    private readonly IStorySequenceAssetDatabase _database = resolver.Resolve<IStorySequenceAssetDatabase>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // Fetched here and not in the constructor, so the data need not exist yet when the phase
        // is built; SetData has to come before Initialize.
        _database.SetData(dataRetrieveFunc());
        _database.Initialize(progress => onProgress?.Invoke(this, progress), () => onComplete?.Invoke(this));
    }
}

/// <summary>
/// Resolves the same interface as the loading phase and reports its end in the same call, right
/// after Unload returns.
/// </summary>
public class CleanupStorySequenceAddressablesLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly IStorySequenceAssetDatabase _database = resolver.Resolve<IStorySequenceAssetDatabase>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _database.Unload();
        Complete(onProgress, onComplete);
    }
}
