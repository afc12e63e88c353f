/*
 * Defines six kinds of formula, each as an entity class, a stored record and an asset, and binds
 * each kind to the entities whose numbers it changes: stages, collectors or rooms. The entity
 * classes add no behaviour to ModifierFormula; they give each kind a type of its own, which
 * callers can name as the TFormula of IModifierService. CreateEntity ties record and entity
 * together by passing the record's own id, with which the entity finds the record in Inject.
 */
namespace Plovent.Implementation;

/// <summary>How strong leaving a stage makes the player.</summary>
public class AscensionPowerModifierFormula(string instanceId, string staticDataId) : ModifierFormula(instanceId, staticDataId);

[Record]
public class AscensionPowerModifierFormulaData : ModifierFormulaData
{
    /// <summary>
    /// Static, so that ModifierCache can ask for the targets again and again without a new array
    /// each time. The records of this kind share it, so nobody may write to it.
    /// </summary>
    private static readonly Type[] TargetTypes = [typeof(IStage)];

    /// <summary>
    /// ModifierFormulaDataAsset demands a constructor without parameters, so this one has to stay
    /// beside the one that fills the fields.
    /// </summary>
    public AscensionPowerModifierFormulaData()
    {
    }

    public AscensionPowerModifierFormulaData(string id, string formula) : base(id, formula)
    {
    }

    public override Type[] targetModifiableTypes => TargetTypes;

    /// <summary>
    /// Both arguments are strings, so swapping them would compile, yet Inject would then look for a
    /// record under the id of the instance.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new AscensionPowerModifierFormula(instanceId, id);
}

[Record]
public class AscensionPowerModifierFormulaDataAsset : ModifierFormulaDataAsset<AscensionPowerModifierFormulaData>;

/// <summary>What one cycle of a collector pays.</summary>
public class CollectorPayoutModifierFormula(string instanceId, string staticDataId) : ModifierFormula(instanceId, staticDataId);

[Record]
public class CollectorPayoutModifierFormulaData : ModifierFormulaData
{
    private static readonly Type[] TargetTypes = [typeof(ICollectorEntity)];

    public CollectorPayoutModifierFormulaData()
    {
    }

    public CollectorPayoutModifierFormulaData(string id, string formula) : base(id, formula)
    {
    }

    public override Type[] targetModifiableTypes => TargetTypes;

    /// <summary>
    /// The return type accepts any entity, so the compiler does not notice when the class of
    /// another kind is created here.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new CollectorPayoutModifierFormula(instanceId, id);
}

[Record]
public class CollectorPayoutModifierFormulaDataAsset : ModifierFormulaDataAsset<CollectorPayoutModifierFormulaData>;

/// <summary>How long one cycle of a collector lasts.</summary>
public class CollectorSpeedModifierFormula(string instanceId, string staticDataId) : ModifierFormula(instanceId, staticDataId);

[Record]
public class CollectorSpeedModifierFormulaData : ModifierFormulaData
{
    /// <summary>
    /// Collectors are targets of the payout formula too. A modifier whose groups occur in both
    /// texts can be linked to one collector under both formulas, in a separate list for each.
    /// </summary>
    private static readonly Type[] TargetTypes = [typeof(ICollectorEntity)];

    public CollectorSpeedModifierFormulaData()
    {
    }

    public CollectorSpeedModifierFormulaData(string id, string formula) : base(id, formula)
    {
    }

    public override Type[] targetModifiableTypes => TargetTypes;

    public override IEntity CreateEntity(string instanceId) => new CollectorSpeedModifierFormula(instanceId, id);
}

[Record]
public class CollectorSpeedModifierFormulaDataAsset : ModifierFormulaDataAsset<CollectorSpeedModifierFormulaData>;

/// <summary>What one cycle of a room pays.</summary>
public class GeneratorPayoutModifierFormula(string instanceId, string staticDataId) : ModifierFormula(instanceId, staticDataId);

[Record]
public class GeneratorPayoutModifierFormulaData : ModifierFormulaData
{
    /// <summary>
    /// Rooms are targets of three formulas: payout, speed and unit cost. A group that only this
    /// text names changes the payout and leaves the other two alone.
    /// </summary>
    private static readonly Type[] TargetTypes = [typeof(IGeneratorEntity)];

    public GeneratorPayoutModifierFormulaData()
    {
    }

    public GeneratorPayoutModifierFormulaData(string id, string formula) : base(id, formula)
    {
    }

    public override Type[] targetModifiableTypes => TargetTypes;

    public override IEntity CreateEntity(string instanceId) => new GeneratorPayoutModifierFormula(instanceId, id);
}

[Record]
public class GeneratorPayoutModifierFormulaDataAsset : ModifierFormulaDataAsset<GeneratorPayoutModifierFormulaData>;

/// <summary>How long one cycle of a room lasts.</summary>
public class GeneratorSpeedModifierFormula(string instanceId, string staticDataId) : ModifierFormula(instanceId, staticDataId);

[Record]
public class GeneratorSpeedModifierFormulaData : ModifierFormulaData
{
    private static readonly Type[] TargetTypes = [typeof(IGeneratorEntity)];

    public GeneratorSpeedModifierFormulaData()
    {
    }

    public GeneratorSpeedModifierFormulaData(string id, string formula) : base(id, formula)
    {
    }

    public override Type[] targetModifiableTypes => TargetTypes;

    public override IEntity CreateEntity(string instanceId) => new GeneratorSpeedModifierFormula(instanceId, id);
}

[Record]
public class GeneratorSpeedModifierFormulaDataAsset : ModifierFormulaDataAsset<GeneratorSpeedModifierFormulaData>;

/// <summary>What one unit of a room costs.</summary>
public class GeneratorUnitCostModifierFormula(string instanceId, string staticDataId) : ModifierFormula(instanceId, staticDataId);

/// <summary>
/// A further kind needs the same three types as this one: a formula class, a record whose
/// CreateEntity returns that class, and an asset for the record.
/// </summary>
[Record]
public class GeneratorUnitCostModifierFormulaData : ModifierFormulaData
{
    private static readonly Type[] TargetTypes = [typeof(IGeneratorEntity)];

    public GeneratorUnitCostModifierFormulaData()
    {
    }

    public GeneratorUnitCostModifierFormulaData(string id, string formula) : base(id, formula)
    {
    }

    public override Type[] targetModifiableTypes => TargetTypes;

    public override IEntity CreateEntity(string instanceId) => new GeneratorUnitCostModifierFormula(instanceId, id);
}

[Record]
public class GeneratorUnitCostModifierFormulaDataAsset : ModifierFormulaDataAsset<GeneratorUnitCostModifierFormulaData>;
