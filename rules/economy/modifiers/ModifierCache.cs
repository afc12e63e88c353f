/*
 * Links each modifier to the modifiables it changes, separately for each formula, and stores the
 * links as two mirror images, one by modifiable and one by modifier. Registering any of the three
 * kinds of thing tests it against the registered ones of the other two, so the order of
 * registration does not decide which links arise. A link needs three yeses: the formula includes
 * the modifier, it targets the type of the modifiable, and ConnectIfMatching finds an entry that
 * fits its id. Queries then only read, and unregistering follows one side to clean the other.
 */
namespace Plovent.Implementation;

/// <summary>
/// Who modifies whom, kept ready for every formula and from both sides, so that a refreshed number costs one look-up.
/// Lists stay in the order in which things were registered.
/// </summary>
public class ModifierCache : IModifierCache
{
    /// <summary>
    /// Keys compare by reference, so two entities with equal contents stay apart. A pair stands in
    /// both look-ups or in neither, which the unregister methods count on.
    /// </summary>
    private readonly Dictionary<IModifiable, Dictionary<IModifierFormula, List<IModifier>>> _modifierLookup = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<IModifier, Dictionary<IModifierFormula, List<IModifiable>>> _modifiableLookup = new(ReferenceEqualityComparer.Instance);
    private readonly List<IModifierFormula> _formulas = [];

    /// <summary>
    /// The formulas go too, so formulas, modifiers and modifiables must all be registered again
    /// before a link can arise.
    /// </summary>
    public void Clear()
    {
        _modifierLookup.Clear();
        _modifiableLookup.Clear();
        _formulas.Clear();
    }

    public void RegisterModifier(IModifier modifier)
    {
        // The entry has to exist before ConnectIfMatching indexes it. A second registration ends
        // here, else the modifier would stand twice in its lists.
        if (!_modifiableLookup.TryAdd(modifier, []))
            return;
        foreach (var formula in _formulas)
            if (formula.IncludeModifier(modifier))
                foreach (var modifiable in _modifierLookup.Keys)
                    if (formula.AffectModifiableType(modifiable.GetType()))
                        ConnectIfMatching(modifier, modifiable, formula);
    }

    public void RegisterModifiable(IModifiable modifiable)
    {
        if (!_modifierLookup.TryAdd(modifiable, []))
            return;
        foreach (var formula in _formulas)
            if (formula.AffectModifiableType(modifiable.GetType()))
                foreach (var modifier in _modifiableLookup.Keys)
                    if (formula.IncludeModifier(modifier))
                        ConnectIfMatching(modifier, modifiable, formula);
    }

    /// <summary>
    /// ModifierFormula has no groups before its Inject and then includes no modifier; since links
    /// are made only on registration, a formula must be injected before it comes here.
    /// </summary>
    public void RegisterModifierFormula(IModifierFormula formula)
    {
        if (_formulas.Contains(formula))
            return;
        _formulas.Add(formula);
        foreach (var modifier in _modifiableLookup.Keys)
            if (formula.IncludeModifier(modifier))
                foreach (var modifiable in _modifierLookup.Keys)
                    if (formula.AffectModifiableType(modifiable.GetType()))
                        ConnectIfMatching(modifier, modifiable, formula);
    }

    public void UnregisterModifier(IModifier modifier)
    {
        // The mirror side names the exact lists that hold the modifier, so no others are searched.
        // Lists emptied this way stay in place.
        if (_modifiableLookup.Remove(modifier, out var affected))
            foreach (var (formula, modifiables) in affected)
                foreach (var modifiable in modifiables)
                    _modifierLookup[modifiable][formula].Remove(modifier);
    }

    public void UnregisterModifiable(IModifiable modifiable)
    {
        if (_modifierLookup.Remove(modifiable, out var affecting))
            foreach (var (formula, modifiers) in affecting)
                foreach (var modifier in modifiers)
                    _modifiableLookup[modifier][formula].Remove(modifiable);
    }

    public void UnRegisterModifierFormula(IModifierFormula formula)
    {
        if (!_formulas.Remove(formula))
            return;
        // Both sides must lose the formula, for the unregister methods index the opposite side
        // without a check and would throw on a missing entry.
        foreach (var affecting in _modifierLookup.Values)
            affecting.Remove(formula);
        foreach (var affected in _modifiableLookup.Values)
            affected.Remove(formula);
    }

    public IReadOnlyList<IModifier> GetModifiersAffectingModifiable(IModifiable modifiable)
    {
        if (modifiable == null)
            throw new NullReferenceException("IModifiable passed in GetModifiersAffectingModifiable is null.");
        return Union(_modifierLookup.GetValueOrDefault(modifiable));
    }

    public IReadOnlyList<IModifier> GetModifiersAffectingModifiable(IModifiable modifiable, IModifierFormula formula)
    {
        if (modifiable == null || formula == null)
            throw new NullReferenceException("IModifiable or IModifierFormula passed in GetModifiersAffectingModifiable is null.");
        return Find(_modifierLookup, modifiable, formula);
    }

    public IReadOnlyList<IModifiable> GetModifiablesAffectedByModifier(IModifier modifier)
    {
        if (modifier == null)
            throw new NullReferenceException("IModifier passed in GetModifiablesAffectedByModifier is null.");
        return Union(_modifiableLookup.GetValueOrDefault(modifier));
    }

    public IReadOnlyList<IModifiable> GetModifiablesAffectedByModifier(IModifier modifier, IModifierFormula formula)
    {
        if (modifier == null || formula == null)
            throw new NullReferenceException("IModifier or IModifierFormula passed in GetModifiablesAffectedByModifier is null.");
        return Find(_modifiableLookup, modifier, formula);
    }

    private void ConnectIfMatching(IModifier modifier, IModifiable modifiable, IModifierFormula formula)
    {
        if (!Matches(modifier, modifiable.modifiableData.modifiableId))
            return;
        Add(_modifierLookup[modifiable], formula, modifier);
        Add(_modifiableLookup[modifier], formula, modifiable);
    }

    private static bool Matches(IModifier modifier, string modifiableId)
    {
        foreach (var modifierData in modifier.modifierDataCollection.modifierDatas)
            if (modifierData.affectAll || modifierData.modifiableId == modifiableId)
                return true;
        return false;
    }

    private static void Add<T>(Dictionary<IModifierFormula, List<T>> byFormula, IModifierFormula formula, T item)
    {
        if (!byFormula.TryGetValue(formula, out var items))
            byFormula[formula] = items = [];
        items.Add(item);
    }

    /// <summary>
    /// An unknown key or formula gives an empty list. A found list is live: registering or
    /// unregistering during a foreach over it can make the loop throw.
    /// </summary>
    private static IReadOnlyList<TValue> Find<TKey, TValue>(
        Dictionary<TKey, Dictionary<IModifierFormula, List<TValue>>> lookup, TKey key, IModifierFormula formula) where TKey : notnull =>
        lookup.TryGetValue(key, out var byFormula) && byFormula.TryGetValue(formula, out var items) ? items : Array.Empty<TValue>();

    /// <summary>
    /// A modifier that acts through two formulas is listed once. The result is a new list, which
    /// later registrations leave alone.
    /// </summary>
    private static IReadOnlyList<T> Union<T>(Dictionary<IModifierFormula, List<T>>? byFormula) where T : class =>
        byFormula == null ? [] : [.. byFormula.Values.SelectMany(items => items).Distinct<T>(ReferenceEqualityComparer.Instance)];
}
