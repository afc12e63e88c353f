namespace Vessick.Presentation;

/// <summary>The player chooses a team for the battle that was loaded.</summary>
[Record]
public class FighterSelectionFlowItemData : FlowItemData<FighterSelectionFlowItem>;

public class FighterSelectionFlowItem : InstantFlowItem<FighterSelectionFlowItemData>
{
    protected override void Act() =>
        Resolver.Resolve<IFighterSelectionController>().OnBattleContextLoaded(TriggerData<BattleContextLoadedItemTriggerData>().BattleData);
}

/// <summary>Cracks the battle's floor.</summary>
[Record]
public class GridCrackingEffectFlowItemData : FlowItemData<GridCrackingEffectFlowItem>;

public class GridCrackingEffectFlowItem : GameFlowItem<GridCrackingEffectFlowItemData>
{
    /// <summary>In seconds. A floor that is cracking already never answers.</summary>
    private const float LongestEffect = 5;

    public override void Activate()
    {
        GridCrackingEffect.PlayEffect(Complete);
        GiveUpAfter(LongestEffect, "the floor cracks already.");
    }
}

/// <summary>The steps of a moment that belongs to one battle of one episode, the last that the player has seen.</summary>
[Record]
public class BattleFTUEFlowItemData : CompositeFTUEFlowItemData
{
    [Stored, GuidReference(typeof(IBattleDataAsset))] private string battleId = "";
    [Stored, GuidReference(typeof(IStageData))] private string stageId = "";

    public string BattleId => battleId;
    public string StageId => stageId;

    public override IFlowItem GetItem() => new BattleFTUEFlowItem();

    public override bool IsDue(IResolver resolver) =>
        resolver.Resolve<IBattleProgressService>().LastSeenBattle?.Id == battleId && resolver.CurrentContent().IsOnStage(stageId) && base.IsDue(resolver);

    public override IEnumerable<string> FindFaults()
    {
        foreach (var fault in base.FindFaults())
            yield return fault;
        if (battleId.Length == 0)
            yield return $"{nameof(battleId)} for {GetType().Name} cannot be null or empty.";
        if (stageId.Length == 0)
            yield return $"{nameof(stageId)} for {GetType().Name} cannot be null or empty.";
    }
}

public class BattleFTUEFlowItem : CompositeFTUEFlowItem;

/// <summary>The steps of a moment that has to wait for the first battle against another player.</summary>
[Record]
public class PvpLeaderboardFlowItemData : CompositeFTUEFlowItemData
{
    public override IFlowItem GetItem() => new PvpLeaderboardFTUEFlowItem();

    public override bool IsDue(IResolver resolver) =>
        resolver.Resolve<IPvpService>() is { NumBattlesPlayed: > 0, HasPendingRewards: false } && base.IsDue(resolver);
}

public class PvpLeaderboardFTUEFlowItem : CompositeFTUEFlowItem;
