namespace Vessick.Presentation;

/// <summary>Lets the player open what was just granted.</summary>
[Record]
public class RewardPanelFlowItemData : FlowItemData<RewardPanelFlowItem>;

public class RewardPanelFlowItem : PanelStepFlowItem<RewardPanelFlowItemData, RewardPanel>
{
    protected override void Show(RewardPanel panel)
    {
        var granted = TriggerData<RewardGrantedItemTriggerData>();
        panel.Configure(granted.Reward, granted.CurrencyAmounts, UnopenedCratesSavedData.Of(Resolver).Find(granted.Reward.instanceId));
        base.Show(panel);
    }
}

/// <summary>The player has opened what this flow showed: no later start does it again.</summary>
[Record]
public class NoteOpenedCrateFlowItemData : FlowItemData<NoteOpenedCrateFlowItem>;

public class NoteOpenedCrateFlowItem : InstantFlowItem<NoteOpenedCrateFlowItemData>
{
    protected override void Act() => UnopenedCratesSavedData.Of(Resolver).Remove(TriggerData<RewardGrantedItemTriggerData>().Reward.instanceId);
}
