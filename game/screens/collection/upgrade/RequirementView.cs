namespace Vessick.Presentation;

/// <summary>Shows one requirement of an upgrade.</summary>
public interface IRequirementView
{
    void Initialize(IUpgradeRequirement upgradeRequirement);
    void Cleanup();
    void UpdateSourceAssets();
    void CleanupSourceAssets();
    void UpdateView();
}

/// <summary>One thing that an upgrade still lacks, and how much of it.</summary>
public class RequirementView : RegisteredHolmBehaviour, IRequirementView, IInjectable
{
    [Stored] public Label? currencyText;
    [Stored] public Label? currencyNameText;
    [Stored] public Image? currencyIcon;

    /// <summary>Takes the place of the amount once the gap is filled.</summary>
    [Stored] public SceneObject? filledMark;

    private Sprite? fallbackSprite;
    private bool usingFallbackSprite;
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
        CleanupSourceAssets();
    }

    /// <summary>What stands for copies of the card, whose portrait is beside the list already.</summary>
    public void SetFallbackSprite(Sprite? sprite) => fallbackSprite = sprite;

    /// <summary>What is there by now is no longer listed.</summary>
    public void UpdateView()
    {
        var missing = _upgradeRequirement is { } needed ? needed.requiredAmount - _currencyService!.GetCurrencyAmount(needed.requirementId) : 0;
        Object.Active = missing > 0;
        ShowFilled(false);
        if (missing > 0 && currencyText is not null)
            currencyText.Text = Amounts.Times(missing);
    }

    public void ShowFilled(bool isFilled)
    {
        if (currencyText is not null)
            currencyText.Object.Active = !isFilled;
        if (filledMark is not null)
            filledMark.Active = isFilled;
        if (isFilled)
            filledMark?.Pop();
    }

    public void UpdateSourceAssets()
    {
        if (_requiredCurrency is not { } currency)
            return;
        UpdateCurrencyIconSourceAsset(_resolver!.Resolve<IContentAssetDatabaseProvider>()?.CurrentContentAssetDatabase);
        if (currencyNameText is not null)
            currencyNameText.Text = usingFallbackSprite
                ? QvTranslation.Get("UIStatic/UpgradeRequirementsPanel/Cards")
                : _resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(currency.instanceId);
    }

    public void CleanupSourceAssets()
    {
        if (currencyIcon is not null && !usingFallbackSprite)
            currencyIcon.Sprite = null;
    }

    protected override void Deinitialise()
    {
        (_resolver, _entityResolver, _currencyService) = (null, null, null);
        (_upgradeRequirement, _requiredCurrency) = (null, null);
        base.Deinitialise();
    }

    private void UpdateCurrencyIconSourceAsset(IContentAssetDatabase? pictures)
    {
        usingFallbackSprite = _requiredCurrency is IUpgradeableCurrency;
        if (currencyIcon is null)
            return;
        if (usingFallbackSprite)
            currencyIcon.Sprite = fallbackSprite;
        else if (pictures?.TryGetMediumOutlineCurrencyIcon(_requiredCurrency!.instanceId, out var icon) == true)
            currencyIcon.Sprite = icon;
    }
}
