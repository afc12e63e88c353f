namespace Vessick.Simulation;

/// <summary>The guild starts on its way to the next stage.</summary>
[Record]
public class AscendBeginFlowItemData : FlowItemData<AscendBeginFlowItem>;

public class AscendBeginFlowItem : InstantFlowItem<AscendBeginFlowItemData>
{
    public override bool ShouldActivate() => Resolver.CurrentContent() is { } content && (content.CanAscendFromStageXX() || content.nextStageId is not null);

    protected override void Act() => Resolver.CurrentContent()!.BeginAscension();
}

/// <summary>Pays for the stage that is left: the better its last battle went, the more.</summary>
[Record]
public class AscendEndFlowItemData : FlowItemData<AscendEndFlowItem>
{
    [Stored] private IAscensionRewardScoreCalculator? ascensionRewardScoreCalculator;

    public IAscensionRewardScoreCalculator? AscensionRewardScoreCalculator => ascensionRewardScoreCalculator;
}

/// <summary>Needs a flow that was started by the end of a battle.</summary>
public class AscendEndFlowItem : InstantFlowItem<AscendEndFlowItemData>
{
    public override bool ShouldActivate() => Resolver.CurrentContent()?.nextStageId is not null;

    protected override void Act()
    {
        var content = Resolver.CurrentContent()!;
        var winAmount = TriggerData<BattleResultItemTriggerData>().BattleResult?.WinAmount ?? 0;
        var reward = Resolver.Resolve<IRewardService>().GetReward<IAscensionReward>(content.currentStage.stageData.ascensionRewardId);
        content.EndAscension(reward is null ? 0 : Data.AscensionRewardScoreCalculator?.CalculateRewardScore(reward, winAmount) ?? 0);
    }
}
