namespace Vessick.Presentation;

/// <summary>Tells that there is no ad to watch just now.</summary>
[Record]
public class AdUnavailableMessageFlowItemData : FlowItemData<AdUnavailableMessageFlowItem>
{
    public string AdUnavailableTitle => QvTranslation.Get("UIStatic/WatchAdButton/NoAdAvailable");
    public string AdUnavailableMessage => QvTranslation.Get("UIStatic/NoAdAvailableMessage");
}

public class AdUnavailableMessageFlowItem : PanelStepFlowItem<AdUnavailableMessageFlowItemData, GenericMessagePanel>
{
    protected override void Show(GenericMessagePanel panel)
    {
        panel.SetNonLocalisedText(Data.AdUnavailableTitle, Data.AdUnavailableMessage);
        base.Show(panel);
    }
}

/// <summary>Explains a feature.</summary>
[Record]
public class ExplainerFlowItemData : FlowItemData<ExplainerFlowItem>, ICheckedData
{
    [Stored, Term("Explainer/Title/{0}", "Explainer/Description/{0}")] private string explainerId = "";

    public string ExplainerId => explainerId;

    public IEnumerable<string> FindFaults() =>
        explainerId.Length == 0 ? [$"{nameof(ExplainerFlowItemData)} expects a {nameof(explainerId)} but got null."] : [];
}

public class ExplainerFlowItem : PanelStepFlowItem<ExplainerFlowItemData, ExplainerPanel>
{
    protected override void Show(ExplainerPanel panel)
    {
        panel.SetExplainerId(Data.ExplainerId);
        base.Show(panel);
    }
}

/// <summary>Gives the player a hint, in a scene that has a <see cref="TestPanel"/>.</summary>
[Record]
public class FTUEHandFlowItemData : FlowItemData<FTUEHandFlowItem>, ICheckedData
{
    [Stored] private string message = "";

    public string Message => message;

    public IEnumerable<string> FindFaults() => message.Length == 0 ? ["message is null or empty."] : [];
}

public class FTUEHandFlowItem : PanelStepFlowItem<FTUEHandFlowItemData, TestPanel>
{
    protected override void Show(TestPanel panel)
    {
        panel.SetMessage(Data.Message);
        base.Show(panel);
    }

    protected override void Undo() => PanelManager.Instance?.TryGetPanel<TestPanel>()?.SetMessage("");
}

/// <summary>Tells why a feature cannot be used, in a scene that has a <see cref="FeatureWipPanel"/>.</summary>
[Record]
public class FeatureWipPanelFlowItemData : FlowItemData<FeatureWipPanelFlowItem>
{
    [Stored] private string featureMessage = "";

    public string FeatureMessage => featureMessage;
}

public class FeatureWipPanelFlowItem : PanelStepFlowItem<FeatureWipPanelFlowItemData, FeatureWipPanel>
{
    protected override void Show(FeatureWipPanel panel) => panel.Show(Data.FeatureMessage, Complete);
}

/// <summary>Introduces a kind of goal at its first time, and tells how the goal stands from then on.</summary>
[Record]
public class GoalTypeFlowItemData : FlowItemData<GoalTypeFlowItem>;

/// <summary>Explains a kind of goal the first time, and shows its progress after that.</summary>
public class GoalTypeFlowItem : GameFlowItem<GoalTypeFlowItemData>, IWaitsForPanel
{
    public override void Activate()
    {
        if (TriggerData<GoalTypeItemTriggerData>().Goal is not { } goal)
        {
            GiveUp("Invalid Goal. Unable to display GoalTypePanel.");
            return;
        }
        var goalTypes = Resolver.Resolve<IGoalTypeService>();
        GoalTypePanel? panel = goalTypes.IsGoalTypeNew(goal) ? PanelManager.Instance.FindPanel<GoalNewPanel>() : PanelManager.Instance.FindPanel<GoalProgressPanel>();
        if (panel is null)
        {
            Complete();
            return;
        }
        panel.Show(goal, () =>
        {
            goalTypes.SetGoalTypeShown(goal);
            Complete();
        });
    }
}
