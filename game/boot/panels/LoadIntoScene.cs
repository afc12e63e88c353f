using System.Collections;

namespace Vessick.Presentation;

/// <summary>Loads another scene while the loading panel shows how far it is.</summary>
public class LoadIntoScene : Component, IAsyncLoadable
{
    [Stored] public string sceneName = "";
    [Stored] public LoadingPanel? loadingPanel;
    [Stored] public bool collectGarbageBeforeLoad;
    [Stored] public bool loadSceneOnStart;

    /// <summary>The scene is one of the content's, which are known as "Scenes/" and their name.</summary>
    [Stored] public bool useAddressablesForLoad;

    public void LoadScene()
    {
        if (collectGarbageBeforeLoad)
            GC.Collect();
        Load((loadable, progress) => loadingPanel?.UpdateProgress(loadable, progress), null);
    }

    public void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => StartRoutine(LoadAndReport(onProgress, onComplete));

    public void CancelLoad() { }

    protected override void Started()
    {
        if (loadSceneOnStart)
            LoadScene();
    }

    private IEnumerator LoadAndReport(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        var load = GameHost.Current.Scenes.Load(useAddressablesForLoad ? "Scenes/" + sceneName : sceneName);
        while (!load.IsDone)
        {
            onProgress?.Invoke(this, load.Progress);
            yield return null;
        }
        onComplete?.Invoke(this);
    }
}
