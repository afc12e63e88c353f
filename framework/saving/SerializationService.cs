namespace Plovent.Implementation;

/// <summary>Decides when saved records are written: twice a second, when the game goes to the background, and when it ends.</summary>
public class SerializationService : IService, ITimerListener
{
    private ISerializer _serializer = null!;
    private ITimerService _timerService = null!;
    private IActionService _actionService = null!;
    private IDataResolver _dataResolver = null!;
    private IUserSavedData _userSavedData = null!;
    private SerializedDataCache _serializedDataCache = null!;
    private ITimerSubscription? _timerSubscription;
    private long _serializationInterval = 500;
    private bool _isFailing;

    public virtual ITimerSubscription? timerSubscription => _timerSubscription;

    /// <summary>Milliseconds between two autosaves.</summary>
    public virtual long SerializationInterval => _serializationInterval;

    /// <summary>Takes effect at the next <see cref="Initialize"/>.</summary>
    public virtual void SetSerializationInterval(long milliseconds) => _serializationInterval = milliseconds;

    public virtual void Inject(IResolver resolver)
    {
        _serializer = resolver.Resolve<ISerializer>();
        _timerService = resolver.Resolve<ITimerService>();
        _actionService = resolver.Resolve<IActionService>();
        _dataResolver = resolver.Resolve<IDataResolver>();
        _userSavedData = resolver.Resolve<IUserSavedData>();
        _serializedDataCache = resolver.Resolve<SerializedDataCache>();
    }

    public virtual void Initialize(Action<IService>? callback = null)
    {
        // The lowest priority: whatever a frame's timers change is written in the same frame.
        _timerSubscription = new RealTimeSubscription(_timerService, SerializationInterval, priority: 0);
        _timerService.Subscribe(this);
        _actionService.Subscribe<AmbrelPausedAction>(OnAmbrelPaused, 250);
        _actionService.Subscribe<AmbrelTerminatedAction>(OnAmbrelTerminated);
        _actionService.Subscribe<EntityAddedAction>(OnEntityAdded);
    }

    public virtual void Cleanup()
    {
        Try(static service => service._serializer.SerializeDirty());
        _actionService.Unsubscribe<EntityAddedAction>(OnEntityAdded);
        _actionService.Unsubscribe<AmbrelPausedAction>(OnAmbrelPaused);
        _actionService.Unsubscribe<AmbrelTerminatedAction>(OnAmbrelTerminated);
        _timerService.Unsubscribe(this);
        _timerSubscription = null;
        _serializer = null!;
        _timerService = null!;
        _actionService = null!;
        _dataResolver = null!;
        _userSavedData = null!;
        _serializedDataCache = null!;
    }

    public virtual void UpdateProgression(float progression) { }

    /// <summary>One save, however many periods have passed.</summary>
    public virtual void OnTimerEnded(long count) => Try(static service => service.Serialize(inBackground: true));

    /// <summary>Writes what has changed; it is in the files when this returns.</summary>
    public virtual void SerializeSavedData() => Serialize(inBackground: false);

    /// <summary>The same for those who must know: false when the disk refused.</summary>
    public virtual bool TrySerializeSavedData()
    {
        Try(static service => service.SerializeSavedData());
        return !_isFailing;
    }

    /// <summary>The id under which a record of the content being played is stored.</summary>
    public virtual string GenerateContentSpecificSavedId(string id)
    {
        if (_userSavedData.contentInstanceId != null)
            return _userSavedData.contentInstanceId + "_" + id;
        PloventLog.LogException(new NullReferenceException("Cannot GenerateContentSpecificSavedId as the current contentInstanceId is null."));
        return "";
    }

    /// <summary>Deletes every record of a content other than the one being played.</summary>
    public virtual void DeleteContentSpecificSavedData(string contentId)
    {
        if (string.IsNullOrEmpty(contentId))
            PloventLog.LogException(new NullReferenceException("contentId passed into DeleteContentSpecificSavedData is empty or null."));
        else if (contentId == _userSavedData.contentInstanceId)
            PloventLog.LogException(new InvalidOperationException("Cannot delete content specific ISavedData in the current IContent."));
        else
            Try(_ =>
            {
                (_userSavedData as UserSavedData)?.ForgetLastActivityTime(contentId);
                _serializedDataCache.TryDelete(contentId);
            });
    }

    /// <summary>
    /// Reads everything anew after the save files were replaced from outside: the records in memory are those of before,
    /// and the next save would write them over the new ones.
    /// </summary>
    public virtual void ReloadSavedData()
    {
        _serializer.DeleteCache();
        (_userSavedData as UserSavedData)?.Load();
        _serializedDataCache.Load();
    }

    public virtual void ResetUser() => _serializer.DeleteAll();

    protected virtual void OnEntityAdded(EntityAddedAction action)
    {
        var entity = action.entity;
        if (_dataResolver.CanResolve<ISavedDataProvider>(entity.staticDataId)
            && _dataResolver.Resolve<ISavedDataProvider>(entity.staticDataId).isContentSpecific)
            _serializedDataCache.TryAdd(_userSavedData.contentInstanceId, GenerateContentSpecificSavedId(entity.instanceId));
    }

    protected virtual void OnAmbrelPaused(AmbrelPausedAction action)
    {
        if (action.pauseStatus)
            Try(static service => service.SerializeSavedData());
    }

    protected virtual void OnAmbrelTerminated(AmbrelTerminatedAction action) => Try(static service => service.SerializeSavedData());

    private void Serialize(bool inBackground)
    {
        var before = _actionService.Get<PreSerializationAction>();
        before.savedDatas = _serializer.dirtyData;
        _actionService.Dispatch(before);

        if (inBackground)
            _serializer.SerializeDirtyInBackground();
        else
            _serializer.SerializeDirty();

        var after = _actionService.Get<PostSerializationAction>();
        after.savedDatas = _serializer.dirtyData;
        _actionService.Dispatch(after);
    }

    /// <summary>
    /// A failure must not end what led to the save: a pause that others are to hear of, too, a load or the clean-up. What is not
    /// written stays marked, and every later turn tries again.
    /// </summary>
    private void Try(Action<SerializationService> save)
    {
        try
        {
            save(this);
            FileTroubles.Current.NoteWrite(nameof(SerializationService), _isFailing = false);
        }
        catch (Exception exception)
        {
            if (FileTroubles.Current.NoteWrite(nameof(SerializationService), _isFailing = true))
                PloventLog.LogException(exception);
        }
    }
}
