namespace Vessick.DependencyInjection;

/// <summary>Binds what the story brings into the game.</summary>
public static class StoryBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IPlotPointDataProvider, PlotPointDataProvider>();
        binder.BindService<IPlotPointService, StorySequenceService>();
        binder.BindService<IStorySequenceAssetDatabase, StorySequenceAssetDatabase>();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(StorySequenceStartedAction),
            typeof(StorySequenceLoadedAction),
            typeof(StorySequenceQueuedAction),
            typeof(StorySequenceEndedAction),
            typeof(StorySequenceCompletedAction),
            typeof(StorySequenceFramePlayedAction),
            typeof(StorySequencesLoadedAction),
            typeof(StorySequencesClearedAction),
            typeof(SetStorySequencePlaybackAvailabilityAction),
            typeof(SetPlotPointPlaybackAvailabilityAction),
            typeof(SequenceCollectionLoadedAction),
            typeof(DialogSequenceAnalyticsAction));
}
