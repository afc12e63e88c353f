using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>One thing that an upgrade still lacks, and how much of it.</summary>
public class RequirementView : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public Label? currencyText;
    [Stored] public Label? currencyNameText;
    [Stored] public Image? currencyIcon;

    /// <summary>Stands for the card that is upgraded: its portrait is beside the list.</summary>
    [Stored] public Sprite? fallbackSprite;

    private IResolver? _resolver;
    private IEntityResolver? _entityResolver;
    private ICurrencyService? _currencyService;
    private ICurrency? _requiredCurrency;
    private IUpgradeRequirement? _upgradeRequirement;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _currencyService = resolver.Resolve<ICurrencyService>();
    }

    public void Initialize(IUpgradeRequirement upgradeRequirement)
    {
        _upgradeRequirement = upgradeRequirement;
        _requiredCurrency = _entityResolver!.Resolve<ICurrency>(upgradeRequirement.requirementId);
        UpdateView();
    }

    public void Cleanup()
    {
        _upgradeRequirement = null;
        _requiredCurrency = null;
        UpdateView();
    }

    /// <summary>What is there by now is no longer listed.</summary>
    public void UpdateView()
    {
        var missing = _upgradeRequirement is { } needed ? needed.requiredAmount - _currencyService!.GetCurrencyAmount(needed.requirementId) : 0;
        Object.Active = missing > 0;
        if (missing > 0 && currencyText is not null)
            currencyText.Text = "×" + NumberFormatter.FormatDouble(missing);
    }

    public void UpdateSourceAssets()
    {
        if (_requiredCurrency is not { } currency)
            return;
        var isCard = currency is IUpgradeableCurrency;
        Sprite? icon = null;
        if (isCard)
            icon = fallbackSprite;
        else
            _resolver!.Resolve<IContentAssetDatabaseProvider>()?.CurrentContentAssetDatabase?.TryGetMediumOutlineCurrencyIcon(currency.instanceId, out icon);
        if (currencyIcon is not null)
            currencyIcon.Sprite = icon ?? currencyIcon.Sprite;
        if (currencyNameText is not null)
            currencyNameText.Text = isCard
                ? QvTranslation.Get("UIStatic/UpgradeRequirementsPanel/Cards")
                : _resolver!.Resolve<IThemeLocalizationService>().GetNameFromEntityId(currency.instanceId);
    }

    protected override void Deinitialise()
    {
        (_resolver, _entityResolver, _currencyService) = (null, null, null);
        (_upgradeRequirement, _requiredCurrency) = (null, null);
        base.Deinitialise();
    }
}
