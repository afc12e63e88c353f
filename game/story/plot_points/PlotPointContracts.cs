namespace Plovent.Framework;

/// <summary>Static data of the story.</summary>
public interface IPlotPointData : IStaticData;

/// <summary>A data asset that holds one record of the story.</summary>
public interface IPlotPointDataAsset<out TData> : IGuidReferenceableAsset<TData> where TData : IPlotPointData
{
    string Name { get; }
    TData plotPointData { get; }
}

public interface IPlotPointActivationConditionDataAsset : IPlotPointDataAsset<IPlotPointActivationConditionData>;

public interface IPlotPointSequenceCollectionDataAsset : IPlotPointDataAsset<IPlotPointSequenceCollectionData>;

/// <summary>A cutscene as the framework's own player reads it.</summary>
public interface IPlotPointSequenceData : IPlotPointData
{
    string[] frameIds { get; }
}

/// <summary>One picture of such a cutscene.</summary>
public interface IPlotPointFrameData : IPlotPointData
{
    string[] actionIds { get; }
}

/// <summary>Waits for something in the game and then asks for its cutscene.</summary>
public interface IPlotPointActivationCondition : IInjectable
{
    string staticDataId { get; }
    void Subscribe();
    void Unsubscribe();
    void Cleanup();
}

public interface IPlotPointActivationConditionData : IPlotPointData
{
    IPlotPointActivationCondition CreateCondition();
}

/// <summary>Which condition starts which cutscene.</summary>
public interface IPlotPointActivatorData
{
    string plotPointActivationConditionId { get; }
    string storySequenceId { get; }
}

/// <summary>Remembers which cutscenes of a collection the player has seen, and what is still to be shown.</summary>
public interface IPlotPointSequenceCollectionSavedData : ISavedData
{
    string[] completedSequenceIds { get; }
    void AddCompletedSequence(string sequenceId);

    /// <summary>What was asked for and not shown to its end, in that order: cutscenes, and with the introductions the cards that wait for theirs.</summary>
    string[] stillToShowIds { get; }

    void AddStillToShow(string id);
    void RemoveStillToShow(string id);
}

/// <summary>The cutscenes of one stage, or those that introduce characters.</summary>
public interface IPlotPointSequenceCollectionData : IPlotPointData
{
    string associatedStageId { get; }
    /// <summary>Attached by the cutscene service while the collection is loaded.</summary>
    IPlotPointSequenceCollectionSavedData savedData { get; set; }
    IPlotPointActivatorData[] activators { get; }
    bool Contains(string sequenceId);
}

/// <summary>Keeps the story's static data by class and id.</summary>
public interface IPlotPointDataProvider : IService
{
    void AddData<T>(T data) where T : class, IPlotPointData;
    T? GetData<T>(string id) where T : class, IPlotPointData;
    T[] GetData<T>(string[] ids) where T : class, IPlotPointData;
    T[] GetAllData<T>() where T : class, IPlotPointData;
}

/// <summary>Plays the cutscenes whose conditions are met.</summary>
public interface IPlotPointService : IService
{
    IPlotPointSequenceCollectionData? activeSequenceCollectionData { get; }

    /// <summary>Arms the conditions of the cutscenes not seen yet.</summary>
    void LoadPlotPoints();

    void ActivatePlotPoint(IPlotPointActivationCondition condition);
}
