using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>What the content builder made: the bundles, what lies in them, and where each picture lies on its page.</summary>
public sealed class Catalogue
{
    public const string FileName = "catalogue.json";

    public List<BundleEntry> Bundles { get; set; } = [];

    public List<FileEntry> Files { get; set; } = [];

    public List<PictureEntry> Pictures { get; set; } = [];

    public static Catalogue Read(string path) => Parse(File.ReadAllBytes(path));

    /// <summary>Throws an <see cref="InvalidDataException"/> for what is no catalogue, or one that reaches out of its folder.</summary>
    public static Catalogue Parse(ReadOnlySpan<byte> json)
    {
        try
        {
            var catalogue = JsonSerializer.Deserialize(json, CatalogueFormat.Default.Catalogue);
            if (catalogue is not null && catalogue.Bundles.TrueForAll(bundle => bundle.File == Path.GetFileName(bundle.File)))
                return catalogue;
        }
        catch (JsonException damage)
        {
            throw new InvalidDataException("The catalogue is damaged.", damage);
        }
        throw new InvalidDataException("The catalogue names no files of its folder.");
    }

    public void Write(string path)
    {
        using var file = File.Create(path);
        JsonSerializer.Serialize(file, this, CatalogueFormat.Default.Catalogue);
    }
}

/// <summary>A file of content that is shipped, or downloaded, as a whole; the source tells the builder whether anything changed.</summary>
public sealed record BundleEntry(string Name, string File, long Size, string Hash, string Source);

/// <summary>One file's bytes within its bundle: "sounds/effects/coin_arrive_1.ogg", or an atlas page.</summary>
public sealed record FileEntry(string Id, string Bundle, long Offset, int Length);

/// <summary>One picture: its page and place there in page pixels from the upper left corner, and its size in design pixels.</summary>
public sealed record PictureEntry(
    string Name, string Bundle, string Page, int X, int Y, int Width, int Height, float DesignWidth, float DesignHeight)
{
    public float PivotX { get; init; } = 0.5f;

    public float PivotY { get; init; } = 0.5f;

    /// <summary>Left, bottom, right and top margin of pictures that can be stretched.</summary>
    public float[]? Slices { get; init; }

    /// <summary>Whether none of its pixels is transparent.</summary>
    public bool IsSolid { get; init; }

    /// <summary>The same for what lies within its slice margins.</summary>
    public bool HasSolidMiddle { get; init; }

    /// <summary>Whether it has no edges within.</summary>
    public bool IsSoft { get; init; }

    /// <summary>The name under which a picture is listed once more, with more pixels.</summary>
    public static string LargeCopyOf(string name) => name + "@large";
}

/// <summary>Written by the compiler, because every start of the game reads the catalogue.</summary>
[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(Catalogue))]
internal sealed partial class CatalogueFormat : JsonSerializerContext;
