/*
 * Assembles the lower panel on the canvas: title, note, scrolling list, fields and a row of effect
 * buttons. Build creates the note first because the Burst button later rewrites it, and takes the
 * finished tower because the other buttons change its pictures and its ghost figure. The private
 * methods each build one part under the parent they are given, and the button actions run only on
 * a press.
 */
using System.Numerics;

namespace Engine.Sample;

/// <summary>The panel in the lower half: rich text, a list of 200 rows, a slider, a text field and buttons that play effects.</summary>
internal static class Panel
{
    private const int Rows = 200;

    public static void Build(SceneObject canvas, Tower tower)
    {
        var panel = canvas.Picture("panel", "ui/panel-main");
        panel.Box.At(new Vector2(0.5f, 0), new Vector2(0, 24), new Vector2(1040, 1000));
        var title = panel.Object.Picture("title", "ui/ribbon-title");
        title.Box.At(new Vector2(0.5f, 1), new Vector2(0, 48), new Vector2(520, 96));
        title.Object.Text("Engine sample", Kit.Title with { UpperCase = true }).Box.Fill(bottom: 10);

        // The tags are markup within the text: colours, bold, italics and pictures set between the
        // words.
        var note = panel.Object.Text(
            "Evict <color=#FF9088>3 Gloamlings</color> to earn <sprite=ui/currency-cogs> <b>600K</b> and a <color=#FFE27A><i>lantern crate</i></color> <sprite=ui/crate-lantern>",
            Kit.Running with { Color = Color.White });
        note.Box.At(new Vector2(0.5f, 1), new Vector2(0, -64), new Vector2(920, 90));

        BuildList(panel.Object);
        Fields.Build(panel.Object);
        BuildButtons(panel.Object, tower, note);
    }

    private static void BuildList(SceneObject panel)
    {
        var well = panel.Picture("List", "ui/panel-inset");
        well.Box.At(new Vector2(0.5f, 1), new Vector2(0, -166), new Vector2(960, 500));
        var view = well.Object.Box("view");
        // The wide margin of 44 leaves room for the scroll bar beside the rows.
        view.Fill(16, 12, 44, 12);
        view.Object.Add<RectMask>();
        view.Object.Add<TouchArea>();

        var content = view.Object.Box("rows");
        // Anchored along the view's top edge with the pivot there too, so the content is as wide
        // as the view and grows downwards.
        content.AnchorMin = new Vector2(0, 1);
        content.AnchorMax = content.Pivot = Vector2.One;
        content.SizeDelta = Vector2.Zero;
        var column = content.Object.Add<ColumnLayout>();
        column.Spacing = 10;
        column.StretchesAcross = true;
        // 200 rows of 104 with 199 gaps of 10 come to 22,790 units, far more than the view's 476,
        // so the list scrolls.
        content.Object.Add<ContentFitter>();
        for (var i = 1; i <= Rows; i++)
            BuildRow(content.Object, i);

        var scroll = view.Object.Add<ScrollView>();
        scroll.Content = content;
        scroll.VerticalBar = BuildBar(well.Object);
    }

    private static ScrollBar BuildBar(SceneObject list)
    {
        // The bar follows the list's right edge at its full height less 48. It is 28 wide and set
        // in by 14, so it covers the strip from 14 to 42 units and stays inside the margin of 44.
        var track = list.Box("bar");
        (track.AnchorMin, track.AnchorMax, track.Pivot) = (new Vector2(1, 0), Vector2.One, new Vector2(1, 0.5f));
        (track.SizeDelta, track.AnchoredPosition) = (new Vector2(28, -48), new Vector2(-14, 0));
        track.Object.Add<TouchArea>();
        var bar = track.Object.Add<ScrollBar>();
        var handle = track.Object.Box("handle").Fill(8, 0, 8, 0).Object.Add<Image>();
        (handle.Sprite, handle.Color) = (Kit.Capsule, Color.Parse("#6A58CC"));
        bar.Handle = handle.Box;
        return bar;
    }

    private static void BuildRow(SceneObject list, int rank)
    {
        var row = list.Picture($"row {rank}", "ui/panel-paper");
        row.Box.Size = new Vector2(900, 104);
        row.Object.Text($"{rank}", Kit.Amount with { Color = Color.Parse("#17112E") }).Box.At(new Vector2(0, 0.5f), new Vector2(20, 4), new Vector2(80, 60));
        // Ranks 1, 2 and 3 get bravery, grace and wisdom, then the cycle repeats.
        row.Object.Picture("icon", $"ui/tag-{(rank % 3 == 0 ? "wisdom" : rank % 3 == 1 ? "bravery" : "grace")}")
            .Box.At(new Vector2(0, 0.5f), new Vector2(110, 4), new Vector2(72, 72));
        row.Object.Text($"Tower keeper {rank}", Kit.Running, TextAlign.Left).Box.Fill(left: 200, bottom: 8, right: 300);
        // The number falls by 83 a row, from 19,917 in the first to 3,400 in the last.
        row.Object.Text($"<sprite=ui/currency-medals> {20_000 - rank * 83:N0}", Kit.Price with { Outline = 0, Color = Color.Parse("#8A6A3A") }, TextAlign.Right)
            .Box.Fill(left: 560, bottom: 8, right: 28);
    }

    private static void BuildButtons(SceneObject panel, Tower tower, Label note)
    {
        var row = panel.Box("buttons").At(new Vector2(0.5f, 0), new Vector2(0, 56), new Vector2(960, 120)).Object;
        var layout = row.Add<RowLayout>();
        layout.Spacing = 16;
        layout.Alignment = Kit.Middle;

        // Made once and played again on each press. It hangs on the panel and not on the row,
        // where the layout would count it as a child.
        var sparks = Effects.Sparks(panel);
        Add("primary", "Burst", () =>
        {
            sparks.Play();
            note.Text = "Thank you";
        });
        // The tower's fields are read on the press, so they must be set by then; Tower.Build does
        // that.
        Add("secondary", "Wipe", () => Effects.Play(tower.Wiped!, Shaders.Picture, "_Effect", 0, 1));
        // Runs from 1 down to 0, the other two from 0 up to 1.
        Add("danger", "Burn", () => Effects.Play(tower.Burnt!, Shaders.Dissolve, "_Cutoff", 1, 0));
        Add("event", "Ghost", () => Effects.Play(tower.Ghost!, Shaders.Glitch, "_HoloGlitchControl", 0, 1));

        void Add(string kind, string text, Action pressed)
        {
            var button = row.Press(kind, text);
            button.Clicked = pressed;
            // Four buttons of 226 and three gaps of 16 take 952 of the row's 960.
            button.Get<Box>()!.Size = new Vector2(226, 112);
        }
    }
}
