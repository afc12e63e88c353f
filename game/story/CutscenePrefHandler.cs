namespace StorySequence.Experimental;

/// <summary>Lists the cutscenes that were seen, each once; where the list is kept between runs is left to a subclass.</summary>
public abstract class CutscenePrefHandler : RegisteredHolmBehaviour, IInjectable
{
    private readonly List<string> cutscenesViewed = [];
    private IActionService? _actionService;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted);
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized);
    }

    public IEnumerable<string> GetCutscenesViewed() => cutscenesViewed;

    protected abstract void AddViewedCutscenesFromPref();

    protected abstract void SaveCutscenesViewedPref();

    protected void AddViewedCutsceneId(string id)
    {
        if (!cutscenesViewed.Contains(id))
            cutscenesViewed.Add(id);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<StorySequenceCompletedAction>(OnStorySequenceCompleted);
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService = null;
        base.Deinitialise();
    }

    private void OnStorySequenceCompleted(StorySequenceCompletedAction action)
    {
        if (action.sequenceScript is not { } script)
            return;
        AddViewedCutsceneId(script.id);
        SaveCutscenesViewedPref();
    }

    private void OnContentInitialized(ContentInitializedAction action) => AddViewedCutscenesFromPref();
}

/// <summary>Keeps the list for this run only: what lasts is in the saved records of the collections.</summary>
public class IdleGameCutscenePrefHandler : CutscenePrefHandler
{
    protected override void AddViewedCutscenesFromPref() { }

    protected override void SaveCutscenesViewedPref() { }
}
