using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Lets the tutorial's hand point at a button.</summary>
public class ButtonAnchors : Component
{
    /// <summary>The place that the hand points at; the whole button unless set.</summary>
    [Stored] public SceneObject? handAnchor;

    public SceneObject HandAnchor => handAnchor ?? Object;
}

/// <summary>Holds the hands that point at buttons.</summary>
public class CommonUI : Singleton<CommonUI>
{
    [Stored] public Template buttonPointerPrefab = null!;
    [Stored] public Template buttonPointerWorldSpacePrefab = null!;

    public Template ButtonPointerPrefab => buttonPointerPrefab;

    /// <summary>It lights up its place in the darkened tower.</summary>
    public Template ButtonPointerWorldSpacePrefab => buttonPointerWorldSpacePrefab;
}

/// <summary>The hand that taps on a button. Near an edge of the screen it comes from the other side.</summary>
public class ButtonPointer : Component
{
    /// <summary>How far the hand reaches from the tip of its finger, to the right and down.</summary>
    private static readonly Vector2 Reach = new(150, 190);

    /// <summary>The finger touches the button a little inside its corner.</summary>
    private static readonly Vector2 Inset = new(30, 16);

    /// <summary>A tab or a card is higher than this; its corner would be its neighbour's, too, so the finger goes further in.</summary>
    private const float HighestButton = 170;

    [Stored] public Box finger = null!;
    [Stored] public CanvasGroup group = null!;

    /// <summary>None, and the log says why, when there is nothing to point at.</summary>
    public static ButtonPointer? CreateButtonPointer(SceneObject? target, Template hand)
    {
        if (target is null)
        {
            Log.Error("Pointer target game-object not found, unable to create button pointer.");
            return null;
        }
        if (target.Get<ButtonAnchors>() is { } anchors)
            return hand.Instantiate<ButtonPointer>(anchors.HandAnchor);
        Log.Error("Button anchors not found, unable to create pointer");
        return null;
    }

    protected override void Enabled()
    {
        // What lies on a screen canvas has the screen for its world.
        var camera = Canvas.RootOf(Object)?.Space == CanvasSpace.World ? CameraManager.Instance?.MainCamera : null;
        var place = Object.GetOrAdd<Box>().LocalRect;
        var corner = new Vector2(place.Right, place.Bottom);
        var end = OnScreen(corner + new Vector2(Reach.X, -Reach.Y));
        var isMirrored = end.X > Screen.Size.X;
        var isTurned = end.Y < 0;
        finger.AnchorMin = finger.AnchorMax = new Vector2(isMirrored ? 0 : 1, isTurned ? 1 : 0);
        var side = new Vector2(isMirrored ? -1 : 1, isTurned ? -1 : 1);
        var inset = place.Height > HighestButton ? new Vector2(place.Width, place.Height) * 0.33f : Inset;
        finger.AnchoredPosition = new Vector2(-inset.X, inset.Y) * side;
        finger.Object.LocalScale = side;

        Vector2 OnScreen(Vector2 local) => camera?.WorldToScreen(Object.LocalToWorld(local)) ?? Object.LocalToWorld(local);
    }
}
