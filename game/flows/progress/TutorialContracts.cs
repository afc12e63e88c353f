namespace Harrowdell.FTUE
{
    /// <summary>A step in learning the game.</summary>
    public interface IMomentData
    {
        string Id { get; }
    }
}

namespace Vessick.Simulation
{
    [Record]
    public class MomentDataAsset : DataAsset, IMomentData
    {
        [Stored] private string _id = "";

        public string Id => _id;
    }

    public interface ILearningDatabase
    {
        MomentDataAsset[] Moments { get; }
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
        public int EpisodeUnlocked => _episodeUnlocked;
    }

    [Record]
    public class FeatureUnlockData : DataAsset
    {
        [Stored] private List<FeatureUnlockEpisode> _featuresUnlockedAtEpisodes = [];

        public List<FeatureUnlockEpisode> FeaturesUnlockedAtEpisodes => _featuresUnlockedAtEpisodes;
    }

    /// <summary>Knows which moments of the tutorial the player has started and completed.</summary>
    public interface IFTUEProgressService : IService
    {
        void Configure(ILearningDatabase learningDatabase, FeatureUnlockData featureUnlockData);
        bool LoadFTUEProgress();
        void UnloadFTUEProgress();
        void StartFTUEMoment(string momentId);
        void UpdateFTUEMoment(string momentId);
        void CompleteFTUEMoment(string momentId);
        bool IsFTUEMomentInProgress();
        bool IsFTUEMomentInProgress(string momentId);
        string GetFTUEMomentIdToResume();
        void ClearSavedData();
        bool CheckIfFTUEMomentStarted(string momentId);
        bool CheckIfFTUEMomentCompleted(string momentId);
    }

    /// <summary>A moment of the tutorial started (direction true) or ended.</summary>
    public abstract class FTUEProgressAction : BaseAction
    {
        public string? ftueID { get; set; }
        public bool direction { get; set; }
        public int step { get; set; }

        public override void ResetAction()
        {
            ftueID = null;
            direction = false;
            step = 0;
        }
    }

    public class FTUEMomentUpdate : FTUEProgressAction;

    /// <summary>The tutorial's progress was written to the preferences.</summary>
    public class FTUEProgressSavedAction : BaseAction
    {
        public override void ResetAction() { }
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

    /// <summary>Keeps the explanations that the player may need next.</summary>
    public interface IExplainerDataService : IService
    {
        void Configure(ExplainerAssetDatabaseData explainerAssetDatabase);
        void CleanupExplainerAsset(string id);
        (AssetIdReference<ExplainerAssetData>? Reference, ExplainerAssetData Data)? TryGetExplainerData(string id);
    }
}
