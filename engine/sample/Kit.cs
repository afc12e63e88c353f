/*
 * Holds the shared text styles and the extension methods that create a child object with its
 * component in one call. Picture, Text and Press all build on Box, so everything they make has a
 * box to place. They return the component rather than the object, and callers go on through its
 * Box or Object.
 */
using System.Numerics;

namespace Engine.Sample;

/// <summary>Short ways to build a canvas's objects.</summary>
internal static class Kit
{
    public static readonly TextStyle Title = new() { Font = "Bangers-Regular", Size = 60, Outline = 11, Drop = 4, Tracking = 0.03f };
    /// <summary>
    /// Within this class the bare name Button in an expression means this style, as in Press.
    /// </summary>
    public static readonly TextStyle Button = new() { Font = "Bangers-Regular", Size = 44, Outline = 8.4f, Drop = 4, Tracking = 0.03f };
    public static readonly TextStyle Price = new() { Font = "Nunito-Black", Size = 34, Outline = 6.8f };
    public static readonly TextStyle Amount = new() { Font = "Nunito-Black", Size = 38 };
    public static readonly TextStyle Running = new() { Size = 30, LineHeight = 40, Color = Color.Parse("#17112E") };
    public static readonly TextStyle Small = new() { Font = "Nunito-Black", Size = 25, Color = Color.Parse("#8A6A3A") };

    /// <summary>A disc that can be stretched to a bar with round ends.</summary>
    public static readonly Sprite Capsule = new("capsule", new Vector2(12)) { Page = Shapes.Disc.Page, Source = Shapes.Disc.Source, Slices = new SliceMargins(6, 6, 6, 6) };

    public static readonly Vector2 Middle = new(0.5f, 0.5f);

    public static Box Box(this SceneObject parent, string name) => new SceneObject(name, parent).Add<Box>();

    public static Image Picture(this SceneObject parent, string name, string picture)
    {
        var image = parent.Box(name).Object.Add<Image>();
        image.Sprite = Assets.Picture(picture);
        return image;
    }

    public static Label Text(this SceneObject parent, string text, TextStyle style, TextAlign align = TextAlign.Center)
    {
        // Fills the parent until the caller places the box otherwise.
        var label = parent.Box("text").Fill().Object.Add<Label>();
        label.Style = style;
        label.Align = align;
        label.Text = text;
        return label;
    }

    /// <summary>A button of the kit; its name is its text.</summary>
    public static PressButton Press(this SceneObject parent, string kind, string text)
    {
        // Each kind needs two pictures: the plain one and one ending in "-pressed".
        var face = parent.Picture(text, $"ui/button-{kind}");
        var button = face.Object.Add<PressButton>();
        (button.Up, button.Down) = (face.Sprite, Assets.Picture($"ui/button-{kind}-pressed"));
        button.Text = face.Object.Text(text, Button);
        // The same margins as the released state in StateChanged; change both together, or the
        // text jumps after the first press.
        button.Text.Box.Fill(16, 18, 16, 8);
        return button;
    }
}

/// <summary>A button whose face drops when it is pressed, and its text with it.</summary>
internal sealed class PressButton : Button
{
    [Stored] public Sprite? Up;
    [Stored] public Sprite? Down;
    [Stored] public Label? Text;

    protected override void StateChanged()
    {
        var isDown = State == ControlState.Pressed;
        // Needs an Image on the same object, which Press provides by adding the button to the
        // picture.
        Get<Image>()!.Sprite = isDown ? Down : Up;
        // Both states add up to 26 (18 + 8 and 10 + 16), so the text keeps its height and only
        // shifts by 8. Text is null until Press has set it.
        Text?.Box.Fill(16, isDown ? 10 : 18, 16, isDown ? 16 : 8);
    }
}
