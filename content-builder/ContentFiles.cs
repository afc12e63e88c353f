using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>One file that a designer edits; its name is its path in the content folder, with slashes.</summary>
public sealed partial class ContentFile
{
    private readonly Lazy<byte[]> _bytes;

    public ContentFile(string folder, string path)
    {
        Path = path;
        Name = System.IO.Path.GetRelativePath(folder, path).Replace('\\', '/');
        _bytes = new(() => IsDrawing ? WithParts(path) : WithoutMark(File.ReadAllBytes(path)));
    }

    /// <summary>Something that the build has made of a designer's file; its faults are told of that file.</summary>
    internal ContentFile(ContentFile source, string name, byte[] bytes)
    {
        Path = source.Path;
        Name = name;
        _bytes = new(bytes);
    }

    public string Path { get; }

    public string Name { get; }

    public string NameWithoutExtension => Name[..^System.IO.Path.GetExtension(Name).Length];

    /// <summary>The folder in which the file lies, below the content folder; empty at its top.</summary>
    public string Folder => Name.Contains('/') ? Name[..Name.LastIndexOf('/')] : "";

    public bool IsPicture => IsDrawing || Name.EndsWith(".png", StringComparison.Ordinal);

    /// <summary>Whether it is a list of records; tables of other kinds are objects.</summary>
    public bool IsRecords => Name.EndsWith(".json", StringComparison.Ordinal) && Bytes.AsSpan().TrimStart(" \t\r\n"u8).StartsWith("["u8);

    /// <summary>Drawings come with the others that they are made of.</summary>
    public byte[] Bytes => _bytes.Value;

    private bool IsDrawing => Name.EndsWith(".svg", StringComparison.Ordinal);

    /// <summary>Some editors begin a text with the mark of its encoding.</summary>
    private static byte[] WithoutMark(byte[] bytes) => bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? bytes[Encoding.UTF8.Preamble.Length..] : bytes;

    /// <summary>A drawing names its parts from its own folder: &lt;image href="back.svg"/&gt;, &lt;image href="../ui/icon-ad.svg"/&gt;.</summary>
    private static byte[] WithParts(string path)
    {
        var bytes = File.ReadAllBytes(path);
        if (bytes.AsSpan().IndexOf("<image"u8) < 0)
            return bytes;
        return Encoding.UTF8.GetBytes(PartReference().Replace(Encoding.UTF8.GetString(bytes), found =>
        {
            var part = System.IO.Path.Combine(System.IO.Path.GetDirectoryName(path)!, found.Groups[1].Value);
            if (!File.Exists(part))
                throw new ContentException(path, $"There is no picture \"{found.Groups[1].Value}\".");
            return $"href=\"data:image/svg+xml;base64,{Convert.ToBase64String(File.ReadAllBytes(part))}\"";
        }));
    }

    [GeneratedRegex("href=\"((?:\\.\\./)*[a-z0-9_/-]+\\.svg)\"")]
    private static partial Regex PartReference();
}

/// <summary>Everything in the content folder that the game may use at run time, in a fixed order.</summary>
public static class ContentFiles
{
    private static readonly string[] Shipped = [".svg", ".png", ".ogg", ".ttf", ".json", ".txt", ".csv"];

    public static List<ContentFile> In(string folder) => [.. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
        .Where(path => Shipped.Contains(Path.GetExtension(path)))
        .Select(path => new ContentFile(folder, path))
        .OrderBy(file => file.Name, StringComparer.Ordinal)];

    /// <summary>Tells whether any of the files changed, was renamed, came or went.</summary>
    public static string Fingerprint(IEnumerable<ContentFile> files, string salt)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(salt));
        foreach (var file in files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes($"\n{file.Name} {file.Bytes.Length}\n"));
            hash.AppendData(file.Bytes);
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
