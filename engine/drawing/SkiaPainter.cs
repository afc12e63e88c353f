using SkiaSharp;

namespace Engine;

/// <summary>Hands a frame's list to the graphics library, on the graphics card or in plain memory.</summary>
internal sealed class SkiaPainter : IDisposable
{
    private readonly SKPaint _paint = new() { IsAntialias = false };
    private readonly SKPaint _cut = new() { IsAntialias = false, BlendMode = SKBlendMode.DstIn };
    private readonly SKPaint _text = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    private readonly Stack<int> _floors = new();
    private SKCanvas _canvas = null!;
    private SKRect _clip;
    private SKRect _screen;

    // The canvas state to which a new clip goes back.
    private int _floor;

    public void Paint(DrawList list, SKSurface surface)
    {
        _canvas = surface.Canvas;
        _screen = _clip = list.Screen;
        _floor = _canvas.Save();
        _canvas.Clear(SKColors.Black);
        for (var i = 0; i < list.Count; i++)
            Paint(list[i]);
        _canvas.RestoreToCount(_floor);
    }

    public void Dispose()
    {
        _paint.Dispose();
        _cut.Dispose();
        _text.Dispose();
    }

    private void Paint(DrawCommand command)
    {
        SetClip(command.Clip);
        switch (command.Kind)
        {
            case DrawKind.Pictures:
                _paint.Shader = command.Page!.Shader;
                _canvas.DrawVertices(command.Vertices, SKBlendMode.Modulate, _paint);
                break;
            case DrawKind.Text:
                PaintText(command);
                break;
            case DrawKind.Fill:
                _canvas.DrawColor(command.Color);
                break;
            case DrawKind.BeginMask:
                BeginMask(command);
                break;
            case DrawKind.EndMask:
                _canvas.RestoreToCount(_floor);
                _cut.Shader = (command.Page ?? Placeholder.Page).Shader;
                _canvas.DrawVertices(command.Vertices, SKBlendMode.Modulate, _cut);
                _floor = _floors.Pop();
                _canvas.RestoreToCount(_floor);
                _clip = _screen;
                break;
        }
    }

    private void PaintText(DrawCommand command)
    {
        _text.Color = command.Color;
        _text.Style = command.Ink.Stroke > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill;
        _text.StrokeWidth = command.Ink.Stroke;
        var place = command.Place;
        var matrix = new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1);
        _canvas.SetMatrix(in matrix);
        _canvas.DrawText(command.Ink.Glyphs!, 0, 0, _text);
        _canvas.ResetMatrix();
    }

    private void BeginMask(DrawCommand command)
    {
        _canvas.RestoreToCount(_floor);
        _floors.Push(_floor);
        _canvas.Save();
        _canvas.ClipRect(command.Bounds);
        _canvas.SaveLayer(command.Bounds, null);
        _floor = _canvas.SaveCount;
        _clip = _screen;
    }

    private void SetClip(in SKRect clip)
    {
        if (clip == _clip)
            return;
        _canvas.RestoreToCount(_floor);
        _clip = clip;
        _canvas.Save();
        if (clip != _screen)
            _canvas.ClipRect(clip);
    }
}
