using System.Text.Json;

namespace Engine;

/// <summary>What the content builder made: the bundles, what lies in them, and where each picture lies on its page.</summary>
public sealed class Catalogue
{
    public const string FileName = "catalogue.json";

    private static readonly JsonSerializerOptions Format = new() { PropertyNamingPolicy = JsonNamingPolicy.CamelCase };

    public List<BundleEntry> Bundles { get; set; } = [];

    public List<FileEntry> Files { get; set; } = [];

    public List<PictureEntry> Pictures { get; set; } = [];

    public static Catalogue Read(string path)
    {
        using var file = File.OpenRead(path);
        return JsonSerializer.Deserialize<Catalogue>(file, Format) ?? throw new InvalidDataException($"{path} is empty.");
    }

    public void Write(string path)
    {
        using var file = File.Create(path);
        JsonSerializer.Serialize(file, this, Format);
    }
}

/// <summary>A file of content that is shipped, or downloaded, as a whole; the source tells the builder whether anything changed.</summary>
public sealed record BundleEntry(string Name, string File, long Size, string Hash, string Source, bool IsRemote = false);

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
}
