/*
 * Passes the framework's action types to the game's binder in a single list, from entity and
 * modifier changes to serialization, the Ambrel updates and plot points. The class holds no state;
 * all results end up in the binder that the caller supplies.
 */
namespace Vessick.DependencyInjection;

/// <summary>Binds what the framework brings into the game.</summary>
public static class FrameworkBindings
{
    public static void BindServices(IBinder binder)
    {
    }

    /// <summary>
    /// A new framework action must be added here by hand: nothing is discovered, and a type left
    /// out is not bound by this method.
    /// </summary>
    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(EntityAddedAction),
            typeof(EntityInitializedAction),
            typeof(EntityRemovedAction),
            typeof(PloventInitializedAction),
            typeof(ModifierRegisteredAction),
            typeof(ModifierUnregisteredAction),
            typeof(ModifierIndexChangedAction),
            typeof(ModifierToggledAction),
            typeof(PostSerializationAction),
            typeof(PreSerializationAction),
            typeof(StaticDataAddedAction),
            typeof(StaticDataRemovedAction),
            typeof(AmbrelFixedUpdatedAction),
            typeof(AmbrelLateUpdatedAction),
            typeof(AmbrelPausedAction),
            typeof(AmbrelTerminatedAction),
            typeof(AmbrelUpdatedAction),
            typeof(SetPlotPointPlaybackAvailabilityAction),
            typeof(SequenceCollectionLoadedAction));
}
