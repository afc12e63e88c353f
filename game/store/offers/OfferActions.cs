/*
 * Carries offer events between the offers, the store's screens and the reward code. Most simply
 * hold the offer concerned, which the sender sets after getting the action and before dispatching
 * it. ClaimOfferRewardsStateAction does work instead: Initialize stores what to grant and Apply
 * grants it. ResetAction drops the references, so a reused action does not carry an old offer
 * along.
 */
namespace Vessick.Offers;

public abstract class OfferAction : BaseAction
{
    public IOffer? Offer { get; set; }

    public override void ResetAction() => Offer = null;
}

/// <summary>An offer's condition has been met.</summary>
public class OfferTriggeredAction : OfferAction;

/// <summary>The player wants to see an offer.</summary>
public class OfferPanelRequestAction : OfferAction;

public class ShowOfferAction : OfferAction
{
    public void Initialise(IOffer offer) => Offer = offer;
}

/// <summary>An offer's panel has closed.</summary>
public class ShowCompleteOfferAction : OfferAction
{
    public bool Success { get; private set; }

    public void Initialise(IOffer? offer, bool success) => (Offer, Success) = (offer, success);

    /// <summary>
    /// Goes through Initialise so that the offer and the result are cleared together.
    /// </summary>
    public override void ResetAction() => Initialise(null, false);
}

public class AvailableOffersUpdatedAction : BaseAction
{
    public IOffer[] AvailableOffers { get; private set; } = [];

    public void Initialize(IOffer[] offers) => AvailableOffers = offers;

    public override void ResetAction() => Initialize([]);
}

/// <summary>Pays what a bought offer promises.</summary>
public class ClaimOfferRewardsStateAction : GrantRewardStateAction
{
    private IOfferData? _offerData;
    private string _source = "";
    private string _subsource = "";
    private string _details = "";
    private string _transactionId = "";

    public void Initialize(IOfferData offerData, string source, string subsource, string details, string transactionId)
    {
        _offerData = offerData;
        _source = source;
        _subsource = subsource;
        _details = details;
        _transactionId = transactionId;
    }

    public override void Apply()
    {
        // Without offer data, as before Initialize or after a reset, nothing is granted.
        if (_offerData is not null)
            GrantRewards(_offerData.RewardIds, _randomService.GetRandomSeed(), _source, _subsource, _details, _transactionId);
    }

    public override void ResetAction()
    {
        base.ResetAction();
        // This alone makes Apply do nothing; the texts may stay, since Initialize overwrites all
        // of them.
        _offerData = null;
    }
}
