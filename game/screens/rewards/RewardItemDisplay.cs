/*
 * Builds rows of rewards. CreditToolRewardList looks up the currency of each amount, copies its
 * template for it and hands the copy its services, then the currency and amount. RewardItemDisplay
 * switches on the one view that fits the currency's type and passes the services on to it. That is
 * why SetDependencies has to precede Configure on an item, and Inject has to precede Display on
 * the list.
 */
namespace Vessick.Presentation;

/// <summary>One thing in a list of rewards, in the view that fits its kind, with its amount.</summary>
public class RewardItemDisplay : Component
{
    [Stored] public RewardCurrencyViewGeneric? currencyViewGeneric;
    [Stored] public RewardCurrencyViewTimeSkip? currencyViewTimeSkip;
    [Stored] public RewardCurrencyViewUpgradeable? currencyViewUpgradeable;
    [Stored] public Label? currencyAmountText;

    private IContentAssetDatabaseProvider? _databaseProvider;
    private IThemeLocalizationService? _themeLocalizationService;

    public void SetDependencies(IContentAssetDatabaseProvider databaseProvider, IThemeLocalizationService themeLocalizationService) =>
        (_databaseProvider, _themeLocalizationService) = (databaseProvider, themeLocalizationService);

    public void Configure(ICurrency currency)
    {
        // An item may be configured again with another kind of currency, so the view used before
        // must not stay visible beside the new one.
        foreach (var view in new Component?[] { currencyViewGeneric, currencyViewTimeSkip, currencyViewUpgradeable })
            if (view is not null)
                view.Object.Active = false;
        // The order decides for a currency that is both: it gets the time skip view. What is
        // neither falls to the generic one.
        if (currency is ITimeSkipCurrency timeSkip)
            Show(currencyViewTimeSkip, timeSkip);
        else if (currency is IUpgradeableCurrency card)
            Show(currencyViewUpgradeable, card);
        else
            Show(currencyViewGeneric, currency);
    }

    /// <summary>
    /// Only this overload touches the amount label; the one without an amount leaves its text and
    /// visibility as they are.
    /// </summary>
    public void Configure(ICurrency currency, double amount)
    {
        Configure(currency);
        if (currencyAmountText is null)
            return;
        currencyAmountText.Object.Active = true;
        currencyAmountText.Text = Amounts.Times(amount);
    }

    /// <summary>
    /// If the fitting view is not set, the item shows no view at all, as Configure has already
    /// hidden the others.
    /// </summary>
    private void Show<T>(RewardCurrencyView<T>? view, T currency) where T : class, ICurrency
    {
        if (view is null)
            return;
        view.Object.Active = true;
        // Before Configure, which already reads these services to write the name.
        view.SetDependencies(_databaseProvider!, _themeLocalizationService!);
        view.Configure(currency);
    }
}

/// <summary>A row of rewards. What the loaded content does not know is left out.</summary>
public class CreditToolRewardList : Component, IInjectable
{
    /// <summary>A sleeping child of the row that the others are copied from.</summary>
    [Stored] public RewardItemDisplay? itemDisplay;
    [Stored] public SceneObject? layoutTransform;

    private IContentAssetDatabaseProvider? _contentAssetDatabaseProvider;
    private IThemeLocalizationService? _themeLocalizationService;
    private ICurrencyService? _currencyService;
    private IEntityResolver? _entityResolver;

    public virtual void Inject(IResolver resolver)
    {
        _contentAssetDatabaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
    }

    public void Display(IEnumerable<CurrencyAmount> amounts)
    {
        // Removes the copies of the last call, so that rows do not add up, and switches the row
        // itself on.
        Cleanup(hideRewardList: false);
        foreach (var amount in amounts)
        {
            if (_entityResolver?.CanResolve<ICurrency>(amount.currencyId) != true || _currencyService?.GetCurrency(amount.currencyId) is not { } currency)
                continue;
            var item = Template.Instantiate(itemDisplay!, layoutTransform);
            // The template sleeps, and Cleanup tells copies from it by this flag: an inactive copy
            // would be left behind.
            item.Object.Active = true;
            item.SetDependencies(_contentAssetDatabaseProvider!, _themeLocalizationService!);
            item.Configure(currency, amount.currencyAmount);
        }
    }

    public void Cleanup(bool hideRewardList)
    {
        // Runs from the last child to the first, so a child that leaves the list does not shift
        // those still to be visited: with four children, i goes 3, 2, 1, 0. Without a
        // layoutTransform it starts at -1 and the loop is skipped.
        for (var i = (layoutTransform?.Children.Count ?? 0) - 1; i >= 0; i--)
            if (layoutTransform!.Children[i].Active)
                layoutTransform.Children[i].Destroy();
        Object.Active = !hideRewardList;
    }

    protected override void Destroyed()
    {
        _contentAssetDatabaseProvider = null;
        _themeLocalizationService = null;
        _currencyService = null;
        _entityResolver = null;
    }
}
