using Plovent.Tools.Common;
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>
/// Shows what the next level of a card brings and costs, upgrades it when the player agrees, and lets the card celebrate. The card of a room
/// that is ours is gone at once: the room itself celebrates.
/// </summary>
public class UpgradeConfirmationPanel : IdleGamePanel
{
    /// <summary>Marks the requirement that is the price; the other one is copies of the card.</summary>
    [Stored] public string softCurrencyTag = "shrd_tag_currency_soft";
    [Stored] public ButtonIdentifier? confirmButtonIdentifier;
    [Stored] public Template? characterViewTemplate;
    [Stored] public SceneObject? characterViewParent;
    [Stored] public UpgradableCurrencyStatContainer? statContainer;

    /// <summary>A word about the character.</summary>
    [Stored] public Label? description;

    /// <summary>What a level costs, and how long it lasts.</summary>
    [Stored] public Label? levelsText;
    [Stored] public BaseButton baseButton = null!;

    /// <summary>The price, and the picture of its currency.</summary>
    [Stored] public Label? confirmButtonLabel;
    [Stored] public Image? confirmButtonIconLeft;
    [Stored] public PurseView? purse;

    private ICurrencyService? _currencyService;
    private IContentAssetDatabaseProvider? _contentAssetDatabaseProvider;
    private IResolver? _resolver;
    private ITagService? _tagService;
    private IActionService? _actionService;
    private CharacterUpgradeableCurrencyView? characterView;
    private IUpgradeableCurrency? _upgradebleCurrency;

    public override void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _currencyService = resolver.Resolve<ICurrencyService>();
        _contentAssetDatabaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _tagService = resolver.Resolve<ITagService>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<UpgradeCurrencyPreConfirmationAction>(OnUpgradeCurrencyPreConfirmationAction, 500);
    }

    public override void Eject()
    {
        _actionService?.Unsubscribe<UpgradeCurrencyPreConfirmationAction>(OnUpgradeCurrencyPreConfirmationAction);
        (_resolver, _currencyService, _contentAssetDatabaseProvider, _tagService, _actionService) = (null, null, null, null, null);
    }

    public override void InitializeIdleGameReferences() { }

    public override void CleanupIdleGameReferences() => _upgradebleCurrency = null;

    public void ShowAndSetData(IUpgradeableCurrency card)
    {
        FinishClosing();
        characterView ??= CreateCharacterView();
        _upgradebleCurrency = card;
        InitializeIdleGameReferences();
        SetPurchasePrice(card);
        Show(PanelBackButtonAction.Close);
        // Who wants to improve it has looked at it.
        _resolver!.Resolve<ICurrencyProgressService>().TrySetCurrencySeen(card);
        characterView.Initialize(card.instanceId, null, null);
        characterView.UpdateSourceVisuals();
        statContainer?.Initialize(card, _resolver!);
        var texts = _resolver!.Resolve<IThemeLocalizationService>();
        levelsText?.Text = texts.Explain("UIStatic/UpgradeConfirmationPanel/Levels");
        if (description is not null)
            description.Text = card.IsGenerator
                ? texts.Explain("UIStatic/UpgradeConfirmationPanel/Room")
                : _contentAssetDatabaseProvider?.CurrentContentAssetDatabase?.DescribeCard(card.instanceId) ?? "";
        baseButton.Interactable = true;
    }

    /// <summary>The card leaps, and its values roll to what they are now.</summary>
    public void PlayUpgradeEffects(Action? onComplete)
    {
        if (!Object.ActiveInHierarchy || characterView is null)
        {
            onComplete?.Invoke();
            return;
        }
        characterView.PlayUpgradeEffects(null);
        if (statContainer is null)
            onComplete?.Invoke();
        else
            statContainer.PlayUpgradeEffects(onComplete);
    }

    protected override void Initialise()
    {
        base.Initialise();
        baseButton.onClickActions += OnConfirmButtonPressed;
    }

    protected override void Deinitialise()
    {
        baseButton.onClickActions -= OnConfirmButtonPressed;
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        base.OnShow();
        confirmButtonIdentifier?.Configure();
    }

    protected override void OnHide()
    {
        // Other panels have a button of this name, too.
        confirmButtonIdentifier?.Cleanup();
        base.OnHide();
    }

    protected virtual void OnUpgradeCurrencyPreConfirmationAction(UpgradeCurrencyPreConfirmationAction action)
    {
        if (action.UpgradeableCurrency is { } card and not WeaponUpgradeableCurrency)
            ShowAndSetData(card);
    }

    private CharacterUpgradeableCurrencyView CreateCharacterView()
    {
        var view = characterViewTemplate!.Instantiate<CharacterUpgradeableCurrencyView>(characterViewParent)!;
        view.Object.GetOrAdd<Box>().Fill();
        // Here the card is what is looked at, not what is tapped.
        view.cardButton!.ControlInteractable = false;
        view.Object.InjectRecursive(_resolver!);
        return view;
    }

    private void SetPurchasePrice(IUpgradeableCurrency card)
    {
        foreach (var requirement in card.upgradeableCurrencyData.GetUpgradeDataForLevel(card.level)?.upgradeRequirements ?? [])
        {
            if (_currencyService!.GetCurrency(requirement.requirementId) is not { } currency || !_tagService!.ContainsTag(currency.tagDatas, softCurrencyTag))
                continue;
            if (confirmButtonLabel is not null)
                confirmButtonLabel.Text = NumberFormatter.FormatDouble(requirement.requiredAmount);
            if (confirmButtonIconLeft is not null
                && _contentAssetDatabaseProvider?.CurrentContentAssetDatabase?.TryGetMediumOutlineCurrencyIcon(currency.instanceId, out var icon) == true)
                confirmButtonIconLeft.Sprite = icon;
        }
        purse?.ShowFor(card);
    }

    private void OnConfirmButtonPressed()
    {
        if (_upgradebleCurrency is not { } card)
            return;
        baseButton.Interactable = false;
        var rises = card.CanUpgrade();
        card.Upgrade();
        var click = _actionService!.Get<UpgradePersistentButtonClickedAction>();
        click.Initialize(card, confirmButtonIdentifier?.Id, "");
        _actionService.Dispatch(click);
        if (!rises || _resolver!.Resolve<IEntityResolver>().GetGeneratorOfCard(card.instanceId)?.IsBought() == true)
            Hide();
        else
            PlayUpgradeEffects(Hide);
    }
}

/// <summary>The same for weapons: it also shows what their Garvan can do, and what the new level unlocks.</summary>
public class WeaponUpgradeConfirmationPanel : UpgradeConfirmationPanel
{
    protected override void OnUpgradeCurrencyPreConfirmationAction(UpgradeCurrencyPreConfirmationAction action)
    {
        if (action.UpgradeableCurrency is { } card && card.IsBattleWeapon())
            ShowAndSetData(card);
    }
}
