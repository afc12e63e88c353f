/*
 * Keeps records in a working and a saved store, each sorted by type and then by id, with the saved
 * assets in a third. Lookups by id prefer the working store, and the two can be cleared
 * independently. A record is found only under the type it was added as: one added as an interface
 * is not found under its class.
 */
namespace Plovent.Tools;

/// <summary>The editor's records, by the type they are asked for: those it is working on lie over those that are saved.</summary>
public class PlotPointEditorDataProvider : IPlotPointDataProvider
{
    private readonly Store<IGuidReferenceableAsset> _plotPointDataAssets = new();
    private readonly Store<IPlotPointData> _workingData = new();
    private readonly Store<IPlotPointData> _plotPointData = new();

    public void Inject(IResolver resolver) { }

    public void Initialize(Action<IService>? callback = null) => callback?.Invoke(this);

    public virtual void Cleanup()
    {
        ClearSavedData();
        ClearWorkingData();
    }

    public virtual void AddData<T>(T data) where T : class, IPlotPointData => AddData(data, typeof(T));

    public virtual void AddData(IPlotPointData data, Type dataType) => _plotPointData.Of(dataType)[data.id] = data;

    public virtual void AddWorkingData<T>(T data) where T : class, IPlotPointData => AddWorkingData(data, typeof(T));

    public virtual void AddWorkingData(IPlotPointData data, Type dataType) => _workingData.Of(dataType)[data.id] = data;

    public void ClearWorkingData() => _workingData.Clear();

    /// <summary>
    /// Records and assets go together, since AddAsset fills both.
    /// </summary>
    public void ClearSavedData()
    {
        _plotPointData.Clear();
        _plotPointDataAssets.Clear();
    }

    /// <summary>Takes in a saved asset with its record, in place of any of its id.</summary>
    public void AddAsset<TAsset, T>(TAsset asset) where TAsset : IPlotPointDataAsset<T> where T : class, IPlotPointData
    {
        _plotPointDataAssets.Of(typeof(TAsset))[asset.id] = asset;
        AddData(asset.data);
    }

    /// <summary>
    /// Throws when neither store has the id, so callers need not expect null for a missing record.
    /// </summary>
    public virtual T? GetData<T>(string id) where T : class, IPlotPointData => Get<T>(id, _workingData.Of(typeof(T)).ContainsKey(id) ? _workingData : _plotPointData);

    /// <summary>All of them come from one store: the working one if it has them all.</summary>
    public virtual T[] GetData<T>(string[] ids) where T : class, IPlotPointData
    {
        // Stores are not mixed: if the working one has a and b but not c, all three are sought in
        // the saved one. No ids give an empty array.
        var store = Array.TrueForAll(ids, _workingData.Of(typeof(T)).ContainsKey) ? _workingData : _plotPointData;
        if (ids.Length > 0 && store.Of(typeof(T)).Count == 0)
            throw new PlotPointDataNotFoundException($"No Plot Point Data of type {typeof(T).Name} could be found");
        return Array.ConvertAll(ids, id => Get<T>(id, store)!);
    }

    /// <summary>
    /// Working records come first. An id that is in both stores appears twice.
    /// </summary>
    public virtual T[] GetAllData<T>() where T : class, IPlotPointData => [.. _workingData.All<T>(), .. GetAllBaseData<T>()];

    /// <summary>The saved ones alone.</summary>
    public T[] GetAllBaseData<T>() where T : class, IPlotPointData => _plotPointData.All<T>();

    public virtual T[] GetAllAssets<T>() where T : class, IGuidReferenceableAsset => _plotPointDataAssets.All<T>();

    private static T? Get<T>(string id, Store<IPlotPointData> store) where T : class => store.Of(typeof(T)).TryGetValue(id, out var data)
        ? data as T
        : throw new PlotPointDataNotFoundException($"{typeof(T).Name} with ID {id} could not be found");

    private sealed class Store<TItem>
    {
        private readonly Dictionary<Type, OrderedDictionary<string, TItem>> _byType = [];

        /// <summary>
        /// Creates the empty table on first request, so that callers need no check for an unknown
        /// type.
        /// </summary>
        public OrderedDictionary<string, TItem> Of(Type type) => _byType.TryGetValue(type, out var items) ? items : _byType[type] = [];

        /// <summary>
        /// Returns a new array, so the store may be changed while a caller walks through it.
        /// </summary>
        public T[] All<T>() => [.. Of(typeof(T)).Values.OfType<T>()];

        public void Clear() => _byType.Clear();
    }
}
