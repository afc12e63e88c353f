using SkiaSharp;

namespace Engine;

/// <summary>Where a host's pictures go: a window's surface, drawn by the graphics card or in plain memory.</summary>
public interface IDrawTarget
{
    /// <summary>Whether what looks like a graphics card is the processor.</summary>
    bool HasSoftwareDriver => false;

    /// <summary>Whether what was shown last is still on the surface of the next picture.</summary>
    bool KeepsPicture => false;

    /// <summary>The surface of the next picture, as large as the screen.</summary>
    SKSurface Begin();

    /// <summary>Shows what was drawn.</summary>
    void Present();

    /// <summary>Gives back what it keeps for pictures to come, such as the letters of screens that are gone.</summary>
    void Forget() { }
}

/// <summary>Draws a host's cameras and canvases in the drawing stage of each frame in which anything changed.</summary>
public sealed class Renderer : IDisposable
{
    private const double MostWaitingSeconds = 0.2;

    private readonly DrawOrder _order;
    private readonly Recorder _recorder = new();
    private readonly SkiaPainter _painter = new();
    private readonly KeptPicture _picture = new();
    private readonly ChangedParts _changed = new();
    private readonly ComingPictures _coming = new();
    private readonly Haste _haste;
    private DrawList _now = new();
    private DrawList _last = new();
    private bool _mustDraw = true;
    private double _readyAt;

    public Renderer()
    {
        var host = GameHost.Current;
        _order = host.Part<DrawOrder>();
        _haste = host.Part<Haste>();
        host.During(FrameStage.Draw, DrawFrame);
    }

    /// <summary>None while nothing can be seen: headless, or minimized.</summary>
    public IDrawTarget? Target { get; set; }

    /// <summary>While it is set, frames leave the last picture on the screen.</summary>
    internal bool SkipsPictures { get; set; }

    /// <summary>How many pictures were really drawn: frames in which nothing changed are left out.</summary>
    public long PicturesDrawn { get; private set; }

    /// <summary>Something will soon be shown at a scale: its pictures are made ready for that, and kept until nothing is expected any more.</summary>
    public void Expect(SceneObject thing, float scale) => Expect(list => _recorder.Rehearse(thing, scale, list));

    /// <summary>The same for all that lies behind whatever covers the whole screen now.</summary>
    public void ExpectCovered() => Expect(list => _recorder.Record(_order, list, withCovered: true));

    public void ExpectNothing() => _coming.Clear();

    /// <summary>Draws the next frame even if nothing changed: the window was uncovered or its surface made anew.</summary>
    public void Redraw() => _mustDraw = true;

    public void Dispose()
    {
        _picture.Dispose();
        _now.Dispose();
        _last.Dispose();
        _painter.Dispose();
    }

    /// <summary>Gives back what earlier screens have left: each command of a list keeps room for the most pictures that it ever had.</summary>
    internal void Forget()
    {
        _now.Dispose();
        _last.Dispose();
        (_now, _last) = (new DrawList(), new DrawList());
        StillGroup.ForgetSpareLists();
        Target?.Forget();
    }

    /// <summary>Draws what the host shows now onto any surface.</summary>
    internal void DrawOn(SKSurface surface)
    {
        Record();
        _painter.Paint(_now, surface, _now.Screen);
        _painter.EndPicture();
    }

    private void DrawFrame()
    {
        if (Target is null || SkipsPictures)
            return;
        Record();
        if (_mustDraw)
            _changed.Add(_now.Screen);
        _painter.HasSoftwareDriver = Target.HasSoftwareDriver;
        var isReady = _coming.Bring(_now, Target, _painter);
        if (isReady)
            _readyAt = GameTime.RealSeconds;
        if (_changed.Count == 0 || !isReady && MayWait())
            return;
        _picture.Show(Target, _now, _changed, _painter);
        _painter.EndPicture();
        Target.Present();
        PicturesDrawn++;
        _mustDraw = false;
        _changed.Clear();
    }

    /// <summary>While pages are read, the last picture stays on the screen and the game goes on. The frames of a load are too long for that.</summary>
    private bool MayWait() => !_mustDraw && !_haste.IsOn && GameTime.RealSeconds - _readyAt < MostWaitingSeconds;

    private void Expect(Action<DrawList> record)
    {
        if (Target is null)
            return;
        using var list = new DrawList();
        record(list);
        _coming.Expect(list.Pages);
    }

    /// <summary>Writes down what is to be drawn, and what of it is new since the last picture.</summary>
    private void Record()
    {
        (_now, _last) = (_last, _now);
        _recorder.Record(_order, _now);
        _now.Compare(_last, _changed);
    }
}
