using System.Numerics;

namespace Marrowby.UI;

public static partial class Kit
{
    private const float FieldHeading = 52;

    /// <summary>Something to write into. Its heading stands above the place that it is given.</summary>
    public static TextField AddField(this SceneObject parent, string name, string headingTerm, int maxLength, bool isMultiline = false)
    {
        var place = parent.AddSurface(Surface.Paper).Object;
        place.Name = name;
        place.Add<Touchable>();
        var heading = place.AddText(TextLook.Strong.At(30).In(Palette.QuietOnNight), headingTerm, TextAlign.Left).Box;
        (heading.AnchorMin, heading.AnchorMax) = (new Vector2(0, 1), Vector2.One);
        (heading.SizeDelta, heading.AnchoredPosition) = (new Vector2(-12, FieldHeading), new Vector2(0, FieldHeading / 2));

        var window = place.AddArea("Window");
        window.Get<Box>()!.Fill(28, 18, 28, isMultiline ? 22 : 10);
        window.Add<RectMask>();
        var field = place.Add<TextField>();
        field.MaxLength = maxLength;
        field.SelectionMark = window.AddArea("Selection").Add<SelectionMark>();
        (field.SelectionMark.Sprite, field.SelectionMark.Color) = (Shapes.Solid, Palette.Blue.Light);
        field.Label = window.AddText(isMultiline ? TextLook.RunningOnPaper.At(32) : TextLook.StrongOnPaper, align: TextAlign.Left).Fill();
        if (isMultiline)
            field.Label.VerticalAlign = TextVerticalAlign.Top;
        field.IsMultiline = isMultiline;
        field.CaretMark = window.AddColor(Palette.Red.Base).PlaceAt(0, 0.5f, 0, 0, 4, 44).Box;
        return field;
    }

    /// <summary>A button that copies something and says so.</summary>
    public static StyledButton AddCopyButton(this SceneObject parent, string term, float textSize = 48)
    {
        var button = parent.AddButton(ButtonKind.Secondary, term, "icon-copy", textSize);
        button.Object.Add<CopyButton>().label = button.label!.Get<Localize>()!;
        return button;
    }
}
