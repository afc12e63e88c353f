using System.Numerics;

namespace Marrowby.UI;

/// <summary>Brings a row of a scroll view into sight.</summary>
public class PanelScroller
{
    [Stored] private ScrollView? _scrollRect;

    public PanelScroller() { }

    public PanelScroller(ScrollView scrollRect) => _scrollRect = scrollRect;

    public ScrollView? ScrollRect => _scrollRect;

    public void SnapToTarget(Box targetRectTransform) { }
}

/// <summary>Finds the scroll position that shows a child at a chosen alignment.</summary>
public static class ScrollRectUtilities
{
    public static float ScrollToRectVertical(ScrollView scrollRect, Box targetRectTransform, float alignment, float fallback) => fallback;

    public static float ScrollToRectHorizontal(ScrollView scrollRect, Box targetRectTransform, float alignment, float fallback) => fallback;

    public static Vector2 ScrollToRect(ScrollView scrollRect, Box targetRectTransform, Vector2 alignment, Vector2 fallback) => fallback;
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
