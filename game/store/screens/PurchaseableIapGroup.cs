using System.Collections;

namespace Vessick.Presentation;

/// <summary>The packs that are sold for real money, the smallest first.</summary>
public class PurchaseableIapGroup : IdleGameEntityGroup<IInAppPurchasableEntity, PurchaseableIapView>
{
    /// <summary>There are as many entries as currencies with this tag, at most.</summary>
    [Stored] public string iapTagId = "";

    [Stored] public string placeholderCurrencyRewardId = "";

    private int IapCount => _resolver!.Resolve<ICurrencyService>().GetCurrenciesWithTag(iapTagId).Length;

    public InAppPurchasableEntity[] GetAllInAppPurchasableEntities() => InAppPurchasableEntity.AllBySize(_resolver!.Resolve<IEntityResolver>());

    public List<string> GetIapCurrencyIds() => [.. GetAllInAppPurchasableEntities().Select(static pack => pack.instanceId)];

    public (CurrencyAmount Reward, CurrencyAmount Cost) GetCurrencyAmounts(IInAppPurchasableEntityData data) =>
        (new CurrencyAmount(placeholderCurrencyRewardId, data.Reward.currencyAmount), new CurrencyAmount(data.InAppPurchaseId, 0));

    public override IEnumerator CreateEntityViews(IInAppPurchasableEntity[] entities, Action<float>? onProgress)
    {
        if (IapCount == 0)
        {
            Log.Warning("There are no IAPs in the current content. Not making the IAP views.");
        }
        else
        {
            yield return base.CreateEntityViews(entities, StoreViews.FirstHalf(onProgress));
            for (var i = 0; i < _entityViews.Length; i++)
                if (i < IapCount)
                    Configure(i);
                else
                    Log.Error("[CreateEntityViews] Index is >= IAPs length");
        }
        onProgress?.Invoke(1);
    }

    /// <summary>The store tells its prices only after the first load.</summary>
    public void RefreshEntityViews()
    {
        if (IapCount == 0)
        {
            Log.Error("PurchaseableIapGroup.RefreshEntityViews: No IAPs configured, current content: " + _resolver!.CurrentContent()?.instanceId);
            CleanupEntityViews();
            return;
        }
        for (var i = 0; i < _entityViews.Length; i++)
            Configure(i);
    }

    private void Configure(int index)
    {
        var data = GetAllInAppPurchasableEntities()[index].InAppPurchasableEntityData;
        var (reward, cost) = GetCurrencyAmounts(data);
        _entityViews[index].ConfigureView(reward, cost, index, _resolver!.Resolve<IPurchasingService>().GetIapPurchaseCost(data.InAppPurchaseId));
    }
}

/// <summary>The entry of a pack; its button leads to the dialog that asks first.</summary>
public class PurchaseableIapEntityView : IdleGameEntityView<IInAppPurchasableEntity>
{
    [Stored] public StoreCurrencyBundleView storeHardCurrencyBundleView = null!;
    [Stored] public BaseButton claimButton = null!;
    [Stored] public Label bundleAmountText = null!;
    [Stored] public Label costText = null!;

    protected IAPPurchaseRewardDetails _details;

    protected virtual BundleSize FallbackSize => BundleSize.None;

    public void ConfigureView(CurrencyAmount reward, CurrencyAmount cost, int bundleIndex, string price)
    {
        _details = new IAPPurchaseRewardDetails(reward, cost, bundleIndex, GetPurchaseType(cost.currencyId));
        costText.Text = price;
        bundleAmountText.Text = Amounts.Times(reward.currencyAmount);
        claimButton.Interactable = true;
        storeHardCurrencyBundleView.Configure(_entity!, bundleIndex, FallbackSize);
        var action = _actionService!.Get<IapPurchaseDetailsInitializedAction>();
        action.Initialize(_details, _entity!.instanceId);
        _actionService.Dispatch(action);
    }

    protected virtual PurchaseType GetPurchaseType(string costCurrencyId) => _resolver!.Resolve<ICurrencyService>().GetPurchaseType(costCurrencyId);

    protected virtual void OnClaimClicked() => _actionService!.AskToConfirm(_details, isConfirmedAlready: false, this);

    protected override void Initialise()
    {
        base.Initialise();
        claimButton.onClickActions += OnClaimClicked;
    }

    protected override void Deinitialise()
    {
        claimButton.onClickActions -= OnClaimClicked;
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress) => StoreViews.Done(onProgress);

    protected override IEnumerator InitializeView(Action<float>? onProgress) => StoreViews.Done(onProgress);

    protected override void CleanupView() => storeHardCurrencyBundleView.currencyImage.Sprite = null;

    protected override void CleanupEntities() => _details = default;
}

/// <summary>Goes straight to the platform's store, which asks by itself.</summary>
public class PurchaseableIapView : PurchaseableIapEntityView
{
    protected override BundleSize FallbackSize => BundleSize.Large;

    protected override PurchaseType GetPurchaseType(string costCurrencyId) => PurchaseType.IAP;

    protected override void OnClaimClicked()
    {
        _actionService!.AskToConfirm(_details, isConfirmedAlready: true, this);
        _entity!.AttemptPurchase(static success => Log.Info($"Completed purchase successful?: {success}"), "", Purchasable.IAPAnalyticsSubsource, _entity.InAppPurchaseId, "");
    }
}
