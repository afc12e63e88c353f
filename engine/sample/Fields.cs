/*
 * Puts a volume slider and a name field at the bottom of the panel. Each is built from plain boxes
 * and pictures first, whose parts are then handed to the control that moves or fills them. The
 * slider has to exist before the band is built, since that looks it up below the canvas.
 */
using System.Numerics;

namespace Engine.Sample;

/// <summary>A slider and a text field.</summary>
internal static class Fields
{
    public static void Build(SceneObject panel)
    {
        BuildVolume(panel);
        BuildName(panel);
    }

    private static void BuildVolume(SceneObject panel)
    {
        var track = panel.Picture("Volume", "ui/bar-frame");
        track.Box.At(new Vector2(0, 0), new Vector2(48, 236), new Vector2(440, 48));
        // Fill and handle share this inset box, so both are measured along the same way inside the
        // frame.
        var way = track.Object.Box("way").Fill(6, 6, 6, 6);
        var fill = way.Object.Picture("fill", "ui/bar-fill-units").Box.Fill();
        var handle = way.Object.Picture("handle", "ui/badge-count").Box.At(new Vector2(0, 0.5f), Vector2.Zero, new Vector2(64, 64), Kit.Middle);
        // The tuple assigns from left to right, so Value is set when the slider already has its
        // fill and handle.
        var slider = track.Object.Add<Slider>();
        (slider.Fill, slider.Handle, slider.Value) = (fill, handle, 0.6f);
    }

    private static void BuildName(SceneObject panel)
    {
        var well = panel.Picture("Name", "ui/panel-inset");
        well.Box.At(new Vector2(1, 0), new Vector2(-48, 220), new Vector2(460, 80));
        // A long text moves along behind this window.
        var window = well.Object.Box("window").Fill(24, 8, 24, 8).Object;
        // Selection, texts and caret are all children of the window, so the mask clips them
        // together.
        window.Add<RectMask>();

        var field = well.Object.Add<TextField>();
        field.SelectionMark = window.Box("selection").Object.Add<SelectionMark>();
        (field.SelectionMark.Sprite, field.SelectionMark.Color) = (Shapes.Solid, Color.Parse("#6A58CC"));
        field.Placeholder = window.Text("Your name", Kit.Running with { Color = Color.Parse("#B9ADF2") }, TextAlign.Left);
        field.Label = window.Text("", Kit.Running with { Color = Color.White }, TextAlign.Left);
        var caret = window.Box("caret").At(Vector2.Zero, Vector2.Zero, new Vector2(4, 40)).Object.Add<Image>();
        (caret.Sprite, caret.Color) = (Shapes.Solid, Color.Parse("#FFBE2E"));
        // The field gets only the caret's box, which is what it needs to place it.
        field.CaretMark = caret.Box;
    }
}
