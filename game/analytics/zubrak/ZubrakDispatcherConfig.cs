/*
 * Holds the settings a dispatcher reads: endpoints, batch size, interval, signing data and cache
 * folder. The interfaces let the dispatcher base classes ask only for what they use, while the
 * asset wraps a concrete configuration and hands it out as IZubrakDispatcherConfig. Initialize
 * casts that back to the type its dispatcher needs.
 */
namespace Plovent.Zubrak;

public interface IZubrakDispatcherConfig
{
    string IngestionEndpoint { get; }
    /// <summary>
    /// Limits the regular sends; SendPendingEvents ignores it.
    /// </summary>
    int MaxBatchSize { get; }
    Type DispatcherType { get; }
}

public interface IZubrakIntervalDispatcherConfig
{
    /// <summary>
    /// Values below one second are raised to one by the interval dispatcher.
    /// </summary>
    float SendEventsIntervalSeconds { get; }
}

public abstract class ZubrakDispatcherConfigBase : IZubrakDispatcherConfig
{
    [Stored] private string _id = "";
    [Stored] private string _ingestionEndpoint = "";
    /// <summary>
    /// Must be set to at least 1: with 0, NextEvents takes no events and the regular rounds send
    /// nothing.
    /// </summary>
    [Stored] private int _maxBatchSize;

    public virtual string Id => _id;

    /// <summary>Where an event goes that travels alone.</summary>
    public virtual string IngestionEndpoint => _ingestionEndpoint;

    public virtual int MaxBatchSize => _maxBatchSize;
    public abstract Type DispatcherType { get; }
}

public abstract class ZubrakIntervalDispatcherConfigBase : ZubrakDispatcherConfigBase, IZubrakIntervalDispatcherConfig
{
    [Stored] private float _sendEventsIntervalSeconds;

    public virtual float SendEventsIntervalSeconds => _sendEventsIntervalSeconds;
}

/// <summary>Where analytics events are sent, how often, how many at a time, and how they are signed.</summary>
[Record]
public class ZubrakDispatcherConfig : ZubrakIntervalDispatcherConfigBase
{
    [Stored] private string _batchIngestionEndpoint = "";
    [Stored] private string _appId = "";
    [Stored] private string _appSecret = "";
    [Stored] private string _cachedEventsFolder = "";

    public string BatchIngestionEndpoint => _batchIngestionEndpoint;
    public string AppId => _appId;
    public string AppSecret => _appSecret;
    /// <summary>
    /// Path.Combine drops DataFolder if the stored folder is an absolute path, so a relative one is
    /// needed to stay below it.
    /// </summary>
    public string CachedEventsFolder => Path.Combine(GameHost.Current.DataFolder, _cachedEventsFolder);
    public override Type DispatcherType => typeof(ZubrakDispatcher);
}

public interface IZubrakDispatcherConfigAsset
{
    IZubrakDispatcherConfig Data { get; }
}

public abstract class ZubrakDispatcherConfigAssetBase : DataAsset, IZubrakDispatcherConfigAsset
{
    public abstract IZubrakDispatcherConfig Data { get; }
}

[Record]
public class ZubrakDispatcherConfigAsset : ZubrakDispatcherConfigAssetBase
{
    [Stored] private ZubrakDispatcherConfig _data = new();

    public override IZubrakDispatcherConfig Data => _data;
}
