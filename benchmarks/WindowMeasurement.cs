using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Engine.Desktop;
using Headless;
using Plovent.Framework;
using StorySequence.Experimental;
using Vessick.BattleSystem.Simulation;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Benchmarks;

/// <summary>
/// What frames cost in a real window: "sample" shows the engine's sample scene, "game" a new player's tower, "tower" one with all rooms
/// running, "story" the same after all cutscenes, "guild" a collection of 60 cards that scrolls, "battle" five against five,
/// "store" the store, "event" a live event's tower, "round" the tower after the story, a battle, the store and an event.
/// Tells how many pictures were really drawn, and what the program needs of processor and memory.
/// </summary>
internal sealed class WindowMeasurement : Component
{
    /// <summary>Until then code is compiled and pictures are loaded.</summary>
    private const int WarmUp = 10;

    private readonly List<double> _frames = new(100_000);
    private readonly Cost _logic = new();
    private readonly Cost _drawing = new();

    public static void Run(string what, float seconds)
    {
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
        });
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
            "story" => TellStory(),
            "battle" => BeginBattle(),
            "store" => Visitor.EnterStore(),
            "event" => Visitor.EnterEvent(),
            "round" => GoRound(),
            _ => null,
        };
        GC.Collect();
        Watch(host);
        var (all, pictures) = (ProcessorTime.OfProgram, host.Part<Renderer>().PicturesDrawn);
        var (collections, paused) = (GC.CollectionCount(0), GC.GetTotalPauseDuration());
        yield return Wait.RealSeconds(seconds);
        (all, pictures) = (ProcessorTime.OfProgram - all, host.Part<Renderer>().PicturesDrawn - pictures);
        _frames.Sort();
        var count = _frames.Count;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"""
            {Screen.Size.X} x {Screen.Size.Y}: {count / seconds:0.0} frames and {pictures / seconds:0.0} pictures a second
            a frame takes {_frames.Average():0.00} ms, half of them less than {_frames[count / 2]:0.00}, one in a hundred more than {_frames[count * 99 / 100]:0.00}
            logic:   {_logic.Over(count)}
            drawing: {_drawing.Over(count)}
            all threads: {all * 1000 / count:0.00} ms a frame, {all / seconds:P0} of a core
            memory {Environment.WorkingSet / 1e6:0} MB, managed {GC.GetTotalMemory(false) / 1e6:0} MB
            {GC.CollectionCount(0) - collections} collections held the game for {(GC.GetTotalPauseDuration() - paused).TotalMilliseconds:0.0} ms
            """));
        host.Quit();
    }

    private static bool BeginsInBusyTower(string what) => what is "tower" or "story" or "battle" or "store" or "event" or "round";

    private static IEnumerator GoRound()
    {
        yield return TellStory();
        foreach (var (place, enter, leave) in new[]
        {
            ("store", Visitor.EnterStore(), Visitor.LeaveStore()), ("battle", BeginBattle(), Visitor.LeaveBattle()), ("event", Visitor.EnterEvent(), Visitor.LeaveEvent()),
        })
        {
            var before = Environment.WorkingSet;
            yield return enter;
            var within = Environment.WorkingSet;
            yield return leave;
            yield return Wait.RealSeconds(WarmUp);
            Console.WriteLine($"memory {before / 1_000_000} MB before the {place}, {within / 1_000_000} MB in it, {Environment.WorkingSet / 1_000_000} MB after it");
        }
    }

    private static IEnumerator CloseGreeting()
    {
        GameHost.Current.Scenes.Find<NextEpisodePanel>()!.Hide();
        yield return Wait.RealSeconds(5);
    }

    private static IEnumerator TellStory()
    {
        var (before, most) = (Environment.WorkingSet, 0L);
        var panel = GameHost.Current.Scenes.Find<StorySequenceView>()!;
        foreach (var screenplay in StoryLibrary.Current.Screenplays)
        {
            yield return Wait.For(Cutscenes.Play(screenplay.id));
            while (panel.StorySequencePlayer is not null)
            {
                yield return Wait.RealSeconds(0.4f);
                most = Math.Max(most, Environment.WorkingSet);
                panel.HandleNextFrameClicked();
                yield return Wait.Frame;
            }
            yield return Wait.RealSeconds(0.3f);
        }
        Console.WriteLine($"memory {before / 1_000_000} MB before the story, at most {most / 1_000_000} MB during it");
        yield return Wait.RealSeconds(WarmUp);
    }

    private static IEnumerator BeginBattle()
    {
        var scenes = GameHost.Current.Scenes;
        var game = scenes.Find<GameStartup>()!.context!.container;
        game.Resolve<IBattleSystemDatabase>().TryGetBattleData("BossBattle_Ep005", out var battle);
        var (actions, asked) = (game.Resolve<IActionService>(), Stopwatch.GetTimestamp());
        Console.WriteLine($"before the battle: memory {Environment.WorkingSet / 1e6:0} MB");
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
        yield return guild.Fill(this);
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

    /// <summary>What is added to a stage runs at its end.</summary>
    private void Watch(GameHost host)
    {
        var start = Stopwatch.GetTimestamp();
        _logic.Begin();
        host.During(FrameStage.FinishedWork, () =>
        {
            start = Stopwatch.GetTimestamp();
            _logic.Begin();
        });
        host.During(FrameStage.Layout, () =>
        {
            _logic.End();
            _drawing.Begin();
        });
        host.During(FrameStage.Draw, () =>
        {
            _drawing.End();
            _logic.Begin();
        });
        host.During(FrameStage.Saving, () =>
        {
            _logic.End();
            _frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        });
    }

    /// <summary>What some stages of all frames took of the main thread.</summary>
    private sealed class Cost
    {
        private (double Seconds, long Bytes) _begun;
        private double _seconds;
        private long _bytes;
        private long _lastAllocating = -1;
        private int _allocating;

        public void Begin() => _begun = (ProcessorTime.OfThread, GC.GetAllocatedBytesForCurrentThread());

        public void End()
        {
            var bytes = GC.GetAllocatedBytesForCurrentThread() - _begun.Bytes;
            _seconds += ProcessorTime.OfThread - _begun.Seconds;
            _bytes += bytes;
            if (bytes > 0 && _lastAllocating != GameTime.Frame)
                (_lastAllocating, _allocating) = (GameTime.Frame, _allocating + 1);
        }

        public string Over(int frames) => string.Create(CultureInfo.InvariantCulture,
            $"{_seconds * 1000 / frames:0.00} ms of the processor and {_bytes / frames} bytes a frame; {(double)_allocating / frames:P0} of the frames allocate");
    }
}
