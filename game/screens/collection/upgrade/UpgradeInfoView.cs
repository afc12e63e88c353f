using System.Globalization;
using Plovent.Tools.Common;

namespace Vessick.Presentation;

/// <summary>The place for one thing that an upgrade needs.</summary>
[Record]
public class UpgradeRequirementView
{
    [Stored] private Bar? requirementsSlider;
    [Stored] private Image? requirementsImage;
    [Stored] private Image[] requirementsBackgrounds = [];

    public UpgradeRequirementView() { }

    public UpgradeRequirementView(Bar requirementsSlider, Image? requirementsImage = null, params Image[] requirementsBackgrounds) =>
        (this.requirementsSlider, this.requirementsImage, this.requirementsBackgrounds) = (requirementsSlider, requirementsImage, requirementsBackgrounds);

    public Bar? RequirementsSlider => requirementsSlider;
    public Image? RequirementsSliderFill => requirementsSlider?.fill;
    public Label? RequirementsLabel => requirementsSlider?.text;

    /// <summary>Shows what is needed.</summary>
    public Image? RequirementsImage => requirementsImage;

    /// <summary>Take the colour of the card's rarity.</summary>
    public Image[] RequirementsBackgrounds => requirementsBackgrounds;
}

/// <summary>Shows what the next upgrade of a card needs, and lets the player ask for it, or for what is still missing.</summary>
public class UpgradeInfoView : UpgradableCurrencySubView
{
    [Stored] public BaseButton? upgradeButton;
    [Stored] public Label? upgradeButtonLabel;
    [Stored] public Localize? upgradeButtonLabelLocalize;
    [Stored] public UpgradeCurrencyButtonStateController? upgradeButtonStateController;

    /// <summary>One for each requirement, in their order. Those that are not needed are hidden.</summary>
    [Stored] public UpgradeRequirementView[] requirementViews = [];

    /// <summary>Stands in their place at the highest level.</summary>
    [Stored] public SceneObject? maxLevelMark;
    [Stored] public ButtonIdentifier? upgradeButtonIdentifier;

    /// <summary>Where the view stands.</summary>
    [Stored] public UpgradeableCurrencyInfoViewType viewType;
    [Stored] public ButtonStateOverrider? upgradeButtonStateOverrider;
    [Stored] public Sprite? completeSprite;
    [Stored] public Sprite? inProgressSprite;

    protected ICurrencyService? _currencyService;
    protected IContentAssetDatabaseProvider? _databaseProvider;
    protected IActionService? _actionService;

    private bool _barsMove;

    public override void Initialize(IUpgradeableCurrency data, IResolver resolver)
    {
        // Bars move when something is gained or spent, not from one card to the next.
        _barsMove = false;
        base.Initialize(data, resolver);
        _barsMove = true;
        UpdateDynamicUpgradeButtonId();
        UpdateUpgradeButtonSubscriptions();
        ListenToOverrider(true);
    }

    public override void Cleanup()
    {
        ListenToOverrider(false);
        CleanupDynamicUpgradeButtonId();
        _currencyService = null;
        _databaseProvider = null;
        _actionService = null;
        base.Cleanup();
    }

    /// <summary>Lets others find the button before the view shows a card.</summary>
    public void ConfigureUpgradeButtonId() => upgradeButtonIdentifier?.Configure();

    public UpgradeCurrencyButtonState GetUpgradeCurrencyButtonState() =>
        CanUpgrade() ? UpgradeCurrencyButtonState.CanUpgrade
        : CanPurchaseUpgrade() ? UpgradeCurrencyButtonState.CanPurchaseUpgrade
        : UpgradeCurrencyButtonState.Disable;

    public string GetUpgradeCurrencyButtonTerm() =>
        IsPaidElsewhere ? "UIStatic/Upgrade/AtHome"
        : GetUpgradeCurrencyButtonState() == UpgradeCurrencyButtonState.CanPurchaseUpgrade ? "UIStatic/Purchase/Upper"
        : "UIStatic/Upgrade/Upper";

    /// <summary>A prize comes along to an event; the Cogs that improve it stay at home.</summary>
    private bool IsPaidElsewhere => _data is { obtained: true } && !Array.TrueForAll(Price, IsAtHand);

    private IUpgradeRequirement[] Price => _data.isMaxLevel ? [] : _data.upgradeableCurrencyData.GetUpgradeDataForLevel(_data.level)?.upgradeRequirements ?? [];

    private bool IsAtHand(IUpgradeRequirement requirement) => _currencyService?.IsLoaded(requirement.requirementId) != false;

    protected virtual bool CanUpgrade() => _data?.CanUpgrade() == true;

    /// <summary>What is missing can be bought.</summary>
    protected virtual bool CanPurchaseUpgrade() => _data is { obtained: true, isMaxLevel: false } && !IsPaidElsewhere;

    /// <summary>What the step to the next level needs; nothing at the highest.</summary>
    protected virtual IReadOnlyList<IUpgradeRequirement> GetUpdateRequirements() => Array.FindAll(Price, IsAtHand);

    protected virtual void SetLabelText(Label label, double held, double required) => label.Text = string.Format(
        CultureInfo.CurrentCulture,
        QvTranslation.Get("UIDynamic/GenerationInfoView/AutomatedAmount/Description"),
        NumberFormatter.FormatDouble(held, true), NumberFormatter.FormatDouble(required, true));

    protected virtual void UpdateUpgradeRequirementImage(Image? image, IUpgradeRequirement requirement)
    {
        if (image is null)
            return;
        image.Sprite = GetItemSprite(requirement.requirementId);
        image.KeepAspect = true;
    }

    protected override void ResolveDependencies(IResolver resolver)
    {
        _currencyService = resolver.Resolve<ICurrencyService>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _actionService = resolver.Resolve<IActionService>();
    }

    protected override void SetVisualState()
    {
        if (_data is null)
            return;
        UpdateRequirementViews();
        UpdateUpgradeCurrencyButtonState();
        UpdateUpgradeButtonSubscriptions();
    }

    protected override void Enabled()
    {
        base.Enabled();
        SetVisualState();
        ListenToOverrider(_data is not null);
    }

    protected override void Disabled()
    {
        UnsubscribeUpgradeButton();
        ListenToOverrider(false);
    }

    private void UpdateRequirementViews()
    {
        if (_currencyService is null)
        {
            Log.Error("UpgradeInfoView: _currencyService is null!");
            return;
        }
        var requirements = GetUpdateRequirements();
        if (maxLevelMark is not null)
            maxLevelMark.Active = _data is { obtained: true, isMaxLevel: true };
        for (var i = 0; i < requirementViews.Length; i++)
        {
            if (requirementViews[i].RequirementsSlider is { } slider)
                slider.Object.Active = i < requirements.Count;
            if (i < requirements.Count)
                UpdateRequirementView(requirementViews[i], requirements[i]);
        }
    }

    private void UpdateRequirementView(UpgradeRequirementView view, IUpgradeRequirement requirement)
    {
        var held = _currencyService!.GetCurrencyAmount(requirement.requirementId);
        var progress = UpgradeProgress.Of(held, requirement.requiredAmount);
        view.RequirementsSlider?.Show(progress, atOnce: !_barsMove);
        if (view.RequirementsSliderFill is { } fill)
            fill.Sprite = UpgradeProgress.IsFull(progress) ? completeSprite : inProgressSprite;
        if (view.RequirementsLabel is { } label)
            SetLabelText(label, held, requirement.requiredAmount);
        UpdateUpgradeRequirementImage(view.RequirementsImage, requirement);
        foreach (var background in view.RequirementsBackgrounds)
            background.Color = GetRarityColor(_data.currencyData.rarityId, background.Color);
    }

    private void UpdateUpgradeCurrencyButtonState()
    {
        if (upgradeButton is null)
            return;
        var state = GetUpgradeCurrencyButtonState();
        upgradeButton.Interactable = state != UpgradeCurrencyButtonState.Disable && upgradeButtonStateOverrider is not { InteractableState: false };
        upgradeButtonStateController?.ChangeState(state);
        upgradeButtonLabelLocalize?.TrySetTerm(upgradeButtonLabel, GetUpgradeCurrencyButtonTerm());
    }

    private void UpdateUpgradeButtonSubscriptions()
    {
        UnsubscribeUpgradeButton();
        if (upgradeButton is null)
            return;
        if (CanUpgrade())
            upgradeButton.onClickActions += OnUpgradeCurrencyClicked;
        else if (CanPurchaseUpgrade())
            upgradeButton.onClickActions += OnPurchaseUpgradedRequirementsClicked;
    }

    private void UnsubscribeUpgradeButton()
    {
        if (upgradeButton is null)
            return;
        upgradeButton.onClickActions -= OnUpgradeCurrencyClicked;
        upgradeButton.onClickActions -= OnPurchaseUpgradedRequirementsClicked;
    }

    private void ListenToOverrider(bool listens)
    {
        if (upgradeButtonStateOverrider is null)
            return;
        upgradeButtonStateOverrider.onStateChanged -= UpdateUpgradeCurrencyButtonState;
        if (listens)
            upgradeButtonStateOverrider.onStateChanged += UpdateUpgradeCurrencyButtonState;
    }

    private void OnUpgradeCurrencyClicked()
    {
        var click = _actionService!.Get<PersistentButtonClickedAction>();
        click.Initialize(upgradeButtonIdentifier?.Id, upgradeButtonIdentifier?.SharedButtonId);
        _actionService.Dispatch(click);
        Ask<UpgradeCurrencyPreConfirmationAction>();
    }

    private void OnPurchaseUpgradedRequirementsClicked() => Ask<PurchaseUpgradeRequirementsPreConfirmationAction>();

    private void Ask<T>() where T : UpgradeableCurrencyPresentationAction
    {
        var question = _actionService!.Get<T>();
        question.Initialize(_data);
        _actionService.Dispatch(question, this);
    }

    private void UpdateDynamicUpgradeButtonId()
    {
        if (viewType != UpgradeableCurrencyInfoViewType.Undefined)
            upgradeButtonIdentifier?.UpdateId(viewType switch
            {
                UpgradeableCurrencyInfoViewType.Character => _data.DetailsPanelCharacterUpgradeButtonId(),
                UpgradeableCurrencyInfoViewType.Weapon => _data.DetailsPanelWeaponUpgradeButtonId(),
                _ => _data.CollectionGeneratorUpgradeButtonId(),
            });
    }

    private void CleanupDynamicUpgradeButtonId()
    {
        if (viewType != UpgradeableCurrencyInfoViewType.Undefined)
            upgradeButtonIdentifier?.Cleanup();
    }

    /// <summary>A card needs copies of itself, shown by its portrait, and currencies.</summary>
    private Sprite? GetItemSprite(string id)
    {
        if (_databaseProvider?.CurrentContentAssetDatabase is not { } pictures)
            return null;
        var found = viewType switch
        {
            UpgradeableCurrencyInfoViewType.Character or UpgradeableCurrencyInfoViewType.Generator => pictures.TryGetCharacterPortrait(id, out var portrait) ? portrait : null,
            UpgradeableCurrencyInfoViewType.Weapon => pictures.TryGetWeaponCard(id, out var weapon) ? weapon : null,
            _ => null,
        };
        return found ?? (pictures.TryGetMediumCurrencyIcon(id, out var icon) ? icon : null);
    }

    private Color GetRarityColor(string rarityId, Color defaultColor)
    {
        if (_databaseProvider?.GlobalContentAssetDatabase?.TryGetRarityColor(rarityId, out var color) == true)
            return color;
        Log.Warning($"No color found for: {rarityId}");
        return defaultColor;
    }
}

/// <summary>On a card in a collection there is room for one requirement: the copies.</summary>
public class CardUpgradeInfoView : UpgradeInfoView
{
    [Stored] public Color completeTextColor = Color.White;
    [Stored] public Color inProgressTextColor = Color.White;

    protected override IReadOnlyList<IUpgradeRequirement> GetUpdateRequirements() =>
        base.GetUpdateRequirements() is [var first, ..] ? [first] : [];

    protected override void SetLabelText(Label label, double held, double required)
    {
        label.Color = UpgradeProgress.IsFull(UpgradeProgress.Of(held, required)) ? completeTextColor : inProgressTextColor;
        base.SetLabelText(label, held, required);
    }
}
