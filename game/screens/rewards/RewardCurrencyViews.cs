/*
 * Fills the widgets of a reward entry from a currency: its name in the base class, its picture,
 * colours and tap in the subclasses. SetDependencies has to come first, then Configure, which
 * stores the currency and writes the name before a subclass adds its own part. Cleanup drops the
 * currency and the services, so the view needs SetDependencies again before its next Configure. A
 * tap on an upgradeable card passes the stored currency on to RewardDetailPanel.
 */
namespace Vessick.Presentation;

/// <summary>Shows one currency as a reward; a subclass for each kind of currency.</summary>
public abstract class RewardCurrencyView<TCurrency> : Component where TCurrency : class, ICurrency
{
    [Stored] public Label? currencyNameText;

    protected TCurrency? _currency;
    protected IContentAssetDatabaseProvider? _databaseProvider;
    protected IThemeLocalizationService? _themeLocalizationService;
    protected IContentAssetDatabase? _currentContentAssetDatabase;
    protected IGlobalAssetDatabase? _globalAssetDatabase;

    /// <summary>
    /// Both databases are read from the provider once, here. When the provider moves on to other
    /// content, the view keeps the old database until this is called again.
    /// </summary>
    public virtual void SetDependencies(IContentAssetDatabaseProvider databaseProvider, IThemeLocalizationService themeLocalizationService)
    {
        _databaseProvider = databaseProvider;
        _themeLocalizationService = themeLocalizationService;
        _currentContentAssetDatabase = databaseProvider.CurrentContentAssetDatabase;
        _globalAssetDatabase = databaseProvider.GlobalContentAssetDatabase;
    }

    public virtual void Configure(TCurrency currency)
    {
        _currency = currency;
        RefreshVisuals();
    }

    public virtual void Cleanup()
    {
        _currency = null;
        _databaseProvider = null;
        _themeLocalizationService = null;
        _currentContentAssetDatabase = null;
        _globalAssetDatabase = null;
    }

    /// <summary>
    /// Reads _currency and the localisation service without a check, so it relies on
    /// SetDependencies and on Configure having stored the currency. Without a label it only warns,
    /// and neither is touched.
    /// </summary>
    protected virtual void RefreshVisuals()
    {
        if (currencyNameText is null)
            Log.Warning($"Currency name on {GetType().Name} is not set. Is this intentional?");
        else
            currencyNameText.Text = _themeLocalizationService!.GetNameFromEntityId(_currency!.instanceId);
    }
}

public class RewardCurrencyViewGeneric : RewardCurrencyView<ICurrency>
{
    [Stored] public CurrencyCardView? currencyCardView;

    public override void Configure(ICurrency currency)
    {
        base.Configure(currency);
        currencyCardView?.Configure(_currentContentAssetDatabase.GetCurrencyLook(currency.instanceId));
    }
}

public class RewardCurrencyViewTimeSkip : RewardCurrencyView<ITimeSkipCurrency>
{
    [Stored] public Image? iconImage;

    public override void Configure(ITimeSkipCurrency currency)
    {
        base.Configure(currency);
        if (iconImage is not null)
            iconImage.Sprite = _currentContentAssetDatabase.GetCurrencyLook(currency.instanceId).IconImage;
    }
}

/// <summary>A card in its rarity's colour; a tap explains it.</summary>
public class RewardCurrencyViewUpgradeable : RewardCurrencyView<IUpgradeableCurrency>
{
    [Stored] public SceneObject? characterOrGeneratorContainer;
    [Stored] public Image? characterOrGeneratorImage;
    [Stored] public SceneObject? weaponContainer;
    [Stored] public Image? weaponImage;
    [Stored] public Image? backgroundRarityImage;
    [Stored] public Label? rarityText;
    [Stored] public BaseButton? baseButton;

    public override void Configure(IUpgradeableCurrency currency)
    {
        base.Configure(currency);
        SetRarity(currency);
        SetImage(currency);
        ListenToButton(true);
    }

    public override void Cleanup()
    {
        // Goes before the base call, which clears the _currency that OnClick reads.
        ListenToButton(false);
        base.Cleanup();
    }

    private void SetRarity(IUpgradeableCurrency currency)
    {
        // A missing database yields null, which is not true either: in both cases the background
        // and the label keep what they had.
        if (_globalAssetDatabase?.TryGetUpgradeableCurrencyRarityColor(currency, out var color) != true)
            return;
        if (backgroundRarityImage is not null)
            backgroundRarityImage.Color = color;
        if (rarityText is null)
            return;
        rarityText.Color = color;
        rarityText.Text = _themeLocalizationService!.GetNameFromEntityId(currency.currencyData.rarityId);
    }

    private void SetImage(IUpgradeableCurrency currency)
    {
        Sprite? portrait = null;
        Sprite? weapon = null;
        // The portrait has precedence: a weapon picture is looked up only while portrait is null.
        // A character whose portrait is found leaves weapon null, so its container goes dark; a
        // battle weapon that is neither generator nor character does the reverse. If no lookup
        // succeeds, both containers are hidden. The result is set back to null because a failed
        // lookup must not leave a picture behind.
        if ((currency.IsGenerator || currency.IsCharacter) && _currentContentAssetDatabase?.TryGetCharacterPortrait(currency.instanceId, out portrait) != true)
            portrait = null;
        if (portrait is null && currency.IsBattleWeapon() && _currentContentAssetDatabase?.TryGetWeaponFull(currency.instanceId, out weapon) != true)
            weapon = null;
        Show(characterOrGeneratorContainer, characterOrGeneratorImage, portrait);
        Show(weaponContainer, weaponImage, weapon);
    }

    private static void Show(SceneObject? container, Image? image, Sprite? picture)
    {
        if (container is not null)
            container.Active = picture is not null;
        if (image is not null)
            image.Sprite = picture;
    }

    private void ListenToButton(bool listens)
    {
        if (baseButton is null)
            return;
        baseButton.Interactable = listens;
        // Every new reward configures the view again: one tap must not count twice.
        baseButton.onClickActions -= OnClick;
        if (listens)
            baseButton.onClickActions += OnClick;
    }

    /// <summary>
    /// Reads _currency at the moment of the tap, so the card configured last is explained. Nothing
    /// happens if the panel is not found.
    /// </summary>
    private void OnClick() => PanelManager.Instance.TryGetPanel<RewardDetailPanel>()?.ShowAndConfigure(_currency);
}
