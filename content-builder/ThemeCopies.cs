using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Marrowby.UI;

namespace ContentBuilder;

/// <summary>The designers' list "themed.json": drawings that are made once more for each other tower, with the colours of some groups swapped.</summary>
internal static partial class ThemeCopies
{
    private const string FileName = "themed.json";

    /// <summary>Puts the copies in the list's place.</summary>
    public static void AddTo(List<ContentFile> files, SliceTables slices)
    {
        if (files.Find(file => file.Name == FileName) is not { } list)
            return;
        files.Remove(list);
        using var json = JsonDocument.Parse(list.Bytes);
        using var colours = JsonDocument.Parse(Find(json.RootElement.GetProperty("colours").GetString()!).Bytes);
        var home = ColoursOf(json.RootElement.GetProperty("home").GetString()!);
        foreach (var theme in json.RootElement.GetProperty("themes").EnumerateObject())
        {
            foreach (var picture in theme.Value.GetProperty("instead").EnumerateObject())
            {
                var source = Find(picture.Value.GetString() + ".svg");
                files.Add(new ContentFile(source, ThemePictures.CopyOf(picture.Name, theme.Name) + ".svg", source.Bytes));
            }

            var other = ColoursOf(theme.Value.GetProperty("colours").GetString()!);
            foreach (var picture in json.RootElement.GetProperty("pictures").EnumerateObject())
            {
                // One colour can be in two groups: the one that the picture names first has it.
                var swaps = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
                foreach (var group in picture.Value.EnumerateArray())
                    foreach (var (id, colour) in home.Where(shade => shade.Key.StartsWith(group.GetString()!, StringComparison.Ordinal)))
                        swaps.TryAdd(colour, other.GetValueOrDefault(id, colour));

                var source = Find(picture.Name + ".svg");
                var drawing = HexColour().Replace(Encoding.UTF8.GetString(source.Bytes), found => swaps.GetValueOrDefault(found.Value, found.Value));
                var name = ThemePictures.CopyOf(picture.Name, theme.Name);
                files.Add(new ContentFile(source, name + ".svg", Encoding.UTF8.GetBytes(drawing)));
                slices.Share(picture.Name, name);
            }
        }

        ContentFile Find(string name) => files.Find(file => file.Name == name) ?? throw new ContentException(list.Path, $"there is no \"{name}\"");

        Dictionary<string, string> ColoursOf(string record) => colours.RootElement.EnumerateArray()
            .Where(data => data.GetProperty("$name").GetString() == record)
            .SelectMany(data => data.GetProperty("themeRecolourGroups").EnumerateArray())
            .ToDictionary(group => group.GetProperty("groupId").GetString()!, group => group.GetProperty("groupColour").GetString()!)
            is { Count: > 0 } found ? found : throw new ContentException(list.Path, $"there are no colours \"{record}\"");
    }

    [GeneratedRegex("#[0-9a-fA-F]{6}\\b")]
    private static partial Regex HexColour();
}
