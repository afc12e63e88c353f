/*
 * Runs a game host with one canvas and feeds mouse, wheel and keyboard input into it for the tests
 * that derive from it. Every event passes through After, which steps the host by a sixtieth of a
 * second, so the game has had a frame to react before the next event or assertion. Objects are
 * built inside Host.Run, and disposing the test disposes the host.
 */
using System.Numerics;

namespace Tests.EngineLayer;

/// <summary>The base of tests that touch what is on a screen of 1080 x 1920 pixels; places are measured from its lower left corner.</summary>
public abstract class ScreenTest : IDisposable
{
    protected ScreenTest()
    {
        // Subscribed before the canvas is made, so that messages logged during its creation are
        // kept too.
        Host.Logged += entry => Logged.Add(entry.Message);
        Canvas = Host.Run(() => Host.Scenes.Active.Add("canvas").Add<Canvas>());
    }

    protected GameHost Host { get; } = new();

    protected Canvas Canvas { get; }

    protected List<string> Logged { get; } = [];

    private InputFeed Feed => Host.Part<InputSystem>().Feed;

    public void Dispose() => Host.Dispose();

    /// <summary>Puts something that takes touches on the canvas, or into something else.</summary>
    protected static SceneObject Add(string name, SceneObject parent, float x, float y, float width, float height)
    {
        var added = new SceneObject(name, parent);
        added.Add<TouchArea>().Box.At(Vector2.Zero, new Vector2(x, y), new Vector2(width, height));
        return added;
    }

    protected SceneObject Add(string name, float x, float y, float width, float height) =>
        Host.Run(() => Add(name, Canvas.Object, x, y, width, height));

    protected void Press(float x, float y) => After(() => Feed.PressMouse(new Vector2(x, y)));

    protected void Move(float x, float y) => After(() => Feed.MoveMouse(new Vector2(x, y)));

    protected void Release(float x, float y) => After(() => Feed.ReleaseMouse(new Vector2(x, y)));

    protected void Tap(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    protected void Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        Press(from.X, from.Y);
        for (var i = 1; i <= frames; i++)
        {
            // The press already happened at the start, so i begins at 1, and the last step lands
            // exactly on the end. From 450 to 75 in 10 frames makes 37.5 a frame.
            var at = Vector2.Lerp(from, to, (float)i / frames);
            Move(at.X, at.Y);
        }
        Release(to.X, to.Y);
    }

    protected void Scroll(float x, float y, float notches)
    {
        // The scroll event carries only the notches and no place, so the pointer has to be there
        // first.
        Move(x, y);
        After(() => Feed.Scroll(new Vector2(0, notches)));
    }

    protected void Type(string text) => After(() => Feed.Text(text));

    protected void Hit(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        // Down and up get a frame each, so the key is held for one frame.
        After(() => Feed.KeyDown(key, modifiers));
        After(() => Feed.KeyUp(key));
    }

    protected void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            Host.Step(1 / 60.0);
    }

    private void After(Action input)
    {
        input();
        Host.Step(1 / 60.0);
    }
}
