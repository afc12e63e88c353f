namespace Vessick.Presentation;

/// <summary>A card with all there is to know about it: what it does, what its next level needs, and the button for that.</summary>
public class UpgradableCurrencyStatView : UpgradableCurrencySubView
{
    /// <summary>Only for those who have the card.</summary>
    [Stored] public SceneObject? statsContainer;
    [Stored] public UpgradableCurrencyView? currencyView;
    [Stored] public UpgradeInfoView? infoView;
    [Stored] public UpgradableCurrencyStatContainer? statContainer;
    [Stored] public BaseButton? viewButton;

    /// <summary>Stands in place of the requirements after the last level.</summary>
    [Stored] public SceneObject? maxLevelNote;

    private IActionService? _actionService;

    public override void Initialize(IUpgradeableCurrency data, IResolver resolver)
    {
        base.Initialize(data, resolver);
        currencyView?.Initialize(data.instanceId, null, null);
        currencyView?.UpdateSourceVisuals();
        infoView?.Initialize(data, resolver);
        statContainer?.Initialize(data, resolver);
    }

    /// <summary>Lets others find the upgrade button before a card is shown.</summary>
    public void ConfigureUpgradeButtonIdentifier() => infoView?.ConfigureUpgradeButtonId();

    /// <summary>Shows what has changed.</summary>
    public override void Refresh()
    {
        if (_data is null)
            return;
        base.Refresh();
        RefreshSubViews();
    }

    protected virtual void RefreshSubViews()
    {
        infoView?.Refresh();
        statContainer?.Refresh();
    }

    protected virtual void ResetSubViews()
    {
        currencyView?.Cleanup();
        infoView?.Cleanup();
    }

    protected override void ResolveDependencies(IResolver resolver)
    {
        Listen(false);
        _actionService = resolver.Resolve<IActionService>();
        Listen(true);
    }

    protected override void SetVisualState()
    {
        if (statsContainer is not null)
            statsContainer.Active = _data is { obtained: true };
        if (infoView is not null)
            infoView.Object.Active = _data is { isMaxLevel: false };
        if (maxLevelNote is not null)
            maxLevelNote.Active = _data is { obtained: true, isMaxLevel: true };
    }

    /// <summary>What lay beneath another panel may be out of date.</summary>
    protected override void Enabled()
    {
        base.Enabled();
        Listen(true);
        Refresh();
    }

    protected override void Disabled() => Listen(false);

    private void Listen(bool listens)
    {
        if (viewButton is not null)
        {
            viewButton.onClickActions -= OnViewButtonClicked;
            viewButton.Interactable = listens && _data is not null;
            if (viewButton.Interactable)
                viewButton.onClickActions += OnViewButtonClicked;
        }
        _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
        _actionService?.Unsubscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded);
        _actionService?.Unsubscribe<ClearContentAction>(OnContentCleared);
        if (!listens)
            return;
        _actionService?.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, 500);
        _actionService?.Subscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded, 500);
        _actionService?.Subscribe<ClearContentAction>(OnContentCleared, 500);
    }

    /// <summary>What a level needs is copies of cards and a currency; the tower's own money is not among it.</summary>
    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        if (action.currency is IUpgradeableCurrency || _data?.Needs(action.currency) == true)
            Refresh();
    }

    private void OnCurrencyUpgraded(UpgradeCurrencyStateAction action) => Refresh();

    private void OnContentCleared(ClearContentAction action) => ResetSubViews();

    private void OnViewButtonClicked() => PanelManager.Instance.TryGetPanel<RewardDetailPanel>()?.ShowAndConfigure(_data);
}

/// <summary>The same for a weapon, with what its Garvan can do.</summary>
public class WeaponUpgradableCurrencyStatView : UpgradableCurrencyStatView
{
    [Stored] public SkillTagRowItem? skillTagView;

    public override void Initialize(IUpgradeableCurrency data, IResolver resolver)
    {
        base.Initialize(data, resolver);
        skillTagView?.Initialize(data, resolver);
    }

    protected override void RefreshSubViews()
    {
        base.RefreshSubViews();
        skillTagView?.Refresh();
    }

    protected override void ResetSubViews()
    {
        base.ResetSubViews();
        skillTagView?.Cleanup();
    }
}
