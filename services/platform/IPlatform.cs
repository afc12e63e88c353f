namespace Services;

/// <summary>A question with the words on its two buttons.</summary>
public sealed record Question(string Title, string Text, string Yes, string No);

/// <summary>What the game asks of the device and its system.</summary>
public interface IPlatform
{
    const string AvailableMemoryKey = "availMem";
    const string TotalMemoryKey = "totalMem";

    /// <summary>An address was opened that leads into the running game.</summary>
    event Action<string>? DeepLinkActivated;

    /// <summary>The version that players see: "1.4.2".</summary>
    string Version { get; }

    bool IsPhone { get; }

    /// <summary>Of the screen; 0 when the system does not tell.</summary>
    float DotsPerInch { get; }

    /// <summary>The address with which the game was started; empty when a player started it.</summary>
    string LaunchAddress { get; }

    /// <summary>Has the system open an address: a page, a mail. Tells whether that worked.</summary>
    Task<bool> Open(string address);

    /// <summary>Shows a notice outside the window, where the system has a place for that.</summary>
    void Announce(string title, string text);

    /// <summary>Asks the player in a dialog of the system, where the game cannot show one of its own. Everything waits for the answer.</summary>
    bool Ask(Question question);

    /// <summary>What the system tells about its memory, by name: at least the available and the total megabytes. None when it tells nothing.</summary>
    IReadOnlyDictionary<string, string>? QueryMemory();

    bool HasPermission(string permission);

    /// <summary>Whether the player was ever asked.</summary>
    bool HasRequestedPermission(string permission);

    /// <summary>Asks the player. The game pauses meanwhile; the answer is there when it resumes.</summary>
    void RequestPermission(string permission);
}

/// <summary>The door to the running game's platform.</summary>
public static class Platform
{
    private static readonly HostLocal<IPlatform> s_current = new(() => new StandInPlatform());

    /// <summary>A stand-in until the program gives its own.</summary>
    public static IPlatform Current
    {
        get => s_current.Value;
        set => s_current.Value = value;
    }
}
