namespace Engine;

/// <summary>Writes files so that whoever ends the program at any moment finds either the former content or the new one.</summary>
public static class AtomicFile
{
    /// <summary>Where a file's new content stands until it is complete.</summary>
    public const string NewPostfix = ".new";

    /// <summary>
    /// Writes beside the file and then moves the result over it. The folder is created when it is missing. Only a file that
    /// was written through to the disk survives a power cut for certain; that takes some milliseconds.
    /// </summary>
    public static void Write(string path, ReadOnlySpan<byte> content, bool throughToDisk = false)
    {
        Prepare(path, content, throughToDisk);
        Commit(path);
    }

    /// <summary>The first half of a write: the file itself stays as it is, and so does whatever a link in its way leads to.</summary>
    public static void Prepare(string path, ReadOnlySpan<byte> content, bool throughToDisk = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Delete(path + NewPostfix);
        using var file = File.OpenHandle(path + NewPostfix, FileMode.CreateNew, FileAccess.Write, FileShare.None, preallocationSize: content.Length);
        RandomAccess.Write(file, content, 0);
        if (throughToDisk)
            RandomAccess.FlushToDisk(file);
    }

    public static void Commit(string path) => File.Move(path + NewPostfix, path, overwrite: true);

    /// <summary>For a file that is written where it stands: through a link that would happen outside the player's folder.</summary>
    public static void RemoveLink(string path)
    {
        if (new FileInfo(path).LinkTarget is not null)
            File.Delete(path);
    }
}
