using SkiaSharp;

namespace Engine;

/// <summary>Takes pictures of a host that has no window: for tests, the headless player and bug reports.</summary>
public static class Snapshot
{
    /// <summary>What the host shows now, as pixels of the screen's size.</summary>
    public static SKBitmap TakeBitmap(this GameHost host) => host.Run(() =>
    {
        var bitmap = new SKBitmap((int)Screen.Size.X, (int)Screen.Size.Y, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes);
        host.Part<Renderer>().DrawOn(surface);
        return bitmap;
    });

    /// <summary>What the host shows now, as a PNG file of the screen's size.</summary>
    public static byte[] TakePicture(this GameHost host)
    {
        using var bitmap = host.TakeBitmap();
        using var pixels = bitmap.PeekPixels();
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 3));
        return data!.ToArray();
    }

    public static void SavePicture(this GameHost host, string path) => File.WriteAllBytes(path, host.TakePicture());
}
