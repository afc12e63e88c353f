/*
 * Checks what the renderer does while an atlas page is still being read. The sprite's page gets
 * its bytes from Read, which blocks until _mayRead is set, counts itself in _reads and throws
 * _harm if there is one. The tests switch the hidden sprite on with Show, step frames and watch
 * the target's Presented count to learn when a new picture comes out.
 */
using System.Numerics;
using SkiaSharp;

namespace Tests.EngineLayer;

public sealed class ComingPicturesTests : IDisposable
{
    private readonly GameHost _host = new(new StandingClock());
    private readonly MemoryTarget _target = new(1080, 1920);
    private readonly ManualResetEventSlim _mayRead = new();
    private readonly WorldSprite _thing;
    private int _reads;
    private Exception? _harm;

    public ComingPicturesTests()
    {
        _host.Part<Renderer>().Target = _target;
        _thing = _host.Run(() =>
        {
            _host.Scenes.Active.Add("camera").Add<Camera>().Background = Color.Black;
            var thing = _host.Scenes.Active.Add("thing").Add<WorldSprite>();
            thing.Sprite = new Sprite("late", new Vector2(64)) { Page = new AtlasPage("late", Read), Source = new SKRectI(0, 0, 64, 64) };
            // Hidden during the constructor's frame, so that the sprite is first shown when a test
            // calls Show.
            thing.Object.Active = false;
            return thing;
        });
        _host.Step(0.02);
    }

    [Fact]
    public void While_a_page_is_read_the_game_goes_on_and_the_last_picture_stays()
    {
        var shown = _target.Presented;
        Show();
        // Read is still blocked here, so a step must not wait for it, nor may a picture without
        // the sprite be presented.
        for (var frame = 0; frame < 10; frame++)
            _host.Step(0.02);
        Assert.Equal(shown, _target.Presented);

        _mayRead.Set();
        StepUntil(() => _target.Presented > shown);
    }

    [Fact]
    public void What_is_expected_is_read_before_it_is_shown()
    {
        _mayRead.Set();
        _host.Run(() => _host.Part<Renderer>().Expect(_thing.Object, WorldSprite.PixelsPerUnit));
        // The read has to happen before Show; a count that is still one at the end means that
        // showing used the page already read.
        StepUntil(() => Volatile.Read(ref _reads) == 1);

        var shown = _target.Presented;
        Show();
        StepUntil(() => _target.Presented > shown);
        Assert.Equal(1, _reads);
    }

    [Fact]
    public void A_page_that_cannot_be_read_for_any_reason_is_tried_once()
    {
        // Set before the gate opens, so that Read finds it. The failure must neither hold back the
        // next picture nor lead to a new read with each frame.
        _harm = new ArgumentException("Nobody expected that.");
        _mayRead.Set();
        var shown = _target.Presented;
        Show();
        StepUntil(() => _target.Presented > shown);
        Assert.Equal(1, _reads);
    }

    public void Dispose()
    {
        // The host goes before the event that its page reads wait on.
        _host.Dispose();
        _mayRead.Dispose();
    }

    private void Show() => _host.Run(() => _thing.Object.Active = true);

    private void StepUntil(Func<bool> isDone) => Assert.True(SpinWait.SpinUntil(() =>
    {
        // The read is over at no fixed frame, so each check of the condition steps one more.
        _host.Step(0.02);
        return isDone();
    }, TimeSpan.FromMinutes(1)));

    private byte[] Read(string file)
    {
        _mayRead.Wait();
        // Counted ahead of the throw, so failed reads count too.
        Interlocked.Increment(ref _reads);
        if (_harm is not null)
            throw _harm;
        using var picture = SKImage.Create(new SKImageInfo(64, 64));
        return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>Not one that is moved by hand: under that every frame waits for its pictures.</summary>
    private sealed class StandingClock : IClockSource
    {
        public double RealSeconds => 1;

        public DateTime UtcNow => new(2026, 1, 5, 12, 0, 0, DateTimeKind.Utc);
    }
}
