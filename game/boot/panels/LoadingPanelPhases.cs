/*
 * Puts the loading panel up at the start of a run and takes it down at the end. Both phases should
 * be given the same controller: the first lets it subscribe and show its panel, the last completes
 * the loading and then, in its own Cleanup, ends the subscriptions. Each reports completion as
 * soon as the controller has been called, and without a controller the phases simply pass.
 */
namespace Vessick.Simulation;

/// <summary>The first phase of a run: the loading panel goes up, that of the event when the run leads into one.</summary>
public class InitializeLoadingPanelLoadPhase : ConstructedLoadPhase
{
    /// <summary>
    /// Compared with the start of the content id, ignoring case: "EV1" and "mi_a" count as events,
    /// "main" does not, and a null id means no event.
    /// </summary>
    private static readonly string[] EventContentIdPrefixes = ["ev", "mi"];

    private readonly IStartup _startup;
    private readonly IActionService _actionService;
    private readonly bool _loadingIntoEvent;
    private ILoadingPanelController? _loadingPanelController;

    public InitializeLoadingPanelLoadPhase(IResolver resolver, ILoadingPanelController? loadingPanelController, string? contentId)
    {
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _loadingPanelController = loadingPanelController;
        _loadingIntoEvent = contentId is not null
            && EventContentIdPrefixes.Any(prefix => contentId.StartsWith(prefix, StringComparison.OrdinalIgnoreCase));
        // Runs while the phase is being built, so the controller learns the kind of run before
        // Load shows a panel.
        loadingPanelController?.Configure(_loadingIntoEvent);
    }

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        if (_loadingIntoEvent)
            _loadingPanelController?.StartLoadingForEvent(_startup, _actionService);
        else
            _loadingPanelController?.StartLoading(_startup, _actionService);
        Complete(onProgress, onComplete);
    }

    /// <summary>
    /// A cancelled run may never reach the last phase, so the subscriptions are ended here. This
    /// works only before Cleanup, which drops the controller.
    /// </summary>
    public override void CancelLoad() => _loadingPanelController?.Cleanup();

    /// <summary>The controller goes on listening until the last phase.</summary>
    public override void Cleanup() => _loadingPanelController = null;
}

/// <summary>The last phase of a run: the loading panel goes away.</summary>
public class CleanupLoadingPanelLoadPhase(ILoadingPanelController? loadingPanelController) : ConstructedLoadPhase
{
    private ILoadingPanelController? _loadingPanelController = loadingPanelController;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        // Must come before Cleanup, which lets go of the controller; called after that, this would
        // do nothing and the panel would stay up.
        _loadingPanelController?.CompleteLoading();
        Complete(onProgress, onComplete);
    }

    public override void CancelLoad() => _loadingPanelController?.Cleanup();

    public override void Cleanup()
    {
        // Ends the listening that the first phase started. The controller accepts this even if
        // CancelLoad has already cleaned it up.
        _loadingPanelController?.Cleanup();
        _loadingPanelController = null;
    }
}
