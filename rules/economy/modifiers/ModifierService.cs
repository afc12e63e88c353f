/*
 * Connects loaded entities with the arithmetic of modifiers. Entity actions reach OnEntityAdded
 * and OnEntityRemoved, which keep the modifier cache in step and bind a formula under its concrete
 * class. Queries read that cache, while ApplyModifiers finds the formula, takes the cached
 * modifiers of one modifiable, drops the excluded ones and lets the formula compute the new value.
 * A formula type that cannot be resolved is replaced by a dummy, so the value stays as it was.
 * Inject has to run before Initialize, because the handlers use the cache and the binder.
 */
namespace Plovent.Implementation;

/// <summary>Keeps track of modifiers, modifiables and formulas as they come and go, and applies a kind of formula to a value.</summary>
public class ModifierService : EntityKeepingService<IModifierFormula, IModifierFormulaData>, IModifierService
{
    private readonly IModifierFormula _dummyModifierFormula = new DummyModifierFormula();
    /// <summary>
    /// Refilled by each call of Without, so its content holds only until the next one; a formula
    /// must not keep the list it is given.
    /// </summary>
    private readonly List<IModifier> _remainingModifiers = [];
    private IResolver _resolver = null!;
    private IBinder _binder = null!;
    private IModifierCache _modifierCache = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _resolver = resolver;
        _binder = resolver.Resolve<IBinder>();
        _modifierCache = resolver.Resolve<IModifierCache>();
    }

    public override void Initialize(Action<IService>? callback = null)
    {
        // Subscribed before the base initializes, so an entity announced during that call is
        // already registered here.
        _actionService.Subscribe<EntityAddedAction>(OnEntityAdded);
        _actionService.Subscribe<EntityRemovedAction>(OnEntityRemoved);
        base.Initialize(callback);
    }

    public override void Cleanup()
    {
        // Goes first, while the handlers are still subscribed and the cache and binder still set,
        // so a removal announced during it is handled as usual.
        base.Cleanup();
        _modifierCache.Clear();
        _actionService.Unsubscribe<EntityAddedAction>(OnEntityAdded);
        _actionService.Unsubscribe<EntityRemovedAction>(OnEntityRemoved);
        _resolver = null!;
        _binder = null!;
        _modifierCache = null!;
    }

    public T? GetModifier<T>(string id) where T : class => _resolver.Resolve<T>(id);

    public T[] GetAllModifiersOfType<T>() where T : class => _resolver.ResolveAll<T>();

    public T? GetModifiable<T>(string id) where T : class => _resolver.Resolve<T>(id);

    public T[] GetAllModifiablesOfType<T>() where T : class => _resolver.ResolveAll<T>();

    /// <summary>
    /// The cached list is copied into an array, so the caller's result does not change when
    /// modifiers come or go later.
    /// </summary>
    public IModifier[] GetModifiersAffectingModifiable(IModifiable modifiable) =>
        [.. _modifierCache.GetModifiersAffectingModifiable(modifiable)];

    public IModifier[] GetModifiersAffectingModifiable<TFormula>(IModifiable modifiable) where TFormula : class, IModifierFormula =>
        GetModifiersAffectingModifiable(typeof(TFormula), modifiable);

    public IModifier[] GetModifiersAffectingModifiable(Type formulaType, IModifiable modifiable) =>
        [.. _modifierCache.GetModifiersAffectingModifiable(modifiable, GetModifierFormula(formulaType))];

    public IModifiable[] GetModifiablesAffectedByModifier(IModifier modifier) =>
        [.. _modifierCache.GetModifiablesAffectedByModifier(modifier)];

    public IModifiable[] GetModifiablesAffectedByModifier<TFormula>(IModifier modifier) where TFormula : class, IModifierFormula =>
        GetModifiablesAffectedByModifier(typeof(TFormula), modifier);

    public IModifiable[] GetModifiablesAffectedByModifier(Type formulaType, IModifier modifier) =>
        [.. _modifierCache.GetModifiablesAffectedByModifier(modifier, GetModifierFormula(formulaType))];

    /// <summary>
    /// Walks the cached list without copying it and compares ids, not instances: another modifier
    /// object with the same id counts as a match.
    /// </summary>
    public bool IsAffectedBy<TFormula>(IModifiable modifiable, string modifierId) where TFormula : class, IModifierFormula
    {
        var modifiers = _modifierCache.GetModifiersAffectingModifiable(modifiable, GetModifierFormula<TFormula>());
        for (var i = 0; i < modifiers.Count; i++)
            if (modifiers[i].modifierId == modifierId)
                return true;
        return false;
    }

    /// <summary>The formula of this kind that is in force; one that changes nothing when none is loaded.</summary>
    public IModifierFormula GetModifierFormula<TFormula>() where TFormula : class, IModifierFormula => GetModifierFormula(typeof(TFormula));

    /// <summary>
    /// The class of a formula is bound in OnEntityAdded and unbound in OnEntityRemoved, so the
    /// answer can change between two calls. CanResolve is asked first to fall back on the dummy
    /// instead of resolving an unbound type.
    /// </summary>
    public IModifierFormula GetModifierFormula(Type formulaType) =>
        _resolver.CanResolve(formulaType) ? (IModifierFormula)_resolver.Resolve(formulaType) : _dummyModifierFormula;

    public void ApplyModifiers<TFormula>(IModifiable modifiable, ref double value, IModifier[]? excludedModifiers = null)
        where TFormula : class, IModifierFormula => ApplyModifiers<TFormula>(modifiable, ref value, 0, excludedModifiers);

    /// <summary>
    /// Overwrites value with the formula's result. Without exclusions, null or empty, the formula
    /// gets the cached list itself and nothing is copied.
    /// </summary>
    public void ApplyModifiers<TFormula>(IModifiable modifiable, ref double value, int additionalLevels, IModifier[]? excludedModifiers)
        where TFormula : class, IModifierFormula
    {
        var formula = GetModifierFormula<TFormula>();
        var modifiers = _modifierCache.GetModifiersAffectingModifiable(modifiable, formula);
        value = formula.Apply(excludedModifiers is { Length: > 0 } ? Without(modifiers, excludedModifiers) : modifiers, value, additionalLevels);
    }

    /// <summary>
    /// Keeps the order of the modifiers: A, B, C without B gives A, C. The result is the shared
    /// buffer, so it has to be used up before the next call.
    /// </summary>
    private List<IModifier> Without(IReadOnlyList<IModifier> modifiers, IModifier[] excludedModifiers)
    {
        _remainingModifiers.Clear();
        for (var i = 0; i < modifiers.Count; i++)
            if (Array.IndexOf(excludedModifiers, modifiers[i]) < 0)
                _remainingModifiers.Add(modifiers[i]);
        return _remainingModifiers;
    }

    /// <summary>
    /// The checks are independent, not alternatives, because one entity may be a modifier and a
    /// modifiable at once.
    /// </summary>
    private void OnEntityAdded(EntityAddedAction action)
    {
        var entity = action.entity;
        if (entity is IModifier modifier)
        {
            // Registered before the action goes out, so a listener that recalculates at once
            // already finds the modifier in the cache.
            _modifierCache.RegisterModifier(modifier);
            var registered = _actionService.Get<ModifierRegisteredAction>();
            registered.modifier = modifier;
            _actionService.Dispatch(registered, modifier);
        }
        if (entity is IModifiable modifiable)
            _modifierCache.RegisterModifiable(modifiable);
        if (entity is IModifierFormula formula)
        {
            _modifierCache.RegisterModifierFormula(formula);
            _binder.Bind(formula.GetType()).ToInstance(formula).AsSingleton().Conclude();
        }
    }

    /// <summary>
    /// Undoes OnEntityAdded. The modifier leaves the cache before its action is dispatched, so
    /// listeners that recalculate get a value without it.
    /// </summary>
    private void OnEntityRemoved(EntityRemovedAction action)
    {
        var entity = action.entity;
        if (entity is IModifier modifier)
        {
            _modifierCache.UnregisterModifier(modifier);
            var unregistered = _actionService.Get<ModifierUnregisteredAction>();
            unregistered.modifier = modifier;
            _actionService.Dispatch(unregistered, modifier);
        }
        if (entity is IModifiable modifiable)
            _modifierCache.UnregisterModifiable(modifiable);
        if (entity is IModifierFormula formula)
        {
            _modifierCache.UnRegisterModifierFormula(formula);
            // From here on GetModifierFormula answers with the dummy for this class, unless
            // something else binds it.
            _binder.Unbind(formula.GetType());
        }
    }

    /// <summary>Stands in for a kind of formula that is not loaded.</summary>
    private sealed class DummyModifierFormula : IModifierFormula
    {
        public string staticDataId => "";
        public string instanceId => "";
        public IModifierFormulaData modifierFormulaData => null!;
        public IModifierGroupData[] affectedModifierGroups => [];

        public void Inject(IResolver resolver)
        {
        }

        public void Initialize()
        {
        }

        public void Cleanup(IEntityLoaderService entityLoaderService)
        {
        }

        /// <summary>
        /// Ignores modifiers and levels: 100 goes in, 100 comes out.
        /// </summary>
        public double Apply(IReadOnlyList<IModifier> modifiers, double baseAmount, int additionalLevels) => baseAmount;

        public bool IncludeModifier(IModifier modifier) => false;

        public bool AffectModifiableType(Type type) => false;
    }
}
