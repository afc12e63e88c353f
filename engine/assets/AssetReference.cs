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

    public AssetReference(string? id = null) : base(id) { }

    string IStoredAsText<AssetReference<T>>.ToStoredText() => Id ?? "";

    static AssetReference<T> IStoredAsText<AssetReference<T>>.FromStoredText(string text) => new(text);

    /// <summary>The asset, when it is loaded.</summary>
    public T? Asset => _asset;

    public override object? CurrentAsset => _asset;

    /// <summary>Loads once, whoever asks; none when the load failed, which is reported once.</summary>
    public async Task<T?> Load()
    {
        if (State == AssetState.Loaded)
            return _asset;
        State = AssetState.Loading;
        _asset = await GameHost.Current.Part<AssetSystem>().Load<T>(Id ?? "");
        State = _asset is null ? AssetState.Failed : AssetState.Loaded;
        return _asset;
    }

    public override void Release()
    {
        if (State == AssetState.Loaded)
            GameHost.Current.Part<AssetSystem>().Release(Id!);
        _asset = null;
        State = AssetState.None;
    }
}
