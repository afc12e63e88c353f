/*
 * Builds story scripts by looking up the names in a screenplay among the stagecraft's tables.
 * Database gathers one database's screenplays with their conditions and writes each as a game
 * script; GameScript and ToolkitScript share one generic path, in which Write runs Stage for each
 * frame and Stage runs Block for each role. What only the game's types can hold is added behind
 * type tests, so both kinds of script stay alike in the rest. Sets, actors, styles and colour
 * tables come from the library's caches and are shared between frames.
 */
using System.Numerics;
using static StorySequence.Experimental.Stagecraft;

namespace StorySequence.Experimental;

/// <summary>Turns screenplays into scripts, the game's or the toolkit's, and gathers them with their conditions in databases.</summary>
public sealed class Director(StoryLibrary library)
{
    /// <summary>
    /// Read while the library's constructor is still running, so the library has to set its
    /// Stagecraft before it creates the Director.
    /// </summary>
    private readonly Stagecraft _craft = library.Stagecraft;

    public StorySequenceDatabase Database(string name)
    {
        // FindAll keeps the library's order, so sequences and conditions come out in step with
        // each other.
        var screenplays = Array.FindAll(library.Screenplays, screenplay => screenplay.database == name);
        var collection = new PlotPointSequenceCollectionData();
        collection.SetId("story_" + name);
        // The name has to be a key of the stagecraft's databases; an unknown one throws here.
        collection.SetStage(_craft.databases[name].stage);
        foreach (var screenplay in screenplays)
        {
            // The activator finds its condition by this id, so both use ConditionId: script
            // "Ep001_01" goes with "cond_Ep001_01". Setting it again on a later call changes
            // nothing.
            screenplay.condition!.SetId(screenplay.ConditionId);
            collection.AddActivator(screenplay.ConditionId, screenplay.id);
        }
        var asset = new PlotPointSequenceCollectionDataAsset();
        asset.SetData(collection);
        return new StorySequenceDatabase
        {
            Name = name,
            associatedStageId = collection.associatedStageId,
            ThemeId = _craft.databases[name].theme,
            sequenceCollections = [asset],
            sequences = Array.ConvertAll(screenplays, GameScript),
            activationConditions = [.. screenplays.Select(screenplay => new ConditionAsset(screenplay.condition!) { Name = screenplay.ConditionId })],
        };
    }

    public StorySequenceScript GameScript(Screenplay screenplay) => Write<StorySequenceScript, StorySequenceFrame, StorySequenceBlocking>(screenplay);

    /// <summary>The toolkit knows no borders, no grades and no blur among its actors.</summary>
    public StorySequence.StorySequenceScript ToolkitScript(Screenplay screenplay) =>
        Write<StorySequence.StorySequenceScript, StorySequence.StorySequenceFrame, StorySequence.StorySequenceBlocking>(screenplay);

    /// <summary>
    /// A frame's text term comes from the script's id and the frame's index, and frames without a
    /// line count too. Inserting or moving a frame therefore shifts the terms of those after it.
    /// The ending "_LI", in capitals, is what makes a script a lean-in.
    /// </summary>
    private TScript Write<TScript, TFrame, TBlocking>(Screenplay screenplay)
        where TScript : StorySequenceScript<TFrame>, new()
        where TFrame : StorySequence.StorySequenceFrame, new()
        where TBlocking : StorySequence.StorySequenceBlocking, new() => new()
        {
            Name = screenplay.id,
            StorySequenceType = screenplay.id.EndsWith("_LI", StringComparison.Ordinal) ? StorySequenceType.LeanIn : StorySequenceType.Cutscene,
            ConcreteFrames = [.. screenplay.frames.Select((written, index) => Stage<TFrame, TBlocking>(written, StorySequencePlayerBase.DialogueTerm(screenplay.id, index)))],
        };

    /// <summary>
    /// The order matters: the blocking has to be on the frame before Say looks up the speaker
    /// there.
    /// </summary>
    private TFrame Stage<TFrame, TBlocking>(Screenplay.Frame written, string term)
        where TFrame : StorySequence.StorySequenceFrame, new() where TBlocking : StorySequence.StorySequenceBlocking, new()
    {
        var set = library.Set(written.set).Root.Get<StorySequenceSet2D>()!;
        // Without music, or without an audio manager, SequenceMusic is null.
        var frame = new TFrame
        {
            Set = set,
            CameraAngleData = Angle(written.shot, written),
            IsPauseEnsured = written.hold,
            BlurAmount = written.blur,
            SequenceMusic = written.music is null ? null : AudioManager.Instance?.TryGetBGMGroup(written.music),
            SequenceMusicCrossFadeTime = written.fade,
        };
        // The target gets an angle of its own, so a blur that Move puts on it leaves the frame's
        // starting angle as it was.
        if (written.move is { } move)
            frame.CameraAnimationData = Move(move, Angle(move.to, written), set);
        // Entry n belongs to role n of the cast. Say relies on this to get from a role to its
        // blocking.
        List<StorySequence.StorySequenceBlocking> blocking = [.. written.cast.Select((role, order) => Block<TBlocking>(role, order, _craft.sets[written.set]))];
        // The sound goes in as one more actor that plays the clip of its name. It is added last so
        // that the cast keeps its indices.
        if (written.sound is { } sound)
            blocking.Add(new TBlocking { ActorDataAsset = library.Actor(StoryLibrary.SoundProp), AnimationNames = [sound] });
        frame.SetBlocking([.. blocking]);
        if (written.line is { } line)
            Say(frame, line, term, written.cast);
        // Unqualified, the name means this namespace's own frame, so toolkit frames skip this
        // step.
        if (frame is StorySequenceFrame game)
            Finish(game, written);
        return frame;
    }

    private CameraAngleData Angle(string name, Screenplay.Frame written)
    {
        var shot = _craft.shots[name];
        return new CameraAngleData { CameraAngleName = name, PositionOffset = shot.PlaceOn(_craft.sets[written.set]), RotationOffset = shot.turn, Zoom = shot.Zoom };
    }

    private StorySequenceCameraAnimation Move(Screenplay.Move move, CameraAngleData target, StorySequenceSet2D set)
    {
        // A written blur of 0 still counts as one; only a missing blur leaves the target without
        // blur and material.
        if (move.blur is { } blur)
            (target.Blur, target.BlurMaterial) = (blur, set.backgroundSpriteRenderer!.Material);
        // One curve drives pan, zoom and rotation, which keeps the three in step.
        var curve = new StorySequenceCurveAsset(CurveOf(move.curve)) { Name = move.curve };
        return new StorySequenceCameraAnimation
        {
            TargetCameraAngleData = target,
            DurationInSeconds = move.seconds,
            PanCurveAsset = curve,
            ZoomCurveAsset = curve,
            RotCurveAsset = curve,
            CameraAnimationModule = move.drift == 0 ? null : new HandheldDriftCamDataAsset(),
            CameraAnimationArgsData = new CameraAnimationArgsData([], [move.drift / WorldSprite.PixelsPerUnit]),
        };
    }

    /// <summary>
    /// A role's name is looked up among the figures first, and among the props only when no figure
    /// has it. A named mark overrides the role's x and y. The sizes multiply: a figure of 1.2 at a
    /// mark of 0.5 with a role size of 1 gets 0.6. A shadow needs a turn of exactly 0 and no mark
    /// that is off the floor.
    /// </summary>
    private TBlocking Block<TBlocking>(Screenplay.Role role, int order, Set set) where TBlocking : StorySequence.StorySequenceBlocking, new()
    {
        var mark = role.at is null ? null : _craft.marks[role.at];
        var figure = _craft.figures.GetValueOrDefault(role.who);
        var entry = new TBlocking
        {
            ActorDataAsset = library.Actor(role.who, role.looks),
            Pos = mark?.PlaceOn(set) ?? Place(role.x, role.y),
            Scale = (figure?.size ?? _craft.props[role.who].size) * (mark?.size ?? 1) * role.size,
            Rotation = role.turn,
            SortOrder = order,
            DrawShadow = mark?.isOffFloor != true && role.turn == 0,
            ShadowScale = new Vector2(1.3f, 1.2f),
            AnimationNames = role.Animations,
            AnimationEndBehavior = _craft.endings.GetValueOrDefault(role.does, AnimationEndBehavior.GoToIdle),
            SpineSkinName = role.skin ?? figure?.figure,
        };
        (entry as StorySequenceBlocking)?.BlurAmount = role.blur;
        // Effects come after the entry is filled, because they start from its position, scale and
        // rotation. They apply in written order, so of two that set the same field the later one
        // wins.
        foreach (var name in role.effects)
            Affect(entry, name, _craft.effects[name]);
        return entry;
    }

    private void Affect(StorySequence.StorySequenceBlocking entry, string name, Effect effect)
    {
        // Only the two glitches use the pulse. Delay and attack are each handed over as a pair, X
        // before Y.
        var pulse = new GlitchPulse(effect.strength, effect.delay.X, effect.delay.Y, effect.attack.X, effect.attack.Y, effect.sustain);
        switch (effect.kind)
        {
            case EffectKind.slideIn or EffectKind.slideOut:
                // The turn shares the slide's curve, and gets none when the effect has no turn.
                var (way, turn) = (CurveOf(effect.curve), effect.turn ?? default);
                // The offset is in pixels with y pointing down, so Way flips it before it is added
                // to the actor's world position.
                entry.ActorEffectModule = new SlideTweenActorEffectDataAsset(new(
                    effect.kind == EffectKind.slideIn ? SlideType.SlideIn : SlideType.SlideOut,
                    effect.seconds, entry.Pos + Way(effect.offset), way, turn.X, turn.Y, effect.turn is null ? null : way));
                // A slide with any vertical part drops the shadow. The &= can only take a shadow
                // away, so one that Block refused stays off.
                entry.DrawShadow &= effect.offset.Y == 0;
                break;
            case EffectKind.clip:
                entry.ActorEffectModule = new AnimationActorEffectDataAsset(new(StageTemplates.Swinging(name, entry.Rotation, effect.strength, effect.swings, effect.seconds)));
                break;
            case EffectKind.holoGlitch:
                (entry.HoloGlitch, entry.HoloGlitchPulse) = (true, pulse);
                break;
            case EffectKind.errorGlitch:
                (entry.ErrorGlitch, entry.ErrorGlitchPulse) = (true, pulse);
                break;
            case EffectKind.tint:
                (entry.CharacterTint, entry.ColourTint) = (true, effect.colour);
                break;
            // Both ends are multiples of the actor's own scale: at 1.2, a size of (0.5, 1) runs
            // from 0.6 to 1.2. Only the X of the delay is read.
            case EffectKind.scale:
                (entry.ScalingEffect, entry.FromScaling, entry.ToScaling) = (true, entry.Scale * effect.size.X, entry.Scale * effect.size.Y);
                (entry.ScalingTime, entry.ScalingDelay, entry.ScaleLooping) = (effect.seconds, effect.delay.X, effect.loop);
                break;
            // Here popIn and popOut arrive, and so would any kind added to the enum without a case
            // of its own.
            default:
                (entry.EnablePindleEffect, entry.PindleExiting, entry.DrawShadow) = (true, effect.kind == EffectKind.popOut, false);
                break;
        }
    }

    /// <summary>
    /// Only a figure brings the colours of its side; with a prop or nobody speaking, the frame's
    /// colours are left alone.
    /// </summary>
    private void Say(StorySequence.StorySequenceFrame frame, Screenplay.Line line, string term, Screenplay.Role[] cast)
    {
        frame.SetLocKeys(line.who ?? "", term);
        frame.TextStyleDataAssetReference = library.Style(line.style);
        if (_craft.figures.GetValueOrDefault(line.who ?? "") is { } figure)
            (frame.SpeechBubbleColour, frame.NamePlateBubbleColour) = (_craft.sides[figure.side].bubble, _craft.sides[figure.side].plate);
        // Of several alike, the one that is named first speaks.
        var speaker = Array.FindIndex(cast, role => role.who == line.who) is >= 0 and var index ? frame.Blocking[index] : null;
        // A speaker who is not in the cast gives an empty id and counts as standing left and
        // upright. So does one at x = 0 for the side. A turn of 180 is upside down, one of exactly
        // 90 is not.
        frame.TextStyleArgsData = BubbleTemplates.Arguments(
            line.style, speaker?.Actor!.ID ?? "", standsRight: speaker?.Pos.X > 0, isUpsideDown: MathF.Abs(speaker?.Rotation ?? 0) > 90, line.at);
    }

    private void Finish(StorySequenceFrame frame, Screenplay.Frame written)
    {
        // Every game frame needs a known border, while the grade is optional. The first assignment
        // replaces the flags and the later one adds to them, so their order has to stay.
        var border = _craft.borders[written.border];
        frame.PostProcessingFlags = PostProcessing.ComicFrame;
        frame.ComicFrameData = new ComicFrameData(Look(border.look), border.to is null ? null : Look(border.to), border.seconds);
        if (written.grade is null)
            return;
        var grade = _craft.grades[written.grade];
        frame.PostProcessingFlags |= PostProcessing.LUTs;
        frame.LUTsData = new LUTsData(library.Table(grade.table), grade.amount, grade.to, grade.seconds);

        static ComicFrame Look(BorderLook look) => new(look.x, look.y, look.colour, look.turn);
    }

    /// <summary>
    /// The slope serves both sides of a key: (0.5, 1, 2) reaches 1 at time 0.5 and both arrives and
    /// leaves with slope 2.
    /// </summary>
    private Curve CurveOf(string name) => new([.. _craft.curves[name].Select(key => new CurveKey(key.X, key.Y, key.Z, key.Z))]);

    /// <summary>
    /// Hands on the screenplay's own condition object, not a copy, so it carries the id that
    /// Database set on it.
    /// </summary>
    private sealed class ConditionAsset(IPlotPointActivationConditionData condition) : BasePlotPointActivationConditionDataAsset
    {
        public override IPlotPointActivationConditionData data => condition;
    }
}
