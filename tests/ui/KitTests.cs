/*
 * Plays the scene ControlsScene.Start through a headless Player and checks how its controls move,
 * sound and take clicks. A test finds live parts with Find, acts by Tap or by code run inside the
 * host, then lets time pass in steps it sets itself. Watch samples a value after each hundredth of
 * a second, so an index in its list stands for a moment of an animation. Dispose ends a test by
 * checking that the player gathered no errors.
 */
using System.Numerics;
using Headless;
using Marrowby.UI;

namespace Tests.Ui;

/// <summary>The styled controls, tried on the screen that shows them all.</summary>
public sealed class KitTests : IDisposable
{
    private readonly Player _player = new(start: ControlsScene.Start);

    public KitTests() => _player.Wait(1);

    private ControlsPanel Controls => Find<ControlsPanel>();

    public void Dispose()
    {
        Assert.Empty(_player.Errors);
        _player.Dispose();
    }

    [Fact]
    public void A_dialog_swings_in_and_leaves_more_quickly()
    {
        var dialog = Find<GenericMessagePanel>();
        var frame = dialog.Object.Child("Frame")!;
        _player.Host.Run(dialog.Show);
        var coming = Watch(0.24, () => frame.LocalScale.X);
        // The first sample is taken after 0.01 seconds. The maximum of 1.01 shows that the frame
        // swings past its full size before it settles on exactly 1, within 24 samples.
        Assert.Equal((0.85f, 1.01f, 1f), (Round(coming[0]), Round(coming.Max()), coming[^1]));

        _player.Host.Run(dialog.Close);
        var isThere = Watch(0.17, () => dialog.Object.Active);
        // Index 12 is 0.13 seconds after Close, when the dialog is still there; by 0.17 it is off.
        // The frame shrinks only to about 0.92 before it goes.
        Assert.Equal((true, false, 0.92f), (isThere[12], isThere[^1], Round(frame.LocalScale.X)));

        static float Round(float scale) => MathF.Round(scale, 2);
    }

    [Fact]
    public void A_dialog_on_its_way_out_takes_no_second_click_and_takes_them_again_when_it_returns()
    {
        var clicks = 0;
        Find<GenericMessagePanel>().closeButton!.onClickActions += () => clicks++;
        for (var shown = 1; shown <= 2; shown++)
        {
            _player.Tap("Open a dialog");
            _player.Wait(0.5);
            var okay = _player.Look().Find("Okay")!.At;
            _player.Tap(okay);
            // This second click goes straight to the input feed and only 0.01 seconds pass between
            // its halves. The feed gets the height mirrored, so a spot at 100 is pressed at 860.
            _player.Host.Run(() => GameHost.Current.Part<InputSystem>().Feed.PressMouse(new Vector2(okay.X, 960 - okay.Y)));
            _player.Host.Step(0.01);
            _player.Host.Run(() => GameHost.Current.Part<InputSystem>().Feed.ReleaseMouse(new Vector2(okay.X, 960 - okay.Y)));
            _player.Host.Step(0.01);
            _player.Wait(0.5);
            // The count equals the round: two clicks per round add one, and the second round shows
            // that the button works again.
            Assert.Equal(shown, clicks);
        }
    }

    [Fact]
    public void An_amount_counts_up_in_a_dozen_steps_and_a_falling_bar_leaves_its_ghost_behind()
    {
        var (amount, health) = (Controls.lumen, Controls.bars[^1]);
        _player.Host.Run(Controls.raiser.Clicked);
        var seen = Watch(0.7, () => (amount.text!.Text, Fill: health.fill!.FillAmount, Ghost: health.ghost!.FillAmount));
        Assert.InRange(seen.DistinctBy(static moment => moment.Text).Count(), 10, 13);
        Assert.Equal(("1.84M", 0.14f, 0.14f), seen[^1]);
        // After 0.21 seconds the fill is already at its end while the ghost still holds the old
        // 0.84; both meet at 0.14 later.
        Assert.Equal((0.14f, 0.84f), (seen[20].Fill, seen[20].Ghost));
    }

    [Fact]
    public void A_tooltip_gives_way_to_a_dialog()
    {
        _player.Tap("icon-info");
        Assert.Equal(ToggleState.On, Find<Tooltip>().State);
        _player.Tap("Open a dialog");
        Assert.Equal(ToggleState.Off, Find<Tooltip>().State);
    }

    [Theory]
    [InlineData("Help", "UI_ButtonPress")]
    [InlineData("Disabled", "UI_ButtonLocked")]
    [InlineData("Music", "UI_Toggle")]
    [InlineData("Open a dialog", "UI_PanelOpen")]
    public void Every_control_answers_with_a_sound(string control, string sound)
    {
        _player.Tap(_player.Look().Find(control)!.At);
        // Other sounds may be heard too, but the named one just once.
        Assert.Single(_player.Ears.Take(), heard => heard.Name == sound);
    }

    private T Find<T>() where T : class => _player.Host.Run(() => _player.Host.Scenes.Find<T>()!);

    /// <summary>What is seen every hundredth of a second.</summary>
    private List<T> Watch<T>(double seconds, Func<T> read) => [.. Enumerable.Range(0, (int)Math.Round(seconds * 100)).Select(_ =>
    {
        _player.Host.Step(0.01);
        return read();
    })];
}
