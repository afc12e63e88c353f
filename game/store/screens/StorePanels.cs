/*
 * Declares the two stores, the purchase, offer and crate panels, and the enums that select a store
 * and a scroll target within it. The methods here mostly have empty bodies, so calling them
 * changes nothing. The exceptions are GetStorePanel, which finds a store through the PanelManager,
 * the two populate routines, which end at once, the currency check of the confirmation panel,
 * which accepts every id, and GetGachaReward, which throws.
 */
using System.Collections;

namespace Vessick.Presentation;

public enum StoreType
{
    Standard = 0,
    Battle = 1,
}

/// <summary>What a store can be scrolled to.</summary>
public enum StoreItem
{
    SoftCurrency = 0,
    TimeSkip = 1,
    IAP = 2,
    BattleCurrency = 3,
    FreeGacha = 4,
    TimedGacha = 5,
}

/// <summary>A store; its entries are made while contents and stages load.</summary>
public abstract class StorePanel : Panel, IInjectable
{
    [Stored] public Box? onShowSnapTarget;
    [Stored] public PanelScroller? panelScroller;
    [Stored] public ButtonIdentifier? closeButtonIdentifier;
    [Stored] public string storeMusic = "";

    /// <summary>
    /// Battle gives the battle store and other values the standard one. Callers must expect null,
    /// which is the result while there is no PanelManager instance.
    /// </summary>
    public static StorePanel? GetStorePanel(StoreType storeType) =>
        storeType == StoreType.Battle ? PanelManager.Instance?.GetPanel<BattleStorePanel>() : PanelManager.Instance?.GetPanel<StandardStorePanel>();

    public virtual void Inject(IResolver resolver) { }

    public virtual IEnumerator PopulateContentStoreCurrencyViews(Action<float>? onProgress)
    {
        // The yield is what makes this method an iterator that can be returned as an IEnumerator.
        // It finishes on its first step without calling onProgress, so a caller learns of the end
        // from the routine and not from a progress of 1.
        yield break;
    }

    public virtual IEnumerator PopulateStageStoreCurrencyViews(Action<float>? onProgress)
    {
        yield break;
    }

    public void CleanupContentEntityViews() { }

    public void CleanupStageEntityViews() { }

    public void SnapToTarget(StoreItem storeItem) { }

    public void EnableTutorialCrate(bool enabled) { }

    public void EnableGoldCrate(bool enabled) { }

    public void EnableSoftCurrencyGroup(bool enabled) { }

    public void EnableTimeSkipCurrencyGroup(bool enabled) { }
}

/// <summary>
/// The type is needed even without members of its own, since GetStorePanel looks a store up by its
/// type.
/// </summary>
public class StandardStorePanel : StorePanel;

public sealed class BattleStorePanel : StorePanel;

/// <summary>Asks before something is bought; a flow opens it.</summary>
public class PurchaseConfirmationPanel : IdleGamePanel
{
    /// <summary>
    /// These parts are nullable, so code that uses them has to allow for a dialog that lacks one.
    /// </summary>
    [Stored] public Localize? title;
    [Stored] public Localize? body;
    [Stored] public BaseButton? confirmButton;
    [Stored] public Image? confirmButtonIconLeft;
    [Stored] public Label? confirmButtonText;
    [Stored] public string timeSkipTagId = "";

    public override void Inject(IResolver resolver) { }

    public override void Eject() { }

    public override void InitializeIdleGameReferences() { }

    public override void CleanupIdleGameReferences() { }

    protected virtual void OnCurrencyPurchasePreConfirmation(CurrencyPurchasePreConfirmationAction action) { }

    /// <summary>
    /// An override can narrow this; as it stands no currency id is turned away, not even an empty
    /// one.
    /// </summary>
    protected virtual bool IsValidCurrencyForConfirmationPanel(string currencyId) => true;

    protected virtual void ConfigureForAction(PurchasePreConfirmationAction action) { }

    protected virtual void SetTitleLocalize() { }

    protected virtual void SetBodyLocalize() { }

    protected virtual void SubscribePurchaseButton() { }

    protected virtual void UnsubscribePurchaseButton() { }

    protected virtual void UpdateCardType() { }

    protected virtual void OnPurchaseClicked() { }

    protected void SetConfirmButtonInteractableState(bool interactable) { }
}

/// <summary>Offers the currency that the player lacks; the one purchase panel that shows itself.</summary>
public class NotEnoughCurrencyPanel : Panel;

/// <summary>Presents an offer on the whole screen.</summary>
public class PromoFullscreenPanel : Panel
{
    public void Show(IOffer? offer, bool ignorePanelType) { }

    public void ShowCharacters() { }
}

/// <summary>Shows what a crate may hold and asks whether to open it.</summary>
public class GachaConfirmationPanel : Panel
{
    public void Configure(IEntity gachaEntity, IReadOnlyList<ICurrency> potentialRewards, Action? claimAction) { }

    /// <summary>
    /// The result is not nullable, so the absence of a crate is signalled by an exception and never
    /// by null.
    /// </summary>
    public IGachaReward GetGachaReward() => throw new InvalidCastException("The panel shows no crate.");
}

/// <summary>Shows the chances of a crate.</summary>
public class GachaProbabilityPanel : Panel
{
    public void ConfigureAndShow(IGachaReward gachaReward) { }
}

/// <summary>One side of a trader's exchange.</summary>
public class TradeOfferView : Component
{
    public void Initialize(CurrencyAmount currencyAmount, IResolver resolver, bool incoming) { }
}
