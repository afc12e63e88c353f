namespace Engine;

public enum AssetState { None, Loading, Loaded, Failed }

/// <summary>An asset reference of any kind, as data holds it: "picture:rooms/lamp_works/back", "template:panels/message".</summary>
public abstract class AssetReference
{
    protected AssetReference(string? id) => Id = id;

    /// <summary>The kind and name of the asset; none when the reference is empty.</summary>
    public string? Id { get; }

    public bool HasId => !string.IsNullOrEmpty(Id);

    public AssetState State { get; protected set; }

    public abstract object? CurrentAsset { get; }

    public abstract void Release();
}

/// <summary>A typed reference to an asset that is loaded when asked for; every load is counted and must be released.</summary>
public sealed class AssetReference<T> : AssetReference, IStoredAsText<AssetReference<T>> where T : class
{
    private T? _asset;
    private Task<T?>? _load;
    private int _releases;

    public AssetReference(string? id = null) : base(id) { }

    string IStoredAsText<AssetReference<T>>.ToStoredText() => Id ?? "";

    static AssetReference<T> IStoredAsText<AssetReference<T>>.FromStoredText(string text) => new(text);

    /// <summary>The asset, when it is loaded.</summary>
    public T? Asset => _asset;

    public override object? CurrentAsset => _asset;

    /// <summary>Loads once, whoever asks and however often; none when the load failed, which is reported once.</summary>
    public Task<T?> Load() => State is AssetState.Loading or AssetState.Loaded ? _load! : _load = LoadNow();

    private async Task<T?> LoadNow()
    {
        State = AssetState.Loading;
        var releases = _releases;
        var assets = GameHost.Current.Part<AssetSystem>();
        var asset = await assets.Load<T>(Id ?? "");
        if (releases != _releases)
        {
            // Released on the way: nobody would give it back any more.
            if (asset is not null)
                assets.Release(Id!);
            return null;
        }
        _asset = asset;
        State = asset is null ? AssetState.Failed : AssetState.Loaded;
        return asset;
    }

    public override void Release()
    {
        if (State == AssetState.Loaded)
            GameHost.Current.Part<AssetSystem>().Release(Id!);
        _releases++;
        _asset = null;
        State = AssetState.None;
    }
}
