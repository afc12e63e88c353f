namespace Vessick.Analytics;

/// <summary>Reports what happens in the game; it reports nothing yet.</summary>
public class AnalyticsService : PassiveService, IAnalyticsService;

public class CustomAttributeService : PassiveService, ICustomAttributeService;

/// <summary>Watches the memory that the game takes.</summary>
public class AndroidMemoryWatcherService : PassiveService, IMemoryWatcherService;
