using System.Numerics;

namespace Marrowby.UI;

/// <summary>
/// The game's styled controls. A screen is built from them in a few lines, in the pixels of a 1080 × 1920 screen:
/// <code>
/// var (panel, body) = panels.AddDialog&lt;RateGamePanel&gt;("UIStatic/RateGamePanel/Title", height: 840);
/// body.AddText(TextLook.Message, "UIStatic/RateGamePanel/Text").Place(60, 120, 780, 160);
/// panel.confirmButton = body.AddButton(ButtonKind.Primary, "UIStatic/RateGamePanel/Confirm").Place(200, 640, 500, 124);
/// </code>
/// What there is, always as an extension of the object that it goes into:
/// <list type="table">
/// <item><term>Whole panels</term><description><see cref="AddDialog{T}"/> (frame, ribbon, close button, motion), <see cref="AddScreen{T}"/> (covers everything), <see cref="AddCelebration{T}"/> (rays and confetti), <see cref="AddOverlay{T}"/> (an empty one)</description></item>
/// <item><term>Surfaces</term><description><see cref="AddSurface"/>: <see cref="Surface.Paper"/> cards and rows, <see cref="Surface.Inset"/> wells, <see cref="Surface.Night"/> plates, <see cref="Surface.Hologram"/>; <see cref="AddSection"/> (heading with dots), <see cref="AddRibbon"/>, <see cref="AddWindow"/> (a picture with round corners)</description></item>
/// <item><term>Buttons</term><description><see cref="AddButton"/>, <see cref="AddPriceButton"/>, <see cref="AddIconButton"/>, <see cref="AddCloseButton"/>, <see cref="AddSwitch"/>, <see cref="AddCopyButton"/>, <see cref="AddField"/> (to write into), <see cref="AddTabs"/></description></item>
/// <item><term>Numbers</term><description><see cref="AddBar"/>, <see cref="AddDial"/>, <see cref="AddAmount"/> (a currency's counter), <see cref="AddCount"/> (icon with a number), <see cref="AddBadge"/>, <see cref="AddLevel"/></description></item>
/// <item><term>Cards and lists</term><description><see cref="AddCard"/>, <see cref="AddList"/> (scrolls), <see cref="AddRow"/>, <see cref="AddColumn"/>, <see cref="AddGrid"/>, <see cref="AddTooltip"/></description></item>
/// <item><term>Plain things</term><description><see cref="AddText"/> in a <see cref="TextLook"/>, <see cref="AddPicture"/>, <see cref="AddArea"/></description></item>
/// </list>
/// Colours are in <see cref="Palette"/>. See all of it: <c>dotnet run --project player -- --controls "picture controls.png"</c>.
/// </summary>
public static partial class Kit
{
    private static readonly Vector2 Middle = new(0.5f, 0.5f);
    private static readonly Vector2 UpperLeft = new(0, 1);

    /// <summary>Places a thing by its upper left corner, counted from that of its parent, y down.</summary>
    public static T Place<T>(this T thing, float x, float y, float width, float height) where T : Component
    {
        thing.Object.Place(x, y, width, height);
        return thing;
    }

    public static SceneObject Place(this SceneObject thing, float x, float y, float width, float height)
    {
        thing.GetOrAdd<Box>().At(UpperLeft, new Vector2(x + width / 2, -y - height / 2), new Vector2(width, height), Middle);
        return thing;
    }

    /// <summary>Puts a thing relative to some point of its parent, (0, 0) being the lower left and (1, 1) the upper right one; x and y lead to the thing's middle.</summary>
    public static T PlaceAt<T>(this T thing, float anchorX, float anchorY, float x, float y, float width, float height) where T : Component
    {
        thing.Object.GetOrAdd<Box>().At(new Vector2(anchorX, anchorY), new Vector2(x, y), new Vector2(width, height), Middle);
        return thing;
    }

    /// <summary>Fills the parent, less a margin on each side.</summary>
    public static T Fill<T>(this T thing, float left = 0, float top = 0, float right = 0, float bottom = 0) where T : Component
    {
        thing.Object.GetOrAdd<Box>().Fill(left, bottom, right, top);
        return thing;
    }

    /// <summary>Gives a thing only its size; the list it stands in gives it its place.</summary>
    public static T Sized<T>(this T thing, float width, float height) where T : Component
    {
        thing.Object.GetOrAdd<Box>().Size = new Vector2(width, height);
        var element = thing.Object.GetOrAdd<LayoutElement>();
        (element.PreferredWidth, element.PreferredHeight) = (width, height);
        return thing;
    }

    /// <summary>Lets a thing take the room to spare in its row or column.</summary>
    public static T Stretched<T>(this T thing, float share = 1) where T : Component
    {
        thing.Object.GetOrAdd<LayoutElement>().Flexible = share;
        return thing;
    }

    /// <summary>An empty box over the whole of its parent.</summary>
    public static SceneObject AddArea(this SceneObject parent, string name)
    {
        var area = new SceneObject(name, parent);
        area.Add<Box>().Fill();
        return area;
    }

    /// <summary>A picture of the kit ("icon-lock") or of any other folder ("portraits/pim"). It takes no touches.</summary>
    public static Image AddPicture(this SceneObject parent, string? picture = null, Color? color = null)
    {
        var place = new SceneObject(picture is null ? "Picture" : picture[(picture.LastIndexOf('/') + 1)..], parent);
        place.Add<Box>();
        var image = place.Add<Image>();
        image.TakesTouches = false;
        image.Color = color ?? Color.White;
        if (picture is null)
            return image;
        image.Sprite = Picture(picture);
        image.KeepAspect = image.Sprite.Slices.IsEmpty;
        image.SetNativeSize();
        return image;
    }

    /// <summary>A plain colour over all of the parent.</summary>
    public static Image AddColor(this SceneObject parent, Color color)
    {
        var image = parent.AddPicture(null, color).Fill();
        image.Sprite = Shapes.Solid;
        return image;
    }

    /// <summary>A small picture repeated over all of the parent.</summary>
    public static Image AddPattern(this SceneObject parent, string picture, Color? color = null)
    {
        var image = parent.AddPicture(picture, color).Fill();
        image.KeepAspect = false;
        image.Tiled = true;
        return image;
    }

    /// <summary>A moving figure that stands on a point of its parent, counted as <see cref="Place{T}"/> does.</summary>
    public static Skeleton AddFigure(this SceneObject parent, string id, float x, float y, float scale = 1, string animation = "idle", bool looksLeft = false)
    {
        parent.AddPicture("shadow").Place(x - 80 * scale, y - 15 * scale, 160 * scale, 30 * scale);
        var place = new SceneObject(id, parent) { LocalScale = new Vector2(scale) };
        place.Place(x, y, 0, 0);
        var figure = place.Add<Skeleton>();
        figure.Data = Engine.Assets.System.Find("figure:" + id) as SkeletonData;
        figure.StartAnimation = animation;
        figure.Flip = looksLeft;
        figure.IsUnscaled = true;
        return figure;
    }

    /// <summary>A text in the player's language; without a term the screen writes it itself.</summary>
    public static Label AddText(this SceneObject parent, TextStyle look, string? term = null, TextAlign align = TextAlign.Center)
    {
        var place = new SceneObject(string.IsNullOrEmpty(term) ? "Text" : term[(term.LastIndexOf('/') + 1)..], parent);
        place.Add<Box>();
        var label = place.Add<Label>();
        label.Style = look;
        label.Align = align;
        if (term is not null)
            place.Add<Localize>().Term = term;
        return label;
    }

    /// <summary>A picture inside a text, to be followed by more text.</summary>
    public static string InText(string picture, int percent = 115) => InText(Picture(picture), percent);

    public static string InText(Sprite? picture, int percent = 115) => picture is null ? "" : $"<size={percent}%><sprite={picture.Name}></size><size=50%>\u00A0</size>";

    public static Sprite Picture(string name) => Engine.Assets.Picture(name.Contains('/') ? name : "ui/" + name);
}
