using System.Text.Json;

namespace ContentBuilder;

/// <summary>The margins of stretchable pictures, from the file "slices.json" beside them.</summary>
internal sealed class SliceTables
{
    private readonly Dictionary<string, float[]> _margins = new(StringComparer.Ordinal);

    /// <summary>Left, bottom, right and top margin of a picture, or none.</summary>
    public float[]? Find(string picture) => _margins.GetValueOrDefault(picture);

    /// <summary>A copy stretches as its original does.</summary>
    public void Share(string picture, string copy)
    {
        if (Find(picture) is { } margins)
            _margins[copy] = margins;
    }

    public static SliceTables Read(IEnumerable<ContentFile> files)
    {
        var tables = new SliceTables();
        foreach (var file in files.Where(file => Path.GetFileName(file.Name) == "slices.json"))
        {
            using var json = JsonDocument.Parse(file.Bytes);
            foreach (var picture in json.RootElement.GetProperty("slices").EnumerateObject())
                tables._margins[$"{file.Folder}/{picture.Name}"] =
                    [.. new[] { "left", "bottom", "right", "top" }.Select(side => picture.Value.GetProperty(side).GetSingle())];
        }
        return tables;
    }
}
