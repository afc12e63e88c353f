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

/// <summary>The hand that taps on a button. It comes from the side from which it hides no text, and never from beyond the screen.</summary>
public class ButtonPointer : Component
{
    /// <summary>Plays once when the player has pressed something else.</summary>
    internal const string HereState = "Here";

    /// <summary>How far the hand reaches from the tip of its finger, to the right and down.</summary>
    private static readonly Vector2 Reach = new(150, 190);

    /// <summary>The finger lies this share of the button inside its corner; on a wide one no further than leaves its label free.</summary>
    private const float Inset = 0.4f;
    private const float FurthestInset = 70;

    /// <summary>The same where the label needs all of the button.</summary>
    private const float LeastInset = 12;

    /// <summary>What the hand may hide, in square units, before it leaves its usual place for the next best.</summary>
    private const float Tolerance = 400;

    /// <summary>What stands on the button itself is what the player should read.</summary>
    private const float WeightOfOwnText = 5;

    /// <summary>From the lower right first.</summary>
    private static readonly Vector2[] Sides = [Vector2.One, new(-1, 1), new(1, -1), -Vector2.One];

    [Stored] public Box finger = null!;
    [Stored] public CanvasGroup group = null!;

    /// <summary>The button once more, as light.</summary>
    [Stored] public Image flash = null!;

    /// <summary>What is new around the button has its place only at the end of its first frame; until then the hand waits unseen.</summary>
    private bool _isLaidOut;
    private bool _isPlaced;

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

    /// <summary>Jumps, and lets the button flash.</summary>
    public void PointOut() => Get<StateAnimator>()?.Play(HereState);

    protected override void Enabled()
    {
        if (Object.Parent?.Get<BaseButton>()?.targetImage?.Sprite is { } plate)
            flash.Sprite = plate;
        finger.Object.Active = _isLaidOut = _isPlaced = false;
    }

    private void PlaceFinger()
    {
        // What lies on a screen canvas has the screen for its world.
        var camera = Canvas.RootOf(Object)?.Space == CanvasSpace.World ? CameraManager.Instance?.MainCamera : null;
        var texts = FindTexts();
        var place = Object.GetOrAdd<Box>().LocalRect;
        var best = float.PositiveInfinity;
        var handicap = 0f;
        foreach (var inset in (Vector2[])[new(MathF.Min(place.Width * Inset, FurthestInset), place.Height * Inset), new(LeastInset)])
        {
            foreach (var side in Sides)
            {
                var (tip, cost) = Try(place, side, inset, texts, camera);
                if (cost + handicap < best)
                {
                    best = cost + handicap;
                    finger.AnchorMin = finger.AnchorMax = new Vector2(side.X > 0 ? 1 : 0, side.Y > 0 ? 0 : 1);
                    finger.AnchoredPosition = tip - new Vector2(side.X > 0 ? place.Right : place.Left, side.Y > 0 ? place.Bottom : place.Top);
                    finger.Object.LocalScale = side;
                }
                handicap += Tolerance;
            }
        }
    }

    /// <summary>The hand lies above everything, so it waits while a panel covers its button.</summary>
    protected override void LateUpdate()
    {
        if (!_isLaidOut)
        {
            _isLaidOut = true;
            return;
        }
        if (!_isPlaced)
        {
            PlaceFinger();
            _isPlaced = true;
        }
        finger.Object.Active = Object.FindAbove<BaseButton>() is not { } button || !PointerTargets.IsBehindPanel(button);
    }

    /// <summary>Where the finger would lie, and how much the hand would hide there.</summary>
    private (Vector2 Tip, float Cost) Try(Rect place, Vector2 side, Vector2 inset, List<(Rect Area, float Weight)> texts, Camera? camera)
    {
        var tip = new Vector2(side.X > 0 ? place.Right - inset.X : place.Left + inset.X, side.Y > 0 ? place.Bottom + inset.Y : place.Top - inset.Y);
        // On a button that reaches from edge to edge the hand moves inwards.
        var hand = HandAt(tip, side);
        var seen = OnScreen(hand, camera);
        var unit = seen.Width / hand.Width;
        tip.X += (MathF.Max(0, -seen.Left) - MathF.Max(0, seen.Right - Screen.Size.X)) / unit;
        hand = HandAt(tip, side);
        var cost = 0f;
        foreach (var (area, weight) in texts)
            cost += Overlap(hand, area) * weight;
        // A list cuts off what reaches beyond it.
        if (Object.FindAbove<RectMask>()?.Get<Box>() is { } list)
            cost += Reach.X * Reach.Y - Overlap(hand, Here(list.Object, list.LocalRect));
        var isOff = tip.X < place.Left || tip.X > place.Right || seen.Bottom < 0 || seen.Top > Screen.Size.Y;
        return (tip, isOff ? cost + Reach.X * Reach.Y * 2 : cost);
    }

    /// <summary>What the texts around the button cover, in this object's coordinates.</summary>
    private List<(Rect Area, float Weight)> FindTexts()
    {
        var around = (Object.FindAbove<IPanel>() as Component ?? Canvas.RootOf(Object))?.Object;
        var button = Object.FindAbove<BaseButton>();
        var texts = new List<(Rect, float)>();
        foreach (var label in around?.FindAllBelow<Label>() ?? [])
            if (label.Text.Length > 0 && CanvasGroup.At(label.Object).Alpha > 0)
                texts.Add((Here(label.Object, label.TextRect), label.Object.FindAbove<BaseButton>() == button ? WeightOfOwnText : 1));
        return texts;
    }

    private Rect Here(SceneObject place, Rect area)
    {
        var (from, to) = (Object.WorldToLocal(place.LocalToWorld(new Vector2(area.Left, area.Bottom))), Object.WorldToLocal(place.LocalToWorld(new Vector2(area.Right, area.Top))));
        return new Rect(from.X, from.Y, to.X - from.X, to.Y - from.Y);
    }

    private static float Overlap(Rect a, Rect b) =>
        MathF.Max(0, MathF.Min(a.Right, b.Right) - MathF.Max(a.Left, b.Left)) * MathF.Max(0, MathF.Min(a.Top, b.Top) - MathF.Max(a.Bottom, b.Bottom));

    private static Rect HandAt(Vector2 tip, Vector2 side) => new(
        side.X > 0 ? tip.X : tip.X - Reach.X, side.Y > 0 ? tip.Y - Reach.Y : tip.Y, Reach.X, Reach.Y);

    private Rect OnScreen(Rect local, Camera? camera)
    {
        var (from, to) = (ToScreen(new Vector2(local.Left, local.Bottom)), ToScreen(new Vector2(local.Right, local.Top)));
        return new Rect(from.X, from.Y, to.X - from.X, to.Y - from.Y);

        Vector2 ToScreen(Vector2 point) => camera?.WorldToScreen(Object.LocalToWorld(point)) ?? Object.LocalToWorld(point);
    }
}
