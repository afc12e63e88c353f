using System.Collections;

namespace Marrowby.UI;

/// <summary>The base of every view bound to one entity; it loads its entities first, then its visuals.</summary>
public abstract class IdleGameEntityView<TEntity> : IdleGameCanvasView, IAsyncLoadable where TEntity : class, IEntity
{
    protected IEntityResolver? _entityResolver;
    protected IActionService? _actionService;
    protected IThemeLocalizationService? _themeLocalizationService;
    protected TEntity? _entity;

    public TEntity? Entity => _entity;

    /// <summary>Binds the view to the entity with this instance id and loads it.</summary>
    public virtual void Initialize(string instanceId, Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) => onComplete?.Invoke(this);

    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) { }

    public virtual void CancelLoad() { }

    /// <summary>Cancels a running load, undoes the view and lets go of the entity; the view can be bound again.</summary>
    public virtual void Cleanup() { }

    protected override void OnInject(IResolver resolver) { }

    protected virtual IEnumerator LoadSequence(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        yield break;
    }

    protected abstract IEnumerator InitializeEntities(Action<float>? onProgress);

    protected abstract IEnumerator InitializeView(Action<float>? onProgress);

    protected abstract void CleanupView();

    protected abstract void CleanupEntities();
}

/// <summary>Fills a canvas with one view per entity of a list.</summary>
public abstract class IdleGameEntityGroup<TEntity, TEntityView> : IdleGameCanvasView
    where TEntity : class, IEntity
    where TEntityView : IdleGameEntityView<TEntity>
{
    protected TEntityView[] _entityViews = [];

    public TEntityView[] entityViews => _entityViews;

    public virtual IEnumerator CreateEntityViews(TEntity[] entities, Action<float>? onProgress)
    {
        yield break;
    }

    public virtual void CleanupEntityViews() { }

    protected override void OnInject(IResolver resolver) { }
}

/// <summary>A small component that shows one value inside a larger view.</summary>
public abstract class IdleGameSubView<TData> : Component
{
    protected TData _data = default!;

    public virtual void Initialize(TData data, IResolver resolver) { }

    public virtual void Refresh() { }

    public virtual void Cleanup() { }

    protected abstract void ResolveDependencies(IResolver resolver);

    protected abstract void SetVisualState();
}

/// <summary>A canvas that makes its child views from the ones it already holds.</summary>
public abstract class CanvasView : Component, IInjectable
{
    protected IResolver? _resolver;

    public virtual void Inject(IResolver resolver) { }

    protected virtual IEnumerator CreateViews<T>(int count, Action<float>? onProgress, Action<T[]>? onComplete) where T : Component
    {
        yield break;
    }

    protected abstract void OnInject(IResolver resolver);
}

/// <summary>A canvas view bound to one entity.</summary>
public abstract class CanvasEntityView<TEntity> : CanvasView, IAsyncLoadable where TEntity : class, IEntity
{
    protected IEntityResolver? _entityResolver;
    protected IActionService? _actionService;
    protected TEntity? _entity;

    public virtual void Initialize(string instanceId, Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) { }

    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) { }

    public virtual void CancelLoad() { }

    public virtual void Cleanup() { }

    protected override void OnInject(IResolver resolver) { }

    protected abstract IEnumerator InitializeEntities(Action<float>? onProgress);

    protected abstract IEnumerator InitializeView(Action<float>? onProgress);

    protected abstract void CleanupView();

    protected abstract void CleanupEntities();
}
