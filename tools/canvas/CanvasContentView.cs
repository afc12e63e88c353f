/*
 * Loads the canvas for one content and reports the progress through the action service. A
 * ContentInitializedAction starts Initialize, and InitializeView then fills the panels one after
 * another; a ClearContentAction empties them. A change of stage takes a shorter path:
 * AdvanceStageStateAction clears the stage panel, and StageInitializedAction refills that panel
 * alone. Both paths end in OnInitializationComplete, which raises isLoaded, while CleanupView and
 * OnAdvanceStage lower it.
 */
namespace Plovent.Tools;

/// <summary>Fills every panel of the canvas for the content that is loaded, and tells the start-up how far it is.</summary>
public class CanvasContentView : CanvasRowView<IContent>
{
    [Stored] public CanvasStagePanel _stagePanel = null!;
    [Stored] public CanvasCollectorPanel _collectorPanel = null!;
    [Stored] public CanvasCurrencyPanel _currencyPanel = null!;
    [Stored] public CanvasUpgradeableCurrencyPanel _upgradeableCurrencyPanel = null!;
    [Stored] public CanvasTimedTrackPanel _timedTrackPanel = null!;
    [Stored] public CanvasGoalTrackPanel _goalTrackPanel = null!;
    [Stored] public CanvasMilestoneTrackPanel _milestoneTrackPanel = null!;
    [Stored] public CanvasBoostPanel _boostPanel = null!;
    [Stored] public CanvasTimedBoostPanel _timedBoostPanel = null!;
    [Stored] public CanvasEventPanel _eventPanel = null!;
    [Stored] public CanvasTimedRewardPanel _timedRewardPanel = null!;
    [Stored] public CanvasMilestonePanel _milestonePanel = null!;

    private IEventService _eventService = null!;
    /// <summary>
    /// This view and the next are created by their populate steps and have no panel of their own.
    /// They are null until then, and stay null if no view is created, which is why they are called
    /// with "?.".
    /// </summary>
    private CanvasTradeView? _tradeView;
    private CanvasReturnToMainContentView? _returnToMainContentView;

    /// <summary>Whether the panels show the content and the stage that were loaded last.</summary>
    public bool isLoaded { get; private set; }

    /// <summary>The steps in which the panels are filled.</summary>
    protected virtual float numViewTypes => 14;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _eventService = resolver.Resolve<IEventService>();
        // This action is what starts a load, so it has to be heard before there is any content.
        // The subscriptions in InitializeEntities come later, as part of a load.
        _actionService!.Subscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService.Subscribe<ClearContentAction>(OnClearContent);
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        Listen<CurrencyAction>(OnCurrency);
        Listen<StageInitializedAction>(OnStageInitialized);
        Listen<AdvanceStageStateAction>(OnAdvanceStage);
        return Done(onProgress);
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        // The number of entries has to equal numViewTypes, here 14, which is handed to Step as the
        // total. Whoever adds or removes a step has to change both, or the reported progress no
        // longer fits the work.
        Func<Action<float>, IEnumerator>[] steps =
        [
            PopulateStageView, PopulateCollectorViews, PopulateCurrencyViews, PopulateUpgradeableCurrencyViews, PopulateTimedTrackView,
            PopulateGoalTrackView, PopulateMilestoneTrackView, PopulateBoostViews, PopulateTimedBoostViews, PopulateTimedRewardView,
            PopulateTradeViews, PopulateEventViews, PopulateMilestoneViews, PopulateBackToMainContentView,
        ];
        // Each step is yielded, so the next one starts when the one before has finished.
        for (var step = 0; step < steps.Length; step++)
            yield return steps[step](Step(onProgress, step, numViewTypes));
    }

    protected override void CleanupView()
    {
        // Lowered before the panels are emptied, so that nothing called during the cleanup finds
        // isLoaded still true.
        isLoaded = false;
        _stagePanel.CleanupEntityViews();
        _collectorPanel.CleanupEntityViews();
        _boostPanel.CleanupEntityViews();
        _timedBoostPanel.CleanupEntityViews();
        _upgradeableCurrencyPanel.CleanupEntityViews();
        _currencyPanel.CleanupEntityViews();
        _eventPanel.CleanupEntityViews();
        _timedRewardPanel.CleanupEntityViews();
        _milestonePanel.CleanupEntityViews();
        _timedTrackPanel.CleanupEntityViews();
        _goalTrackPanel.CleanupEntityViews();
        _milestoneTrackPanel.CleanupEntityViews();
        _tradeView?.Cleanup();
        _returnToMainContentView?.Cleanup();
    }

    protected virtual void OnContentInitialized(ContentInitializedAction action) =>
        Initialize(action.content.instanceId, OnInitializationProgress, OnInitializationComplete);

    /// <summary>
    /// Fills the stage panel alone; the other panels keep their views when the stage changes.
    /// </summary>
    protected virtual void OnStageInitialized(StageInitializedAction action) => Refill(PopulateNewStage(action.stage));

    protected virtual void OnInitializationProgress(IAsyncLoadable loadable, float progress) => _actionService!.DispatchLoadProgress(this, loadable, progress);

    protected virtual void OnInitializationComplete(IAsyncLoadable loadable)
    {
        // Set before the dispatch, so that a listener to the completed load already reads true.
        isLoaded = true;
        _actionService!.DispatchLoadComplete(this, loadable);
    }

    protected virtual void OnClearContent(ClearContentAction action) => Cleanup();

    /// <summary>
    /// From here until the new stage has been filled in, isLoaded is false and the stage panel
    /// shows no stage.
    /// </summary>
    protected virtual void OnAdvanceStage(AdvanceStageStateAction action)
    {
        isLoaded = false;
        _stagePanel.CleanupEntityViews();
    }

    protected virtual void OnCurrency(CurrencyAction action)
    {
        // The order of the cards can depend on what the player owns, so a change to one card sorts
        // them all again. Plain currencies have no such order.
        if (action.currency is IUpgradeableCurrency)
            _upgradeableCurrencyPanel.ReorderUpgradeableCurrencies();
    }

    /// <summary>
    /// The panel takes an array, so the single current stage is wrapped in one.
    /// </summary>
    protected virtual IEnumerator PopulateStageView(Action<float> onProgress) => _stagePanel.CreateEntityViews([entity.currentStage], onProgress);

    protected virtual IEnumerator PopulateCollectorViews(Action<float> onProgress) => _collectorPanel.CreateEntityViews(All<ICollectorEntity>(), onProgress);

    /// <summary>
    /// Upgradeable currencies are also found as ICurrency. They are left out here because they have
    /// a panel of their own and would be shown twice. The rest is sorted by instanceId, highest
    /// first.
    /// </summary>
    protected virtual IEnumerator PopulateCurrencyViews(Action<float> onProgress) => _currencyPanel.CreateEntityViews(
        [.. All<ICurrency>().Where(currency => currency is not IUpgradeableCurrency).OrderByDescending(currency => currency.instanceId)], onProgress);

    protected virtual IEnumerator PopulateUpgradeableCurrencyViews(Action<float> onProgress) =>
        _upgradeableCurrencyPanel.CreateEntityViews(All<IUpgradeableCurrency>(), onProgress);

    protected virtual IEnumerator PopulateTimedTrackView(Action<float> onProgress) => _timedTrackPanel.CreateEntityViews(All<ITimedTrack>(), onProgress);

    protected virtual IEnumerator PopulateGoalTrackView(Action<float> onProgress) => _goalTrackPanel.CreateEntityViews(Untimed<IGoalTrack>(), onProgress);

    protected virtual IEnumerator PopulateMilestoneTrackView(Action<float> onProgress) =>
        _milestoneTrackPanel.CreateEntityViews(Untimed<IMilestoneTrack>(), onProgress);

    /// <summary>
    /// Timed boosts are IBoosts as well and go to the other panel, with its bar and clock.
    /// </summary>
    protected virtual IEnumerator PopulateBoostViews(Action<float> onProgress) =>
        _boostPanel.CreateEntityViews([.. All<IBoost>().Where(boost => boost is not ITimedBoost)], onProgress);

    /// <summary>
    /// The spread copies the timed boosts into an IBoost array, the type that this panel takes.
    /// </summary>
    protected virtual IEnumerator PopulateTimedBoostViews(Action<float> onProgress) => _timedBoostPanel.CreateEntityViews([.. All<ITimedBoost>()], onProgress);

    protected virtual IEnumerator PopulateTimedRewardView(Action<float> onProgress) => _timedRewardPanel.CreateEntityViews(All<ITimedReward>(), onProgress);

    protected virtual IEnumerator PopulateTradeViews(Action<float> onProgress)
    {
        if (All<ITrade>() is { Length: > 0 } trades)
        {
            // One view serves all trades together, unlike the panels, which make a view for each
            // entity. The callback stores it before Initialize is called on the next line.
            yield return CreateViews<CanvasTradeView>(1, Step(onProgress, 0, 2), views => _tradeView = views.FirstOrDefault());
            _tradeView?.Initialize(trades, entity);
        }
        else
        {
            PloventLog.Log("Failed to create TradeViews since no trade data was found");
        }

        onProgress(1);
    }

    protected virtual IEnumerator PopulateEventViews(Action<float> onProgress)
    {
        // Inside an event's own content no rows for events are listed.
        var events = entity is IEventContent ? [] : All<IEventSettings>();
        yield return _eventPanel.CreateEntityViews([.. events.OrderBy(settings => settings.staticDataId, StringComparer.InvariantCultureIgnoreCase)], onProgress);
        // CreateEntityViews has just hidden the panel because it got no entities, so it has to be
        // switched on afterwards, not before.
        if (entity is IEventContent)
            _eventPanel.Object.Active = true;
    }

    /// <summary>
    /// Content that is no event yields null here, which becomes an empty array, and the panel hides
    /// itself. For an event, each milestone is resolved to its entity by its staticDataId.
    /// </summary>
    protected virtual IEnumerator PopulateMilestoneViews(Action<float> onProgress) => _milestonePanel.CreateEntityViews(
        Array.ConvertAll((entity as IEventContent)?.milestones ?? [], milestone => _entityResolver!.Resolve<IMilestone>(milestone.staticDataId)), onProgress);

    protected virtual IEnumerator PopulateBackToMainContentView(Action<float> onProgress)
    {
        // The view is created for any content and then hidden unless this is an event whose
        // settings are found. Creating it reports no progress; the step reports 1 at its end.
        yield return CreateViews<CanvasReturnToMainContentView>(1, null, views => _returnToMainContentView = views.FirstOrDefault());
        if (entity is IEventContent && _eventService.GetEventSettings(entity.instanceId) is { } settings)
            _returnToMainContentView?.Initialize(settings);
        else
            _returnToMainContentView?.Object.Active = false;
        onProgress(1);
    }

    /// <summary>
    /// Uses the same progress and completion handlers as a full load, with this view as the
    /// loadable, so listeners get the same signals for a new stage.
    /// </summary>
    private IEnumerator PopulateNewStage(IStage stage)
    {
        yield return _stagePanel.CreateEntityViews([stage], progress => OnInitializationProgress(this, progress));
        OnInitializationComplete(this);
    }

    private T[] All<T>() where T : IEntity => _entityResolver!.ResolveAll<T>();

    /// <summary>A track that a timed track runs is shown inside that one.</summary>
    private T[] Untimed<T>() where T : class, ITrack
    {
        // Compares by reference: if a timed track runs goal track A, and A and B exist, only B is
        // returned, since A appears within the timed track's view.
        var timed = All<ITimedTrack>();
        return Array.FindAll(All<T>(), track => !Array.Exists(timed, outer => ReferenceEquals(outer.activatable, track)));
    }
}
