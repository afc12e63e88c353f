using System.Collections;

namespace Marrowby.UI;

/// <summary>
/// The base of every view bound to one entity; it loads its entities first, then its visuals. Activate it before you initialize it.
/// </summary>
public abstract class IdleGameEntityView<TEntity> : IdleGameCanvasView, IAsyncLoadable where TEntity : class, IEntity
{
    protected IEntityResolver? _entityResolver;
    protected IActionService? _actionService;
    protected IThemeLocalizationService? _themeLocalizationService;
    protected TEntity? _entity;
    private Routine? _loadCoroutine;

    public TEntity? Entity => _entity;

    /// <summary>Binds the view to the entity with this instance id and loads it. A view that shows another one is cleaned up first.</summary>
    public virtual void Initialize(string instanceId, Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _entity = _entityResolver?.Resolve<TEntity>(instanceId);
        Load(onProgress, onComplete);
    }

    public virtual void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) =>
        _loadCoroutine = TwoPartLoad.Start(this, LoadSequence(onProgress, onComplete), onComplete, _entity?.instanceId ?? "");

    /// <summary>Stops the load where it is: it never completes, and the clean-up must cope with what is half done.</summary>
    public virtual void CancelLoad()
    {
        StopRoutine(_loadCoroutine);
        _loadCoroutine = null;
    }

    /// <summary>Cancels a running load, undoes the view and lets go of the entity; the view can be bound again.</summary>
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
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
    }

    protected override void Deinitialise()
    {
        _themeLocalizationService = null;
        _entityResolver = null;
        _actionService = null;
        base.Deinitialise();
    }

    protected virtual IEnumerator LoadSequence(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete) =>
        TwoPartLoad.Run(this, InitializeEntities, InitializeView, onProgress, onComplete);

    /// <summary>Gathers what the view shows: entities, services, subscriptions.</summary>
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

    /// <summary>In the order of the entities that they show.</summary>
    public TEntityView[] entityViews => _entityViews;

    /// <summary>Makes the views and loads them side by side. A group without entities hides itself.</summary>
    public virtual IEnumerator CreateEntityViews(TEntity[] entities, Action<float>? onProgress)
    {
        _entityViews = [];
        yield return CreateViews<TEntityView>(entities.Length, progress => onProgress?.Invoke(progress * 0.5f), views => _entityViews = views);

        var views = _entityViews;
        Object.Active = views.Length > 0;
        if (views.Length == 0)
            Log.Warning($"{Object.Name}'s {GetType()} has a view length of 0 and will be hidden from view.");
        var loaded = 0;
        // All first: a view may still show what another is about to, and hold the ids of its buttons.
        foreach (var view in views)
            view.Cleanup();
        for (var i = 0; i < views.Length; i++)
        {
            views[i].Initialize(entities[i].instanceId, null, _ =>
            {
                loaded++;
                onProgress?.Invoke((float)loaded / views.Length * 0.5f + 0.5f);
            });
        }
        while (loaded < views.Length)
            yield return Wait.Frame;
        onProgress?.Invoke(1);
    }

    public virtual void CleanupEntityViews()
    {
        foreach (var view in _entityViews)
            view.Cleanup();
    }

    protected override void OnInject(IResolver resolver) { }
}

/// <summary>A small component that shows one value inside a larger view.</summary>
public abstract class IdleGameSubView<TData> : Component
{
    protected TData _data = default!;

    public virtual void Initialize(TData data, IResolver resolver)
    {
        _data = data;
        ResolveDependencies(resolver);
        SetVisualState();
    }

    public virtual void Refresh() => SetVisualState();

    public virtual void Cleanup() => _data = default!;

    protected abstract void ResolveDependencies(IResolver resolver);

    protected abstract void SetVisualState();
}
