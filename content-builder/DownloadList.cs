using System.Text.Json;

namespace ContentBuilder;

/// <summary>The designers' list "downloads.json": pictures and sounds that do not come with the program, by the beginning of their names.</summary>
internal static class DownloadList
{
    public const string FileName = "downloads.json";

    /// <summary>Removes what is listed, and the list itself, from the files that come with the program.</summary>
    public static List<ContentFile> TakeFrom(List<ContentFile> files)
    {
        if (files.Find(file => file.Name == FileName) is not { } list)
            return [];
        files.Remove(list);
        using var json = JsonDocument.Parse(list.Bytes);
        var taken = new List<ContentFile>();
        foreach (var entry in json.RootElement.GetProperty("files").EnumerateArray())
        {
            var beginning = entry.GetString()!;
            var found = files.FindAll(file => file.Name.StartsWith(beginning, StringComparison.Ordinal) && !file.Name.EndsWith(".json", StringComparison.Ordinal));
            if (found.Count == 0)
                throw new ContentException(list.Path, $"nothing is named \"{beginning}\"");
            taken.AddRange(found);
            files.RemoveAll(found.Contains);
        }
        return taken;
    }
}
