using System.Numerics;

namespace Engine;

/// <summary>A component that sizes or places boxes when something that it depends on has changed.</summary>
public abstract class LayoutPart : Component
{
    /// <summary>Whether it will be applied at the end of the frame.</summary>
    internal bool IsWaiting { get; set; }

    internal void LayOut()
    {
        IsWaiting = false;
        if (IsEnabled)
            Apply();
    }

    internal abstract void Apply();

    protected internal override void Enabled() => Layouts.ContentChanged(Object);

    protected void Set<T>(ref T field, T value) => Layouts.Set(Object, ref field, value);
}

/// <summary>Applies the layouts of which something changed, once in each frame, the outer ones first.</summary>
internal sealed class Layouts
{
    /// <summary>Two layouts that undo each other must not hold up the frame.</summary>
    private const int MostRounds = 16;

    private readonly List<LayoutPart> _waiting = [];
    private readonly List<(int Depth, LayoutPart Part)> _round = [];

    public Layouts() => GameHost.Current.During(FrameStage.Layout, Apply);

    /// <summary>Writes a field that decides the size or the places of an object's content.</summary>
    public static void Set<T>(SceneObject? owner, ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        ContentChanged(owner);
    }

    /// <summary>An object wants another size: those that size or place it, or count on its size, are applied again.</summary>
    public static void ContentChanged(SceneObject? changed)
    {
        for (var at = changed; at?.ActiveInHierarchy == true; at = at.Parent)
        {
            Wait(at.Get<LayoutGroup>());
            Wait(at.Get<ContentFitter>());
            if (at.Parent?.Get<LayoutGroup>() is null)
                return;
        }
    }

    /// <summary>A box got another size: its own layout and the one that it stands in are applied again.</summary>
    public static void BoxResized(SceneObject resized)
    {
        if (!resized.ActiveInHierarchy)
            return;
        Wait(resized.Get<LayoutGroup>());
        resized.Parent?.Get<LayoutGroup>()?.ChildResized();
    }

    /// <summary>The size that the things on an object need, in a box of some width.</summary>
    public static Vector2 ContentSize(SceneObject content, float width) =>
        content.Get<LayoutGroup>()?.SizeFor(width) ?? content.Get<Graphic>()?.PreferredSize(width) ?? content.Get<Box>()?.Size ?? Vector2.Zero;

    private static void Wait(LayoutPart? part)
    {
        if (part is null || part.IsWaiting)
            return;
        part.IsWaiting = true;
        GameHost.Current.Part<Layouts>()._waiting.Add(part);
    }

    private void Apply()
    {
        for (var round = 0; _waiting.Count > 0 && round < MostRounds; round++)
        {
            foreach (var part in _waiting)
                _round.Add((DepthOf(part.Object), part));
            _waiting.Clear();
            // A fitter comes before the layout on its own object, which fills the new size.
            _round.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : (b.Part is ContentFitter).CompareTo(a.Part is ContentFitter));
            foreach (var (_, part) in _round)
                if (part.IsWaiting && part.IsActiveAndEnabled)
                    part.LayOut();
                else
                    part.IsWaiting = false;
            _round.Clear();
        }
    }

    private static int DepthOf(SceneObject at)
    {
        var depth = 0;
        for (var above = at.Parent; above is not null; above = above.Parent)
            depth++;
        return depth;
    }
}
