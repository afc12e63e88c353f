using SkiaSharp;

namespace Engine;

/// <summary>One large picture that holds many sprites; decoded when it is first drawn.</summary>
public sealed class AtlasPage : IShared
{
    private readonly Func<byte[]> _read;
    private SKImage? _image;

    public AtlasPage(string name, Func<byte[]> read)
    {
        Name = name;
        _read = read;
    }

    public string Name { get; }

    public bool IsLoaded => _image is not null;

    /// <summary>The pixels, in plain memory.</summary>
    public SKImage Image => _image ??= SKImage.FromEncodedData(_read()).ToRasterImage(ensurePixelData: true);

    /// <summary>Forgets the pixels until they are drawn again.</summary>
    public void Release() => _image = null;
}
