/*
 * Turns SVG and PNG files into bitmaps, places them on pages and encodes each page as PNG in
 * several sizes. Build draws and measures in parallel, then decides in file order which pictures
 * get their own page and which go through PagePacker onto shared ones, and finally encodes the
 * pages in parallel. The parallel steps write only to the slot of their own index, so they need no
 * lock and the order of the output stays fixed. Bitmaps pass from drawing to packing or encoding,
 * and the step that uses them last disposes of them.
 */
using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>Draws the pictures of one folder and packs them into atlas pages.</summary>
internal static partial class PictureBuilder
{
    /// <summary>Larger pictures get a page of their own, so that showing one backdrop does not load all.</summary>
    private const int OwnPageArea = 900 * 900;

    /// <summary>
    /// Around each picture its edge is repeated, and every picture begins at a multiple of this: neighbours never shine in, not even when
    /// the page is drawn from a copy of a quarter of its size.
    /// </summary>
    private const int Gap = 4;

    /// <summary>
    /// Returns where each picture lies and the encoded files of the pages. Entries of large
    /// pictures and large copies come first, then the small ones, so the list does not follow the
    /// order of the files.
    /// </summary>
    public static (List<PictureEntry> Pictures, List<(string Id, byte[] Bytes)> Pages) Build(
        string bundle, string folder, IReadOnlyList<ContentFile> files, SliceTables slices)
    {
        var drawn = new (SKBitmap Bitmap, SKSize Size)[files.Count];
        var traits = new (bool IsSolid, bool HasSolidMiddle, bool IsSoft)[files.Count];
        Parallel.For(0, files.Count, i =>
        {
            drawn[i] = Draw(files[i]);
            var bitmap = drawn[i].Bitmap;
            // The four slices are margins in the order left, bottom, right, top, while the
            // rectangle counts from the top left. For a bitmap of 100 by 80, margins 10, 20, 30, 5
            // leave the part from (10, 5) to (70, 60).
            var hasSolidMiddle = slices.Find(files[i].NameWithoutExtension) is [var left, var bottom, var right, var top]
                && IsSolid(bitmap, new SKRectI((int)left, (int)top, bitmap.Width - (int)right, bitmap.Height - (int)bottom));
            // Measured now because small bitmaps are disposed of once they are copied, and Entry
            // still needs the results.
            traits[i] = (IsSolid(bitmap, bitmap.Info.Rect), hasSolidMiddle, IsSoft(bitmap));
        });

        var pictures = new List<PictureEntry>();
        var pages = new List<(string, SKBitmap)>();
        var small = new List<int>();
        for (var i = 0; i < files.Count; i++)
        {
            // Only the first 400 bytes are searched for the mark, so it has to stand early in the
            // file. The character arithmetic turns the digit '3' into the scale 3.
            if (LargeScale().Match(Encoding.UTF8.GetString(files[i].Bytes.AsSpan(0, Math.Min(files[i].Bytes.Length, 400)))) is { Success: true } large)
                AddLargeCopy(i, large.Groups[1].Value[0] - '0');
            var bitmap = drawn[i].Bitmap;
            // The area decides, not the longer side: 899 by 900 is still packed, 900 by 900 gets
            // its own page.
            if (bitmap.Width * bitmap.Height < OwnPageArea)
            {
                small.Add(i);
                continue;
            }
            var page = $"page:{files[i].NameWithoutExtension}";
            pages.Add((page, bitmap));
            pictures.Add(Entry(i, page, 0, 0));
        }

        // Room for the repeated edge is added on both sides before packing: a width of 101 becomes
        // 109 and then 112. As all sizes are multiples of Gap, so are the places that the packer
        // returns.
        var (places, sizes) = PagePacker.Pack([.. small.Select(i => (RoundUp(drawn[i].Bitmap.Width + 2 * Gap), RoundUp(drawn[i].Bitmap.Height + 2 * Gap)))]);
        var packed = Array.ConvertAll(sizes, size => NewBitmap(RoundUp(size.Width), size.Height));
        for (var n = 0; n < small.Count; n++)
        {
            var (page, x, y) = places[n];
            // Disposed of at the end of each turn, so the copy and the Entry, which reads its
            // width and height, have to come before that.
            using var bitmap = drawn[small[n]].Bitmap;
            CopyWithEdge(bitmap, packed[page], x + Gap, y + Gap);
            // The place from the packer is the corner of the cell with its edge; the picture
            // itself begins one Gap further in.
            pictures.Add(Entry(small[n], $"page:{bundle}:{folder}#{page}", x + Gap, y + Gap));
        }
        for (var page = 0; page < packed.Length; page++)
            pages.Add(($"page:{bundle}:{folder}#{page}", packed[page]));

        var encoded = new List<(string, byte[])>[pages.Count];
        Parallel.For(0, pages.Count, i =>
        {
            // The last use of a page's bitmap, whether it was drawn for one picture or packed from
            // many.
            using var bitmap = pages[i].Item2;
            encoded[i] = EncodeSizes(pages[i].Item1, bitmap);
        });
        return (pictures, [.. encoded.SelectMany(sizes => sizes)]);

        // Adds a second drawing under another name, on a page of its own. Only the pixel width and
        // height come from the larger bitmap; the nominal size, slices and traits remain those of
        // the normal drawing.
        void AddLargeCopy(int i, int scale)
        {
            var (name, copy) = (PictureEntry.LargeCopyOf(files[i].NameWithoutExtension), Draw(files[i], scale).Bitmap);
            pages.Add(($"page:{name}", copy));
            pictures.Add(Entry(i, $"page:{name}", 0, 0) with { Name = name, Width = copy.Width, Height = copy.Height });
        }

        PictureEntry Entry(int i, string page, int x, int y)
        {
            var (bitmap, size) = drawn[i];
            return new PictureEntry(files[i].NameWithoutExtension, bundle, page, x, y, bitmap.Width, bitmap.Height, size.Width, size.Height)
            {
                Slices = slices.Find(files[i].NameWithoutExtension),
                IsSolid = traits[i].IsSolid,
                HasSolidMiddle = traits[i].HasSolidMiddle,
                IsSoft = traits[i].IsSoft,
            };
        }
    }

    /// <summary>
    /// Whole-number division drops the remainder: 109 becomes 112, and 112 stays.
    /// </summary>
    private static int RoundUp(int length) => (length + Gap - 1) / Gap * Gap;

    [GeneratedRegex("<svg[^>]* data-large=\"([2-9])\"")]
    private static partial Regex LargeScale();

    /// <summary>
    /// Gives the bitmap and the picture's nominal size, which can be fractional: an SVG of 10.2 by
    /// 5 at scale 2 gives 22 by 10 pixels and still reports 10.2 by 5. A PNG keeps its own pixels
    /// whatever the scale. The caller owns the bitmap.
    /// </summary>
    private static (SKBitmap Bitmap, SKSize Size) Draw(ContentFile file, int scale = 1)
    {
        if (file.Name.EndsWith(".png", StringComparison.Ordinal))
        {
            var decoded = SKBitmap.Decode(file.Bytes) ?? throw new ContentException(file.Path, "This is not a PNG picture.");
            return (decoded, new SKSize(decoded.Width, decoded.Height));
        }

        using var svg = new SKSvg();
        using var stream = new MemoryStream(file.Bytes);
        var picture = Load(svg, stream);
        if (picture is null || picture.CullRect.IsEmpty)
            throw new ContentException(file.Path, "This is not an SVG picture with a size.");
        var area = picture.CullRect;
        var bitmap = NewBitmap((int)MathF.Ceiling(area.Width) * scale, (int)MathF.Ceiling(area.Height) * scale);
        using var canvas = new SKCanvas(bitmap);
        // Scale comes before Translate so that the shift is counted in the picture's own units; it
        // moves the picture's corner to (0, 0) at every scale.
        canvas.Scale(scale);
        canvas.Translate(-area.Left, -area.Top);
        canvas.DrawPicture(picture);
        return (bitmap, area.Size);
    }

    private static bool IsSolid(SKBitmap bitmap, SKRectI part)
    {
        // An empty part, or one that sticks out because the slices are too wide, counts as not
        // solid instead of failing in the row slice below.
        if (part.Width <= 0 || part.Height <= 0 || !bitmap.Info.Rect.Contains(part))
            return false;
        for (var y = part.Top; y < part.Bottom; y++)
            foreach (var pixel in Row(bitmap, y)[part.Left..part.Right])
                if (pixel >> 24 != 0xFF)
                    return false;
        return true;
    }

    /// <summary>
    /// True when no channel, alpha included, differs by more than 6 from the pixel above or to the
    /// left: 100 beside 106 passes, 100 beside 107 does not. The first row is compared with itself
    /// and the first pixel of a row has no left neighbour.
    /// </summary>
    private static bool IsSoft(SKBitmap bitmap)
    {
        const int largestStep = 6, channels = 4;
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = MemoryMarshal.AsBytes(Row(bitmap, y));
            var above = MemoryMarshal.AsBytes(Row(bitmap, Math.Max(y - 1, 0)));
            for (var i = 0; i < row.Length; i++)
                if (Math.Abs(row[i] - above[i]) > largestStep || (i >= channels && Math.Abs(row[i] - row[i - channels]) > largestStep))
                    return false;
        }
        return true;
    }

    /// <summary>
    /// Broken XML ends as null, so that Draw reports it with the file's path, like a picture
    /// without a size.
    /// </summary>
    private static SKPicture? Load(SKSvg svg, Stream stream)
    {
        try
        {
            return svg.Load(stream);
        }
        catch (XmlException)
        {
            return null;
        }
    }

    private static SKBitmap NewBitmap(int width, int height)
    {
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        // Drawing and packing do not cover every pixel, and what they leave must be transparent.
        bitmap.Erase(SKColors.Transparent);
        return bitmap;
    }

    /// <summary>
    /// x and y are where the picture itself goes, and Gap pixels must be free on all sides. Rows
    /// beyond the picture are clamped to its first or last one, and the ends of each row are filled
    /// with its outer pixels, so the corners are covered too.
    /// </summary>
    private static void CopyWithEdge(SKBitmap from, SKBitmap to, int x, int y)
    {
        for (var row = -Gap; row < from.Height + Gap; row++)
        {
            var source = Row(from, Math.Clamp(row, 0, from.Height - 1));
            var target = Row(to, y + row)[(x - Gap)..];
            target[..Gap].Fill(source[0]);
            source.CopyTo(target[Gap..]);
            target.Slice(Gap + source.Length, Gap).Fill(source[^1]);
        }
    }

    /// <summary>
    /// A view into the bitmap's own memory at four bytes a pixel: writing to it changes the bitmap,
    /// and it must not be used after the bitmap is disposed of. RowBytes is used for the step
    /// because a row may be longer than its pixels.
    /// </summary>
    private static unsafe Span<uint> Row(SKBitmap bitmap, int y) => new((byte*)bitmap.GetPixels() + (long)y * bitmap.RowBytes, bitmap.Width);

    private static List<(string, byte[])> EncodeSizes(string page, SKBitmap bitmap)
    {
        var files = new List<(string, byte[])>();
        // Lets the image share the bitmap's pixels instead of copying them, so the bitmap has to
        // outlive this method.
        bitmap.SetImmutable();
        var image = SKImage.FromBitmap(bitmap);
        for (var halvings = 0; halvings <= AtlasPage.StoredHalvings; halvings++)
        {
            files.Add((AtlasPage.FileOf(page, halvings), Encode(image)));
            // The larger image is released only at the end of the turn, after Halve has read it.
            // The turn for the last file halves too, and that image is disposed of after the loop.
            using var larger = image;
            image = AtlasPage.Halve(larger);
        }
        image.Dispose();
        return files;
    }

    private static byte[] Encode(SKImage image)
    {
        // Flat colours shrink well with the quickest settings; better ones would cost seconds and save little.
        using var pixels = image.PeekPixels();
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1));
        return data!.ToArray();
    }
}
