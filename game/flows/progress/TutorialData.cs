/*
 * Holds the content that the tutorial works from: its moments in order, the episodes at which
 * features open, and the explanations. Most of it is stored in private fields behind read-only
 * properties, and the progress code looks the values up without changing them.
 */
namespace Vessick.Simulation;

[Record]
public class MomentDataAsset : DataAsset, IMomentData
{
    [Stored] private string _id = "";

    /// <summary>
    /// This id is the key of the saved statuses, so changing it in the content cuts the moment off
    /// from progress already stored.
    /// </summary>
    public string Id => _id;
}

/// <summary>Every moment of the tutorial, in order.</summary>
[Record]
public class LearningDatabase : DataAsset, ILearningDatabase
{
    [Stored] private MomentDataAsset[] _moments = [];

    public MomentDataAsset[] Moments => _moments;
}

/// <summary>A moment that counts as done from an episode on.</summary>
[Record]
public class FeatureUnlockEpisode
{
    [Stored] private MomentDataAsset? _momentData;
    [Stored] private int _episodeUnlocked;

    public MomentDataAsset? MomentData => _momentData;
    /// <summary>
    /// Compared with the stage index to open the feature, and also shown as the episode in the
    /// lock's text.
    /// </summary>
    public int EpisodeUnlocked => _episodeUnlocked;
}

[Record]
public class FeatureUnlockData : DataAsset
{
    [Stored] private List<FeatureUnlockEpisode> _featuresUnlockedAtEpisodes = [];

    /// <summary>
    /// The order matters to the lock's text, which takes the first entry for a moment.
    /// </summary>
    public List<FeatureUnlockEpisode> FeaturesUnlockedAtEpisodes => _featuresUnlockedAtEpisodes;
}

/// <summary>What a feature's explanation shows.</summary>
[Record]
public class ExplainerAssetData : DataAsset
{
    [Stored] public MomentDataAsset? relevantFTUEMoment;
    [Stored] public Sprite? topExplainerImage;
    [Stored] public int topExplainerWidth;
    [Stored] public int topExplainerHeight;
    [Stored] public Sprite? bottomExplainerImage;
    [Stored] public int bottomExplainerWidth;
    [Stored] public int bottomExplainerHeight;
}

[Record]
public class ExplainerAssetDatabaseData : DataAsset
{
    [Stored] private AssetIdReference<ExplainerAssetData>[] _explainerAssetIdReferences = [];

    public AssetIdReference<ExplainerAssetData>[] ExplainerAssetIdReferences => _explainerAssetIdReferences;
}
