using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Engine.Desktop;
using Headless;
using Marrowby.UI;
using Plovent.Framework;
using StorySequence.Experimental;
using Vessick.BattleSystem.Simulation;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Benchmarks;

/// <summary>
/// What frames cost in a real window: "sample" shows the engine's sample scene, "game" a new player's tower, "tower" one with all rooms
/// running, "story" cutscenes that play over it, "guild" a collection of 60 cards that scrolls, "battle" five against five,
/// "store" the store, "event" a live event's tower, "round" the tower after all cutscenes, the store, a battle and an event,
/// "rounds" that way again and again, "openings" the screens that open over the tower, each for the first time. Tells how many pictures
/// were really drawn, and what the program needs of processor and memory.
/// </summary>
internal sealed class WindowMeasurement : Component
{
    /// <summary>Until then code is compiled and pictures are loaded.</summary>
    private const int WarmUp = 10;

    private const int SecondsBetweenReports = 180;

    public static void Run(string what, float seconds)
    {
        // As in the real program, before any thread is started.
        NativeHeap.Tune();
        var folder = Directory.CreateTempSubdirectory("window").FullName;
        // In a program of its own, so that this one starts as cold as a player's.
        if (BeginsInBusyTower(what))
            Process.Start(Environment.ProcessPath!, ["prepare", folder]).WaitForExit();
        DesktopProgram.Run("Measurement", folder, "ui/logo", Color.Black, host =>
        {
            if (what == "sample")
                SampleScene.Start(host);
            else
                Player.StartTaught(host);
            Cutscenes.CountAsSeen(host, static () => true);
            var measurement = host.Scenes.Kept.Add("measurement").Add<WindowMeasurement>();
            measurement.StartRoutine(measurement.Measure(what, seconds));
        }, icon: "ui/footer-world", warmUp: ValkorimGame.WarmUp);
        Directory.Delete(folder, recursive: true);
    }

    private IEnumerator Measure(string what, float seconds)
    {
        var host = GameHost.Current;
        yield return Wait.RealSeconds(WarmUp);
        if (BeginsInBusyTower(what))
            yield return Wait.Until(() => host.Scenes.Find<NextEpisodePanel>()?.IsBeingPresented() == true);
        if (what == "guild")
            yield return OpenGuild();
        else if (BeginsInBusyTower(what))
            yield return CloseGreeting();
        yield return what switch
        {
            "battle" => BeginBattle(),
            "store" => Visitor.EnterStore(),
            "event" => Visitor.EnterEvent(),
            "round" => GoRound(),
            _ => null,
        };
        if (what == "story")
        {
            StartRoutine(TellStory(secondsOfPage: 2));
            yield return Wait.RealSeconds(2);
        }
        var frames = new FrameWatch(host);
        yield return what switch
        {
            "rounds" => GoRounds(seconds),
            "openings" => OpenScreens(frames),
            _ => Stay(seconds),
        };
        Console.WriteLine($"{frames}\n{Memory()}");
        host.Quit();
    }

    private static bool BeginsInBusyTower(string what) => what is "tower" or "story" or "battle" or "store" or "event" or "round" or "rounds" or "openings";

    /// <summary>As the system counts it, with the driver and all libraries, and with whatever garbage there is just now.</summary>
    private static string Memory()
    {
        using var program = Process.GetCurrentProcess();
        return $"memory {Environment.WorkingSet / 1_000_000} MB (at most {program.PeakWorkingSet64 / 1_000_000} since the start), managed {GC.GetTotalMemory(false) / 1_000_000} MB";
    }

    private static IEnumerator Stay(float seconds)
    {
        var end = GameTime.RealSeconds + seconds;
        for (var passed = SecondsBetweenReports; passed < seconds; passed += SecondsBetweenReports)
        {
            yield return Wait.RealSeconds(SecondsBetweenReports);
            Console.WriteLine($"after {passed / 60} minutes: {Memory()}");
            yield return Visitor.ReachTower();
        }
        yield return Wait.RealSeconds((float)(end - GameTime.RealSeconds));
    }

    private static IEnumerator GoRounds(float seconds)
    {
        for (var end = GameTime.RealSeconds + seconds; GameTime.RealSeconds < end;)
            yield return GoRound();
    }

    private static IEnumerator GoRound()
    {
        Console.WriteLine($"in the tower: {Memory()}");
        foreach (var (place, enter, leave) in new[]
        {
            ("story", TellStory(secondsOfPage: 0.4f), Visitor.ReachTower()), ("store", Visitor.EnterStore(), Visitor.LeaveStore()),
            ("battle", BeginBattle(), Visitor.LeaveBattle()), ("event", Visitor.EnterEvent(), Visitor.LeaveEvent()),
        })
        {
            yield return enter;
            var paused = GC.GetTotalPauseDuration();
            yield return leave;
            yield return Wait.RealSeconds(WarmUp);
            Console.WriteLine($"after the {place}: {Memory()}; collections held the way back for {(GC.GetTotalPauseDuration() - paused).TotalMilliseconds:0} ms");
        }
    }

    private static IEnumerator OpenScreens(FrameWatch frames)
    {
        foreach (var (screen, open) in new (string, Action)[]
        {
            ("Rooms", static () => Visitor.Click("Footer_Rooms")), ("battle hub", static () => Visitor.Click("Footer_Battle")),
            ("guild", static () => Visitor.Click("Footer_Garvans")), ("crate", Visitor.GiveCrate),
        })
        {
            yield return Wait.RealSeconds(3);
            frames.TakeLongest();
            open();
            yield return Wait.RealSeconds(2);
            var (first, second) = frames.TakeLongest();
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{screen} opens: the longest frames take {first:0.0} and {second:0.0} ms"));
            PanelManager.Instance.HideAllPanels();
        }
    }

    private static IEnumerator CloseGreeting()
    {
        GameHost.Current.Scenes.Find<NextEpisodePanel>()!.Hide();
        yield return Wait.RealSeconds(5);
        yield return Visitor.ReachTower();
    }

    private static IEnumerator TellStory(float secondsOfPage)
    {
        var panel = GameHost.Current.Scenes.Find<StorySequenceView>()!;
        foreach (var screenplay in StoryLibrary.Current.Screenplays)
        {
            yield return Wait.For(Cutscenes.Play(screenplay.id));
            while (panel.StorySequencePlayer is not null)
            {
                yield return Wait.RealSeconds(secondsOfPage);
                panel.HandleNextFrameClicked();
                yield return Wait.Frame;
            }
            yield return Wait.RealSeconds(0.3f);
        }
    }

    private static IEnumerator BeginBattle()
    {
        var scenes = GameHost.Current.Scenes;
        var game = scenes.Find<GameStartup>()!.context!.container;
        game.Resolve<IBattleSystemDatabase>().TryGetBattleData("BossBattle_Ep005", out var battle);
        var (actions, asked) = (game.Resolve<IActionService>(), Stopwatch.GetTimestamp());
        var request = actions.Get<BattleRequestedAction>();
        request.Initialize(BattleType.Boss, battle!);
        actions.Dispatch(request);
        actions.ReportClick(scenes.Find<BattlePreviewPanel>()!.battleButtonIdentifier);
        var team = scenes.Find<FighterSelectionPanel>()!;
        yield return Wait.Until(team.IsBeingPresented);
        yield return Wait.EndOfFrame;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"the team screen is drawn after {Stopwatch.GetElapsedTime(asked).TotalMilliseconds:0} ms"));
        foreach (var thumbnail in scenes.FindAll<FighterSelectionThumbnail>().OrderByDescending(static card => card.FighterData.BaseHealth))
            thumbnail.selectButton.InvokeOnClickedActions();
        yield return Wait.RealSeconds(2);
        team.fightButton.InvokeOnClickedActions();
        yield return Wait.RealSeconds(2);
    }

    private IEnumerator OpenGuild()
    {
        var guild = new Guild();
        yield return guild.Fill();
        yield return Wait.RealSeconds(1);
        var asked = Stopwatch.GetTimestamp();
        guild.Open();
        // The panel fades in: its first frame shows nothing of it yet.
        yield return Wait.EndOfFrame;
        yield return Wait.Frame;
        yield return Wait.EndOfFrame;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"open and drawn after {Stopwatch.GetElapsedTime(asked).TotalMilliseconds:0.0} ms"));
        StartRoutine(guild.Scroll());
        yield return Wait.RealSeconds(1);
    }
}
