/*
 * Fills and empties a store's groups of entries in two rounds, one for the loaded content and one
 * for the loaded stage. Inject must run first, since both rounds read entities through the shared
 * resolver. The base class builds the stage round that both stores have in common; the standard
 * store adds time skips and currency bundles to it and builds in-app purchases with the content,
 * while the battle store builds its currency bundles with the content. The clean-up methods mirror
 * this split, so a group is cleared in the round that builds it.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Vessick.Presentation;

/// <summary>Fills the groups of a store with entries for what is loaded.</summary>
public abstract class StoreEntityGroupManager : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public PurchaseableUpgradeableCurrencyGroup PurchaseableUpgradeableCurrencyGroup = null!;
    [Stored] public TimedGachaGroup TimedGachaGroup = null!;

    /// <summary>None in a store that sells no crates.</summary>
    [Stored] public PurchaseableGachaGroup? PurchaseableGachaGroup;

    [Stored] public PurchaseableCurrencyGroup PurchaseableCurrencyGroup = null!;
    [Stored] public Label? purchasableCurrencyTitle;

    protected IEntityResolver _entityResolver = null!;

    private IThemeLocalizationService _themeLocalizationService = null!;

    protected abstract string PurchaseableCurrencyGroupSaveId { get; }

    public virtual void Inject(IResolver resolver)
    {
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
    }

    public abstract IEnumerator PopulateContentViews(Action<float>? onProgress);

    public virtual IEnumerator PopulateStageViews(Action<float>? onProgress)
    {
        // The first stage is taken, so this round must not start before at least one stage is
        // loaded.
        var stage = _entityResolver.ResolveAll<IStage>()[0];
        PurchaseableGachaGroup?.ConfigureStage(stage.instanceId);
        // The key joins the store's own id and the stage's static id, as in
        // "BattleStorePurchaseableCurrencyGroup_" followed by that id, so the two stores use
        // different keys for the same stage.
        PurchaseableUpgradeableCurrencyGroup.SetSavedData($"{PurchaseableCurrencyGroupSaveId}_{stage.staticDataId}");
        PurchaseableUpgradeableCurrencyGroup.SetActiveStage(stage);
        // In a store without crates the second routine is null, and SideBySide leaves it out.
        yield return SideBySide(
            onProgress,
            TimedGachaGroup.CreateEntityViews(ById<ITimerTrunk>(), null),
            PurchaseableGachaGroup?.CreateEntityViews(ById<IGachaReward>(), null),
            PurchaseableUpgradeableCurrencyGroup.RefreshAvailableUpgradeableCurrencies(null));
    }

    public abstract void CleanUpContentViews();

    public virtual void CleanUpStageViews()
    {
        PurchaseableUpgradeableCurrencyGroup.ClearActiveStage();
        PurchaseableUpgradeableCurrencyGroup.CleanupEntityViews();
        TimedGachaGroup.CleanupEntityViews();
        PurchaseableGachaGroup?.CleanupEntityViews();
    }

    public virtual void HandleViewsOnShow() { }

    /// <summary>
    /// The box is assigned inside the comparison, so the result is false, with a null box, both
    /// when the store has no group for the item and when the group has no Box.
    /// </summary>
    public bool TryGetViewRectTransform(StoreItem storeItem, [NotNullWhen(true)] out Box? box) => (box = GroupOf(storeItem)?.Get<Box>()) is not null;

    protected abstract Component? GroupOf(StoreItem storeItem);

    /// <summary>They are loaded in another order after an event.</summary>
    private T[] ById<T>() where T : class, IEntity => [.. _entityResolver.ResolveAll<T>().OrderBy(static entity => entity.instanceId, StringComparer.Ordinal)];

    /// <summary>
    /// OfType drops null entries, so callers can pass the result of a ?. call or of
    /// CreateCurrencyBundles without checking it.
    /// </summary>
    protected IEnumerator SideBySide(Action<float>? onProgress, params IEnumerator?[] routines) => new WaitAll(this, onProgress, [.. routines.OfType<IEnumerator>()]);

    /// <summary>None when the content has no such currency.</summary>
    protected IEnumerator? CreateCurrencyBundles(Action<float>? onProgress)
    {
        var tagId = PurchaseableCurrencyGroup.PurchaseableCurrencyTagId;
        if (purchasableCurrencyTitle is not null)
            purchasableCurrencyTitle.Text = _themeLocalizationService.GetNameFromEntityId(tagId);
        // The first currency with the tag is used, wrapped in an array of one. Without a match
        // Find gives null, which the standard store drops in SideBySide and the battle store
        // replaces with StoreViews.Done.
        var currency = Array.Find(_entityResolver.ResolveAll<ICurrency>(), currency => currency.CurrencyHasTag(tagId));
        return currency is null ? null : PurchaseableCurrencyGroup.CreateEntityViews([currency], onProgress);
    }
}

public class StandardStoreEntityGroupManager : StoreEntityGroupManager
{
    [Stored] public PurchaseableTimeSkipGroup TimeSkipGroup = null!;
    [Stored] public PurchaseableIapGroup _purchaseableIapGroup = null!;

    protected override string PurchaseableCurrencyGroupSaveId => "StandardStorePurchaseableCurrencyGroup";

    public override IEnumerator PopulateContentViews(Action<float>? onProgress)
    {
        yield return _purchaseableIapGroup.CreateEntityViews(Loaded<IInAppPurchasableEntity>(_purchaseableIapGroup.GetIapCurrencyIds()), onProgress);
    }

    public override IEnumerator PopulateStageViews(Action<float>? onProgress)
    {
        yield return SideBySide(
            onProgress,
            base.PopulateStageViews(onProgress),
            TimeSkipGroup.CreateEntityViews(Loaded<ICurrency>(TimeSkipGroup.GetTimeSkipCurrencyIds()), null),
            CreateCurrencyBundles(null));
    }

    public override void CleanUpContentViews() => _purchaseableIapGroup.CleanupEntityViews();

    public override void CleanUpStageViews()
    {
        // The bundles belong to the stage round in this store, so they are cleared here; the
        // battle store clears the same group with its content.
        PurchaseableCurrencyGroup.CleanupEntityViews();
        TimeSkipGroup.CleanupEntityViews();
        base.CleanUpStageViews();
    }

    public override void HandleViewsOnShow() => _purchaseableIapGroup.RefreshEntityViews();

    /// <summary>
    /// BattleCurrency ends in null here, which makes TryGetViewRectTransform return false.
    /// </summary>
    protected override Component? GroupOf(StoreItem storeItem) => storeItem switch
    {
        StoreItem.SoftCurrency => PurchaseableCurrencyGroup,
        StoreItem.TimeSkip => TimeSkipGroup,
        StoreItem.IAP => _purchaseableIapGroup,
        StoreItem.FreeGacha => PurchaseableGachaGroup,
        StoreItem.TimedGacha => TimedGachaGroup,
        _ => null,
    };

    /// <summary>
    /// Ids are filtered before they are resolved, and the order of the list is kept: of three ids
    /// with the second not loaded, the first and third come back.
    /// </summary>
    private T[] Loaded<T>(List<string> ids) where T : class, IEntity => [.. ids.Where(_entityResolver.CanResolve<T>).Select(_entityResolver.Resolve<T>)];
}

public class BattleStoreEntityGroupManager : StoreEntityGroupManager
{
    protected override string PurchaseableCurrencyGroupSaveId => "BattleStorePurchaseableCurrencyGroup";

    public override IEnumerator PopulateContentViews(Action<float>? onProgress)
    {
        yield return CreateCurrencyBundles(onProgress) ?? StoreViews.Done(onProgress);
    }

    public override void CleanUpContentViews() => PurchaseableCurrencyGroup.CleanupEntityViews();

    protected override Component? GroupOf(StoreItem storeItem) => storeItem switch
    {
        StoreItem.BattleCurrency => PurchaseableCurrencyGroup,
        StoreItem.TimedGacha => TimedGachaGroup,
        _ => null,
    };
}
