/*
 * Sets up the smallest scene in which panels and buttons work, and lets a test act on it and read
 * what happened. The constructor starts a host with a canvas and a panel manager; AddPanel and
 * AddButton fill it, and Tap and Step move input and time. Panels and buttons write to the one
 * list Heard, which keeps their order across objects until Take empties it. Nothing moves by
 * itself: without a Step no input or animation goes on.
 */
using System.Numerics;
using Marrowby.UI;

namespace Tests.Ui;

/// <summary>A running host with one canvas and a panel manager, touched and stepped by hand.</summary>
public sealed class UiStage : IDisposable
{
    public readonly GameHost Host = new();
    public readonly List<string> Heard = [];
    public readonly List<string> Log = [];

    public UiStage()
    {
        Host.Logged += entry => Log.Add($"{entry.Level}: {entry.Message}");
        Canvas = Host.Run(() =>
        {
            var canvas = Host.Scenes.Active.Add("Canvas").Add<Canvas>();
            Panels = new SceneObject("Panels", canvas.Object) { Active = false };
            Panels.Add<Box>().Fill();
            Panels.Add<PanelManager>();
            return canvas;
        });
    }

    public Canvas Canvas { get; }

    /// <summary>Where panels stand; it wakes with the first one that is shown.</summary>
    public SceneObject Panels { get; private set; } = null!;

    public InputFeed Feed => Host.Part<InputSystem>().Feed;

    public HeardPanel AddPanel(string name, DisplayPriority priority = DisplayPriority.Medium, PanelShowType showType = PanelShowType.Normal)
        => AddPanel<HeardPanel>(name, priority, showType);

    public T AddPanel<T>(string name, DisplayPriority priority = DisplayPriority.Medium, PanelShowType showType = PanelShowType.Normal)
        where T : HeardPanel, new() => Host.Run(() =>
    {
        // The object is switched off before the component is added, so a new panel is not on show
        // until Show is called.
        var panel = new SceneObject(name, Panels) { Active = false }.Add<T>();
        panel.displayPriority = priority;
        panel.panelShowType = showType;
        // Replaces the panel's own list by the shared one, without which its marks would not reach
        // Take.
        panel.Heard = Heard;
        return panel;
    });

    public BaseButton AddButton(string name, Vector2 position, SceneObject? parent = null) => Host.Run(() =>
    {
        var place = new SceneObject(name, parent ?? Canvas.Object);
        place.Add<Box>().At(Vector2.Zero, position, new Vector2(200, 100));
        place.Add<Touchable>();
        place.Add<StateAnimator>().Table = ButtonMotion.Table;
        var button = place.Add<BaseButton>();
        // This listener is the first, so the name of a button is heard before the effects of
        // listeners that a test adds later.
        button.onClickActions += () => Heard.Add(name);
        return button;
    });

    public void Run(Action work) => Host.Run(work);

    public void Step(double seconds = 1 / 60.0) => Host.Step(seconds);

    /// <summary>
    /// Press and release each get a frame of their own, so that the input system sees the button go
    /// down and come up. A tap therefore takes two frames.
    /// </summary>
    public void Tap(Vector2 position)
    {
        Feed.PressMouse(position);
        Step();
        Feed.ReleaseMouse(position);
        Step();
    }

    /// <summary>
    /// Reading also clears, so two calls in a row give an empty text the second time.
    /// </summary>
    public string Take()
    {
        var heard = string.Join(' ', Heard);
        Heard.Clear();
        return heard;
    }

    public void Dispose() => Host.Dispose();
}

/// <summary>Writes down what it is told.</summary>
public class HeardPanel : Panel
{
    public List<string> Heard { get; set; } = [];

    protected override void OnShow() => Heard.Add("+" + Name());

    protected override void OnResume() => Heard.Add("~" + Name());

    protected override void OnHide() => Heard.Add("-" + Name());

    protected override void OnQueue() => Heard.Add("?" + Name());
}
