using System.Numerics;

namespace Marrowby.UI;

/// <summary>What a button is for, which decides its colour.</summary>
public enum ButtonKind
{
    /// <summary>The one thing to do on this screen.</summary>
    Primary,

    /// <summary>Wherever a price is paid.</summary>
    Buy,
    Secondary,
    Danger,

    /// <summary>Live events.</summary>
    Event,

    /// <summary>Only for icon buttons.</summary>
    Night,

    /// <summary>Only for icon buttons.</summary>
    Hologram,
}

public static partial class Kit
{
    private const float Rim = 6;
    private const float Lip = 18;

    /// <summary>A button with a label, and a picture before it if wanted. Heights from 94; the label grows with the button.</summary>
    public static StyledButton AddButton(this SceneObject parent, ButtonKind kind, string term = "", string? picture = null, float textSize = 48)
    {
        var button = Plate(parent, "button-" + NameOf(kind), term);
        button.unaffordableSprites = SpritesOf("button-unaffordable");
        button.label = button.face!.Object.AddText(TextLook.Button.At(textSize), term).Fill(18, 0, 18, 0);
        if (picture is not null)
            button.label.Get<Localize>()!.Form = InText(picture) + "{0}";
        return button;
    }

    /// <summary>A button with a label above a price; without a label it shows the price alone. The price comes with <see cref="StyledButton.SetPrice"/>.</summary>
    public static StyledButton AddPriceButton(this SceneObject parent, string? term = null, ButtonKind kind = ButtonKind.Buy, float textSize = 48)
    {
        if (term is null)
        {
            var plain = AddButton(parent, kind);
            plain.label!.Style = TextLook.Price.At(textSize);
            plain.price = plain.label;
            return plain;
        }
        var button = AddButton(parent, kind, term, null, textSize);
        Share(button.label!, 0.45f, 1);
        button.price = button.face!.Object.AddText(TextLook.Price.At(textSize * 0.85f)).Fill(18, 0, 18, 0);
        Share(button.price, 0, 0.52f);
        return button;

        static void Share(Label label, float bottom, float top)
        {
            label.Box.AnchorMin = new Vector2(0, bottom);
            label.Box.AnchorMax = new Vector2(1, top);
        }
    }

    /// <summary>A square button with a picture.</summary>
    public static StyledButton AddIconButton(this SceneObject parent, string picture, ButtonKind kind = ButtonKind.Secondary)
    {
        var name = NameOf(kind) == "secondary" ? "button-square" : "button-square-" + NameOf(kind);
        var button = Plate(parent, name, picture, "button-square-disabled");
        var box = button.face!.Object.AddPicture(picture).Fill().Box;
        box.AnchorMin = new Vector2(0.1f, 0.02f);
        box.AnchorMax = new Vector2(0.9f, 0.96f);
        return button;
    }

    /// <summary>Lets a small button be hit as easily as a large one.</summary>
    public static StyledButton Widen(this StyledButton button, float size)
    {
        var reach = new SceneObject("Reach", button.Object);
        reach.Add<Box>().At(Middle, Vector2.Zero, new Vector2(size));
        reach.Add<Touchable>();
        return button;
    }

    /// <summary>The red cross on the upper right corner of a frame.</summary>
    public static StyledButton AddCloseButton(this SceneObject parent)
    {
        var button = parent.AddIconButton("icon-close", ButtonKind.Danger).PlaceAt(1, 1, -22, -22, 88, 88);
        button.Object.Name = "Close";
        button.Get<ButtonPressAudio>()!.groupId = "UI_ButtonBack";
        return button;
    }

    /// <summary>Something that is on or off.</summary>
    public static Toggle AddSwitch(this SceneObject parent, string name)
    {
        var place = new SceneObject(name, parent);
        place.Add<Box>().Size = new Vector2(140, 80);
        place.Add<Touchable>();
        var toggle = place.Add<Switch>();
        toggle.OffMark = place.AddPicture("toggle-off").Fill().Object;
        toggle.Mark = place.AddPicture("toggle-on").Fill().Object;
        return toggle;
    }

    /// <summary>Tabs side by side; what they switch lies on a <see cref="Surface.Tabs"/> that is added after them and covers their feet by 20.</summary>
    public static TabBar AddTabs(this SceneObject parent, params string[] terms)
    {
        var bar = new SceneObject("Tabs", parent).Add<TabBar>();
        bar.Object.Add<Box>();
        for (var i = 0; i < terms.Length; i++)
        {
            var tab = Plate(bar.Object, "tab-idle", terms[i], "tab-idle", "tab-idle");
            var box = tab.Object.Get<Box>()!;
            box.AnchorMin = new Vector2((float)i / terms.Length, 0);
            box.AnchorMax = new Vector2((i + 1f) / terms.Length, 1);
            box.SizeDelta = new Vector2(-4, 0);
            tab.label = tab.face!.Object.AddText(TextLook.Idle, terms[i]).Fill(20, 6, 20, 0);
            bar.tabs.Add(tab);
        }
        return bar;
    }

    private static StyledButton Plate(SceneObject parent, string picture, string name, string disabled = "button-disabled", string? pressed = null) =>
        parent.AddPlate<StyledButton>(picture, name, disabled, pressed);

    /// <summary>A bare button of any class, to be furnished by whoever needs a special one.</summary>
    public static T AddPlate<T>(this SceneObject parent, string picture, string name = "", string disabled = "button-disabled", string? pressed = null)
        where T : StyledButton, new()
    {
        var place = new SceneObject(name.Length == 0 ? "Button" : name[(name.LastIndexOf('/') + 1)..], parent);
        place.Add<Box>().Size = new Vector2(200, 104);
        place.Add<Touchable>();
        var plate = place.Add<Image>();
        plate.TakesTouches = false;
        place.Add<StateAnimator>().Table = ButtonMotion.Table;
        var button = place.Add<T>();
        place.Add<ButtonPressAudio>();
        button.targetImage = plate;
        button.stateSprites = button.affordableSprites = SpritesOf(picture, disabled, pressed);
        plate.Sprite = button.stateSprites.DefaultSprite;
        button.shine = place.AddPicture(color: Color.White.WithAlpha(0.15f)).Fill();
        (button.shine.IsLight, button.shine.Object.Active) = (true, false);
        var face = place.AddArea("Face");
        button.faceGroup = face.Add<CanvasGroup>();
        button.face = face.Get<Box>()!;
        face.Get<Box>()!.Fill(Rim, Lip, Rim, Rim);
        return button;
    }

    public static ButtonStateSprites SpritesOf(string name, string disabled = "button-disabled", string? pressed = null) =>
        new(Picture(name), Picture(pressed ?? name + "-pressed"), Picture(disabled));

    private static string NameOf(ButtonKind kind) => kind.ToString().ToLowerInvariant();
}
