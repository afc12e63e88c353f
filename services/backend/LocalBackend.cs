using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Services;

/// <summary>
/// A whole server in one file of the player's folder, "backend.db", so that the game needs no network. The properties beyond
/// <see cref="IBackend"/> let developers disturb it.
/// </summary>
public sealed class LocalBackend : IBackend, IDisposable
{
    /// <summary>The trouble of a player whose account and scores were in a file that is damaged.</summary>
    public const string ServerFileLost = nameof(ServerFileLost);

    public const string FileName = "backend.db";

    private const string ClockKey = "clock";

    private static readonly HostLocal<string?> s_sharedFile = new();

    private readonly GameHost _host = GameHost.Current;
    private readonly LocalStore _store;
    private readonly LocalAccounts _accounts;
    private readonly LocalSettings _settings;
    private readonly ServerClock _clock;
    private Task<bool> _opened;
    private long _clockAhead;

    /// <summary>The file is opened at once, by another thread: until the game asks for something it is ready.</summary>
    public LocalBackend()
    {
        var content = new ServerContent(Assets.System);
        Line = new LocalLine(_host);
        _clock = new ServerClock(_host.Clock);
        _store = OpenStore();
        _store.Damaged += message => _host.Post(() => Log.Error(message));
        _store.Lost += () => _host.Post(static () => FileTroubles.Current.Report(ServerFileLost));
        _accounts = new LocalAccounts(Line, _store, content);
        _store.Lost += _accounts.Expire;
        _settings = new LocalSettings(Line, _store, content, () => Now);
        GameAccount = new LocalGameAccount(Line, _store, _accounts);
        Saves = new LocalSaves(_accounts);
        var leaderboards = new LocalLeaderboards(_accounts, content, () => Now);
        Leaderboards = leaderboards;
        Functions = new LocalFunctions(Line, _accounts, leaderboards, content, () => Now);
        _opened = BeginToOpen();
    }

    /// <summary>The file in place of the one in the player's folder: two folders that share it are two machines. To be set before the game starts.</summary>
    public static string? SharedFile
    {
        get => s_sharedFile.Value;
        set => s_sharedFile.Value = value;
    }

    public bool HasNetwork => Line.HasNetwork;

    public IAccounts Accounts => _accounts;

    public ISaveItems Saves { get; }

    public ILeaderboards Leaderboards { get; }

    public IRemoteSettings Settings => _settings;

    public IServerFunctions Functions { get; }

    public LocalAnalytics Analytics { get; } = new();

    IAnalyticsCollector IBackend.Analytics => Analytics;

    /// <summary>What lies between the game and the server, and how to cut it.</summary>
    public LocalLine Line { get; }

    public LocalGameAccount GameAccount { get; }

    /// <summary>The server's time, which the game takes over when it starts.</summary>
    public DateTime Now => _clock.Now.AddTicks(Interlocked.Read(ref _clockAhead));

    /// <summary>There is one environment here. What went wrong the last time is tried again, and with that counts as heard of.</summary>
    public Task Open(string environment) => Line.Deliver(_opened.Exception is null ? _opened : _opened = BeginToOpen());

    public HttpMessageHandler OpenLine() => new LocalWebLine(Functions, _accounts);

    /// <summary>Sets the server's clock ahead, or back, for this start and all to come.</summary>
    public void JumpClock(TimeSpan time)
    {
        var ahead = Interlocked.Add(ref _clockAhead, time.Ticks).ToString(CultureInfo.InvariantCulture);
        _store.Use(file => file.RememberForAll(ClockKey, ahead));
    }

    /// <summary>Changes a remote setting for all fetches to come; without a value the shipped one holds again.</summary>
    public void ChangeSetting(string key, string? value) => _settings.Change(key, value);

    /// <summary>The session is over, as after a night without a network.</summary>
    public void ExpireSession() => _accounts.Expire();

    /// <summary>What the owner of an outside identity hands to the game to link it, good for one use.</summary>
    public string IssueProof(ExternalIdentity identity, string holder) => _accounts.IssueProof(identity, holder);

    /// <summary>Lets go of the file as a killed program does: without a last word.</summary>
    public void LetGo() => _store.Dispose();

    public void Dispose()
    {
        Line.Drain();
        _host.Guard(() => _store.Use(_clock.Note));
        _store.Dispose();
    }

    /// <summary>The device in whose folder the file lies needs no name in it: it stays the same player even when it loses its id.</summary>
    private LocalStore OpenStore()
    {
        var own = Path.GetFullPath(Path.Combine(_host.DataFolder, FileName));
        var path = Path.GetFullPath(SharedFile ?? own);
        return new LocalStore(path, path == own ? "" : DeviceId.Current + "/");
    }

    private Task<bool> BeginToOpen() => _host.InBackground(() =>
    {
        _store.Use(Prepare);
        NoteTime();
        return Task.FromResult(true);
    });

    private void Prepare(LocalStore file)
    {
        _clock.GoOn(file);
        _accounts.Prepare(file);
        _settings.Prepare(file);
        if (long.TryParse(file.RememberedForAll(ClockKey), CultureInfo.InvariantCulture, out var ahead) && new TimeSpan(ahead).Duration() < ServerClock.Century)
            Interlocked.Exchange(ref _clockAhead, ahead);
    }

    /// <summary>For a game that will be killed. A disk that takes nothing now keeps nobody from playing: the end of the game notes it again.</summary>
    private void NoteTime()
    {
        try
        {
            _store.Use(_clock.Note);
        }
        catch (SqliteException refusal)
        {
            _host.Post(() => Log.Warning($"The server's time is not noted: {refusal.Message}"));
        }
    }
}
