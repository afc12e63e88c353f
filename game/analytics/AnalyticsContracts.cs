namespace Vessick.Analytics;

/// <summary>Turns what happens in the game into analytics events; nobody waits for it.</summary>
public interface IAnalyticsService : IService;

/// <summary>Tells crash reports how far the player is.</summary>
public interface ICustomAttributeService : IService;

/// <summary>Watches the memory that the device has left.</summary>
public interface IMemoryWatcherService : IService;

/// <summary>Where analytics events are sent, and how many at a time.</summary>
[Record]
public class ZubrakDispatcherConfigAsset : DataAsset;
