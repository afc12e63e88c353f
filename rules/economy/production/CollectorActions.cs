/*
 * Carries news about collectors and rooms from the entities to their listeners. The classes hold
 * data only: an entity gets one from the action service, fills in its properties and dispatches
 * it. The abstract base of each collector and room pair lists the concrete type and itself in
 * _typesToDispatchAs, so a listener can follow collectors, rooms or both. ResetAction puts the
 * added properties back to their starting values, so a property added later has to be reset there
 * too.
 */
namespace Plovent.Implementation;

/// <summary>Something happened to a collector or room.</summary>
public abstract class BaseCollectorAction : EntityAction
{
    public IBaseCollectorEntity baseCollectorEntity
    {
        // A typed view of entity with no field of its own. Reading it throws InvalidCastException
        // if entity was set to something that is no IBaseCollectorEntity.
        get => (IBaseCollectorEntity)entity;
        set => entity = value;
    }
}

public abstract class BaseCollectorInitializedAction : BaseCollectorAction
{
    /// <summary>
    /// GetType() gives the runtime type even inside a base constructor: a
    /// GeneratorInitializedAction lists itself and this base, and needs no constructor of its own.
    /// </summary>
    protected BaseCollectorInitializedAction() => _typesToDispatchAs = [GetType(), typeof(BaseCollectorInitializedAction)];
}

public class CollectorInitializedAction : BaseCollectorInitializedAction;

public class GeneratorInitializedAction : BaseCollectorInitializedAction;

/// <summary>A room or a collector went from one state of production to another.</summary>
public abstract class BaseCollectorStateChangedAction : BaseCollectorAction
{
    protected BaseCollectorStateChangedAction() => _typesToDispatchAs = [GetType(), typeof(BaseCollectorStateChangedAction)];

    public IGeneratorState? previousState { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        // Drops the reference, so a reset action neither keeps an old state alive nor reports it
        // for a later change.
        previousState = null;
    }
}

public class CollectorStateChangedAction : BaseCollectorStateChangedAction;

public class GeneratorStateChangedAction : BaseCollectorStateChangedAction;

/// <summary>One cycle pays more or less than before.</summary>
public abstract class BaseCollectorPayoutChangedAction : BaseCollectorAction
{
    protected BaseCollectorPayoutChangedAction() => _typesToDispatchAs = [GetType(), typeof(BaseCollectorPayoutChangedAction)];

    public double previousPayout { get; set; }
    public double currentPayout { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        previousPayout = currentPayout = 0;
    }
}

public class CollectorPayoutChangedAction : BaseCollectorPayoutChangedAction;

public class GeneratorPayoutChangedAction : BaseCollectorPayoutChangedAction;

/// <summary>One cycle is longer or shorter than before; both lengths in milliseconds.</summary>
public abstract class BaseCollectorSpeedChangedAction : BaseCollectorAction
{
    protected BaseCollectorSpeedChangedAction() => _typesToDispatchAs = [GetType(), typeof(BaseCollectorSpeedChangedAction)];

    public double previousSpeed { get; set; }
    public double currentSpeed { get; set; }

    public override void ResetAction()
    {
        base.ResetAction();
        previousSpeed = currentSpeed = 0;
    }
}

public class CollectorSpeedChangedAction : BaseCollectorSpeedChangedAction;

public class GeneratorSpeedChangedAction : BaseCollectorSpeedChangedAction;

/// <summary>A room has reached unit targets and now modifies others, and itself, more strongly.</summary>
public class GeneratorModifierIndexChangedAction : ModifierIndexChangedAction
{
    /// <summary>
    /// This assignment runs after the base constructors and replaces any list they set, so the base
    /// types that listeners follow have to be named here.
    /// </summary>
    public GeneratorModifierIndexChangedAction() => _typesToDispatchAs =
        [typeof(GeneratorModifierIndexChangedAction), typeof(ModifierIndexChangedAction), typeof(ModifierChangedAction), typeof(ModifierAction)];

    public IGeneratorEntity generatorEntity { get; set; } = null!;

    public override void ResetAction()
    {
        base.ResetAction();
        generatorEntity = null!;
    }
}
