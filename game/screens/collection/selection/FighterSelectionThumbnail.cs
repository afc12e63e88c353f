/*
 * Fills the small card of a fighter and, in the derived class, lets the player pick that fighter,
 * look at it or upgrade its weapon. Init hands over the services and has to come before
 * ShowAndSetData, which stores fighter and battle and draws the card from them. The selectable
 * card passes taps on to the selection controller or dispatches actions; its selected look changes
 * when the panel calls OnFighterSelected or OnFighterDeselected. Cards are reused, so its
 * ShowAndSetData and Hide begin with Cleanup, which releases what the last use subscribed to.
 */
namespace Vessick.Presentation;

/// <summary>The small card of a fighter: who it is, what it can do, and which of a battle's tags it carries.</summary>
public class FighterThumbnailBase : Component
{
    [Stored] public Localize nameLocalize = null!;
    [Stored] public Localize rarityLocalize = null!;
    [Stored] public Label rarityLabel = null!;
    [Stored] public Image portraitImage = null!;
    [Stored] public Image background = null!;
    /// <summary>
    /// Matched by index to skillIconImages, as tagIconObjects is to the two tag image arrays; the
    /// images must be at least as many as the objects.
    /// </summary>
    [Stored] public SceneObject[] skillIconObjects = [];
    [Stored] public Image[] skillIconImages = [];
    [Stored] public SceneObject[] tagIconObjects = [];
    [Stored] public Image[] tagIconImages = [];
    [Stored] public Image[] tagBackgroundImages = [];
    [Stored] public Color offenseTagColor;
    [Stored] public Color defenseTagColor;

    protected IBattleData _battleData = null!;

    private ITagDatabase _tagDatabase = null!;
    private IContentAssetDatabaseProvider _databaseProvider = null!;
    private IThemeLocalizationService _themeLocalizationService = null!;

    /// <summary>
    /// An upgrade puts a new object here, so read it when it is needed instead of keeping a copy.
    /// </summary>
    public IFighterData FighterData { get; protected set; } = null!;

    public virtual void Init(ITagDatabase tagDatabase, IContentAssetDatabaseProvider databaseProvider, IThemeLocalizationService themeLocalizationService) =>
        (_tagDatabase, _databaseProvider, _themeLocalizationService) = (tagDatabase, databaseProvider, themeLocalizationService);

    public virtual void ShowAndSetData(IUpgradeableCurrency card, IFighterData fighterData, IBattleData battleData)
    {
        (FighterData, _battleData) = (fighterData, battleData);
        portraitImage.Sprite = _databaseProvider.PortraitOf(fighterData.Id);
        SetName(nameLocalize, card.staticDataId);
        SetName(rarityLocalize, card.currencyData.rarityId);
        SetIcons();
        // White stands in when the database has no colour for the rarity.
        background.Color = rarityLabel.Color = _databaseProvider.ColourOfRarity(card.currencyData.rarityId) ?? Color.White;
        Show();
    }

    public virtual void Hide() => Object.Active = false;

    public virtual void Show() => Object.Active = true;

    protected void SetIcons()
    {
        // OfType drops skills without an icon, so the remaining ones close up and leave no empty
        // slot between them.
        var skills = FighterData.Skills.Select(static skill => skill.Icon).OfType<Sprite>().ToList();
        // With 2 icons and 3 slots the third slot is hidden and its sprite emptied, since
        // ElementAtOrDefault gives null past the end. Icons beyond the last slot are not shown.
        for (var slot = 0; slot < skillIconObjects.Length; slot++)
            (skillIconObjects[slot].Active, skillIconImages[slot].Sprite) = (slot < skills.Count, skills.ElementAtOrDefault(slot));

        var named = _battleData.GetAllTags(TagResolution.All);
        // Id and type both have to match: a tag that the battle names for offense does not show up
        // for a fighter who has it in defense. Offensive tags come first and so get the slots when
        // there are too few.
        var tags = FighterData.OffensiveTagIds.Concat(FighterData.DefensiveTagIds).Where(own => named.Exists(tag => tag.Tag.Id == own.Id && tag.Type == own.TagType)).ToList();
        for (var slot = 0; slot < tagIconObjects.Length; slot++)
        {
            tagIconObjects[slot].Active = slot < tags.Count;
            // Past the last tag there is nothing to index; the slot is already hidden, so its old
            // picture can stay.
            if (slot >= tags.Count)
                continue;
            tagIconImages[slot].Sprite = _tagDatabase.GetTagIcon(tags[slot].Id, tags[slot].TagType);
            tagBackgroundImages[slot].Color = tags[slot].TagType == TagType.Offense ? offenseTagColor : defenseTagColor;
        }
    }

    private void SetName(Localize label, string id)
    {
        // When the term is not found, the label's term is left unchanged and the failure is only
        // logged.
        if (QvTranslation.CheckMakeTerm(_themeLocalizationService.DynamicName, out var term, id))
            label.Term = term;
        else
            Log.Error($"Localisation term {term} not found.");
    }
}

/// <summary>A fighter who can be picked for the team, with the way to its weapon.</summary>
public class FighterSelectionThumbnail : FighterThumbnailBase
{
    [Stored] public Label battlePowerText = null!;
    [Stored] public Image[] selectedOverlays = [];
    [Stored] public Image highlightBorderImage = null!;
    [Stored] public BaseButton selectButton = null!;
    [Stored] public BaseButton viewButton = null!;
    [Stored] public BaseButton upgradeButton = null!;
    [Stored] public ButtonIdentifier buttonIdentifier = null!;

    /// <summary>The short way to an upgrade opens after this lesson.</summary>
    [Stored] public MomentDataAsset weaponUpgradeMoment = null!;

    private IActionService? _actionService;
    private IFighterService _fighterService = null!;
    private IFighterSelectionController _fighterSelectionController = null!;
    private IUpgradeableCurrency? _fighterUpgradeableCurrency;
    private IUpgradeableCurrency? _weaponUpgradeableCurrency;
    /// <summary>
    /// Read once when the card is filled, so a lesson finished while the card is shown counts from
    /// the next filling on.
    /// </summary>
    private bool _hasSeenFtue;

    public void ShowAndSetData(IFighterSelectionController controller, IUpgradeableCurrency card, IFighterData fighterData, IBattleData battleData, IResolver resolver)
    {
        // The card may still be bound from its last use. With the handlers attached twice, one tap
        // could select the fighter and deselect it again at once.
        Cleanup();
        ShowAndSetData(card, fighterData, battleData);
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded, 500);
        _actionService.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, 500);
        _fighterService = resolver.Resolve<IFighterService>();
        (_fighterSelectionController, _fighterUpgradeableCurrency) = (controller, card);
        _weaponUpgradeableCurrency = card.GetAssociatedWeaponCurrency(resolver.Resolve<IEntityResolver>());
        _hasSeenFtue = resolver.Resolve<IFTUEProgressService>().CheckIfFTUEMomentCompleted(weaponUpgradeMoment.Id);
        ShowSelected(false);
        ShowPower();
        selectButton.onClickActions += OnSelectButtonClicked;
        viewButton.onClickActions += OnViewButtonClicked;
        upgradeButton.onClickActions += OnUpgradeButtonClicked;
        // Reads _hasSeenFtue and the weapon's currency, so both have to be set above.
        SetButtonStates();
        buttonIdentifier.UpdateId(card.FighterSelectionCharacterButtonId());
        // The last use may have left the select button locked, by OnFighterSelected or by the
        // start of a fight.
        SetInteractable(true);
    }

    public void SetInteractable(bool interactable) => selectButton.Interactable = viewButton.Interactable = upgradeButton.Interactable = interactable;

    /// <summary>Nobody is sent back in the middle of the beam.</summary>
    public void OnFighterSelected()
    {
        ShowSelected(true);
        selectButton.Interactable = false;
    }

    /// <summary>
    /// Ends the lock that OnFighterSelected has set.
    /// </summary>
    public void OnFighterSpawned() => selectButton.Interactable = true;

    public void OnFighterDeselected()
    {
        ShowSelected(false);
        selectButton.Interactable = true;
    }

    public void ToggleHighlight(bool isOn) => highlightBorderImage.IsEnabled = isOn;

    /// <summary>
    /// Can be called repeatedly: removing a handler that is not attached does nothing, and once
    /// _actionService is null the unsubscribing is skipped. FighterData is kept.
    /// </summary>
    public void Cleanup()
    {
        selectButton.onClickActions -= OnSelectButtonClicked;
        viewButton.onClickActions -= OnViewButtonClicked;
        upgradeButton.onClickActions -= OnUpgradeButtonClicked;
        buttonIdentifier.Cleanup();
        _actionService?.Unsubscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded);
        _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
        (_actionService, _fighterUpgradeableCurrency, _weaponUpgradeableCurrency) = (null, null, null);
    }

    public override void Hide()
    {
        Cleanup();
        base.Hide();
    }

    protected override void Disabled() => ToggleHighlight(false);

    private void ShowSelected(bool isSelected)
    {
        foreach (var overlay in selectedOverlays)
            overlay.Object.Active = isSelected;
    }

    private void ShowPower() => battlePowerText.Text = FighterData.GetPowerForBattle(null).ToString();

    /// <summary>
    /// Exactly one of the two buttons is visible. Without a weapon the comparison with true fails,
    /// so the view button stays.
    /// </summary>
    private void SetButtonStates()
    {
        var offersUpgrade = _hasSeenFtue && _weaponUpgradeableCurrency?.CanUpgrade() == true;
        (upgradeButton.Object.Active, viewButton.Object.Active) = (offersUpgrade, !offersUpgrade);
    }

    /// <summary>
    /// One button serves both directions. The card's look is not changed here: the controller's
    /// events reach the panel, which calls back into the card.
    /// </summary>
    private void OnSelectButtonClicked()
    {
        if (_fighterSelectionController.IsSelected(FighterData))
            _fighterSelectionController.DeselectFighter(FighterData);
        else
            _fighterSelectionController.SelectFighter(FighterData);
    }

    private void OnViewButtonClicked()
    {
        // _actionService is set when a click gets here, because Cleanup takes off the click
        // handlers before it clears the field.
        var details = _actionService!.Get<UpgradeableCurrencyDetailsAction>();
        // The fighter's currency is passed, not the weapon's; the display mode is what asks for
        // the weapon.
        details.Initialize(_fighterUpgradeableCurrency, UpgradableCurrencyInfoPanelDisplayMode.Weapon);
        _actionService.Dispatch(details);
    }

    private void OnUpgradeButtonClicked()
    {
        // Only asks for the upgrade. The card itself changes when an UpgradeCurrencyStateAction
        // arrives in OnCurrencyUpgraded.
        var upgrade = _actionService!.Get<UpgradeCurrencyPreConfirmationAction>();
        upgrade.Initialize(_weaponUpgradeableCurrency);
        _actionService.Dispatch(upgrade, this);
    }

    /// <summary>What is bought in the store meanwhile may be what the upgrade lacked.</summary>
    private void OnCurrencyChanged(CurrencyChangedAction action) => SetButtonStates();

    /// <summary>A battle that brings its own fighters keeps them as they are.</summary>
    private void OnCurrencyUpgraded(UpgradeCurrencyStateAction action)
    {
        // The action is not examined, so an upgrade of any currency refreshes this card. The old
        // fighter is remembered because ReplaceFighter needs both, and FighterData is overwritten
        // before that call.
        var old = FighterData;
        if (_battleData.PlayerFighterResolutionStrategy != PlayerFighterResolutionStrategy.Explicit && _fighterService.TryGetFighterData(old.Id, out var upgraded))
        {
            // Set before the controller is told, so a lookup by the upgraded fighter already finds
            // this card.
            FighterData = upgraded;
            _fighterSelectionController.ReplaceFighter(old, upgraded);
        }
        // The weapon may have no further upgrade to offer now, while power and icons are drawn
        // from the new FighterData and so have to follow its replacement.
        SetButtonStates();
        ShowPower();
        SetIcons();
    }
}
