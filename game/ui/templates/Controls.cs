using System.Numerics;

namespace Marrowby.UI;

/// <summary>Builds the controls that every screen is made of. Sizes are design pixels; a new part fills its parent until it is placed.</summary>
public static class Controls
{
    public static Box AddBox(this SceneObject parent, string name) => new SceneObject(name, parent).Add<Box>().Fill();

    /// <summary>A picture of the content; one that can be stretched keeps its corners.</summary>
    public static Image AddPicture(this SceneObject parent, string name, string? picture = null)
    {
        var image = parent.AddBox(name).Object.Add<Image>();
        image.Sprite = picture is null ? null : Engine.Assets.Picture(picture);
        return image;
    }

    public static Label AddText(this SceneObject parent, string name, TextStyle style, string text = "")
    {
        var label = parent.AddBox(name).Object.Add<Label>();
        label.Style = style;
        label.Text = text;
        return label;
    }

    /// <summary>A text that follows the player's language.</summary>
    public static Label AddTerm(this SceneObject parent, string name, TextStyle style, string term)
    {
        var label = parent.AddText(name, style);
        label.Object.Add<Localize>().Term = term;
        return label;
    }

    /// <summary>A button of the kit: "primary", "buy", "secondary", "danger", "event" or "square-danger".</summary>
    public static BaseButton AddButton(this SceneObject parent, string name, string kind) => parent.AddButton<BaseButton>(name, kind);

    public static TButton AddButton<TButton>(this SceneObject parent, string name, string kind) where TButton : BaseButton, new()
    {
        var place = parent.AddBox(name).Object;
        place.Add<Touchable>();
        place.Add<StateAnimator>().Table = ButtonMotion.Table;
        var face = place.AddPicture("Face", "ui/button-" + kind);
        face.TakesTouches = false;
        var button = place.Add<TButton>();
        button.targetImage = face;
        var pressed = $"ui/button-{kind}-pressed";
        button.stateSprites = new ButtonStateSprites(
            face.Sprite, Engine.Assets.System.HasPicture(pressed) ? Engine.Assets.Picture(pressed) : null, Engine.Assets.Picture("ui/button-disabled"));
        return button;
    }

    /// <summary>Writes a term on a button, with an icon of the kit before it if asked.</summary>
    public static BaseButton WithLabel(this BaseButton button, string term, float size, string? icon = null)
    {
        var label = button.Object.AddTerm("Label", TextStyles.Button(size), term);
        label.Box.Fill(24, 14, 24, 4);
        if (icon is not null)
            label.Object.Add<IconBeforeText>().Icon = icon;
        return button;
    }

    /// <summary>Puts a part at the top of its parent's middle, or wherever the anchor says.</summary>
    public static TPart At<TPart>(this TPart part, float x, float y, float width, float height, Vector2? anchor = null) where TPart : Component
    {
        var at = anchor ?? new Vector2(0.5f, 1);
        part.Object.GetOrAdd<Box>().At(at, new Vector2(x, -y), new Vector2(width, height));
        return part;
    }
}

/// <summary>Sets an icon of the kit before a text that follows the player's language.</summary>
public sealed class IconBeforeText : Component
{
    [Stored] public string Icon = "";

    protected override void Created()
    {
        if (Get<Localize>() is not { } localize)
            return;
        localize.Modify += text => text.Translation = $"<sprite=ui/{Icon}> {text.Translation}";
        localize.Refresh();
    }
}
