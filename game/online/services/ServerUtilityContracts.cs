namespace Vessick.Networking;

/// <summary>What the game asks of the server itself.</summary>
public interface IServerUtilityClient
{
    /// <summary>The server's time in ticks, or the default when it cannot be read.</summary>
    Task<long> GetServerTimeInTicks(long defaultValue);

    /// <summary>The content release that carries a badge, or none.</summary>
    Task<GetReleaseByBadgeInfo?> GetReleaseByBadge(string bucketId, string badgeName);
}

/// <summary>A release of the downloadable content.</summary>
public class GetReleaseByBadgeInfo
{
    public string ReleaseId { get; set; } = "";
    public int ReleaseNum { get; set; }
    public string Created { get; set; } = "";
    public string CreatedBy { get; set; } = "";
    public string EntriesLink { get; set; } = "";
    public string ContentHash { get; set; } = "";
    public long ContentSize { get; set; }
    public RemoteContentBadgeInfo[] Badges { get; set; } = [];
    public RemoteContentChangesInfo? Changes { get; set; }
}

public class RemoteContentBadgeInfo
{
    public string Name { get; set; } = "";
    public string ReleaseId { get; set; } = "";
    public string Created { get; set; } = "";
    public string CreatedBy { get; set; } = "";
    public int ReleaseNum { get; set; }
}

public class RemoteContentChangesInfo
{
    public int Unchanged { get; set; }
    public int Add { get; set; }
    public int Update { get; set; }
    public int Delete { get; set; }
    public string LastModified { get; set; } = "";
    public string LastModifiedBy { get; set; } = "";
    public bool Loading { get; set; }
}

/// <summary>Speaks to a module on the server, which has to be opened once the player is signed in.</summary>
public interface ICloudCodeModuleConsumer
{
    void InitializeModule();
}
