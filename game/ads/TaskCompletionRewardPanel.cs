using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Shows what a large download earned, and pays it however it is closed.</summary>
public class TaskCompletionRewardPanel : Panel, IInjectable
{
    [Stored] public Label? titleText;
    [Stored] public Label? bodyText;
    [Stored] public CurrencyAmountView? currencyAmountView;

    private IResolver _resolver = null!;
    private CurrencyAmount _currencyEarned;

    public virtual void Inject(IResolver resolver) => _resolver = resolver;

    protected override void OnShow()
    {
        base.OnShow();
        var pending = AddressableDownloadExtensions.GetPendingRewardCurrency();
        if (string.IsNullOrEmpty(pending.currencyId))
            return;
        _currencyEarned = pending;
        currencyAmountView?.Initialize(pending, _resolver);
        titleText?.Text = QvTranslation.Get("UIStatic/DownloadRewardPanel/Title");
        bodyText?.Text = string.Format(
            CultureInfo.CurrentCulture, QvTranslation.Get("UIDynamic/PurchaseSuccessPanel/Body"),
            _resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(pending.currencyId));
        AddressableDownloadExtensions.CleanupPendingRewardCurrency();
    }

    protected override void ClosePanel()
    {
        base.ClosePanel();
        var earned = _currencyEarned;
        _currencyEarned = default;
        if (string.IsNullOrEmpty(earned.currencyId))
            return;
        DooberManager.Instance?.CreateDoober(
            earned.currencyId, Object, useTextToDisplayAmount: true, DooberManager.ToWholeNumber(earned.currencyAmount), payoutAmount: 0, hasCanvasOrigin: true);
        _resolver.Resolve<ICurrencyService>().AddCurrencyAmount(earned.currencyId, earned.currencyAmount, "", "watchAd", "", "");
    }

    protected override void OnHide()
    {
        currencyAmountView?.Cleanup();
        base.OnHide();
    }
}
