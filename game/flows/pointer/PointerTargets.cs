namespace Vessick.Presentation;

/// <summary>Finds the buttons that hands point at, and tells whether the player could press them.</summary>
internal static class PointerTargets
{
    /// <summary>The first of the candidates that exists.</summary>
    public static string GetTargetButtonId(string[] candidates, string otherwise)
    {
        foreach (var id in candidates)
            if (GetBaseButton(id) is not null)
                return id;
        return otherwise;
    }

    /// <summary>Nobody is told of a button that does not exist: it may still come.</summary>
    public static BaseButton? GetBaseButton(string id) => ButtonIdManager.Instance?.RegisteredButtons.GetValueOrDefault(id)?.GetButton();

    public static bool CanBePressed(BaseButton button)
    {
        if (!button.Object.ActiveInHierarchy || !button.Interactable)
            return false;
        var (alpha, interactable, takesTouches) = CanvasGroup.At(button.Object);
        return alpha > 0 && interactable && takesTouches;
    }

    /// <summary>Whether a panel lies over the button: one that leaves the bars around the world in sight covers only the world.</summary>
    public static bool IsBehindPanel(BaseButton button)
    {
        if (PanelManager.Instance?.activePanels.FindLast(static panel => panel.ShowType != PanelShowType.AlwaysShow) is not Component top)
            return false;
        return button.Object.FindAbove<IPanel>() != top && Canvas.RootOf(button.Object) != Canvas.RootOf(top.Object);
    }
}
