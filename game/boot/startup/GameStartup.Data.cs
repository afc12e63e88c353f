/*
 * Keeps the record databases of the current game and hands out their static data by content, stage
 * or theme. One load phase fills the fields through SetEntitiesDatabases, later phases fetch data
 * through the getters they were given as callbacks, and a cleanup phase empties the fields again.
 * Missing shared records throw and so fail the run; other missing data is logged and comes back
 * empty.
 */
using Vessick.Balancing;

namespace Vessick.DependencyInjection;

// The records that the phases ask for.
public partial class GameStartup
{
    private GameEntitiesDatabase? _mainGameEntitiesDatabase;
    private IdleGameEntitiesDatabase? _globalEntitiesDatabase;
    private GameEntitiesDatabase[] _eventEntitiesDatabases = [];

    /// <summary>
    /// A database without a data asset or id is dropped, so this list can be shorter than the list
    /// of databases.
    /// </summary>
    public List<string> contentIds =>
        [.. ContentDatabases.Select(database => database.contentDataAsset?.id).OfType<string>()];

    /// <summary>
    /// The main game comes first, so it wins in GetContentData should an event carry the same id.
    /// </summary>
    private IEnumerable<GameEntitiesDatabase> ContentDatabases =>
        _mainGameEntitiesDatabase is null ? _eventEntitiesDatabases : [_mainGameEntitiesDatabase, .. _eventEntitiesDatabases];

    private void SetEntitiesDatabases(GameEntitiesDatabase? main, IdleGameEntitiesDatabase? global, GameEntitiesDatabase[] events)
    {
        _mainGameEntitiesDatabase = main;
        _globalEntitiesDatabase = global;
        _eventEntitiesDatabases = events;
    }

    /// <summary>
    /// From here on GetGlobalData throws, so whatever still needs the shared records must run
    /// earlier.
    /// </summary>
    private void ClearEntitiesDatabases() => SetEntitiesDatabases(null, null, []);

    /// <summary>Without them a tower would open that has no money.</summary>
    private IStaticData[] GetGlobalData() => (_globalEntitiesDatabase ?? throw new InvalidOperationException("There are no records that all contents share.")).staticData;

    private IStaticData[] GetContentData(string contentId)
    {
        if (ContentDatabases.FirstOrDefault(database => database.contentDataAsset?.id == contentId) is { } found)
            return found.staticData;
        Log.Error($"No static data found for content id: {contentId}");
        return [];
    }

    /// <summary>The story of a stage by theme. The later stages of a live event have none.</summary>
    private Dictionary<string, IStaticData[]> GetStorySequenceData(string stageId)
    {
        // Add throws if two databases of one stage have the same theme id. Ordinal comparison
        // keeps ids apart that differ only in case.
        var data = new Dictionary<string, IStaticData[]>(StringComparer.Ordinal);
        foreach (var database in Container.Resolve<IStorySequenceAssetDatabase>().GetSequenceDatabases())
            if (database.associatedStageId == stageId)
                data.Add(database.ThemeId, database.staticData);
        if (data.Count == 0)
            Log.Info("There are no story sequences to return when the GetStorySequenceData method was called.");
        return data;
    }

    private IStaticData[] GetCharacterIntroductionStorySequenceData()
    {
        if (Container.Resolve<IStorySequenceAssetDatabase>().GetCharacterIntroSequenceDatabase() is { } database)
            return database.staticData;
        Log.Error("There are no story sequences to return when the GetCharacterIntroductionStorySequenceData method was called.");
        return [];
    }
}
