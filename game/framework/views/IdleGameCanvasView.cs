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

    /// <summary>
    /// Shows as many views of a kind as asked for: uses those that are there, copies one for each that is missing, and hides
    /// the rest. All of it happens in the routine's first step.
    /// </summary>
    protected virtual IEnumerator CreateViews<T>(int count, Action<float>? onProgress, Action<T[]>? onComplete) where T : Component
    {
        if (count < 1)
            PloventLog.Log($"Attempting to create <b>{count} {typeof(T).Name}s</b>.");
        var existing = Object.FindAllBelow<T>(includeInactive: true).ToArray();
        if (existing.Length == 0)
        {
            PloventLog.LogWarning($"No Components of type <b>{typeof(T).Name}s</b> found in Canvas.");
            onProgress?.Invoke(1);
            onComplete?.Invoke([]);
            yield break;
        }

        var views = new T[count];
        for (var i = 0; i < count; i++)
        {
            var prototype = SelectPrototype(i, existing);
            var parent = SelectParent(i, existing);
            if (i < existing.Length)
            {
                views[i] = existing[i];
            }
            else
            {
                views[i] = Copy<T>(prototype, parent);
                onProgress?.Invoke((float)i / count);
            }
            views[i].Object.Active = true;
        }
        for (var i = count; i < existing.Length; i++)
            existing[i].Object.Active = false;
        onComplete?.Invoke(views);
    }

    /// <summary>Where a subclass resolves its services.</summary>
    protected abstract void OnInject(IResolver resolver);

    /// <summary>The object to copy for the view at a position.</summary>
    protected virtual SceneObject SelectPrototype<T>(int index, T[] existingViews) where T : Component => existingViews[0].Object;

    protected virtual SceneObject? SelectParent<T>(int index, T[] existingViews) where T : Component => existingViews[0].Object.Parent;

    private T Copy<T>(SceneObject prototype, SceneObject? parent) where T : Component
    {
        var copy = Template.Instantiate(prototype, parent);
        copy.Name = prototype.Name;
        copy.InjectRecursive(_resolver!);
        return copy.Get<T>()!;
    }
}
