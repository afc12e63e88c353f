/*
 * Runs a game's life as queues of load phases. Each public operation empties the queue, lets the
 * virtual Set methods fill it and then calls Load, so a derived class changes a sequence by
 * overriding those methods. The phases and services come from the context's container, which
 * StartGame binds and ResetGame unbinds once its clean-up has completed. Progress and completion
 * are reported through the action service.
 */
namespace Plovent.Implementation;

/// <summary>What a game's start-up derives from: starts, switches and resets the game with the phases that its container holds.</summary>
public abstract class Startup : PhaseLoader, IStartup
{
    public abstract string mainGameContentId { get; }

    public abstract List<string> contentIds { get; }

    public abstract IContext context { get; }

    /// <summary>
    /// Resolved anew at each read, so it can be used only while the context is bound.
    /// </summary>
    protected virtual IActionService actionService => context.container.Resolve<IActionService>();

    protected virtual IUserSavedData userSavedData => context.container.Resolve<IUserSavedData>();

    public virtual void StartGame()
    {
        ClearLoadPhases();
        // Has to precede the Set methods: they resolve their phases, and the saved content id,
        // from this container.
        context.Bind();
        SetInitializationLoadPhases();
        SetLoadContentLoadPhases(null);
        Load(OnLoadProgress, OnLoadComplete);
    }

    /// <summary>Takes the game apart and starts it again in the same scene.</summary>
    public virtual void ResetGame(bool resetUser)
    {
        ClearLoadPhases();
        SetClearContentLoadPhases(mainGameContentId, resetUser);
        SetCleanupLoadPhases();
        // The container is unbound in the completion callback because the clean-up phases were
        // resolved from it. This callback stands in for OnLoadComplete, so completion is reported
        // only for the load that StartGame begins.
        Load(OnLoadProgress, _ =>
        {
            // Must come before Unbind, while the serialization service can still be resolved.
            if (resetUser)
                context.container.Resolve<SerializationService>().ResetUser();
            context.Unbind();
            StartGame();
        });
    }

    public virtual void SwitchContent(string contentId)
    {
        ClearLoadPhases();
        // Queued ahead of the loading phases, with the content id cleared as well, before
        // SetContentIdLoadPhase is given the new one.
        SetClearContentLoadPhases(contentId, true);
        SetLoadContentLoadPhases(contentId);
        Load(OnLoadProgress, OnLoadComplete);
    }

    public virtual void SwitchStage()
    {
        ClearLoadPhases();
        SetSwitchStageLoadPhases();
        Load(OnLoadProgress, OnLoadComplete);
    }

    public abstract IStaticData[] GetGlobalData();

    public abstract IStaticData[] GetContentData(string contentId);

    protected virtual void SetInitializationLoadPhases()
    {
        AddLoadPhase<InitializeUserLoadPhase>();
        AddLoadPhase<LoadGlobalDataLoadPhase>().Initialize(GetGlobalData);
    }

    protected virtual void SetCleanupLoadPhases() => AddLoadPhase<ClearGlobalDataLoadPhase>().Initialize(GetGlobalData);

    /// <summary>Without an id, the content that the player was in.</summary>
    protected virtual void SetLoadContentLoadPhases(string? contentId)
    {
        // A given id wins. With null and a saved id of "b" the result is "b"; with null and
        // nothing saved it is the main content.
        if (string.IsNullOrEmpty(contentId))
            contentId = userSavedData.contentInstanceId is { Length: > 0 } saved ? saved : mainGameContentId;
        AddLoadPhase<SetContentIdLoadPhase>().Initialize(contentId, mainGameContentId);
        AddLoadPhase<ProcessEventsSavedDataLoadPhase>();
        AddLoadPhase<LoadContentDataLoadPhase>().Initialize(GetContentData);
        AddLoadPhase<ILoadContentLoadPhase>();
    }

    protected virtual void SetClearContentLoadPhases(string contentId, bool resetContentId)
    {
        AddLoadPhase<ClearContentLoadPhase>();
        AddLoadPhase<ClearContentDataLoadPhase>().Initialize(GetContentData);
        if (resetContentId)
            AddLoadPhase<ClearContentIdLoadPhase>();
    }

    /// <summary>
    /// The content is resolved while the queue is being filled, so the one named in the user's data
    /// must already be bound.
    /// </summary>
    protected virtual void SetSwitchStageLoadPhases() =>
        AddLoadPhase<AdvanceStageLoadPhase>().Initialize(context.container.Resolve<IContent>(userSavedData.contentInstanceId));

    /// <summary>Queues a phase of the container, and hands it out to be given its data.</summary>
    protected TPhase AddLoadPhase<TPhase>() where TPhase : ILoadPhase
    {
        // ZPInstaller binds its phases as singletons: queuing one type twice in a sequence would
        // give one instance, holding the data of the last Initialize.
        var phase = context.container.Resolve<TPhase>();
        AddLoadPhase(phase);
        return phase;
    }

    protected override void OnLoadPhaseBegin(ILoadPhase phase) { }

    protected override void OnLoadPhaseComplete(ILoadPhase phase)
    {
        // The game is announced when the content phase completes and not at the end of the queue,
        // so phases queued behind it may still be to come.
        if (phase is not ILoadContentLoadPhase loaded)
            return;
        var action = actionService.Get<PloventInitializedAction>();
        action.content = loaded.content!;
        actionService.Dispatch(action);
    }

    protected virtual void OnLoadProgress(IAsyncLoadable loadable, float progress) => actionService.DispatchLoadProgress(this, loadable, progress);

    protected virtual void OnLoadComplete(IAsyncLoadable loadable) => actionService.DispatchLoadComplete(this, loadable);
}
