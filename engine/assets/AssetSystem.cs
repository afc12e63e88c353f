using System.Collections;
using System.Numerics;

namespace Engine;

/// <summary>Finds, loads, counts and releases everything that content is made of.</summary>
public sealed class AssetSystem
{
    /// <summary>For how many seconds pixels stay, at least, after they were last shown.</summary>
    private const double UnseenSeconds = 5;

    /// <summary>Texts, records and fonts lie in bundles below this size. Without one of them nothing can be said on the screen.</summary>
    private const long VitalBundleSize = 500_000;

    private const double RestSeconds = 3;

    /// <summary>Garbage that has outlived a small collection would gather to twice as much before the runtime looks at it again.</summary>
    private const long MostGarbageBytes = 10_000_000;

    private readonly Dictionary<string, Func<string, object?>> _loaders = new(StringComparer.Ordinal);
    private readonly Dictionary<string, List<object>> _records = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Holding> _held = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Sprite> _pictures = new(StringComparer.Ordinal);
    private readonly Dictionary<string, AtlasPage> _pages = new(StringComparer.Ordinal);
    private readonly List<AudioClip> _clips = [];
    private readonly string? _folder;
    private readonly Dictionary<string, PictureEntry> _listed = new(StringComparer.Ordinal);
    private ContentStore? _store;
    private double _watchedSince;
    private long _collectedTo;

    /// <summary>Uses the content that was built for this program.</summary>
    public AssetSystem() : this(ContentStore.FindFolder() ?? Path.Combine(AppContext.BaseDirectory, "content")) { }

    /// <summary>Uses the content of a folder; without one every picture is a placeholder.</summary>
    public AssetSystem(string? folder)
    {
        _folder = folder;
        Downloads = new ContentDownloads(GameHost.Current, new FolderSource(Path.Combine(folder ?? "", ContentDownloads.FolderName)));
        Downloads.Changed += ListPictures;
        GameHost.Current.During(FrameStage.EndOfFrame, ReleaseLongUnseen);
        Open();
        Register("picture", Picture);
        Register("template", name => Template.Named(name));
        Data = new DataLibrary(Find);
        Register("data", Record);
        Register("rig", Once(name => Read($"characters/rigs/{name}.rig.json") is { } json ? SkeletonRig.Read(json) : null));
        Register("figure", Once(name => SkeletonData.Load(this, name)));
        Register("sound", Once(name => Has($"sounds/{name}.ogg") ? NewClip(name) : null));
    }

    /// <summary>Pixels that nobody sees were forgotten.</summary>
    internal event Action? Released;

    /// <summary>Whether the content was found and can be read.</summary>
    public bool IsOpen => _store is not null;

    /// <summary>Reads the catalogue, when that has not worked yet; a failure is logged and leaves the placeholders.</summary>
    public bool Open()
    {
        if (_store is not null || _folder is null)
            return IsOpen;
        try
        {
            var store = new ContentStore(_folder);
            if (store.Catalogue.Bundles.Find(bundle => !(bundle.Size < VitalBundleSize ? store.IsWhole(bundle) : store.IsComplete(bundle))) is { } lost)
                throw new InvalidDataException($"The bundle {lost.File} is missing or damaged.");
            _store = store;
            ListPictures();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
        return IsOpen;
    }

    /// <summary>Compares every byte of the program's content with what was built. That takes a while: for when something has failed.</summary>
    public bool IsWhole() => _store is { } store && store.Catalogue.Bundles.AsParallel().All(store.IsWhole);

    /// <summary>Content that does not come with the program.</summary>
    public ContentDownloads Downloads { get; }

    /// <summary>The designers' records that were read so far.</summary>
    public DataLibrary Data { get; }

    /// <summary>The records of a content folder ("main") and of those below it, in the order of the files' names; read once.</summary>
    public IReadOnlyList<object> Records(string folder)
    {
        if (_records.TryGetValue(folder, out var known))
            return known;
        return _records[folder] = Data.Read([.. FilesIn(folder + "/")
            .Where(file => file.EndsWith(".json", StringComparison.Ordinal))
            .Select(file => new RecordFile(file, Read(file)))]);
    }

    /// <summary>Says how assets of a kind are made from their name; none when there is no such asset.</summary>
    public void Register(string kind, Func<string, object?> load) => _loaders[kind] = load;

    /// <summary>A picture by name ("ui/logo"), at once: its pixels follow when it is drawn. A missing one gives a placeholder.</summary>
    public Sprite Picture(string name)
    {
        if (_pictures.TryGetValue(name, out var known))
            return known;
        if (!_listed.TryGetValue(name, out var entry))
        {
            Log.Warning($"There is no picture \"{name}\".");
            return _pictures[name] = new Sprite(name, new Vector2(100, 100));
        }
        if (!_pages.TryGetValue(entry.Page, out var page))
            _pages[entry.Page] = page = new AtlasPage(entry.Page, Read) { Area = AreaOf(entry.Page) };
        var large = _listed.ContainsKey(PictureEntry.LargeCopyOf(name)) ? Picture(PictureEntry.LargeCopyOf(name)) : null;
        return _pictures[name] = Sprite.Listed(entry, page, large);
    }

    /// <summary>Draws one more frame and then forgets the pixels that it did not show; they are made again when they are needed.</summary>
    public IEnumerator ReleaseUnseenPages()
    {
        var renderer = GameHost.Current.Part<Renderer>();
        if (renderer.Target is null)
            yield break;
        foreach (var page in _pages.Values)
            page.WatchUse();
        renderer.SkipsPictures = false;
        yield return Wait.EndOfFrame;
        foreach (var page in _pages.Values)
            page.ReleaseUnseen();
    }

    /// <summary>The same with all letters. Each step has a frame of its own, so that none takes long.</summary>
    public IEnumerator ReleaseUnseen()
    {
        yield return ReleaseUnseenPages();
        yield return Wait.Frame;
        GameHost.Current.Part<Renderer>().Forget();
        yield return Wait.Frame;
        Released?.Invoke();
    }

    /// <summary>The same, and then gives back forgotten files and the sounds not heard since the last time. That takes a frame or two: for when nothing moves.</summary>
    public IEnumerator ReleaseUnused()
    {
        yield return ReleaseUnseen();
        yield return Wait.Frame;
        foreach (var clip in _clips)
            clip.ReleaseUnheard();
        // Many games without a screen may share one program, and all of them would have to stand still.
        if (GameHost.Current.Part<Renderer>().Target is null)
            yield break;
        yield return Wait.Frame;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
        _collectedTo = GC.GetTotalMemory(forceFullCollection: false);
    }

    /// <summary>The same, once the player's hand has rested for a while: then nobody feels the frame that it costs.</summary>
    public IEnumerator ReleaseUnusedAtRest()
    {
        var (since, mouse) = (GameTime.RealSeconds, Input.MousePosition);
        while (GameTime.RealSeconds - since < RestSeconds)
        {
            yield return Wait.Frame;
            if (Input.MousePosition != mouse || Input.IsMouseHeld() || Input.Wheel != default || Input.Touches.Count > 0)
                (since, mouse) = (GameTime.RealSeconds, Input.MousePosition);
        }
        yield return ReleaseUnused();
    }

    /// <summary>The bytes of a content file by kind and name ("sound:effects/coin", "font:Nunito-Bold"), or none.</summary>
    public byte[]? Read(string id) => _store?.Read(id) ?? Downloads.Store?.Read(id);

    /// <summary>The ids of all content files that begin so, in the order of their names.</summary>
    public IEnumerable<string> FilesIn(string folder) =>
        (_store?.Files ?? []).Where(id => id.StartsWith(folder, StringComparison.Ordinal)).Order(StringComparer.Ordinal);

    /// <summary>The names of all pictures that begin so, in their order.</summary>
    public IEnumerable<string> PicturesIn(string folder) => _listed.Keys
        .Where(name => name.StartsWith(folder, StringComparison.Ordinal) && !name.EndsWith(PictureEntry.LargeCopyOf(""), StringComparison.Ordinal))
        .Order(StringComparer.Ordinal);

    /// <summary>Whether the catalogue lists the picture.</summary>
    public bool HasPicture(string name) => _listed.ContainsKey(name);

    /// <summary>An asset by kind and name at once, or none.</summary>
    public object? Find(string id)
    {
        var colon = id.IndexOf(':');
        return colon > 0 && _loaders.TryGetValue(id[..colon], out var load) ? load(id[(colon + 1)..]) : null;
    }

    /// <summary>Loads an asset by kind and name, on a later frame; answers none when that fails, and the log says why. Every load is released once.</summary>
    public async Task<T?> Load<T>(string id) where T : class
    {
        if (!_held.TryGetValue(id, out var holding))
        {
            _held[id] = holding = new Holding();
            holding.Asset = LoadNow(id);
        }
        holding.Users++;
        var asset = await holding.Asset;
        if (asset is T wanted)
            return wanted;
        if (asset is not null)
            Log.Error($"\"{id}\" is a {asset.GetType().Name}, not a {typeof(T).Name}.");
        Release(id);
        return null;
    }

    public void Release(string id)
    {
        if (_held.TryGetValue(id, out var holding) && --holding.Users <= 0)
            _held.Remove(id);
    }

    private AudioClip NewClip(string name)
    {
        _clips.Add(AudioClip.FromVorbis(name, () => Read($"sounds/{name}.ogg")!));
        return _clips[^1];
    }

    private void ReleaseLongUnseen()
    {
        if (GameTime.RealSeconds - _watchedSince < UnseenSeconds)
            return;
        _watchedSince = GameTime.RealSeconds;
        foreach (var page in _pages.Values)
        {
            page.ReleaseUnseen();
            page.WatchUse();
        }
        Released?.Invoke();
        // Only a window has anybody listening, and the program's memory to itself.
        if (Released is null || _collectedTo == 0 || GC.GetTotalMemory(forceFullCollection: false) < _collectedTo + MostGarbageBytes)
            return;
        _collectedTo = 0;
        Routine.StartKept(ReleaseUnusedAtRest());
    }

    private int AreaOf(string page) => _listed.Values.Where(picture => picture.Page == page).Sum(picture => picture.Width * picture.Height);

    private bool Has(string file) => _store?.Has(file) == true || Downloads.Store?.Has(file) == true;

    /// <summary>Takes in what there is now; what was missing until then is looked for again.</summary>
    private void ListPictures()
    {
        _listed.Clear();
        foreach (var store in new[] { _store, Downloads.Store })
            foreach (var picture in store?.Pictures ?? [])
                _listed.TryAdd(picture.Name, picture);
        foreach (var (name, sprite) in _pictures)
            if (sprite.Page is null)
                _pictures.Remove(name);
    }

    /// <summary>One object for each name, whoever asks.</summary>
    private static Func<string, object?> Once(Func<string, object?> load)
    {
        var made = new Dictionary<string, object>(StringComparer.Ordinal);
        return name =>
        {
            if (!made.TryGetValue(name, out var asset) && (asset = load(name)) is not null)
                made[name] = asset;
            return asset;
        };
    }

    /// <summary>A record that was read, or one of a folder whose records are read for it: "main/MainGame".</summary>
    private object? Record(string name)
    {
        var found = Data.Find<object>(name);
        var slash = name.LastIndexOf('/');
        if (found is not null || slash < 0)
            return found;
        Records(name[..slash]);
        return Data.Find<object>(name[(slash + 1)..]);
    }

    private async Task<object?> LoadNow(string id)
    {
        await Task.Yield();
        try
        {
            if (Find(id) is { } asset)
                return asset;
            Log.Error($"There is no asset \"{id}\".");
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
        return null;
    }

    private sealed class Holding
    {
        public Task<object?> Asset = null!;
        public int Users;
    }
}

/// <summary>The short way to the running game's assets.</summary>
public static class Assets
{
    public static AssetSystem System => GameHost.Current.Part<AssetSystem>();

    /// <summary>A picture by name: "ui/panel-main".</summary>
    public static Sprite Picture(string name) => System.Picture(name);

    /// <summary>The bytes of a content file by kind and name ("sound:effects/coin", "font:Nunito-Bold"), or none.</summary>
    public static byte[]? Read(string id) => System.Read(id);
}
