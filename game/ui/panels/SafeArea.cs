/*
 * Passes a changed safe area down a chain: a detector tells the boxes that fit themselves to it,
 * and each tells its own listeners, such as the goal column width. The detector compares on
 * enabling and at each screen resize, and raises its static event only when the area differs from
 * the one it stored. Boxes also fit themselves a frame after being enabled, without waiting for
 * that event.
 */
using System.Collections;
using System.Numerics;

namespace Marrowby.UI;

/// <summary>Tells when the part of the screen without notches and round corners changed.</summary>
public class DetectSafeAreaChange : Component
{
    private static readonly HostLocal<Action<Rect>?> SafeAreaChanged = new();

    private Rect _safeArea;

    public static event Action<Rect>? onSafeAreaChanged { add => SafeAreaChanged.Value += value; remove => SafeAreaChanged.Value -= value; }

    /// <summary>Makes a box that fills the screen fill the safe area instead.</summary>
    public static void UpdateRectTransformForSafeArea(Rect safeArea, Box rectTransform)
    {
        var screen = Screen.Size;
        // Anchors are fractions of the screen, divided per axis: on a height of 2000, a safe area
        // from 100 to 1900 gives 0.05 and 0.95.
        rectTransform.AnchorMin = new Vector2(safeArea.Left, safeArea.Bottom) / screen;
        rectTransform.AnchorMax = new Vector2(safeArea.Right, safeArea.Top) / screen;
    }

    protected override void Enabled()
    {
        Screen.Info.Resized += Check;
        Check();
    }

    protected override void Disabled() => Screen.Info.Resized -= Check;

    private void Check()
    {
        if (_safeArea == Screen.SafeArea)
            return;
        _safeArea = Screen.SafeArea;
        SafeAreaChanged.Value.Each(_safeArea);
    }
}

/// <summary>Fits its box into the safe area.</summary>
public class ResizeForSafeArea : Component
{
    public Action<Rect>? onResizeForSafeArea;

    /// <summary>
    /// Bound to creation and destruction, not to enabling, so a change also reaches the box while
    /// it is disabled.
    /// </summary>
    protected override void Created() => DetectSafeAreaChange.onSafeAreaChanged += Resize;

    protected override void Enabled() => StartRoutine(ResizeNextFrame());

    protected override void Destroyed() => DetectSafeAreaChange.onSafeAreaChanged -= Resize;

    private IEnumerator ResizeNextFrame()
    {
        yield return Wait.Frame;
        Resize(Screen.SafeArea);
    }

    private void Resize(Rect safeArea)
    {
        // Anchors come first, because listeners may measure widths that depend on them.
        DetectSafeAreaChange.UpdateRectTransformForSafeArea(safeArea, Object.GetOrAdd<Box>());
        onResizeForSafeArea.Each(safeArea);
    }
}

/// <summary>Gives each of the three goals a third of the width.</summary>
public class ResizeGoalViewForSafeArea : Component
{
    private const int numberOfGoalTracks = 3;
    private const float goalTrackSpacing = 12;

    [Stored] public LayoutElement? goalLayoutElement;
    [Stored] public Box? parentTransform;

    private ResizeForSafeArea? _resizer;

    protected override void Created()
    {
        _resizer = Object.FindAbove<ResizeForSafeArea>();
        if (_resizer is not null)
            _resizer.onResizeForSafeArea += Resize;
    }

    protected override void Destroyed()
    {
        if (_resizer is not null)
            _resizer.onResizeForSafeArea -= Resize;
        _resizer = null;
    }

    private void Resize(Rect safeArea)
    {
        // Takes the parent's width, not the rectangle passed in: 936 / 3 - 12 gives 300.
        if (goalLayoutElement is not null && parentTransform is not null)
            goalLayoutElement.PreferredWidth = parentTransform.Width / numberOfGoalTracks - goalTrackSpacing;
    }
}
