/*
 * Keeps the DooberManager singleton in step with the loaded content by listening to three actions.
 * A finished load hands it the asset database provider, initialised content picks its set of
 * counters, and cleared content takes both away again. Inject subscribes and Deinitialise undoes
 * it; the handlers do nothing while no manager exists.
 */
namespace Vessick.Presentation;

/// <summary>Tells the flying rewards which content they belong to.</summary>
public class DooberConfiguration : RegisteredHolmBehaviour, IInjectable
{
    private IActionService? _actionService;
    private IStartup? _startup;
    private IContentAssetDatabaseProvider? _contentAssetDatabaseProvider;

    public virtual void Inject(IResolver resolver)
    {
        _contentAssetDatabaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<ClearContentAction>(OnClearContent, 500);
    }

    protected override void Deinitialise()
    {
        if (DooberManager.Exists)
            DooberManager.Instance.CleanupAssetDatabaseProvider();
        // Has to run before the fields are cleared below: this handler is given up with the same
        // _startup it was subscribed with.
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService?.Unsubscribe<ClearContentAction>(OnClearContent);
        (_actionService, _startup, _contentAssetDatabaseProvider) = (null, null, null);
        base.Deinitialise();
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        if (DooberManager.Exists)
            DooberManager.Instance.ConfigureAssetDatabaseProvider(_contentAssetDatabaseProvider!);
    }

    private void OnContentInitialized(ContentInitializedAction action)
    {
        // Event content gives false here, so SetupTargets takes eventTargets; other content gives
        // true and gets mainGameTargets.
        if (DooberManager.Exists)
            DooberManager.Instance.SetupTargets(!action.content.IsEvent());
    }

    private void OnClearContent(ClearContentAction action)
    {
        if (!DooberManager.Exists)
            return;
        DooberManager.Instance.CleanupAssetDatabaseProvider();
        // With an empty target list, the manager's TargetOf falls back to mainGameTargets.
        DooberManager.Instance.CleanupTargets();
    }
}
