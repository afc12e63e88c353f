using System.Text.Json;

namespace ContentBuilder;

/// <summary>The designers' list "downloads.json": pictures and sounds that do not come with the program, by the beginning of their names.</summary>
internal static class DownloadList
{
    public const string FileName = "downloads.json";

    /// <summary>How the names of all that is downloaded begin.</summary>
    public static string[] BeginningsIn(List<ContentFile> files)
    {
        if (files.Find(file => file.Name == FileName) is not { } list)
            return [];
        using var json = JsonDocument.Parse(list.Bytes);
        return [.. json.RootElement.GetProperty("files").EnumerateArray().Select(static entry => entry.GetString()!)];
    }

    /// <summary>Removes what is listed, and the list itself, from the files that come with the program.</summary>
    public static List<ContentFile> TakeFrom(List<ContentFile> files)
    {
        if (files.Find(file => file.Name == FileName) is not { } list)
            return [];
        var taken = new List<ContentFile>();
        foreach (var beginning in BeginningsIn(files))
        {
            var found = files.FindAll(file => file.Name.StartsWith(beginning, StringComparison.Ordinal) && !file.Name.EndsWith(".json", StringComparison.Ordinal));
            if (found.Count == 0)
                throw new ContentException(list.Path, $"nothing is named \"{beginning}\"");
            taken.AddRange(found);
            files.RemoveAll(found.Contains);
        }
        files.Remove(list);
        return taken;
    }
}
