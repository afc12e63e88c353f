using System.Security.Cryptography;
using System.Text.Json;

namespace Services;

/// <summary>
/// What the designers give the local server, in the content's folder "server". Read when it is first asked for, on any thread, and
/// asked for anew when that fails: another program may hold the bundle.
/// </summary>
internal sealed class ServerContent(AssetSystem assets)
{
    private readonly Lazy<IReadOnlyDictionary<string, string>> _settings = new(() => Texts(assets.Read("server/settings.json")), LazyThreadSafetyMode.PublicationOnly);
    private readonly Lazy<IReadOnlyDictionary<string, string>> _releases = new(() => Texts(assets.Read("server/releases.json")), LazyThreadSafetyMode.PublicationOnly);
    private readonly Lazy<ServerCalendar> _calendar = new(() => Record<ServerCalendar>(assets.Read("server/calendar.json")), LazyThreadSafetyMode.PublicationOnly);
    private readonly Lazy<MadeUpPlayers> _players = new(() => Record<MadeUpPlayers>(assets.Read("server/players.json")), LazyThreadSafetyMode.PublicationOnly);

    /// <summary>The remote configuration by key.</summary>
    public IReadOnlyDictionary<string, string> Settings => _settings.Value;

    /// <summary>The content's releases, as JSON, by the versions of the game that use them: "1_0_0".</summary>
    public IReadOnlyDictionary<string, string> Releases => _releases.Value;

    public ServerCalendar Calendar => _calendar.Value;

    public MadeUpPlayers Players => _players.Value;

    /// <summary>The members of an object; what is no text stands as JSON.</summary>
    private static Dictionary<string, string> Texts(byte[]? json)
    {
        if (json is null)
            return [];
        using var document = JsonDocument.Parse(json);
        return document.RootElement.EnumerateObject().ToDictionary(
            member => member.Name, member => member.Value.ValueKind == JsonValueKind.String ? member.Value.GetString()! : JsonSerializer.Serialize(member.Value));
    }

    private static T Record<T>(byte[]? json) where T : class, new() => json is null ? new T() : Records.Read<T>(json, DataFormat.JSON, strict: true)!;
}

/// <summary>Names, pictures and fighters of the people who fill the leaderboards, and of new players.</summary>
internal sealed class MadeUpPlayers
{
    [Stored] public string[] names = [];

    /// <summary>A new player is called by one word of each list and a number, until they choose a name.</summary>
    [Stored] public string[] firstWords = ["New"];

    [Stored] public string[] secondWords = ["Player"];
    [Stored] public string[] avatars = [];
    [Stored] public string[] fighters = [];

    public string NameForNewPlayer() => $"{AnyOf(firstWords)} {AnyOf(secondWords)} {RandomNumberGenerator.GetInt32(10, 100)}";

    private static string AnyOf(string[] words) => words[RandomNumberGenerator.GetInt32(words.Length)];
}
