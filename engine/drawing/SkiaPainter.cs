using SkiaSharp;

namespace Engine;

/// <summary>Hands a frame's list to the graphics library, on the graphics card or in plain memory.</summary>
internal sealed class SkiaPainter : IDisposable
{
    private const int MostCallsAhead = 100;

    /// <summary>As how many calls a surface of its own counts.</summary>
    private const int CallsOfSurface = 50;

    private const int SurfaceSteps = 64;

    /// <summary>Looks solid, but is painted by the same shader as texts that are not: the first of those would wait for one of its own.</summary>
    private const float NearlySolid = 0.9999f;

    private readonly SKPaint _pictures = new() { IsAntialias = false };
    private readonly SKPaint _cut = new() { IsAntialias = false, BlendMode = SKBlendMode.DstIn };
    private readonly SKPaint _text = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, Shader = EvenInk() };
    private readonly SKPaint _layer = new();
    private readonly Stack<Layer> _outer = new();
    private readonly SpareSurfaces _spares = new();
    private Layer _now;
    private SKRect _screen;
    private bool _isWhole;
    private GRContext? _card;
    private int _callsAhead;

    /// <inheritdoc cref="IDrawTarget.HasSoftwareDriver"/>
    public bool HasSoftwareDriver { get; set; }

    /// <summary>Paints a part of the screen, in whole pixels, on a surface as large as the screen.</summary>
    public void Paint(DrawList list, SKSurface surface, in SKRect part)
    {
        _screen = list.Screen;
        _card = surface.Context as GRContext;
        var canvas = surface.Canvas;
        var floor = canvas.Save();
        _isWhole = part == _screen;
        if (!_isWhole)
            canvas.ClipRect(part);
        canvas.Clear(SKColors.Black);
        _now = new Layer(surface, default, _screen);
        for (var i = 0; i < list.Count; i++)
        {
            var command = list[i];
            if (_outer.Count > 0 || command.Touches(part))
                Paint(list, i);
            else if (command.Kind == DrawKind.BeginLayer)
                i = list.EndOf(i);
        }
        canvas.RestoreToCount(floor);
    }

    /// <summary>Paints a list on a surface of its own while another one is being painted.</summary>
    public void PaintApart(DrawList list, SKSurface surface, SKPoint origin)
    {
        var (now, screen) = (_now, _screen);
        _screen = list.Screen;
        _now = new Layer(surface, origin, _screen);
        for (var i = 0; i < list.Count; i++)
            Paint(list, i);
        (_now, _screen) = (now, screen);
        _callsAhead += CallsOfSurface;
    }

    /// <summary>Paints a group before the list in which it stands.</summary>
    public void PaintAhead(StillGroup still, SKSurface target)
    {
        _card = target.Context as GRContext;
        still.Paint(this, target);
    }

    /// <summary>A clear surface, on the graphics card when another one is.</summary>
    public static SKSurface NewSurface(SKSurface like, SKSize size)
    {
        var info = new SKImageInfo((int)size.Width, (int)size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var surface = like.Context is { } card ? SKSurface.Create(card, true, info) : SKSurface.Create(info);
        surface.Canvas.Clear(SKColors.Transparent);
        return surface;
    }

    /// <summary>All parts of a picture are painted.</summary>
    public void EndPicture() => _spares.DropUnused();

    public void Dispose()
    {
        _spares.Dispose();
        _pictures.Dispose();
        _cut.Dispose();
        _text.Dispose();
        _layer.Dispose();
    }

    private void Paint(DrawList list, int index)
    {
        var command = list[index];
        LetDriverCatchUp(command.Kind == DrawKind.BeginLayer ? CallsOfSurface : 1);
        SetClip(command.Clip);
        switch (command.Kind)
        {
            case DrawKind.Pictures:
                _pictures.Shader = command.Page!.Shader(_card, command.Halvings);
                _pictures.BlendMode = command.IsLight ? SKBlendMode.Plus : SKBlendMode.SrcOver;
                command.DrawPictures(_now.Canvas, _pictures);
                break;
            case DrawKind.Text:
                PaintText(command);
                break;
            case DrawKind.Fill:
                _now.Canvas.DrawColor(command.Color);
                break;
            case DrawKind.BeginLayer:
                BeginLayer(command.Bounds, list[list.EndOf(index)]);
                break;
            case DrawKind.EndLayer:
                EndLayer(command);
                break;
            case DrawKind.Still:
                var picture = command.Still!.Paint(this, _now.Surface);
                _layer.Color = command.Color;
                _now.Canvas.DrawSurface(picture, command.Bounds.Location, _layer);
                break;
        }
    }

    /// <summary>
    /// A driver that draws with the processor keeps tens of kilobytes for each call and more for each surface that waits to be drawn,
    /// and holds on to the most it ever needed. Waiting for it costs no time: it is the same processor.
    /// </summary>
    private void LetDriverCatchUp(int calls)
    {
        if (!HasSoftwareDriver || _outer.Count > 0 || (_callsAhead += calls) < MostCallsAhead)
            return;
        _callsAhead = 0;
        _card?.Flush(submit: true, synchronous: true);
    }

    private void PaintText(DrawCommand command)
    {
        SKColorF color = command.Color;
        _text.ColorF = color.WithAlpha(MathF.Min(color.Alpha, NearlySolid));
        _text.Style = command.Ink.Stroke > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill;
        _text.StrokeWidth = command.Ink.Stroke;
        var place = command.Place;
        _now.SetMatrix(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
        command.Ink.Glyphs.Draw(_now.Canvas, _text);
        _now.SetMatrix(SKMatrix.Identity);
    }

    /// <summary>
    /// A material needs the layer's pixels in hand. Other layers are left to the canvas, but for a panel that fades over the whole screen:
    /// for that the canvas would take twice the memory, in the frame that opens the panel.
    /// </summary>
    private void BeginLayer(in SKRect bounds, DrawCommand end)
    {
        _outer.Push(_now);
        if (end.Effect.Material is not null || _isWhole && bounds.Width * bounds.Height > _screen.Width * _screen.Height / 2)
        {
            _now = new Layer(_spares.Take(_now.Surface, SizeFor(end.Effect.Material, bounds)), bounds.Location, _screen);
            return;
        }
        _layer.Color = end.Color;
        _now.Canvas.SaveLayer(bounds, _layer);
        _now.Floor = _now.Canvas.Save();
    }

    private void EndLayer(DrawCommand command)
    {
        var inner = _now;
        _now = _outer.Pop();
        inner.Canvas.RestoreToCount(inner.Floor);
        if (command.Page is { } mask)
        {
            _cut.Shader = mask.Shader(_card, command.Halvings);
            command.DrawPictures(inner.Canvas, _cut);
        }
        if (inner.Surface == _now.Surface)
        {
            inner.Canvas.Restore();
            return;
        }
        _layer.Color = command.Color;
        PaintThrough(command.Effect, inner.Surface, inner.Origin, command.Bounds);
        _spares.GiveBack(inner.Surface);
    }

    /// <summary>A figure has another size in every frame, yet shall find its surface again. A blur must know where its picture ends.</summary>
    private SKSize SizeFor(Material? material, in SKRect bounds) => material?.Shader == Shaders.Blur
        ? bounds.Size
        : new SKSize(
            MathF.Min(MathF.Ceiling(bounds.Width / SurfaceSteps) * SurfaceSteps, _screen.Width),
            MathF.Min(MathF.Ceiling(bounds.Height / SurfaceSteps) * SurfaceSteps, _screen.Height));

    private void PaintThrough(in LayerEffect effect, SKSurface surface, SKPoint at, in SKRect bounds)
    {
        if (effect.Material is null)
        {
            _now.Canvas.DrawSurface(surface, at, _layer);
            return;
        }
        if (effect.Material.Shader == Shaders.Blur)
        {
            var deviation = effect.Material.GetFloat("_Radius") * effect.PixelSize;
            using var blur = SKImageFilter.CreateBlur(deviation, deviation, SKShaderTileMode.Clamp);
            _layer.ImageFilter = blur;
            _now.Canvas.DrawSurface(surface, at, _layer);
            _layer.ImageFilter = null;
            return;
        }
        effect.Material.Program.Prepare(_layer, effect, surface, at, _card);
        _now.Canvas.DrawRect(bounds, _layer);
        _layer.Shader = null;
    }

    /// <summary>
    /// Paints in the paint's own colour. Without it the library makes the edges of dark letters thinner and those of light ones thicker.
    /// </summary>
    private static SKShader EvenInk()
    {
        using var solid = new SKBitmap(new SKImageInfo(1, 1, SKColorType.Alpha8));
        solid.Erase(SKColors.White);
        using var image = SKImage.FromBitmap(solid);
        return SKShader.CreateImage(image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp);
    }

    private void SetClip(in SKRect clip)
    {
        if (clip == _now.Clip)
            return;
        _now.Canvas.RestoreToCount(_now.Floor);
        _now.Clip = clip;
        _now.Canvas.Save();
        if (clip != _screen)
            _now.Canvas.ClipRect(clip);
    }

    /// <summary>A surface on which the screen's part from some point on is drawn.</summary>
    private struct Layer
    {
        public readonly SKSurface Surface;
        public readonly SKCanvas Canvas;
        public readonly SKPoint Origin;

        /// <summary>The canvas's state to which a new clip goes back.</summary>
        public int Floor;

        public SKRect Clip;

        public Layer(SKSurface surface, SKPoint origin, in SKRect clip)
        {
            Surface = surface;
            Canvas = surface.Canvas;
            Origin = origin;
            Clip = clip;
            Canvas.Translate(-origin.X, -origin.Y);
            Floor = Canvas.Save();
        }

        /// <summary>Has the canvas draw in coordinates that a matrix takes to the screen.</summary>
        public readonly void SetMatrix(SKMatrix matrix)
        {
            matrix.TransX -= Origin.X;
            matrix.TransY -= Origin.Y;
            Canvas.SetMatrix(in matrix);
        }
    }
}
