namespace Vessick.DependencyInjection;

/// <summary>Binds what the story brings into the game.</summary>
public static class StoryBindings
{
    public static void BindServices(IBinder binder)
    {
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
            typeof(DialogSequenceAnalyticsAction));
}
