namespace Marrowby.UIFlow;

/// <summary>
/// What the steps of a flow share. A step ends once, however many answers reach it, and a step that cannot go on says why and ends: no
/// flow ever gets stuck. Most steps derive from <see cref="InstantFlowItem{TData}"/> or <see cref="PanelStepFlowItem{TData,TPanel}"/>.
/// </summary>
public abstract class GameFlowItem<TData> : IIdleGameFlowItem where TData : class, IFlowItemData
{
    private Action? _completeAction;
    private bool _hasItsTurn;
    private bool _isActive;

    /// <summary>What the designer wrote.</summary>
    protected TData Data { get; private set; } = null!;

    protected IResolver Resolver { get; private set; } = null!;

    public virtual void Inject(IResolver resolver) => Resolver = resolver;

    /// <summary>Comes when the flow is fired, maybe long before its turn: nothing may change on the screen or in the game.</summary>
    public virtual void Initialize(IFlowItemData data, Action completeAction)
    {
        Data = (TData)data;
        _completeAction = completeAction;
    }

    /// <summary>Asked when the step's turn comes; one that says no is skipped.</summary>
    public virtual bool ShouldActivate() => true;

    public abstract void Activate();

    /// <summary>Ends the step, and the next one begins. Before its turn and after its end this does nothing.</summary>
    public void Complete()
    {
        if (!_hasItsTurn)
            return;
        _hasItsTurn = false;
        if (_isActive)
            GameHost.Current.Guard(Undo);
        _completeAction?.Invoke();
    }

    public virtual void Cleanup()
    {
        _completeAction = null;
        Complete();
    }

    bool IFlowItem.ShouldActivate()
    {
        _hasItsTurn = true;
        return ShouldActivate();
    }

    void IFlowItem.Activate()
    {
        if (!Shows || Resolver.Resolve<IUIFlowService>()?.ActiveFlow is Flow { Data.Turn: Turn.Always })
            Begin();
        else
            ScreenTurns.Current.WhenMayShow(Begin);
    }

    /// <summary>A step that shows something begins only when no load and no cutscene has the screen.</summary>
    protected virtual bool Shows => true;

    /// <summary>Takes back what the step did to the screen and stops listening; also when its content goes in the middle of it.</summary>
    protected virtual void Undo() { }

    /// <summary>The step cannot be done: the log hears why, and the flow goes on.</summary>
    protected void GiveUp(string reason)
    {
        if (_hasItsTurn)
            Log.Error($"{GetType().Name}: {reason}");
        Complete();
    }

    /// <summary>For answers that may never come: a flow does not wait for them longer than this. A minimized game does not count the seconds.</summary>
    protected async void GiveUpAfter(float seconds, string reason)
    {
        for (; seconds > 0 && _hasItsTurn; seconds -= GameTime.UnscaledDelta)
            await GameHost.Current.NextFrame();
        if (_hasItsTurn)
            GiveUp(reason);
    }

    /// <summary>What the trigger of this flow attached.</summary>
    protected T TriggerData<T>() where T : class, IItemTriggerData => Resolver.Resolve<IUIFlowService>().GetItemTriggerData<T>();

    private void Begin()
    {
        // Its content may have gone while it waited.
        if (!_hasItsTurn)
            return;
        _isActive = true;
        try
        {
            Activate();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            Complete();
        }
    }
}

/// <summary>A step that does something and is over.</summary>
public abstract class InstantFlowItem<TData> : GameFlowItem<TData> where TData : class, IFlowItemData
{
    public sealed override void Activate()
    {
        Act();
        Complete();
    }

    protected override bool Shows => false;

    protected abstract void Act();
}

/// <summary>A step that goes on when a panel closes: the back button may close it.</summary>
public interface IWaitsForPanel
{
    bool IsWaitingForPanel => true;
}

/// <summary>A step that shows a panel and is over when the panel has hidden, whatever hid it.</summary>
public abstract class PanelStepFlowItem<TData, TPanel> : GameFlowItem<TData>, IWaitsForPanel where TData : class, IFlowItemData where TPanel : class, IPanel
{
    public override void Activate()
    {
        if (PanelManager.Instance.FindPanel<TPanel>() is not { } panel)
        {
            Complete();
            return;
        }
        Show(panel);
        if (panel.IsBeingPresented())
            ScreenTurns.Current.CountInRow();
        HudPanel.MakeWayFor(panel);
    }

    /// <summary>Fills the panel and shows it; whoever replaces this sees to it that the step completes.</summary>
    protected virtual void Show(TPanel panel) => panel.Show(Complete, PanelBackButtonAction.Close);
}

/// <summary>The designer's side of a step: its settings are stored fields.</summary>
public abstract class FlowItemData<TItem> : DataAsset, IFlowItemData where TItem : IFlowItem, new()
{
    public virtual IFlowItem GetItem() => new TItem();
}
