using SkiaSharp;

namespace Engine;

/// <summary>One large picture that holds many sprites, so that they are drawn in one go; decoded when it is first drawn.</summary>
public sealed class AtlasPage : IShared
{
    /// <summary>Copies of half, a quarter, an eighth and a sixteenth of the size.</summary>
    private const int MostHalvings = 4;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly Func<byte[]>? _read;
    private readonly SKShader?[] _shaders = new SKShader?[MostHalvings + 1];
    private SKImage? _image;

    public AtlasPage(string name, Func<byte[]> read)
    {
        Name = name;
        _read = read;
    }

    /// <summary>A picture that was made at run time.</summary>
    public AtlasPage(string name, SKImage image)
    {
        Name = name;
        _image = image;
    }

    public string Name { get; }

    public bool IsLoaded => _image is not null;

    /// <summary>The pixels, in plain memory.</summary>
    public SKImage Image => _image ??= SKImage.FromEncodedData(_read!()).ToRasterImage(ensurePixelData: true);

    /// <summary>Whether a picture was drawn with the page since someone last cleared this.</summary>
    internal bool WasShown { get; set; }

    /// <summary>Forgets the pixels until they are drawn again.</summary>
    public void Release()
    {
        if (_read is null)
            return;
        _image = null;
        Array.Clear(_shaders);
    }

    /// <summary>How often the page must be halved for pictures drawn at some scale: few pixels are left out, and few made up.</summary>
    internal static int HalvingsFor(float scale) =>
        scale > 0.55f ? 0 : Math.Min(MostHalvings, (int)MathF.Log2(1.1f / MathF.Max(scale, 0.01f)));

    /// <summary>Paints with the page's pixels, or with those of a smaller copy, in the copy's own coordinates.</summary>
    internal SKShader Shader(int halvings = 0)
    {
        WasShown = true;
        if (_shaders[halvings] is { } known)
            return known;
        var image = Image;
        for (var i = 0; i < halvings; i++)
            image = Halve(image);
        return _shaders[halvings] = SKShader.CreateImage(image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth);
    }

    /// <summary>Mixes each four pixels into one.</summary>
    private static SKImage Halve(SKImage image)
    {
        using var surface = SKSurface.Create(image.Info.WithSize((image.Width + 1) / 2, (image.Height + 1) / 2));
        surface.Canvas.Scale(0.5f);
        surface.Canvas.DrawImage(image, 0, 0, Smooth);
        return surface.Snapshot();
    }
}
