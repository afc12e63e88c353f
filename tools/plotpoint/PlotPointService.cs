/*
 * Connects the cutscene player with the stored cutscenes of a stage. LoadPlotPoints picks the
 * collection, binds its saved data and subscribes the activation conditions of sequences not yet
 * completed; ActivatePlotPoint then takes a condition that is due and passes its sequence to the
 * player. The player's events go out again as dispatched actions, and the end of a sequence is
 * also written to the saved data. Advancing the stage or clearing content takes the loaded
 * collection down. Inject must run first, as the other steps use what it resolves.
 */
namespace Plovent.Implementation;

/// <summary>Arms the conditions of the stage's unseen cutscenes, hands the player those that are due, and remembers what was seen.</summary>
public class PlotPointService : BindingService, IPlotPointService
{
    private const string LogPrefix = BasePlotPointController.LogPrefix;

    private readonly Subscriptions _subscriptions = new();
    private IPlotPointController _plotPointController = null!;
    private IPlotPointDataProvider _plotPointDataProvider = null!;
    private IActionService _actionService = null!;
    private IResolver _resolver = null!;
    /// <summary>
    /// Null while no collection is loaded; activation and cleanup test it before they touch the
    /// rest.
    /// </summary>
    private IPlotPointSequenceCollectionData? _activeSequenceCollectionData;

    public virtual IPlotPointSequenceCollectionData? activeSequenceCollectionData => _activeSequenceCollectionData;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _resolver = resolver;
        _plotPointController = resolver.Resolve<IPlotPointController>();
        _plotPointDataProvider = resolver.Resolve<IPlotPointDataProvider>();
        _actionService = resolver.Resolve<IActionService>();
    }

    public override void Initialize(Action<IService>? callback = null)
    {
        _plotPointController.onSequenceQueued += OnPlotPointSequenceQueued;
        _plotPointController.onSequenceLoaded += OnPlotPointSequenceLoaded;
        _plotPointController.onSequenceStarted += OnPlotPointSequenceStarted;
        _plotPointController.onSequenceCompleted += OnPlotPointSequenceCompleted;
        _plotPointController.onSequenceEnded += OnPlotPointSequenceEnded;
        _plotPointController.onFramePlayed += OnPlotPointFramePlayed;
        _subscriptions.Add<SetPlotPointPlaybackAvailabilityAction>(_actionService, OnSetPlotPointPlaybackAvailability);
        _subscriptions.Add<AdvanceStageStateAction>(_actionService, OnAdvanceStage);
        _subscriptions.Add<ClearContentAction>(_actionService, OnClearContent);
        callback?.Invoke(this);
    }

    public override void Cleanup()
    {
        // The handlers must come off while the controller is still held, so the references are
        // dropped only afterwards. Each handler added in Initialize needs its counterpart here.
        _subscriptions.Clear();
        _plotPointController.onSequenceQueued -= OnPlotPointSequenceQueued;
        _plotPointController.onSequenceLoaded -= OnPlotPointSequenceLoaded;
        _plotPointController.onSequenceStarted -= OnPlotPointSequenceStarted;
        _plotPointController.onSequenceCompleted -= OnPlotPointSequenceCompleted;
        _plotPointController.onSequenceEnded -= OnPlotPointSequenceEnded;
        _plotPointController.onFramePlayed -= OnPlotPointFramePlayed;
        (_resolver, _plotPointController, _plotPointDataProvider, _actionService) = (null!, null!, null!, null!);
        base.Cleanup();
    }

    public virtual void LoadPlotPoints()
    {
        // Must come first, since the conditions are chosen by the collection's activators and its
        // saved data.
        LoadSequenceCollection();
        LoadActivationCondition();
    }

    public virtual void ActivatePlotPoint(IPlotPointActivationCondition condition)
    {
        if (_activeSequenceCollectionData is null)
        {
            PloventLog.LogWarning(LogPrefix + "There is no activeSequenceCollectionData currently loaded.");
            return;
        }

        var id = condition.staticDataId;
        var activator = Array.Find(_activeSequenceCollectionData.activators, activator => activator.plotPointActivationConditionId == id);
        // An activator may still name the condition when the resolver no longer holds it, as after
        // an earlier activation. Both must be there, or the same sequence could be queued again.
        if (activator is null || !_resolver.CanResolve<IPlotPointActivationCondition>(id))
        {
            PloventLog.LogWarning($"{LogPrefix}There is no IPlotPointActivationCondition with staticDataId : {id} currently loaded.");
            return;
        }

        // Retired first: a sequence may end at once, and with it the stage.
        condition.Unsubscribe();
        UnbindObject(condition, id);
        QueueSequence(_plotPointDataProvider.GetData<IPlotPointSequenceData>(activator.storySequenceId));
    }

    /// <summary>
    /// A null queues nothing; the player then tries to start what is already waiting.
    /// </summary>
    protected virtual void QueueSequence(IPlotPointSequenceData? sequenceData) => _plotPointController.Play(sequenceData);

    protected virtual void OnPlotPointSequenceQueued(IPlotPointSequenceData sequenceData) => Relay<PlotPointSequenceQueuedAction>(sequenceData);

    protected virtual void OnPlotPointSequenceLoaded(IPlotPointSequenceData sequenceData) => Relay<PlotPointSequenceLoadedAction>(sequenceData);

    protected virtual void OnPlotPointSequenceStarted(IPlotPointSequenceData sequenceData) => Relay<PlotPointSequenceStartedAction>(sequenceData);

    protected virtual void OnPlotPointSequenceCompleted(IPlotPointSequenceData sequenceData) => Relay<PlotPointSequenceCompletedAction>(sequenceData);

    protected virtual void OnPlotPointSequenceEnded(IPlotPointSequenceData sequenceData)
    {
        // Recorded before the relay, because a listener may answer by clearing the stage, which
        // drops the collection. Every end reported while a collection is loaded counts as seen,
        // even without completion.
        _activeSequenceCollectionData?.savedData.AddCompletedSequence(sequenceData.id);
        Relay<PlotPointSequenceEndedAction>(sequenceData);
    }

    protected virtual void OnPlotPointFramePlayed(IPlotPointFrameData frameData, int index)
    {
        var action = _actionService.Get<PlotPointFramePlayedAction>();
        action.index = index;
        action.plotPointFrameData = frameData;
        _actionService.Dispatch(action);
    }

    protected virtual void OnSetPlotPointPlaybackAvailability(SetPlotPointPlaybackAvailabilityAction action)
    {
        // With PlotPointController, Resume may start a waiting sequence at once.
        if (action.canPlay)
            _plotPointController.Resume();
        else
            _plotPointController.Pause();
    }

    protected virtual void LoadSequenceCollection()
    {
        // Only the first collection counts. With none, the field becomes null and
        // LoadActivationCondition finds nothing to go through.
        if ((_activeSequenceCollectionData = _plotPointDataProvider.GetAllData<IPlotPointSequenceCollectionData>().FirstOrDefault()) is not { } collection)
            return;
        BindObject(new PlotPointSequenceCollectionSavedData(collection.id), collection.id);
        collection.savedData = _resolver.Resolve<IPlotPointSequenceCollectionSavedData>(collection.id);
    }

    protected virtual void LoadActivationCondition()
    {
        foreach (var activator in _activeSequenceCollectionData?.activators ?? [])
        {
            // Passes over sequences already completed and conditions without data: if A is
            // completed and B is not, only B's condition is bound.
            if (_activeSequenceCollectionData!.savedData.completedSequenceIds.Contains(activator.storySequenceId)
                || _plotPointDataProvider.GetData<IPlotPointActivationConditionData>(activator.plotPointActivationConditionId) is not { } data)
                continue;
            BindObject(data.CreateCondition(), data.id);
            _resolver.Resolve<IPlotPointActivationCondition>(data.id).Subscribe();
        }
    }

    /// <summary>
    /// The stage is left behind, so its record of seen sequences goes too; clearing content keeps
    /// that record.
    /// </summary>
    protected virtual void OnAdvanceStage(AdvanceStageStateAction action) => CleanupPlotPoints(deleteSavedData: true);

    protected virtual void OnClearContent(ClearContentAction action) => CleanupPlotPoints(deleteSavedData: false);

    protected virtual void CleanupPlotPoints(bool deleteSavedData)
    {
        _plotPointDataProvider.Cleanup();
        // The provider is cleaned up in any case. The rest needs a collection, so a second call
        // dispatches no further PlotPointsClearedAction.
        if (_activeSequenceCollectionData is null)
            return;
        // Conditions go first, as their ids come from the collection, which the next step drops.
        CleanupActivationCondition();
        CleanupSequenceCollection(deleteSavedData);
        _actionService.Dispatch<PlotPointsClearedAction>();
    }

    protected virtual void CleanupSequenceCollection(bool deleteSavedData)
    {
        var collection = _activeSequenceCollectionData!;
        // The player is cleaned up while the saved data is still attached, because an end reported
        // from there would still be written to it.
        _plotPointController.Cleanup();
        UnbindObject(collection.savedData, collection.id);
        if (deleteSavedData)
            collection.savedData.Delete();
        collection.savedData = null!;
        _activeSequenceCollectionData = null;
    }

    protected virtual void CleanupActivationCondition()
    {
        foreach (var id in _activeSequenceCollectionData!.activators.Select(activator => activator.plotPointActivationConditionId))
        {
            // Conditions that were skipped at loading or already activated have no binding to
            // remove.
            if (!_resolver.CanResolve<IPlotPointActivationCondition>(id))
                continue;
            var condition = _resolver.Resolve<IPlotPointActivationCondition>(id);
            condition.Cleanup();
            UnbindObject(condition, id);
        }
    }

    private void Relay<TAction>(IPlotPointSequenceData sequenceData) where TAction : PlotPointSequenceAction
    {
        // The payload is set before the dispatch, since listeners receive it through the action.
        var action = _actionService.Get<TAction>();
        action.sequenceData = sequenceData;
        _actionService.Dispatch(action);
    }
}
