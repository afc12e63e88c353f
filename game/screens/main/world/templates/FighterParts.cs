using System.Numerics;

namespace Vessick.Presentation;

/// <summary>What all who fight in the rooms are built from. Places are the room's pixels from a figure's feet, y up.</summary>
internal static class FighterParts
{
    /// <summary>When the blows of the animations land.</summary>
    public const float AttackLands = 0.41f;
    public const float SpecialLands = 0.88f;

    /// <summary>A beam begins above the window, whose mask hides it.</summary>
    private const float DropHeight = 330;
    private const float PopSeconds = 0.3f;

    public static T AddFighter<T, TOpponent>(this SceneObject root, string figureId, float scale, bool looksLeft)
        where T : CombatCharacter<TOpponent>, new()
        where TOpponent : class, ICombatCharacter
    {
        var body = new SceneObject("Body", root) { LocalScale = new Vector2(scale) };
        var shade = body.AddEffectPicture("ui/shadow", order: EffectParts.OnFloor).Object;
        shade.LocalScale = new Vector2(1.2f);
        var figure = new SceneObject("Figure", body).Add<Skeleton>();
        figure.Data = Engine.Assets.System.Find("figure:" + figureId) as SkeletonData;
        figure.Flip = looksLeft;

        var shadow = body.Add<CharacterShadow>();
        (shadow.skeletonRenderer, shadow.shadowTransform, shadow.torsoBoneName) = (figure, shade, "root");
        (shadow.footAdjustmentDistanceThreshold, shadow.minScalingDistance, shadow.maxScalingDistance) = (60, 0, 120);

        var fighter = root.Add<T>();
        fighter.animator = figure;
        fighter.beamInEffect = AddBeam(root, figure.Object, scale);
        return fighter;
    }

    public static SkeletonSortOrderSetter AddSortOrder(this Skeleton figure)
    {
        var setter = figure.Object.Add<SkeletonSortOrderSetter>();
        setter.skeletonRenderer = figure;
        return setter;
    }

    public static CombatEffect AddEffect(this SceneObject root, params Particles[] pictures)
    {
        var effect = root.Add<CombatEffect>();
        effect.particleSystems = pictures;
        return effect;
    }

    /// <summary>A picture that bursts into sight and fades.</summary>
    public static Particles AddPop(this SceneObject parent, string picture, float scale, float x, float y, float seconds = PopSeconds)
    {
        var pop = parent.AddBurst(picture, 1, seconds, scale * 0.8f);
        pop.Object.LocalPosition = new Vector2(x, y);
        pop.EndSize = 1.5f;
        return pop;
    }

    /// <summary>A picture that turns with the arm, just before its blow lands.</summary>
    public static Particles AddSwipe(this SceneObject parent, string picture, float scale, float x, float y, float lands)
    {
        const float Turn = -200;
        var swipe = parent.AddPop(picture, scale, x, y, 0.24f).After(lands - 0.08f);
        (swipe.Spin, swipe.StartRotation) = (Turn, -Turn * (lands + 0.04f));
        return swipe;
    }

    /// <summary>An effect is played when its attack begins, and stays unseen until the blow.</summary>
    public static Particles After(this Particles picture, float seconds)
    {
        var life = seconds + picture.Lifetime.Max;
        var start = seconds / life;
        picture.Lifetime = life;
        picture.ColorOverLife = new Gradient((start - 0.001f, Color.Clear), (start, Color.White), (float.Lerp(start, 1, 0.6f), Color.White), (1, Color.Clear));
        picture.StartSize = picture.StartSize.Max * 0.85f;
        return picture;
    }

    public static T Data<T>(string name) where T : class => (T)Engine.Assets.System.Find("data:presentation/shared/" + name)!;

    private static CombatCharacterBeamInEffect AddBeam(SceneObject root, SceneObject figure, float figureScale)
    {
        var beam = root.AddBeam<CombatCharacterBeamInEffect>(figure, 0.25f + figureScale / 2);
        // It is built in the world's units, and a room counts in pixels.
        foreach (var part in beam.Object.FindAllBelow<Visual>(includeInactive: true))
            part.Object.LocalPosition *= WorldSprite.PixelsPerUnit;
        beam.tailBeamInY *= WorldSprite.PixelsPerUnit;
        beam.offscreenTeleportLocationOffset = (int)(DropHeight / figureScale);
        return beam;
    }
}
