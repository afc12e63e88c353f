using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>A character that stands in the world outside the rooms, as a picture at its place.</summary>
public abstract class WorldUpgradeableCurrencyView : IdleGameEntityView<IUpgradeableCurrency>, IWorldRepresentation
{
    [Stored] public WorldSprite? upgradeCurrencySprite;

    protected IContentAssetDatabaseProvider? _databaseProvider;
    private UpgradeableCurrencyAnchor? _upgradeableCurrencyAnchor;

    public virtual void Initialize(IUpgradeableCurrency upgradeableCurrency) { }

    public virtual void Deinitialize() { }

    public virtual void SetActive(bool active)
    {
        if (upgradeCurrencySprite is not null)
            upgradeCurrencySprite.Object.Active = active;
    }

    public virtual void SetAnchor(UpgradeableCurrencyAnchor anchor)
    {
        _upgradeableCurrencyAnchor = anchor;
        AttachToAnchor();
        SetSprite();
    }

    public virtual void UpdateView()
    {
        if (_entity is not null)
            SetActive(_entity.obtained);
    }

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _actionService?.Subscribe<CurrencyObtainedAction>(OnCurrencyObtained, 500);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<CurrencyObtainedAction>(OnCurrencyObtained);
        _databaseProvider = null;
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        UpdateView();
        onProgress?.Invoke(1);
        yield break;
    }

    protected override void CleanupEntities() { }

    protected override void CleanupView()
    {
        if (upgradeCurrencySprite is not null)
            upgradeCurrencySprite.Sprite = null;
        _upgradeableCurrencyAnchor = null;
    }

    protected void ResetPosition() => Object.LocalPosition = Vector2.Zero;

    private void AttachToAnchor()
    {
        if (_upgradeableCurrencyAnchor is not null)
            Object.Parent = _upgradeableCurrencyAnchor.Anchor;
        ResetPosition();
        Object.LocalScale = Vector2.One;
    }

    private void SetSprite()
    {
        if (upgradeCurrencySprite is null)
            return;
        if (_databaseProvider?.CurrentContentAssetDatabase?.TryGetCharacterFull(_upgradeableCurrencyAnchor?.UpgradeableCurrencyId ?? "", out var sprite) == true)
            upgradeCurrencySprite.Sprite = sprite;
        upgradeCurrencySprite.SortingOrder = _upgradeableCurrencyAnchor?.SpriteSortingOrder ?? 0;
    }

    /// <summary>A character also changes with its weapon.</summary>
    private void OnCurrencyObtained(CurrencyObtainedAction action)
    {
        var id = action.currency.instanceId;
        if (_entity is not null && (id == _entity.instanceId || (_entityResolver is not null && id == _entity.GetAssociatedWeaponCurrency(_entityResolver)?.instanceId)))
            UpdateView();
    }
}

public class GlobalUpgradeableCurrencyView : WorldUpgradeableCurrencyView;

public class PrizeUpgradeableCurrencyView : WorldUpgradeableCurrencyView;

/// <summary>A hand that waits for its room: always seen in live events, in the main game only while it is looked at.</summary>
public class InactiveWorkerUpgradeableCurrencyView : WorldUpgradeableCurrencyView
{
    private const float timeBeforeBeamOut = 1;

    [Stored] public bool showMainGameCharactersByDefault;
    [Stored] public CombatCharacterBeamInEffect? beamInEffect;

    private bool _isGeneratorBought;
    private bool _isEvent;
    private bool _forceShow;
    private bool _beamOut;
    private IModifierService? _modifierService;
    private ITagService? _tagService;

    public bool ShouldShow => !_isGeneratorBought && _entity is { obtained: true };

    private bool GetOverrideShowState => showMainGameCharactersByDefault || _isEvent || _forceShow;

    private bool ShouldPlayBeamEffect => ShouldShow && GetOverrideShowState && upgradeCurrencySprite is { Object.Active: false } && _beamOut;

    public override void SetAnchor(UpgradeableCurrencyAnchor anchor)
    {
        base.SetAnchor(anchor);
        if (beamInEffect is not null
            && _databaseProvider?.CurrentContentAssetDatabase?.TryGetCharacterData(anchor.UpgradeableCurrencyId, out var data) == true && data is not null)
            beamInEffect.ApplyColorPalette(data.ColorPalette);
    }

    /// <summary>The beam ends with whom it is for: later it would come for nobody.</summary>
    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (active || beamInEffect is null)
            return;
        beamInEffect.StopEffect();
        beamInEffect.Object.Active = false;
    }

    public override void UpdateView()
    {
        if (_entity?.upgradeableCurrencyData is null)
            return;
        if (ShouldPlayBeamEffect)
        {
            beamInEffect?.PlayEffectWithBeamOut(timeBeforeBeamOut);
            _beamOut = false;
        }
        SetActive(ShouldShow && GetOverrideShowState);
    }

    /// <summary>Beams the character in, even where it is not seen otherwise.</summary>
    public void PrepareCharacterForVisualEffects()
    {
        ResetPosition();
        // The last beam has left the picture high above.
        upgradeCurrencySprite?.Object.LocalPosition = Vector2.Zero;
        SetActive(false);
        _forceShow = true;
        _beamOut = true;
        UpdateView();
    }

    /// <summary>Whom a beam is still to fetch leaves with it.</summary>
    public void RefreshViewState()
    {
        _forceShow = false;
        if (beamInEffect is not { Object.Active: true })
            UpdateView();
    }

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _modifierService = resolver.Resolve<IModifierService>();
        _tagService = resolver.Resolve<ITagService>();
    }

    protected override void Deinitialise()
    {
        _modifierService = null;
        _tagService = null;
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        _actionService?.Subscribe<BuyGeneratorStateAction>(OnBuyGenerator, 500);
        _actionService?.Subscribe<CurrencyObtainedAction>(OnWorkerOrWeaponObtained, 500);
        _actionService?.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _isEvent = _databaseProvider?.CurrentContentAssetDatabase?.IsMainGameContent == false;
        _isGeneratorBought = _entityResolver is not null && _entity?.GetGenerator(_entityResolver)?.baseCollectorEntitySavedData.isPurchased == true;
        UpdateView();
        yield return base.InitializeEntities(onProgress);
    }

    protected override void CleanupEntities()
    {
        _actionService?.Unsubscribe<BuyGeneratorStateAction>(OnBuyGenerator);
        _actionService?.Unsubscribe<CurrencyObtainedAction>(OnWorkerOrWeaponObtained);
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
    }

    private void OnBuyGenerator(BuyGeneratorStateAction action)
    {
        if (_entity is null || !action.generatorEntity.IsAssociatedWorker(_entity, _modifierService!, _tagService!))
            return;
        _isGeneratorBought = true;
        UpdateView();
    }

    private void OnWorkerOrWeaponObtained(CurrencyObtainedAction action)
    {
        if (action.currency is IUpgradeableCurrency card && (card.IsGeneratorWorker() || card.IsBattleWeapon()))
            UpdateView();
    }

    private void OnContentInitialized(ContentInitializedAction action) => _isEvent = action.content.IsEvent();
}
