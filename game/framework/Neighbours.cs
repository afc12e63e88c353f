namespace Plovent.Framework;

// Named by the framework's actions and records, owned by other subsystems: each line goes when its owner's file is there.
public partial interface IPlotPointSequenceData;
public partial interface IPlotPointFrameData;
public partial interface IPlotPointSequenceCollectionData
{
    ISavedData savedData { get; }
}
