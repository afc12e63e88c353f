/*
 * Builds the debug drawer: a grid of tools with a handle row beneath it that carries the toggle
 * button. AddDrawer wires the drawer and describes each tool by a title, a button caption and a
 * callback; AddTool builds the common frame and lets the callback add the tool's own controls and
 * store them in its fields. A new tool needs only another AddTool call.
 */
namespace Plovent.Tools;

/// <summary>The drawer of the cheats, which starts closed.</summary>
internal static class CheatObjects
{
    private const float ButtonWidth = 96;

    public static CanvasDebugToggle AddDrawer(SceneObject screen)
    {
        var drawer = screen.Card("Drawer", Look.Panel, padding: 8).Add<CanvasDebugToggle>();
        drawer.Get<ColumnLayout>()!.Spacing = 0;
        // Four cells of 378 and three gaps of 16 make 1560 across. The eight tools fill two rows
        // of 62, so a ninth would start a third.
        var grid = drawer.Object.Area("tools").Object.Add<GridLayout>();
        (grid.Columns, grid.CellSize, grid.Spacing, grid.Alignment) = (4, new Vector2(378, 62), new Vector2(16, 0), Vector2.UnitY);
        var handle = drawer.Object.Row();
        drawer._toggleButton = handle.Press("Cheats", 130);
        handle.Text("What a cheat did is written to the console and to log.txt.", Look.Note, TextAlign.Right);

        AddTool<CanvasDebugCurrencyTool>(grid, "Currency", "Grant", (tool, row) =>
            (tool._dropdown, tool._inputField) = (row.Choice("Currency", opensUp: true), row.Field("Amount", "amount", 70)));
        AddTool<CanvasDebugRewardTool>(grid, "Reward", "Give", (tool, row) => tool._dropdown = row.Choice("Reward", opensUp: true));
        AddTool<CanvasDebugBoostTool>(grid, "Boost", "Toggle", (tool, row) => tool._dropdown = row.Choice("Boost", opensUp: true));
        AddTool<CanvasDebugTimeSkipTool>(grid, "Earnings of some seconds", "Skip", (tool, row) => tool._inputField = row.Field("Seconds", "seconds"));
        AddTool<CanvasDebugContentTool>(grid, "Content", "Switch", (tool, row) => tool._dropdown = row.Choice("Content", opensUp: true));
        AddTool<CanvasDebugPlotPointTool>(grid, "Cutscene", "Play", (tool, row) => tool._dropdown = row.Choice("Cutscene", opensUp: true));
        // Without controls the button is given a width of 0 in place of 96. It starts out
        // disabled.
        AddTool<CanvasDebugAscendStageTool>(grid, "Meet and claim all goals of the stage", "Ascend stage", null)._button.ControlInteractable = false;
        AddTool<CanvasDebugResetGameTool>(grid, "Start anew", "Reset game", (tool, row) => tool._toggle = row.Check("Delete the user's save"));
        return drawer;
    }

    private static T AddTool<T>(GridLayout grid, string title, string caption, Action<T, SceneObject>? addControls) where T : CanvasDebugTool, new()
    {
        var tool = grid.Object.Column(title, spacing: 3).Add<T>();
        // Each tool starts hidden, in keeping with the closed drawer.
        tool.Object.Active = false;
        tool.Object.Text(title, Look.Note);
        var row = tool.Object.Row();
        // Runs before the button is made, so the tool's controls come first in the row.
        addControls?.Invoke(tool, row);
        tool._button = row.Press(caption, addControls is null ? 0 : ButtonWidth);
        return tool;
    }
}
