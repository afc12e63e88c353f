/*
 * Switches a badge on while one particular free crate can be claimed and its feature is open. The
 * trunk is looked up once loading completes, and is forgotten when content is about to be cleared.
 * In between, timer and tutorial actions lead to UpdateVisibility, which works the state out
 * afresh instead of tracking changes. Deinitialise undoes the subscriptions that Inject made.
 */
namespace Vessick.Presentation;

/// <summary>A badge that is there while a free crate can be opened.</summary>
public class TimedGachaNotification : RegisteredHolmBehaviour, IInjectable
{
    private const string Showcase = "showcase";
    private const string Battle = "battle";

    /// <summary>Otherwise it is about the crate of weapons.</summary>
    [Stored] public bool isShowcaseGacha = true;

    [Stored] public MomentDataAsset? ftueMomentForFeatureUnlock;

    private ITimerTrunk? _timerTrunk;
    private IResolver _resolver = null!;
    private IActionService? _actionService;
    private IStartup _startup = null!;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(SetTimedGacha, _startup);
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContent);
        _actionService.Subscribe<FTUEMomentUpdate>(UpdateVisibility);
        _actionService.Subscribe<TimedRewardAvailableAction>(UpdateVisibility);
        _actionService.Subscribe<TimedRewardStartAction>(UpdateVisibility);
    }

    protected override void Deinitialise()
    {
        // Startup has to be passed here as it was in Inject, since that subscription was made for
        // it.
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(SetTimedGacha, _startup);
        _actionService?.Unsubscribe<PreClearContentAction>(OnPreClearContent);
        _actionService?.Unsubscribe<FTUEMomentUpdate>(UpdateVisibility);
        _actionService?.Unsubscribe<TimedRewardAvailableAction>(UpdateVisibility);
        _actionService?.Unsubscribe<TimedRewardStartAction>(UpdateVisibility);
        (_actionService, _timerTrunk) = (null, null);
        base.Deinitialise();
    }

    private void SetTimedGacha(AsyncLoadCompleteAction action)
    {
        var kind = isShowcaseGacha ? Showcase : Battle;
        // Takes the first trunk whose id contains the word, with case counting. If none does, the
        // field is null and the badge stays hidden.
        _timerTrunk = Array.Find(_resolver.Resolve<IEntityResolver>().ResolveAll<ITimerTrunk>(), trunk => trunk.instanceId.Contains(kind, StringComparison.Ordinal));
        UpdateVisibility(action);
    }

    private void OnPreClearContent(PreClearContentAction action) => _timerTrunk = null;

    /// <summary>
    /// A missing trunk gives null, which is not true, so it hides the badge without asking about
    /// the feature.
    /// </summary>
    private void UpdateVisibility(IAction action) => Object.Active = _timerTrunk?.CanClaim(false) == true && CheckFeatureAvailable();

    /// <summary>
    /// With no moment assigned there is no gate, and the progress service is not even resolved.
    /// </summary>
    private bool CheckFeatureAvailable() =>
        ftueMomentForFeatureUnlock is null || LockedFeatures.IsOpen(_resolver.Resolve<IFTUEProgressService>(), ftueMomentForFeatureUnlock);
}
