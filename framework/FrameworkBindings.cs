namespace Vessick.DependencyInjection;

/// <summary>Binds what the framework brings into the game.</summary>
public static class FrameworkBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindInstance<IUserSavedData>(new UserSavedData("user_saved_data"));
        binder.BindInstance(new SerializedDataCache(SerializedDataCache.SavedId));
        binder.BindService<IActionResolver, ActionResolver>();
        binder.BindService<IEntityResolver, EntityResolver>();
        binder.BindService<IDataResolver, DataResolver>();
        binder.BindService<IActionService, ActionService>();
        binder.BindService<IDataLoaderService, DataLoaderService>();
        binder.BindService<IRandomService, RandomService>();
        binder.BindService<ITagService, TagService>();
        binder.BindService<ITimerService, TimerService>();
        binder.BindService<SerializationService>();
        binder.BindService<LoadCustomSaveDataLoadPhaseHandler>();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(AsyncLoadProgressAction),
            typeof(AsyncLoadCompleteAction),
            typeof(LoadCompleteAction),
            typeof(EntityAddedAction),
            typeof(EntityInitializedAction),
            typeof(EntityRemovedAction),
            typeof(PostSerializationAction),
            typeof(PreSerializationAction),
            typeof(ResetEntitySavedDataStateAction),
            typeof(StaticDataAddedAction),
            typeof(StaticDataRemovedAction),
            typeof(AmbrelFixedUpdatedAction),
            typeof(AmbrelLateUpdatedAction),
            typeof(AmbrelPausedAction),
            typeof(AmbrelTerminatedAction),
            typeof(AmbrelUpdatedAction));
}
