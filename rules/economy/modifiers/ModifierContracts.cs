namespace Plovent.Framework;

/// <summary>An entity that changes numbers of other entities: a card, a boost, a room that has reached unit targets.</summary>
public interface IModifier
{
    string modifierId { get; }

    /// <summary>Whether its amounts count at the moment.</summary>
    bool canBeApplied { get; }

    /// <summary>Which entry of each amount list is current.</summary>
    int modifierDataIndex { get; }

    IModifierDataCollection modifierDataCollection { get; }
}

public interface IModifierDataCollection : IStaticData
{
    IModifierData[] modifierDatas { get; }
}

public interface IModifierData
{
    bool affectAll { get; }
    string modifiableId { get; }
    string modifierGroupId { get; }
    double[] amounts { get; }

    /// <summary>The amount at the index; the last one for an index past the end.</summary>
    double GetAmount(int index);
}

/// <summary>An entity whose numbers modifiers change: a room, a collector, a stage.</summary>
public interface IModifiable
{
    IModifiableData modifiableData { get; }
}

public interface IModifiableData
{
    string modifiableId { get; }
}

public enum ModifierGroupOperation
{
    ADD = 0,
    MULTIPLY = 1,
}

/// <summary>A word of the formulas: says how the amounts of one kind of modifier are combined.</summary>
public interface IModifierGroupData : IStaticData
{
    ModifierGroupOperation operation { get; }

    void Apply(double modifierAmount, ref double value);
}

public interface IModifierFormulaData : IEntityData
{
    string formula { get; }
    Type[] targetModifiableTypes { get; }
}

/// <summary>Says how modifiers change one kind of number; one formula of each kind is in force at a time.</summary>
public interface IModifierFormula : IEntity
{
    IModifierFormulaData modifierFormulaData { get; }
    IModifierGroupData[] affectedModifierGroups { get; }

    double Apply(IReadOnlyList<IModifier> modifiers, double baseAmount, int additionalLevels);
    bool IncludeModifier(IModifier modifier);
    bool AffectModifiableType(Type type);
}

public interface IModifierFormulaParser
{
    double Parse(string formula, IReadOnlyList<IModifier> modifiers, IModifierGroupData[] modifierGroupDatas, double baseAmount, int additionalLevels);
}

/// <summary>Remembers which modifiers affect which modifiables, formula by formula.</summary>
public interface IModifierCache
{
    void Clear();
    void RegisterModifier(IModifier modifier);
    void UnregisterModifier(IModifier modifier);
    void RegisterModifiable(IModifiable modifiable);
    void UnregisterModifiable(IModifiable modifiable);
    void RegisterModifierFormula(IModifierFormula formula);
    void UnRegisterModifierFormula(IModifierFormula formula);

    IReadOnlyList<IModifier> GetModifiersAffectingModifiable(IModifiable modifiable);

    /// <summary>The kept list itself, which changes as entities come and go.</summary>
    IReadOnlyList<IModifier> GetModifiersAffectingModifiable(IModifiable modifiable, IModifierFormula formula);

    IReadOnlyList<IModifiable> GetModifiablesAffectedByModifier(IModifier modifier);

    /// <summary>The kept list itself, which changes as entities come and go.</summary>
    IReadOnlyList<IModifiable> GetModifiablesAffectedByModifier(IModifier modifier, IModifierFormula formula);
}

/// <summary>Keeps the cache of modifiers current and applies a kind of formula to a value.</summary>
public interface IModifierService : IService
{
    T? GetModifier<T>(string id) where T : class;
    T[] GetAllModifiersOfType<T>() where T : class;
    IModifier[] GetModifiersAffectingModifiable(IModifiable modifiable);
    IModifier[] GetModifiersAffectingModifiable<TFormula>(IModifiable modifiable) where TFormula : class, IModifierFormula;

    /// <summary>Whether a modifier of this id is among them; every room asks this whenever any modifier changes.</summary>
    bool IsAffectedBy<TFormula>(IModifiable modifiable, string modifierId) where TFormula : class, IModifierFormula;

    void ApplyModifiers<TFormula>(IModifiable modifiable, ref double value, IModifier[]? excludedModifiers = null)
        where TFormula : class, IModifierFormula;
}
