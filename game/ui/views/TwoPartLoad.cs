using System.Collections;

namespace Marrowby.UI;

/// <summary>How views load: first what they show, then how it looks, each half over as many frames as it needs.</summary>
internal static class TwoPartLoad
{
    /// <summary>Starts the load. A view that is switched off cannot load; it says so and completes, so that nobody waits for it for ever.</summary>
    public static Routine? Start<TView>(TView view, IEnumerator sequence, Action<IAsyncLoadable>? onComplete, string? entityId = null)
        where TView : Component, IAsyncLoadable
    {
        if (view.Object.ActiveInHierarchy)
            return view.StartRoutine(sequence);
        var entity = entityId is null ? "" : " for entity id " + entityId;
        PloventLog.LogError($"Unable to StartCoroutine as gameObject {view.Object.Name} is not active in hierarchy{entity} class {view.GetType().Name}");
        onComplete?.Invoke(view);
        return null;
    }

    public static IEnumerator Run(
        IAsyncLoadable view,
        Func<Action<float>?, IEnumerator> initializeEntities,
        Func<Action<float>?, IEnumerator> initializeView,
        Action<IAsyncLoadable, float>? onProgress,
        Action<IAsyncLoadable>? onComplete)
    {
        yield return initializeEntities(progress => onProgress?.Invoke(view, progress * 0.5f));
        yield return initializeView(progress => onProgress?.Invoke(view, 0.5f + progress * 0.5f));
        onComplete?.Invoke(view);
    }
}
