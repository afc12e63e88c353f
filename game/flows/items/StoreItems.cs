namespace Vessick.Presentation;

/// <summary>The base of steps about one of the two stores.</summary>
public abstract class StoreFlowItemData<TItem> : FlowItemData<TItem> where TItem : IFlowItem, new()
{
    [Stored] private StoreType storeType;

    public StoreType StoreType => storeType;

    public StorePanel Store => StorePanel.GetStorePanel(storeType) ?? throw new InvalidOperationException($"There is no {storeType} store.");
}

/// <summary>Lets the player buy whole groups of a store's entries, or not.</summary>
[Record]
public class EnableStoreCanvasGroupFlowItemData : StoreFlowItemData<EnableStoreCanvasGroupFlowItem>
{
    [Stored] private bool interactable;
    [Stored] private bool softCurrency;
    [Stored] private bool timeSkip;

    public bool Interactable => interactable;
    public bool SoftCurrency => softCurrency;
    public bool TimeSkip => timeSkip;
}

public class EnableStoreCanvasGroupFlowItem : InstantFlowItem<EnableStoreCanvasGroupFlowItemData>
{
    protected override void Act()
    {
        if (Data.SoftCurrency)
            Data.Store.EnableSoftCurrencyGroup(Data.Interactable);
        if (Data.TimeSkip)
            Data.Store.EnableTimeSkipCurrencyGroup(Data.Interactable);
    }
}

/// <summary>Puts certain crates into a store or takes them out.</summary>
[Record]
public class EnableStoreObjectFlowItemData : StoreFlowItemData<EnableStoreObjectFlowItem>
{
    [Stored] private bool enable;
    [Stored] private bool tutorialCrate;
    [Stored] private bool goldCrate;

    public bool Enable => enable;
    public bool TutorialCrate => tutorialCrate;
    public bool GoldCrate => goldCrate;
}

public class EnableStoreObjectFlowItem : InstantFlowItem<EnableStoreObjectFlowItemData>
{
    protected override void Act()
    {
        if (Data.TutorialCrate)
            Data.Store.EnableTutorialCrate(Data.Enable);
        if (Data.GoldCrate)
            Data.Store.EnableGoldCrate(Data.Enable);
    }
}

/// <summary>Scrolls a store to one of its entries.</summary>
[Record]
public class StorePanelSnapToTargetFlowItemData : StoreFlowItemData<StorePanelSnapToTargetFlowItem>
{
    [Stored] private StoreItem targetStoreItem;

    public StoreItem TargetStoreItem => targetStoreItem;
}

public class StorePanelSnapToTargetFlowItem : InstantFlowItem<StorePanelSnapToTargetFlowItemData>
{
    protected override void Act() => Data.Store.SnapToTarget(Data.TargetStoreItem);
}

/// <summary>Hands over what was paid for and never arrived.</summary>
[Record]
public class ProcessRedeemablePurchasesFlowItemData : FlowItemData<ProcessRedeemablePurchasesFlowItem>;

public class ProcessRedeemablePurchasesFlowItem : InstantFlowItem<ProcessRedeemablePurchasesFlowItemData>
{
    protected override void Act() => Resolver.Resolve<IPurchasingService>().ProcessRedeemablePurchases();
}

/// <summary>Shows the offer that is due, if it is meant for the whole screen.</summary>
[Record]
public class ShowOfferFlowItemData : FlowItemData<ShowOfferFlowItem>;

/// <summary>Shows the latest offer.</summary>
public class ShowOfferFlowItem : InstantFlowItem<ShowOfferFlowItemData>
{
    protected override bool Shows => true;

    protected override void Act() => Show(Resolver.Resolve<IOfferService>().GetLatestOffer());

    internal static void Show(IOffer? offer)
    {
        if (PanelManager.Instance.FindPanel<PromoFullscreenPanel>() is not { } panel)
            return;
        panel.Show(offer, ignorePanelType: false);
        panel.ShowCharacters();
        ScreenTurns.Current.CountInRow();
    }
}

/// <summary>Shows the offer of the last time once more.</summary>
[Record]
public class ShowLastConfiguredOfferFlowItemData : FlowItemData<ShowLastConfiguredOfferFlowItem>;

public class ShowLastConfiguredOfferFlowItem : InstantFlowItem<ShowLastConfiguredOfferFlowItemData>
{
    protected override bool Shows => true;

    public override bool ShouldActivate() => LastOffer is not null;

    protected override void Act() => ShowOfferFlowItem.Show(LastOffer);

    private IOffer? LastOffer => Resolver.Resolve<IOfferService>().GetLastConfiguredOffer();
}

/// <summary>Asks whether to open the crate that the flow's trigger tells of.</summary>
[Record]
public class GachaConfirmationPanelFlowItemData : FlowItemData<GachaConfirmationPanelFlowItem>;

public class GachaConfirmationPanelFlowItem : InstantFlowItem<GachaConfirmationPanelFlowItemData>
{
    protected override void Act()
    {
        var crate = TriggerData<GachaConfirmationItemTriggerData>();
        if (PanelManager.Instance.FindPanel<GachaConfirmationPanel>() is not { } panel)
            return;
        panel.Configure(crate.GachaEntity, crate.PotentialRewards, crate.ClaimAction, crate.Price);
        panel.Show(PanelBackButtonAction.Close);
    }
}

/// <summary>Shows the chances of the crate that the flow's trigger tells of.</summary>
[Record]
public class GachaProbabilityPanelFlowItemData : FlowItemData<GachaProbabilityPanelFlowItem>;

public class GachaProbabilityPanelFlowItem : InstantFlowItem<GachaProbabilityPanelFlowItemData>
{
    protected override void Act() =>
        PanelManager.Instance.FindPanel<GachaProbabilityPanel>()?.ConfigureAndShow(TriggerData<GachaProbabilityItemTriggerData>().GachaReward);
}
