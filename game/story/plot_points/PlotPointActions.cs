namespace Plovent.Implementation;

/// <summary>Something happened to a cutscene sequence. Not delivered to listeners of this class itself.</summary>
public abstract class PlotPointSequenceAction : BaseAction
{
    public IPlotPointSequenceData sequenceData { get; set; } = null!;

    public override void ResetAction() => sequenceData = null!;
}

public class PlotPointSequenceQueuedAction : PlotPointSequenceAction;

public class PlotPointSequenceLoadedAction : PlotPointSequenceAction;

public class PlotPointSequenceStartedAction : PlotPointSequenceAction;

/// <summary>A sequence ended or was completed. Its listeners hear both, before those of either.</summary>
public abstract class PlotPointSequenceStoppedAction : PlotPointSequenceAction;

public class PlotPointSequenceEndedAction : PlotPointSequenceStoppedAction
{
    public PlotPointSequenceEndedAction() => _typesToDispatchAs = [typeof(PlotPointSequenceStoppedAction), typeof(PlotPointSequenceEndedAction)];
}

public class PlotPointSequenceCompletedAction : PlotPointSequenceStoppedAction
{
    public PlotPointSequenceCompletedAction() => _typesToDispatchAs = [typeof(PlotPointSequenceStoppedAction), typeof(PlotPointSequenceCompletedAction)];
}

/// <summary>Cutscenes may or may not play: dialogs hold them back.</summary>
public class SetPlotPointPlaybackAvailabilityAction : BaseAction
{
    public virtual bool canPlay { get; set; }

    public override void ResetAction() => canPlay = false;
}

public class PlotPointFramePlayedAction : BaseAction
{
    public virtual int index { get; set; } = -1;
    public virtual IPlotPointFrameData plotPointFrameData { get; set; } = null!;

    public override void ResetAction()
    {
        plotPointFrameData = null!;
        index = -1;
    }
}

public class PlotPointsLoadedAction : BaseAction
{
    public override void ResetAction() { }
}

public class PlotPointsClearedAction : BaseAction
{
    public override void ResetAction() { }
}

/// <summary>The sequences of a stage are at hand.</summary>
public class SequenceCollectionLoadedAction : BaseAction
{
    public IPlotPointSequenceCollectionData plotPointSequenceCollectionData { get; set; } = null!;

    public override void ResetAction() => plotPointSequenceCollectionData = null!;
}
