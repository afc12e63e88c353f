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

    /// <summary>So long a write may be refused before it is anybody's trouble: a virus scanner lets go of a file soon.</summary>
    private const double SecondsToBear = 2;

    private readonly Queue<string> _untold = [];
    private readonly Dictionary<string, double> _reportedAt = [];
    private readonly Dictionary<string, double> _refusedSince = [];

    public static FileTroubles Current => GameHost.Current.Part<FileTroubles>();

    public bool HasUntold => _untold.Count > 0;

    /// <summary>Something of the player's cannot be written now.</summary>
    public bool IsSavingRefused => _refusedSince.Count > 0;

    /// <summary>The same, and for longer than a moment.</summary>
    public bool IsSavingStuck => _refusedSince.Values.Any(static since => GameTime.RealSeconds >= since + SecondsToBear);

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

    /// <summary>Whoever keeps trying to write tells how each attempt went. What goes on being refused is reported again and again. True for the first refusal.</summary>
    public bool NoteWrite(string writer, bool isRefused)
    {
        if (!isRefused)
        {
            _refusedSince.Remove(writer);
            return false;
        }
        var isFirst = _refusedSince.TryAdd(writer, GameTime.RealSeconds);
        if (IsSavingStuck)
            Report(SavingFailed);
        return isFirst;
    }

    /// <summary>Reads, at the start, what another program may hold for a moment. A refusal that lasts is passed on.</summary>
    public static T Patiently<T>(Func<T> read)
    {
        const int attempts = 6;
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return read();
            }
            catch (Exception refusal) when (IsRefusal(refusal) && attempt < attempts)
            {
                SpinWait.SpinUntil(static () => false, TimeSpan.FromMilliseconds(50 * attempt));
            }
        }
    }

    /// <summary>The oldest of those not told yet.</summary>
    public string Take() => _untold.Dequeue();
}
