namespace Services;

public enum SettingsStatus { None, Failed, Success, Pending }

/// <summary>Where the settings come from that are held after a fetch.</summary>
public enum SettingsOrigin { Default, Cached, Remote }

public readonly record struct SettingsAnswer(SettingsStatus Status, SettingsOrigin Origin);

/// <summary>Settings that the server can change for games that are out already.</summary>
public interface IRemoteSettings
{
    /// <summary>Told after every fetch, also after one that failed.</summary>
    event Action<SettingsAnswer>? Fetched;

    /// <summary>What is held now, by key; objects and lists stand as JSON. Before the first fetch it is what an earlier start was told, else what the game ships with.</summary>
    IReadOnlyDictionary<string, string> Held { get; }

    /// <summary>All that is held now as one JSON object.</summary>
    string HeldAsJson { get; }

    /// <summary>Tells the server for whom settings are fetched from now on.</summary>
    void SetPlayer(string? playerId);

    /// <summary>Fetches everything, or only the settings of some keys; never throws.</summary>
    Task Fetch(IReadOnlyCollection<string>? keys = null);
}
