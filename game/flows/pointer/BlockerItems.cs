namespace Vessick.Presentation;

public enum BlockerCanvasActionState
{
    None = 0,
    Show = 1,
    Hide = 2,
}

/// <summary>Covers a part of the screen for the steps that follow, or uncovers it. What is still covered when the flow ends is uncovered then.</summary>
[Record]
public class BlockerCanvasFlowItemData : FlowItemData<BlockerCanvasFlowItem>
{
    [Stored] private BlockerCanvasActionState blockerState = BlockerCanvasActionState.Show;
    [Stored] private CanvasCamera canvasCamera;

    public BlockerCanvasActionState BlockerState => blockerState;
    public CanvasCamera CanvasCamera => canvasCamera;
}

/// <summary>Covers what one camera shows against touches, or uncovers it.</summary>
public class BlockerCanvasFlowItem : InstantFlowItem<BlockerCanvasFlowItemData>
{
    private bool _hasCovered;

    public override bool ShouldActivate() => BlockerCanvasGroup.Exists && Data.CanvasCamera != CanvasCamera.None && Data.BlockerState != BlockerCanvasActionState.None;

    public override void Cleanup()
    {
        if (_hasCovered && BlockerCanvasGroup.Exists)
            BlockerCanvasGroup.Instance.Cover(Data.CanvasCamera, false);
        base.Cleanup();
    }

    protected override void Act()
    {
        _hasCovered = Data.BlockerState == BlockerCanvasActionState.Show;
        BlockerCanvasGroup.Instance.Cover(Data.CanvasCamera, _hasCovered);
    }
}

/// <summary>Darkens what a blocker covers, or no longer.</summary>
[Record]
public class BlockerCanvasTintFlowItemData : FlowItemData<BlockerCanvasTintFlowItem>
{
    [Stored] private BlockerCanvasActionState tintState = BlockerCanvasActionState.Show;
    [Stored] private CanvasCamera canvasCamera;

    public BlockerCanvasActionState TintState => tintState;
    public CanvasCamera CanvasCamera => canvasCamera;
}

public class BlockerCanvasTintFlowItem : InstantFlowItem<BlockerCanvasTintFlowItemData>
{
    public override bool ShouldActivate() => BlockerCanvasGroup.Exists && Data.TintState != BlockerCanvasActionState.None;

    protected override void Act() => BlockerCanvasGroup.Instance.Tint(Data.CanvasCamera, Data.TintState == BlockerCanvasActionState.Show);
}
