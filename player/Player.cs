using System.Numerics;
using Plovent.Framework;
using Plovent.IoC;
using Services;
using Vessick.DependencyInjection;

namespace Headless;

/// <summary>
/// Plays the real game without a window: moves its time, touches what is on the screen, reads it and takes its picture.
/// A target is a button's id, an object's name or a text on the screen; "Buy#2" is the second from the top.
/// Points are pixels of the picture, from its upper left corner.
/// </summary>
public sealed class Player : IDisposable
{
    public const int DefaultSeed = 1;

    private const double FrameSeconds = 1.0 / 30;

    /// <summary>The longest frame that a window ever gives the game.</summary>
    public const double LongestFrame = 0.25;

    private readonly string _folder;
    private readonly bool _ownsFolder;
    private readonly Action<GameHost> _start;
    private readonly PlayedClock _clock;
    private readonly List<LogEntry> _log = [];
    private readonly Random _seeds;
    private FolderLock? _lock;
    private Vector2 _size;

    /// <summary>Starts the game, or something else, for a new player or for the one whose folder is given.</summary>
    public Player(string? folder = null, Action<GameHost>? start = null, int width = 540, int height = 960, int seed = DefaultSeed)
    {
        Seed = seed;
        _seeds = new Random(seed);
        Made?.Invoke(seed);
        _ownsFolder = folder is null;
        _folder = folder ?? Directory.CreateTempSubdirectory("player").FullName;
        Directory.CreateDirectory(_folder);
        _start = start ?? ValkorimGame.Start;
        _clock = new PlayedClock(_folder);
        _size = new Vector2(width, height);
        Host = Launch();
    }

    /// <summary>Tells the seed of every player, so that a failure can name it.</summary>
    public static event Action<int>? Made;

    /// <summary>All luck comes from it: the same seed and the same deeds make the same game.</summary>
    public int Seed { get; }

    /// <summary>Unless this is set, every cutscene counts as seen when its stage loads.</summary>
    public bool SeesStory { get; set; }

    /// <summary>The running game; another one after <see cref="Restart"/>.</summary>
    public GameHost Host { get; private set; }

    /// <summary>The games before it.</summary>
    internal List<WeakReference> Ended { get; } = [];

    /// <summary>Where everything of this player lies.</summary>
    public string Folder => _folder;

    /// <summary>The game's services and entities; none while its scene is not there.</summary>
    public IContainer? Container =>
        Host.Run(() => Host.Scenes.Find<HolmContext>()?.container) is { } container && container.CanResolve<IActionService>() ? container : null;

    /// <summary>The same for whoever cannot go on without it.</summary>
    internal IContainer Game => Container ?? throw new PlayerException($"The game has not started yet. On the screen:\n{Look()}");

    /// <summary>A service of the game, or the entity of that name.</summary>
    public T Get<T>(string? id = null) where T : class => Host.Run(() => id is null ? Game.Resolve<T>() : Game.Resolve<T>(id));

    /// <summary>Lines of the console below this level are forgotten at once: hours of play write millions.</summary>
    public LogLevel LowestKept { get; set; } = LogLevel.Info;

    /// <summary>What the game wrote to its console so far.</summary>
    public IReadOnlyList<LogEntry> Log
    {
        get
        {
            lock (_log)
                return [.. _log];
        }
    }

    /// <summary>What went wrong so far.</summary>
    public IEnumerable<LogEntry> Errors => Log.Where(static entry => entry.Level >= LogLevel.Error);

    /// <summary>Which sounds and which music played.</summary>
    public Ears Ears { get; } = new();

    /// <summary>None until <see cref="Record"/>.</summary>
    public Recording? Recording { get; private set; }

    /// <summary>Writes all that can be heard from now on to a WAV file, which is whole when the player is disposed.</summary>
    public void Record(string path)
    {
        if (Recording is not null)
            throw new PlayerException("A recording is already running.");
        Recording = new Recording(File.Create(path));
        Host.Run(() => Recording.ListenTo(Host));
    }

    /// <summary>What can be seen and pressed now.</summary>
    public ScreenView Look() => Host.Run(() => new ScreenView(Host));

    /// <summary>What is wrong with the texts and pictures that are drawn now.</summary>
    public IReadOnlyList<string> FindBlemishes() => Host.Run(() => Blemishes.Find(Host));

    public void SavePicture(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        Host.SavePicture(path);
    }

    public void Resize(int width, int height)
    {
        _size = new Vector2(width, height);
        Host.Run(() => Screen.Info.Resize(_size));
        Step();
    }

    public void Step(int frames = 1)
    {
        for (; frames > 0; frames--)
            Host.Step(FrameSeconds);
    }

    /// <summary>Plays on for some seconds; more than a minute passes in longer frames.</summary>
    public void Wait(double seconds) => Wait(seconds, seconds > 60 ? LongestFrame : FrameSeconds);

    public void Wait(double seconds, double frameSeconds)
    {
        for (; seconds > 0; seconds -= frameSeconds)
            Host.Step(Math.Min(seconds, frameSeconds));
    }

    /// <summary>Lets time pass in which no frame runs, as when the machine sleeps.</summary>
    public void Skip(TimeSpan time)
    {
        _clock.Source.Advance(time.TotalSeconds);
        Step(2);
    }

    /// <summary>Somebody, or an empty battery, sets the machine's date. No time passes.</summary>
    public void MoveDate(TimeSpan by)
    {
        _clock.Source.UtcNow += by;
        PlayedClock.Keep(_folder, _clock.Source.UtcNow);
    }

    /// <summary>Plays on until something has come about; throws when it did not in time.</summary>
    public void WaitUntil(Func<bool> condition, double seconds = 30, string? what = null)
    {
        if (!Host.StepUntil(condition, (int)(seconds / FrameSeconds), () => Step()))
            throw new PlayerException($"Waited in vain for {what ?? "something"}. On the screen:\n{Look()}");
    }

    /// <summary>Plays on until a target can be seen.</summary>
    public void WaitFor(string target, double seconds = 30) =>
        WaitUntil(() => Look().Find(target) is not (null or { Hindrance: "covered by LoadingPanel" }), seconds, $"\"{target}\"");

    /// <summary>Touches a target where a player could; throws when something covers it or it cannot be pressed now.</summary>
    public void Tap(string target) => Tap(Reach(target));

    public void Tap(Vector2 point) => Hold(point, 0);

    public void Hold(string target, double seconds) => Hold(Reach(target), seconds);

    /// <summary>First waits until what is there listens, as somebody does who looks before.</summary>
    public void Hold(Vector2 point, double seconds)
    {
        AwaitAttention(point);
        Touch(point, seconds);
    }

    /// <summary>Waits until a press at this point would be taken, but not for ever: where nothing is, nothing listens.</summary>
    internal void AwaitAttention(Vector2 point) => Host.StepUntil(() => Input.TakesPress(OnScreen(point)), (int)(1 / FrameSeconds), () => Step());

    /// <summary>Touches the screen at once, whether anything there listens already or not.</summary>
    public void Touch(Vector2 point, double seconds = 0)
    {
        Feed.TouchDown(0, OnScreen(point));
        Settle();
        Wait(seconds);
        Feed.TouchUp(0, OnScreen(point));
        Settle();
    }

    /// <summary>Clicks several times in quick succession, whether anything there listens already or not.</summary>
    public void Click(Vector2 point, int times, double secondsApart)
    {
        for (; times > 0; times--)
        {
            Feed.TouchDown(0, OnScreen(point));
            Feed.TouchUp(0, OnScreen(point));
            Wait(secondsApart);
        }
    }

    public void Drag(Vector2 from, Vector2 to, double seconds = 0.3)
    {
        Feed.TouchDown(0, OnScreen(from));
        Settle();
        var steps = Math.Max(2, (int)(seconds / FrameSeconds));
        for (var i = 1; i <= steps; i++)
        {
            Feed.TouchMove(0, OnScreen(Vector2.Lerp(from, to, i / (float)steps)));
            Step();
        }
        Feed.TouchUp(0, OnScreen(to));
        Settle();
    }

    /// <summary>Turns the mouse's wheel over a point; up is positive.</summary>
    public void Scroll(Vector2 point, float notches)
    {
        Feed.MoveMouse(OnScreen(point));
        Feed.Scroll(new Vector2(0, notches));
        Wait(0.5);
        Feed.LeaveMouse();
        Step();
    }

    public void Scroll(string target, float notches) => Scroll(See(target).At, notches);

    /// <summary>The back key of a phone, Escape on a keyboard.</summary>
    public void Back() => Press(Key.Back);

    public void Press(Key key)
    {
        Feed.KeyDown(key);
        Feed.KeyUp(key);
        Settle();
    }

    /// <summary>Types into what has the focus.</summary>
    public void Type(string text)
    {
        Feed.Text(text);
        Settle();
    }

    /// <summary>The window is minimized for a while: the game hears of it and gets no frames.</summary>
    public void Minimize(TimeSpan time)
    {
        Host.Minimize();
        _clock.Source.Advance(time.TotalSeconds);
        Host.Part<Attention>().RingIfDue();
        Host.Restore();
        Step(2);
    }

    /// <summary>Closes the game, or kills it in the middle of everything, and starts it again after some time.</summary>
    public void Restart(TimeSpan away = default, bool killed = false, Action? meanwhile = null)
    {
        Stop(killed);
        if (meanwhile is not null)
        {
            // Others may play on in the folder.
            PlayedClock.Keep(_folder, _clock.Source.UtcNow);
            meanwhile();
            _clock.Source.UtcNow = new PlayedClock(_folder).Source.UtcNow;
        }
        _clock.Source.Advance(away.TotalSeconds);
        Ended.Add(new WeakReference(Host));
        Host = Launch();
    }

    /// <summary>Closes the game, writes nonsense over the later half of some files ("_gamesave/*.bin") and starts it again.</summary>
    public void Damage(params string[] patterns) => Restart(meanwhile: () =>
    {
        foreach (var pattern in patterns)
        {
            var paths = Directory.GetFiles(_folder, pattern);
            if (paths.Length == 0)
                throw new PlayerException($"There is no file {pattern}.");
            foreach (var path in paths)
            {
                var bytes = File.ReadAllBytes(path);
                new Random(bytes.Length).NextBytes(bytes.AsSpan(bytes.Length / 2));
                File.WriteAllBytes(path, bytes);
            }
        }
    });

    public void Dispose()
    {
        Stop(killed: false);
        Recording?.Dispose();
        if (_ownsFolder)
            Directory.Delete(_folder, recursive: true);
        else
            PlayedClock.Keep(_folder, _clock.Source.UtcNow);
    }

    private InputFeed Feed => Host.Run(Host.Part<InputSystem>).Feed;

    private GameHost Launch()
    {
        _lock = FolderLock.TryTake(_folder) ?? throw new PlayerException($"{ValkorimGame.Title} is already running in {_folder}.");
        var host = new GameHost(_clock.Source) { DataFolder = _folder };
        host.Logged += Keep;
        host.Run(() =>
        {
            EngineRandom.Seed(_seeds.Next());
            Screen.Info.Resize(_size);
            Ears.ListenTo(host);
            Cutscenes.CountAsSeen(host, () => !SeesStory);
            Recording?.ListenTo(host);
            _start(host);
        });
        // The first scene is built in one frame and comes to life in the next.
        for (var i = 0; i < 5; i++)
            host.Step(FrameSeconds);
        return host;
    }

    private void Stop(bool killed)
    {
        // Whoever is killed saves nothing more, but the system closes his files.
        if (killed)
            Host.Part<LocalBackend>().LetGo();
        else
            Host.Dispose();
        _lock?.Dispose();
    }

    private SeenThing See(string target) =>
        Look().Find(target) ?? throw new PlayerException($"\"{target}\" is not on the screen:\n{Look()}");

    /// <summary>Where a target can be pressed; throws when it cannot.</summary>
    internal Vector2 Reach(string target)
    {
        var thing = See(target);
        return thing.Hindrance is null ? thing.At : throw new PlayerException($"{thing} cannot be pressed: {thing.Hindrance}.");
    }

    private Vector2 OnScreen(Vector2 point) => new(point.X, _size.Y - point.Y);

    /// <summary>Has the game take in all that was fed, and answer to it.</summary>
    private void Settle()
    {
        do
            Step();
        while (Feed.Waiting > 0);
        Step();
    }

    private void Keep(LogEntry entry)
    {
        if (entry.Level < LowestKept)
            return;
        lock (_log)
            _log.Add(entry);
    }
}

/// <summary>What a player wanted to do cannot be done.</summary>
public sealed class PlayerException(string message) : Exception(message);
