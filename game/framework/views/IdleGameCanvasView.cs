using System.Collections;

namespace Marrowby.Systems;

/// <summary>The base of canvas views: keeps its resolver and makes child views from the ones it already holds.</summary>
public abstract class IdleGameCanvasView : RegisteredHolmBehaviour, IInjectable
{
    protected IResolver? _resolver;

    public virtual void Inject(IResolver resolver) { }

    protected virtual IEnumerator CreateViews<T>(int count, Action<float>? onProgress, Action<T[]>? onComplete) where T : Component
    {
        yield break;
    }

    protected abstract void OnInject(IResolver resolver);

    protected virtual SceneObject SelectPrototype<T>(int index, T[] existingViews) where T : Component => existingViews[0].Object;

    protected virtual SceneObject? SelectParent<T>(int index, T[] existingViews) where T : Component => existingViews[0].Object.Parent;
}
