/*
 * Holds the load phases the sample adds to a run: injecting the scene, loading cutscenes, and
 * preparing, clearing or awaiting the canvas. Each phase is given its target by Initialize and its
 * services by Inject, then does its work in Load, and Cleanup drops the target, so a phase must be
 * initialized again before it is reused. The phases built on FrameworkLoadPhase do their work in
 * one Load call without callbacks, while InjectComponentsLoadPhase and CanvasInitializeUILoadPhase
 * take longer and report through the callbacks they were given.
 */
namespace Plovent.Tools;

/// <summary>Gives every component of the scene what it asks for, one root object a frame.</summary>
public class InjectComponentsLoadPhase : ILoadPhase
{
    private Action<IAsyncLoadable, float>? _progressCallback;
    private Action<IAsyncLoadable>? _completeCallback;
    private Component? _routineRunner;
    private Routine? _loadRoutine;
    private IResolver? _resolver;

    /// <summary>
    /// Supplies both the component that runs the routine and the resolver, which is why Inject has
    /// nothing to do here.
    /// </summary>
    public virtual void Initialize(HolmContext context) => (_routineRunner, _resolver) = (context, context.container);

    public virtual void Inject(IResolver resolver) { }

    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // A snapshot of the roots: objects added to the scene while the routine runs are not
        // injected by it.
        var roots = GameHost.Current.Scenes.Active.Roots.ToArray();
        // An empty scene is logged but not thrown; the routine then has nothing to inject and goes
        // straight to completion.
        if (roots.Length == 0)
            PloventLog.LogException(new InvalidOperationException("The scene has no root objects."));
        (_progressCallback, _completeCallback) = (onProgress, onComplete);
        _loadRoutine = _routineRunner!.StartRoutine(LoadSequence(roots));
    }

    public virtual void CancelLoad() => _loadRoutine?.Stop();

    public virtual void Cleanup() => (_progressCallback, _completeCallback, _routineRunner, _loadRoutine, _resolver) = (null, null, null, null, null);

    protected virtual IEnumerator LoadSequence(SceneObject[] roots)
    {
        for (var i = 0; i < roots.Length; i++)
        {
            roots[i].InjectRecursive(_resolver!);
            // The 1f keeps the division in floating point: the first of four roots reports 0.25,
            // where whole numbers would give 0.
            _progressCallback?.Invoke(this, (i + 1f) / roots.Length);
            // Spreads the work over frames; completion therefore comes one step after the last
            // root was injected.
            yield return null;
        }

        _completeCallback?.Invoke(this);
    }
}

/// <summary>Brings in the cutscenes of the current stage and arms their conditions.</summary>
public class LoadPlotPointDataLoadPhase : FrameworkLoadPhase
{
    private IPlotPointDataProvider _plotPointDataProvider = null!;
    private IPlotPointService _plotPointService = null!;
    private IActionService _actionService = null!;
    private IUserSavedData _userSavedData = null!;
    private IEntityResolver _entityResolver = null!;
    private Func<string, IStaticData[]>? _dataRetrieveFunc;

    public virtual void Initialize(Func<string, IStaticData[]> dataRetrieveFunc) => _dataRetrieveFunc = dataRetrieveFunc;

    public override void Inject(IResolver resolver)
    {
        _plotPointDataProvider = resolver.Resolve<IPlotPointDataProvider>();
        _plotPointService = resolver.Resolve<IPlotPointService>();
        _actionService = resolver.Resolve<IActionService>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
        _entityResolver = resolver.Resolve<IEntityResolver>();
    }

    public override void Cleanup() => _dataRetrieveFunc = null;

    protected override void Load()
    {
        // The stage is read when the phase runs and not in Initialize, so a stage set by an
        // earlier phase of the same run is the one that counts.
        var stageId = _entityResolver.Resolve<IContent>(_userSavedData.contentInstanceId).contentSavedData.currentStageId;
        if (string.IsNullOrEmpty(stageId))
            PloventLog.LogError("currentStageId is IsNullOrEmpty.");
        var records = _dataRetrieveFunc!(stageId);
        // Without records the phase still ends normally, but no plot points are loaded and
        // PlotPointsLoadedAction is not sent, so nothing may wait for that action on every stage.
        if (records.Length == 0)
        {
            PloventLog.Log($"No IPlotPointData associated with the IStage: {stageId}.");
            return;
        }

        foreach (var record in records.OfType<IPlotPointData>())
            _plotPointDataProvider.AddData(record);
        // The provider must hold the records before the service loads from it, and the action goes
        // out last, so listeners find the plot points loaded.
        _plotPointService.LoadPlotPoints();
        _actionService.Dispatch<PlotPointsLoadedAction>();
    }
}

/// <summary>Puts the loading view up.</summary>
public class CanvasInitializeLoadingViewLoadPhase : FrameworkLoadPhase
{
    private CanvasLoadingView? _canvasLoadingView;
    private IStartup _startup = null!;
    private IActionService _actionService = null!;

    public virtual void Initialize(CanvasLoadingView canvasLoadingView) => _canvasLoadingView = canvasLoadingView;

    public override void Inject(IResolver resolver) => (_startup, _actionService) = (resolver.Resolve<IStartup>(), resolver.Resolve<IActionService>());

    public override void Cleanup() => _canvasLoadingView = null;

    /// <summary>
    /// Initialize on the view also activates it and renews its subscriptions, so progress is shown
    /// from this phase on; phases placed before it run unseen by the view.
    /// </summary>
    protected override void Load() => _canvasLoadingView!.Initialize(_startup, _actionService);
}

/// <summary>Hides the cheats, or shows them again.</summary>
public class CanvasToggleDebugUILoadPhase : FrameworkLoadPhase
{
    private CanvasDebugToggle? _canvasDebugToggle;
    private bool _isActive;

    /// <summary>
    /// Each instance carries one target state, so hiding and showing within the same run takes two
    /// instances.
    /// </summary>
    public virtual void Initialize(CanvasDebugToggle? canvasDebugToggle, bool isActive) => (_canvasDebugToggle, _isActive) = (canvasDebugToggle, isActive);

    public override void Cleanup() => Initialize(null, false);

    /// <summary>
    /// A missing toggle makes this phase do nothing, so a scene without cheats needs no special
    /// case.
    /// </summary>
    protected override void Load() => _canvasDebugToggle?.Object.Active = _isActive;
}

/// <summary>Takes the dialogs of a content away before the content goes.</summary>
public class CanvasCleanupUILoadPhase : FrameworkLoadPhase
{
    private CanvasUI? _canvasUI;

    public virtual void Initialize(CanvasUI canvasUI) => _canvasUI = canvasUI;

    public override void Cleanup() => _canvasUI = null;

    /// <summary>
    /// Clears the dialogs and makes the canvas forget its content, so it must run while the old
    /// content is on its way out and not after a new one is initialized.
    /// </summary>
    protected override void Load() => _canvasUI!.Cleanup();
}

/// <summary>Waits until the content view has built its rows.</summary>
public class CanvasInitializeUILoadPhase : ILoadPhase
{
    private readonly Subscriptions _subscriptions = new();
    private CanvasContentView? _canvasContentView;
    private Action<IAsyncLoadable, float>? _loadProgressCallback;
    private Action<IAsyncLoadable>? _loadCompleteCallback;
    private IActionService _actionService = null!;

    public virtual void Initialize(CanvasContentView canvasContentView) => _canvasContentView = canvasContentView;

    public virtual void Inject(IResolver resolver) => _actionService = resolver.Resolve<IActionService>();

    /// <summary>
    /// Finishes at once if the view is already loaded, and otherwise passes on the view's own load
    /// actions until it completes.
    /// </summary>
    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        (_loadProgressCallback, _loadCompleteCallback) = (onProgress, onComplete);

        // The view starts with the content, phases ago, and may long be done.
        if (_canvasContentView!.isLoaded)
        {
            // A loaded view has no further completion to send, so subscribing now would leave the
            // run waiting. Full progress is reported first, as completion ends the phase.
            OnLoadProgress(1);
            OnLoadComplete();
            // Needed because PhaseLoader cleans the phase up inside the completion callback: the
            // view is null by now, and subscriptions made below would outlive the phase.
            return;
        }

        _subscriptions.Add<AsyncLoadProgressAction>(_actionService, OnAsyncLoadProgress, _canvasContentView);
        _subscriptions.Add<AsyncLoadCompleteAction>(_actionService, OnAsyncLoadComplete, _canvasContentView);
    }

    public virtual void CancelLoad() => Unsubscribe();

    /// <summary>
    /// May run while OnAsyncLoadComplete is still on the stack, and again from ClearLoadPhases;
    /// both steps can be repeated without effect.
    /// </summary>
    public virtual void Cleanup()
    {
        Unsubscribe();
        (_canvasContentView, _loadProgressCallback, _loadCompleteCallback) = (null, null, null);
    }

    protected virtual void OnAsyncLoadProgress(AsyncLoadProgressAction action) => OnLoadProgress(action.progress);

    protected virtual void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => OnLoadComplete();

    /// <summary>
    /// Passes on this phase as the loadable and not the view, so whoever shows the progress names
    /// the phase.
    /// </summary>
    protected virtual void OnLoadProgress(float progress) => _loadProgressCallback?.Invoke(this, progress);

    /// <summary>
    /// The callback can lead straight to Cleanup, so nothing after this call may rely on the
    /// fields.
    /// </summary>
    protected virtual void OnLoadComplete() => _loadCompleteCallback?.Invoke(this);

    protected virtual void Unsubscribe() => _subscriptions.Clear();
}
