/*
 * Builds the interface by extension methods on SceneObject: each adds a child with its boxes,
 * images, layouts or controls and answers the object or a component, so that calls chain. Area
 * makes the bare box that the others start from, Lined turns it into a row or column, and Sized
 * and Flexible write the wishes that the surrounding layout reads. Control gives buttons and
 * entries their face and colours, and ScrollView makes the frame into which Scroller and
 * SideScroller put their content. A parent needs its layout before its children are made, because
 * Sized and Text check it for a RowLayout once, when they run.
 */
namespace Plovent.Tools;

/// <summary>Builds the engine's widgets in the workbench's look. In a row, what is given no width shares the room that is left.</summary>
internal static class Widgets
{
    public const float LineHeight = 30;
    public const float Gap = 6;
    public const int DialogOrder = 300;

    public static readonly Vector2 Middle = new(0.5f);

    /// <summary>
    /// Higher than DialogOrder, so that the list of a dropdown inside a dialog is drawn over that
    /// dialog. A dialog given an order above 400 would cover it.
    /// </summary>
    private const int ListOrder = 400;

    /// <summary>The whole screen, on the night's colour.</summary>
    public static SceneObject NewCanvas(this Scene scene)
    {
        scene.Add("Camera").Add<Camera>().Background = Look.Night;
        return scene.Add("Canvas").Add<Canvas>().Object;
    }

    /// <summary>
    /// The parent is passed to the constructor, so Sized can look at the row around the new box
    /// straight away.
    /// </summary>
    public static Box Area(this SceneObject parent, string name) => new SceneObject(name, parent).Add<Box>();

    public static SceneObject Column(this SceneObject parent, string name, float spacing = Gap, float padding = 0) =>
        parent.Area(name).Object.Lined<ColumnLayout>(spacing, padding);

    /// <summary>
    /// The height is set through Sized with no width, so a row inside another row shares the spare
    /// width until a later Sized or Flexible says otherwise.
    /// </summary>
    public static SceneObject Row(this SceneObject parent, string name = "row", float height = LineHeight, float spacing = Gap, float padding = 0) =>
        parent.Area(name).Object.Lined<RowLayout>(spacing, padding).Sized(height: height);

    /// <summary>A flat box whose children stand below each other.</summary>
    public static SceneObject Card(this SceneObject parent, string name, Color? color = null, float padding = 10) =>
        parent.Column(name, Gap, padding).Paint(color ?? Look.Row).Object;

    /// <summary>
    /// Answers the image rather than the box; go on through its Object to keep building. It adds a
    /// new image each time, so paint a box once and change the colour on the image afterwards.
    /// </summary>
    public static Image Paint(this SceneObject box, Color color)
    {
        var image = box.Add<Image>();
        (image.Sprite, image.Color) = (Look.Rounded, color);
        return image;
    }

    /// <summary>Tells the row or column around a box what it wants.</summary>
    public static SceneObject Sized(this SceneObject box, float width = 0, float? height = LineHeight)
    {
        var element = box.GetOrAdd<LayoutElement>();
        // Written on every call: a later Sized that names no height puts it back to 30, and null
        // leaves the height open.
        element.PreferredHeight = height;
        // Width counts in a row only. There, 110 gives a preferred width of 110 and no share,
        // while 0 gives a share of 1; in a column the argument is ignored.
        if (box.Parent?.Get<RowLayout>() is not null)
            (element.PreferredWidth, element.Flexible) = (width, width > 0 ? 0 : 1);
        return box;
    }

    /// <summary>Gives a box a share of the room that its row or column has to spare, and no more.</summary>
    public static SceneObject Flexible(this SceneObject box, float share = 1)
    {
        // Both preferred sizes become zero, which also wipes out what an earlier Sized asked for,
        // so call this after it.
        var element = box.GetOrAdd<LayoutElement>();
        (element.PreferredWidth, element.PreferredHeight, element.Flexible) = (0, 0, share);
        return box;
    }

    /// <summary>Draws a box, with all in it, at an order of its own.</summary>
    public static SceneObject InFront(this SceneObject box, int order)
    {
        var canvas = box.Add<Canvas>();
        (canvas.OverrideSorting, canvas.SortingOrder) = (true, order);
        return box;
    }

    /// <summary>One line in a row; in a column, as many as it needs.</summary>
    public static Label Text(this SceneObject parent, string text = "", TextStyle? style = null, TextAlign align = TextAlign.Left, float width = 0)
    {
        // The null height keeps the default of 30 from cutting off a text that wraps. Wrapping
        // depends on the direct parent alone: without a RowLayout there, the text wraps.
        var label = parent.Area("text").Object.Sized(width, null).Add<Label>();
        (label.Text, label.Style, label.Align, label.Wrap) = (text, style ?? Look.Plain, align, parent.Get<RowLayout>() is null);
        return label;
    }

    public static FlatButton Press(this SceneObject parent, string caption, float width = 0)
    {
        // The caption serves as the object's name as well as the text on the button.
        var button = parent.Control<FlatButton>(caption, width, Look.Lamp);
        button._face = button.Object.Over(caption, Look.Name with { Size = 14, Color = Color.White });
        return button;
    }

    /// <summary>Shows a share, with a text on it; it cannot be moved.</summary>
    public static Slider Bar(this SceneObject parent, float height = LineHeight, float width = 0)
    {
        var bar = parent.Area("bar").Object.Sized(width, height).Paint(Look.Well).Object.Add<Slider>();
        bar.ControlInteractable = false;
        bar.Fill = bar.Object.Area("fill").Fill();
        // Moves the right anchor to x = 0 at full height, so the bar starts out empty instead of
        // filled from side to side.
        bar.Fill.AnchorMax = Vector2.UnitY;
        bar.Fill.Object.Paint(Look.Filled);
        bar.Object.Over("", Look.Plain);
        return bar;
    }

    public static TextField Field(this SceneObject parent, string name, string placeholder = "", float width = 0, int lines = 1)
    {
        var field = parent.Entry<TextField>(name, width);
        // Width is passed again because Sized rewrites it; left out, a field of fixed width in a
        // row would turn into one that shares the room. Each further line adds 19, so three lines
        // make 30 + 38 = 68.
        var window = field.Object.Sized(width, LineHeight + 19 * (lines - 1)).Area("window").Fill(8, 5, 8, 5).Object;
        window.Add<RectMask>();
        field.SelectionMark = window.Area("selection").Object.Add<SelectionMark>();
        (field.SelectionMark.Sprite, field.SelectionMark.Color) = (Shapes.Solid, Look.Lamp);
        // No margin here or on the label, since the window is already inset by 8 at the sides;
        // both texts must start at the same place.
        field.Placeholder = window.Over(placeholder, Look.Plain with { Color = Look.Ink.WithAlpha(0.4f) }, TextAlign.Left, margin: 0);
        field.Label = window.Over("", Look.Plain with { Color = Look.Ink }, TextAlign.Left, margin: 0);
        field.IsMultiline = lines > 1;
        field.Label.VerticalAlign = lines > 1 ? TextVerticalAlign.Top : TextVerticalAlign.Middle;
        var caret = window.Area("caret").At(Vector2.Zero, Vector2.Zero, new Vector2(2, 20)).Object.Add<Image>();
        (caret.Sprite, caret.Color, field.CaretMark) = (Shapes.Solid, Look.Ink, caret.Box);
        return field;
    }

    public static Dropdown Choice(this SceneObject parent, string name, float width = 0, bool opensUp = false)
    {
        var dropdown = parent.Entry<Dropdown>(name, width);
        var ink = Look.Plain with { Color = Look.Ink };
        dropdown.Caption = dropdown.Object.Over("", ink, TextAlign.Left);
        // Replaces the even margins from Over: 24 on the right keep a long caption clear of the
        // arrow.
        dropdown.Caption.Box.Fill(8, 0, 24, 0);
        dropdown.Object.Over(opensUp ? "▲" : "▼", ink with { Size = 11 }, TextAlign.Right);

        var rows = dropdown.Object.Scroller("list", spacing: 1, padding: 3);
        // Scroller answers the content, so the list that opens and closes is its parent, the view.
        // Its own canvas lifts it above whatever follows the dropdown.
        var list = dropdown.List = rows.Parent!.Paint(Look.Dim).Object.InFront(ListOrder);
        // The list hangs on one edge of the dropdown by its own opposite edge. Opening down, edge
        // is 0: anchors at the bottom, pivot at the list's top, 2 lower. Opening up, edge is 1:
        // anchors at the top, pivot at the list's bottom, 2 higher.
        var (box, edge) = (list.Get<Box>()!, opensUp ? 1 : 0);
        (box.AnchorMin, box.AnchorMax, box.Pivot) = (new Vector2(0, edge), new Vector2(1, edge), new Vector2(0.5f, 1 - edge));
        (box.SizeDelta, box.AnchoredPosition) = (new Vector2(0, 100), new Vector2(0, opensUp ? 2 : -2));
        // Ten rows of 26, nine gaps of 1 and padding of 3 at both ends make 275, which just fits.
        // Change this along with the row height.
        list.Add<FittedScroll>()._maxHeight = 276;
        dropdown.Row = rows.Control<Button>("option", 0, Look.Bright).Object.Sized(height: 26);
        dropdown.Row.Get<Button>()!.Colors!.Highlighted = Look.Lamp;
        dropdown.Row.Over("", ink, TextAlign.Left, margin: 5);
        // Both start switched off, so a new dropdown shows neither the list nor the option row.
        dropdown.Row.Active = list.Active = false;
        return dropdown;
    }

    public static Toggle Check(this SceneObject parent, string caption)
    {
        var toggle = parent.Area(caption).Object.Sized().Add<TouchArea>().Object.Add<Toggle>();
        // Only this square is the target graphic, so the press colours show on it and not on the
        // whole line. It is 22 wide, and the caption's left inset of 30 leaves 8 between them.
        var square = toggle.Object.Area("square").At(new Vector2(0, 0.5f), Vector2.Zero, new Vector2(22)).Object;
        (toggle.TargetGraphic, toggle.Colors) = (square.Paint(Look.Bright), Look.Pressable(Look.Bright));
        toggle.Mark = square.Over("✔", Look.Plain with { Color = Look.Ink }, margin: 0).Object;
        toggle.Object.Over(caption, Look.Plain, TextAlign.Left).Box.Fill(left: 30);
        return toggle;
    }

    /// <summary>Answers the content of a new view that scrolls up and down; its parent is the view.</summary>
    public static SceneObject Scroller(this SceneObject parent, string name, float spacing = Gap, float padding = 0)
    {
        var view = parent.ScrollView(name, isVertical: true);
        // Anchored to the view's top edge with the pivot in the top left corner: the content takes
        // the view's width and grows downwards as rows are added.
        var content = view.Content = view.Object.Column("content", spacing, padding).Get<Box>()!;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (Vector2.UnitY, Vector2.One, Vector2.UnitY);
        (content.SizeDelta, content.AnchoredPosition) = (Vector2.Zero, Vector2.Zero);
        content.Object.Add<ContentFitter>();
        return content.Object;
    }

    /// <summary>The same from side to side.</summary>
    public static SceneObject SideScroller(this SceneObject parent, string name, float height)
    {
        var view = parent.ScrollView(name, isVertical: false);
        var content = view.Content = view.Object.Sized(height: height).Area("content").Object.Lined<RowLayout>(Gap, 0).Get<Box>()!;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (Vector2.Zero, Vector2.UnitY, Vector2.Zero);
        (content.SizeDelta, content.AnchoredPosition) = (Vector2.Zero, Vector2.Zero);
        // The anchors already tie the height to the view, so only the width may follow the
        // children; the content then grows to the right from the left edge.
        var fitter = content.Object.Add<ContentFitter>();
        (fitter.FitsWidth, fitter.FitsHeight) = (true, false);
        return content.Object;
    }

    /// <summary>Answers the box of a new dialog; its parent darkens the screen behind it and takes all touches.</summary>
    public static SceneObject Dialog(this SceneObject canvas, string name, float width = 520, int order = DialogOrder)
    {
        var shade = canvas.Area(name).Fill().Object.InFront(order).Add<Image>();
        (shade.Sprite, shade.Color) = (Shapes.Solid, Look.Night.WithAlpha(0.75f));
        var box = shade.Object.Column("box", spacing: 14, padding: 24).Paint(Look.Inner).Object;
        // The height of 100 is only a start, as the fitter below sizes the box to its content. The
        // width stays as given, and LongText reads it.
        box.Get<Box>()!.At(Middle, Vector2.Zero, new Vector2(width, 100));
        box.Add<ContentFitter>();
        return box;
    }

    /// <summary>A dialog's text, which scrolls when it is very long.</summary>
    public static Label LongText(this SceneObject box)
    {
        var content = box.Scroller("body", padding: 2);
        content.Parent!.Sized().Add<FittedScroll>()._maxHeight = 560;
        // Takes off the dialog's padding of 24 on both sides: a box 520 wide gives a view of 472.
        // Needs a box from Dialog, and must change with its padding.
        content.Parent!.Get<Box>()!.Width = box.Get<Box>()!.Width - 48;
        return content.Text("", Look.Body);
    }

    /// <summary>A text that lies over a box.</summary>
    public static Label Over(this SceneObject box, string text, TextStyle style, TextAlign align = TextAlign.Center, float margin = 8)
    {
        // Stretches over the box by its anchors instead of asking for a size, so use it on a box
        // that does not line up its children. The margin applies to left and right only.
        var label = box.Area("caption").Fill(margin, 0, margin, 0).Object.Add<Label>();
        (label.Text, label.Style, label.Align, label.Wrap) = (text, style, align, false);
        return label;
    }

    public static T Control<T>(this SceneObject parent, string name, float width, Color face) where T : Control, new()
    {
        // The face colour is used twice, for the image and for the set of press colours made from
        // it. Callers may still change single colours on the control, as Entry and Choice do.
        var image = parent.Area(name).Object.Sized(width).Paint(face);
        var control = image.Object.Add<T>();
        (control.TargetGraphic, control.Colors) = (image, Look.Pressable(face));
        return control;
    }

    /// <summary>A light box with dark letters, which stay readable while it cannot be changed.</summary>
    private static T Entry<T>(this SceneObject parent, string name, float width) where T : Control, new()
    {
        var entry = parent.Control<T>(name, width, Look.Bright);
        entry.Colors!.Disabled = Look.Dim.WithAlpha(0.75f);
        return entry;
    }

    private static SceneObject Lined<T>(this SceneObject box, float spacing, float padding) where T : LineLayout, new()
    {
        var layout = box.Add<T>();
        (layout.Spacing, layout.Padding) = (spacing, new SliceMargins(padding, padding, padding, padding));
        (layout.StretchesAcross, layout.FitsChildren, layout.Alignment) = (true, true, Vector2.UnitY);
        return box;
    }

    /// <summary>
    /// Leaves Content unset; the caller must make the content and assign it.
    /// </summary>
    private static ScrollView ScrollView(this SceneObject parent, string name, bool isVertical)
    {
        var view = parent.Area(name).Object.Add<TouchArea>().Object.Add<ScrollView>();
        (view.IsVertical, view.IsHorizontal) = (isVertical, !isVertical);
        view.Object.Add<RectMask>();

        // Fills the view first, then one anchor is moved so that only an edge remains: a strip 6
        // wide at the right for vertical scrolling, or 6 high at the bottom for sideways
        // scrolling.
        var track = view.Object.Area("scroll bar").Fill();
        if (isVertical)
            (track.AnchorMin, track.Pivot, track.SizeDelta) = (Vector2.UnitX, new Vector2(1, 0.5f), new Vector2(6, 0));
        else
            (track.AnchorMax, track.Pivot, track.SizeDelta) = (Vector2.UnitX, new Vector2(0.5f, 0), new Vector2(0, 6));
        var bar = track.Object.Add<TouchArea>().Object.Add<ScrollBar>();
        (bar.IsVertical, bar.Handle) = (isVertical, track.Object.Area("handle").Fill());
        bar.Handle.Object.Paint(Look.Filled);
        if (isVertical)
            view.VerticalBar = bar;
        else
            view.HorizontalBar = bar;
        return view;
    }
}
