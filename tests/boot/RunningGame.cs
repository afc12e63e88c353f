using Harrowdell.PlayerPrefs;
using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.IoC;
using Tests.Headless;
using Vessick.Analytics;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Tests.Boot;

/// <summary>The real game without a window, from its splash on, with a clock moved by hand.</summary>
public sealed class RunningGame : IDisposable
{
    public readonly GameHost Host;
    public readonly List<LogEntry> Log = [];

    /// <summary>The runs that have ended, each as its phases.</summary>
    public readonly List<IReadOnlyList<LoadPhaseData>> Loads = [];

    private GameStartup? _heard;

    /// <summary>Takes what is done before the splash: setting preferences, choosing how the services answer.</summary>
    public RunningGame(Action? prepare = null, string? dataFolder = null, int seed = Player.DefaultSeed)
    {
        Host = dataFolder is null ? new GameHost() : new GameHost { DataFolder = dataFolder };
        Host.Logged += Log.Add;
        Host.Run(() => EngineRandom.Seed(seed));
        SeedNotes.Note(seed);
        Cutscenes.CountAsSeen(Host, static () => true);
        if (prepare is not null)
            Host.Run(prepare);
        ValkorimGame.Start(Host);
    }

    public GameStartup? Startup => Host.Run(() => Host.Scenes.Find<GameStartup>());

    public IContainer Container => Startup!.context!.container;

    public IEnumerable<string> Problems => Log.Where(entry => entry.Level >= LogLevel.Error).Select(entry => $"{entry.Message} {entry.Exception}");

    /// <summary>A player who has answered the first questions.</summary>
    public static void AnswerConsents()
    {
        QvPlayerPrefs.SetBool(PrivacyPolicyPanel.PrivacyTosKey, true);
        QvPlayerPrefs.SetBool(AmbrelAnalyticsLoadPhase.AnalyticsSupportKey, false);
    }

    public void Step(double seconds = 1 / 60.0)
    {
        Host.Step(seconds);
        if (Startup is not { context: not null } startup || startup == _heard || !Container.CanResolve<IActionService>())
            return;
        _heard = startup;
        Host.Run(() => Container.Resolve<IActionService>().Subscribe<LoadCompleteAction>(action => Loads.Add(action.LoadPhaseDatas)));
    }

    public void StepUntil(Func<bool> condition, string what, double patience = 30)
    {
        if (!Host.StepUntil(condition, (int)(patience * 60), () => Step()))
            Assert.Fail($"Waited in vain for {what}. {string.Join('\n', Problems)}");
    }

    /// <summary>Goes on until a further load run has ended.</summary>
    public IReadOnlyList<LoadPhaseData> StepThroughLoad()
    {
        var before = Loads.Count;
        StepUntil(() => Loads.Count > before, "the end of a load run");
        return Loads[^1];
    }

    /// <summary>Goes on until a panel is up, and answers it.</summary>
    public TPanel StepToPanel<TPanel>() where TPanel : Panel
    {
        StepUntil(() => Find<TPanel>() is not null, typeof(TPanel).Name);
        return Find<TPanel>()!;
    }

    public void Press(BaseButton button)
    {
        // Panels take touches once they have popped up.
        Step(0.5);
        Host.Run(button.Clicked);
    }

    public void PressBack()
    {
        var feed = Host.Run(Host.Part<InputSystem>).Feed;
        feed.KeyDown(Key.Back);
        feed.KeyUp(Key.Back);
        Step();
        Step(1);
    }

    public TPanel? Find<TPanel>() where TPanel : Panel =>
        Host.Run(() => Host.Scenes.FindAll<TPanel>().Find(panel => panel.IsBeingPresented() && panel.Object.ActiveInHierarchy));

    public void Dispose() => Host.Dispose();
}
