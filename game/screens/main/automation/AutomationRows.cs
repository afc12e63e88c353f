/*
 * Shows whether a room meets one condition for automation: a character at a given level, or enough
 * of a currency. The base class holds the helpers for tint, sprite and label, and UpdateState lets
 * outside code trigger the subclass's SetState. A row has to be bound first, through Configure or
 * Initialize, which store the services and then draw the first state. SetState works out the
 * condition anew, hands it to SetColorTints, which also remembers it for PointOutIfMissing, and
 * writes the label.
 */
using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>One thing that a room needs before it works by itself.</summary>
public abstract class AutomationRow : RegisteredHolmBehaviour
{
    [Stored] public Label? label;
    [Stored] public Color missingRequirementColor = Color.White;
    [Stored] public Color hasRequirementColor = Color.White;

    /// <summary>Says whether the room has it.</summary>
    [Stored] public Image? icon;
    [Stored] public Image? outline;
    [Stored] public Sprite? missingRequirementSprite;
    [Stored] public Sprite? hasRequirementSprite;

    /// <summary>
    /// Written by SetColorTints and read by PointOutIfMissing; it starts as false, so nothing pops
    /// before a state has been drawn.
    /// </summary>
    private bool _isMissing;

    public void UpdateState() => SetState();

    /// <summary>The cross grows for a moment, for whoever asks why the room cannot have it yet.</summary>
    public void PointOutIfMissing()
    {
        if (_isMissing)
            icon?.Object.Pop();
    }

    protected abstract void SetState();

    protected void SetColorTints(bool hasRequirement)
    {
        _isMissing = !hasRequirement;
        foreach (var image in new[] { icon, outline })
            if (image is not null)
                image.Color = hasRequirement ? hasRequirementColor : missingRequirementColor;
        // A state without a sprite of its own keeps the one already shown, so the icon does not go
        // blank.
        if (icon is not null)
            icon.Sprite = (hasRequirement ? hasRequirementSprite : missingRequirementSprite) ?? icon.Sprite;
    }

    protected void SetLabelText(string text)
    {
        if (label is not null)
            label.Text = text;
    }
}

/// <summary>A character that must have reached a level.</summary>
public class CardAutomationRow : AutomationRow
{
    [Stored] public SceneObject? lockedContainer;
    [Stored] public SceneObject? lockedIcon;
    [Stored] public SceneObject? labelContainer;
    [Stored] public Localize? lockedLabel;
    [Stored] public UpgradableCurrencyLevelView? levelView;
    [Stored] public Image? characterImage;

    /// <summary>Take the colour of the character's rarity.</summary>
    [Stored] public Image[] backgrounds = [];

    /// <summary>
    /// Null until Configure and again after Deinitialise; SetState takes null as "not bound" and
    /// returns.
    /// </summary>
    private UpgradeableCurrencyRequirement? _requirement;
    private ICurrencyService? _currencyService;
    private IThemeLocalizationService? _themeLocalizationService;
    private AutomationViewCurrency? _currency;

    /// <summary>
    /// The fields have to be filled before SetState, which returns early while _requirement or
    /// _currency is null. The card is wrapped so that the level view gets the stricter CanUpgrade
    /// of AutomationViewCurrency.
    /// </summary>
    public void Configure(UpgradeableCurrencyRequirement requirement, IGeneratorEntity generatorEntity, IResolver resolver)
    {
        _requirement = requirement;
        _currencyService = resolver.Resolve<ICurrencyService>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
        var card = resolver.Resolve<IUpgradeableCurrency>(requirement.upgradeableCurrencyId);
        _currency = new AutomationViewCurrency(card, generatorEntity, resolver);
        levelView?.Initialize(_currency, resolver);
        SetState();
        ShowCharacter(card, resolver.Resolve<IContentAssetDatabaseProvider>());
    }

    /// <summary>Whether a character is there and has reached the level.</summary>
    public static bool IsMet(UpgradeableCurrencyRequirement requirement, ICurrencyService currencies) =>
        currencies.GetCurrency(requirement.upgradeableCurrencyId) is IUpgradeableCurrency { obtained: true } card && card.level >= requirement.upgradeableCurrencyLevel;

    protected override void SetState()
    {
        if (_requirement is null || _currency is null)
            return;
        SetColorTints(IsMet(_requirement, _currencyService!));
        // Levels count from 0 in the data and from 1 in the label: a required level of 4 reads as
        // 5, while IsMet compares the stored 4 with card.level.
        SetLabelText(string.Format(
            CultureInfo.CurrentCulture, QvTranslation.Get("UIDynamic/AutomationPanel/AutomationRow/RequirementLabel"),
            _themeLocalizationService!.GetNameFromEntityId(_currency.instanceId), _requirement.upgradeableCurrencyLevel + 1));
        if (lockedLabel is not null)
            lockedLabel.Term = "UIStatic/AutomationRow/Locked";
        // Until the character is obtained, the locked parts stand in place of the label, whose
        // text has been written all the same.
        Show(lockedContainer, !_currency.obtained);
        Show(lockedIcon, !_currency.obtained);
        Show(labelContainer, _currency.obtained);
        levelView?.UpdateVisualState();
    }

    /// <summary>
    /// Clearing the fields turns a late UpdateState into a no-op, through the null check in
    /// SetState.
    /// </summary>
    protected override void Deinitialise()
    {
        (_requirement, _currency, _currencyService, _themeLocalizationService) = (null, null, null, null);
        base.Deinitialise();
    }

    /// <summary>
    /// The portrait comes from the database of the current content, the rarity colour from the
    /// global one. Without a portrait the image's sprite becomes null, so a reused row does not
    /// keep the face of another character.
    /// </summary>
    private void ShowCharacter(IUpgradeableCurrency card, IContentAssetDatabaseProvider? databases)
    {
        Sprite? portrait = null;
        databases?.CurrentContentAssetDatabase?.TryGetCharacterPortrait(card.instanceId, out portrait);
        if (characterImage is not null)
            characterImage.Sprite = portrait;
        // Comparing with true covers a missing provider, a missing database and a failed lookup
        // alike; in these cases the backgrounds keep their colours.
        if (databases?.GlobalContentAssetDatabase?.TryGetUpgradeableCurrencyRarityColor(card, out var color) != true)
            return;
        foreach (var background in backgrounds)
            background.Color = color;
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part is not null)
            part.Active = isShown;
    }

    /// <summary>A character is only worth an upgrade here as long as the room still waits for it.</summary>
    public class AutomationViewCurrency(IUpgradeableCurrency currency, IGeneratorEntity generatorEntity, IResolver resolver)
        : CharacterViewCurrency(currency, resolver)
    {
        /// <summary>
        /// Looks the card up among the room's requirements by id; a card that is not listed cannot
        /// be upgraded from here. With a needed level of 4, a card at level 3 may be upgraded if
        /// the base class agrees, and one at level 4 may not.
        /// </summary>
        public override bool CanUpgrade() =>
            Array.Find(generatorEntity.generatorBalanceData.upgradeableCurrencyAutomationRequirements, requirement => requirement.upgradeableCurrencyId == instanceId)
                is { } needed
            && level < needed.upgradeableCurrencyLevel && base.CanUpgrade();
    }
}

/// <summary>What it costs to let a room work by itself.</summary>
public class GameCurrencyAutomationRow : AutomationRow
{
    [Stored] public Image? currencyImage;
    [Stored] public Label? currencyNameText;

    private IGeneratorEntity? _generator;
    private ICurrencyService? _currencyService;

    /// <summary>
    /// Both fields must be set before the two calls below, which use them without a null check.
    /// </summary>
    public void Initialize(IGeneratorEntity entity, IResolver resolver)
    {
        _generator = entity;
        _currencyService = resolver.Resolve<ICurrencyService>();
        SetState();
        SetRequirementSourceVisuals(resolver);
    }

    /// <summary>
    /// Can be called again to redraw picture and name, but not before Initialize, since it reads
    /// the currency id from _generator. If no icon is found, the image's sprite becomes null.
    /// </summary>
    public void SetRequirementSourceVisuals(IResolver resolver)
    {
        Sprite? currency = null;
        resolver.Resolve<IContentAssetDatabaseProvider>()?.CurrentContentAssetDatabase?.TryGetLargeOutlineCurrencyIcon(
            _generator!.generatorBalanceData.automateCurrencyId, out currency);
        if (currencyImage is not null)
            currencyImage.Sprite = currency;
        if (currencyNameText is not null)
            currencyNameText.Text = resolver.Resolve<IThemeLocalizationService>().GetNameFromEntityId(_generator!.generatorBalanceData.automateCurrencyId);
    }

    /// <summary>
    /// Both amounts are filled in whatever the result, so SetState can print them. Having exactly
    /// the cost is enough: 500 of 500 passes. A room that is already automated gives false at any
    /// balance.
    /// </summary>
    public bool MeetsAutomationCosts(out double currentAmount, out double requiredAmount)
    {
        currentAmount = _currencyService!.GetCurrencyAmount(_generator!.generatorBalanceData.automateCurrencyId);
        requiredAmount = _generator.costToAutomate;
        return !_generator.IsAutomated() && currentAmount >= requiredAmount;
    }

    /// <summary>
    /// Has no guard for an unbound row, unlike the character row, so UpdateState may be called only
    /// after Initialize.
    /// </summary>
    protected override void SetState()
    {
        SetColorTints(MeetsAutomationCosts(out var currentAmount, out var requiredAmount));
        SetLabelText(string.Format(
            CultureInfo.CurrentCulture, QvTranslation.Get("UIDynamic/AutomationPanel/AutomationRow/CurrencyAmount"),
            NumberFormatter.FormatDouble(currentAmount, true), NumberFormatter.FormatDouble(requiredAmount)));
    }
}
