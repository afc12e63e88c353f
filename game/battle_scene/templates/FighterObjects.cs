using System.Numerics;
using static Vessick.DependencyInjection.EffectParts;

namespace Vessick.DependencyInjection;

/// <summary>Builds a fighter of the battles from its role: figure, effects, and what is written around it.</summary>
internal static class FighterObjects
{
    /// <summary>Sorting orders in the foreground, above all effects.</summary>
    public const int Bars = 20;
    public const int Words = 30;

    private const int Numbers = 40;
    private const int Tags = 2;

    /// <summary>Tenants have one more than others.</summary>
    private const int Skills = 3;
    private const float Icon = 58;

    private static readonly AnimatorTable Circling = new AnimatorTable().State("Circle", Enumerable.Range(0, 3).Aggregate(
        new MotionClip("Circle", 1, ClipWrap.Loop),
        static (clip, star) => clip.Move<SceneObject>($"Star{star}", Circle, Ease.Linear, (0, star / 3f), (1, 1 + star / 3f))));

    private static readonly AnimatorTable Bobbing = new AnimatorTable().State("Bob", new MotionClip("Bob", 1.6f, ClipWrap.Loop)
        .Move<SceneObject>("sulk-cloud", static (cloud, y) => cloud.LocalPosition = Pixels(0, y), (0, 0), (0.8f, 14), (1.6f, 0)));

    public static SceneObject Build(FighterRole role, bool looksLeft)
    {
        var root = new SceneObject(role.Figure);
        var fighter = root.Add<FighterCharacterController>();
        fighter.indicatorColor = role.Colour;
        fighter.defaultCharacterColourPalette = new BattleEffectColourPalette { primaryColour = role.Colour };
        fighter.skillAnimationSequencePairs = Array.ConvertAll(role.Acts, act => act.Unfold(role, looksLeft));
        (fighter.castBone, fighter.landingTrackTime) = ("handNear", 0.3f);
        AddFigure(fighter, role, looksLeft);
        AddReactions(fighter, role, looksLeft);
        AddCanvas(fighter, role, looksLeft);
        HoldPictures(fighter);
        return root;
    }

    /// <summary>A text that pops up in the world.</summary>
    public static FloatingNumber Floating(TextStyle look, int order, float width = 260)
    {
        var number = AddWorldCanvas(new SceneObject("Floating text"), order).Object.Add<FloatingNumber>();
        number.Label = number.Object.AddText(look).PlaceAt(0.5f, 0.5f, 0, 0, width, look.Size * 1.4f);
        number.Label.Wrap = false;
        return number;
    }

    public static TextStyle Lettering(float size, Color colour) => TextLook.Title.At(size).In(colour) with { Outline = size * 0.14f, Drop = size * 0.065f };

    public static Canvas AddWorldCanvas(SceneObject place, int order)
    {
        var canvas = place.Add<Canvas>();
        (canvas.Space, canvas.SortingLayer, canvas.SortingOrder) = (CanvasSpace.World, SortingLayers.Foreground, order);
        canvas.Box.Size = Vector2.Zero;
        return canvas;
    }

    private static void AddFigure(FighterCharacterController fighter, FighterRole role, bool looksLeft)
    {
        var body = fighter.body = new SceneObject("Body", fighter.Object);
        body.AddEffectPicture("ui/shadow", order: OnFloor + 1).Object.LocalScale = new Vector2(role.Height > 300 ? 1.2f : 0.9f);
        var figure = new SceneObject("Figure", body) { LocalScale = new Vector2(role.Scale) };
        figure.Add<SortingGroup>();
        fighter.animator = figure.Add<Skeleton>();
        fighter.animator.Data = Engine.Assets.System.Find("figure:" + role.Figure) as SkeletonData;
        fighter.animator.Flip = looksLeft;
        fighter.characterEffectsParent = new SceneObject("Effects", body);
        fighter.effectsParent = new SceneObject("Effects", fighter.Object);
        var dust = fighter.dashParticleEffect = fighter.Object.AddBurst("dust", 2, 0.35f, 0.6f);
        (dust.Area, dust.StartSpeed, dust.Direction, dust.EndSize) = (new Vector2(90, 10), new Spread(60, 140), looksLeft ? 40 : 140, 1.4f);
    }

    private static void AddReactions(FighterCharacterController fighter, FighterRole role, bool looksLeft)
    {
        var root = fighter.Object;
        (fighter.hitSound, fighter.heavyHitSound, fighter.deathSound) = ("Fight_HitLight", "Fight_HitHeavy", role.IsGarvan ? "Fight_GarvanOut" : "Gloam_Out");
        (fighter.hitReactAnimationDuration, fighter.hitFlashRedDuration, fighter.flashAmount) = (0.36f, 0.06f, 2);
        fighter.deathWord = new SoundWord("Battle/Word/Out", Color.White);
        fighter.hitReactVfx = [Raised(root.AddScatter("spark", 0.45f, 3), 130)];
        fighter.victoryEffect = Raised(root.AddRise("spark"), role.Height * 0.7f);
        fighter.victoryEffect.StartColor = Palette.Lamp.Light;

        fighter.criticalDamageThresholdPercent = 0.3f;
        fighter.damageNumberOffset = Pixels(looksLeft ? 72 : -72, role.Height - 20);
        (fighter.defaultDamageNumberStyle, fighter.healNumberStyle, fighter.criticalNumberStyle) = (Shared(Damage), Shared(Healing), Shared(HeavyDamage));

        var stars = fighter.fazedParticleEffect = OverHead("Stars", role.Height, Circling);
        stars.AddEffectPicture("stun-ring");
        for (var star = 0; star < 3; star++)
            stars.AddEffectPicture("stun-star").Object.Name = $"Star{star}";
        fighter.sulkEffect = OverHead("Sulk", role.Height * 0.8f + 30, Bobbing);
        // Among the figures: it must not cover who still fights.
        fighter.sulkEffect.AddEffectPicture("sulk-cloud", order: 0);

        SceneObject OverHead(string name, float height, AnimatorTable motion)
        {
            var place = new SceneObject(name, root) { Active = false, LocalPosition = Pixels(0, height), LocalScale = new Vector2(0.7f) };
            place.Add<StateAnimator>().Table = motion;
            return place;
        }

        static Particles Raised(Particles effect, float height)
        {
            effect.Object.LocalPosition = Pixels(0, height);
            return effect;
        }
    }

    /// <summary>All fighters show their numbers from the same three, so that a few copies serve a whole battle.</summary>
    private static FloatingNumber Shared(Func<SceneObject> number) => Template.Of(number).Root.Get<FloatingNumber>()!;

    private static SceneObject Damage() => Floating(Lettering(72, Palette.Red.Light), Numbers).Object;

    private static SceneObject Healing() => Floating(Lettering(72, Palette.Green.Light), Numbers).Object;

    private static SceneObject HeavyDamage()
    {
        var number = Floating(Lettering(100, Palette.Red.Base), Numbers);
        number.Shake = 6;
        return number.Object;
    }

    private static void Circle(SceneObject star, float turns) => star.LocalPosition = Pixels(85 * MathF.Cos(turns * MathF.Tau), 28 * MathF.Sin(turns * MathF.Tau));

    private static void AddCanvas(FighterCharacterController fighter, FighterRole role, bool looksLeft)
    {
        var place = new SceneObject("Canvas", fighter.Object);
        var canvas = fighter.fighterCanvas = place.Add<FighterCanvas>();
        canvas.canvas = AddWorldCanvas(place, Bars);
        fighter.hpBar = AddHealthBar(place, looksLeft ? BarKind.Enemy : BarKind.Goal);

        var power = place.AddCount("icon-power", TextLook.Name).PlaceAt(0.5f, 0.5f, 0, -66, 220, 44);
        power.Get<RowLayout>()!.Alignment = new Vector2(0.5f);
        (fighter.battlePowerObject, fighter.powerLevel) = (power.Object, power.label);

        (canvas.tagHolderLeftPos, canvas.tagHolderRightPos) = (Beside(-1), Beside(1));
        (canvas.skillHolderLeftPos, canvas.skillHolderRightPos) = (Beside(-1), Beside(1));
        canvas.tagHolderGrid = canvas.tagHolderLeftPos.AddGrid(Icon, Icon + 30, 4, columns: 1);
        // A column of three would hide the power of the fighter above.
        canvas.skillHolderGrid = canvas.skillHolderRightPos.AddGrid(Icon, Icon, 2, columns: role.Acts.Length > Skills ? 2 : 1);
        fighter.tagIcons = [.. Enumerable.Range(0, Tags).Select(_ => TagObjects.AddChip(canvas.tagHolderGrid.Object, Icon))];
        fighter.skillIcons = [.. Enumerable.Range(0, Skills).Select(_ => AddSkill(canvas.skillHolderGrid.Object))];
        fighter.skillTooltipHandlers = Array.ConvertAll(fighter.skillIcons, static icon => icon.Get<LevelLockedAbility>()!);

        // Towards the enemy: the numbers rise behind the fighter's back.
        var badge = fighter.skillIconObject = new SceneObject("Skill", fighter.body) { Active = false, LocalPosition = Pixels(looksLeft ? -70 : 70, role.Height + 50) };
        AddWorldCanvas(badge, Bars);
        fighter.iconImageBackground = badge.AddPicture("window").PlaceAt(0.5f, 0.5f, 0, 0, 82, 82);
        fighter.iconImage = fighter.iconImageBackground.Object.AddPicture().Fill();

        SceneObject Beside(int side) => place.AddArea("Beside").Get<Box>()!.PlaceAt(0.5f, 0.5f, side * 156, 76, 140, 200).Object;
    }

    private static SkillTagRowItemIcon AddSkill(SceneObject row)
    {
        var place = row.AddArea("Skill");
        place.Active = false;
        var (icon, ability) = (place.Add<SkillTagRowItemIcon>(), place.Add<LevelLockedAbility>());
        icon.image = place.AddPicture().Fill();
        ability.tooltipButton = TagObjects.MakeButton(place);
        (ability.tooltip, ability.altTooltip) = (AddTooltip(isBelow: false), AddTooltip(isBelow: true));
        return icon;

        // As large as any other, although the fighters stand small while the team is chosen.
        Tooltip AddTooltip(bool isBelow)
        {
            var tooltip = place.AddTooltip(440, isBelow);
            (tooltip.Object.LocalScale, tooltip.toolTipAutoCloseTime) = (new Vector2(1.3f), 4);
            return tooltip;
        }
    }

    /// <summary>Under the feet: above a tall head it would lie under the feet of somebody else.</summary>
    private static BattleHPBar AddHealthBar(SceneObject canvas, BarKind kind)
    {
        var plain = canvas.AddBar(kind, hasGhost: true).PlaceAt(0.5f, 0.5f, 0, -30, 214, 38);
        plain.Object.LocalScale = new Vector2(0.58f);
        plain.fill!.FillAmount = plain.ghost!.FillAmount = 1;
        var bar = plain.Object.Add<BattleHPBar>();
        (bar.healthObjectRectTransform, bar.healthFill, bar.healthGhostFill) = (plain.Get<Box>()!, plain.fill, plain.ghost);
        bar.canvasGroup = bar.Object.Add<CanvasGroup>();
        bar.outline = bar.Object.AddPicture("bar-fill-ghost", Palette.Ink.WithAlpha(0)).Fill(6, 6, 6, 6);
        bar.outlineFlashColour = Color.White.WithAlpha(0.55f);
        bar.segmentTemplate = bar.Object.AddColor(Palette.Ink);
        bar.segmentTemplate.Box.SizeDelta = new Vector2(4, 0);
        bar.segmentTemplate.Object.Active = false;
        (bar.healthFillEaseTime, bar.healthGhostDuration, bar.healthGhostFillEaseTime, bar.outlineFlashTime) = (0.06f, 0.2f, 0.3f, 0.14f);
        (bar.healthEase, bar.healthGhostEase, bar.transparentAlpha) = (Ease.OutQuad, Ease.OutQuad, 0.5f);
        return bar;
    }

    private static void HoldPictures(FighterCharacterController fighter)
    {
        var containers = fighter.skillAnimationSequencePairs;
        var effects = containers.SelectMany(static container => container.skillActions).SelectMany(static step => step.battleSystemSkillVisual?.AllItems ?? []);
        var visuals = effects.Select(static item => item.effect.Object).Append(fighter.Object).SelectMany(static tree => tree.FindAllBelow<WorldVisual>(includeInactive: true));
        var pictures = visuals.Select(static visual => (visual as WorldSprite)?.Sprite ?? (visual as Particles)?.Sprite).Concat(containers.Select(static container => container.skillIcon));
        // The kit is seen all day, and in more sizes than a battle needs.
        fighter.Object.Add<HeldPictures>().Pictures = [.. pictures.OfType<Sprite>().Where(static picture => !picture.Name.StartsWith("ui/", StringComparison.Ordinal)).Distinct()];
    }
}
