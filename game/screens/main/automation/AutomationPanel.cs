/*
 * Lists what a room needs before it can be automated and drives one button that either pays or
 * opens the details of a character who is too low. ShowAndSetData stores the room, and SetState
 * rebuilds the rows, the count, the headings and the button from it. While the panel is shown,
 * currency changes and upgrades refresh the existing rows without rebuilding them. ButtonState is
 * worked out from the room and its requirements, and both the button's look and its click go by
 * it. Services must be injected before a room is shown, and hiding clears the rows.
 */
using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>
/// Shows what a room asks for before it works by itself: characters of some level, and money. Its button pays, or leads to the character
/// that is not there yet.
/// </summary>
public class AutomationPanel : Panel, IInjectable
{
    private const float LabelSize = 58;

    /// <summary>The room.</summary>
    [Stored] public Label? generatorCardName;
    [Stored] public Image? monsterImage;
    [Stored] public Image? monsterIconImage;
    [Stored] public Image? generatorImage;
    [Stored] public Localize? buttonBanner;
    [Stored] public SceneObject? buttonBannerContainer;

    /// <summary>The first row; the others are its copies.</summary>
    [Stored] public CardAutomationRow requirementsRowPrototype = null!;
    [Stored] public Localize? requirementsHeadingLabel;
    [Stored] public Label? requirementsCountLabel;
    [Stored] public GameCurrencyAutomationRow gameCurrencyAutomationRow = null!;
    [Stored] public BaseButton automateButton = null!;

    /// <summary>The price behind its currency, or the way to an upgrade between two arrows.</summary>
    [Stored] public Label automateButtonLabel = null!;

    /// <summary>Says what the price is for.</summary>
    [Stored] public SceneObject? automateWord;
    [Stored] public Image automateButtonIconLeft = null!;
    [Stored] public Image automateButtonIconRight = null!;
    [Stored] public ButtonStateSprites requirementsMetState = new();
    [Stored] public ButtonStateSprites upgradeState = new();

    /// <summary>
    /// The first entry is the prototype itself and the later ones are its copies, so the list may
    /// be cleared but its first row must not be destroyed.
    /// </summary>
    private readonly List<CardAutomationRow> _spawnedRequirementRows = [];
    private IResolver? _resolver;
    private ICurrencyService? _currencyService;
    private IContentAssetDatabaseProvider? _contentAssetDatabaseProvider;
    private IActionService? _actionService;
    private IThemeLocalizationService? _themeLocalizationService;
    private IGeneratorEntity? _generator;

    public enum AutomationButtonState
    {
        RequirementsMet = 0,

        /// <summary>A character is not high enough, and none can rise now.</summary>
        UpgradeMissingRequirements = 1,

        /// <summary>A character is not high enough, and one of them can rise now.</summary>
        UpgradeHasRequirements = 2,
        Locked = 3,
    }

    public AutomationButtonState ButtonState { get; private set; } = AutomationButtonState.Locked;

    /// <summary>
    /// Read anew from the current room at each use. Without a room, or when the room has no list,
    /// it is empty, and money is then the one thing asked for.
    /// </summary>
    private UpgradeableCurrencyRequirement[] Requirements => _generator?.generatorBalanceData.upgradeableCurrencyAutomationRequirements ?? [];

    /// <summary>
    /// True for both upgrade states; it decides between arrows and price in the look, and between
    /// leading on and paying in the click.
    /// </summary>
    private bool LeadsToUpgrade => ButtonState is AutomationButtonState.UpgradeMissingRequirements or AutomationButtonState.UpgradeHasRequirements;

    public virtual void Inject(IResolver resolver)
    {
        // Kept because the rows resolve their own services when they are configured, each time the
        // panel is filled.
        _resolver = resolver;
        _currencyService = resolver.Resolve<ICurrencyService>();
        _contentAssetDatabaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _actionService = resolver.Resolve<IActionService>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
    }

    public void ShowAndSetData(IGeneratorEntity generatorEntity)
    {
        // Comes before the new room is filled in: OnHide clears the rows, so a closing that ended
        // after SetState would take the new ones away.
        FinishClosing();
        _generator = generatorEntity;
        SetState();
        // Needs _generator, and therefore runs after it has been set.
        SetGeneratorSourceVisuals();
        Show(PanelBackButtonAction.Close);
    }

    protected override void Initialise()
    {
        base.Initialise();
        automateButton.onClickActions += OnButtonClick;
        automateButton.Refused += PointOutWhatIsMissing;
    }

    protected override void Deinitialise()
    {
        automateButton.onClickActions -= OnButtonClick;
        automateButton.Refused -= PointOutWhatIsMissing;
        // Has to run while _actionService is still there, for a panel that is taken down without
        // having been hidden.
        Listen(false);
        (_resolver, _currencyService, _contentAssetDatabaseProvider, _actionService, _themeLocalizationService) = (null, null, null, null, null);
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        base.OnShow();
        Listen(true);
    }

    protected override void OnHide()
    {
        Listen(false);
        ClearAutomationValues();
        base.OnHide();
    }

    /// <summary>The player may have upgraded a character in the meantime.</summary>
    protected override void OnResume()
    {
        base.OnResume();
        SetState();
    }

    private void Listen(bool listens)
    {
        // Unsubscribing first, even when about to subscribe, keeps one subscription to each action
        // if Listen(true) is called twice in a row.
        _actionService?.Unsubscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded);
        _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
        if (!listens)
            return;
        _actionService?.Subscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded, 500);
        _actionService?.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, 500);
    }

    private void OnCurrencyUpgraded(UpgradeCurrencyStateAction action) => UpdateAutomationPanel();

    private void OnCurrencyChanged(CurrencyChangedAction action) => UpdateAutomationPanel();

    private void UpdateAutomationPanel()
    {
        // Paying changes the currency and the room, which can bring this handler up while the
        // panel closes. The room would then no longer count its price as met, and the display
        // would turn from fulfilled to unfulfilled before the player's eyes.
        if (HasPaid)
            return;
        foreach (var row in _spawnedRequirementRows)
            row.UpdateState();
        gameCurrencyAutomationRow.UpdateState();
        SetRequirementsText();
        SetButtonState();
    }

    private void SetState()
    {
        // Clearing comes first, since SetRequirements takes an empty list as the sign that the
        // prototype is free for the first requirement.
        ClearAutomationValues();
        if (_generator is null)
            return;
        SetRequirements(_generator);
        SetRequirementsText();
        SetHeadings(_generator);
        SetButtonState();
        gameCurrencyAutomationRow.Initialize(_generator, _resolver!);
    }

    private void ClearAutomationValues()
    {
        // The prototype is only hidden, because the next room needs it again as its first row and
        // as the template for the others.
        requirementsRowPrototype.Object.Active = false;
        foreach (var row in _spawnedRequirementRows)
            if (row != requirementsRowPrototype)
                row.Object.Destroy();
        _spawnedRequirementRows.Clear();
    }

    private void SetRequirements(IGeneratorEntity generator)
    {
        foreach (var requirement in Requirements)
        {
            // The first requirement uses the prototype and each further one a copy under the same
            // parent: three requirements make two copies.
            var row = _spawnedRequirementRows.Count == 0 ? requirementsRowPrototype : Template.Instantiate(requirementsRowPrototype, requirementsRowPrototype.Object.Parent);
            row.Configure(requirement, generator, _resolver!);
            // The count does not yet include this row, so the prototype keeps its place (plus 0)
            // and the third row lands two places after it.
            row.Object.SiblingIndex = requirementsRowPrototype.Object.SiblingIndex + _spawnedRequirementRows.Count;
            row.Object.Active = true;
            _spawnedRequirementRows.Add(row);
        }
    }

    /// <summary>The money counts as one requirement.</summary>
    private void SetRequirementsText()
    {
        // With three characters, two of them high enough, and enough money, this gives 2 + 1 = 3,
        // shown against a total of 3 + 1 = 4. A room that is already automated gets no point for
        // money.
        var met = Array.FindAll(Requirements, HasMetRequirement).Length + (MeetsAutomationCosts() ? 1 : 0);
        if (requirementsHeadingLabel is not null)
            requirementsHeadingLabel.Term = "UIStatic/AutomationPanel/Requirements";
        if (requirementsCountLabel is not null)
            requirementsCountLabel.Text = string.Format(
                CultureInfo.CurrentCulture, QvTranslation.Get("UIDynamic/AutomationPanel/RequirementsCount"), met, Requirements.Length + 1);
    }

    private void SetHeadings(IGeneratorEntity generator)
    {
        if (buttonBanner is not null)
            buttonBanner.Term = "UIStatic/AutomationPanel/Banner";
        if (generatorCardName is not null)
            generatorCardName.Text = _themeLocalizationService!.GetNameFromEntityId(CardIdOf(generator));
    }

    private void SetGeneratorSourceVisuals()
    {
        var pictures = _contentAssetDatabaseProvider?.CurrentContentAssetDatabase;
        if (_generator is null || pictures is null)
            return;
        var id = CardIdOf(_generator);
        // Whoever will do the work; before they are there, they are a secret.
        var hand = Requirements.FirstOrDefault()?.upgradeableCurrencyId ?? id;
        pictures.TryGetCharacterFull(hand, out var monster);
        // The silhouette needs a currency that is found and not yet obtained. In the other cases
        // the material is reset to null, which also removes a silhouette left by the room shown
        // before.
        if (monsterImage is not null)
            monsterImage.Material = _currencyService!.GetCurrency(hand) is { obtained: false } ? Kit.Silhouette : null;
        pictures.TryGetGeneratorIcon(id, out var icon);
        pictures.TryGetGeneratorMapActive(id, out var map);
        foreach (var (image, sprite) in new[] { (monsterImage, monster), (monsterIconImage, icon), (generatorImage, map) })
            if (image is not null)
                image.Sprite = sprite;
    }

    /// <summary>
    /// Having exactly the price is enough. Without a room, or once it is automated, the answer is
    /// false whatever the player owns.
    /// </summary>
    private bool MeetsAutomationCosts() => _generator is { } room && !room.IsAutomated()
        && _currencyService!.GetCurrencyAmount(room.generatorBalanceData.automateCurrencyId) >= room.costToAutomate;

    /// <summary>
    /// Uses the rule of the rows themselves, so that the count and the rows agree on what is met.
    /// </summary>
    private bool HasMetRequirement(UpgradeableCurrencyRequirement requirement) => CardAutomationRow.IsMet(requirement, _currencyService!);

    private void SetButtonState()
    {
        if (_generator is null)
            return;
        ButtonState = FindButtonState(_generator);
        // Locked contradicts itself when money and characters all suffice but CanAutomate still
        // says no. The case is logged and the button keeps its previous look, although ButtonState
        // is already Locked.
        if (ButtonState == AutomationButtonState.Locked && MeetsAutomationCosts() && Array.TrueForAll(Requirements, HasMetRequirement))
            Log.Warning($"Generator with id {_generator.instanceId} cannot set it's automation state correctly.");
        else
            SetButtonVisual(_generator);
    }

    private AutomationButtonState FindButtonState(IGeneratorEntity generator)
    {
        // Asked first, so the character levels matter only while the room cannot be automated.
        if (generator.CanAutomate())
            return AutomationButtonState.RequirementsMet;
        var (isAnyBelow, canAnyUpgrade) = (false, false);
        foreach (var requirement in Requirements)
        {
            // Nobody can be sent to a character who is not there: what comes after it has to wait.
            if (_currencyService!.GetCurrency(requirement.upgradeableCurrencyId) is not IUpgradeableCurrency { obtained: true } card)
                break;
            isAnyBelow |= card.level < requirement.upgradeableCurrencyLevel;
            canAnyUpgrade |= card.CanUpgrade();
        }
        // Nobody below their level also means Locked, for example when all characters are high
        // enough and just the money is short.
        return !isAnyBelow ? AutomationButtonState.Locked
            : canAnyUpgrade ? AutomationButtonState.UpgradeHasRequirements
            : AutomationButtonState.UpgradeMissingRequirements;
    }

    private void SetButtonVisual(IGeneratorEntity generator)
    {
        // Both upgrade states stay clickable, even when no character can rise now, because the
        // click opens the character's details and pays nothing.
        automateButton.Interactable = ButtonState != AutomationButtonState.Locked;
        if (buttonBannerContainer is not null)
            buttonBannerContainer.Active = ButtonState == AutomationButtonState.RequirementsMet;
        automateButton.SetStateSprites(ButtonState == AutomationButtonState.UpgradeMissingRequirements ? upgradeState : requirementsMetState);
        var balance = generator.generatorBalanceData;
        automateButtonLabel.Style = LeadsToUpgrade ? TextLook.Button.At(LabelSize) : TextLook.Price.At(LabelSize);
        automateButtonLabel.Text = LeadsToUpgrade ? QvTranslation.Get("UIStatic/AutomationPanel/Upgrade") : NumberFormatter.FormatDouble(balance.costToAutomate);
        automateButtonIconRight.Object.Active = LeadsToUpgrade;
        automateWord?.Active = !LeadsToUpgrade;
        // The left icon serves both looks. The right one never changes its sprite here, so the
        // arrow can be copied back from it after the left icon has shown a currency.
        if (LeadsToUpgrade)
            automateButtonIconLeft.Sprite = automateButtonIconRight.Sprite;
        else if (_contentAssetDatabaseProvider?.CurrentContentAssetDatabase?.TryGetMediumOutlineCurrencyIcon(balance.automateCurrencyId, out var currency) == true)
            automateButtonIconLeft.Sprite = currency;
    }

    private void OnButtonClick()
    {
        if (!LeadsToUpgrade)
        {
            // Set before Automate, so that actions dispatched during the payment already find the
            // panel closed to updates.
            HasPaid = true;
            _generator?.Automate();
            Hide();
            return;
        }
        foreach (var requirement in Requirements)
        {
            // Passes over characters who are missing or high enough and stops at the first who is
            // too low: with levels 10 of 10 and 4 of 8, the second one's details open.
            if (_currencyService!.GetCurrency(requirement.upgradeableCurrencyId) is not IUpgradeableCurrency { obtained: true } card
                || card.level >= requirement.upgradeableCurrencyLevel)
                continue;
            var details = _actionService!.Get<UpgradeableCurrencyDetailsAction>();
            details.Initialize(card);
            _actionService.Dispatch(details);
            return;
        }
    }

    private void PointOutWhatIsMissing()
    {
        (automateButton as StyledButton)?.face?.Object.Pop();
        // Every row is asked, and each decides for itself whether it has something missing to
        // point out.
        foreach (var row in _spawnedRequirementRows)
            row.PointOutIfMissing();
        gameCurrencyAutomationRow.PointOutIfMissing();
    }

    /// <summary>
    /// Takes the first associated id, so a room with two ids goes by the first; with a null or
    /// empty list the room's own instance id is used.
    /// </summary>
    private static string CardIdOf(IGeneratorEntity generator) => generator.generatorData.associatedUpgradeableCurrencyIds is [var id, ..] ? id : generator.instanceId;
}
