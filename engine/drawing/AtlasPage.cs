using SkiaSharp;

namespace Engine;

/// <summary>One large picture that holds many sprites, so that they are drawn in one go; decoded when it is first drawn.</summary>
public sealed class AtlasPage : IShared
{
    /// <summary>Copies of half, a quarter, an eighth and a sixteenth of the size.</summary>
    private const int MostHalvings = 4;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly Func<byte[]>? _read;

    /// <summary>What paints with the page in each size, in memory and on a graphics card.</summary>
    private readonly SKShader?[] _inMemory = new SKShader?[MostHalvings + 1];
    private readonly SKShader?[] _onCard = new SKShader?[MostHalvings + 1];
    private readonly bool[] _wereShown = new bool[MostHalvings + 1];
    private SKImage? _image;
    private GRContext? _card;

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

    /// <summary>The pixels, in plain memory until unseen ones are released. Drawing does not need them to stay there.</summary>
    public SKImage Image => _image ??= Decode();

    /// <summary>Notes anew in which sizes the page is drawn.</summary>
    internal void WatchUse() => Array.Clear(_wereShown);

    /// <summary>Forgets the sizes that were not drawn since then; they come back when they are needed.</summary>
    internal void ReleaseUnseen()
    {
        for (var i = 0; i < _wereShown.Length; i++)
            if (!_wereShown[i])
                Forget(i);
        if (_read is null)
            return;
        _image?.Dispose();
        _image = null;
    }

    /// <summary>How often the page must be halved for pictures drawn at some scale: few pixels are left out, and few made up.</summary>
    internal static int HalvingsFor(float scale) =>
        scale > 0.55f ? 0 : Math.Min(MostHalvings, (int)MathF.Log2(1.1f / MathF.Max(scale, 0.01f)));

    /// <summary>Paints with the page's pixels, or with those of a smaller copy, in the copy's own coordinates; on a graphics card or in memory.</summary>
    internal SKShader Shader(GRContext? card, int halvings = 0)
    {
        _wereShown[halvings] = true;
        if (card is not null && card != _card)
        {
            for (var i = 0; i < _onCard.Length; i++)
                Forget(i);
            _card = card;
        }
        var shaders = card is null ? _inMemory : _onCard;
        if (shaders[halvings] is null)
            Make(shaders, card, halvings);
        return shaders[halvings]!;
    }

    private void Forget(int halvings)
    {
        _inMemory[halvings]?.Dispose();
        _onCard[halvings]?.Dispose();
        _inMemory[halvings] = _onCard[halvings] = null;
    }

    /// <summary>Mixes each four pixels into one.</summary>
    private static SKImage Halve(SKImage image)
    {
        using var surface = SKSurface.Create(image.Info.WithSize((image.Width + 1) / 2, (image.Height + 1) / 2));
        surface.Canvas.Scale(0.5f);
        surface.Canvas.DrawImage(image, 0, 0, Smooth);
        return surface.Snapshot();
    }

    private SKImage Decode()
    {
        using var encoded = SKImage.FromEncodedData(_read!());
        return encoded.ToRasterImage(ensurePixelData: true);
    }

    /// <summary>
    /// Makes a copy and all smaller ones, which cost little once the page is decoded. The rest is given back at once: pages are large, and
    /// the collector does not see them.
    /// </summary>
    private void Make(SKShader?[] shaders, GRContext? card, int halvings)
    {
        var image = _image ?? Decode();
        for (var i = 0; i < shaders.Length; i++)
        {
            if (i >= halvings)
                shaders[i] ??= Paint(image, card);
            var half = Halve(image);
            if (image != _image)
                image.Dispose();
            image = half;
        }
        image.Dispose();
    }

    private static SKShader Paint(SKImage image, GRContext? card)
    {
        using var texture = card is null ? null : image.ToTextureImage(card);
        return SKShader.CreateImage(texture ?? image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth);
    }
}
