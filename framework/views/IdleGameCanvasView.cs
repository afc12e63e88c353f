using System.Collections;

namespace Marrowby.Systems;

/// <summary>The base of canvas views: keeps its resolver and makes child views from the ones it already holds.</summary>
public abstract class IdleGameCanvasView : RegisteredHolmBehaviour, IInjectable
{
    protected IResolver? _resolver;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver ?? throw new Exception("Null resolver passed in.");
        OnInject(resolver);
    }

    /// <summary>Where a view would start and stop to count its injections; none does.</summary>
    public void AddInjectionCounter() { }

    public void RemoveInjectionCounter() { }

    /// <summary>Shows as many views of a kind as asked for; all of it happens in the routine's first step.</summary>
    protected virtual IEnumerator CreateViews<T>(int count, Action<float>? onProgress, Action<T[]>? onComplete) where T : Component
    {
        onComplete?.Invoke(ChildViews.Show<T>(Object, count, _resolver!, onProgress, SelectPrototype, SelectParent));
        yield break;
    }

    /// <summary>Where a subclass resolves its services.</summary>
    protected abstract void OnInject(IResolver resolver);

    /// <summary>The object to copy for the view at a position.</summary>
    protected virtual SceneObject SelectPrototype<T>(int index, T[] existingViews) where T : Component => existingViews[0].Object;

    protected virtual SceneObject? SelectParent<T>(int index, T[] existingViews) where T : Component => existingViews[0].Object.Parent;
}
