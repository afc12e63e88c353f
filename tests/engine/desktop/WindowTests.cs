/*
 * Runs the desktop program on a thread of its own and drives it from the test's thread. Changes to
 * the game go in through Post, window events through SDL's queue, and Until polls for each effect
 * for up to 20 seconds, as the two threads do not step together. The program's events are noted in
 * _heard under a lock, and the saved preferences are read back from a temporary folder.
 */
using Engine.Desktop;
using SDL;

namespace Tests.EngineLayer;

/// <summary>The program with a window that no screen shows, drawn in plain memory: as where there is no graphics card.</summary>
public sealed class WindowTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("window").FullName;
    private readonly List<string> _heard = [];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_window_draws_only_changes_sleeps_while_minimized_and_saves_when_it_is_closed()
    {
        // SDL reads these hints when it opens video and audio, so they must be set before the
        // program's thread starts.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        GameHost? host = null;
        Image? picture = null;
        var program = new Thread(() => DesktopProgram.Run("Test", _folder, "ui/logo", Color.Black, running =>
        {
            host = running;
            running.Paused += paused => Note(paused ? "paused" : "resumed");
            running.Quitting += () => Note("quitting");
            picture = running.Scenes.Active.Add("canvas").Add<Canvas>().Object.Add<Image>();
            picture.Sprite = Assets.Picture("ui/logo");
        }));
        program.Start();

        // Frames come, but nothing changes: one picture is enough.
        Until(() => host?.FrameCount > 30);
        var drawn = Drawn();
        Until(() => host!.FrameCount > 60);
        Assert.Equal(drawn, Drawn());
        host!.Post(() => picture!.Alpha = 0.5f);
        // One change must give exactly one more picture; with two, the counts might never be seen
        // equal and the wait would run out.
        Until(() => Drawn() == drawn + 1);

        Push(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        Until(() => Heard("paused"));
        long frames = 0;
        // A frame may still be under way when the pause is noted, so this repeats until the count
        // stands still for 200 milliseconds.
        Until(() =>
        {
            frames = host.FrameCount;
            Thread.Sleep(200);
            return frames == host.FrameCount;
        });
        Push(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        Until(() => host.FrameCount > frames + 5);

        var isSet = false;
        host.Post(() =>
        {
            Preferences.SetInt("level", 7);
            Volatile.Write(ref isSet, true);
        });
        // The close request must not overtake the posted change, or the level might be missing
        // from what is saved.
        Until(() => Volatile.Read(ref isSet));
        Push(SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED);
        Assert.True(program.Join(10_000));
        // The program's thread has ended by now, so the list can be read without the lock.
        Assert.Equal(["paused", "resumed", "quitting"], _heard);
        Assert.Contains("\"level\":7", File.ReadAllText(Path.Combine(_folder, "preferences.json")));

        long Drawn() => host!.Part<Renderer>().PicturesDrawn;
    }

    private static void Push(SDL_EventType type)
    {
        var pushed = new SDL_Event { type = (uint)type };
        unsafe
        {
            // SDL copies the event into its queue, so a pointer to a local is enough.
            SDL3.SDL_PushEvent(&pushed);
        }
    }

    private static void Until(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, 20_000));

    private void Note(string what)
    {
        lock (_heard)
            _heard.Add(what);
    }

    private bool Heard(string what)
    {
        lock (_heard)
            return _heard.Contains(what);
    }
}
