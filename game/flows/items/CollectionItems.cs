namespace Vessick.Presentation;

/// <summary>Introduces the character who waits for it.</summary>
[Record]
public class NewGarvanObtainedFlowItemData : FlowItemData<NewGarvanObtainedFlowItem>;

/// <summary>The same for a hand, with the room where it works.</summary>
[Record]
public class NewMonsterStartedFlowItemData : FlowItemData<NewMonsterStartedFlowItem>
{
    /// <summary>The cards of rooms that leave the queue without a word.</summary>
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string[] quietIds = [];

    public string[] QuietIds => quietIds;
}

/// <summary>Introduces a room.</summary>
[Record]
public class CharacterIntroMonsterFlowItemData : FlowItemData<CharacterIntroMonsterFlowItem>
{
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string generatorId = "";

    public string GeneratorId => generatorId;
}

/// <summary>Presents a new card on a screen of its own, and ends when the player has seen it.</summary>
public abstract class IntroductionFlowItem<TData, TPanel> : PanelStepFlowItem<TData, TPanel> where TData : class, IFlowItemData where TPanel : CharacterIntroPanel
{
    /// <summary>Who or what is introduced; none if there is nobody.</summary>
    protected abstract IUpgradeableCurrency? Newcomer { get; }

    protected override void Show(TPanel panel)
    {
        if (Newcomer is { } newcomer)
            panel.ConfigureWithCurrency(newcomer, Complete);
        else
            GiveUp("nobody waits to be introduced.");
    }
}

public class NewGarvanObtainedFlowItem : IntroductionFlowItem<NewGarvanObtainedFlowItemData, CharacterIntroGarvanPanel>
{
    protected override IUpgradeableCurrency? Newcomer => CharacterIntroController.Instance.Currency;
}

public class NewMonsterStartedFlowItem : IntroductionFlowItem<NewMonsterStartedFlowItemData, CharacterIntroMonsterPanel>
{
    protected override IUpgradeableCurrency? Newcomer => CharacterIntroController.Instance.Currency;

    protected override void Show(CharacterIntroMonsterPanel panel)
    {
        if (Newcomer is not { } quiet || !Data.QuietIds.Contains(quiet.instanceId))
        {
            base.Show(panel);
            return;
        }
        CharacterIntroController.Instance.NoteIntroduced(quiet);
        CharacterIntroController.Instance.UpdateQueuedCurrency();
        Complete();
    }
}

public class CharacterIntroMonsterFlowItem : IntroductionFlowItem<CharacterIntroMonsterFlowItemData, CharacterIntroMonsterPanel>
{
    protected override IUpgradeableCurrency? Newcomer => Resolver.Resolve<IEntityResolver>().Resolve<IUpgradeableCurrency>(Data.GeneratorId) is { IsGenerator: true } room ? room : null;
}

/// <summary>Scrolls the collection of Garvans to one of them.</summary>
[Record]
public class CharacterCollectionPanelSnapToTargetFlowItemData : FlowItemData<CharacterCollectionPanelSnapToTargetFlowItem>
{
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string characterId = "";

    public string CharacterId => characterId;
}

public class CharacterCollectionPanelSnapToTargetFlowItem : InstantFlowItem<CharacterCollectionPanelSnapToTargetFlowItemData>
{
    protected override void Act() => PanelManager.Instance.FindPanel<CharacterUpgradableCurrencyPanel>()?.SnapToTarget(Data.CharacterId);
}

/// <summary>Scrolls the collection of rooms to one of them.</summary>
[Record]
public class GeneratorCollectionPanelSnapToTargetFlowItemData : FlowItemData<GeneratorCollectionPanelSnapToTargetFlowItem>
{
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string generatorId = "";

    public string GeneratorId => generatorId;
}

public class GeneratorCollectionPanelSnapToTargetFlowItem : InstantFlowItem<GeneratorCollectionPanelSnapToTargetFlowItemData>
{
    protected override void Act() => PanelManager.Instance.FindPanel<GeneratorUpgradableCurrencyPanel>()?.SnapToTarget(Data.GeneratorId);
}

/// <summary>Opens the leaderboard that the flow's trigger names.</summary>
[Record]
public class LeaderboardOpenFlowItemData : PanelOpenFlowItemData, ICheckedData
{
    public override IFlowItem GetItem() => new LeaderboardOpenFlowItem();

    public IEnumerable<string> FindFaults() =>
        typeof(ILeaderboardPanel).IsAssignableFrom(Panel.Class) ? [] : [$"{Panel.Class?.Name} shows no leaderboard."];
}

public class LeaderboardOpenFlowItem : PanelOpenFlowItem
{
    protected override void Activate(IPanel panel)
    {
        (panel as ILeaderboardPanel)?.SetDataAndShow(TriggerData<LeaderboardOpenItemTriggerData>().LeaderboardId);
        Complete();
    }
}
