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
    public interface ILearningDatabase
    {
        MomentDataAsset[] Moments { get; }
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

    /// <summary>Keeps the explanations that the player may need next.</summary>
    public interface IExplainerDataService : IService
    {
        void Configure(ExplainerAssetDatabaseData explainerAssetDatabase);
        void CleanupExplainerAsset(string id);
        (AssetIdReference<ExplainerAssetData>? Reference, ExplainerAssetData Data)? TryGetExplainerData(string id);
    }
}
