namespace Services;

/// <summary>
/// The game's server: knows who plays, keeps their progress, compares them with others, tells the time and the settings that
/// can change without a new version. Every answer comes on a later frame; a call that fails throws a <see cref="BackendException"/>.
/// </summary>
public interface IBackend
{
    /// <summary>Whether the device has a network at all. May be asked in every frame.</summary>
    bool HasNetwork { get; }

    IAccounts Accounts { get; }
    ISaveItems Saves { get; }
    ILeaderboards Leaderboards { get; }
    IRemoteSettings Settings { get; }
    IServerFunctions Functions { get; }
    IAnalyticsCollector Analytics { get; }

    /// <summary>Must have ended before anything is asked; takes the server's environment, "production".</summary>
    Task Open(string environment);

    /// <summary>The way on which plain web requests travel.</summary>
    HttpMessageHandler OpenLine();
}

/// <summary>The door to the running game's server.</summary>
public static class Backend
{
    private static readonly HostLocal<IBackend> s_current = new(() => GameHost.Current.Part<LocalBackend>());

    /// <summary>The one in the player's own folder until the program gives another.</summary>
    public static IBackend Current
    {
        get => s_current.Value;
        set => s_current.Value = value;
    }
}

/// <summary>What a key must hold, unless it holds nothing, for a write to be made. Otherwise that fails as a conflict.</summary>
public readonly record struct ExpectedItem(string Key, string Value);

/// <summary>Keeps texts by key for the player who is signed in.</summary>
public interface ISaveItems
{
    Task<Dictionary<string, string>> LoadAll();

    /// <summary>Keys that hold nothing are left out.</summary>
    Task<Dictionary<string, string>> Load(IReadOnlyCollection<string> keys);

    /// <summary>Writes all or nothing. A value that is no text is kept as JSON.</summary>
    Task Save(IReadOnlyDictionary<string, object> items, params IReadOnlyList<ExpectedItem> expected);

    Task Delete(string key);
}

/// <summary>Functions that run on the server, grouped in modules.</summary>
public interface IServerFunctions
{
    /// <summary>Answers JSON, or none when the function has nothing to say.</summary>
    Task<string?> Call(string module, string function, IReadOnlyDictionary<string, object?>? arguments = null);
}

/// <summary>The server's own analytics.</summary>
public interface IAnalyticsCollector
{
    string SessionId { get; }

    /// <summary>Where players read what is collected.</summary>
    string PrivacyAddress { get; }

    void Start();
    void Stop();

    /// <summary>Has everything deleted that was collected about the player.</summary>
    void RequestDeletion();

    void Record(string name, IReadOnlyDictionary<string, object>? data = null);

    /// <summary>Sends now what is still waiting.</summary>
    void Flush();
}
