/*
 * Loads or clears batches of static data records as steps of a load run. Two abstract bases fetch
 * an array through a function given to the constructor or to Initialize, and hand it to
 * ProcessData unless it is empty. The content base asks for the records of the content the
 * player's save points to, while the global base asks without an id. The derived classes choose
 * between LoadData and ClearData on the data loader service and, for content, how serious an empty
 * array is.
 */
namespace Plovent.Implementation;

/// <summary>Does something with the records of the player's content.</summary>
public abstract class BaseContentDataLoadPhase(IResolver resolver, Func<string, IStaticData[]>? staticDataRetrievalFunc) : FrameworkLoadPhase
{
    protected readonly IDataLoaderService _dataLoaderService = resolver.Resolve<IDataLoaderService>();
    private readonly IEventService _eventService = resolver.Resolve<IEventService>();
    private readonly IUserSavedData _userSavedData = resolver.Resolve<IUserSavedData>();
    /// <summary>
    /// May stay null after construction, but Load calls it without a check, so Initialize must then
    /// come before the phase runs.
    /// </summary>
    private Func<string, IStaticData[]>? _staticDataRetrievalFunc = staticDataRetrievalFunc;

    public virtual void Initialize(Func<string, IStaticData[]> getStaticData) => _staticDataRetrievalFunc = getStaticData;

    protected override void Load()
    {
        // Read when the phase runs, not when it is built, so a change of content made earlier in
        // the run counts.
        var instanceId = _userSavedData.contentInstanceId;
        // An event instance has an id of its own that maps to a content id; where the event
        // service returns null, the instance id itself serves as the content id.
        var contentId = _eventService.GetEventContentId(instanceId) ?? instanceId;
        var staticData = _staticDataRetrievalFunc!(contentId);
        if (staticData.Length > 0)
            ProcessData(staticData);
        else
            ReportMissing($"Could not load/unload content id: {contentId}");
    }

    protected abstract void ProcessData(IStaticData[] staticData);

    protected abstract void ReportMissing(string message);
}

public class LoadContentDataLoadPhase(IResolver resolver, Func<string, IStaticData[]>? staticDataRetrievalFunc = null)
    : BaseContentDataLoadPhase(resolver, staticDataRetrievalFunc)
{
    protected override void ProcessData(IStaticData[] staticData) => _dataLoaderService.LoadData(staticData);

    /// <summary>Without its records there is no content to play: the load run tells the player.</summary>
    protected override void ReportMissing(string message) => throw new DataException(message);
}

public class ClearContentDataLoadPhase(IResolver resolver, Func<string, IStaticData[]>? staticDataRetrievalFunc = null)
    : BaseContentDataLoadPhase(resolver, staticDataRetrievalFunc)
{
    protected override void ProcessData(IStaticData[] staticData) => _dataLoaderService.ClearData(staticData);

    /// <summary>
    /// Only logs, so Load returns normally and clearing nothing does not stop the run, whereas the
    /// loading counterpart throws.
    /// </summary>
    protected override void ReportMissing(string message) => PloventLog.LogError(message);
}

/// <summary>Does something with the records that every content shares.</summary>
public abstract class BaseGlobalDataLoadPhase(IResolver resolver, Func<IStaticData[]>? staticDataRetrievalFunc) : FrameworkLoadPhase
{
    protected readonly IDataLoaderService _dataLoaderService = resolver.Resolve<IDataLoaderService>();
    private Func<IStaticData[]>? _staticDataRetrievalFunc = staticDataRetrievalFunc;

    public virtual void Initialize(Func<IStaticData[]> getStaticData) => _staticDataRetrievalFunc = getStaticData;

    protected override void Load()
    {
        var staticData = _staticDataRetrievalFunc!();
        // An empty array is only worth a warning here, both for loading and for clearing, because
        // a game may have no global records.
        if (staticData.Length > 0)
            ProcessData(staticData);
        else
            PloventLog.LogWarning("No global data loaded in BaseGlobalDataLoadPhase. If you do not use global data you can safely remove this load phase.");
    }

    protected abstract void ProcessData(IStaticData[] staticData);
}

public class LoadGlobalDataLoadPhase(IResolver resolver, Func<IStaticData[]>? staticDataRetrievalFunc = null)
    : BaseGlobalDataLoadPhase(resolver, staticDataRetrievalFunc)
{
    protected override void ProcessData(IStaticData[] staticData) => _dataLoaderService.LoadData(staticData);
}

public class ClearGlobalDataLoadPhase(IResolver resolver, Func<IStaticData[]>? staticDataRetrievalFunc = null)
    : BaseGlobalDataLoadPhase(resolver, staticDataRetrievalFunc)
{
    protected override void ProcessData(IStaticData[] staticData) => _dataLoaderService.ClearData(staticData);
}
