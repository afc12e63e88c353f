namespace Marrowby.UI;

/// <summary>A panel that another one lies over steps back: only the topmost shows a ribbon and a cross.</summary>
public class CoveredLook : Component
{
    [Stored] public SceneObject frame = null!;

    /// <summary>Darkens a dialog once more; a screen stays in sight behind one.</summary>
    [Stored] public SceneObject? shade;

    private bool _isCovered;

    protected override void LateUpdate()
    {
        var panels = PanelManager.Instance?.activePanels;
        var place = panels?.IndexOf(Get<IPanel>()!) ?? -1;
        var isCovered = false;
        for (var i = place + 1; place >= 0 && i < panels!.Count; i++)
            isCovered |= panels[i] is Component { Object.ActiveInHierarchy: true } above && above.Get<CoveredLook>()?.shade is not null;
        if (isCovered == _isCovered)
            return;
        _isCovered = isCovered;
        foreach (var part in frame.Children)
            if (part.Name is "Ribbon" or "Close")
                part.GetOrAdd<CanvasGroup>().Alpha = isCovered ? 0 : 1;
        if (shade is not null)
            (shade.Active, shade.SiblingIndex) = (isCovered, int.MaxValue);
    }
}
