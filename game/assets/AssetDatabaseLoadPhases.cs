namespace Vessick.Assets;

/// <summary>The base of the phases that drive the provider.</summary>
public abstract class ContentAssetDatabaseLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    protected readonly ContentAssetDatabaseProvider _provider = (ContentAssetDatabaseProvider)resolver.Resolve<IContentAssetDatabaseProvider>();
}

/// <summary>Tells the provider which databases of pictures there are, before any of them is asked for.</summary>
public class ContentAssetDatabaseProviderLoadPhase(
    IResolver resolver,
    Func<AssetReference<GlobalAssetDatabase>> globalDataRetrieveFunc,
    Func<AssetReference<ContentAssetDatabase>[]> contentDataRetrieveFunc,
    Func<AssetReference<ThemeIdDatabase>> themeIdDataRetrieveFunc) : ContentAssetDatabaseLoadPhase(resolver)
{
    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => LoadAsync(async () =>
    {
        _provider.SetData(globalDataRetrieveFunc(), contentDataRetrieveFunc(), themeIdDataRetrieveFunc());
        await _provider.Initialize(progress => onProgress?.Invoke(this, progress));
        onComplete?.Invoke(this);
    });
}

public class ContentAssetDatabaseProviderLoadGlobalLoadPhase(IResolver resolver) : ContentAssetDatabaseLoadPhase(resolver)
{
    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => LoadAsync(async () =>
    {
        onProgress?.Invoke(this, 0);
        await _provider.LoadGlobal();
        Complete(onProgress, onComplete);
    });
}

/// <summary>Loads the looks of the content that the player is in, which need not be the one that was asked for: an event may be over.</summary>
public class ContentAssetDatabaseProviderLoadContentLoadPhase(IResolver resolver) : ContentAssetDatabaseLoadPhase(resolver)
{
    private readonly IUserSavedData _userSavedData = resolver.Resolve<IUserSavedData>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => LoadAsync(async () =>
    {
        onProgress?.Invoke(this, 0);
        await _provider.LoadContent(_userSavedData.contentInstanceId);
        Complete(onProgress, onComplete);
    });
}

public class ContentAssetDatabaseProviderSwitchStageLoadPhase(IResolver resolver) : ContentAssetDatabaseLoadPhase(resolver)
{
    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => LoadAsync(async () =>
    {
        await _provider.SwitchStage();
        Complete(onProgress, onComplete);
    });
}
