using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>An entry that sells a currency for another one. A price that cannot be paid greys its button, which can still be pressed.</summary>
public class PurchaseableCurrencyView : IdleGameCurrencyView<ICurrency>
{
    [Stored] public StoreCurrencyBundleView? storeCurrencyBundleView;
    [Stored] public CurrencyBasedButtonStateUIData currencyBasedButtonStateUIData = null!;
    [Stored] public BaseButton claimButton = null!;
    [Stored] public Label? bundleAmountText;
    [Stored] public Label costText = null!;
    [Stored] public Image? costCurrencyIcon;
    [Stored] public ButtonIdentifier? _buyButtonIdentifier;

    protected ICurrencyService _currencyService = null!;
    protected int _bundleIndex;

    private CurrencyAmount _rewardCurrencyAmount;
    private CurrencyAmount _costCurrencyAmount;

    protected bool IsAffordable => _currencyService.Holds(_costCurrencyAmount);

    protected IAPPurchaseRewardDetails Purchase =>
        new(_rewardCurrencyAmount, _costCurrencyAmount, _bundleIndex, _currencyService.GetPurchaseType(_costCurrencyAmount.currencyId));

    public void ConfigureView(int rewardAmount, int bundleIndex, string costCurrencyId, double cost)
    {
        _rewardCurrencyAmount = new CurrencyAmount(_entity!.instanceId, rewardAmount);
        _costCurrencyAmount.currencyId = costCurrencyId;
        _bundleIndex = bundleIndex;
        SetCost(cost);
        costCurrencyIcon.ShowCurrency(_resolver!, costCurrencyId);
        UpdateButtonIdentifiers();
        if (bundleAmountText is not null)
            bundleAmountText.Text = Amounts.Times(rewardAmount);
        ConfigureBundleView();
    }

    protected void SetCost(double cost)
    {
        _costCurrencyAmount.currencyAmount = cost;
        costText.Text = NumberFormatter.FormatDouble(cost);
        UpdateButtonState();
        UpdateButtonInteractableStates();
    }

    protected virtual void ConfigureBundleView() => storeCurrencyBundleView?.Configure(_entity!, _bundleIndex, BundleSize.None);

    protected virtual void UpdateButtonInteractableStates() => claimButton.Interactable = true;

    protected virtual void UpdateButtonIdentifiers() => _buyButtonIdentifier?.UpdateId(_entity!.BuyCurrencyButtonId((int)_rewardCurrencyAmount.currencyAmount));

    protected virtual void OnClaimClicked() => _actionService!.AskToConfirm(Purchase, isConfirmedAlready: false, this);

    protected virtual void OnCostCurrencyChanged() => UpdateButtonState();

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _currencyService = resolver.Resolve<ICurrencyService>();
        _actionService!.Subscribe<CurrencyChangedAction>(OnAnyCurrencyChanged);
    }

    protected override void Initialise()
    {
        base.Initialise();
        claimButton.onClickActions += OnClaimClicked;
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<CurrencyChangedAction>(OnAnyCurrencyChanged);
        claimButton.onClickActions -= OnClaimClicked;
        base.Deinitialise();
    }

    protected override void CleanupEntities()
    {
        (_rewardCurrencyAmount, _costCurrencyAmount, _bundleIndex) = (default, default, 0);
        _buyButtonIdentifier?.Cleanup();
        base.CleanupEntities();
    }

    /// <summary>An entry shows what it sells, not what the player has.</summary>
    protected override void UpdateCurrencyText() { }

    protected override void UpdateCurrencyImage() { }

    private void UpdateButtonState() => claimButton.ShowAffordable(currencyBasedButtonStateUIData, IsAffordable);

    private void OnAnyCurrencyChanged(CurrencyChangedAction action)
    {
        if (action.currency.instanceId == _costCurrencyAmount.currencyId)
            OnCostCurrencyChanged();
    }
}
