using System.Numerics;

namespace Marrowby.UI;

/// <summary>What a bar measures, which decides its colour.</summary>
public enum BarKind
{
    /// <summary>Goals and one's own health: green.</summary>
    Goal,

    /// <summary>Units of a room, copies of a card, loading: teal.</summary>
    Units,

    /// <summary>Progress of an episode: amber.</summary>
    Episode,

    /// <summary>Health of an enemy: red.</summary>
    Enemy,
}

public static partial class Kit
{
    /// <summary>A bar with a text in its middle; with a ghost it shows losses.</summary>
    public static Bar AddBar(this SceneObject parent, BarKind kind, bool hasGhost = false)
    {
        var place = new SceneObject("Bar", parent);
        place.Add<Box>().Size = new Vector2(240, 40);
        var bar = place.Add<Bar>();
        place.AddPicture("bar-frame").Fill();
        bar.ghost = hasGhost ? AddFill("bar-fill-ghost") : null;
        bar.fill = AddFill("bar-fill-" + kind.ToString().ToLowerInvariant());
        bar.text = place.AddText(TextLook.Small).Fill(8, 0, 8, 0);
        return bar;

        Image AddFill(string picture)
        {
            var fill = place.AddPicture(picture).Fill(6, 6, 6, 6);
            fill.Fill = FillKind.Horizontal;
            fill.FillAmount = 0;
            return fill;
        }
    }

    public static Dial AddDial(this SceneObject parent, string? picture = null)
    {
        var place = new SceneObject("Dial", parent);
        place.Add<Box>().Size = new Vector2(112, 112);
        place.AddPicture("dial-frame").Fill();
        var dial = place.Add<Dial>();
        dial.ring = place.AddPicture("dial-fill").Fill();
        dial.ring.Fill = FillKind.Radial;
        // The picture is white, so that a dial can flash.
        dial.ring.Color = Palette.Teal.Base;
        dial.icon = place.AddPicture(picture).PlaceAt(0.5f, 0.5f, 0, 0, 60, 60);
        return dial;
    }

    /// <summary>A currency's counter as in the bar at the top: picture, rolling amount, and a plus for those that can be bought.</summary>
    public static AmountCounter AddAmount(this SceneObject parent, string picture)
    {
        var place = new SceneObject("Amount", parent);
        place.Add<Box>().Size = new Vector2(290, 68);
        place.AddPicture("panel-hud").Fill();
        var counter = place.Add<AmountCounter>();
        counter.icon = place.AddPicture(picture).PlaceAt(0, 0.5f, 34, 0, 84, 84);
        counter.text = place.AddText(TextLook.Amount, align: TextAlign.Left).Fill(82, 0, 12, 0);
        return counter;
    }

    /// <summary>A picture with a number beside it.</summary>
    public static Caption AddCount(this SceneObject parent, string picture, TextStyle? look = null)
    {
        var row = parent.AddRow(8);
        row.Object.Name = "Count";
        var style = look ?? TextLook.Strong;
        row.Object.AddPicture(picture).Sized(style.Size * 1.35f, style.Size * 1.35f);
        return Captioned(row.Object, row.Object.AddText(style, align: TextAlign.Left));
    }

    /// <summary>Half over the upper right corner of its owner; hidden until there is something to tell.</summary>
    public static Badge AddBadge(this SceneObject owner)
    {
        var place = new SceneObject("Badge", owner) { Active = false };
        place.Add<Box>().At(Vector2.One, new Vector2(-8, -8), new Vector2(52, 52), Middle);
        var badge = place.Add<Badge>();
        badge.plate = place.AddPicture("badge-count").Fill();
        badge.text = place.AddText(TextLook.Strong.At(28)).Fill(4, 0, 4, 2);
        return badge;
    }

    /// <summary>The hexagon with a level, on the upper left corner of its owner.</summary>
    public static Caption AddLevel(this SceneObject owner, float size = 70)
    {
        var plate = owner.AddPicture("badge-level").PlaceAt(0, 1, 17, -17, size, size);
        return Captioned(plate.Object, plate.Object.AddText(TextLook.Strong.At(size * 0.43f)).Fill());
    }

    /// <summary>The burst that says "New!".</summary>
    public static Caption AddNewMark(this SceneObject parent)
    {
        var plate = parent.AddPicture("badge-new");
        var text = plate.Object.AddText(TextLook.Button.At(31).In(Palette.Red.Shade) with { Outline = 0, Drop = 0 }, "UIStatic/Common/New").Fill(18, 10, 18, 10);
        text.Object.LocalRotation = -8;
        return Captioned(plate.Object, text);
    }

    /// <summary>A dark pill for a short number or word beside a heading.</summary>
    public static Caption AddPill(this SceneObject parent, string? term = null)
    {
        var plate = parent.AddPicture("pill").Sized(92, 48);
        return Captioned(plate.Object, plate.Object.AddText(TextLook.Strong.At(28), term).Fill(14, 0, 14, 0));
    }

    /// <summary>An amber note on the corner of something: "Best value".</summary>
    public static Caption AddSticker(this SceneObject parent, string? term = null)
    {
        var plate = parent.AddPicture("sticker").Sized(160, 52);
        plate.Object.Name = "Sticker";
        return Captioned(plate.Object, plate.Object.AddText(TextLook.StrongOnPaper.At(27), term).Fill(14, 0, 14, 0));
    }
}
