using System.Collections;

namespace Marrowby.UI;

/// <summary>One layer of a screen that fills itself while the game loads.</summary>
public abstract class IdleGameCanvasGroup : IdleGameCanvasView, IAsyncLoadable
{
    protected IEntityResolver? _entityResolver;
    protected IActionService? _actionService;

    public virtual void Initialize(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) { }

    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) { }

    public virtual void CancelLoad() { }

    /// <summary>Switches the layer on and loads it; a root view waits for the routine.</summary>
    public virtual IEnumerator CreateCanvasGroup(Action<float>? onProgress)
    {
        yield break;
    }

    public virtual void Cleanup() { }

    protected override void OnInject(IResolver resolver) { }

    protected abstract IEnumerator InitializeEntities(Action<float>? onProgress);

    protected abstract IEnumerator InitializeView(Action<float>? onProgress);

    protected virtual void CleanupEntities() { }

    protected virtual void CleanupView() { }
}

/// <summary>A canvas group that belongs to the current stage.</summary>
public abstract class IdleGameStageCanvasGroup : IdleGameCanvasGroup
{
    protected IStage? _stage;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield break;
    }

    protected abstract IEnumerator PopulateStageCanvasGroup(Action<float>? onProgress);

    protected abstract void CleanupStageCanvasGroup();
}

/// <summary>The root view of the current stage.</summary>
public abstract class IdleGameStageView : IdleGameEntityView<IStage>
{
    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield break;
    }

    protected override void CleanupView() { }

    protected override void CleanupEntities() { }
}

/// <summary>Fills a view with a given number of child views and reuses those that are there.</summary>
public static class PresentationExtensions
{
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
    }
}
