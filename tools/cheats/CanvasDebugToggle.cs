/*
 * Passes one shared open or closed state to the cheat tools below this object; the first click
 * opens them.
 */
namespace Plovent.Tools;

/// <summary>Opens and closes the drawer of the cheats.</summary>
public class CanvasDebugToggle : Component
{
    [Stored] public Button _toggleButton = null!;

    private List<CanvasDebugTool> _tools = [];
    private bool _toggle;

    protected override void Created()
    {
        _toggleButton.Clicked += HandleToggleButtonClick;
        // Inactive objects are included because a closed tool is inactive and would otherwise not
        // be found.
        _tools = Object.FindAllBelow<CanvasDebugTool>(includeInactive: true);
    }

    protected virtual void HandleToggleButtonClick()
    {
        _toggle = !_toggle;
        foreach (var tool in _tools)
            tool.Initialize(_toggle);
    }
}
