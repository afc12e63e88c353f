namespace Services;

/// <summary>A platform that does nothing outside the game: it notes what it was asked for and answers as it is told to.</summary>
public sealed class StandInPlatform : IPlatform
{
    private readonly HashSet<string> _granted = [];
    private readonly HashSet<string> _requested = [];

    public event Action<string>? DeepLinkActivated;

    public string Version { get; set; } = "1.0.0";

    public bool IsPhone { get; set; }

    public float DotsPerInch { get; set; }

    /// <summary>Whether there is a browser and a mail program.</summary>
    public bool CanOpen { get; set; } = true;

    public string LaunchAddress { get; set; } = "";

    /// <summary>What the player answers when asked for a permission.</summary>
    public bool PlayerAgrees { get; set; } = true;

    /// <summary>What the player does about a question of the system.</summary>
    public Func<Question, bool> Answer { get; set; } = static _ => false;

    public IReadOnlyDictionary<string, string>? Memory { get; set; }

    public List<string> Opened { get; } = [];

    public void ActivateDeepLink(string address) => DeepLinkActivated?.Invoke(address);

    public Task<bool> Open(string address)
    {
        Opened.Add(address);
        return Task.FromResult(CanOpen);
    }

    public void Announce(string title, string text) { }

    public bool Ask(Question question) => Answer(question);

    public IReadOnlyDictionary<string, string>? QueryMemory() => Memory;

    public bool HasPermission(string permission) => _granted.Contains(permission);

    public bool HasRequestedPermission(string permission) => _requested.Contains(permission);

    public void RequestPermission(string permission)
    {
        _requested.Add(permission);
        var host = GameHost.Current;
        host.Post(() =>
        {
            host.SetPaused(true);
            if (PlayerAgrees) _granted.Add(permission);
            host.SetPaused(false);
        });
    }
}
