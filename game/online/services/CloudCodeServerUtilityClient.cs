/*
 * Asks the server for its time and for the content release that carries a badge, and gives callers
 * plain values in place of exceptions. InitializeModule has to run first, as it creates the
 * ServerUtilityModule through which both requests go. That module sends the call and parses the
 * answer. CloudCodeServerUtilityClient catches and logs what goes wrong and returns the default
 * time or null, while Info copies the server's record into the type that callers see.
 */
using System.Globalization;
using System.Text;
using Services;

namespace Vessick.Networking;

/// <summary>The game's utility functions on the server, each as a method.</summary>
internal sealed class ServerUtilityModule(IServerFunctions functions)
{
    /// <summary>
    /// A null answer becomes an empty string, which long.Parse rejects with a FormatException, and
    /// GetServerTimeInTicks turns that into its default. The invariant culture keeps the device's
    /// number format out of the parsing.
    /// </summary>
    public async Task<long> GetServerTimeAsTicks() =>
        long.Parse(await functions.Call(CloudCodeService.SERVER_INFO_MODULE, CloudCodeService.SERVER_TIME_ENDPOINT) ?? "", CultureInfo.InvariantCulture);

    public async Task<Release?> GetReleaseByBadge(string bucketId, string badgeName)
    {
        var arguments = new Dictionary<string, object?> { ["bucketId"] = bucketId, ["badgeName"] = badgeName };
        // The endpoint's name is taken from this method's own name, so renaming the method also
        // changes what is asked of the server.
        var answer = await functions.Call(CloudCodeService.SERVER_INFO_MODULE, nameof(GetReleaseByBadge), arguments);
        return answer is null ? null : Records.Read<Release>(Encoding.UTF8.GetBytes(answer), DataFormat.JSON);
    }

    /// <summary>A release as the server writes it.</summary>
    internal sealed class Release
    {
        [Stored] public string releaseid = "";
        [Stored] public int releasenum;
        [Stored] public string created = "";
        [Stored] public string created_by = "";
        [Stored] public string entries_link = "";
        [Stored] public string content_hash = "";
        [Stored] public long content_size;
        [Stored] public List<Badge>? badges;
        [Stored] public Changes? changes;
    }

    internal sealed class Badge
    {
        [Stored] public string name = "";
        [Stored] public string releaseid = "";
        [Stored] public string created = "";
        [Stored] public string created_by = "";
        [Stored] public int releasenum;
    }

    internal sealed class Changes
    {
        [Stored] public int unchanged;
        [Stored] public int add;
        [Stored] public int update;
        [Stored] public int delete;
        [Stored] public string last_modified = "";
        [Stored] public string last_modified_by = "";
        [Stored] public bool loading;
    }
}

/// <summary>Finds the release of the downloadable content that belongs to a version of the game.</summary>
public class CloudCodeServerUtilityClient : IServerUtilityClient, ICloudCodeModuleConsumer
{
    private ServerUtilityModule? serverUtilityModule;

    /// <summary>
    /// Takes the functions of the backend that is current at this moment; after a change of backend
    /// the module keeps the old ones until this is called again.
    /// </summary>
    public void InitializeModule() => serverUtilityModule = new ServerUtilityModule(Backend.Current.Functions);

    public async Task<long> GetServerTimeInTicks(long defaultValue)
    {
        try
        {
            // The await has to stay inside the try: if the task itself were returned, its failure
            // would pass by the catch and reach the caller.
            return await serverUtilityModule!.GetServerTimeAsTicks();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return defaultValue;
        }
    }

    public async Task<GetReleaseByBadgeInfo?> GetReleaseByBadge(string bucketId, string badgeName)
    {
        try
        {
            // Null has two sources: a server without an answer, which logs nothing, and a failure,
            // which logs two warnings. Info runs inside the try as well, so a record that it
            // cannot copy also ends as null.
            return await serverUtilityModule!.GetReleaseByBadge(bucketId, badgeName) is { } release ? Info(release) : null;
        }
        catch (Exception failure)
        {
            Log.Warning("GetReleaseByBadge :: Encountered an error while trying to get release by badge.");
            Log.Warning(failure.ToString());
            return null;
        }
    }

    /// <summary>
    /// Expects both badges and changes to be present, although the record allows them to be null.
    /// An empty list of badges is fine and gives an empty list.
    /// </summary>
    private static GetReleaseByBadgeInfo Info(ServerUtilityModule.Release release) => new()
    {
        ReleaseId = release.releaseid,
        ReleaseNum = release.releasenum,
        Created = release.created,
        CreatedBy = release.created_by,
        EntriesLink = release.entries_link,
        ContentHash = release.content_hash,
        ContentSize = release.content_size,
        Badges =
        [
            .. release.badges!.Select(badge => new RemoteContentBadgeInfo
            {
                Name = badge.name,
                ReleaseId = badge.releaseid,
                Created = badge.created,
                CreatedBy = badge.created_by,
                ReleaseNum = badge.releasenum,
            }),
        ],
        Changes = new RemoteContentChangesInfo
        {
            Unchanged = release.changes!.unchanged,
            Add = release.changes.add,
            Update = release.changes.update,
            Delete = release.changes.delete,
            LastModified = release.changes.last_modified,
            LastModifiedBy = release.changes.last_modified_by,
            Loading = release.changes.loading,
        },
    };
}
