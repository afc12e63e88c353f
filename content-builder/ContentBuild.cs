/*
 * Builds content bundles step by step: the static Run takes a lock on the target, reads and checks
 * the source files, and then runs one build for the main files and one for the downloads, each
 * with its own folder and catalogue. A build groups files by top folder and compares fingerprints
 * with the old catalogue; unchanged bundles are taken over, others go through a BundleWriter.
 * Bundles are handled in parallel, and _new is the state they share, so it is changed under its
 * lock. The catalogue is written last, when all bundles it names exist.
 */
using System.Security.Cryptography;

namespace ContentBuilder;

/// <summary>Turns a content folder into bundles and a catalogue. A bundle whose sources are as they were is left as it is.</summary>
public sealed class ContentBuild
{
    private readonly string _target;
    private readonly List<ContentFile> _files;
    private readonly SliceTables _slices;
    private readonly Catalogue _old;
    private readonly Catalogue _new = new();

    private ContentBuild(string target, List<ContentFile> files, SliceTables slices)
    {
        _target = target;
        _files = files;
        _slices = slices;
        Directory.CreateDirectory(target);
        // CataloguePath is made from _target, which must be set before this. Without a catalogue
        // the old one is empty, so everything is built.
        _old = File.Exists(CataloguePath) ? Catalogue.Read(CataloguePath) : new Catalogue();
    }

    private string CataloguePath => Path.Combine(_target, Catalogue.FileName);

    /// <summary>Answers the names of the bundles that had to be built.</summary>
    public static IReadOnlyList<string> Run(string source, string target)
    {
        Directory.CreateDirectory(target);
        // Held until Run returns, so both builds are finished before another process gets its
        // turn.
        using var turn = WaitForTurn(Path.Combine(target, ".lock"));
        var files = ContentFiles.In(Path.GetFullPath(source));
        EventRuns.WriteOut(files);
        RecordCheck.Run(files);
        var slices = SliceTables.Read(files);
        ThemeCopies.AddTo(files, slices);
        var downloads = DownloadList.TakeFrom(files);
        return
        [
            .. new ContentBuild(target, files, slices).Run(""),
            .. new ContentBuild(Path.Combine(target, ContentDownloads.FolderName), downloads, slices).Run("-download"),
        ];
    }

    /// <summary>Makes a bundle of each folder; names that end differently tell apart what comes from one folder.</summary>
    private List<string> Run(string ending)
    {
        // A changed builder builds everything anew.
        var builder = typeof(ContentBuild).Module.ModuleVersionId.ToString();
        // With the ending "-download", "ui/logo.svg" goes into the bundle "ui-download".
        var bundles = _files.GroupBy(file => file.Name.Split('/')[0] + ending).ToList();
        var built = new List<string>();
        Parallel.ForEach(bundles, bundle =>
        {
            var fingerprint = ContentFiles.Fingerprint(bundle, builder);
            var kept = _old.Bundles.Find(old => old.Name == bundle.Key && old.Source == fingerprint);
            // A matching fingerprint is not enough: if the bundle file was deleted, it has to be
            // built again.
            if (kept is not null && File.Exists(Path.Combine(_target, kept.File)))
            {
                lock (_new)
                    TakeOver(kept);
                return;
            }
            var content = new BundleWriter(bundle.Key, _slices);
            content.Add(bundle);
            // Pictures are built before the lock is taken, so bundles wait for each other only
            // while they are written and entered.
            lock (_new)
            {
                content.Write(_target, fingerprint, _new);
                built.Add(bundle.Key);
            }
        });
        // The counts differ when a folder has gone: nothing is built, yet the catalogue must lose
        // its entry.
        if (built.Count > 0 || _new.Bundles.Count != _old.Bundles.Count || !File.Exists(CataloguePath))
            WriteCatalogue();
        return built;
    }

    private void TakeOver(BundleEntry kept)
    {
        _new.Bundles.Add(kept);
        _new.Files.AddRange(_old.Files.Where(file => file.Bundle == kept.Name));
        _new.Pictures.AddRange(_old.Pictures.Where(picture => picture.Bundle == kept.Name));
    }

    private void WriteCatalogue()
    {
        // The parallel loop adds bundles in changing order; sorting keeps the catalogue the same
        // for the same content.
        _new.Bundles.Sort((a, b) => string.CompareOrdinal(a.Name, b.Name));
        _new.Write(CataloguePath + ".new");
        // Written beside the old one and then moved over it, so that a reader does not meet a
        // half-written catalogue.
        File.Move(CataloguePath + ".new", CataloguePath, overwrite: true);

        // A game that runs now still reads the last bundles; those before them are read by nobody.
        var used = _new.Bundles.Concat(_old.Bundles).Select(bundle => bundle.File).ToHashSet();
        foreach (var path in Directory.EnumerateFiles(_target, "*.bundle"))
            if (!used.Contains(Path.GetFileName(path)))
                File.Delete(path);
    }

    /// <summary>Several projects may ask for the same content at once: the first builds it, the others find it done.</summary>
    private static FileStream WaitForTurn(string path)
    {
        for (var tries = 0; ; tries++)
        {
            try
            {
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (tries < 3000)
            {
                // 3000 waits of 100 ms make about five minutes; after that the IOException reaches
                // the caller.
                Thread.Sleep(100);
            }
        }
    }
}

/// <summary>Collects what belongs into one bundle and writes it as one file.</summary>
internal sealed class BundleWriter(string name, SliceTables slices)
{
    private readonly List<(string Id, byte[] Bytes)> _files = [];
    private readonly List<PictureEntry> _pictures = [];

    public void Add(IEnumerable<ContentFile> files)
    {
        _files.AddRange(files.Where(file => !file.IsPicture).Select(file => (file.Name, file.Bytes)));
        var folders = files.Where(file => file.IsPicture).GroupBy(file => file.Folder).ToList();
        Parallel.ForEach(folders, folder =>
        {
            var (pictures, pages) = PictureBuilder.Build(name, folder.Key, [.. folder], slices);
            lock (_files)
            {
                _pictures.AddRange(pictures);
                _files.AddRange(pages);
            }
        });
        // Folders finish in any order, but the hash in Write depends on the order of files, so it
        // is fixed here.
        _files.Sort((a, b) => string.CompareOrdinal(a.Id, b.Id));
    }

    public void Write(string folder, string source, Catalogue catalogue)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var (_, bytes) in _files)
            hash.AppendData(bytes);
        var key = Convert.ToHexStringLower(hash.GetHashAndReset());
        // The name carries the first 12 digits of the content's hash, so changed content gets a
        // new file and leaves the last bundle in place for a game that reads it.
        var file = $"{name}-{key[..12]}.bundle";
        long size = 0;
        using (var stream = File.Create(Path.Combine(folder, file)))
        {
            foreach (var (id, bytes) in _files)
            {
                // The size so far is the file's offset: files of 100 and 50 bytes start at 0 and
                // 100, and the bundle ends with size 150.
                catalogue.Files.Add(new FileEntry(id, name, size, bytes.Length));
                stream.Write(bytes);
                size += bytes.Length;
            }
        }
        catalogue.Pictures.AddRange(_pictures);
        catalogue.Bundles.Add(new BundleEntry(name, file, size, key, source));
    }
}
