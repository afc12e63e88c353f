namespace StorySequence.Experimental;

/// <summary>Plays the cutscenes; there are none yet.</summary>
public class StorySequenceService : PassiveService, IPlotPointService, IStorySequenceService
{
    public IPlotPointSequenceCollectionData? activeSequenceCollectionData => null;
    public IPlotPointSequenceCollectionData? characterIntroductionCollectionData => null;
    public bool IsShowingSequence { get; set; }
    public Action<IStorySequenceScript>? OnPlayAction { get; set; }
    public Action? OnStorySequenceQueueCompleteAction { get; set; }

    public void LoadPlotPoints() { }

    public void ActivatePlotPoint(IPlotPointActivationCondition condition) { }

    public void MuteStorySequenceMusic(bool mute) { }
}

/// <summary>Loads the story databases; there are none yet.</summary>
public class StorySequenceAssetDatabase : IStorySequenceAssetDatabase
{
    public void SetData(StorySequenceAssetDatabaseData data) { }

    public void Initialize(Action<float>? onProgress, Action? onComplete) => onComplete?.Invoke();

    public void Unload() { }

    public IReadOnlyList<IStorySequenceDatabase> GetSequenceDatabases() => [];

    public IStorySequenceDatabase? GetCharacterIntroSequenceDatabase() => null;
}

/// <summary>Prepares the cutscenes of the stage being loaded.</summary>
public class LoadStorySequenceDataAddressablesLoadPhase : PassiveLoadPhase
{
    public LoadStorySequenceDataAddressablesLoadPhase(
        IResolver resolver,
        Func<string, Dictionary<string, IStaticData[]>> stageDataRetrieveFunc,
        Func<IStaticData[]> characterIntroductionDataRetrieveFunc,
        StorySequenceAssetDatabaseData? storySequenceAssetDatabase,
        AddressablesStorySequencePlayer? storySequencePlayer)
    {
    }
}
