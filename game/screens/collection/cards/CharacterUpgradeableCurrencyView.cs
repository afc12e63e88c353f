using System.Collections;
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>The card of a Garvan or another character. A tap on it opens what there is to know about its owner.</summary>
public class CharacterUpgradeableCurrencyView : UpgradableCurrencyView
{
    private const string CardUpgradeAnimationTriggerKey = "isUpgraded";
    private const string CardUpgradeIdleStateId = "UI_Card_Idle";

    /// <summary>Longer than any card celebrates.</summary>
    private const double LongestUpgradeSeconds = 3;

    /// <summary>Otherwise the card looks as if the player had it: a prize, an offer.</summary>
    [Stored] public bool canBeDisplayedUnobtained = true;

    /// <summary>Frame and light.</summary>
    [Stored] public CardFrame? face;
    [Stored] public StateAnimator? animator;
    [Stored] public BaseButton? cardButton;
    [Stored] public ButtonIdentifier? cardButtonIdentifier;
    [Stored] public UpgradeableCurrencyInfoViewType viewType = UpgradeableCurrencyInfoViewType.Character;
    [Stored] public UpgradableCurrencyBreadcrumbView? breadcrumbView;
    [Stored] public UpgradableCurrencyLockedView? lockedView;
    [Stored] public UpgradableCurrencyBannerView? bannerView;
    [Stored] public SceneObject? breadcrumbContainer;
    [Stored] public SceneObject? lockedOutline;

    /// <summary>Takes the colour of the rarity.</summary>
    [Stored] public Image? background;
    [Stored] public Color lockedTint = Palette.Night.Base;
    [Stored] public Image? portraitImage;

    /// <summary>What the character makes better.</summary>
    [Stored] public Image? iconImage;
    [Stored] public SceneObject? iconContainer;
    [Stored] public Label? rarityText;

    /// <summary>Off where the card has that colour already.</summary>
    [Stored] public bool colorsRarityText = true;

    /// <summary>A word about the character, on cards with room for it.</summary>
    [Stored] public Label? description;

    /// <summary>Flashes up in the colour of the rarity when the card rises.</summary>
    [Stored] public Image? upgradeLight;
    [Stored, AudioGroup] public string upgradeSound = "Room_Upgrade";

    private UpgradableCurrencyInfoPanel? _infoPanel;

    /// <summary>The details, which must not be closed while the card celebrates.</summary>
    public UpgradableCurrencyInfoPanel? UpgradableCurrencyInfoPanel =>
        _infoPanel ??= PanelManager.Exists ? PanelManager.Instance.TryGetPanel<UpgradableCurrencyInfoPanel>() : null;

    /// <summary>On a prize: the player had none of it before. A card in a collection is new until it was looked at.</summary>
    public bool IsFirst { get; set; }

    private bool IsShownLocked => canBeDisplayedUnobtained && _viewCurrency is { obtained: false };

    public virtual void OnCardClicked() => TryDispatchUpgrade(_entity);

    /// <summary>The card celebrates its new level. Whoever waits for the end is told, even if the card is gone before.</summary>
    public void PlayUpgradeEffects(Action? onComplete)
    {
        if (Object.ActiveInHierarchy)
        {
            StartRoutine(Celebrate(onComplete));
            return;
        }
        ShowCloseButton(true);
        onComplete?.Invoke();
    }

    /// <summary>On a prize or an offer the mark does not wait until the card has been looked at, but for the banner's place.</summary>
    public void RefreshBreadcrumbActiveState()
    {
        if (breadcrumbContainer is not null)
            breadcrumbContainer.Active = bannerView is not { Object.Active: true } && _viewCurrency?.MeetsBreadcrumbUpgradeRequirements() == true;
        breadcrumbView?.SetState(BreadcrumbState.Upgrade);
        breadcrumbView?.Refresh();
    }

    public override bool UpdateSourceVisuals()
    {
        var provider = _resolver?.Resolve<IContentAssetDatabaseProvider>();
        if (_entity is null || provider is not { CurrentContentAssetDatabase: { } pictures, GlobalContentAssetDatabase: { } shared })
            return false;
        SetPortraitSprite(pictures, _entity);
        SetIconSprite(pictures, _entity);
        SetRarity(shared, _entity);
        if (description is not null)
            description.Text = pictures.DescribeCard(_entity.instanceId);
        return true;
    }

    public override void CleanupSourceVisuals()
    {
        if (portraitImage is not null)
            portraitImage.Sprite = null;
        if (iconImage is not null)
            iconImage.Sprite = null;
    }

    protected virtual void SetPortraitSprite(IContentAssetDatabase pictures, IUpgradeableCurrency currency) =>
        SetSprite(portraitImage, pictures.TryGetCharacterPortrait(currency.instanceId, out var portrait), portrait, currency.instanceId);

    protected virtual void SetIconSprite(IContentAssetDatabase pictures, IUpgradeableCurrency currency)
    {
        if (iconImage is null)
            return;
        var help = currency.IsGenerator ? null : currency.upgradeableCurrencyData.modifierDatas.FirstOrDefault();
        (iconContainer ?? iconImage.Object).Active = help is not null;
        if (help is { affectAll: true })
            SetSprite(iconImage, pictures.TryGetModifierIcon(help.modifierGroupId, out var icon), icon, help.modifierGroupId);
        else if (help is not null)
            SetSprite(iconImage, pictures.TryGetGeneratorIcon(help.modifiableId, out var icon), icon, help.modifiableId);
    }

    protected override ViewCurrency CreateViewCurrency(IUpgradeableCurrency currency) => new CharacterViewCurrency(currency, _resolver!);

    protected override void InitializeSubViews(ViewCurrency viewCurrency)
    {
        currencyLevelView?.Initialize(viewCurrency, _resolver!);
        breadcrumbView?.Initialize(viewCurrency, _resolver!);
        upgradeInfoView?.Initialize(viewCurrency, _resolver!);
        bannerView?.Configure("UIStatic/New/Upper");
        if (canBeDisplayedUnobtained)
            lockedView?.Initialize(viewCurrency, _resolver!);
    }

    protected override void ResetSubViews()
    {
        currencyLevelView?.Cleanup();
        breadcrumbView?.Cleanup();
        upgradeInfoView?.Cleanup();
        lockedView?.Cleanup();
    }

    protected override void RefreshSubViews()
    {
        if (_viewCurrency is null || !Object.ActiveInHierarchy)
            return;
        currencyLevelView?.Refresh();
        upgradeInfoView?.Refresh();
        if (canBeDisplayedUnobtained)
            lockedView?.Refresh();
        SetContainerVisibility();
    }

    protected override void SetContainerVisibility()
    {
        if (_viewCurrency is null)
            return;
        HandleShowingObtainedStatus();
        var hasSeen = _currencyProgressService?.HasSeenCurrency(_viewCurrency) == true;
        CheckBannerView(hasSeen);
        if (!canBeDisplayedUnobtained)
            RefreshBreadcrumbActiveState();
        else if (hasSeen)
            SetBreadcrumbState(_viewCurrency);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        ListenToButton(true);
        // A card that is only shown leaves the id to the one in the collection, which a lesson may point at.
        if (HasIdentifiedButton && _entity is not null && cardButton is { ControlInteractable: true })
            cardButtonIdentifier?.UpdateId(viewType == UpgradeableCurrencyInfoViewType.Weapon
                ? _entity.CollectionWeaponItemButtonId()
                : _entity.CollectionCharacterItemButtonId());
        return base.InitializeView(onProgress);
    }

    protected override void CleanupView()
    {
        ListenToButton(false);
        base.CleanupView();
    }

    protected override void CleanupEntities()
    {
        if (HasIdentifiedButton)
            cardButtonIdentifier?.Cleanup();
        base.CleanupEntities();
    }

    /// <summary>Asks for the details of a card, which need not be this one. What the player does not own keeps its secrets.</summary>
    protected void TryDispatchUpgrade(IUpgradeableCurrency? target)
    {
        if (_viewCurrency is not { obtained: true } || target is null || _actionService is null)
            return;
        TrySetCurrencySeen();
        RefreshSubViews();
        var details = _actionService.Get<UpgradeableCurrencyDetailsAction>();
        details.Initialize(target);
        _actionService.Dispatch(details);
    }

    private bool HasIdentifiedButton => viewType is UpgradeableCurrencyInfoViewType.Character or UpgradeableCurrencyInfoViewType.Weapon;

    private void ListenToButton(bool listens)
    {
        if (cardButton is null)
            return;
        // The card may be shown anew without a clean-up: one tap must not count twice.
        cardButton.onClickActions -= OnCardClicked;
        if (listens)
            cardButton.onClickActions += OnCardClicked;
    }

    private void HandleShowingObtainedStatus()
    {
        var isLocked = IsShownLocked;
        if (face is not null)
            face.IsLocked = isLocked;
        if (lockedView is not null)
            lockedView.Object.Active = isLocked;
        if (lockedOutline is not null)
            lockedOutline.Active = isLocked;
        SetTint(isLocked ? Palette.Ink : Color.White);
        HideHideables(isLocked);
    }

    private void SetBreadcrumbState(ViewCurrency currency)
    {
        if (breadcrumbContainer is not null)
            breadcrumbContainer.Active = currency.MeetsBreadcrumbRequirements();
        breadcrumbView?.SetState(BreadcrumbState.Upgrade);
        breadcrumbView?.Refresh();
    }

    private void CheckBannerView(bool hasSeen)
    {
        if (bannerView is not null)
            bannerView.Object.Active = canBeDisplayedUnobtained ? !hasSeen && _viewCurrency is { obtained: true } : IsFirst;
    }

    private void SetRarity(IGlobalAssetDatabase shared, IUpgradeableCurrency currency)
    {
        var rarityId = currency.currencyData.rarityId;
        shared.TryGetUpgradeableCurrencyRarityColor(currency, out var color);
        if (face is not null)
            face.Rarity = rarityId;
        if (rarityText is not null)
        {
            rarityText.Text = currency.IsGenerator
                ? QvTranslation.Get("UIStatic/Monster/Upper")
                : _themeLocalizationService!.GetNameFromEntityId(rarityId);
            if (colorsRarityText)
                rarityText.Color = color;
        }
        if (upgradeLight is not null)
            upgradeLight.Color = CardFrame.HueOf(rarityId).Light;
        if (background is not null)
            background.Color = IsShownLocked ? lockedTint : color;
    }

    private IEnumerator Celebrate(Action? onComplete)
    {
        ShowCloseButton(false);
        try
        {
            AudioManager.PlayOneShot(upgradeSound);
            animator?.SetTrigger(CardUpgradeAnimationTriggerKey);
            var end = GameTime.RealSeconds + LongestUpgradeSeconds;
            do
                yield return Wait.EndOfFrame;
            while (animator is not null && animator.StateName != CardUpgradeIdleStateId && GameTime.RealSeconds < end);
        }
        finally
        {
            ShowCloseButton(true);
            onComplete?.Invoke();
        }
    }

    private void ShowCloseButton(bool isShown)
    {
        if (UpgradableCurrencyInfoPanel?.CloseButton is { } closeButton)
            closeButton.Object.Active = isShown;
    }
}

/// <summary>The card of a weapon. It shows whose it is, and opens the details of that Garvan.</summary>
public class WeaponUpgradableCurrencyView : CharacterUpgradeableCurrencyView
{
    public override void OnCardClicked()
    {
        if (_entity?.upgradeableCurrencyData is IWeaponUpgradeableCurrencyData weapon)
            TryDispatchUpgrade(_entityResolver?.Resolve<IUpgradeableCurrency>(weapon.garvanUpgradeableCurrencyId));
    }

    protected override void SetPortraitSprite(IContentAssetDatabase pictures, IUpgradeableCurrency currency)
    {
        var weapon = WeaponOf(currency);
        SetSprite(portraitImage, pictures.TryGetWeaponCard(weapon.id, out var picture), picture, weapon.id);
    }

    protected override void SetIconSprite(IContentAssetDatabase pictures, IUpgradeableCurrency currency)
    {
        var owner = WeaponOf(currency).garvanUpgradeableCurrencyId;
        SetSprite(iconImage, pictures.TryGetCharacterHead(owner, out var head), head, owner);
    }

    private static IWeaponUpgradeableCurrencyData WeaponOf(IUpgradeableCurrency currency) =>
        currency.upgradeableCurrencyData as IWeaponUpgradeableCurrencyData
        ?? throw new TypeAccessException($"upgradeableCurrencyData is not castable to type {nameof(IWeaponUpgradeableCurrencyData)}.");
}
