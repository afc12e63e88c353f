/*
 * Fills a detail display for one card and lets a weapon and its character point to each other.
 * Configure picks one of three layouts, and the Show method for it switches parts through
 * ShowParts, sets a picture and initialises the matching stat containers. Weapon stats go through
 * ShowWeaponStats from either side, which gives CardIcon a click action that reopens
 * RewardDetailPanel on the linked card. Disabling drops the database and sprites here and the
 * click action in CardIcon, so both need Configure again before their next use.
 */
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>Explains a card that is won or can be won: who or what it is, and what it does. A Garvan and its weapon lead to each other.</summary>
public class RewardDetailContainer : Component
{
    [Stored] public BaseButton? primaryButton;
    [Stored] public Label titleText = null!;
    [Stored] public Label descriptionText = null!;
    [Stored] public Localize? rarityLoc;

    // Each list of values has a parent of its own, which comes and goes with it.
    [Stored] public UpgradableCurrencyStatContainer characterStatContainer = null!;
    [Stored] public UpgradableCurrencyStatContainer itemStatContainer = null!;
    [Stored] public WeaponUpgradableCurrencyStatContainer weaponStatContainer = null!;
    [Stored] public SkillTagRowItem skillTagView = null!;
    [Stored] public Image characterImage = null!;
    [Stored] public Image itemImage = null!;
    [Stored] public SceneObject weaponImageContainer = null!;
    [Stored] public Image weaponImage = null!;

    /// <summary>Leads to the other one of Garvan and weapon.</summary>
    [Stored] public CardIcon weaponIcon = null!;

    /// <summary>
    /// Set by Configure and cleared in Disabled. The private methods use it with !, so they may run
    /// only after the null check in Configure.
    /// </summary>
    private IContentAssetDatabase? _contentAssetDatabase;

    public BaseButton? PrimaryButton => primaryButton;

    public void Configure(IUpgradeableCurrency upgradeableCurrency, IResolver resolver)
    {
        _contentAssetDatabase = resolver.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase;
        // Nothing has been changed yet at this point, so leaving early keeps the display as it
        // was.
        if (_contentAssetDatabase is null)
            return;
        SetTexts(upgradeableCurrency, resolver.Resolve<IThemeLocalizationService>());
        // The Show methods set a sprite only when a lookup succeeds, so without this a card
        // lacking a picture would keep the one of the card before it.
        ClearPictures();
        // The order of the tests decides the layout. A room is laid out as a character without a
        // weapon, and whatever is not a room, vehicle, decor or weapon falls through to the
        // character case.
        if (upgradeableCurrency.IsGenerator)
            ShowCharacter(upgradeableCurrency, weapon: null, resolver);
        else if (upgradeableCurrency.IsVehicleCurrency() || upgradeableCurrency.IsDecorCurrency())
            ShowItem(upgradeableCurrency, resolver);
        else if (upgradeableCurrency.IsBattleWeapon())
            ShowWeapon(upgradeableCurrency, resolver);
        else
            ShowCharacter(upgradeableCurrency, WeaponOf(upgradeableCurrency, resolver), resolver);
    }

    protected override void Disabled()
    {
        _contentAssetDatabase = null;
        ClearPictures();
    }

    /// <summary>
    /// Null leaves the weapon part out. Global currencies get it without a lookup, and other
    /// characters when no weapon is found.
    /// </summary>
    private static IUpgradeableCurrency? WeaponOf(IUpgradeableCurrency character, IResolver resolver) =>
        character.IsGlobalCurrency() ? null : character.GetAssociatedWeaponCurrency(resolver.Resolve<IEntityResolver>());

    private static void Open(IUpgradeableCurrency card)
    {
        if (PanelManager.Instance.GetPanel<RewardDetailPanel>() is not { } panel)
            return;
        // The panel may already be open with the card that led here, so it is hidden before it is
        // shown with the new one.
        panel.Hide();
        panel.ShowAndConfigure(card);
    }

    private void SetTexts(IUpgradeableCurrency card, IThemeLocalizationService names)
    {
        if (rarityLoc is not null)
        {
            // The call both builds the term and says whether it can be used; on false the label is
            // left alone and the term is logged.
            if (QvTranslation.CheckMakeTerm(names.DynamicName, out var term, card.currencyData.rarityId))
                rarityLoc.Term = term;
            else
                Log.Error($"Localisation term {term} not found.");
        }
        descriptionText.Text = _contentAssetDatabase!.DescribeCard(card.staticDataId);
        // An empty description switches its label off, and the next card that has text switches it
        // on again.
        descriptionText.Object.Active = descriptionText.Text.Length > 0;
        titleText.Text = names.GetNameFromEntityId(card.staticDataId);
    }

    private void ShowCharacter(IUpgradeableCurrency character, IUpgradeableCurrency? weapon, IResolver resolver)
    {
        ShowParts(hasCharacter: true, hasWeapon: weapon is not null);
        // The portrait is looked up only if there is no full picture, and then takes its place in
        // the same variable. If both fail, the sprite stays null from ClearPictures.
        if (_contentAssetDatabase!.TryGetCharacterFull(character.staticDataId, out var picture)
            || _contentAssetDatabase.TryGetCharacterPortrait(character.staticDataId, out picture))
            characterImage.Sprite = picture;
        characterStatContainer.Initialize(character, resolver);
        // The weapon is both described and linked to, as the character itself is already on
        // display.
        if (weapon is not null)
            ShowWeaponStats(weapon, linked: weapon, resolver);
    }

    private void ShowItem(IUpgradeableCurrency item, IResolver resolver)
    {
        ShowParts(hasItem: true);
        if (_contentAssetDatabase!.TryGetCharacterFull(item.staticDataId, out var picture))
            itemImage.Sprite = picture;
        itemStatContainer.Initialize(item, resolver);
    }

    private void ShowWeapon(IUpgradeableCurrency weapon, IResolver resolver)
    {
        ShowParts(hasWeapon: true);
        if (_contentAssetDatabase!.TryGetWeaponFull(weapon.staticDataId, out var picture))
            weaponImage.Sprite = picture;
        // Relies on the weapon's data being weapon data and on the currency service knowing the
        // owner as an upgradeable currency. The stats describe the weapon, while the icon leads to
        // the owner.
        var owner = ((IWeaponUpgradeableCurrencyData)weapon.upgradeableCurrencyData).garvanUpgradeableCurrencyId;
        ShowWeaponStats(weapon, (IUpgradeableCurrency)resolver.Resolve<ICurrencyService>().GetCurrency(owner)!, resolver);
    }

    private void ShowWeaponStats(IUpgradeableCurrency weapon, IUpgradeableCurrency linked, IResolver resolver)
    {
        weaponStatContainer.Initialize(weapon, resolver);
        skillTagView.Initialize(weapon, resolver);
        weaponIcon.Configure(linked, resolver, () => Open(linked));
    }

    /// <summary>
    /// Parts not named in a call are switched off, so each call sets the whole layout and nothing
    /// remains from the card before.
    /// </summary>
    private void ShowParts(bool hasCharacter = false, bool hasItem = false, bool hasWeapon = false)
    {
        characterStatContainer.Object.Parent!.Active = hasCharacter;
        itemStatContainer.Object.Parent!.Active = hasItem;
        weaponStatContainer.Object.Parent!.Active = skillTagView.Object.Active = hasWeapon;
        // A character with a weapon has both flags true and gets the weapon's stats without its
        // large picture; ShowWeapon passes hasWeapon alone and turns the picture on.
        weaponImageContainer.Active = hasWeapon && !hasCharacter;
    }

    private void ClearPictures() => characterImage.Sprite = itemImage.Sprite = weaponImage.Sprite = null;
}

/// <summary>A small card that leads somewhere.</summary>
public class CardIcon : Component
{
    [Stored] public BaseButton baseButton = null!;
    [Stored] public Image characterIcon = null!;
    [Stored] public Image weaponIcon = null!;

    /// <summary>Takes the colour of the rarity.</summary>
    [Stored] public Image cardBackground = null!;

    /// <summary>
    /// Null means that the card leads nowhere. SetClickAction keeps this and the button's
    /// Interactable in step.
    /// </summary>
    private Action? _onClickAction;

    public void Configure(IUpgradeableCurrency upgradeableCurrency, IResolver resolver, Action? onClickAction = null)
    {
        var databases = resolver.Resolve<IContentAssetDatabaseProvider>();
        var (pictures, id, isWeapon) = (databases.CurrentContentAssetDatabase, upgradeableCurrency.staticDataId, upgradeableCurrency.IsBattleWeapon());
        weaponIcon.Object.Active = isWeapon;
        characterIcon.Object.Active = !isWeapon;
        // Just the icon that was made active needs a sprite. Comparing with true also skips the
        // lookup when there is no current database.
        if (isWeapon && pictures?.TryGetWeaponCard(id, out var weapon) == true)
            weaponIcon.Sprite = weapon;
        if (!isWeapon && pictures?.TryGetCharacterPortrait(id, out var portrait) == true)
            characterIcon.Sprite = portrait;
        // The colour comes from the global database, unlike the pictures, so it can be set even
        // while no current database is loaded.
        if (databases.GlobalContentAssetDatabase?.TryGetUpgradeableCurrencyRarityColor(upgradeableCurrency, out var color) == true)
            cardBackground.Color = color;
        SetClickAction(onClickAction);
    }

    protected override void Enabled()
    {
        // Configure may have run while the icon was disabled, so the button's state is taken from
        // the stored action again.
        baseButton.Interactable = _onClickAction is not null;
        baseButton.onClickActions += OnClick;
    }

    protected override void Disabled()
    {
        // With the action forgotten, an icon enabled again without Configure cannot be clicked,
        // instead of leading to the old card.
        SetClickAction(null);
        baseButton.onClickActions -= OnClick;
    }

    private void SetClickAction(Action? onClickAction)
    {
        _onClickAction = onClickAction;
        baseButton.Interactable = onClickAction is not null;
    }

    private void OnClick() => _onClickAction?.Invoke();
}
