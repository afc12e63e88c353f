using System.Numerics;
using Vessick.Presentation.Fighters;
using static Vessick.DependencyInjection.EffectParts;
using SkillAction = Vessick.Presentation.Fighters.SkillAction;

namespace Vessick.DependencyInjection;

/// <summary>How a fighter moves in a turn. Times are seconds from its start; the animation is entered so that its impact falls on the throw or the blow.</summary>
/// <param name="Reach">How far before the target the fighter stops, in design pixels; 0 stays at home.</param>
internal sealed record Move(string? Animation, float From, float Release, float Blow, float NextTurn, float Reach = 0)
{
    public static readonly Move Dash = new("attack", 0.05f, 0.2f, 0.36f, 0.65f, 250);
    public static readonly Move Throw = new("attackRanged", 0.14f, 0.3f, 0.5f, 0.75f);
    public static readonly Move Cast = new("special", 0.28f, 0.3f, 0.6f, 1);
    public static readonly Move Leap = Cast with { Reach = 250 };
    public static readonly Move TenantDash = new("attack", 0.12f, 0.3f, 0.5f, 0.85f, 270);
    public static readonly Move TenantThrow = new("attackRanged", 0.21f, 0.45f, 0.7f, 1);
    public static readonly Move TenantCast = new("special", 0.42f, 0.45f, 0.9f, 1.4f);
    public static readonly Move TenantLeap = TenantCast with { Reach = 270 };

    public static Move Pause(string? animation) => new(animation, 0, 0.15f, 0.3f, 0.55f);
}

/// <summary>What a turn does to its targets.</summary>
internal enum Outcome
{
    Harm,
    HeavyHarm,
    Help,

    /// <summary>Nothing that a bar or a number could show.</summary>
    None,
}

/// <summary>How one fighter shows one skill, in a line; it is unfolded into the steps that are played.</summary>
internal sealed record Act(string Skill, Move Move, Outcome Outcome, string? Word, string? StartSound, string? BlowSound, params Cue[] Effects)
{
    private const float WayHome = 0.2f;

    /// <summary>Seconds in guard before the move.</summary>
    public float Guard { get; init; }

    /// <summary>Played from the blow on.</summary>
    public string? Flourish { get; init; }

    /// <summary>It comes turn after turn, and so does not always get its word.</summary>
    public bool IsFrequent { get; init; }

    /// <summary>The term of its word.</summary>
    public string? WordTerm => Word is null ? null : "Battle/Word/" + Word;

    public string SkillId => Skill == StunTargetAction.StunnedSkillId ? Skill : "skill_" + Skill;

    public SkillActionContainer Unfold(FighterRole role, bool looksLeft)
    {
        var effects = Effects.Concat(UsualEffects(role)).ToList();
        var way = Step(0, Move.Release, Move.Animation);
        (way.trackTime, way.MoveToTargetDuringThisState, way.showDashFeedback) = (Move.From, Move.Reach > 0, true);
        (way.fighterMovementType, way.fighterDelta, way.movementOffset) = (FighterMovement.Fighter, 1, Pixels(-Move.Reach, -6));
        var blow = Step(Move.Release, Move.Blow, word: WordOf(role));
        blow.showTargetFeedback = Outcome != Outcome.None;
        var after = Step(Move.Blow, Move.NextTurn, Flourish, endsTurn: true);
        after.skillAudio = BlowSound;

        List<SkillAction> steps = Guard > 0 ? [Step(-Guard, 0, "block"), way, blow, after] : [way, blow, after];
        steps[0].skillAudio = role.IsQuiet ? null : StartSound;
        if (Move.Reach > 0)
            steps.Add(new SkillAction { animations = ["idle"], stateTime = WayHome, MoveToTargetDuringThisState = true, fighterMovementType = FighterMovement.Idle });
        return new SkillActionContainer
        {
            skillId = SkillId,
            skillActions = steps,
            skillIcon = Skill is "strike" or StunTargetAction.StunnedSkillId ? null : Kit.Picture("skills/" + Skill),
            skillBackgroundColour = Palette.Ink,
        };

        SkillAction Step(float from, float to, string? animation = null, SoundWord? word = null, bool endsTurn = false)
        {
            var visual = new BattleSystemSkillVisual();
            foreach (var cue in effects.Where(cue => StartOf(cue) >= from && StartOf(cue) < to))
                ListFor(cue.Spot, visual).Add(ItemOf(cue, StartOf(cue) - from));
            return new SkillAction
            {
                animations = animation is null ? [] : [animation],
                holdsLastPose = true,
                stateTime = to - from,
                battleSystemSkillVisual = visual,
                IsHeavy = Outcome == Outcome.HeavyHarm,
                SoundWord = word,
                UseEarlyEndTime = endsTurn,
                EarlyEndTime = 1,
            };
        }

        BattleSystemEffectItem ItemOf(Cue cue, float delay)
        {
            var effect = cue.Make(Move);
            // Pictures mirror their own place.
            var place = looksLeft && effect is not SpriteBattleSystemEffectObject ? cue.Place * new Vector2(-1, 1) : cue.Place;
            return new BattleSystemEffectItem
            {
                effect = effect,
                offset = Pixels(place.X, place.Y),
                angleOffset = cue.Angle,
                // What is thrown to the left would fly on its back.
                scale = new Vector2(1, looksLeft && cue.Angle != 0 ? -1 : 1),
                delay = delay,
                duration = cue.Seconds,
                ShouldSpawnAtCharacterTransform = cue.Spot == Spot.Self,
            };
        }
    }

    private static List<BattleSystemEffectItem> ListFor(Spot spot, BattleSystemSkillVisual visual) => spot switch
    {
        Spot.EachTarget => visual.primaryTargetsEffectItems,
        Spot.FirstTarget => visual.secondaryTargetsEffectItems,
        _ => visual.characterJuiceEffectItems,
    };

    private float StartOf(Cue cue) => cue.Shift + cue.Beat switch { Beat.Start => -Guard, Beat.Release => Move.Release, _ => Move.Blow };

    private SoundWord? WordOf(FighterRole role) => WordTerm is null ? null : new SoundWord(
        WordTerm,
        role.IsQuiet ? Color.White : Outcome == Outcome.Help ? Palette.Green.Light : role.IsGarvan ? Palette.Lamp.Base : Palette.Red.Base,
        IsFrequent,
        role.IsQuiet);

    /// <summary>The target is known before the blow, and a blow bursts on the side that it came from.</summary>
    private IEnumerable<Cue> UsualEffects(FighterRole role)
    {
        if (Outcome != Outcome.None)
            yield return Cues.OnTheFloor("mark", PictureMotions.Stay(Guard + Move.Blow + 0.08f), Outcome == Outcome.Help ? Palette.Green.Light : Palette.Red.Light).From(Beat.Start);
        if (Outcome is Outcome.Harm or Outcome.HeavyHarm)
            yield return Cues.Pop(Outcome == Outcome.HeavyHarm ? "hit-heavy" : role.IsGarvan ? "hit-light" : "hit-gloam", 0.7f).At(-55, 130);
        if (Move.Reach > 0 && Move.Animation == "attack")
            yield return Cues.Show("speed-lines", PictureMotions.Stay(Move.Release + 0.05f), 0.8f).At(-170, 110).On(Spot.Self).From(Beat.Start, Guard);
    }
}
