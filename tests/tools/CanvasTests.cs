/*
 * Plays the canvas side of the workbench through its dialogs, panels and plot point sequences.
 * Each test starts from its own in-memory workbench that has finished loading and passed any
 * opening cutscene, so nothing covers the controls. Frame and Play build sequences from short
 * texts and action names, and SlowPanel with SlowRow gives a fill that takes more than one frame.
 * The tests then move time with the player and look at the texts shown or at the state of the
 * objects.
 */
using System.Collections;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.Tools;

namespace Tests.Tools;

public sealed class CanvasTests : IDisposable
{
    private readonly PlayedWorkbench _bench = new PlayedWorkbench(new WorkbenchOptions { IsInMemory = true }).Arrive();

    [Fact]
    public void A_dialog_that_a_closing_one_opens_keeps_its_id_and_its_callback()
    {
        var (dialog, closed) = (_bench.Find<CanvasGenericDialog>(), new List<string>());
        _bench.Player.Host.Run(() =>
        {
            // This callback runs while "first" is closing and shows "inner" from within it. What
            // remains of the closing must not overwrite the new id or callback.
            dialog.Show(DialogId.GoalClaimed, "first", "", onClose: () => dialog.Show(DialogId.Modifier, "inner", "", onClose: () => closed.Add("inner")));
            // It shares its id with "first", so ticking "Do not show this again" there silences it
            // too. It is never pressed away, yet its callback still runs, after that of "inner".
            dialog.Show(DialogId.GoalClaimed, "silenced", "", onClose: () => closed.Add("silenced"));
        });
        _bench.Press("Do not show this again");
        _bench.Press("Okay");
        Assert.Equal(DialogId.Modifier, dialog.currentDialogId);

        _bench.Press("Okay");
        Assert.Equal(["inner", "silenced"], closed);
        Assert.False(dialog.Object.Active);
    }

    [Fact]
    public void A_newer_fill_of_a_panel_ends_the_one_that_still_waits()
    {
        var (older, newer) = _bench.Player.Host.Run(() =>
        {
            var panel = _bench.Player.Host.Scenes.Active.Add("panel").Add<SlowPanel>();
            new SceneObject("row", panel.Object).Add<SlowRow>();
            // The objects are added by hand, so their dependencies have to be injected before a
            // fill can start.
            panel.Object.InjectRecursive(_bench.Player.Container!);
            var currencies = _bench.Player.Container!.ResolveAll<ICurrency>()[..2];
            // Both fills start in the same call, so the second begins while the first still waits
            // for its rows. The older routine must end too, and not hang.
            return (panel.StartRoutine(panel.CreateEntityViews(currencies, null)), panel.StartRoutine(panel.CreateEntityViews(currencies, null)));
        });
        _bench.Player.Step(5);

        Assert.True(older.IsDone && newer.IsDone);
        Assert.All(_bench.Find<SlowPanel>().entityViews, row => Assert.NotNull(row.entity));
    }

    [Fact]
    public void A_first_frame_that_goes_on_at_once_leaves_no_actors_behind()
    {
        // The only action of "gone" moves on at once, while the sequence is still being started.
        // Its text must be removed all the same.
        Play(Frame("gone", "next_frame"), Frame("stays"));

        Assert.Equal((false, true), (_bench.Shows("gone"), _bench.Shows("stays")));
    }

    [Fact]
    public void Actions_run_one_after_another_and_a_sequence_waits_for_the_one_before_it()
    {
        var player = Play(Frame("one", "wait_1s", "pan_to_left", "next_frame"), Frame("two", "pan_to_right"));
        // The first sequence is still running, so this one has to wait for its end.
        Play(Frame("later"));
        _bench.Player.Wait(1.75);
        // The wait takes the first second, so after 1.75 the pan has been going for 0.75 and is
        // caught on its way. Had both begun together, it would be further along.
        Assert.InRange(player.panContainer.Object.LocalPosition.X, 350, 450);
        _bench.Player.Wait(0.9);
        _bench.Sees("two");

        _bench.Player.Host.Run(() => player.SetFrameIndex(0));
        // Going back to a frame starts its actions afresh: the first runs and the second waits
        // again.
        Assert.Equal([PlotPointActionState.Processing, PlotPointActionState.Pending], player.actions[0][..2].Select(action => action.state));
        _bench.Press("Continue");
        _bench.Press("Continue");
        _bench.Sees("later");
    }

    [Fact]
    public void A_frame_of_the_resting_workbench_allocates_nothing()
    {
        _bench.Player.Wait(1);
        var least = long.MaxValue;
        for (var i = 0; i < 10; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            _bench.Player.Step();
            // The least of ten frames is taken, so an occasional allocation elsewhere on this
            // thread does not fail the test. The counter covers the calling thread alone.
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        Assert.Equal(0, least);
    }

    public void Dispose() => _bench.Dispose();

    private static PlotPointFrameData Frame(string text, params string[] actions)
    {
        var frame = PlotPointFrameData.Create();
        frame.AddActor(new PlotPointTextActorData { text = text });
        // The index is the current number of actions, read anew each time, so each action is
        // appended and the order given is the order run.
        foreach (var action in actions)
            frame.AddAction(action, frame.actionIds.Length);
        return frame;
    }

    private PlotPointController Play(params PlotPointFrameData[] frames) => _bench.Player.Host.Run(() =>
    {
        var sequence = PlotPointSequenceData.Create();
        sequence.SetFrames(Array.ConvertAll(frames, frame => frame.id));
        // The sequence holds only the ids of its frames, so the frames must be known to the
        // provider before Play looks them up.
        Array.ForEach(frames, _bench.Player.Get<IPlotPointDataProvider>().AddData);
        var player = _bench.Find<PlotPointController>();
        player.Play(sequence);
        return player;
    });

    private sealed class SlowPanel : CanvasEntityPanel<ICurrency, SlowRow>;

    private sealed class SlowRow : CanvasRowView<ICurrency>
    {
        /// <summary>
        /// The one frame of waiting keeps a fill open long enough for a newer one to overtake it.
        /// </summary>
        protected override IEnumerator InitializeEntities(Action<float>? onProgress)
        {
            yield return null;
        }

        protected override IEnumerator InitializeView(Action<float>? onProgress) => Done(onProgress);

        protected override void CleanupView() { }
    }
}
