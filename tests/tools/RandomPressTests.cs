/*
 * Uses controls picked at random, up to 400 times, on a workbench that works on its own copy of
 * the content, once as a player and once as an editor. Each round gathers the controls within
 * reach, uses one and looks for a logged exception. At the end the content folder is read again,
 * to show that the editing left it readable. The choices come from the player's seed.
 */
using Plovent.Implementation;
using Plovent.Tools;

namespace Tests.Tools;

public sealed class RandomPressTests
{
    private const int Presses = 400;

    /// <summary>
    /// Plain numbers stand beside a negative one, one too large for a long, and texts that are no
    /// number at all.
    /// </summary>
    private static readonly string[] Typed = ["0", "7", "90", "1.5K", "999zz", "-3", "a_name", "1e30", "#FF0000", "<b>"];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whatever_is_pressed_nothing_throws_and_the_content_stays_whole(bool isEditor)
    {
        using var content = new ContentCopy();
        using var bench = new PlayedWorkbench(content.Options with { IsEditor = isEditor });
        var (player, random, pressed) = (bench.Player, new Random(bench.Player.Seed), new List<string>());
        for (var i = 0; i < Presses; i++)
        {
            player.Wait(0.5, 0.25);
            var controls = player.Host.Run(() => Reachable(player.Host));
            // With nothing to use, the round is spent and time simply goes on.
            if (controls.Count == 0)
                continue;
            var control = controls[random.Next(controls.Count)];
            // Noted before the control is used, so the last name in a failure message is the one
            // that caused it.
            pressed.Add($"{control.Object.Parent}/{control.Object}");
            player.Host.Run(() => Use(control, random));
            // Without a match this is a default entry, whose Exception is null, so the check
            // passes.
            var thrown = player.Errors.FirstOrDefault(entry => entry.Level == LogLevel.Exception);
            Assert.True(thrown.Exception is null, $"After {string.Join(", ", pressed.TakeLast(8))}: {thrown.Exception}");
        }

        player.Host.Run(() => new SampleContent(content.Options.ContentFolder));
    }

    /// <summary>The controls of what covers the screen, or else all of them, scrolled into sight or not.</summary>
    private static List<Control> Reachable(GameHost host)
    {
        // Whatever lies at the very corner is taken to cover the screen. For a plot point the
        // search starts at its controller, so that controls beside the part that was hit are found
        // too.
        var cover = Input.HitTest(new(2, 2));
        var front = cover?.FindAbove<PlotPointController>()?.Object ?? cover ?? host.Scenes.Find<Canvas>()!.Object;
        return front.FindAllBelow<Control>().FindAll(control => control.CanInteract);
    }

    private static void Use(Control control, Random random)
    {
        if (control is TextField field)
        {
            // Emptied first, so that the typed text stands alone and is not added to the old one.
            field.Text = "";
            field.OnText(Typed[random.Next(Typed.Length)]);
        }
        else if (control is Dropdown list)
        {
            // For an empty list Next(0) gives 0, so the value is still set.
            list.Value = random.Next(list.Options.Count);
        }
        else
        {
            (control as ISubmitHandler)?.OnSubmit();
        }
    }
}
