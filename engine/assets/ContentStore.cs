namespace Engine;

/// <summary>Reads assets' bytes out of the bundles of one content folder.</summary>
public sealed class ContentStore
{
    private readonly string _folder;
    private readonly Dictionary<string, FileEntry> _files;
    private readonly Dictionary<string, BundleEntry> _bundles;

    public ContentStore(string folder)
    {
        _folder = folder;
        Catalogue = Catalogue.Read(Path.Combine(folder, Catalogue.FileName));
        _files = Catalogue.Files.ToDictionary(file => file.Id, StringComparer.Ordinal);
        _bundles = Catalogue.Bundles.ToDictionary(bundle => bundle.Name, StringComparer.Ordinal);
    }

    public Catalogue Catalogue { get; }

    public bool Has(string id) => _files.ContainsKey(id);

    /// <summary>The asset's bytes, or none when the catalogue does not list it.</summary>
    public byte[]? Read(string id)
    {
        if (!_files.TryGetValue(id, out var entry))
            return null;
        using var file = File.OpenHandle(Path.Combine(_folder, _bundles[entry.Bundle].File));
        var bytes = new byte[entry.Length];
        for (var done = 0; done < bytes.Length;)
        {
            var read = RandomAccess.Read(file, bytes.AsSpan(done), entry.Offset + done);
            if (read == 0)
                throw new EndOfStreamException($"The bundle {entry.Bundle} ends within {id}.");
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
}
