using SkiaSharp;

namespace Engine;

/// <summary>One large picture that holds many sprites, so that they are drawn in one go; decoded when it is first drawn.</summary>
public sealed class AtlasPage : IShared
{
    private readonly Func<byte[]>? _read;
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

    /// <summary>Forgets the pixels until they are drawn again.</summary>
    public void Release()
    {
        if (_read is not null)
            _image = null;
    }
}
