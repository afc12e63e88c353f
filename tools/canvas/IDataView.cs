namespace Plovent.Tools;

/// <summary>Shows one record of a list.</summary>
public interface IDataView<in T>
{
    void Set(T data, int index);

    void Clear();
}

public static class IDataViewExtensions
{
    /// <summary>Shows the records in the views below a container: more are copied from the first, those to spare are cleared.</summary>
    public static T[] PopulateViewList<T, U>(this Component container, U[] data, int maxItems = -1) where T : Component, IDataView<U>
    {
        var views = container.Object.FindAllBelow<T>(includeInactive: true);
        if (views.Count == 0)
            throw new NullReferenceException($"Failed to Populate View List: No IDataView<{typeof(U).Name}> Found of type {typeof(T).Name}");
        var count = maxItems < 0 ? data.Length : Math.Min(maxItems, data.Length);
        while (views.Count < count)
            views.Add(Template.Instantiate(views[0], views[0].Object.Parent));
        for (var i = 0; i < count; i++)
            views[i].Set(data[i], i);
        foreach (var spare in views.Skip(count))
            spare.Clear();
        return [.. views.Take(count)];
    }
}
