using SkiaSharp;

namespace Engine;

/// <summary>
/// Keeps what the screen shows, so that only what changed is drawn: a bar that moves costs as much as the bar.
/// </summary>
internal sealed class KeptPicture : IDisposable
{
    /// <summary>From this share of the screen on everything is drawn, straight to where it is shown.</summary>
    private const float Whole = 0.6f;

    private readonly SKPaint _copy = new() { BlendMode = SKBlendMode.Src };
    private SKSurface? _surface;
    private GRRecordingContext? _card;
    private SKRect _screen;
    private bool _isCurrent;

    /// <summary>Brings the picture up to date and puts it on a target's surface.</summary>
    public void Show(IDrawTarget window, DrawList list, ChangedParts changed, SkiaPainter painter)
    {
        var target = window.Begin();
        if (changed.Area > list.Screen.Width * list.Screen.Height * Whole)
        {
            _isCurrent = false;
            painter.Paint(list, target, list.Screen);
            return;
        }
        if (window.KeepsPicture)
        {
            Drop();
            PaintParts(target, list, changed, painter);
            return;
        }
        if (_surface is null || _screen != list.Screen || _card != target.Context)
            Make(target, list.Screen);
        if (_isCurrent)
            PaintParts(_surface!, list, changed, painter);
        else
            painter.Paint(list, _surface!, list.Screen);
        _isCurrent = true;
        target.Canvas.DrawSurface(_surface, 0, 0, _copy);
    }

    public void Dispose()
    {
        Drop();
        _copy.Dispose();
    }

    private static void PaintParts(SKSurface surface, DrawList list, ChangedParts changed, SkiaPainter painter)
    {
        for (var i = 0; i < changed.Count; i++)
            painter.Paint(list, surface, changed[i]);
    }

    private void Make(SKSurface target, in SKRect screen)
    {
        Drop();
        _surface = SkiaPainter.NewSurface(target, screen.Size);
        _card = target.Context;
        _screen = screen;
    }

    private void Drop()
    {
        _surface?.Dispose();
        _surface = null;
        _isCurrent = false;
    }
}
