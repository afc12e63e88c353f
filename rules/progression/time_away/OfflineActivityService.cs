namespace Marrowby.Systems;

/// <summary>Remembers how long the player was away last.</summary>
public class OfflineActivityService : IOfflineActivityService
{
    private IActionService? _actionService;
    private long _timeOffline;

    public virtual long GetTimeOffline() => _timeOffline;

    public virtual void Initialize(Action<IService>? callback = null) { }

    public virtual void Cleanup()
    {
        _actionService?.Unsubscribe<OfflineProgressEndAction>(OnOfflineProgressEnd);
        _actionService?.Unsubscribe<PreClearContentAction>(OnPreClearContent);
        _actionService = null;
    }

    public virtual void Inject(IResolver resolver)
    {
        if (_actionService != null)
            return;
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<OfflineProgressEndAction>(OnOfflineProgressEnd);
        _actionService.Subscribe<PreClearContentAction>(OnPreClearContent);
    }

    private void OnOfflineProgressEnd(OfflineProgressEndAction action) => _timeOffline = action.timeOffline;

    /// <summary>A player who goes to another tower and back was not away.</summary>
    private void OnPreClearContent(PreClearContentAction action) => _timeOffline = 0;
}
