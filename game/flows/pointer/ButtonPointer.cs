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

/// <summary>The hand that taps on a button. Near an edge of the screen it comes from the other side; on a button that reaches from edge to edge it moves inwards.</summary>
public class ButtonPointer : Component
{
    /// <summary>How far the hand reaches from the tip of its finger, to the right and down.</summary>
    private static readonly Vector2 Reach = new(150, 190);

    /// <summary>The finger lies this share of the button inside its corner; on a wide one no further than leaves its label free.</summary>
    private const float Inset = 0.4f;
    private const float FurthestInset = 70;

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
        var inset = new Vector2(MathF.Min(place.Width * Inset, FurthestInset), place.Height * Inset);
        var (left, unit) = (OnScreen(new Vector2(place.Left + inset.X - Reach.X, place.Bottom)).X, OnScreen(corner + Vector2.UnitX).X - OnScreen(corner).X);
        if (isMirrored && left < 0)
            inset.X -= left / unit;
        finger.AnchoredPosition = new Vector2(-inset.X, inset.Y) * side;
        finger.Object.LocalScale = side;

        Vector2 OnScreen(Vector2 local) => camera?.WorldToScreen(Object.LocalToWorld(local)) ?? Object.LocalToWorld(local);
    }

    /// <summary>The hand lies above everything, so it waits while a panel covers its button.</summary>
    protected override void LateUpdate() => finger.Object.Active = Object.FindAbove<BaseButton>() is not { } button || !PointerTargets.IsBehindPanel(button);
}
