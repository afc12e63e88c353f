namespace Plovent.Implementation;

/// <summary>What the player plays; keeps the current stage loaded and remembers which one that is.</summary>
public class Content : IContent
{
    protected IActionService _actionService = null!;
    private IEntityLoaderService _entityLoaderService = null!;
    private IDataResolver _dataResolver = null!;

    public Content(string instanceId, string staticDataId)
    {
        this.instanceId = instanceId;
        this.staticDataId = staticDataId;
    }

    public string instanceId { get; }
    public string staticDataId { get; }
    public IContentData contentData { get; private set; } = null!;
    public IContentSavedData contentSavedData { get; private set; } = null!;
    public IStage currentStage { get; private set; } = null!;

    /// <summary>The stage that the player was on when an update removed it.</summary>
    public string? removedStageId { get; private set; }

    public string currentStageId
    {
        get
        {
            if (currentStage is not null)
                return currentStage.staticDataId;
            if (contentSavedData.currentStageId is { Length: > 0 } savedId)
                return savedId;
            if (contentData.stageIds is [var firstId, ..])
                return firstId;
            PloventLog.LogException(new DataException($"This contentData <b>{contentData.id}</b> contains no stageIds."));
            return null!;
        }
    }

    public int currentStageIndex => contentData is null ? -1 : Array.IndexOf(contentData.stageIds, currentStageId);

    public string? nextStageId => currentStageIndex is >= 0 and var index ? contentData.stageIds.ElementAtOrDefault(index + 1) : null;

    public virtual void Inject(IResolver resolver)
    {
        _entityLoaderService = resolver.Resolve<IEntityLoaderService>();
        _actionService = resolver.Resolve<IActionService>();
        _dataResolver = resolver.Resolve<IDataResolver>();
        contentData = resolver.Resolve<IContentData>(staticDataId);
        contentSavedData = resolver.Resolve<IContentSavedData>(instanceId);
    }

    public virtual void Initialize()
    {
        BeginStage();

        if (!contentSavedData.hasStarted)
        {
            var newContent = _actionService.Get<NewContentStateAction>();
            newContent.Initialize(this);
            _actionService.Dispatch(newContent, this);
        }

        var initialized = _actionService.Get<ContentInitializedAction>();
        initialized.content = this;
        _actionService.Dispatch(initialized);
        _actionService.Subscribe<PreSerializationAction>(StampActivity);
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _actionService.Unsubscribe<PreSerializationAction>(StampActivity);
        EndStage();
        contentData = null!;
        contentSavedData = null!;
        _entityLoaderService = null!;
        _dataResolver = null!;
        _actionService = null!;
    }

    public virtual void BeginAscension()
    {
        AnnounceAscension();
        EndAscension(0);
    }

    public virtual void EndAscension(double ascensionScore)
    {
        var complete = _actionService.Get<AscensionCompleteStateAction>();
        complete.Initialize(this, ascensionScore);
        _actionService.Dispatch(complete, currentStage);
    }

    public void AdvanceStage(bool onlyAdvanceId)
    {
        if (onlyAdvanceId)
            AdvanceStageWithoutReload();
        else
            AdvanceStage();
    }

    public virtual void AdvanceStage()
    {
        AdvanceStageWithoutReload();
        ReloadStage();
    }

    protected void AnnounceAscension()
    {
        var start = _actionService.Get<AscensionStartAction>();
        start.content = this;
        _actionService.Dispatch(start, this);
    }

    /// <summary>Leaves the loaded stage for good; it stays loaded until a reload.</summary>
    protected virtual void AdvanceStageWithoutReload()
    {
        var advance = _actionService.Get<AdvanceStageStateAction>();
        advance.Initialize(this);
        _actionService.Dispatch(advance);
    }

    /// <summary>Where a player goes on whose stage an update has removed.</summary>
    protected virtual string firstOpenStageId => contentData.stageIds[0];

    protected virtual void BeginStage()
    {
        if (currentStageIndex < 0 && contentData.stageIds.Length > 0)
        {
            Log.Warning($"The content {contentData.id} has no stage {currentStageId} any more: {firstOpenStageId} takes its place.");
            removedStageId = currentStageId;
            contentSavedData.currentStageId = firstOpenStageId;
        }
        currentStage = LoadCurrentStage();
        if (currentStage.stageSavedData.hasCompleted)
        {
            // The game stopped between the end of an ascension and the move to the next stage.
            AdvanceStageWithoutReload();
            EndStage();
            currentStage = LoadCurrentStage();
        }

        SetAvailableCurrencies();
    }

    protected virtual void EndStage()
    {
        if (currentStage is null)
            return;
        _entityLoaderService.UnloadEntity(currentStage);
        currentStage = null!;
    }

    /// <summary>From the last save on the player counts as away.</summary>
    private void StampActivity(PreSerializationAction action)
    {
        if (action.savedDatas is { Length: > 0 })
            _actionService.Dispatch<LogLastActiveTimeStateAction>();
    }

    private void ReloadStage()
    {
        EndStage();
        BeginStage();
    }

    private IStage LoadCurrentStage() => _entityLoaderService.LoadEntity<IStage, IStageData>(currentStageId);

    /// <summary>Brings into play what this stage and all stages before it offer.</summary>
    private void SetAvailableCurrencies()
    {
        var stages = _dataResolver.ResolveAll<IStageData>(contentData.stageIds[..(currentStageIndex + 1)]);
        var setAvailable = _actionService.Get<SetAvailableCurrenciesStateAction>();
        setAvailable.Initialize([.. stages.SelectMany(stage => stage.availableCurrencyIds)], true);
        setAvailable.Apply();
    }
}
