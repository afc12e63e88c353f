namespace Headless;

/// <summary>Copies of a player's folder, from which a game can go on again and again.</summary>
public static class Folders
{
    /// <summary>Replaces what is there. Without a choice, everything is copied.</summary>
    public static void Copy(string from, string to, Func<string, bool>? isWanted = null)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            if (isWanted?.Invoke(file) == false)
                continue;
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
    }
}
