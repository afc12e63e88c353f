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
        ScrollToRect(scrollRect, targetRectTransform, new Vector2(alignment), new Vector2(fallback)).Y;

    public static float ScrollToRectHorizontal(ScrollView scrollRect, Box targetRectTransform, float alignment, float fallback) =>
        ScrollToRect(scrollRect, targetRectTransform, new Vector2(alignment), new Vector2(fallback)).X;

    public static Vector2 ScrollToRect(ScrollView scrollRect, Box targetRectTransform, Vector2 alignment, Vector2 fallback)
    {
        if (scrollRect.PositionOf(targetRectTransform, alignment) is not { } position)
            return fallback;
        var hidden = scrollRect.Content!.Size - scrollRect.Viewport.Size;
        return new Vector2(hidden.X > 0 ? position.X : fallback.X, hidden.Y > 0 ? position.Y : fallback.Y);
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
