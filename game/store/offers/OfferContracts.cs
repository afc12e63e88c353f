namespace Vessick.Offers;

/// <summary>Something that is offered for a while when its condition is met.</summary>
public interface IOffer : IPurchasableEntity, IPurchasable
{
    DateTime TriggerTime { get; }
    string[] RewardIds { get; }
    void AttemptPurchase(string source, string subsource, string details, string transactionId);
    bool IsTriggered();
    void SetTriggered();
    void SetShown();
    DateTime OfferStartTime { get; }
    DateTime OfferEndTime { get; }
    bool IsTimedOffer();
}

/// <summary>Knows the offers of the current content and which one to show next.</summary>
public interface IOfferService : IService
{
    IOffer? GetLatestOffer();

    /// <summary>The offer last handed out by <see cref="GetLatestOffer"/>, until its panel closes.</summary>
    IOffer? GetLastConfiguredOffer();

    bool IsOffer(string identifier);
    IOffer? GetOffer(string identifier);
    bool IsOfferWithIapName(string iapName);
    IOffer? GetOfferWithIapName(string iapName);
}

public abstract class OfferAction : BaseAction
{
    public IOffer? Offer { get; set; }

    public override void ResetAction() => Offer = null;
}

public class ShowOfferAction : OfferAction;

/// <summary>An offer's panel has closed.</summary>
public class ShowCompleteOfferAction : OfferAction;

public class OfferTriggeredAction : OfferAction;

public class OfferPanelRequestAction : OfferAction;

public class AvailableOffersUpdatedAction : BaseAction
{
    public override void ResetAction() { }
}

/// <summary>Pays what a bought offer promises.</summary>
public class ClaimOfferRewardsStateAction : GrantRewardStateAction
{
    private OfferData? _offerData;
    private string _source = "";
    private string _subsource = "";
    private string _details = "";
    private string _transactionId = "";

    public void Initialize(OfferData offerData, string source, string subsource, string details, string transactionId)
    {
        _offerData = offerData;
        _source = source;
        _subsource = subsource;
        _details = details;
        _transactionId = transactionId;
    }

    public override void Apply()
    {
        if (_offerData is not null)
            GrantRewards(_offerData.RewardIds, _randomService.GetRandomSeed(), _source, _subsource, _details, _transactionId);
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _offerData = null;
    }
}

/// <summary>What an offer promises.</summary>
public abstract class OfferData
{
    [Stored] protected string[] _rewardIds = [];

    public string[] RewardIds => _rewardIds;
}
