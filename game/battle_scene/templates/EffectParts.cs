using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>What the effects of all fights are built from. Places are design pixels, y up.</summary>
public static class EffectParts
{
    /// <summary>The sorting order of what lies on the ground, behind all figures.</summary>
    public const int OnFloor = -10;

    /// <summary>The sorting order, in the foreground, of what covers even the fighter who acts.</summary>
    public const int InFront = 10;

    public static Vector2 Pixels(float x, float y) => new Vector2(x, y) / WorldSprite.PixelsPerUnit;

    /// <summary>A picture of the effects ("slash") or of any other folder ("ui/shadow").</summary>
    public static Sprite EffectPicture(string name) => Engine.Assets.Picture(name.Contains('/') ? name : "effects/" + name);

    public static WorldSprite AddEffectPicture(this SceneObject parent, string picture, float x = 0, float y = 0, int order = InFront)
    {
        var shown = new SceneObject(picture, parent) { LocalPosition = Pixels(x, y) }.Add<WorldSprite>();
        shown.Sprite = EffectPicture(picture);
        return Sorted(shown, order);
    }

    /// <summary>So many copies of a picture, thrown at once whenever they are played. Until told otherwise they stand still and fade at their end.</summary>
    public static Particles AddBurst(this SceneObject parent, string picture, int count, float seconds, float scale = 1, int order = InFront)
    {
        var burst = new SceneObject(picture, parent).Add<Particles>();
        var sprite = burst.Sprite = EffectPicture(picture);
        (burst.PlaysAtOnce, burst.Loops, burst.Rate, burst.Burst) = (false, false, 0, count);
        (burst.Lifetime, burst.StartSpeed, burst.StartSize) = (seconds, 0, MathF.Max(sprite.Size.X, sprite.Size.Y) * scale);
        burst.ColorOverLife = new Gradient((0.6f, Color.White), (1, Color.Clear));
        return Sorted(burst, order);
    }

    /// <summary>Some copies fly outwards, spin and drop.</summary>
    public static Particles AddScatter(this SceneObject parent, string picture, float scale = 0.7f, int count = 5)
    {
        var scatter = parent.AddBurst(picture, count, 0.5f, scale);
        (scatter.StartSpeed, scatter.Direction, scatter.Gravity) = (new Spread(420, 680), new Spread(10, 170), new Vector2(0, -2200));
        scatter.Spin = new Spread(-400, 400);
        return scatter;
    }

    /// <summary>Some copies float up.</summary>
    public static Particles AddRise(this SceneObject parent, string picture, float scale = 0.7f)
    {
        var rise = parent.AddBurst(picture, 4, 0.6f, scale);
        (rise.StartSpeed, rise.Direction, rise.Area) = (new Spread(170, 290), 90, new Vector2(190, 90));
        return rise;
    }

    /// <summary>The beam in which a figure comes and goes, beside it on its ground; at scale 1 it is as large as in a battle.</summary>
    public static T AddBeam<T>(this SceneObject parent, SceneObject character, float scale = 1) where T : BeamInEffect, new()
    {
        var place = new SceneObject("Beam", parent) { Active = false, LocalScale = new Vector2(scale) };
        var beam = place.Add<T>();
        beam.characterTransform = character;
        beam.colourPalette = new BattleEffectColourPalette { primaryColour = Palette.Teal.Base, secondaryColour = Palette.Teal.Light };
        beam.teleportRenderer = Light(place.AddEffectPicture("beam-column", 0, 280));

        beam.trail = new SceneObject("Trail", place);
        beam.trailHead = Light(beam.trail.AddEffectPicture("beam-head", 0, 60));
        beam.tailScaleControl = new SceneObject("Tail", beam.trail);
        beam.trailTail = Light(beam.tailScaleControl.AddEffectPicture("beam-tail"));
        beam.tailBeamInY = Pixels(0, beam.trailTail.Sprite!.Size.Y / 2).Y;

        var ring = place.AddBurst("ring", 1, 0.35f, 0.5f, OnFloor);
        ring.EndSize = 2.4f;
        var sparks = ring.Object.AddScatter("spark");
        var lines = beam.teleportLines = Light(ring.Object.AddBurst("beam-line", 7, 0.4f));
        lines.Object.LocalPosition = Pixels(0, 400);
        (lines.Area, lines.Direction, lines.StartSpeed) = (new Vector2(110, 260), 270, new Spread(450, 650));
        var landing = beam.effectObject = ring.Object.Add<ParticleSystemBattleSystemEffectObject>();
        (landing.parentParticleSystem, landing.primaryColouredEffectLayers, landing.secondaryColouredEffectLayers) = (ring, [ring], [sparks]);
        return beam;
    }

    private static T Light<T>(T visual) where T : Visual
    {
        visual.IsLight = true;
        return visual;
    }

    private static T Sorted<T>(T visual, int order) where T : WorldVisual
    {
        (visual.SortingLayer, visual.SortingOrder) = (order > 0 ? SortingLayers.Foreground : SortingLayers.Default, order);
        return visual;
    }
}
