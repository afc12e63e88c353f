using System.Numerics;
using System.Text;
using Harrowdell.PlayerPrefs;
using Harrowdell.UIFlow;
using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using Plovent.IoC;
using Vessick.Common;
using Vessick.DependencyInjection;
using Vessick.Simulation;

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

    /// <summary>Starts the game for someone who has answered its first questions: the terms, and no to analytics unless it was yes.</summary>
    public static void StartWithConsents(GameHost host)
    {
        Preferences.SetInt("ApplicationData/PrivacyPolicyAccepted", 1);
        Preferences.SetInt(Services.AnalyticsConsent.Key, Preferences.GetInt(Services.AnalyticsConsent.Key));
        ValkorimGame.Start(host);
    }

    /// <summary>Says yes to "May we peek?" before a start.</summary>
    public static void AllowAnalytics() => Preferences.SetInt(Services.AnalyticsConsent.Key, 1);

    /// <summary>The same for somebody whom the tutorial has taught everything that opens no feature.</summary>
    public static void StartTaught(GameHost host) => StartTaughtBut(host, lesson: "");

    /// <summary>The same, with one lesson still to come.</summary>
    public static void StartTaughtBut(GameHost host, string lesson)
    {
        StartWithConsents(host);
        if (!QvPlayerPrefs.HasKey(GameProgressSavedData.LastStartedKey))
            Teach(lesson);
    }

    internal static void Teach(string except = "")
    {
        Engine.Assets.System.Records("flows");
        var records = Engine.Assets.System.Data;
        var features = records.Find<FeatureUnlockData>("FeatureUnlocks")!.FeaturesUnlockedAtEpisodes.ConvertAll(static unlock => unlock.MomentData);
        var taught = records.Find<LearningDatabase>("LearningDatabase")!.Moments.Except(features).Select(static moment => moment!.Id).Except([except]).ToArray();
        var statuses = Array.ConvertAll(taught, static id => id + "1");
        QvPlayerPrefs.SetString(GameProgressSavedData.LastStartedKey, taught[^1]);
        QvPlayerPrefs.SetString(GameProgressSavedData.LastCompletedKey, taught[^1]);
        QvPlayerPrefs.SetStringArray(GameProgressSavedData.StartedStatusesKey, statuses);
        QvPlayerPrefs.SetStringArray(GameProgressSavedData.CompletedStatusesKey, statuses);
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

    /// <summary>A new player on a machine of their own, with other luck and so another avatar, who has the same server as this one.</summary>
    public Player StartAnotherMachine(Action<GameHost> start)
    {
        var backend = Host.Run(static () => Services.LocalBackend.SharedFile) ?? Path.Combine(_folder, Services.LocalBackend.FileName);
        return new Player(seed: Seed + 3, start: host =>
        {
            Services.LocalBackend.SharedFile = backend;
            start(host);
        });
    }

    /// <summary>Connects the guild account of that name, past the screens that ask for it.</summary>
    public void SignIn(string account)
    {
        var accounts = Find<Vessick.Networking.IUserAuthenticationService>() ?? throw new PlayerException("The game has not started yet.");
        Host.Part<Services.LocalBackend>().GameAccount.Holder = account;
        Host.Run(accounts.AttemptLinkExternalIdentityProvider);
        WaitUntil(() => !accounts.IsLinkingIdentityProvider, what: "the sign-in");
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

    /// <summary>Opens a panel by the name of its class, whatever leads to it in the game.</summary>
    public void Open(string panel) => Host.Run(() =>
    {
        var panels = Host.Scenes.Find<PanelManager>()?.Object.FindAllBelow<IPanel>(includeInactive: true) ?? [];
        (panels.Find(known => known.GetType().Name == panel) ?? throw new PlayerException($"There is no panel {panel} here.")).Show(PanelBackButtonAction.Close);
    });

    /// <summary>Takes one step of a flow, written as in the content.</summary>
    public void Do(string step) => Host.Run(() =>
    {
        var records = Engine.Assets.System.Data.Read([new RecordFile(step, Encoding.UTF8.GetBytes($"[{step}]"))]);
        var data = records.OfType<IFlowItemData>().FirstOrDefault() ?? throw new PlayerException("This is no step of a flow: " + step);
        var resolver = Container ?? throw new PlayerException("The game has not started yet.");
        var item = new IdleGameFlowItemBuilder(resolver).BuildItem(data);
        item.Initialize(data, static () => { });
        UIFlowUtilities.AttemptItemActivation(item);
    });

    /// <summary>Sets how much of a currency the player owns.</summary>
    public void Have(double amount, string currencyId)
    {
        var currency = Find<ICurrencyService>()?.GetCurrency(currencyId) ?? throw new PlayerException($"There is no currency {currencyId} here.");
        Host.Run(() => currency.Set(amount, "", "", "", ""));
    }

    /// <summary>Has the operators leave a credit for the player, who finds it after the next load.</summary>
    public void LeaveCredit(double amount, string currencyId)
    {
        this.WaitForLoad();
        var left = Host.Run(() => Vessick.Networking.CreditToolService.LeaveCredit(amount, currencyId));
        WaitUntil(() => left.IsCompleted, what: "the server");
        if (!left.IsCompletedSuccessfully)
            throw new PlayerException($"The server took no credit: {left.Exception?.InnerException?.Message}");
    }

    /// <summary>Grants a reward as a goal would.</summary>
    public void Give(string rewardId) => Host.Run(() =>
    {
        if (Find<IRewardService>() is not { } rewards || rewards.GetAllRewards<IReward>().All(reward => reward.instanceId != rewardId))
            throw new PlayerException($"There is no reward {rewardId} here.");
        foreach (var payout in rewards.CalculateRewards([rewardId], EngineRandom.Range(0, int.MaxValue)))
            Find<ICurrencyService>()!.AddCurrencyAmount(payout.currencyId, payout.currencyAmount, "", "", "", "");
    });

    /// <summary>Reaches and claims goals, without their crates, which would have to be opened.</summary>
    public void ClaimGoals(int count) => Host.Run(() =>
    {
        var stage = Container!.CurrentContent()!.currentStage;
        for (; count > 0; count--)
        {
            var goal = stage.activeGoals.OfType<IGoal>().First();
            goal.goalSavedData.SetProgression(Math.Max(goal.goalSavedData.targetProgression, 1));
            stage.ClaimGoal(goal);
            while (Find<IUIFlowService>()!.ActiveFlow?.GetNonCompositeActiveFlowItem() is { } step)
                step.Complete();
        }
        PanelManager.Instance.HideAllPanels();
    });

    private T? Find<T>() where T : class => Host.Run(() => Container?.Resolve<T>());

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
        // Whoever is killed saves nothing more.
        if (!killed)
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
