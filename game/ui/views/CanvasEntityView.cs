using System.Collections;

namespace Marrowby.UI;

/// <summary>A canvas that makes its child views from the ones it already holds.</summary>
public abstract class CanvasView : Component, IInjectable
{
    protected IResolver? _resolver;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver ?? throw new Exception("Null resolver passed in.");
        OnInject(resolver);
    }

    protected virtual IEnumerator CreateViews<T>(int count, Action<float>? onProgress, Action<T[]>? onComplete) where T : Component
    {
        onComplete?.Invoke(ChildViews.Show<T>(Object, count, _resolver!, onProgress));
        yield break;
    }

    protected abstract void OnInject(IResolver resolver);
}

/// <summary>A canvas view bound to one entity, without the theme's names.</summary>
public abstract class CanvasEntityView<TEntity> : CanvasView, IAsyncLoadable where TEntity : class, IEntity
{
    protected IEntityResolver? _entityResolver;
    protected IActionService? _actionService;
    protected TEntity? _entity;
    private Routine? _loadCoroutine;

    public virtual void Initialize(string instanceId, Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _entity = _entityResolver?.Resolve<TEntity>(instanceId);
        Load(onProgress, onComplete);
    }

    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) =>
        _loadCoroutine = TwoPartLoad.Start(this, LoadSequence(onProgress, onComplete), onComplete, _entity?.instanceId ?? "");

    public virtual void CancelLoad()
    {
        StopRoutine(_loadCoroutine);
        _loadCoroutine = null;
    }

    public virtual void Cleanup()
    {
        CancelLoad();
        CleanupView();
        CleanupEntities();
        _entity = null;
    }

    protected override void OnInject(IResolver resolver)
    {
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _actionService = resolver.Resolve<IActionService>();
    }

    protected virtual IEnumerator LoadSequence(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) =>
        TwoPartLoad.Run(this, InitializeEntities, InitializeView, onProgress, onComplete);

    protected abstract IEnumerator InitializeEntities(Action<float>? onProgress);

    protected abstract IEnumerator InitializeView(Action<float>? onProgress);

    protected abstract void CleanupView();

    protected abstract void CleanupEntities();
}
