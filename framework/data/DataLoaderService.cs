/*
 * Binds batches of static data under their ids, unbinds them again, and dispatches an action that
 * maps each class to its ids. A load or clear call first handles the records one by one, through
 * the binding methods of the base class, and then sends a single action for the batch. Inject must
 * come first, as it fetches the binder, the data resolver and the action service; Cleanup drops
 * all three.
 */
namespace Plovent.Implementation;

/// <summary>Brings static data into the game and takes it out, and tells everybody which ids came and went.</summary>
public class DataLoaderService : BindingService, IDataLoaderService
{
    private IDataResolver _resolver = null!;
    private IActionService _actionService = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _resolver = resolver.Resolve<IDataResolver>();
        _actionService = resolver.Resolve<IActionService>();
    }

    public override void Initialize(Action<IService>? callback = null) { }

    public override void Cleanup()
    {
        _resolver = null!;
        _actionService = null!;
        base.Cleanup();
    }

    public virtual void LoadData(IStaticData data) => LoadData([data]);

    /// <summary>Data that is bound already stays as it is, and is announced all the same.</summary>
    public virtual void LoadData(IStaticData[] data)
    {
        foreach (var datum in data)
            if (datum != null)
                LoadDatum(datum);
        // Sent after the whole batch is bound, so a listener can resolve any record of it. An
        // empty batch still sends an action, with an empty map.
        SendStaticDataAddedAction(GroupIds(data));
    }

    public virtual void ClearData(IStaticData data) => ClearData([data]);

    public virtual void ClearData(IStaticData[] data)
    {
        foreach (var datum in data)
            if (datum != null)
                ClearDatum(datum);
        // The records are unbound by now; their ids are read from the objects themselves, not from
        // the container.
        SendStaticDataRemovedAction(GroupIds(data));
    }

    protected virtual void LoadDatum(IStaticData datum)
    {
        // The key is the concrete class together with the id, so records of two classes may pass
        // with the same id. Returning here also keeps faults from being reported again on a
        // repeated load.
        if (_resolver.CanResolve(datum.GetType(), datum.id))
            return;
        BindObject(datum, datum.id);
        // Faults are logged after binding, and the record stays bound. A record that is no
        // ICheckedData gives an empty list.
        foreach (var fault in (datum as ICheckedData)?.FindFaults() ?? [])
            PloventLog.LogException(new DataException(fault));
    }

    protected virtual void ClearDatum(IStaticData datum)
    {
        // Goes by class and id, not by object, so clearing a record that is not bound does
        // nothing.
        if (_resolver.CanResolve(datum.GetType(), datum.id))
            UnbindObject(datum, datum.id);
    }

    protected virtual void SendStaticDataAddedAction(Dictionary<Type, List<string>> dataIdDict)
    {
        var action = _actionService.Get<StaticDataAddedAction>();
        action.dataIdDict = dataIdDict;
        _actionService.Dispatch(action);
    }

    protected virtual void SendStaticDataRemovedAction(Dictionary<Type, List<string>> dataIdDict)
    {
        var action = _actionService.Get<StaticDataRemovedAction>();
        action.dataIdDict = dataIdDict;
        _actionService.Dispatch(action);
    }

    /// <summary>A map of its own for each call: listeners may load more data while they read it.</summary>
    private static Dictionary<Type, List<string>> GroupIds(IStaticData[] data)
    {
        var groups = new Dictionary<Type, List<string>>();
        foreach (var datum in data)
        {
            if (datum == null)
                continue;
            // Groups by the concrete class, not by interfaces: records "x" and "y" of one class
            // and "z" of another give two entries, one with x and y, one with z. An id that occurs
            // twice is listed twice.
            if (!groups.TryGetValue(datum.GetType(), out var ids))
                groups[datum.GetType()] = ids = [];
            ids.Add(datum.id);
        }
        return groups;
    }
}
