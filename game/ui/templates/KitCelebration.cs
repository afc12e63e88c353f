using System.Numerics;

namespace Marrowby.UI;

public static partial class Kit
{
    private static readonly string[] ConfettiShapes = ["confetti", "confetti-round", "confetti-corner"];

    private static readonly Color[] ConfettiColors =
        [Palette.Lamp.Base, Palette.Blue.Base, Palette.Green.Base, Palette.Red.Light, Palette.Teal.Base, Color.White];

    /// <summary>
    /// A panel over the whole screen for a great moment, asleep until it is shown: rays that turn behind what is celebrated, confetti and a
    /// ribbon. Its body is the design's 1080 by 1920 in the middle of the screen.
    /// </summary>
    public static Dialog<T> AddCelebration<T>(this SceneObject panels, Hue hue, out Rays rays, string titleTerm = "", string ribbon = "ribbon-gold", float middle = 720)
        where T : Component, IPanel, new()
    {
        var panel = panels.AddOverlay<T>();
        Furnish(panel, PanelMotion.Celebration);
        var body = panel.Object.AddArea("Frame");
        body.Add<CanvasGroup>();
        rays = body.AddRays(hue, place => place.AddSunburst(Canvas.DesignSize.Y / 2 - middle));
        rays.Object.Get<Box>()!.Fill(-20, -20, -20, -20);
        rays.back.TakesTouches = true;

        var stage = new SceneObject("Stage", body);
        stage.Add<Box>().At(Middle, Vector2.Zero, Canvas.DesignSize);
        stage.AddConfetti(rate: 12);
        return new Dialog<T>(panel, stage, stage.AddRibbon(titleTerm, ribbon).PlaceAt(0.5f, 1, 0, -110, 0, 96));
    }

    /// <summary>Rays and confetti behind a dialog's frame, which come and go with it.</summary>
    public static void AddTriumph(this SceneObject panel)
    {
        var light = panel.AddArea("Light");
        light.Add<CanvasGroup>();
        light.AddSunburst().Color = Palette.Lamp.Light.WithAlpha(0.11f);
        light.AddConfetti();
        light.SiblingIndex = 1;
        panel.Get<StateAnimator>()!.Table = PanelMotion.Triumph;
    }

    /// <summary>Beams that turn about a point above the parent's middle, and reach beyond the widest screen.</summary>
    public static Sunburst AddSunburst(this SceneObject parent, float above = 0)
    {
        var beams = parent.AddArea("Sunburst").Add<Sunburst>().PlaceAt(0.5f, 0.5f, 0, above, 9000, 9000);
        beams.TakesTouches = false;
        beams.Object.Add<Turning>().degreesPerSecond = 12;
        return beams;
    }

    /// <summary>Bits of paper in many colours that fall from above the parent: some at once, and some each second after that.</summary>
    public static SceneObject AddConfetti(this SceneObject parent, int burst = 72, float rate = 0)
    {
        var place = new SceneObject("Confetti", parent);
        place.Add<Box>().At(new Vector2(0.5f, 1), new Vector2(0, 120), Vector2.Zero, Middle);
        for (var i = 0; i < ConfettiColors.Length; i++)
        {
            var bits = new SceneObject("Bits", place);
            bits.Add<Box>().Size = Vector2.Zero;
            var confetti = bits.Add<Particles>();
            confetti.Sprite = Picture(ConfettiShapes[i % ConfettiShapes.Length]);
            confetti.StartColor = ConfettiColors[i];
            confetti.Burst = burst / ConfettiColors.Length;
            confetti.Rate = rate / ConfettiColors.Length;
            confetti.Duration = rate > 0 ? float.PositiveInfinity : 1;
            confetti.Loops = false;
            confetti.IgnoresTimeScale = true;
            confetti.Area = new Vector2(1080, 500);
            confetti.Direction = new Spread(250, 290);
            confetti.StartSpeed = new Spread(160, 520);
            confetti.Gravity = new Vector2(0, -320);
            confetti.Drag = 0.6f;
            confetti.StartSize = new Spread(20, 34);
            confetti.StartRotation = new Spread(0, 360);
            confetti.Spin = new Spread(-240, 240);
            confetti.Lifetime = rate > 0 ? new Spread(4, 6) : new Spread(2.2f, 3.6f);
        }
        return place;
    }

    /// <summary>The frame of a large card, 628 by 858: a portrait, a name, and at its foot room for two lines more.</summary>
    public static CardFrame AddPrizeFrame(this SceneObject parent)
    {
        var place = new SceneObject("Prize", parent);
        place.Add<Box>().Size = new Vector2(628, 858);
        var card = place.Add<CardFrame>();
        card.pictures = "prize-";
        card.frame = place.AddPicture("prize-common").Fill();
        var window = place.AddArea("Window");
        window.Get<Box>()!.Fill(66, 266, 66, 72);
        window.Add<SpriteMask>().Sprite = Picture("window");
        card.rays = window.AddRays(Palette.Common);
        window.AddPicture("glow", Color.White.WithAlpha(0.7f)).PlaceAt(0.5f, 0.5f, 0, 0, 600, 600);
        card.portrait = window.AddPicture().Fill();
        card.portrait.KeepAspect = true;
        card.title = place.AddText(TextLook.Title.At(80) with { Drop = 6 }).AtFoot(210, 96, margin: 44);
        card.title.Wrap = false;
        return card;
    }
}
