using System.Numerics;

namespace Marrowby.UI;

public static partial class Kit
{
    /// <summary>Children side by side, each as wide as its content; give a <see cref="LayoutElement"/> to one that takes the rest.</summary>
    public static RowLayout AddRow(this SceneObject parent, float spacing = 16) => AddLine<RowLayout>(parent, "Row", spacing, new Vector2(0, 0.5f));

    /// <summary>Children below each other, all as wide as the column.</summary>
    public static ColumnLayout AddColumn(this SceneObject parent, float spacing = 16)
    {
        var column = AddLine<ColumnLayout>(parent, "Column", spacing, new Vector2(0.5f, 1));
        column.StretchesAcross = true;
        return column;
    }

    public static GridLayout AddGrid(this SceneObject parent, float cellWidth, float cellHeight, float spacing = 16, int columns = 0)
    {
        var place = parent.AddArea("Grid");
        var grid = place.Add<GridLayout>();
        grid.CellSize = new Vector2(cellWidth, cellHeight);
        grid.Spacing = new Vector2(spacing);
        grid.Columns = columns;
        return grid;
    }

    /// <summary>
    /// A view that scrolls what is put into its content: a column, unless a grid's cells are given. Set the view's place; its content
    /// grows with its children.
    /// </summary>
    public static ScrollView AddList(this SceneObject parent, float spacing = 16, Vector2? cells = null, float padding = 16)
    {
        var place = parent.AddArea("List");
        place.Add<TouchArea>();
        place.Add<RectMask>();
        var view = place.Add<ScrollView>();
        LayoutGroup content = cells is { } size ? place.AddGrid(size.X, size.Y, spacing) : place.AddColumn(spacing);
        content.Object.Name = "Content";
        content.Padding = new SliceMargins(padding, padding, padding, padding);
        content.Alignment = new Vector2(0.5f, 1);
        var box = content.Object.Get<Box>()!;
        box.AnchorMin = new Vector2(0, 1);
        box.AnchorMax = Vector2.One;
        box.Pivot = new Vector2(0.5f, 1);
        box.SizeDelta = box.AnchoredPosition = Vector2.Zero;
        content.Object.Add<ContentFitter>();
        view.Content = box;
        return view;
    }

    /// <summary>A card 220 by 280 or larger; it shows nothing until it is told what.</summary>
    public static CardFace AddCard(this SceneObject parent)
    {
        var card = parent.AddCardFrame<CardFace>();
        var place = card.Object;
        card.selection = place.AddPicture("card-selected").Fill(-10, -10, -10, -10).Object;
        card.selection.SiblingIndex = 0;
        card.lockMark = card.rays.Object.Parent!.AddPicture("icon-lock").PlaceAt(0.5f, 0.5f, 0, 0, 76, 76).Object;
        card.copies = place.AddBar(BarKind.Units).AtFoot(29, 34);
        card.remark = place.AddText(TextLook.CardRemark).AtFoot(29, 34);
        card.level = place.AddLevel();
        card.newBadge = place.AddNewMark().PlaceAt(1, 1, -34, 2, 116, 80).Object;
        card.upgradeArrow = place.AddPicture("goal-upgrade").PlaceAt(1, 1, -12, -8, 56, 56).Object;
        foreach (var mark in new[] { card.selection, card.lockMark, card.remark.Object, card.level.Object, card.newBadge, card.upgradeArrow })
            mark.Active = false;
        return card;
    }

    /// <summary>The frame alone, with portrait and name; its foot has room for one line more.</summary>
    public static T AddCardFrame<T>(this SceneObject parent) where T : CardFrame, new()
    {
        var place = new SceneObject("Card", parent);
        place.Add<Box>().Size = new Vector2(236, 300);
        var card = place.Add<T>();
        card.frame = place.AddPicture("card-common").Fill();
        var window = place.AddArea("Window");
        window.Get<Box>()!.Fill(23, 85, 23, 25);
        card.rays = window.AddRays(Palette.Common);
        card.portrait = window.AddPicture().Fill();
        card.portrait.KeepAspect = true;
        card.title = place.AddText(TextLook.Button.At(31) with { Drop = 0 }).AtFoot(63, 36, margin: 12);
        card.title.Wrap = false;
        return card;
    }

    /// <summary>Puts a line across the foot of a card.</summary>
    public static T AtFoot<T>(this T thing, float middle, float height, float margin = 20) where T : Component
    {
        var box = thing.Object.GetOrAdd<Box>();
        box.AnchorMin = Vector2.Zero;
        box.AnchorMax = new Vector2(1, 0);
        box.SizeDelta = new Vector2(-2 * margin, height);
        box.AnchoredPosition = new Vector2(0, middle);
        return thing;
    }

    /// <summary>A small white text that opens above its owner, or below it, on a tap and closes by itself. It is as large as its text, up to a width.</summary>
    public static Tooltip AddTooltip(this SceneObject owner, float width = 420, bool isBelow = false)
    {
        var place = new SceneObject("Tooltip", owner);
        var end = isBelow ? 0 : 1;
        place.Add<Box>().At(new Vector2(0.5f, end), new Vector2(0, isBelow ? -24 : 24), new Vector2(width, 0), new Vector2(0.5f, 1 - end));
        var tooltip = place.Add<Tooltip>();
        tooltip.overrideSortOrder = true;
        tooltip.sortOrder = 50;
        tooltip.animator = place.Add<StateAnimator>();
        tooltip.animator.Table = TooltipMotion;
        var bubble = place.AddArea("Bubble");
        bubble.Add<CanvasGroup>().Alpha = 0;
        bubble.AddPicture("tooltip").Fill();
        var arrow = bubble.AddPicture("tooltip-arrow").PlaceAt(0.5f, 1 - end, 0, isBelow ? 3 : -3, 48, 30);
        arrow.Object.LocalScale = new Vector2(1, isBelow ? -1 : 1);
        (tooltip.bubble, tooltip.arrow) = (bubble.Get<Box>(), arrow.Box);
        var lines = bubble.AddColumn(0);
        lines.Object.Get<Box>()!.Fill(28, 18, 28, 10);
        lines.Alignment = Middle;
        tooltip.title = lines.Object.AddText(TextLook.StrongOnPaper.At(30));
        tooltip.description = lines.Object.AddText(TextLook.RunningOnPaper.At(27));
        return tooltip;
    }

    /// <summary>A click on what is no button opens a few words below or above it; the more lines, the longer they stay.</summary>
    public static void AddHint(this SceneObject owner, string term, float width = 560, int lines = 3, bool isBelow = true)
    {
        var place = owner.AddArea("Hint");
        place.SiblingIndex = 0;
        place.Add<Touchable>();
        var hint = place.Add<Hint>();
        (hint.term, hint.tooltip) = (term, place.AddTooltip(width, isBelow));
        hint.tooltip.toolTipAutoCloseTime = 2 * lines;
    }

    private static readonly HostLocal<Material> InkMaterial = new(static () => OneColor(Palette.Ink));
    private static readonly HostLocal<Material> WhiteMaterial = new(static () => OneColor(Color.White));

    /// <summary>Draws a picture as a shape of ink: something that is still a secret.</summary>
    public static Material Silhouette => InkMaterial.Value;

    /// <summary>Draws a picture as a shape of light.</summary>
    public static Material Flash => WhiteMaterial.Value;

    private static Material OneColor(Color color)
    {
        var material = new Material(Shaders.Picture);
        material.Set("_UpgradeColour", color);
        material.Set("_UpgradeColOverride", 1);
        return material;
    }

    private static readonly AnimatorTable TooltipMotion = new AnimatorTable()
        .Bool("tooltipActive")
        .State("Hidden", new MotionClip("Hidden", 0.1f).Fade("Bubble", (0, 0)))
        .State("Shown", new MotionClip("Shown", 0.16f)
            .Fade("Bubble", (0, 0), (0.08f, 1))
            .Move<SceneObject>("Bubble", static (bubble, scale) => bubble.LocalScale = new Vector2(scale), Ease.OutBack, (0, 0.8f), (0.16f, 1)))
        .Go("Hidden", "Shown", "tooltipActive")
        .Go("Shown", "Hidden", "!tooltipActive");

    private static T AddLine<T>(SceneObject parent, string name, float spacing, Vector2 alignment) where T : LineLayout, new()
    {
        var line = parent.AddArea(name).Add<T>();
        line.Spacing = spacing;
        line.FitsChildren = true;
        line.Alignment = alignment;
        return line;
    }
}
