namespace StorySequence.Experimental;

/// <summary>Something happened to a cutscene.</summary>
public abstract class StorySequenceAction : BaseAction
{
    public IStorySequenceScript? sequenceScript { get; set; }

    public override void ResetAction() => sequenceScript = null;
}

public class StorySequenceQueuedAction : StorySequenceAction;

public class StorySequenceLoadedAction : StorySequenceAction;

public class StorySequenceStartedAction : StorySequenceAction;

/// <summary>A cutscene is over, seen to its end or not.</summary>
public abstract class StorySequenceStoppedAction : StorySequenceAction
{
    protected StorySequenceStoppedAction() => _typesToDispatchAs = [typeof(StorySequenceStoppedAction), GetType()];
}

/// <summary>The player has seen a cutscene to its end.</summary>
public class StorySequenceCompletedAction : StorySequenceStoppedAction;

/// <summary>A cutscene could not be shown, or was cut short.</summary>
public class StorySequenceEndedAction : StorySequenceStoppedAction;

public class StorySequenceFramePlayedAction : BaseAction
{
    public int index { get; set; } = -1;
    public IStorySequenceFrame? storySequenceFrame { get; set; }

    public override void ResetAction()
    {
        storySequenceFrame = null;
        index = -1;
    }
}

public class StorySequencesLoadedAction : BaseAction
{
    public override void ResetAction() { }
}

public class StorySequencesClearedAction : BaseAction
{
    public override void ResetAction() { }
}

/// <summary>Tells the story whether it may play. Who waits for whom is known to the <see cref="ScreenTurns"/>, so nobody has to.</summary>
public class SetStorySequencePlaybackAvailabilityAction : BaseAction
{
    public bool canPlay { get; set; }

    public override void ResetAction() => canPlay = false;
}

/// <summary>How long the player stayed with one picture of a cutscene.</summary>
public record struct DialogSequenceAnalyticsData(string name, int plotPoint, int dialogScreen, int totalDialog, int duration);

public class DialogSequenceAnalyticsAction : BaseAction
{
    public DialogSequenceAnalyticsData Data { get; set; }

    public override void ResetAction() { }
}
