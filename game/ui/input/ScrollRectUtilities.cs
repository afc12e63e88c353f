using System.Numerics;

namespace Marrowby.UI;

/// <summary>Brings a row of a scroll view into sight.</summary>
public class PanelScroller
{
    [Stored] private ScrollView? _scrollRect;

    public PanelScroller() { }

    public PanelScroller(ScrollView scrollRect) => _scrollRect = scrollRect;

    public ScrollView? ScrollRect => _scrollRect;

    /// <summary>Puts the row into the middle of the view, as far as the list's ends allow.</summary>
    public void SnapToTarget(Box targetRectTransform)
    {
        if (_scrollRect is null)
            return;
        _scrollRect.Rebuild();
        _scrollRect.NormalizedPosition = new Vector2(0, ScrollRectUtilities.ScrollToRectVertical(_scrollRect, targetRectTransform, 0.5f, 1));
    }
}

/// <summary>Finds the scroll position that shows a child at a chosen alignment: 0 at the lower or left edge, 0.5 in the middle.</summary>
public static class ScrollRectUtilities
{
    /// <summary>The fallback is for a content that does not fill its view, or just fills it.</summary>
    public static float ScrollToRectVertical(ScrollView scrollRect, Box targetRectTransform, float alignment, float fallback) =>
        CalculateVerticalNormalisedPositionInScrollRect(out var position, scrollRect, targetRectTransform, alignment)
            ? position
            : FallBack(fallback, "using fallback vertical position");

    public static float ScrollToRectHorizontal(ScrollView scrollRect, Box targetRectTransform, float alignment, float fallback) =>
        CalculateHorizontalNormalisedPositionInScrollRect(out var position, scrollRect, targetRectTransform, alignment, fallback)
            ? position
            : FallBack(fallback, "using fallback position");

    public static Vector2 ScrollToRect(ScrollView scrollRect, Box targetRectTransform, Vector2 alignment, Vector2 fallback) =>
        CalculatePositionInScrollRect(out var position, scrollRect, targetRectTransform, alignment.X, alignment.Y, 0)
            ? position
            : FallBack(fallback, "using fallback position");

    /// <summary>True only when the content can be scrolled both ways.</summary>
    public static bool CalculatePositionInScrollRect(
        out Vector2 position, ScrollView scrollRect, Box targetRectTransform, float horizontalAlignment, float verticalAlignment, float fallbackPosition) =>
        CalculateHorizontalNormalisedPositionInScrollRect(out position.X, scrollRect, targetRectTransform, horizontalAlignment, fallbackPosition)
        & CalculateVerticalNormalisedPositionInScrollRect(out position.Y, scrollRect, targetRectTransform, verticalAlignment);

    public static bool CalculateVerticalNormalisedPositionInScrollRect(
        out float verticalPosition, ScrollView scrollRect, Box targetRectTransform, float verticalAlignment)
    {
        var (content, child) = Measure(scrollRect, targetRectTransform);
        return CalculateNormalisedPositionInBounds(
            out verticalPosition, content.Height, scrollRect.Viewport.Height, child.Bottom - content.Top, child.Height, verticalAlignment, 0);
    }

    public static bool CalculateHorizontalNormalisedPositionInScrollRect(
        out float horizontalPosition, ScrollView scrollRect, Box targetRectTransform, float horizontalAlignment, float fallbackPosition)
    {
        var (content, child) = Measure(scrollRect, targetRectTransform);
        return CalculateNormalisedPositionInBounds(
            out horizontalPosition, content.Width, scrollRect.Viewport.Width, child.Left - content.Right, child.Width, horizontalAlignment, fallbackPosition);
    }

    /// <summary>Along one axis; the child's position is that of its lower or left edge, counted from the content's upper or right one.</summary>
    public static bool CalculateNormalisedPositionInBounds(
        out float position, float contentBounds, float viewportBounds, float childPosition, float childSize, float childAlignment, float fallbackPosition)
    {
        var hidden = contentBounds - viewportBounds;
        position = hidden > 0
            ? Math.Clamp((contentBounds + childPosition + (childSize - viewportBounds) * childAlignment) / hidden, 0, 1)
            : FallBack(fallbackPosition, "content < viewport");
        return hidden > 0;
    }

    private static (Rect Content, Rect Child) Measure(ScrollView view, Box child)
    {
        var content = view.Content ?? view.Viewport;
        Matrix3x2.Invert(content.Object.WorldMatrix, out var toContent);
        return (content.LocalRect, child.LocalRect.Transformed(child.Object.WorldMatrix * toContent));
    }

    /// <summary>A short list is no error: every collection begins as one.</summary>
    private static T FallBack<T>(T fallback, string why)
    {
        Log.Info(why);
        return fallback;
    }
}

public static class CanvasGroupExtensions
{
    /// <summary>Shows the group and lets it be touched, or neither.</summary>
    public static void SetVisibility(this CanvasGroup canvasGroup, bool visible)
    {
        canvasGroup.Alpha = visible ? 1 : 0;
        canvasGroup.Interactable = visible;
        canvasGroup.BlocksTouches = visible;
    }
}
