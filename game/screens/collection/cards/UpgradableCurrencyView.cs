using System.Collections;

namespace Vessick.Presentation;

/// <summary>What a card stands for.</summary>
public enum UpgradeableCurrencyInfoViewType
{
    Undefined = 0,
    Character = 1,
    Weapon = 2,
    Generator = 3,
}

/// <summary>
/// The card of one upgradeable currency, in a collection or alone. It follows what the player owns as long as it can be seen,
/// and stands among others in the order in which they deserve attention.
/// </summary>
public abstract class UpgradableCurrencyView : IdleGameEntityView<IUpgradeableCurrency>, IComparable<UpgradableCurrencyView>
{
    [Stored] public Label? title;
    [Stored] public UpgradableCurrencyLevelView? currencyLevelView;
    [Stored] public UpgradeInfoView? upgradeInfoView;

    protected List<CurrencyCardTintable> _tintables = [];
    protected List<CurrencyCardHideable> _hideables = [];
    protected ViewCurrency? _viewCurrency;
    protected ICurrencyProgressService? _currencyProgressService;

    /// <summary>Can be called again for another card, or for the same one, without a clean-up in between.</summary>
    public override void Initialize(string instanceId, Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        base.Initialize(instanceId, onProgress, onComplete);
        _tintables = Object.FindAllBelow<CurrencyCardTintable>(includeInactive: true);
        _hideables = Object.FindAllBelow<CurrencyCardHideable>(includeInactive: true);
        if (_entity is null)
            return;
        _viewCurrency = CreateViewCurrency(_entity);
        InitializeSubViews(_viewCurrency);
        SetContainerVisibility();
        if (title is not null)
            title.Text = _themeLocalizationService?.GetNameFromEntityId(_entity.instanceId) ?? "";
    }

    /// <summary>Whether it stands before (below 0) or after another card: what can be upgraded comes first, then what is owned.</summary>
    public virtual int CompareTo(UpgradableCurrencyView? other)
    {
        if (_entity is not { } own || other?._entity is not { } another)
            return (_entity is not null).CompareTo(other?._entity is not null);
        if (own.CanUpgrade() != another.CanUpgrade())
            return own.CanUpgrade() ? -1 : 1;
        if (own.obtained != another.obtained)
            return own.obtained ? -1 : 1;
        if (own.available != another.available)
            return own.available ? -1 : 1;
        return string.Compare(own.currencyData.id, another.currencyData.id, StringComparison.InvariantCulture);
    }

    public void TrySetCurrencySeen() => _currencyProgressService?.TrySetCurrencySeen(_viewCurrency);

    public void SetTint(Color color) => _tintables.ForEach(part => part.Tint(color));

    public void HideHideables(bool isHidden) => _hideables.ForEach(part => part.Hide(isHidden));

    /// <summary>Puts the pictures on the card; placeholders will do. False while there are no pictures at all.</summary>
    public abstract bool UpdateSourceVisuals();

    public abstract void CleanupSourceVisuals();

    protected abstract ViewCurrency CreateViewCurrency(IUpgradeableCurrency currency);

    protected abstract void InitializeSubViews(ViewCurrency viewCurrency);

    protected abstract void ResetSubViews();

    /// <summary>Shows what has changed; a card that cannot be seen waits until it can.</summary>
    protected abstract void RefreshSubViews();

    protected abstract void SetContainerVisibility();

    protected override void OnInject(IResolver resolver)
    {
        // A card that is injected again must not hear everything twice.
        Unsubscribe();
        base.OnInject(resolver);
        _currencyProgressService = resolver.Resolve<ICurrencyProgressService>();
        _actionService?.Subscribe<CurrencyChangedAction>(OnCurrencyChanged, 500);
        _actionService?.Subscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded, 500);
        _actionService?.Subscribe<ClearContentAction>(OnContentCleared, 500);
    }

    protected override void Deinitialise()
    {
        Unsubscribe();
        _currencyProgressService = null;
        base.Deinitialise();
    }

    protected override void Enabled() => RefreshSubViews();

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override void CleanupView() => _viewCurrency = null;

    protected override void CleanupEntities() { }

    /// <summary>Whether the card may look different when the player has more or less of a currency.</summary>
    protected virtual bool Shows(ICurrency currency) => currency is IUpgradeableCurrency || _entity?.Needs(currency) == true;

    /// <summary>Shows a picture that was looked up. A card whose picture is missing shows that, rather than to be missing itself.</summary>
    protected static void SetSprite(Image? image, bool wasFound, Sprite? sprite, string id)
    {
        if (image is not null)
            image.Sprite = wasFound ? sprite : sprite ?? Engine.Assets.Picture("cards/" + id);
    }

    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        // The tower earns all the time, and there are many cards.
        if (Object.ActiveInHierarchy && Shows(action.currency))
            RefreshSubViews();
    }

    private void OnCurrencyUpgraded(UpgradeCurrencyStateAction action) => RefreshSubViews();

    /// <summary>The card goes with its tower; a dialog that shows it may still be closing.</summary>
    private void OnContentCleared(ClearContentAction action)
    {
        _viewCurrency = null;
        _entity = null;
        ResetSubViews();
    }

    private void Unsubscribe()
    {
        _actionService?.Unsubscribe<CurrencyChangedAction>(OnCurrencyChanged);
        _actionService?.Unsubscribe<UpgradeCurrencyStateAction>(OnCurrencyUpgraded);
        _actionService?.Unsubscribe<ClearContentAction>(OnContentCleared);
    }
}
