using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Where a host's pictures go: a window's surface, drawn by the graphics card or in plain memory.</summary>
public interface IDrawTarget
{
    /// <summary>The surface of the next picture, as large as the screen. What was shown last may be gone from it.</summary>
    SKSurface Begin();

    /// <summary>Shows what was drawn.</summary>
    void Present();
}

/// <summary>Draws a host's cameras and canvases in the drawing stage of each frame in which anything changed.</summary>
public sealed class Renderer : IDisposable
{
    private readonly DrawOrder _order;
    private readonly Recorder _recorder = new();
    private readonly SkiaPainter _painter = new();
    private readonly StillLayer _behind = new();
    private readonly StillLayer _before = new();
    private DrawList _now = new();
    private DrawList _last = new();
    private bool _mustDraw = true;

    public Renderer()
    {
        var host = GameHost.Current;
        _order = host.Part<DrawOrder>();
        host.During(FrameStage.Draw, DrawFrame);
    }

    /// <summary>None while nothing can be seen: headless, or minimized.</summary>
    public IDrawTarget? Target { get; set; }

    /// <summary>How many pictures were really drawn: frames in which nothing changed are left out.</summary>
    public long PicturesDrawn { get; private set; }

    /// <summary>Draws the next frame even if nothing changed: the window was uncovered or its surface made anew.</summary>
    public void Redraw() => _mustDraw = true;

    public void Dispose()
    {
        _behind.Dispose();
        _before.Dispose();
        _now.Dispose();
        _last.Dispose();
        _painter.Dispose();
    }

    /// <summary>Draws what the host shows now onto any surface.</summary>
    internal void DrawOn(SKSurface surface)
    {
        Record();
        surface.Canvas.Clear(SKColors.Black);
        _painter.Paint(_now, 0, _now.Count, surface);
    }

    private void DrawFrame()
    {
        if (Target is null)
            return;
        if (Record() && !_mustDraw)
            return;
        _mustDraw = false;
        Paint(Target.Begin());
        Target.Present();
        PicturesDrawn++;
    }

    private void Paint(SKSurface surface)
    {
        surface.Canvas.Clear(SKColors.Black);
        _behind.Paint(_painter, _now, 0, surface);
        _painter.Paint(_now, _behind.Count, _now.Count - _before.Count, surface);
        _before.Paint(_painter, _now, _now.Count - _before.Count, surface);
    }

    /// <summary>Writes down what is to be drawn; answers whether it is what was drawn last.</summary>
    private bool Record()
    {
        (_now, _last) = (_last, _now);
        _recorder.Record(_order, _now);
        if (_now.IsLike(_last))
            return true;
        _behind.Follow(_now.StillBehind);
        _before.Follow(_now.StillBefore);
        return false;
    }
}
