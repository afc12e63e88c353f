namespace Plovent.Implementation;

/// <summary>Makes a content the one the player is in; the main game in place of a live event that is over or that an update has removed.</summary>
public class SetContentIdLoadPhase(IResolver resolver, string contentIdToLoad = "", string mainGameContentId = "") : FrameworkLoadPhase
{
    private readonly IActionService _actionService = resolver.Resolve<IActionService>();
    private readonly IEventService _eventService = resolver.Resolve<IEventService>();
    private string _contentIdToLoad = contentIdToLoad;
    private string _mainGameContentId = mainGameContentId;

    public virtual void Initialize(string contentId, string mainContentId) => (_contentIdToLoad, _mainGameContentId) = (contentId, mainContentId);

    protected override void Load()
    {
        if (_contentIdToLoad != _mainGameContentId && _eventService.GetEventSettings(_contentIdToLoad) is null or { eventSettingsSavedData.isComplete: true })
            _contentIdToLoad = _mainGameContentId;
        var action = _actionService.Get<SetContentStateAction>();
        action.Initialize(_contentIdToLoad);
        _actionService.Dispatch(action);
    }
}

/// <summary>Forgets what the player built in live events that are over.</summary>
public class ProcessEventsSavedDataLoadPhase(IResolver resolver) : FrameworkLoadPhase
{
    private readonly IActionService _actionService = resolver.Resolve<IActionService>();

    protected override void Load() => _actionService.Dispatch<ClearEventsSavedDataStateAction>();
}

/// <summary>Brings the player's content, with its current stage, to life.</summary>
public class LoadContentLoadPhase(IResolver resolver) : FrameworkLoadPhase, ILoadContentLoadPhase
{
    private readonly IUserSavedData _userSavedData = resolver.Resolve<IUserSavedData>();
    private readonly IEntityLoaderService _entityLoaderService = resolver.Resolve<IEntityLoaderService>();
    private readonly IEventService _eventService = resolver.Resolve<IEventService>();

    public IContent? content { get; private set; }

    public override void Cleanup() => content = null;

    protected override void Load()
    {
        var instanceId = _userSavedData.contentInstanceId;
        content = _entityLoaderService.LoadEntity<IContent, IContentData>(_eventService.GetEventContentId(instanceId) ?? instanceId, instanceId)
            ?? throw new DataException($"The content {instanceId} cannot be loaded.");
    }
}

/// <summary>Unloads the player's content, and tells everybody before and after.</summary>
public class ClearContentLoadPhase(IResolver resolver) : FrameworkLoadPhase
{
    private readonly IActionService _actionService = resolver.Resolve<IActionService>();
    private readonly IEntityLoaderService _entityLoaderService = resolver.Resolve<IEntityLoaderService>();
    private readonly IEntityResolver _entityResolver = resolver.Resolve<IEntityResolver>();
    private readonly IUserSavedData _userSavedData = resolver.Resolve<IUserSavedData>();

    protected override void Load()
    {
        if (_entityResolver.Resolve<IContent>(_userSavedData.contentInstanceId) is not { } content)
            return;
        Announce<PreClearContentAction>(content);
        _entityLoaderService.UnloadEntity(content);
        Announce<ClearContentAction>(content);
    }

    private void Announce<TAction>(IContent content) where TAction : ContentAction
    {
        var action = _actionService.Get<TAction>();
        action.content = content;
        _actionService.Dispatch(action);
    }
}

/// <summary>Leaves the player in no content.</summary>
public class ClearContentIdLoadPhase(IResolver resolver) : FrameworkLoadPhase
{
    private readonly IActionService _actionService = resolver.Resolve<IActionService>();

    protected override void Load() => _actionService.Dispatch<ClearContentIdStateAction>();
}

public class InitializeUserLoadPhase(IResolver resolver) : FrameworkLoadPhase
{
    private readonly IUserSavedData _userSavedData = resolver.Resolve<IUserSavedData>();
    private readonly IActionService _actionService = resolver.Resolve<IActionService>();

    protected override void Load()
    {
        if (_userSavedData.isNew)
            _actionService.Dispatch<NewUserStateAction>();
    }
}

/// <summary>Takes the player's content to its next stage.</summary>
public class AdvanceStageLoadPhase : FrameworkLoadPhase
{
    private IContent? _content;
    private bool _onlyAdvanceId;

    /// <summary>For a phase that is used again and again, and told its content each time.</summary>
    public AdvanceStageLoadPhase() { }

    /// <summary>Takes the content that is loaded now. With only the id advanced, the stage itself waits for the next start.</summary>
    public AdvanceStageLoadPhase(IResolver resolver, bool setOnlyAdvanceId)
    {
        _content = resolver.Resolve<IContent>(resolver.Resolve<IUserSavedData>().contentInstanceId);
        _onlyAdvanceId = setOnlyAdvanceId;
    }

    public virtual void Initialize(IContent content) => _content = content;

    public virtual void SetOnlyAdvanceIdTrue() => _onlyAdvanceId = true;

    public override void Cleanup() => _content = null;

    protected override void Load()
    {
        (_content ?? throw new DataException("There is no content whose stage could be advanced.")).AdvanceStage(_onlyAdvanceId);
        _onlyAdvanceId = false;
    }
}
