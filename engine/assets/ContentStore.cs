using System.Security.Cryptography;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>Reads assets' bytes out of the bundles of one folder. A bundle that is not there, or not all of it, has no files.</summary>
public sealed class ContentStore
{
    private readonly string _folder;
    private readonly Dictionary<string, (FileEntry File, string Path)> _files = new(StringComparer.Ordinal);

    private bool _hasWaitedInVain;

    public ContentStore(string folder) : this(folder, Catalogue.Read(Path.Combine(folder, Catalogue.FileName))) { }

    public ContentStore(string folder, Catalogue catalogue)
    {
        _folder = folder;
        Catalogue = catalogue;
        var complete = Catalogue.Bundles.FindAll(IsComplete).ToDictionary(bundle => bundle.Name, PathOf, StringComparer.Ordinal);
        Pictures = Catalogue.Pictures.FindAll(picture => complete.ContainsKey(picture.Bundle));
        foreach (var file in Catalogue.Files)
            if (complete.TryGetValue(file.Bundle, out var path))
                _files.Add(file.Id, (file, path));
    }

    public Catalogue Catalogue { get; }

    public IReadOnlyList<PictureEntry> Pictures { get; }

    public IEnumerable<string> Files => _files.Keys;

    public bool Has(string id) => _files.ContainsKey(id);

    /// <summary>The asset's bytes, or none when there is no such file.</summary>
    public byte[]? Read(string id)
    {
        if (!_files.TryGetValue(id, out var entry))
            return null;
        using var file = Open(entry.Path);
        var bytes = new byte[entry.File.Length];
        for (var done = 0; done < bytes.Length;)
        {
            var read = RandomAccess.Read(file, bytes.AsSpan(done), entry.File.Offset + done);
            if (read == 0)
                throw new EndOfStreamException($"The bundle {entry.File.Bundle} ends within {id}.");
            done += read;
        }
        return bytes;
    }

    /// <summary>The content beside the program, or where the build puts it; none when there is neither.</summary>
    public static string? FindFolder()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (File.Exists(Path.Combine(at.FullName, "content", Catalogue.FileName)))
                return Path.Combine(at.FullName, "content");
        return null;
    }

    /// <summary>Whether every byte of the bundle is the one that was built; takes a moment for a large one.</summary>
    internal bool IsWhole(BundleEntry bundle)
    {
        if (!IsComplete(bundle))
            return false;
        using var file = new FileStream(Open(PathOf(bundle)), FileAccess.Read);
        return Convert.ToHexStringLower(SHA256.HashData(file)) == bundle.Hash;
    }

    internal bool IsComplete(BundleEntry bundle) => new FileInfo(PathOf(bundle)) is { Exists: true } file && file.Length == bundle.Size;

    internal string PathOf(BundleEntry bundle) => Path.Combine(_folder, bundle.File);

    /// <summary>Another program may hold a bundle for a moment. One that it keeps is not waited for with each of its files.</summary>
    private SafeFileHandle Open(string path)
    {
        try
        {
            return _hasWaitedInVain ? OpenNow(path) : FileTroubles.Patiently(() => OpenNow(path));
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            _hasWaitedInVain = true;
            throw;
        }
    }

    /// <summary>Whoever replaces the bundle meanwhile need not wait: what is being read is read to its end.</summary>
    private static SafeFileHandle OpenNow(string path) => File.OpenHandle(path, share: FileShare.Read | FileShare.Delete);
}
