/*
 * Decides which purchases, redemptions, gacha pulls and watched ads start a flow. Each class ties
 * the base trigger to one action type; those with a ShouldTrigger of their own weigh the action
 * against stored settings and, where tags matter, against what Resolver finds for the currency. No
 * class here keeps state between actions, so an answer rests on the action, the settings and the
 * resolved data alone. The gacha trigger also builds the data that its flow receives.
 */
namespace Vessick.Presentation;

/// <summary>Something is about to be bought. Purchases that the panel for missing currency asked about already are left out.</summary>
[Record]
public class CurrencyPurchasePreConfirmationUIFlowTrigger : GameFlowTrigger<CurrencyPurchasePreConfirmationAction>
{
    /// <summary>
    /// Off, the tag below is still looked up for the log but cannot change the answer.
    /// </summary>
    [Stored] private bool currencyTagDependant;

    /// <summary>What is bought must carry it.</summary>
    [Stored, GuidReference(typeof(ITagData))] private string currencyTagId = "";
    [Stored] private bool triggerUnlessSpecificCurrencyTag;

    /// <summary>What is bought must not carry it.</summary>
    [Stored, GuidReference(typeof(ITagData))] private string currencyTagAvoidedId = "";

    /// <summary>
    /// With both switches off, every currency that can be resolved passes. With both on, the one
    /// tag must be there and the other must not: a currency that carries both gives true &amp;&amp;
    /// false, so the trigger stays silent.
    /// </summary>
    public override bool ShouldTrigger(CurrencyPurchasePreConfirmationAction action)
    {
        // The ignore flag counts for IAP alone; any other purchase type goes on to the tag tests
        // even when it is set.
        if (action is { PurchaseType: PurchaseType.IAP, ShouldIgnoreUIFlowTriggerForInAppPurchase: true })
            return false;
        var currencyId = action.CurrencyRewardAmount.currencyId;
        var entityResolver = Resolver.Resolve<IEntityResolver>();
        // Asked before Resolve, so that an unknown id ends in a plain no, whatever the switches
        // say.
        if (!entityResolver.CanResolve<ICurrency>(currencyId))
            return false;
        var tags = entityResolver.Resolve<ICurrency>(currencyId).tagDatas;
        var tagService = Resolver.Resolve<ITagService>();
        // Both lookups run even when their switches are off, because the log below reports their
        // results.
        var hasTag = tagService.ContainsTag(tags, currencyTagId);
        var lacksAvoidedTag = !tagService.ContainsTag(tags, currencyTagAvoidedId);
        var answer = (!currencyTagDependant || hasTag) && (!triggerUnlessSpecificCurrencyTag || lacksAvoidedTag);
        // Written for a yes as well as a no, but not after the two early refusals above.
        Log.Warning($"{nameof(CurrencyPurchasePreConfirmationUIFlowTrigger)}.{nameof(ShouldTrigger)} '{answer}' Details:"
            + $"\n - {nameof(currencyTagDependant)} {currencyTagDependant} \n - {nameof(currencyTagDependant)} {currencyTagDependant} "
            + $"\n - Contains Tag '{currencyTagId}': {hasTag} \n - {nameof(triggerUnlessSpecificCurrencyTag)} {triggerUnlessSpecificCurrencyTag} "
            + $"\n - Does Not Contain Tag '{currencyTagAvoidedId}': {lacksAvoidedTag} \n");
        return answer;
    }
}

/// <summary>Something was bought and wants to be celebrated.</summary>
[Record]
public class CurrencyPurchasedUIFlowTrigger : GameFlowTrigger<CurrencyPurchasedAction>
{
    /// <summary>What is bought with the game's own money and carries one of them has a celebration of its own.</summary>
    [Stored, GuidReference(typeof(ITagData))] private string[] excludeCurrencyTagIds = [];

    /// <summary>
    /// A purchase that asks for no success panel is refused first, IAP included. An empty exclusion
    /// list excludes nothing, while a currency that the service does not find is refused.
    /// </summary>
    public override bool ShouldTrigger(CurrencyPurchasedAction action)
    {
        if (!action.ShowPurchaseSuccessPanel)
            return false;
        // Must stay ahead of the tag test, or an excluded tag would silence a purchase for real
        // money too.
        if (action.PurchaseType == PurchaseType.IAP)
            return true;
        var tagService = Resolver.Resolve<ITagService>();
        return Resolver.Resolve<ICurrencyService>().GetCurrency(action.CurrencyRewardAmount.currencyId) is { } currency
            && !Array.Exists(excludeCurrencyTagIds, tagId => tagService.ContainsTag(currency.tagDatas, tagId));
    }
}

[Record]
public class IapRedeemedActionUIFlowTrigger : GameFlowTrigger<IapRedeemedAction>;

[Record]
public class PurchasingAvailableUIFlowTrigger : GameFlowTrigger<PurchasingAvailableAction>;

[Record]
public class PurchaseStartedProccessingUIFlowTrigger : GameFlowTrigger<PurchaseStartAction>;

[Record]
public class TimedRedeemablePurchaseAttemptUIFlowTrigger : GameFlowTrigger<TimedRedeemPurchaseAttemptAction>;

[Record]
public class UseTimeSkipPreConfirmationUIFlowTrigger : GameFlowTrigger<UseTimeSkipPreConfirmationAction>;

/// <summary>An offer for real money wants to be seen.</summary>
[Record]
public class ShowOfferUIFlowTrigger : GameFlowTrigger<ShowOfferAction>
{
    /// <summary>
    /// A type test, so an action without an offer is refused as well.
    /// </summary>
    public override bool ShouldTrigger(ShowOfferAction action) => action.Offer is IInAppPurchasableEntity;
}

[Record]
public class GachaPreConfirmationFlowTrigger : GameFlowTrigger<GachaPreConfirmationAction>
{
    public override bool AsksConditions => true;

    public override bool ShouldTrigger(GachaPreConfirmationAction action) => action.GachaEntity is not null;

    /// <summary>
    /// Relies on the null test in ShouldTrigger: call it only for an action that has passed there.
    /// Missing potential rewards become an empty list, so the flow need not expect null for them.
    /// </summary>
    protected override IItemTriggerData[] DataFor(GachaPreConfirmationAction action) =>
        [new GachaConfirmationItemTriggerData(action.GachaEntity!, action.PotentialRewards ?? [], action.ClaimAction, action.Price)];
}

[Record]
public class AdWatchFailedNoAdAvailableUIFlowTrigger : GameFlowTrigger<AdWatchFailedAdUnavailableAction>;

/// <summary>An ad was watched; one that failed pays all the same.</summary>
[Record]
public class AdWatchRewardedUIFlowTrigger : GameFlowTrigger<AdWatchRewardedAction>
{
    /// <summary>
    /// Off, adTriggerLocation is ignored and an ad from any location fires; on, the location must
    /// be equal to it.
    /// </summary>
    [Stored] private bool triggeredLocationDependant;
    [Stored] private AdTriggerLocation adTriggerLocation;

    public override bool ShouldTrigger(AdWatchRewardedAction action) => !triggeredLocationDependant || action.TriggeredAdLocation == adTriggerLocation;
}
