/*
 * Shows a lock on a feature until the player reaches it, as a covering button with a tooltip or as
 * a line of text. Both components wait for AsyncLoadCompleteAction, ask LockedFeatures whether the
 * feature's moment was started or completed, and then either destroy themselves or tell the
 * episode. After that, an FTUEMomentUpdate for the moment removes them. Inject subscribes them and
 * Eject undoes it.
 */
namespace Vessick.Presentation;

/// <summary>
/// Covers the button of a feature that the player has not reached yet and tells, when tapped, in which episode it opens. It goes when
/// the tutorial comes to the feature.
/// </summary>
public class LockedFeatureButton : BaseButton, IInjectable
{
    [Stored] public FeatureUnlockData? featureUnlockData;
    [Stored] public Tooltip? tooltip;
    [Stored] public HolmToggleGroup? tooltipGroup;
    [Stored] public MomentDataAsset? ftueMomentForFeatureUnlock;
    [Stored] public BaseButton? referenceButton;

    private IFTUEProgressService? _ftueProgressService;
    private IActionService? _actionService;
    private IStartup? _startup;
    private bool _tooltipInitialized;
    private bool _selfDestructInProcess;

    public virtual void Inject(IResolver resolver)
    {
        _ftueProgressService = resolver.Resolve<IFTUEProgressService>();
        _actionService = resolver.Resolve<IActionService>();
        _startup = resolver.Resolve<IStartup>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
        _actionService.Subscribe<FTUEMomentUpdate>(OnFTUEUpdated, 500);
    }

    public virtual void Eject()
    {
        if (tooltip is not null)
            onClickActions -= tooltip.Toggle;
        // SelfDestruct and Destroyed can both lead here: the second time _actionService is null,
        // and the conditional call is skipped with its arguments. The _startup field is set and
        // cleared together with the service.
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        _actionService?.Unsubscribe<FTUEMomentUpdate>(OnFTUEUpdated);
        _actionService = null;
        _startup = null;
        _ftueProgressService = null;
    }

    protected override void Created()
    {
        base.Created();
        if (Get<ButtonPressAudio>() is { } sound)
            sound.groupId = sound.refusedGroupId;
        // The cover takes the size of the button it stands for; without a reference button, or a
        // Box on it, it keeps its own.
        if (referenceButton?.Object.Get<Box>() is { } covered)
            Object.GetOrAdd<Box>().Size = covered.Size;
    }

    protected override void Destroyed()
    {
        Eject();
        base.Destroyed();
    }

    protected virtual void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        if (LockedFeatures.IsOpen(_ftueProgressService, ftueMomentForFeatureUnlock))
        {
            SelfDestruct();
            return;
        }
        // The first entry whose asset equals the moment decides the text, whereas the progress
        // system matches by id and lets any reached entry count.
        var episode = LockedFeatures.EpisodeOf(featureUnlockData, ftueMomentForFeatureUnlock);
        // Toggle must be added only once, since two additions would open and close the tooltip
        // with one tap. Without an episode the flag stays false, so a later notice tries again.
        if (_tooltipInitialized || tooltip is null || episode is null)
            return;
        _tooltipInitialized = true;
        tooltip.SetText("", LockedFeatures.Describe(episode));
        onClickActions += tooltip.Toggle;
    }

    /// <summary>Gives the feature's own button to the player.</summary>
    protected void SelfDestruct()
    {
        // The load notice and the tutorial's update both lead here; the flag keeps a second call
        // from destroying the objects again.
        if (_selfDestructInProcess)
            return;
        _selfDestructInProcess = true;
        // What was never seen is not told of its end.
        Eject();
        if (tooltip is not null)
        {
            tooltipGroup?.Remove(tooltip);
            tooltip.Object.Destroy();
        }
        Object.Destroy();
        if (referenceButton is not null)
            referenceButton.Interactable = true;
    }

    private void OnFTUEUpdated(FTUEMomentUpdate action)
    {
        // The direction is not looked at, so a start and a completion both remove the cover. With
        // no moment assigned the id compares as null, which the non-empty ids announced by the
        // progress service do not match.
        if (action.ftueID == ftueMomentForFeatureUnlock?.Id)
            SelfDestruct();
    }
}

/// <summary>Tells in which episode a feature opens, until the tutorial comes to it.</summary>
public class LockedFeatureText : Component, IInjectable
{
    [Stored] public FeatureUnlockData? featureUnlockData;
    [Stored] public MomentDataAsset? ftueMomentForFeatureUnlock;
    [Stored] public Label? description;

    private IFTUEProgressService? _ftueProgressService;
    private IActionService? _actionService;
    private IStartup? _startup;

    public virtual void Inject(IResolver resolver)
    {
        _ftueProgressService = resolver.Resolve<IFTUEProgressService>();
        _actionService = resolver.Resolve<IActionService>();
        _startup = resolver.Resolve<IStartup>();
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
        _actionService.Subscribe<FTUEMomentUpdate>(OnFTUEUpdated, 500);
    }

    public virtual void Eject()
    {
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        _actionService?.Unsubscribe<FTUEMomentUpdate>(OnFTUEUpdated);
        _actionService = null;
        _startup = null;
        _ftueProgressService = null;
    }

    protected override void Destroyed() => Eject();

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        // An open feature needs no text, so the whole object goes. Otherwise the label is
        // rewritten at each notice, to an empty string when no episode is found.
        if (LockedFeatures.IsOpen(_ftueProgressService, ftueMomentForFeatureUnlock))
            Object.Destroy();
        else if (description is not null)
            description.Text = LockedFeatures.Describe(LockedFeatures.EpisodeOf(featureUnlockData, ftueMomentForFeatureUnlock));
    }

    private void OnFTUEUpdated(FTUEMomentUpdate action)
    {
        if (action.ftueID == ftueMomentForFeatureUnlock?.Id)
            Object.Destroy();
    }
}

/// <summary>Whether a feature is open, and what its lock says until then.</summary>
internal static class LockedFeatures
{
    /// <summary>
    /// A missing service or moment reads as locked. The service's checks also count features open
    /// by episode, so a lock can go without the tutorial having shown the moment.
    /// </summary>
    public static bool IsOpen(IFTUEProgressService? progress, MomentDataAsset? moment) =>
        progress is not null && moment is not null
        && (progress.CheckIfFTUEMomentStarted(moment.Id) || progress.CheckIfFTUEMomentCompleted(moment.Id));

    /// <summary>None when nobody wrote down when the feature opens.</summary>
    public static int? EpisodeOf(FeatureUnlockData? unlocks, MomentDataAsset? moment) =>
        unlocks?.FeaturesUnlockedAtEpisodes.Find(unlock => unlock.MomentData == moment)?.EpisodeUnlocked;

    /// <summary>
    /// A null episode comes from a missing table or a moment without an entry, and then no
    /// translation is looked up.
    /// </summary>
    public static string Describe(int? episode) =>
        episode is null ? "" : QvTranslation.Say("UIStatic/LockedFeature/Description", episode);
}
