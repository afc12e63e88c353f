using SkiaSharp;

namespace Engine;

/// <summary>One large picture that holds many sprites, so that they are drawn in one go; decoded when it is first drawn.</summary>
public sealed class AtlasPage : IShared
{
    /// <summary>Copies of half, a quarter, an eighth and a sixteenth of the size.</summary>
    private const int MostHalvings = 4;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly Func<byte[]>? _read;

    /// <summary>The pixels in each size, and what paints with them.</summary>
    private readonly SKImage?[] _images = new SKImage?[MostHalvings + 1];
    private readonly SKShader?[] _shaders = new SKShader?[MostHalvings + 1];
    private readonly bool[] _wereShown = new bool[MostHalvings + 1];

    public AtlasPage(string name, Func<byte[]> read)
    {
        Name = name;
        _read = read;
    }

    /// <summary>A picture that was made at run time.</summary>
    public AtlasPage(string name, SKImage image)
    {
        Name = name;
        _images[0] = image;
    }

    public string Name { get; }

    /// <summary>The pixels, in plain memory.</summary>
    public SKImage Image => _images[0] ??= SKImage.FromEncodedData(_read!()).ToRasterImage(ensurePixelData: true);

    /// <summary>Notes anew in which sizes the page is drawn.</summary>
    internal void WatchUse() => Array.Clear(_wereShown);

    /// <summary>Forgets the sizes that were not drawn since then; they come back when they are needed.</summary>
    internal void ReleaseUnseen()
    {
        for (var i = _read is null ? 1 : 0; i < _images.Length; i++)
        {
            if (_wereShown[i])
                continue;
            _images[i] = null;
            _shaders[i] = null;
        }
    }

    /// <summary>How often the page must be halved for pictures drawn at some scale: few pixels are left out, and few made up.</summary>
    internal static int HalvingsFor(float scale) =>
        scale > 0.55f ? 0 : Math.Min(MostHalvings, (int)MathF.Log2(1.1f / MathF.Max(scale, 0.01f)));

    /// <summary>Paints with the page's pixels, or with those of a smaller copy, in the copy's own coordinates.</summary>
    internal SKShader Shader(int halvings = 0)
    {
        _wereShown[halvings] = true;
        return _shaders[halvings] ??= SKShader.CreateImage(ImageOf(halvings), SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth);
    }

    private SKImage ImageOf(int halvings) =>
        halvings == 0 ? Image : _images[halvings] ??= Halve(ImageOf(halvings - 1));

    /// <summary>Mixes each four pixels into one.</summary>
    private static SKImage Halve(SKImage image)
    {
        using var surface = SKSurface.Create(image.Info.WithSize((image.Width + 1) / 2, (image.Height + 1) / 2));
        surface.Canvas.Scale(0.5f);
        surface.Canvas.DrawImage(image, 0, 0, Smooth);
        return surface.Snapshot();
    }
}
