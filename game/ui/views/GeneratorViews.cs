/*
 * Loads and refreshes views of entities that modifiers act on, specialised from modifiable to
 * collector to generator, and separately views of the modifiers themselves. InitializeEntities
 * fills the entity-side fields, and InitializeView then collects the ids of the cards a purchase
 * requires. A generator view also subscribes to actions while loading; its handlers turn each
 * action into UpdateView, UpdatePayoutText or UpdateButtons, and subclasses draw through the
 * abstract Update methods. CleanupEntities must run while _entity is still set, because four of
 * the subscriptions are removed by that key.
 */
using System.Collections;
using Plovent.Tools.Common;

namespace Marrowby.UI;

/// <summary>A view of something that modifiers act on.</summary>
public abstract class IdleGameModifiableEntityView<TModifiable> : IdleGameEntityView<TModifiable> where TModifiable : class, IEntity, IModifiable
{
    protected IModifierService? _modifierService;
    /// <summary>
    /// Null before a load, after clean-up, and after a load that had an entity but no modifier
    /// service. A load without an entity leaves an empty array instead.
    /// </summary>
    protected IModifier[]? _modifiers;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _modifierService = resolver.Resolve<IModifierService>();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        _modifiers = _entity is null ? [] : _modifierService?.GetModifiersAffectingModifiable(_entity);
        onProgress?.Invoke(1);
        yield break;
    }

    protected override void CleanupEntities() => _modifiers = null;
}

/// <summary>A view of a collector or generator.</summary>
public abstract class IdleGameBaseCollectorView<TBaseCollectorEntity> : IdleGameModifiableEntityView<TBaseCollectorEntity>
    where TBaseCollectorEntity : class, IBaseCollectorEntity, IModifiable
{
    /// <summary>The cards that must be obtained before it can be bought.</summary>
    protected string[] _buyRequirementIds = [];

    /// <summary>
    /// Scales the base's progress into the first half of the range: its final 1 is passed on as
    /// 0.5.
    /// </summary>
    protected override IEnumerator InitializeEntities(Action<float>? onProgress) => base.InitializeEntities(progress => onProgress?.Invoke(progress * 0.5f));

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        // Array.ConvertAll throws on a null array, so a missing entity or missing requirements
        // must become an empty one. UpdateCurrencyChanged then reacts to the buy currency alone.
        var requirements = _entity?.baseCollectorBalanceData.upgradeableCurrencyBuyRequirements ?? [];
        _buyRequirementIds = Array.ConvertAll(requirements, static requirement => requirement.upgradeableCurrencyId);
        onProgress?.Invoke(1);
        yield break;
    }
}

/// <summary>A view of a generator that follows its state, payout, speed and price.</summary>
public abstract class IdleGameGeneratorView<TEntity> : IdleGameBaseCollectorView<TEntity> where TEntity : class, IGeneratorEntity
{
    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield return base.InitializeEntities(progress => onProgress?.Invoke(progress * 0.5f));
        // Without a service or an entity the view simply gets no live updates; the load itself
        // goes on.
        if (_actionService is null || _entity is null)
            yield break;
        // These two subscriptions name no entity, so UpdateCurrencyChanged has to filter by
        // currency id. The four after them are tied to this view's entity.
        _actionService.Subscribe<CurrencyAction>(OnCurrencyAction, 500);
        _actionService.Subscribe<UpgradeCurrencyStateAction>(OnUpgradeCurrency, 500);
        _actionService.Subscribe<BaseCollectorInitializedAction>(OnInitialized, _entity, 500);
        _actionService.Subscribe<BaseCollectorStateChangedAction>(OnStateChanged, _entity, 500);
        _actionService.Subscribe<BaseCollectorPayoutChangedAction>(OnPayoutChanged, _entity, 500);
        _actionService.Subscribe<BaseCollectorSpeedChangedAction>(OnSpeedChanged, _entity, 500);
    }

    protected override void CleanupEntities()
    {
        // Every Subscribe in InitializeEntities needs its counterpart here, with the same handler
        // and the same key. A cancelled load can lead here before any subscription was made.
        if (_entity is not null)
        {
            _actionService?.Unsubscribe<BaseCollectorInitializedAction>(OnInitialized, _entity);
            _actionService?.Unsubscribe<BaseCollectorStateChangedAction>(OnStateChanged, _entity);
            _actionService?.Unsubscribe<BaseCollectorPayoutChangedAction>(OnPayoutChanged, _entity);
            _actionService?.Unsubscribe<BaseCollectorSpeedChangedAction>(OnSpeedChanged, _entity);
        }
        _actionService?.Unsubscribe<CurrencyAction>(OnCurrencyAction);
        _actionService?.Unsubscribe<UpgradeCurrencyStateAction>(OnUpgradeCurrency);
        base.CleanupEntities();
    }

    protected virtual void OnCurrencyAction(CurrencyAction action) => UpdateCurrencyChanged(action.currency.currencyData.id);

    protected virtual void OnUpgradeCurrency(UpgradeCurrencyStateAction action) => UpdateCurrencyChanged(action.upgradeableCurrency.currencyData.id);

    /// <summary>Only the currency that it is bought with, and the cards that it asks for, change what its buttons offer.</summary>
    protected virtual void UpdateCurrencyChanged(string currencyId)
    {
        // With a buy currency "a" and requirements "b" and "c", a change of "c" is found at index
        // 1 and redraws the buttons, while "d" gives -1 and is ignored.
        if (_entity?.baseCollectorBalanceData.buyCurrencyId == currencyId || Array.IndexOf(_buyRequirementIds, currencyId) >= 0)
            UpdateButtons();
    }

    protected virtual void OnInitialized(BaseCollectorInitializedAction action) => UpdateView();

    protected virtual void OnStateChanged(BaseCollectorStateChangedAction action) => UpdateView();

    protected virtual void OnPayoutChanged(BaseCollectorPayoutChangedAction action) => UpdatePayoutText();

    /// <summary>
    /// Goes through the payout text as well, so UpdatePayouts is called again on a change of speed;
    /// buttons and requirements are left as they are.
    /// </summary>
    protected virtual void OnSpeedChanged(BaseCollectorSpeedChangedAction action) => UpdatePayoutText();

    protected virtual void UpdateView()
    {
        UpdatePayoutText();
        UpdateButtons();
        UpdateRequirements();
    }

    protected virtual void UpdatePayoutText() => UpdatePayouts(_entity is null ? "" : NumberFormatter.FormatDouble(_entity.payoutAmount, true));

    protected abstract void UpdateButtons();

    protected abstract void UpdateRequirements();

    protected abstract void UpdatePayouts(string payout);
}

/// <summary>A view of something that modifies others.</summary>
public abstract class IdleGameModifierEntityView<TModifier> : IdleGameEntityView<TModifier> where TModifier : class, IEntity, IModifier
{
    protected IDataResolver? _dataResolver;
    protected IModifierData[]? _modifierDatas;

    /// <summary>The groups of the data at the same places.</summary>
    protected IModifierGroupData[]? _modifierGroupDatas;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _dataResolver = resolver.Resolve<IDataResolver>();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        _modifierDatas = _entity?.modifierDataCollection.modifierDatas ?? [];
        // ConvertAll keeps the order and length, so index i means the same modifier in both
        // arrays. The resolver is only touched per element, so an empty array needs none.
        _modifierGroupDatas = Array.ConvertAll(_modifierDatas, data => _dataResolver!.Resolve<IModifierGroupData>(data.modifierGroupId));
        onProgress?.Invoke(1);
        yield break;
    }

    protected override void CleanupEntities()
    {
        _modifierDatas = null;
        _modifierGroupDatas = null;
    }
}
