/*
 * Passes tutorial calls on to a GameFTUEProgressSystem and, when it reports a start or completion
 * as recorded, updates the episode's step counter and dispatches an FTUEMomentUpdate. Inject has
 * to come first, because it supplies the action service that Configure and Announce use; Configure
 * then builds the progress system and loads the progress. LoadCustomSavedData creates the counter
 * separately. Until Configure has run, and again after Cleanup, the calls that rely on the
 * progress system do nothing or answer false or an empty string.
 */
namespace Vessick.Simulation;

/// <summary>Knows how far the player got in the tutorial and tells everybody of each step, counted by episode.</summary>
public class FTUEProgressService : IFTUEProgressService, ICustomSaveDataService
{
    private const string FTUEEpisodeStepCounterKey = "FTUEStepCounter";

    private IResolver _resolver = null!;
    private IActionService? _actionService;
    private GameFTUEProgressSystem? _ftueProgressSystem;
    private FTUEStepCounterSavedData? _episodeStepCounterSavedData;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService.Subscribe<AdvanceStageStateAction>(OnAdvanceStage);
        // The handler gets this service for its LoadCustomSavedData, which creates the counter;
        // until then FollowEpisode returns early and Announce reports step 0.
        resolver.Resolve<LoadCustomSaveDataLoadPhaseHandler>().RegisterService(this);
    }

    public void Initialize(Action<IService>? callback = null) { }

    public void Cleanup()
    {
        _ftueProgressSystem = null;
        _episodeStepCounterSavedData = null;
        // The handlers must be taken off while the field still holds the service; once it is null,
        // the conditional call would skip them silently.
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService?.Unsubscribe<AdvanceStageStateAction>(OnAdvanceStage);
        _actionService = null;
    }

    public void LoadCustomSavedData(IResolver resolver)
    {
        _episodeStepCounterSavedData = new FTUEStepCounterSavedData(FTUEEpisodeStepCounterKey);
        _episodeStepCounterSavedData.Inject(_resolver);
    }

    public void Configure(ILearningDatabase learningDatabase, FeatureUnlockData featureUnlockData)
    {
        _ftueProgressSystem = new GameFTUEProgressSystem(learningDatabase, _actionService, featureUnlockData);
        LoadFTUEProgress();
    }

    public bool LoadFTUEProgress() => _ftueProgressSystem?.LoadFTUEProgress() == true;

    public void UnloadFTUEProgress() => _ftueProgressSystem?.UnloadFTUEProgress();

    public void ClearSavedData() => _ftueProgressSystem?.ClearSavedData();

    public void StartFTUEMoment(string momentId)
    {
        // Only a null or empty id is refused, so starting a moment again records, lists and
        // announces it once more.
        if (_ftueProgressSystem?.StartFTUEMoment(momentId) != true)
            return;
        _episodeStepCounterSavedData?.AddFTUEStep(momentId);
        Announce(momentId, direction: true);
    }

    public void UpdateFTUEMoment(string momentId) => _ftueProgressSystem?.UpdateFTUEMoment(momentId);

    public void CompleteFTUEMoment(string momentId)
    {
        if (_ftueProgressSystem?.CompleteFTUEMoment(momentId) != true)
            return;
        // The count goes up before the announcement, so the action carries the new value: an
        // episode's first moment is announced with step 0 when it starts and step 1 when it is
        // completed. Completing the same moment twice counts twice.
        _episodeStepCounterSavedData?.SetCompletedStepCount(_episodeStepCounterSavedData.CompletedStepCount + 1);
        Announce(momentId, direction: false);
    }

    /// <summary>
    /// Reads the resumer's flag, which loading and completing recompute; a start alone leaves it as
    /// it was.
    /// </summary>
    public bool IsFTUEMomentInProgress() => _ftueProgressSystem?.ShouldResumeFTUEMoment == true;

    /// <summary>
    /// A moment whose feature is open by episode counts as both started and completed, so it is not
    /// in progress here.
    /// </summary>
    public bool IsFTUEMomentInProgress(string momentId) => CheckIfFTUEMomentStarted(momentId) && !CheckIfFTUEMomentCompleted(momentId);

    public string GetFTUEMomentIdToResume()
    {
        var momentId = _ftueProgressSystem?.GetFTUEMomentToResume() ?? "";
        if (momentId.Length == 0)
            Log.Info("There is no FTUE moment that needs resuming. Returning an empty string.");
        return momentId;
    }

    public bool CheckIfFTUEMomentStarted(string momentId) => _ftueProgressSystem?.CheckIfFTUEMomentStarted(momentId) == true;

    public bool CheckIfFTUEMomentCompleted(string momentId) => _ftueProgressSystem?.CheckIfFTUEMomentCompleted(momentId) == true;

    private void Announce(string momentId, bool direction)
    {
        var action = _actionService!.Get<FTUEMomentUpdate>();
        action.ftueID = momentId;
        action.direction = direction;
        action.step = _episodeStepCounterSavedData?.CompletedStepCount ?? 0;
        _actionService.Dispatch(action);
    }

    private void OnContentInitialized(ContentInitializedAction action) => FollowEpisode(action.content, action.content.currentStageId);

    private void OnAdvanceStage(AdvanceStageStateAction action) => FollowEpisode(action.content, action.content.contentSavedData.currentStageId);

    /// <summary>The count starts anew with each episode; events and the holding stage have none of their own.</summary>
    private void FollowEpisode(IContent content, string stageId)
    {
        // A repeated notice of the episode already being counted stops here too, so its steps are
        // kept.
        if (_episodeStepCounterSavedData is not { } counter || content.IsEvent() || stageId == StandardContent.StageXXId || stageId == counter.CurrentEpisode)
            return;
        // Reset also empties the episode, so the new one has to be set after it. The other way
        // round CurrentEpisode would stay empty and the next notice would wipe the count again.
        counter.Reset();
        counter.SetCurrentEpisode(stageId);
    }
}

/// <summary>How many of the tutorial's steps the player has taken in the current episode.</summary>
[Record]
public class FTUEStepCounterSavedData : BaseSavedData
{
    [Stored] private string currentEpisode = "";

    /// <summary>The moments started, in order; one that was started twice stands twice.</summary>
    [Stored] private List<string> ftueStepNames = [];
    [Stored] private int completedStepCount;

    public FTUEStepCounterSavedData() { }

    public FTUEStepCounterSavedData(string savedId) : base(savedId) { }

    public string CurrentEpisode => currentEpisode;
    public int CompletedStepCount => completedStepCount;

    public void AddFTUEStep(string momentId)
    {
        ftueStepNames.Add(momentId);
        Save();
    }

    public void SetCompletedStepCount(int count)
    {
        completedStepCount = count;
        Save();
    }

    public void SetCurrentEpisode(string stageId)
    {
        currentEpisode = stageId;
        Save();
    }

    public override void Reset()
    {
        currentEpisode = "";
        ftueStepNames.Clear();
        completedStepCount = 0;
        base.Reset();
    }
}
