using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Tells how much must be downloaded, and what that earns. However it is closed, the player has accepted.</summary>
public class DownloadWarningPanel : Panel, IInjectable
{
    public const string DownloadAmountParamName = "DOWNLOAD_AMOUNT";
    public const string CurrencyAmountParamName = "CURRENCY_AMOUNT";
    public const string CurrencyIdParamName = "CURRENCY_ID";

    private const string HardCurrencyTerm = ThemeLocalizationKeys.MainGameThemeId + "/Name/shrd_currency_hard";

    [Stored] public Localize? bodyTextParams;
    [Stored] public Localize? quantityParams;
    [Stored] public SceneObject? bonusContainer;

    /// <summary>In place of the two above, for texts that are not translated: they hold the parameters' names.</summary>
    [Stored] public Label? bodyText;
    [Stored] public Label? quantityText;

    private CurrencyAmount _rewardedCurrency;
    private IActionService? _actionService;

    public virtual void Inject(IResolver resolver) => _actionService = resolver.Resolve<IActionService>();

    /// <summary>Takes the size of the download in bytes.</summary>
    public void Configure(long downloadAmount, CurrencyAmount rewardedCurrency)
    {
        _rewardedCurrency = rewardedCurrency;
        UpdateBodyText(AddressableDownloadExtensions.GetDownloadAmountInMegabytes(downloadAmount));
        var hasBonus = rewardedCurrency.currencyAmount > 0;
        if (bonusContainer is not null)
            bonusContainer.Active = hasBonus;
        if (!hasBonus)
            return;
        if (!rewardedCurrency.currencyId.Contains("hard", StringComparison.Ordinal))
            Log.Error("Rewarded currency for download has changed from being hard currency and requires the icon and the variable hardCurrencyTranslation to be manually updated as well.");
        UpdateQuantityText(rewardedCurrency.currencyAmount.ToString("G15", CultureInfo.CurrentCulture), QvTranslation.Get(HardCurrencyTerm));
    }

    protected override void OnHide()
    {
        if (_actionService is not null)
        {
            var action = _actionService.Get<DownloadAcceptedAction>();
            action.Initialize(_rewardedCurrency);
            _actionService.Dispatch(action);
        }
        if (_rewardedCurrency.currencyAmount > 0)
            AddressableDownloadExtensions.SetPendingRewardCurrency(_rewardedCurrency);
        base.OnHide();
    }

    protected override void Deinitialise()
    {
        _rewardedCurrency = default;
        _actionService = null;
        base.Deinitialise();
    }

    private static void Fill(Localize? translated, Label? plain, string parameter, string value)
    {
        if (translated is not null)
            translated.SetParameter(parameter, value);
        else if (plain is not null)
            plain.Text = plain.Text.Replace(parameter, value, StringComparison.Ordinal);
    }

    private void UpdateBodyText(double megabytes) => Fill(bodyTextParams, bodyText, DownloadAmountParamName, string.Format(
        CultureInfo.CurrentCulture, "{0:F2} {1}", megabytes, bodyTextParams is null ? "MB" : QvTranslation.Get("UIStatic/LoadingPanel/MegabyteAbbreviation")));

    private void UpdateQuantityText(string amount, string currencyName)
    {
        Fill(quantityParams, quantityText, CurrencyAmountParamName, amount);
        Fill(quantityParams, quantityText, CurrencyIdParamName, currencyName);
    }
}
