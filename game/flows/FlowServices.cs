namespace Vessick.Simulation;

/// <summary>Knows how far the player got in the tutorial, which is still to be written.</summary>
public class FTUEProgressService : PassiveService, IFTUEProgressService
{
    public void Configure(ILearningDatabase learningDatabase, FeatureUnlockData featureUnlockData) { }

    public bool LoadFTUEProgress() => false;

    public void UnloadFTUEProgress() { }

    public void StartFTUEMoment(string momentId) { }

    public void UpdateFTUEMoment(string momentId) { }

    public void CompleteFTUEMoment(string momentId) { }

    public bool IsFTUEMomentInProgress() => false;

    public bool IsFTUEMomentInProgress(string momentId) => false;

    public string GetFTUEMomentIdToResume() => "";

    public void ClearSavedData() { }

    public bool CheckIfFTUEMomentStarted(string momentId) => false;

    public bool CheckIfFTUEMomentCompleted(string momentId) => false;
}

/// <summary>Holds the explanations of features, which are still to be written.</summary>
public class ExplainerDataService : PassiveService, IExplainerDataService
{
    public void Configure(ExplainerAssetDatabaseData explainerAssetDatabase) { }

    public void CleanupExplainerAsset(string id) { }

    public (AssetIdReference<ExplainerAssetData>? Reference, ExplainerAssetData Data)? TryGetExplainerData(string id) => null;
}
