namespace Engine;

/// <summary>
/// What has happened to the player's files, by name, until somebody tells the player: most of it is found out before there
/// is a screen to say it on.
/// </summary>
public sealed class FileTroubles
{
    /// <summary>A file cannot be written; its owner keeps trying.</summary>
    public const string SavingFailed = nameof(SavingFailed);

    /// <summary>A file was damaged, and its copy held the same.</summary>
    public const string FileMended = nameof(FileMended);

    /// <summary>A full disk troubles many files: the player hears of it once.</summary>
    private const double SecondsBetweenRepeats = 600;

    private readonly Queue<string> _untold = [];
    private readonly Dictionary<string, double> _reportedAt = [];

    public static FileTroubles Current => GameHost.Current.Part<FileTroubles>();

    public bool HasUntold => _untold.Count > 0;

    /// <summary>Whether an error is the disk's refusal and no fault of the program.</summary>
    public static bool IsRefusal(Exception exception) => exception is IOException or UnauthorizedAccessException;

    public void Report(string trouble)
    {
        if (_reportedAt.TryGetValue(trouble, out var before) && GameTime.RealSeconds < before + SecondsBetweenRepeats)
            return;
        _reportedAt[trouble] = GameTime.RealSeconds;
        if (!_untold.Contains(trouble))
            _untold.Enqueue(trouble);
    }

    /// <summary>The oldest of those not told yet.</summary>
    public string Take() => _untold.Dequeue();
}
