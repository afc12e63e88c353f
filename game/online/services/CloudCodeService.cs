using System.Globalization;
using System.Net.Http.Headers;
using System.Text;
using Services;

namespace Vessick.Networking;

/// <summary>Where this build finds its server's functions.</summary>
[Record]
public class OnlineSettingsData : DataAsset
{
    [Stored] private string _cloudCodeAddress = "";
    [Stored] private string _projectId = "";
    [Stored] private string _downloadFolder = "";
    [Stored] private bool _useMockCloudSaves;

    public static OnlineSettingsData Current => (OnlineSettingsData?)Engine.Assets.System.Find("data:config/OnlineSettings") ?? new OnlineSettingsData();

    public string CloudCodeAddress => _cloudCodeAddress;
    public string ProjectId => _projectId;

    /// <summary>What stands for the server of the downloads, seen from the program's folder; empty for "downloads" in the content beside it.</summary>
    public string DownloadFolder => _downloadFolder;

    /// <summary>Keeps the cloud's copy as text files in the player's folder, where a developer can read and change it.</summary>
    public bool UseMockCloudSaves => _useMockCloudSaves;
}

/// <summary>Asks the server for its time, and whether it is there at all.</summary>
public static class CloudCodeService
{
    public const string SERVER_INFO_MODULE = "ServerUtilityModule";
    public const string SERVER_TIME_ENDPOINT = "GetServerTimeAsTicks";

    private static readonly HostLocal<Uri?> s_timeAddress = new();

    /// <summary>Says where the server is, before anybody pings it: records are read by the main thread.</summary>
    public static void UseSettings(OnlineSettingsData settings) =>
        s_timeAddress.Value = new Uri($"{settings.CloudCodeAddress}/v1/projects/{settings.ProjectId}/modules/{SERVER_INFO_MODULE}/{SERVER_TIME_ENDPOINT}");

    /// <summary>Ticks since the year 1, or the default when they cannot be had.</summary>
    public static async Task<long> GetServerTimeInTicks(long defaultValue)
    {
        try
        {
            var answer = await NetworkInitializer.CloudCodeClient!.CallCloudCodeEndpoint(SERVER_INFO_MODULE, SERVER_TIME_ENDPOINT);
            return long.TryParse(answer, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var ticks) ? ticks : defaultValue;
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return defaultValue;
        }
    }

    /// <summary>Whether the server answers a signed-in player; may be asked on any thread.</summary>
    public static async Task<bool> PingServerWebRequest()
    {
        var host = GameHost.Current;
        try
        {
            using var client = new HttpClient(Backend.Current.OpenLine());
            client.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", NetworkInitializer.AuthenticationClient?.AccessToken);
            client.DefaultRequestHeaders.Accept.Add(new MediaTypeWithQualityHeaderValue("application/json"));
            using var body = new StringContent("""{"params": {}}""", Encoding.UTF8, "application/json");
            using var answer = await client.PostAsync(s_timeAddress.Value, body);
            return answer.IsSuccessStatusCode;
        }
        catch (Exception failure)
        {
            // The console is for the main thread.
            host.Post(() => Log.Exception(failure));
            return false;
        }
    }
}
