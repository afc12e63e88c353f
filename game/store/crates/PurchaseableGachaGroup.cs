/*
 * Lists crates with their hard currency prices and opens them for payment. ConfigureStage must
 * come before CreateEntityViews, which compares the stage with the lesson's, picks and orders the
 * crates, and gives the views their prices from GachaStoreData. A press on a view checks the
 * balance, then either asks for confirmation with RewardGacha as the action or reports what is
 * lacking. Views follow CurrencyChangedAction to keep the button in step with the balance.
 */
using System.Collections;
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>The price of every crate whose id holds this text; 0 is free.</summary>
[Record]
public class PurchaseableGachaData
{
    [Stored] public string purchaseableGachaId = "";
    [Stored] public int hardCurrencyPrice;

    /// <summary>
    /// Upper and lower case count: the text gold matches crate_gold_big but not crate_Gold.
    /// </summary>
    public bool MatchesPurchaseableId(string instanceId) => instanceId.Contains(purchaseableGachaId, StringComparison.Ordinal);
}

/// <summary>The crates that a store sells, and the one that its lesson is about.</summary>
[Record]
public class GachaStoreData : DataAsset
{
    [Stored] public PurchaseableGachaData[] purchaseableGachaDatas = [];
    [Stored] public PurchaseableGachaData[] tutorialPurchaseableGachaDatas = [];
    [Stored, GuidReference(typeof(IStageData))] public string tutorialStageId = "";
}

/// <summary>Sells crates for the hard currency, the cheapest first; in the stage of the lesson its crate stands before them.</summary>
public class PurchaseableGachaGroup : IdleGameEntityGroup<IGachaReward, PurchaseableGachaView>
{
    [Stored] public string hardCurrencyId = "";
    [Stored] public GachaStoreData data = null!;

    private string _currentStageId = "";
    private PurchaseableGachaView? tutorialGachaEntityView;

    public bool PanelHasTutorialCrate => tutorialGachaEntityView is not null;

    public void ConfigureStage(string stageId) => _currentStageId = stageId;

    public override IEnumerator CreateEntityViews(IGachaReward[] entities, Action<float>? onProgress)
    {
        yield return base.CreateEntityViews(GetPurchaseableGachas(entities, _currentStageId == data.tutorialStageId), StoreViews.FirstHalf(onProgress));
        foreach (var view in _entityViews)
            view.ConfigureView(hardCurrencyId, GetPurchaseableGachaData(view.Entity!.instanceId).hardCurrencyPrice);
        tutorialGachaEntityView = Array.Find(_entityViews, view => IdMatchesTutorialId(view.Entity!.instanceId));
    }

    /// <summary>
    /// The stage is forgotten with the views, so ConfigureStage has to be called again before the
    /// next CreateEntityViews if the lesson's crate is to be put first.
    /// </summary>
    public override void CleanupEntityViews()
    {
        base.CleanupEntityViews();
        (_currentStageId, tutorialGachaEntityView) = ("", null);
    }

    /// <summary>
    /// A crate without a price row yields nothing in the second part, so it is left out there and
    /// Last is sure to find a row. With prices of 50, 0 and 20 the order is the lesson's crate,
    /// then 0, 20, 50.
    /// </summary>
    public IGachaReward[] GetPurchaseableGachas(IGachaReward[] entities, bool includeTutorial) =>
    [
        .. entities.Where(crate => includeTutorial && IdMatchesTutorialId(crate.instanceId)).Take(1),
        .. entities.SelectMany(crate => RowsOf(crate).Select(_ => crate)).OrderBy(crate => RowsOf(crate).Last().hardCurrencyPrice),
    ];

    /// <summary>
    /// The ordinary rows are searched before the lesson's and the first match wins.
    /// CreateEntityViews relies on a match, because a crate without one makes it throw.
    /// </summary>
    public PurchaseableGachaData GetPurchaseableGachaData(string id) =>
        data.purchaseableGachaDatas.Concat(data.tutorialPurchaseableGachaDatas).FirstOrDefault(row => row.MatchesPurchaseableId(id))
        ?? throw new ArgumentException(id + " is not defined as a PurchaseableGachaData.");

    public bool IdMatchesTutorialId(string id) => Array.Exists(data.tutorialPurchaseableGachaDatas, row => row.MatchesPurchaseableId(id));

    public void EnableTutorialCrate(bool enabled)
    {
        if (tutorialGachaEntityView is not null)
            tutorialGachaEntityView.Object.Active = enabled;
    }

    /// <summary>The crate after the lesson's makes room for it.</summary>
    public void EnableGoldCrate(bool enabled)
    {
        // Place 1 is the crate after the lesson's only if the lesson's crate is there; otherwise
        // the call changes nothing.
        if (PanelHasTutorialCrate && _entityViews.Length > 1)
            _entityViews[1].Object.Active = enabled;
    }

    private IEnumerable<PurchaseableGachaData> RowsOf(IGachaReward crate) => data.purchaseableGachaDatas.Where(row => row.MatchesPurchaseableId(crate.instanceId));
}

/// <summary>A crate with a price.</summary>
public class PurchaseableGachaView : StoreGachaView<IGachaReward>
{
    [Stored] public Label costText = null!;
    [Stored] public Image currencyIcon = null!;
    [Stored] public CurrencyBasedButtonStateUIData currencyBasedButtonStateUIData = null!;

    private CurrencyAmount _cost;

    protected override IGachaReward Crate => _entity!;

    public void ConfigureView(string costCurrencyId, int price)
    {
        _cost = new CurrencyAmount(costCurrencyId, price);
        currencyIcon.Object.Active = price != 0;
        currencyIcon.ShowCurrency(_resolver!, costCurrencyId);
        costText.Text = price != 0 ? price.ToString(CultureInfo.CurrentCulture) : QvTranslation.Get("UIStatic/StorePanel/Free");
        UpdateUI();
    }

    public bool CanRewardGacha() => _currencyService!.Holds(_cost);

    protected override void UpdateUI()
    {
        // Before ConfigureView has run the currency id is null, and the button is left as it is.
        if (_entity is not null && _cost.currencyId is not null)
            claimButton!.ShowAffordable(currencyBasedButtonStateUIData, CanRewardGacha());
    }

    protected override void OnClaimClicked()
    {
        if (CanRewardGacha())
        {
            AskToOpen(RewardGacha, _cost);
            return;
        }
        Log.Info($"Claim attempted on {_entity!.instanceId} but it cannot be rewarded.");
        _actionService!.TellShortfall(_currencyService!.GetLack(_cost), 0, PurchaseType.IAP, this);
    }

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _actionService!.Subscribe<CurrencyChangedAction>(OnCurrencyChanged);
    }

    protected override void Deinitialise()
    {
        // Injection may not have happened, so the service can still be null here.
        _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
        base.Deinitialise();
    }

    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        // Changes in other currencies cannot alter whether this price is met.
        if (action.currency.instanceId == _cost.currencyId)
            UpdateUI();
    }

    private void RewardGacha()
    {
        // Checked again because this runs as the claim action, after the press that first checked
        // it; by then the balance may have changed or the view may have lost its entity.
        if (_entity is null || !CanRewardGacha())
            return;
        foreach (var payout in _rewardService!.CalculateRewards([_entity.payoutEntityData!.id], _resolver!.Resolve<IRandomService>().GetRandomSeed()))
            _currencyService!.AddCurrencyAmount(payout, "", "gachaReward", "storeGacha", "");
        _currencyService!.RemoveCurrencyAmount(_cost, "", "gachaReward", "storeGacha", "");
    }
}
