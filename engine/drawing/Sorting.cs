namespace Engine;

/// <summary>Names the sorting layers, from back to front. A thing of a later layer covers all of an earlier one.</summary>
public static class SortingLayers
{
    public const string Default = "Default";
    public const string Foreground = "Foreground";
    public const string Blocker = "Blocker";

    public static readonly IReadOnlyList<string> BackToFront = [Default, Foreground, Blocker];

    /// <summary>The place of a layer from the back; an unknown name counts as the default layer.</summary>
    public static int IndexOf(string layer)
    {
        for (var i = 0; i < BackToFront.Count; i++)
            if (BackToFront[i] == layer)
                return i;
        return 0;
    }

    /// <summary>Writes a field that decides the drawing order, which is then made anew.</summary>
    internal static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (GameHost.HasCurrent)
            GameHost.Current.Scenes.TreeVersion++;
    }
}

/// <summary>
/// Sorts everything below its object as one thing among the others of its layer. On a canvas it keeps its place in the tree, and what
/// lies below it is sorted as in the world.
/// </summary>
public class SortingGroup : Component
{
    [Stored] private string _sortingLayer = SortingLayers.Default;
    [Stored] private int _sortingOrder;

    public string SortingLayer { get => _sortingLayer; set => SortingLayers.Set(ref _sortingLayer, value); }

    public int SortingOrder { get => _sortingOrder; set => SortingLayers.Set(ref _sortingOrder, value); }
}

/// <summary>Keeps sets of things apart that stand in the same place, such as the tower and a story's stage.</summary>
[Flags]
public enum DrawLayers
{
    None = 0,
    World = 1,
    Ui = 2,
    Story = 4,
    Battle = 8,
    All = ~0,
}

/// <summary>Puts its object and all below it on another drawing layer, which only some cameras show.</summary>
public sealed class DrawLayer : Component
{
    [Stored] private DrawLayers _layer = DrawLayers.World;

    public DrawLayers Layer { get => _layer; set => SortingLayers.Set(ref _layer, value); }
}
