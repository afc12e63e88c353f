/*
 * Starts or completes a tutorial moment through IFTUEProgressService: both data classes inherit
 * the moment's id from one base, and each item acts on it in a single step.
 */
namespace Vessick.Presentation;

/// <summary>A step about one moment of the tutorial.</summary>
public abstract class MomentFlowItemData<TItem> : FlowItemData<TItem>, ICheckedData where TItem : IFlowItem, new()
{
    [Stored] private MomentDataAsset? moment;

    /// <summary>
    /// Empty when no moment is set, the same case that FindFaults reports.
    /// </summary>
    public string MomentId => moment?.Id ?? "";

    public IEnumerable<string> FindFaults() => moment is null ? [$"{GetType().Name} names no moment."] : [];
}

[Record]
public class StartFTUEFlowItemData : MomentFlowItemData<StartFTUEFlowItem>;

public class StartFTUEFlowItem : InstantFlowItem<StartFTUEFlowItemData>
{
    protected override void Act() => Resolver.Resolve<IFTUEProgressService>().StartFTUEMoment(Data.MomentId);
}

[Record]
public class CompleteFTUEFlowItemData : MomentFlowItemData<CompleteFTUEFlowItem>;

public class CompleteFTUEFlowItem : InstantFlowItem<CompleteFTUEFlowItemData>
{
    protected override void Act()
    {
        var lessons = Resolver.Resolve<IFTUEProgressService>();
        // Asked before completing, so that a lesson's end is noted only for a moment still in
        // progress; completion is requested either way.
        if (lessons.IsFTUEMomentInProgress(Data.MomentId))
            ScreenTurns.Current.NoteEndOfLesson();
        lessons.CompleteFTUEMoment(Data.MomentId);
    }
}
