using System.Numerics;
using static Vessick.DependencyInjection.EffectParts;

namespace Vessick.DependencyInjection;

/// <summary>When in a turn an effect begins.</summary>
internal enum Beat
{
    Start,

    /// <summary>The fighter has arrived, or the throw leaves the hand.</summary>
    Release,
    Blow,
}

/// <summary>Where an effect stands.</summary>
internal enum Spot
{
    EachTarget,
    FirstTarget,

    /// <summary>It goes along with the fighter.</summary>
    Self,

    /// <summary>It stays where the fighter is at home.</summary>
    Home,
}

/// <summary>One effect of a turn: what is made, where and when. Places are design pixels from the feet, forwards and up.</summary>
internal sealed record Cue(Func<Move, BattleSystemEffectObject> Make, float Seconds)
{
    public Beat Beat { get; init; } = Beat.Blow;
    public float Shift { get; init; }
    public Spot Spot { get; init; }
    public Vector2 Place { get; init; } = new(0, 130);
    public float Angle { get; init; }

    public Cue At(float x, float y) => this with { Place = new Vector2(x, y) };

    public Cue On(Spot spot) => this with { Spot = spot };

    /// <summary>Before the blow, too, so that something arrives with it.</summary>
    public Cue From(Beat beat, float seconds = 0) => this with { Beat = beat, Shift = seconds };
}

/// <summary>The kinds of effect that turns are made of. A white picture without a colour takes that of its fighter.</summary>
internal static class Cues
{
    private static readonly HashSet<string> White = ["slash", "thrust", "claws", "block", "spark", "ring", "mark", "muzzle", "sound-wave", "drop", "puddle"];

    public static Cue Show(string picture, PictureMotion motion, float scale = 1, Color? colour = null, int order = InFront) => new(
        _ =>
        {
            var effect = new SceneObject(picture).Add<MovingSpriteEffectObject>();
            var sized = new SceneObject("Size", effect.Object) { LocalScale = new Vector2(scale) };
            (effect.picture, effect.motion) = (sized.AddEffectPicture(picture, order: order), motion);
            effect.picture.Color = colour ?? Color.White;
            effect.primaryColouredEffectLayers = colour is null && White.Contains(picture) ? [effect.picture] : [];
            return effect;
        },
        motion.Seconds);

    public static Cue Pop(string picture, float scale = 1, Color? colour = null) => Show(picture, PictureMotions.Pop, scale, colour);

    public static Cue Swipe(string picture, Color? colour = null) => Show(picture, PictureMotions.Swipe, 0.8f, colour).At(-70, 130).From(Beat.Blow, -0.06f);

    public static Cue Fall(string picture, float scale = 0.9f, PictureMotion? motion = null) =>
        Show(picture, motion ?? PictureMotions.Fall, scale).At(0, 220).From(Beat.Blow, -PictureMotions.FallSeconds);

    public static Cue OnTheFloor(string picture, PictureMotion motion, Color? colour = null) => Show(picture, motion, 0.9f, colour, OnFloor).At(0, 0);

    public static Cue Scatter(string picture, Color? colour = null, int count = 5) => Burst(picture, colour, 0.5f, place => place.AddScatter(picture, 0.75f, count));

    public static Cue Rise(string picture, Color? colour = null) => Burst(picture, colour, 0.6f, place => place.AddRise(picture));

    /// <summary>Scatters, and sinks slowly.</summary>
    public static Cue Flutter(string picture) => Burst(picture, null, 1, place =>
    {
        var flakes = place.AddScatter(picture);
        (flakes.Lifetime, flakes.Gravity, flakes.Drag, flakes.Spin) = (1, new Vector2(0, -600), 0.99f, new Spread(-120, 120));
        return flakes;
    });

    /// <summary>Several that play as one.</summary>
    public static Cue Together(params Cue[] cues) => new(
        move =>
        {
            var group = new SceneObject("Together").Add<ParentBattleSystemEffectObject>();
            group.objects = [.. cues.Select(cue => cue.Make(move))];
            group.objects.ForEach(part => part.Object.Parent = group.Object);
            return group;
        },
        cues.Max(static cue => cue.Seconds));

    /// <summary>One for each target, from the hand; it arrives with the blow.</summary>
    public static Cue Throw(string picture, float scale = 1, Color? colour = null, Color? trail = null, float turns = 0, bool isUpright = false) => new(
        move =>
        {
            var effect = new SceneObject(picture).Add<ProjectileBattleSystemEffectObject>();
            (effect.projectileTime, effect.staysUpright) = (move.Blow - move.Release, isUpright);
            if (trail is { } glow)
            {
                var ribbon = effect.trailRenderer = effect.Object.Add<Trail>();
                (ribbon.Lifetime, ribbon.Width, ribbon.Gradient) = (0.12f, 34, Gradient.Between(glow, glow.WithAlpha(0)));
                ribbon.SortingLayer = SortingLayers.Foreground;
            }
            var thing = effect.parentParticleSystem = effect.Object.AddBurst(picture, 1, 1, scale);
            (thing.StartColor, thing.Spin) = (colour ?? Color.White, -360 * turns / effect.projectileTime);
            return effect;
        },
        0)
    {
        Beat = Beat.Release,
        // What flies is drawn pointing right.
        Angle = isUpright ? 0 : 90,
    };

    private static Cue Burst(string picture, Color? colour, float seconds, Func<SceneObject, Particles> add) => new(
        _ =>
        {
            var effect = new SceneObject(picture).Add<ParticleSystemBattleSystemEffectObject>();
            var particles = effect.parentParticleSystem = add(effect.Object);
            particles.StartColor = colour ?? Color.White;
            effect.primaryColouredEffectLayers = colour is null && White.Contains(picture) ? [particles] : [];
            return effect;
        },
        seconds);
}
