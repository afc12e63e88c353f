using SkiaSharp;

namespace Engine;

/// <summary>One large picture that holds many sprites, so that they are drawn in one go; decoded in the sizes in which it is drawn.</summary>
public sealed class AtlasPage : IShared
{
    /// <summary>Content holds a page in half and in a quarter of its size, too: most windows never need all its pixels.</summary>
    public const int StoredHalvings = 2;

    /// <summary>Copies of half, a quarter, an eighth and a sixteenth of the size.</summary>
    private const int MostHalvings = 4;

    /// <summary>More pixels than the parts of a figure have, which are always seen together.</summary>
    private const int LargeArea = 500_000;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly Func<string, byte[]?>? _read;
    private readonly Func<int, SKImage>? _paint;
    private readonly SKImage? _given;
    private readonly Copy[] _copies = new Copy[MostHalvings + 1];
    private readonly Dictionary<SKRectI, AtlasPage> _cutOuts = [];
    private GRContext? _card;

    /// <summary>A page of content; takes how a file's bytes are read.</summary>
    public AtlasPage(string name, Func<string, byte[]?> read)
    {
        Name = name;
        _read = read;
    }

    /// <summary>A picture that was made at run time.</summary>
    public AtlasPage(string name, SKImage image)
    {
        Name = name;
        _given = image;
    }

    /// <summary>A picture that is painted when it is needed, halved as often as it is told.</summary>
    internal AtlasPage(string name, Func<int, SKImage> paint)
    {
        Name = name;
        _paint = paint;
    }

    public string Name { get; }

    /// <summary>How many pixels its pictures have together; 0 when that is not known.</summary>
    internal int Area { get; init; }

    /// <summary>How many want its pixels kept, seen or not.</summary>
    internal int Holders { get; set; }

    /// <summary>Which pixels of its file a page that was cut out of another consists of.</summary>
    private SKRectI? Part { get; init; }

    /// <summary>The file of content that holds a page in one of its sizes.</summary>
    public static string FileOf(string page, int halvings) => halvings == 0 ? page : $"{page}@{halvings}";

    /// <summary>Mixes each four pixels into one.</summary>
    public static SKImage Halve(SKImage image)
    {
        using var surface = SKSurface.Create(image.Info.WithSize((image.Width + 1) / 2, (image.Height + 1) / 2));
        surface.Canvas.Scale(0.5f);
        surface.Canvas.DrawImage(image, 0, 0, Smooth);
        return surface.Snapshot();
    }

    /// <summary>Draws a part of the page once, outside the frame's picture. Its pixels stay in plain memory until unseen ones are released.</summary>
    public void DrawOn(SKCanvas canvas, SKRectI source, SKRect place)
    {
        var halvings = _given is null ? HalvingsFor(place.Width / source.Width) : 0;
        float times = 1 << halvings;
        var part = new SKRect(source.Left / times, source.Top / times, source.Right / times, source.Bottom / times);
        canvas.DrawImage(_given ?? Pixels(halvings).Result, part, place, Smooth);
    }

    /// <summary>How often the page must be halved for pictures drawn at some scale: few pixels are left out, and few made up.</summary>
    internal static int HalvingsFor(float scale) =>
        scale > 0.55f ? 0 : Math.Min(MostHalvings, (int)MathF.Log2(1.1f / MathF.Max(scale, 0.01f)));

    /// <summary>A page of its own for a picture that is a small part of a large page; none where that would save little.</summary>
    internal AtlasPage? CutOut(in SKRectI source)
    {
        if (Area < LargeArea || source.Width * source.Height > Area / 2)
            return null;
        return _cutOuts.TryGetValue(source, out var known) ? known : _cutOuts[source] = new AtlasPage(Name, _read!) { Part = source };
    }

    /// <summary>Notes that a size is on the screen; answers whether it can be drawn at once.</summary>
    internal bool Show(int halvings)
    {
        ref var copy = ref _copies[halvings];
        copy.WasShown = true;
        if (_read is null || copy.HasPaint)
            return true;
        Pixels(halvings);
        return false;
    }

    /// <summary>Whether nobody has to wait for the pixels of a size that was shown.</summary>
    internal bool IsDecoded(int halvings) => _copies[halvings].Pixels is { IsCompleted: true };

    /// <summary>Notes anew in which sizes the page is drawn.</summary>
    internal void WatchUse()
    {
        foreach (ref var copy in _copies.AsSpan())
            copy.WasShown = false;
        foreach (var cutOut in _cutOuts.Values)
            cutOut.WatchUse();
    }

    /// <summary>Forgets the sizes that were not drawn since then; they come back when they are needed.</summary>
    internal void ReleaseUnseen()
    {
        if (Holders > 0)
            return;
        foreach (ref var copy in _copies.AsSpan())
        {
            // What was shown and has no paint is on its way to the screen.
            if (!copy.WasShown || copy.HasPaint)
                copy.ForgetPixels();
            if (!copy.WasShown)
                copy.ForgetPaints();
        }
        foreach (var cutOut in _cutOuts.Values)
            cutOut.ReleaseUnseen();
    }

    /// <summary>Paints with the page's pixels, or with those of a smaller copy, in the copy's own coordinates; on a graphics card or in memory.</summary>
    internal SKShader Shader(GRContext? card, int halvings = 0)
    {
        if (card is not null && card != _card)
        {
            foreach (ref var other in _copies.AsSpan())
                other.ForgetPaints();
            _card = card;
        }
        ref var copy = ref _copies[halvings];
        copy.WasShown = true;
        return card is null ? copy.InMemory ??= MakeShader(card, halvings) : copy.OnCard ??= MakeShader(card, halvings);
    }

    private Task<SKImage> Pixels(int halvings) => _copies[halvings].Pixels ??= BeginToDecode(halvings);

    private Task<SKImage> BeginToDecode(int halvings) => _paint is null ? Task.Run(() => Decode(halvings)) : Task.FromResult(_paint(halvings));

    /// <summary>The pixels are given back at once: pages are large, and the collector does not see them.</summary>
    private SKShader MakeShader(GRContext? card, int halvings)
    {
        using var made = _given is not null && halvings > 0 ? Smaller(_given, halvings) : null;
        var image = made ?? _given ?? Pixels(halvings).Result;
        using var texture = card is null ? null : image.ToTextureImage(card);
        var shader = SKShader.CreateImage(texture ?? image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth);
        _copies[halvings].ForgetPixels();
        return shader;
    }

    private SKImage Decode(int halvings)
    {
        if (halvings > StoredHalvings)
        {
            using var stored = Decode(StoredHalvings);
            return Smaller(stored, halvings - StoredHalvings);
        }
        try
        {
            var file = _read!(FileOf(Name, halvings)) ?? throw new FileNotFoundException("It is in no bundle.");
            return (Part is { } part ? DecodePart(file, part) : DecodeAll(file)) ?? throw new InvalidDataException("It is damaged.");
        }
        catch (Exception failure)
        {
            // All other pictures can still be seen, and every frame would meet the failure anew.
            Log.Error($"The pictures of \"{Name}\" cannot be read. {failure.Message}");
            return Placeholder.Draw();
        }
    }

    private static SKImage? DecodeAll(byte[] file)
    {
        using var encoded = SKImage.FromEncodedData(file);
        return encoded?.ToRasterImage(ensurePixelData: true);
    }

    /// <summary>The whole page would be 16 MB, in the frame in which an effect is first seen.</summary>
    private static SKImage? DecodePart(byte[] file, SKRectI part)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || !codec.Info.Rect.Contains(part))
            return null;
        using var pixels = new SKBitmap(part.Width, part.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (codec.StartIncrementalDecode(pixels.Info.WithSize(codec.Info.Size), pixels.GetPixels(), pixels.RowBytes, new SKCodecOptions(part)) != SKCodecResult.Success
            || codec.IncrementalDecode() != SKCodecResult.Success)
            return null;
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    private static SKImage Smaller(SKImage image, int halvings)
    {
        if (halvings == 1)
            return Halve(image);
        using var half = Halve(image);
        return Smaller(half, halvings - 1);
    }

    /// <summary>The page in one size.</summary>
    private struct Copy
    {
        public Task<SKImage>? Pixels;
        public SKShader? InMemory;
        public SKShader? OnCard;
        public bool WasShown;

        public readonly bool HasPaint => InMemory is not null || OnCard is not null;

        /// <summary>Those that are still being decoded are forgotten the next time.</summary>
        public void ForgetPixels()
        {
            if (Pixels is not { IsCompleted: true } decoded)
                return;
            decoded.Result.Dispose();
            Pixels = null;
        }

        public void ForgetPaints()
        {
            InMemory?.Dispose();
            OnCard?.Dispose();
            InMemory = OnCard = null;
        }
    }
}
