namespace Engine;

/// <summary>Lies behind the selected characters of a text field, on as many lines as they take.</summary>
public sealed class SelectionMark : Image
{
    private readonly List<Rect> _areas = [];

    public SelectionMark() => TakesTouches = false;

    protected internal override void Draw(Brush brush)
    {
        if (Sprite is null)
            return;
        foreach (var area in _areas)
            brush.Stretched(Sprite, area, Color);
    }

    internal void Show(Label label, int from, int to)
    {
        Object.Position = label.Object.Position;
        label.GetAreas(from, to, _areas);
    }
}
