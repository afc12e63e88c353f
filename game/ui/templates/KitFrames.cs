using System.Numerics;

namespace Marrowby.UI;

/// <summary>What lists, texts and pictures lie on. Never put one on another of the same kind.</summary>
public enum Surface
{
    /// <summary>A whole dialog, with a brass rim.</summary>
    Main,

    /// <summary>Cards, goals, list rows; ink text.</summary>
    Paper,

    /// <summary>A well for lists, text fields and grids.</summary>
    Inset,

    /// <summary>Plates and rows on dark screens.</summary>
    Night,
    Hologram,

    /// <summary>What the selected tab shows.</summary>
    Tabs,
}

/// <summary>A dialog under construction: the panel, the frame that its content goes into, and its title.</summary>
public readonly record struct Dialog<T>(T Panel, SceneObject Body, Caption Title) where T : Component, IPanel
{
    public void Deconstruct(out T panel, out SceneObject body) => (panel, body) = (Panel, Body);
}

public static partial class Kit
{
    /// <summary>
    /// A dialog in the middle of the screen, asleep until it is shown: the world darkens, the frame pops in. It is named after its class,
    /// as its sounds and the flows know it. It waits for other dialogs; set its priority if it should not.
    /// </summary>
    public static Dialog<T> AddDialog<T>(this SceneObject panels, string titleTerm = "", float height = 900, float width = 1000, bool hasCross = false)
        where T : Component, IPanel, new()
    {
        var panel = panels.AddOverlay<T>();
        var dim = panel.Object.AddColor(Palette.Dim).Fill(-20, -20, -20, -20);
        dim.Object.Name = "Dim";
        dim.TakesTouches = true;
        var hooks = Furnish(panel, PanelMotion.Dialog);

        var body = new SceneObject("Frame", panel.Object);
        body.Add<Box>().At(Middle, Vector2.Zero, new Vector2(width, height));
        body.Add<CanvasGroup>();
        body.Add<LessonPage>();
        var frame = body.AddSurface(Surface.Main).Fill();
        frame.TakesTouches = true;
        var ribbon = body.AddRibbon(titleTerm).PlaceAt(0.5f, 1, 0, 0, 0, 96);
        if (hasCross)
            hooks.CloseButton = body.AddCloseButton();
        var covered = AddCovered(panel.Object, body);
        covered.shade = panel.Object.AddColor(Palette.Dim).Fill(-20, -20, -20, -20).Object;
        covered.shade.Active = false;
        return new Dialog<T>(panel, body, ribbon);
    }

    /// <summary>
    /// A panel over the whole screen, asleep until it is shown: masonry, a ribbon, and a body 1080 wide that ends where the bar at the
    /// bottom begins and is higher on higher screens.
    /// </summary>
    public static Dialog<T> AddScreen<T>(this SceneObject panels, string titleTerm = "", float bottom = 198) where T : Component, IPanel, new()
    {
        var panel = panels.AddOverlay<T>();
        // It reaches beyond the top, from where it slides in.
        var back = panel.Object.AddPattern("masonry-tile").Fill(-20, -140, -20, -20);
        back.TakesTouches = true;
        back.Object.Name = "Masonry";
        // The wall darkens towards the top, behind the amounts and the ribbon.
        var shade = back.Object.AddPicture("fade-up", Color.White.WithAlpha(0.95f)).Fill();
        (shade.KeepAspect, shade.Box.AnchorMin, shade.Object.LocalScale) = (false, new Vector2(0, 0.65f), new Vector2(1, -1));
        panel.Object.AddDusk(0.7f);
        Furnish(panel, PanelMotion.Screen);
        panel.Object.Add<CanvasGroup>();

        var body = new SceneObject("Frame", panel.Object);
        var box = body.Add<Box>();
        box.AnchorMin = new Vector2(0.5f, 0);
        box.AnchorMax = new Vector2(0.5f, 1);
        box.SizeDelta = new Vector2(1080, -bottom);
        box.AnchoredPosition = new Vector2(0, bottom / 2);
        body.Add<CanvasGroup>();
        AddCovered(panel.Object, body);
        return new Dialog<T>(panel, body, body.AddRibbon(titleTerm).PlaceAt(0.5f, 1, 0, -166, 0, 96));
    }

    /// <summary>An empty panel over the whole screen, asleep until it is shown.</summary>
    public static T AddOverlay<T>(this SceneObject panels) where T : Component, IPanel, new()
    {
        var place = panels.AddArea(typeof(T).Name);
        place.Active = false;
        return place.Add<T>();
    }

    public static Image AddSurface(this SceneObject parent, Surface surface) => parent.AddPicture(surface switch
    {
        Surface.Main => "panel-main",
        Surface.Paper => "panel-paper",
        Surface.Inset => "panel-inset",
        Surface.Night => "panel-dark",
        Surface.Hologram => "panel-holo",
        _ => "panel-tabs",
    });

    /// <summary>A ribbon as wide as its text needs: "ribbon-title", "ribbon-gold", "ribbon-defeat".</summary>
    public static Ribbon AddRibbon(this SceneObject parent, string term = "", string picture = "ribbon-title")
    {
        var plate = parent.AddPicture(picture);
        plate.Object.Name = "Ribbon";
        var ribbon = plate.Object.Add<Ribbon>();
        ribbon.label = plate.Object.AddText(TextLook.Title, term).Fill(64, 8, 64, 14);
        return ribbon;
    }

    /// <summary>A heading with a row of dots to the end of the line; what is added to it stands behind the dots.</summary>
    public static Caption AddSection(this SceneObject parent, string term = "")
    {
        var line = parent.AddRow(16);
        line.Object.Name = "Section";
        var label = line.Object.AddText(TextLook.Section, term, TextAlign.Left);
        label.Wrap = false;
        line.Object.AddPattern("dot-line").Sized(0, 6).Stretched();
        return Captioned(line.Object, label);
    }

    /// <summary>Rays in one hue over all of the parent, with dots at their foot.</summary>
    public static Rays AddRays(this SceneObject parent, Hue hue, Func<SceneObject, Image>? addBeams = null)
    {
        var place = parent.AddArea("Rays");
        var rays = place.Add<Rays>();
        rays.back = place.AddColor(hue.Shade);
        rays.beams = addBeams?.Invoke(place) ?? place.AddPicture("rays").Fill();
        rays.beams.KeepAspect = false;
        place.AddPattern("halftone-tile", Color.White.WithAlpha(0.16f)).Box.AnchorMax = new Vector2(1, 0.42f);
        rays.Show(hue);
        return rays;
    }

    /// <summary>A window with rays and a glow, and before them what it is all about. Answers that picture's frame.</summary>
    public static FramedPicture AddShowcase(this SceneObject parent, Hue hue, string? picture = null)
    {
        var window = parent.AddWindow(picture);
        window.picture.KeepAspect = true;
        var glass = window.picture.Object.Parent!;
        var glow = glass.AddPicture("glow", Color.White.WithAlpha(0.6f)).Fill();
        glow.Object.SiblingIndex = 0;
        glass.AddRays(hue).Object.SiblingIndex = 0;
        return window;
    }

    /// <summary>A picture in a window with round corners and an ink frame, which cut what is too wide or too high.</summary>
    public static FramedPicture AddWindow(this SceneObject parent, string? picture = null)
    {
        var window = parent.AddArea("Window");
        var glass = window.AddArea("Glass");
        glass.Add<SpriteMask>().Sprite = Picture("window");
        var framed = window.Add<FramedPicture>();
        framed.picture = glass.AddPicture(picture).Fill();
        (framed.picture.KeepAspect, framed.picture.CoversBox) = (false, true);
        window.AddPicture("window-frame").Fill(-4, -4, -4, -4);
        return framed;
    }

    private static CoveredLook AddCovered(SceneObject panel, SceneObject frame)
    {
        var covered = panel.Add<CoveredLook>();
        covered.frame = frame;
        return covered;
    }

    private static Caption Captioned(SceneObject place, Label label)
    {
        var caption = place.Add<Caption>();
        caption.label = label;
        return caption;
    }

    private static IPanelHooks Furnish(IPanel panel, AnimatorTable motion)
    {
        var hooks = (IPanelHooks)panel;
        hooks.Priority = DisplayPriority.Medium;
        hooks.Object.Add<StateAnimator>().Table = motion;
        hooks.HidesWithAnimation = true;
        return hooks;
    }
}
