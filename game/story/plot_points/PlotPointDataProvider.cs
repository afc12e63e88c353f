/*
 * Binds story records into the container under their id and finds them again through the data
 * resolver, which Inject must have set first. AddData notes what it bound, and Cleanup unbinds
 * what was noted. The Get methods run through Reporting, which turns a BindingException into a log
 * entry and a fallback value, so callers must be ready for null or an empty array.
 */
namespace Plovent.Implementation;

/// <summary>Keeps the story's static data in the container while a stage is loaded. It is filled again after each clean-up.</summary>
public class PlotPointDataProvider : BindingService, IPlotPointDataProvider
{
    private readonly HashSet<IPlotPointData> _loadedPlotPointData = [];
    private IDataResolver _resolver = null!;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _resolver = resolver.Resolve<IDataResolver>();
    }

    public override void Initialize(Action<IService>? callback = null) { }

    public override void Cleanup()
    {
        foreach (var data in _loadedPlotPointData)
            UnbindObject(data, data.id);
        _loadedPlotPointData.Clear();
    }

    /// <summary>The first record of a class and id stays.</summary>
    public virtual void AddData<T>(T data) where T : class, IPlotPointData
    {
        // Asks by the record's own class and not by T, which may be an interface or a base class.
        if (_resolver.CanResolve(data.GetType(), data.id))
            return;
        BindObject(data, data.id);
        _loadedPlotPointData.Add(data);
    }

    public virtual T? GetData<T>(string id) where T : class, IPlotPointData => Reporting<T, T?>(() => _resolver.Resolve<T>(id), null, id);

    /// <summary>
    /// If the resolver throws over one id, the result is empty, without the records that were
    /// found.
    /// </summary>
    public virtual T[] GetData<T>(string[] ids) where T : class, IPlotPointData => Reporting<T, T[]>(() => _resolver.ResolveAll<T>(ids), []);

    public virtual T[] GetAllData<T>() where T : class, IPlotPointData => Reporting<T, T[]>(_resolver.ResolveAll<T>, []);

    public virtual bool RemoveData<T>(T data) where T : class, IPlotPointData => Reporting<T, bool>(() =>
    {
        UnbindObject(data, data.id);
        return true;
    }, false);

    public virtual bool RemoveData<T>(string id) where T : class, IPlotPointData => GetData<T>(id) is { } data && RemoveData(data);

    /// <summary>
    /// All stops at the first record that cannot be removed and leaves the rest bound; with no
    /// records the answer is true.
    /// </summary>
    public virtual bool RemoveAllData<T>() where T : class, IPlotPointData => GetAllData<T>().All(RemoveData);

    private static TResult Reporting<T, TResult>(Func<TResult> ask, TResult otherwise, string? id = null)
    {
        try
        {
            return ask();
        }
        catch (BindingException missing)
        {
            // A lookup by several ids passes none of its own, so the message takes the one that
            // the exception carries. Other exceptions pass through to the caller.
            PloventLog.LogException(new PlotPointDataNotFoundException($"{typeof(T).FullName} with ID {id ?? missing.id} could not be found"));
            return otherwise;
        }
    }
}
