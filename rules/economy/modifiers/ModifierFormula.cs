/*
 * Turns a stored formula text into an entity that decides what it applies to and computes the
 * result. Inject loads the record and picks the groups that its text names; these groups drive
 * IncludeModifier, while the record's target types drive AffectModifiableType, and ModifierCache
 * asks both when it links entities. Apply hands text, groups and modifiers to the parser. Inject
 * must run before any of this, and Cleanup ends it.
 */
namespace Plovent.Implementation;

/// <summary>
/// A formula of the designers, written as text, for one kind of number. Every word in it besides "base" names a group of
/// modifiers.
/// </summary>
public abstract class ModifierFormulaData : IModifierFormulaData
{
    [Stored] private string _id = "";
    [Stored] private string _formula = "";

    protected ModifierFormulaData()
    {
    }

    protected ModifierFormulaData(string id, string formula)
    {
        _id = id;
        _formula = formula;
    }

    public string id => _id;
    public string formula => _formula;
    public abstract Type[] targetModifiableTypes { get; }

    public abstract IEntity CreateEntity(string instanceId);
}

/// <summary>What the data assets of formulas share.</summary>
public abstract class ModifierFormulaDataAsset<TData> : RecordAsset<TData> where TData : ModifierFormulaData, new();

/// <summary>Knows which modifiers its text names and computes it with their amounts.</summary>
public abstract class ModifierFormula(string instanceId, string staticDataId) : IModifierFormula
{
    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private IModifierFormulaData _modifierFormulaData = null!;
    private IModifierGroupData[] _affectedModifierGroups = [];
    private IModifierFormulaParser _modifierFormulaParser = null!;

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual IModifierFormulaData modifierFormulaData => _modifierFormulaData;
    public virtual IModifierGroupData[] affectedModifierGroups => _affectedModifierGroups;

    public virtual void Initialize()
    {
    }

    public virtual void Inject(IResolver resolver)
    {
        _modifierFormulaParser = resolver.Resolve<IModifierFormulaParser>();
        _modifierFormulaData = resolver.Resolve<IModifierFormulaData>(staticDataId);
        // Must follow the line that resolves the data, because IsNamed reads the formula text.
        _affectedModifierGroups = Array.FindAll(resolver.ResolveAll<IModifierGroupData>(), IsNamed);
    }

    /// <summary>
    /// Take the formula out of ModifierCache first: its next RegisterModifiable would call
    /// AffectModifiableType, which then reads null.
    /// </summary>
    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _modifierFormulaData = null!;
        _modifierFormulaParser = null!;
        _affectedModifierGroups = [];
    }

    public virtual double Apply(IReadOnlyList<IModifier> modifiers, double baseAmount, int additionalLevels) =>
        _modifierFormulaParser.Parse(_modifierFormulaData.formula, modifiers, _affectedModifierGroups, baseAmount, additionalLevels);

    public virtual bool IncludeModifier(IModifier modifier)
    {
        // One entry with a fitting group is enough; without entries or without groups the modifier
        // is left out.
        foreach (var modifierData in modifier.modifierDataCollection.modifierDatas)
            foreach (var group in _affectedModifierGroups)
                if (modifierData.modifierGroupId == group.id)
                    return true;
        return false;
    }

    /// <summary>
    /// A target may be an interface, such as IStage, and then each class that implements it fits.
    /// </summary>
    public virtual bool AffectModifiableType(Type type) =>
        Array.Exists(_modifierFormulaData.targetModifiableTypes, target => target.IsAssignableFrom(type));

    /// <summary>
    /// Case counts here as in the dictionary of ModifierFormulaParser, so Boost in the text does
    /// not name a group boost.
    /// </summary>
    private bool IsNamed(IModifierGroupData group) => _modifierFormulaData.formula.Contains(group.id, StringComparison.Ordinal);
}
