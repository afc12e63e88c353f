/*
 * Presents a new character, or a room through the character tied to it, and tells the caller when
 * that is over. ConfigureWithCurrency is the way in: the base class checks the currency, fills
 * picture and name through UpdateCharacter, and calls Show with a callback that notes the
 * introduction and invokes onHidden. The two derived panels run that first, then add a room's
 * production or a character's stats, weapon and role. Inject has to run before it, and until a
 * ContentInitializedAction has arrived a request is answered through onHidden without showing
 * anything.
 */
using System.Globalization;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Introduces a character, or the one who works in a new room, on the whole screen. The next one in the queue has its turn then.</summary>
public abstract class CharacterIntroPanel : Panel, IInjectable, IComesUnasked
{
    /// <summary>Ends the entrance at once.</summary>
    private const string _isComplete = "isComplete";

    [Stored] public StateAnimator? animator;
    [Stored] public Image characterImage = null!;

    /// <summary>For those whose picture is no whole figure.</summary>
    [Stored] public Image characterOffsetImage = null!;
    [Stored] public Label characterName = null!;

    /// <summary>Shine in the light of the newcomer's rarity.</summary>
    [Stored] public Rays? rays;

    protected IUpgradeableCurrency? _upgradeableCurrency;
    protected IActionService? _actionService;
    protected IContentAssetDatabaseProvider? _contentAssetDatabaseProvider;
    protected IThemeLocalizationService? _themeLocalizationService;
    protected IResolver? _resolver;
    /// <summary>
    /// Set by ContentInitializedAction and cleared in Deinitialise, so a panel that is used again
    /// waits for new content.
    /// </summary>
    private bool contentInitialized;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _contentAssetDatabaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
    }

    /// <summary>Shows the newcomer. Whoever waits for the end is told at once when there is nobody to show.</summary>
    public virtual void ConfigureWithCurrency(IUpgradeableCurrency? currency, Action? onHidden = null)
    {
        if (currency is null)
            Log.Error("ConfigureWithCurrency: currency is null!");
        // The callback runs here too, so a caller that waits for it before going on is not left
        // hanging.
        if (!contentInitialized || currency is null)
        {
            onHidden?.Invoke();
            return;
        }
        _upgradeableCurrency = currency;
        var introductions = CharacterIntroController.Instance;
        // UpdateQueuedCurrency is called only when the queue itself names this currency as the
        // next; a panel opened for another one leaves the queue alone.
        if (introductions.HasCurrency(out var next) && next == currency)
            introductions.UpdateQueuedCurrency();
        // A character is shown under its own id. A room is shown through the entity that its first
        // modifier data names, and without modifier data the identifier is null.
        var identifier = currency.IsCharacter ? currency.instanceId : currency.upgradeableCurrencyData.modifierDatas.FirstOrDefault()?.modifiableId;
        if (string.IsNullOrEmpty(identifier))
        {
            // With nobody to picture, the currency still counts as introduced and the caller is
            // told, but Show is not called.
            End();
            return;
        }
        // A character never takes the offset image. For the others the controller is asked with
        // the currency's own id, not with the identifier of the character in the picture.
        UpdateCharacter(!currency.IsCharacter && introductions.RequiresOffset(currency.instanceId), identifier);
        var hue = CardFrame.HueOf(currency.currencyData.rarityId);
        // Grey is no colour for a welcome.
        rays?.Show(hue == Palette.Common ? Palette.Dusk : hue);
        Show(End, PanelBackButtonAction.Close);

        void End()
        {
            introductions.NoteIntroduced(currency);
            onHidden?.Invoke();
        }
    }

    protected override void Deinitialise()
    {
        // Has to come before the fields are emptied: with _actionService null the call would be
        // skipped and the subscription kept.
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        (_resolver, _actionService, _contentAssetDatabaseProvider, _themeLocalizationService, _upgradeableCurrency) = (null, null, null, null, null);
        contentInitialized = false;
        base.Deinitialise();
    }

    /// <summary>Who taps at once wants to see all, not to leave.</summary>
    protected override void HandleCloseButton()
    {
        // During the entrance a close request only sets the trigger; once the animator has left
        // that state, the next one goes to the base class. Without an animator the first one does.
        if (animator?.StateName == IntroMotion.Entrance)
            animator.SetTrigger(_isComplete);
        else
            base.HandleCloseButton();
    }

    protected override void ClosePanel()
    {
        ResetAnimation();
        base.ClosePanel();
    }

    /// <summary>
    /// Runs while the panel closes, so that a trigger set late and not yet used up does not cut
    /// short the next entrance.
    /// </summary>
    protected virtual void ResetAnimation() => animator?.ResetTrigger(_isComplete);

    /// <summary>
    /// Null means either that no database is loaded, which is logged, or that the database has no
    /// full picture for this id, which is not.
    /// </summary>
    protected virtual Sprite? GetSprite(string identifier)
    {
        if (_contentAssetDatabaseProvider?.CurrentContentAssetDatabase is not { } pictures)
        {
            Log.Error("GetSprite: _contentAssetDatabase is null!");
            return null;
        }
        return pictures.TryGetCharacterFull(identifier, out var sprite) ? sprite : null;
    }

    protected virtual void UpdateCharacter(bool needsOffset, string identifier)
    {
        UpdateCharacterImage(needsOffset, identifier);
        characterName.Text = _themeLocalizationService!.GetNameFromEntityId(identifier);
    }

    /// <summary>
    /// Exactly one of the two images is active afterwards, and only that one gets the new sprite.
    /// Derived panels extend this step, which runs inside the base ConfigureWithCurrency before
    /// Show.
    /// </summary>
    protected virtual void UpdateCharacterImage(bool needsOffset, string identifier)
    {
        characterOffsetImage.Object.Active = needsOffset;
        characterImage.Object.Active = !needsOffset;
        (needsOffset ? characterOffsetImage : characterImage).Sprite = GetSprite(identifier);
    }

    private void OnContentInitialized(ContentInitializedAction action) => contentInitialized = true;
}

/// <summary>A new room, and what it earns.</summary>
public class CharacterIntroMonsterPanel : CharacterIntroPanel
{
    [Stored] public Image? generatorImage;
    [Stored] public GeneratorProductionView? productionView;

    public override void ConfigureWithCurrency(IUpgradeableCurrency? currency, Action? onHidden = null)
    {
        base.ConfigureWithCurrency(currency, onHidden);
        // Only a generator has production to show, and the base call above has to store the
        // currency first.
        if (_upgradeableCurrency is { IsGenerator: true } room)
            productionView?.Initialize(room, _resolver!);
    }

    protected override void UpdateCharacterImage(bool needsOffset, string identifier)
    {
        base.UpdateCharacterImage(needsOffset, identifier);
        // Stays null when no database is loaded, because the ?. chain then skips the call that
        // would fill it. The image is emptied in that case instead of keeping an earlier room.
        Sprite? room = null;
        _contentAssetDatabaseProvider?.CurrentContentAssetDatabase?.TryGetGeneratorMapActive(identifier, out room);
        if (generatorImage is not null)
            generatorImage.Sprite = room;
    }
}

/// <summary>A new character with what it does for the tower, and what its weapon does in battles.</summary>
public class CharacterIntroGarvanPanel : CharacterIntroPanel
{
    private const float LargestScale = 2;

    /// <summary>So many newcomers of a kind are presented with what their kind is good for.</summary>
    private const int Explained = 2;
    /// <summary>
    /// The kind is appended, as in GameData/Progress/KindsExplained/Hand, so each kind has a
    /// counter of its own in the player's preferences.
    /// </summary>
    private const string ExplainedKey = "GameData/Progress/KindsExplained/";

    private static readonly Vector2 FiguresRoom = new(680, 820);

    [Stored] public Localize? title;

    /// <summary>What Garvans, hands or friends of the tower are good for.</summary>
    [Stored] public Localize? role;

    /// <summary>Stands in for a picture that ends at the chest.</summary>
    [Stored] public Skeleton? figure;
    [Stored] public UpgradableCurrencyStatContainer? garvanStatsView;
    [Stored] public Image? garvanPortrait;
    [Stored] public Label? garvanDescription;
    [Stored] public Label? levelText;
    [Stored] public Label? rarityText;

    /// <summary>Hidden while there are no battles, and for those who have no weapon.</summary>
    [Stored] public SceneObject? weaponPlate;
    [Stored] public WeaponUpgradableCurrencyStatContainer? weaponStatsView;
    [Stored] public Image? weaponImage;
    [Stored] public Label? weaponName;

    /// <summary>
    /// Kept only to ask whether the content is an event, which decides about the weapon plate.
    /// </summary>
    private IContent? _content;
    private IUpgradeableCurrency? _weaponCurrency;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        // The base class has a private handler of the same name for the same action, and both are
        // subscribed: that one sets the ready flag, this one keeps the content.
        _actionService!.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
    }

    public override void ConfigureWithCurrency(IUpgradeableCurrency? currency, Action? onHidden = null)
    {
        base.ConfigureWithCurrency(currency, onHidden);
        if (_upgradeableCurrency is not { } garvan)
            return;
        garvanStatsView?.Initialize(garvan, _resolver!);
        _weaponCurrency = garvan.GetAssociatedWeaponCurrency(_resolver!.Resolve<IEntityResolver>());
        // The plate needs a weapon and content that is no event. While _content is still null, the
        // comparison with true counts it as no event.
        if (weaponPlate is not null)
            weaponPlate.Active = _weaponCurrency is not null && _content?.IsEvent() != true;
        if (_weaponCurrency is not null)
            weaponStatsView?.Initialize(_weaponCurrency, _resolver!);
        ShowPlates(garvan, _weaponCurrency);
        var kind = KindOf(garvan);
        title?.Term = "UIStatic/CharacterIntroPanel/" + kind;
        role?.Term = "UIStatic/CharacterIntroPanel/Role/" + kind;
        // Read before it is raised: at 0 or 1 the role is shown and 1 or 2 is saved; from 2 on the
        // role is hidden and the counter stays.
        var explained = QvPlayerPrefs.GetInt(ExplainedKey + kind);
        role?.Object.Active = explained < Explained;
        if (explained < Explained)
            QvPlayerPrefs.SetInt(ExplainedKey + kind, explained + 1);
    }

    protected override void UpdateCharacterImage(bool needsOffset, string identifier)
    {
        base.UpdateCharacterImage(needsOffset, identifier);
        // The base call has to come first, since it sets the sprite given to StandFor and switches
        // the images. The still picture is hidden only if the figure takes over; without a figure
        // the comparison with true fails and the picture stays.
        if (figure?.StandFor(characterImage.Sprite, FiguresRoom, LargestScale) == true)
            characterImage.Object.Active = false;
    }

    protected override void Deinitialise()
    {
        // Comes before the base call, which empties _actionService.
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        garvanStatsView?.Cleanup();
        weaponStatsView?.Cleanup();
        _weaponCurrency = null;
        _content = null;
        base.Deinitialise();
    }

    /// <summary>
    /// The weapon decides first, so a global currency with a weapon is still a Garvan. The result
    /// completes both the localisation terms and the key of the counter, so a new kind needs terms
    /// of its own.
    /// </summary>
    private string KindOf(IUpgradeableCurrency character) =>
        character.GetAssociatedWeaponCurrency(_resolver!.Resolve<IEntityResolver>()) is not null ? "Garvan" : character.IsGlobalCurrency() ? "Friend" : "Hand";

    private void ShowPlates(IUpgradeableCurrency garvan, IUpgradeableCurrency? weapon)
    {
        // Without a database none of the plates is written, not even the texts that do not come
        // from it.
        if (_contentAssetDatabaseProvider?.CurrentContentAssetDatabase is not { } pictures)
            return;
        pictures.TryGetCharacterPortrait(garvan.instanceId, out var portrait);
        if (garvanPortrait is not null)
            garvanPortrait.Sprite = portrait;
        Write(garvanDescription, pictures.DescribeCard(garvan.instanceId));
        // Levels count from zero, so level 0 is written as 1.
        Write(levelText, (garvan.level + 1).ToString(CultureInfo.CurrentCulture));
        Write(rarityText, _themeLocalizationService!.GetNameFromEntityId(garvan.currencyData.rarityId));
        // ConfigureWithCurrency has already hidden the weapon plate in this case.
        if (weapon is null)
            return;
        pictures.TryGetWeaponCard(weapon.instanceId, out var picture);
        if (weaponImage is not null)
            weaponImage.Sprite = picture;
        Write(weaponName, _themeLocalizationService.GetNameFromEntityId(weapon.instanceId));

        static void Write(Label? label, string text)
        {
            if (label is not null)
                label.Text = text;
        }
    }

    private void OnContentInitialized(ContentInitializedAction action) => _content = action.content;
}
