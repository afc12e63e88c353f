using System.Collections;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Shows one character or another thing in the world.</summary>
public interface IWorldRepresentation
{
    void Initialize(IUpgradeableCurrency upgradeableCurrency);
    void Deinitialize();
    void SetActive(bool active);
    void SetAnchor(UpgradeableCurrencyAnchor anchor);
}

/// <summary>A part of the world in which characters stand.</summary>
public interface IWorldAreaGroup
{
    IWorldAnchorContainer? AnchorContainer { get; }
    void InitializeRepresentation(IUpgradeableCurrency[] upgradeableCurrencies);
    void CleanupRepresentation();
    bool TryGetCharacterPosition(string upgradeableCurrencyId, out Vector2 position);
}

/// <summary>Characters outside the rooms, each at its own place.</summary>
public abstract class WorldAreaGroup<TView> : IdleGameEntityGroup<IUpgradeableCurrency, TView>, IWorldAreaGroup
    where TView : IdleGameEntityView<IUpgradeableCurrency>, IWorldRepresentation
{
    private IModifierService? _modifierService;
    private IActionService? _actionService;
    private ICurrencyService? _currencyService;

    public abstract IWorldAnchorContainer? AnchorContainer { get; }

    public virtual void InitializeRepresentation(IUpgradeableCurrency[] upgradeableCurrencies) { }

    public virtual void CleanupRepresentation() { }

    public virtual bool TryGetCharacterPosition(string upgradeableCurrencyId, out Vector2 position)
    {
        position = Vector2.Zero;
        return Holds(upgradeableCurrencyId) && AnchorContainer is WorldAnchorContainer container && container.TryGetCharacterPosition(upgradeableCurrencyId, out position);
    }

    public override IEnumerator CreateEntityViews(IUpgradeableCurrency[] entities, Action<float>? onProgress)
    {
        yield return base.CreateEntityViews(entities, onProgress);
        SetEntityAnchors();
        Object.Active = true;
    }

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _modifierService = resolver.Resolve<IModifierService>();
        _actionService = resolver.Resolve<IActionService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _actionService.Subscribe<UpgradeableCurrencyUpgradeEffectStartAction>(OnUpgradeableCurrencyUpgradeEffectStart, 500);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<UpgradeableCurrencyUpgradeEffectStartAction>(OnUpgradeableCurrencyUpgradeEffectStart);
        _actionService = null;
        _modifierService = null;
        _currencyService = null;
        base.Deinitialise();
    }

    /// <summary>Whether the effect may play here at all; a character that this area does not know gets none either.</summary>
    protected virtual bool PlayUpgradedEffect(string upgradeableCurrencyId, int level, IModifier modifier, Action? onComplete)
    {
        if (Holds(upgradeableCurrencyId))
            AnchorContainer?.PlayUpgradedEffect(upgradeableCurrencyId, level, modifier, onComplete);
        return true;
    }

    protected virtual void CompleteUpgradeEffects(string upgradeableCurrencyId) => _actionService?.TellUpgradeShown(upgradeableCurrencyId);

    /// <summary>Every area is asked for every card; only one of its own that has no place is worth a warning.</summary>
    private bool Holds(string upgradeableCurrencyId) => Array.Exists(entityViews, view => view.Entity?.instanceId == upgradeableCurrencyId);

    private void SetEntityAnchors()
    {
        foreach (var view in entityViews)
            if (view.Entity is { } character && AnchorContainer?.GetUpgradeableCurrencyAnchor(character.instanceId) is { } anchor)
                view.SetAnchor(anchor);
    }

    private void OnUpgradeableCurrencyUpgradeEffectStart(UpgradeableCurrencyUpgradeEffectStartAction action)
    {
        var id = action.UpgradeableCurrencyId ?? "";
        var level = GetCharacterLevel(id);
        if (_modifierService?.GetModifier<IModifier>(id) is { } modifier)
            PlayUpgradedEffect(id, level, modifier, () => CompleteUpgradeEffects(id));
    }

    /// <summary>As the player reads it.</summary>
    private int GetCharacterLevel(string upgradeableCurrencyId) => GetUpgradeableCurrencyLevel(upgradeableCurrencyId) + 1;

    private int GetUpgradeableCurrencyLevel(string upgradeableCurrencyId)
    {
        if (_currencyService?.GetCurrency(upgradeableCurrencyId) is IUpgradeableCurrency character)
            return character.level;
        Log.Error($"Cannot find character with ID {upgradeableCurrencyId}!");
        return -1;
    }
}

/// <summary>Those who help every room.</summary>
public class GlobalAreaGroup : WorldAreaGroup<GlobalUpgradeableCurrencyView>
{
    [Stored] public GlobalAnchorContainer? globalAnchorContainer;

    public override IWorldAnchorContainer? AnchorContainer => globalAnchorContainer;
}

/// <summary>What was won in live events.</summary>
public class PrizeAreaGroup : WorldAreaGroup<PrizeUpgradeableCurrencyView>
{
    [Stored] public PrizeAreaAnchorContainer? prizeAnchorContainer;

    public override IWorldAnchorContainer? AnchorContainer => prizeAnchorContainer;
}

/// <summary>Hands whose room is not bought yet.</summary>
public class InactiveWorkerAreaGroup : WorldAreaGroup<InactiveWorkerUpgradeableCurrencyView>
{
    [Stored] public InactiveWorkerAnchorContainer? inactiveWorkerAnchorContainer;

    public override IWorldAnchorContainer? AnchorContainer => inactiveWorkerAnchorContainer;

    /// <summary>Has the character beam in at its place, to be looked at.</summary>
    public void PrepareCharacterForVisualEffects(string upgradeableCurrencyId) => GetCharacterView(upgradeableCurrencyId)?.PrepareCharacterForVisualEffects();

    /// <summary>Shows the character again only if it is there anyway.</summary>
    public void RefreshCharacterView(string upgradeableCurrencyId) => GetCharacterView(upgradeableCurrencyId)?.RefreshViewState();

    public bool IsCharacterViewActive(string upgradeableCurrencyId) => GetCharacterView(upgradeableCurrencyId) is { ShouldShow: true };

    protected override bool PlayUpgradedEffect(string upgradeableCurrencyId, int level, IModifier modifier, Action? onComplete) =>
        IsCharacterViewActive(upgradeableCurrencyId) && base.PlayUpgradedEffect(upgradeableCurrencyId, level, modifier, onComplete);

    protected override void CompleteUpgradeEffects(string upgradeableCurrencyId)
    {
        RefreshCharacterView(upgradeableCurrencyId);
        base.CompleteUpgradeEffects(upgradeableCurrencyId);
    }

    private InactiveWorkerUpgradeableCurrencyView? GetCharacterView(string upgradeableCurrencyId) =>
        Array.Find(entityViews, view => view.Entity?.instanceId == upgradeableCurrencyId);
}
