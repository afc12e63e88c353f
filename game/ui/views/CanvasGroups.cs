using System.Collections;

namespace Marrowby.UI;

/// <summary>One layer of a screen that fills itself while the game loads.</summary>
public abstract class IdleGameCanvasGroup : IdleGameCanvasView, IAsyncLoadable
{
    protected IEntityResolver? _entityResolver;
    protected IActionService? _actionService;
    private Routine? _loadCoroutine;

    public virtual void Initialize(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => Load(onProgress, onComplete);

    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) =>
        _loadCoroutine = TwoPartLoad.Start(this, LoadSequence(onProgress, onComplete), onComplete);

    public virtual void CancelLoad()
    {
        StopRoutine(_loadCoroutine);
        _loadCoroutine = null;
    }

    /// <summary>Switches the layer on and loads it; a root view waits for the routine.</summary>
    public virtual IEnumerator CreateCanvasGroup(Action<float>? onProgress)
    {
        Object.Active = true;
        var isLoaded = false;
        Initialize(null, _ => isLoaded = true);
        while (!isLoaded)
            yield return Wait.Frame;
        onProgress?.Invoke(1);
    }

    public virtual void Cleanup()
    {
        CancelLoad();
        CleanupEntities();
        CleanupView();
    }

    protected override void OnInject(IResolver resolver)
    {
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _actionService = resolver.Resolve<IActionService>();
    }

    protected override void Deinitialise()
    {
        _entityResolver = null;
        _actionService = null;
        base.Deinitialise();
    }

    protected virtual IEnumerator LoadSequence(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) =>
        TwoPartLoad.Run(this, InitializeEntities, InitializeView, onProgress, onComplete);

    protected abstract IEnumerator InitializeEntities(Action<float>? onProgress);

    protected abstract IEnumerator InitializeView(Action<float>? onProgress);

    protected virtual void CleanupEntities() { }

    protected virtual void CleanupView() { }
}

/// <summary>A canvas group that belongs to the current stage.</summary>
public abstract class IdleGameStageCanvasGroup : IdleGameCanvasGroup
{
    /// <summary>The stage that was initialized last.</summary>
    protected IStage? _stage;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        _actionService?.Subscribe<StageInitializedAction>(OnStageInitialized, 500);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<StageInitializedAction>(OnStageInitialized);
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress) => PopulateStageCanvasGroup(onProgress);

    protected override void CleanupView() => CleanupStageCanvasGroup();

    protected abstract IEnumerator PopulateStageCanvasGroup(Action<float>? onProgress);

    protected abstract void CleanupStageCanvasGroup();

    private void OnStageInitialized(StageInitializedAction action) => _stage = action.stage;
}

/// <summary>The root view of the current stage; a subclass builds its canvas groups in the second half of the load.</summary>
public abstract class IdleGameStageView : IdleGameEntityView<IStage>
{
    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override void CleanupView() { }

    protected override void CleanupEntities() { }
}

/// <summary>Fills a view with a given number of child views and reuses those that are there.</summary>
public static class PresentationExtensions
{
    /// <summary>Unlike the canvas views' own way, every view is injected anew, and the template need not stand in the canvas.</summary>
    public static void CreateViewsFromPrefabInstance<T>(
        this IdleGameCanvasView canvasView,
        int count,
        SceneObject template,
        SceneObject parent,
        IResolver resolver,
        Action<float>? onProgress,
        Action<T[]>? onComplete)
        where T : Component
    {
        var existing = new List<T>();
        foreach (var child in canvasView.Object.Children)
            child.FindAllBelow(existing, includeInactive: true);
        var views = new T[Math.Max(0, count)];
        for (var i = 0; i < views.Length; i++)
        {
            views[i] = i < existing.Count ? existing[i] : Template.Instantiate(template, parent).Get<T>()!;
            views[i].Object.Name = template.Name;
            onProgress?.Invoke((float)i / views.Length);
            views[i].Object.InjectRecursive(resolver);
            views[i].Object.Active = true;
        }
        for (var i = views.Length; i < existing.Count; i++)
            existing[i].Object.Active = false;
        onComplete?.Invoke(views);
    }
}
