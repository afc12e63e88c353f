namespace Marrowby.Systems;

/// <summary>Fills a canvas with child views: those that stand in it serve as prototypes and are used again.</summary>
public static class ChildViews
{
    /// <summary>
    /// Shows as many views of a kind as asked for: uses those that are there, copies one for each that is missing, and hides
    /// the rest. Without any view to copy there are none.
    /// </summary>
    public static T[] Show<T>(
        SceneObject canvas,
        int count,
        IResolver resolver,
        Action<float>? onProgress,
        Func<int, T[], SceneObject>? selectPrototype = null,
        Func<int, T[], SceneObject?>? selectParent = null)
        where T : Component
    {
        if (count < 1)
            PloventLog.Log($"Attempting to create <b>{count} {typeof(T).Name}s</b>.");
        var existing = canvas.FindAllBelow<T>(includeInactive: true).ToArray();
        if (existing.Length == 0)
        {
            PloventLog.LogWarning($"No Components of type <b>{typeof(T).Name}s</b> found in Canvas.");
            onProgress?.Invoke(1);
            return [];
        }

        var views = new T[Math.Max(0, count)];
        for (var i = 0; i < views.Length; i++)
        {
            if (i < existing.Length)
            {
                views[i] = existing[i];
            }
            else
            {
                var prototype = selectPrototype?.Invoke(i, existing) ?? existing[0].Object;
                var parent = selectParent is null ? existing[0].Object.Parent : selectParent(i, existing);
                views[i] = Copy<T>(prototype, parent, resolver);
                onProgress?.Invoke((float)i / count);
            }
            views[i].Object.Active = true;
        }
        for (var i = views.Length; i < existing.Length; i++)
            existing[i].Object.Active = false;
        return views;
    }

    private static T Copy<T>(SceneObject prototype, SceneObject? parent, IResolver resolver) where T : Component
    {
        var copy = Template.Instantiate(prototype, parent);
        copy.InjectRecursive(resolver);
        return copy.Get<T>()!;
    }
}
