using SkiaSharp;

namespace Engine;

/// <summary>One large picture that holds many sprites, so that they are drawn in one go; decoded when it is first drawn.</summary>
public sealed class AtlasPage : IShared
{
    private readonly Func<byte[]>? _read;
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    private SKImage? _image;
    private SKShader? _shader;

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

    /// <summary>Paints with the page's pixels, smaller ones made smooth.</summary>
    internal SKShader Shader => _shader ??= SKShader.CreateImage(Image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth);

    /// <summary>Forgets the pixels until they are drawn again.</summary>
    public void Release()
    {
        if (_read is null)
            return;
        _image = null;
        _shader = null;
    }
}
