/*
 * Keeps an ordered chain of activatables and the saved index of the one in play. Inject loads the
 * chain, Initialize waits for the content, and the content event activates a track that is on by
 * default or was saved as active. Subclasses decide when a link is finished and call MoveOn, which
 * stops it, advances the index through an action and returns the next link for the subclass to
 * start. Active state and index are kept in trackSavedData, so play can resume from them.
 */
namespace Plovent.Implementation;

/// <summary>What all tracks share: a chain of which one link is in play, from the moment the content is there.</summary>
public abstract class Track<TActivatable> : ITrack where TActivatable : class, IActivatable
{
    protected TActivatable[] _activatables = [];
    protected IActionService _actionService = null!;

    protected Track(string instanceId, string staticDataId)
    {
        this.instanceId = instanceId;
        this.staticDataId = staticDataId;
    }

    public string instanceId { get; }
    public string staticDataId { get; }
    public ITrackData trackData { get; private set; } = null!;
    public ITrackSavedData trackSavedData { get; private set; } = null!;
    public IActivatable[] activatables => _activatables;
    /// <summary>
    /// Tolerates missing saved data, so it gives false before Inject and after Cleanup, where
    /// currentActivatable would throw.
    /// </summary>
    public bool isActive => trackSavedData?.isActive == true;

    /// <summary>None once all are done.</summary>
    public TActivatable? currentActivatable => _activatables.ElementAtOrDefault(trackSavedData.currentActivatableIndex);

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        trackData = resolver.Resolve<ITrackData>(staticDataId);
        trackSavedData = resolver.Resolve<ITrackSavedData>(instanceId);
        // The order must match activatableIds, because the saved index and the rewards of a
        // milestone track go by position. The ids come from trackData, which therefore has to be
        // resolved first.
        _activatables = resolver.Resolve<IEntityLoaderService>().LoadEntities<TActivatable, IActivatableData>(trackData.activatableIds);
    }

    public virtual void Initialize()
    {
        if (_activatables.Length == 0)
            PloventLog.LogError($"activatableIds in Track with instanceId {instanceId} is empty.");
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized);
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _actionService.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        // Stopping the link needs the chain, the saved index and the action service, so all of
        // them are released afterwards.
        CleanupCurrentActivatable();
        entityLoaderService.UnloadEntities(_activatables);
        _activatables = [];
        trackData = null!;
        trackSavedData = null!;
        _actionService = null!;
    }

    public virtual void Activate()
    {
        // The track is marked active even when no link is left; in that case a warning is the only
        // other effect.
        Toggle(true);
        if (currentActivatable is null)
            PloventLog.LogWarning("Tried to activate currentActivatable in Track but currentActivatable is null.");
        else
            ActivateCurrentActivatable();
    }

    public virtual void Deactivate()
    {
        CleanupCurrentActivatable();
        Toggle(false);
    }

    public virtual void Reset()
    {
        // Has to come first: the index still points to the link in play, which would otherwise
        // keep running after the saved data is reset.
        Deactivate();
        foreach (var activatable in _activatables)
            activatable.Reset();
        var reset = _actionService.Get<ResetEntitySavedDataStateAction>();
        reset.Initialize(trackSavedData);
        _actionService.Dispatch(reset, this);
    }

    /// <summary>
    /// Checks the place alone. Subclasses add whether there is something to claim.
    /// </summary>
    public virtual bool CanClaimRewards(string contentId) => contentId == trackData.claimInContentId;

    protected virtual void OnContentInitialized(ContentInitializedAction action)
    {
        // A track that is off by default still resumes here if it was active when last saved.
        if (trackData.defaultActive || isActive)
            Activate();
    }

    /// <summary>Must bear being called for a link that is in play: a timed track starts its inner one, too.</summary>
    protected virtual void ActivateCurrentActivatable() => currentActivatable?.Activate();

    protected virtual void CleanupCurrentActivatable() => currentActivatable?.Deactivate();

    /// <summary>Leaves the current link and gives the next one, which is not in play yet.</summary>
    protected TActivatable? MoveOn()
    {
        // The order matters, because currentActivatable is looked up by index on each use. With
        // index 1, link 1 is stopped, the action moves the index to 2, and link 2 is returned, or
        // null if the chain has two links. The dispatch must have been applied before the return.
        CleanupCurrentActivatable();
        var progress = _actionService.Get<ProgressTrackStateAction>();
        progress.Initialize(this);
        _actionService.Dispatch(progress, this);
        return currentActivatable;
    }

    /// <summary>
    /// For actions that need nothing but the track; those with more to fill in are dispatched by
    /// their own methods.
    /// </summary>
    protected void Announce<TAction>() where TAction : TrackAction
    {
        var action = _actionService.Get<TAction>();
        action.track = this;
        _actionService.Dispatch(action, this);
    }

    private void Toggle(bool activate)
    {
        var action = _actionService.Get<ToggleTrackStateAction>();
        action.Initialize(this, activate);
        _actionService.Dispatch(action, this);
    }
}
