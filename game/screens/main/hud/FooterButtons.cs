namespace Vessick.Presentation;

/// <summary>
/// A button at the bottom that opens a collection or the store. It only reports that it was pressed; flows open the screen.
/// It looks selected until that screen hides, and carries a mark while something there can be upgraded.
/// </summary>
public abstract class FooterButton : FooterTab, IInjectable
{
    private const string Selected = "Selected";

    [Stored] public Badge? notificationIcon;

    /// <summary>Currencies whose changes may change the mark.</summary>
    [Stored] public string[] upgradeableCurrencyTags = [];
    [Stored] public ButtonIdentifier? buttonIdentifier;

    private IStartup? _startup;
    private ITagService? _tagService;
    private IActionService? _actionService;

    public bool IsSelected
    {
        get => buttonAnimator?.GetBool(Selected) == true;
        private set => buttonAnimator?.SetBoolAndEnable(Selected, value);
    }

    /// <summary>Whether the mark may be shown.</summary>
    protected abstract bool CanUpgrade { get; }

    public virtual void Inject(IResolver resolver)
    {
        _startup = resolver.Resolve<IStartup>();
        _tagService = resolver.Resolve<ITagService>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
        _actionService.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, 500);
        _actionService.Subscribe<UpgradeCurrencyStateAction>(OnUpgradeCurrency, 500);
        OnInteractableChanged += OnInteractableStateChanged;
    }

    protected override void Created()
    {
        base.Created();
        onClickActions += OnClick;
        PanelManager.onPanelHidden += OnPanelHidden;
    }

    protected override void Destroyed()
    {
        PanelManager.onPanelHidden -= OnPanelHidden;
        OnInteractableChanged -= OnInteractableStateChanged;
        onClickActions -= OnClick;
        if (_actionService is not null)
        {
            _actionService.Unsubscribe<UpgradeCurrencyStateAction>(OnUpgradeCurrency);
            _actionService.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
            _actionService.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        }
        _actionService = null;
        _tagService = null;
        _startup = null;
        base.Destroyed();
    }

    /// <summary>Whether the panel is the screen that this button opens.</summary>
    public abstract bool Opens(IPanel panel);

    protected virtual void OnClick()
    {
        if (Input.IsDoubleClick)
            return;
        IsSelected = !IsSelected;
        _actionService?.ReportClick(buttonIdentifier);
    }

    protected void SetNotificationDisplay() => notificationIcon?.ShowAlert(Interactable && CanUpgrade);

    private void OnPanelHidden(IPanel panel)
    {
        if (Opens(panel))
            IsSelected = false;
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => SetNotificationDisplay();

    private void OnCurrencyChanged(CurrencyChangedAction action) => RefreshFor(action.currency);

    private void OnUpgradeCurrency(UpgradeCurrencyStateAction action) => RefreshFor(action.upgradeableCurrency);

    private void OnInteractableStateChanged(bool interactable) => SetNotificationDisplay();

    private void RefreshFor(ITaggedEntity? changed)
    {
        if (changed is not null && _tagService?.ContainsAnyTags(changed.tagDatas, upgradeableCurrencyTags) == true)
            SetNotificationDisplay();
    }
}

public class CharacterButton : FooterButton
{
    protected override bool CanUpgrade => PanelManager.Instance?.TryGetPanel<CharacterUpgradableCurrencyPanel>()?.UpgradesAvailable == true;

    public override bool Opens(IPanel panel) => panel is CharacterUpgradableCurrencyPanel and not WeaponUpgradableCurrencyPanel;
}

/// <summary>The middle tab opens the rooms. Under another tab's screen it is the way back to the tower.</summary>
public class GeneratorButton : FooterButton
{
    /// <summary>Whether a press closes what the other tabs have opened.</summary>
    public bool LeadsBack
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SetNotificationDisplay();
        }
    }

    protected override bool CanUpgrade =>
        !LeadsBack && PanelManager.Instance?.TryGetPanel<GeneratorUpgradableCurrencyPanel>()?.UpgradesAvailable == true;

    public override bool Opens(IPanel panel) => panel is GeneratorUpgradableCurrencyPanel;

    protected override void OnClick()
    {
        if (LeadsBack)
            Object.FindAbove<HudPanel>()?.CloseHUDNavigationPanels();
        else
            base.OnClick();
    }
}

public class ShopButton : FooterButton
{
    protected override bool CanUpgrade => false;

    public override bool Opens(IPanel panel) => panel is StorePanel;
}
