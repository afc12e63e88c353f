namespace StorySequence.Experimental;

/// <summary>Puts a script on the screen.</summary>
public delegate void PlayAction(IStorySequencePlayer player, IStorySequenceScript? script, IStorySequenceTranslation translation);

/// <summary>Tells whether a cutscene is on and lets others know when one starts.</summary>
public interface IStorySequenceService
{
    IPlotPointSequenceCollectionData? characterIntroductionCollectionData { get; }

    /// <summary>Written only by the cutscene screen.</summary>
    bool IsShowingSequence { get; set; }

    /// <summary>Whether a cutscene shows, or waits for the screen.</summary>
    bool IsBusy { get; }

    PlayAction? OnPlayAction { get; set; }

    /// <summary>The last cutscene that was asked for is over.</summary>
    Action? OnStorySequenceQueueCompleteAction { get; set; }

    void MuteStorySequenceMusic(bool mute);
}

/// <summary>
/// Arms the conditions of the cutscenes not seen yet, plays those that fire one after the other, and remembers them. A cutscene waits
/// for a load and a battle; while it shows or waits, it holds the screen. Each stays to be shown until its end: the next load asks for it again.
/// </summary>
public class StorySequenceService : BindingService, IPlotPointService, IStorySequenceService
{
    private const string localeCode = "en";

    private readonly Queue<IStorySequenceScript?> _sequenceQueue = new();
    private IResolver _resolver = null!;
    private IActionService _actionService = null!;
    private IPlotPointDataProvider _plotPointDataProvider = null!;
    private StorySequencePlayer? _storySequencePlayer;

    /// <summary>A new run of a live event tells its story from the beginning.</summary>
    private bool _beginsAnew;

    public virtual IPlotPointSequenceCollectionData? activeSequenceCollectionData { get; private set; }
    public virtual IPlotPointSequenceCollectionData? characterIntroductionCollectionData { get; private set; }
    public bool IsShowingSequence { get; set; }
    public bool IsBusy => IsShowingSequence || _sequenceQueue.Count > 0;
    public PlayAction? OnPlayAction { get; set; }
    public Action? OnStorySequenceQueueCompleteAction { get; set; }

    private IEnumerable<IPlotPointSequenceCollectionData> Collections =>
        new[] { activeSequenceCollectionData, characterIntroductionCollectionData }.OfType<IPlotPointSequenceCollectionData>();

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _resolver = resolver;
        _plotPointDataProvider = resolver.Resolve<IPlotPointDataProvider>();
        _actionService = resolver.Resolve<IActionService>();
    }

    public override void Initialize(Action<IService>? callback = null)
    {
        _storySequencePlayer = GameHost.Current.Scenes.Find<StorySequencePlayer>();
        if (_storySequencePlayer is { } player)
        {
            player.OnSequenceQueued += OnStorySequenceQueued;
            player.OnSequenceLoaded += OnStorySequenceLoaded;
            player.OnSequenceStarted += OnStorySequenceStarted;
            player.OnSequenceCompleted += OnStorySequenceCompleted;
            player.OnSequenceEnded += OnStorySequenceEnded;
            player.OnFramePlayed += OnStorySequenceFramePlayed;
            player.OnDialogSequenceAnalyticsEventReady += OnDialogSequenceAnalyticsEventReady;
        }
        _actionService.Subscribe<SetStorySequencePlaybackAvailabilityAction>(OnSetStorySequencePlaybackAvailability);
        _actionService.Subscribe<NewContentStateAction>(OnNewContent);
        _actionService.Subscribe<AdvanceStageStateAction>(OnAdvanceStage);
        _actionService.Subscribe<ClearContentAction>(OnClearContent);
        _actionService.Subscribe<StorySequencesLoadedAction>(OnPlotPointsLoaded);
        ScreenTurns.Current.Ticked += PlayNext;
        callback?.Invoke(this);
    }

    public override void Cleanup()
    {
        if (_storySequencePlayer is { } player)
        {
            player.OnSequenceQueued -= OnStorySequenceQueued;
            player.OnSequenceLoaded -= OnStorySequenceLoaded;
            player.OnSequenceStarted -= OnStorySequenceStarted;
            player.OnSequenceCompleted -= OnStorySequenceCompleted;
            player.OnSequenceEnded -= OnStorySequenceEnded;
            player.OnFramePlayed -= OnStorySequenceFramePlayed;
            player.OnDialogSequenceAnalyticsEventReady -= OnDialogSequenceAnalyticsEventReady;
        }
        _actionService.Unsubscribe<SetStorySequencePlaybackAvailabilityAction>(OnSetStorySequencePlaybackAvailability);
        _actionService.Unsubscribe<NewContentStateAction>(OnNewContent);
        _actionService.Unsubscribe<AdvanceStageStateAction>(OnAdvanceStage);
        _actionService.Unsubscribe<ClearContentAction>(OnClearContent);
        _actionService.Unsubscribe<StorySequencesLoadedAction>(OnPlotPointsLoaded);
        ScreenTurns.Current.Ticked -= PlayNext;
        ScreenTurns.Current.Release(this);
        base.Cleanup();
    }

    /// <summary>A stage may have no story, and a game no introductions: what there is, is armed.</summary>
    public void LoadPlotPoints()
    {
        activeSequenceCollectionData = _plotPointDataProvider.GetAllData<IPlotPointSequenceCollectionData>().LastOrDefault(collection => collection.associatedStageId.Length > 0);
        foreach (var collection in Collections)
            BindSavedData(collection);
        if (_beginsAnew)
            activeSequenceCollectionData?.savedData.Reset();
        _beginsAnew = false;
        var loaded = _actionService.Get<SequenceCollectionLoadedAction>();
        loaded.plotPointSequenceCollectionData = activeSequenceCollectionData!;
        _actionService.Dispatch(loaded);

        foreach (var collection in Collections)
            foreach (var activator in collection.activators)
                if (!collection.savedData.completedSequenceIds.Concat(collection.savedData.stillToShowIds).Contains(activator.storySequenceId))
                    Arm(activator.plotPointActivationConditionId);
    }

    public void BindCharacterIntroductionCollection(string collectionId)
    {
        characterIntroductionCollectionData = _plotPointDataProvider.GetData<IPlotPointSequenceCollectionData>(collectionId);
        if (characterIntroductionCollectionData is { } collection)
            BindSavedData(collection);
    }

    /// <summary>A condition fires once a load.</summary>
    public void ActivatePlotPoint(IPlotPointActivationCondition condition)
    {
        if (!(TryActivate(activeSequenceCollectionData, condition) | TryActivate(characterIntroductionCollectionData, condition)))
            PloventLog.LogWarning($"<b>[PLOT POINT]</b>: There is no IPlotPointActivationCondition with staticDataId : {condition.staticDataId} currently loaded.");
    }

    /// <summary>Plays a script at once, or when those before it are over and the screen is free.</summary>
    public void QueueSequence(IStorySequenceScript? script)
    {
        _sequenceQueue.Enqueue(script);
        ScreenTurns.Current.Hold(ScreenHolder.Cutscene, this);
        PlayNext();
    }

    public void ClearQueuedSequences()
    {
        _sequenceQueue.Clear();
        CheckQueuedSequences();
    }

    public void SequenceQueueComplete() => OnStorySequenceQueueCompleteAction.Each();

    public void MuteStorySequenceMusic(bool mute) => _storySequencePlayer?.MuteStorySequenceMusic(mute);

    /// <summary>The record of the introductions stays for good.</summary>
    public virtual void CleanupPlotPoints(bool deleteSavedData)
    {
        ClearQueuedSequences();
        _plotPointDataProvider.Cleanup();
        CleanupSequenceCollection(activeSequenceCollectionData, "_activeSequenceCollectionData", deleteSavedData);
        CleanupSequenceCollection(characterIntroductionCollectionData, "_characterIntroductionCollectionData", deleteSavedData: false);
        activeSequenceCollectionData = characterIntroductionCollectionData = null;
        // A cutscene that is on plays to its end, and is taken down then.
        if (!IsShowingSequence)
            _storySequencePlayer?.Cleanup();
        _actionService.Dispatch<StorySequencesClearedAction>();
    }

    protected virtual void OnStorySequenceQueued(IStorySequenceScript script) => Announce<StorySequenceQueuedAction>(script);

    protected virtual void OnStorySequenceLoaded(IStorySequenceScript script) => Announce<StorySequenceLoadedAction>(script);

    protected virtual void OnStorySequenceStarted(IStorySequenceScript script) => Announce<StorySequenceStartedAction>(script);

    protected virtual void OnStorySequenceCompleted(IStorySequenceScript script)
    {
        AddCompletedSequenceToSavedData(script);
        // A listener that fails must not keep the screen held.
        GameHost.Current.Guard(() => Announce<StorySequenceCompletedAction>(script));
        CheckQueuedSequences();
    }

    /// <summary>What a player cuts short counts as seen; the queue is left alone.</summary>
    protected virtual void OnStorySequenceEnded(IStorySequenceScript script)
    {
        AddCompletedSequenceToSavedData(script);
        Announce<StorySequenceEndedAction>(script);
    }

    protected virtual void OnStorySequenceFramePlayed(IStorySequenceFrame frame, int index)
    {
        var action = _actionService.Get<StorySequenceFramePlayedAction>();
        (action.storySequenceFrame, action.index) = (frame, index);
        _actionService.Dispatch(action);
    }

    protected virtual void OnDialogSequenceAnalyticsEventReady(DialogSequenceAnalyticsData data)
    {
        var action = _actionService.Get<DialogSequenceAnalyticsAction>();
        action.Data = data;
        _actionService.Dispatch(action);
    }

    /// <summary>This service asks the <see cref="ScreenTurns"/> instead.</summary>
    protected virtual void OnSetStorySequencePlaybackAvailability(SetStorySequencePlaybackAvailabilityAction action) { }

    /// <summary>Newcomers are introduced before they have their say.</summary>
    protected virtual void OnPlotPointsLoaded(StorySequencesLoadedAction action)
    {
        foreach (var collection in Collections.Reverse())
            foreach (var id in collection.savedData.stillToShowIds.Where(collection.Contains))
                QueueSequence(_plotPointDataProvider.GetData<IStorySequenceScript>(id));
    }

    private void BindSavedData(IPlotPointSequenceCollectionData collection)
    {
        if (_resolver.CanResolve<IPlotPointSequenceCollectionSavedData>(collection.id))
            UnbindObject(_resolver.Resolve<IPlotPointSequenceCollectionSavedData>(collection.id), collection.id);
        BindObject(new PlotPointSequenceCollectionSavedData(collection.id), collection.id);
        collection.savedData = _resolver.Resolve<IPlotPointSequenceCollectionSavedData>(collection.id);
    }

    private void Arm(string conditionId)
    {
        // Both collections may name one condition.
        if (_resolver.CanResolve<IPlotPointActivationCondition>(conditionId) || _plotPointDataProvider.GetData<IPlotPointActivationConditionData>(conditionId) is not { } data)
            return;
        BindObject(data.CreateCondition(), conditionId);
        _resolver.Resolve<IPlotPointActivationCondition>(conditionId).Subscribe();
    }

    private bool TryActivate(IPlotPointSequenceCollectionData? collection, IPlotPointActivationCondition condition)
    {
        if (collection is null)
            PloventLog.LogWarning("<b>[PLOT POINT]</b>: There is no plotPointSequenceCollectionData currently loaded.");
        if (collection?.SequenceIdOf(condition) is not { } sequenceId)
            return false;
        condition.Unsubscribe();
        UnbindObject(condition, condition.staticDataId);
        collection.savedData.AddStillToShow(sequenceId);
        QueueSequence(_plotPointDataProvider.GetData<IStorySequenceScript>(sequenceId));
        return true;
    }

    private void PlayNext()
    {
        if (IsShowingSequence || _sequenceQueue.Count == 0 || !ScreenTurns.Current.MayTellStory)
            return;
        var script = _sequenceQueue.Dequeue();
        if (_storySequencePlayer is { } player)
            PlaySequence(player, script);
        if (IsShowingSequence)
        {
            ScreenTurns.Current.CountInRow();
            return;
        }
        // It could not be shown: it does not count as seen, and holds nobody up.
        if (script is not null)
            Announce<StorySequenceEndedAction>(script);
        CheckQueuedSequences();
    }

    private void PlaySequence(StorySequencePlayer player, IStorySequenceScript? script) =>
        GameHost.Current.Guard(() => OnPlayAction?.Invoke(player, script, new StorySequenceTranslationBlocker(new StorySequenceLocale(localeCode))));

    private void CheckQueuedSequences()
    {
        if (IsBusy)
        {
            PlayNext();
            return;
        }
        ScreenTurns.Current.Release(this);
        SequenceQueueComplete();
    }

    private void AddCompletedSequenceToSavedData(IStorySequenceScript script) =>
        Collections.FirstOrDefault(collection => collection.Contains(script.id))?.savedData.AddCompletedSequence(script.id);

    private void Announce<TAction>(IStorySequenceScript script) where TAction : StorySequenceAction
    {
        var action = _actionService.Get<TAction>();
        action.sequenceScript = script;
        _actionService.Dispatch(action);
    }

    private void OnNewContent(NewContentStateAction action) => _beginsAnew = action.content is IEventContent;

    private void OnAdvanceStage(AdvanceStageStateAction action) => CleanupPlotPoints(deleteSavedData: true);

    private void OnClearContent(ClearContentAction action)
    {
        _beginsAnew = false;
        CleanupPlotPoints(deleteSavedData: false);
    }

    private void CleanupSequenceCollection(IPlotPointSequenceCollectionData? collection, string name, bool deleteSavedData)
    {
        if (collection is null)
        {
            Log.Info($"{name} was already null when CleanupPlotPoints was called.");
            return;
        }
        foreach (var id in collection.activators.Select(activator => activator.plotPointActivationConditionId).Where(_resolver.CanResolve<IPlotPointActivationCondition>))
        {
            var condition = _resolver.Resolve<IPlotPointActivationCondition>(id);
            condition.Cleanup();
            UnbindObject(condition, id);
        }
        UnbindObject(collection.savedData, collection.id);
        if (deleteSavedData)
            collection.savedData.Delete();
        collection.savedData = null!;
    }
}

/// <summary>A table without texts: the game's lines are terms, like all its texts.</summary>
public class StorySequenceTranslationBlocker(StorySequenceLocale locale) : IStorySequenceTranslation
{
    public StorySequenceLocale Locale => locale;

    public void LoadTranslationData(StorySequenceLocale tableLocale, string csvText) { }

    public void UnloadAll() { }

    public string GetText(string key) => "";
}
