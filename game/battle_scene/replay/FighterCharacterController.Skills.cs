/*
 * Plays a fighter's turn. StartAction turns the containers that match the action into a queue of
 * runs, Perform plays them one after another, and AnimationSequenceIE leads each through its
 * steps: animation, sound, effects, move, waiting, and the blow on the targets. The blow reaches
 * the others through their ReceiveAction, which changes the health they show. The end of one run
 * lets the next begin, and the end of the last completes the task that the caller holds, which can
 * happen while steps are still playing. Starting another action stops the run that is still going.
 */
using System.Collections;
using System.Numerics;
using Vessick.Presentation.Fighters;
using SkillAction = Vessick.Presentation.Fighters.SkillAction;

namespace Vessick.Presentation;

// What a fighter does in its turn: the steps of a skill, with their moves and effects.
public partial class FighterCharacterController
{
    [Stored] public SkillActionContainer[] skillAnimationSequencePairs = [];

    /// <summary>The event of an animation at which its blow lands.</summary>
    [Stored] public string impactEventData = "Impact";

    /// <summary>Where throws begin; the middle of the floor without one.</summary>
    [Stored] public string castBone = "";

    [Stored] public Particles? dashParticleEffect;
    [Stored] public SceneObject effectsParent = null!;

    /// <summary>Goes along with the figure.</summary>
    [Stored] public SceneObject characterEffectsParent = null!;

    [Stored] public BattleEffectColourPalette defaultCharacterColourPalette = new();
    [Stored] public SceneObject skillIconObject = null!;
    [Stored] public Image iconImage = null!;
    [Stored] public Image iconImageBackground = null!;

    /// <summary>Far less than the distance between two lanes.</summary>
    private const float BeforeTheTarget = 0.01f;

    /// <summary>
    /// Effects that have to hear of a change of speed. Those that have ended are dropped when
    /// another is added or the speed changes.
    /// </summary>
    private readonly List<BattleSystemEffectObject> ownedEffectObjects = [];
    /// <summary>
    /// Kept so that Destroyed can complete it; otherwise whoever waits for the turn would wait on a
    /// fighter that is gone.
    /// </summary>
    private TaskCompletionSource? _actionShown;
    private Routine? _currentRun;
    private Tween? currentMoveTween;

    public IReadOnlyList<SkillActionContainer> SkillAnimationSequencePairs => skillAnimationSequencePairs;

    /// <summary>Ends when the next turn may begin, also after a failure; the fighter may still be on its way home then.</summary>
    public Task StartAction(BattleAction action)
    {
        // One run for each container with the action's id. A container that takes its targets one
        // by one gives a run per target, so three targets make three runs.
        var runs = new Queue<Run>();
        foreach (var container in skillAnimationSequencePairs)
            for (var target = 0; container.skillId == action.Id && target < (container.sequentialTargetSkillAction ? action.TargetFighterStates!.Count : 1); target++)
                runs.Enqueue(new Run(action, container, target));
        // The turn does not get stuck without a run: Perform finds the queue empty and completes
        // the task.
        if (runs.Count == 0)
            Log.Warning($"Unable to find vfx for action {action.Id} on fighter with id {FighterData.Id}. This may be intended behaviour, skipping rendering action.");

        var shown = _actionShown = new TaskCompletionSource();
        // The last move may still be under way. It is brought to its end before its run is
        // stopped, so that the new steps start from there and not from halfway.
        currentMoveTween?.Complete();
        StopRoutine(_currentRun);
        StartRoutine(Perform(runs, shown));
        return shown.Task;
    }

    public void PlayAllEffectItems(List<BattleSystemEffectItem> items, BattleEffectColourPalette palette, SceneObject? lane)
    {
        foreach (var item in items)
            PlayEffectItem(item, palette, lane);
    }

    /// <summary>On a lane, or without one on the fighter itself.</summary>
    public void PlayEffectItem(BattleSystemEffectItem item, BattleEffectColourPalette palette, SceneObject? lane)
    {
        var effect = Template.Instantiate(item.effect, lane ?? (item.ShouldSpawnAtCharacterTransform ? characterEffectsParent : effectsParent));
        ownedEffectObjects.RemoveAll(static owned => !owned.IsAlive());
        ownedEffectObjects.Add(effect);
        // An effect born in the middle of a fast battle starts at that speed; later changes reach
        // it through the list.
        effect.SetSpeedMultiplier(Speed);
        var castFrom = animator.Bone(castBone) is null ? Vector2.Zero : animator.BonePosition(castBone);
        if (effect.ConfigureBattleEffects(item, palette, castFrom, animator.Flip, 0) is { } routine)
            StartRoutine(routine);
    }

    /// <summary>Where a step's move ends, in the world.</summary>
    public Vector2 FighterSkillMovement(SkillAction step, Vector2 target)
    {
        // The way starts where the body is now, not at its lane, so steps build on each other.
        // From x 0 to a target at 10, with an offset of -1 at size 1, the aim is 9, and a
        // fighterDelta of 0.8 ends at 7.2.
        var from = body.Position;
        // For a flipped figure the offset changes sides, and it grows with the scale of the lane.
        var aim = target + Size * (animator.Flip ? step.movementOffset with { X = -step.movementOffset.X } : step.movementOffset);
        // Fighter takes the aim's height in full, Beeline just its share of it. Midpoint leaves
        // out the sideways offset, Idle ignores the target, and any other type ends at the world's
        // origin.
        return step.fighterMovementType switch
        {
            FighterMovement.Fighter => new Vector2(float.Lerp(from.X, aim.X, step.fighterDelta), aim.Y),
            FighterMovement.Midpoint => new Vector2((target.X + from.X) / 2, aim.Y),
            FighterMovement.Idle => _idlePos,
            FighterMovement.Beeline => Vector2.Lerp(from, aim, step.fighterDelta),
            _ => Vector2.Zero,
        };
    }

    /// <summary>The last run answers for the whole action itself, so that no frame is lost between two turns.</summary>
    private IEnumerator Perform(Queue<Run> runs, TaskCompletionSource shown)
    {
        while (runs.TryDequeue(out var run))
        {
            var ended = runs.Count == 0 ? shown : new TaskCompletionSource();
            // The run before may have ended early with its steps still going, and two runs must
            // not move one body.
            StopRoutine(_currentRun);
            _currentRun = StartRoutine(AnimationSequenceIE(run, () => ended.TrySetResult()));
            yield return ended.Task;
        }
        // After a last run this changes nothing; with a queue that was empty from the start it is
        // what frees the caller.
        shown.TrySetResult();
    }

    /// <summary>
    /// The waits may call end frame after frame, and the finally calls it once more; TrySetResult
    /// heeds the first call and ignores the rest.
    /// </summary>
    private IEnumerator AnimationSequenceIE(Run run, Action end)
    {
        try
        {
            ConfigureSkillIcon(run.Container);
            foreach (var step in run.Steps)
            {
                var entry = PlayStepAnimation(step);
                AudioManager.PlayOneShot(step.skillAudio);
                // True from the start for a step that shows nothing on its targets, so that
                // neither the event nor the end of the step brings a blow.
                var hasLanded = !step.showTargetFeedback;
                if (!hasLanded && step.UseImpactAnimEvent)
                {
                    entry?.Event = name =>
                    {
                        if (name != impactEventData)
                            return;
                        hasLanded = true;
                        ShowTargetFeedback(run, step);
                    };
                }
                PlayVisual(run, step);
                Move(run, step);
                // With no entry there is no animation to wait for, so such a step goes by its
                // stateTime even if it asks for useAnimationTime.
                yield return step.useAnimationTime && entry is not null ? WaitForAnimation(step, entry, end) : WaitForStateTime(run, step, end);
                // An animation that lacks the event, or is cut off before it, still has to bring
                // the blow, or the targets would go on showing their old health.
                if (!hasLanded)
                    ShowTargetFeedback(run, step);
                if (step.SoundWord is { } word)
                    _fighterGrid.commotion.Say(word, LaneOf(run.Aim).Position, Speed);
            }
        }
        finally
        {
            // Reached after a step that throws as well, so the turn still ends. Rest comes before
            // end, because end may wake the next run or turn at once, and Rest would then undo its
            // pose and icon.
            if (Object.ActiveInHierarchy)
                Rest();
            end();
        }
    }

    private void Rest()
    {
        ShowPose();
        body.LocalDepth = 0;
        skillIconObject.Active = false;
        // Move has hidden the bar; a fighter that cheers or is down keeps it hidden.
        if (!_inVictoryState && !_isDown)
            hpBar.SetVisibility(BattleHPBarVisibility.OPAQUE);
    }

    private IEnumerator WaitForAnimation(SkillAction step, TrackEntry entry, Action end)
    {
        // Another animation, such as a flinch, can take over the figure. The step then ends
        // instead of waiting for an entry that no longer plays.
        while (!entry.IsComplete && animator.Current() == entry)
        {
            // Here EarlyEndTime is a point in the animation's own time, whereas WaitForStateTime
            // takes it as a share of the step.
            if (step.UseEarlyEndTime && entry.AnimationTime >= step.EarlyEndTime)
                end();
            yield return Wait.Frame;
        }
    }

    /// <summary>What a frame brings beyond the end of a step counts for the next: a turn is as long on a slow screen as on a fast one.</summary>
    private IEnumerator WaitForStateTime(Run run, SkillAction step, Action end)
    {
        while (true)
        {
            // With a stateTime of 2 and an EarlyEndTime of 0.75 the next turn may begin at 1.5
            // seconds, while this step plays on.
            if (step.UseEarlyEndTime && run.Seconds >= step.EarlyEndTime * step.stateTime)
                end();
            // Asked before the first wait, so a step of no length costs no frame.
            if (run.Seconds >= step.stateTime)
                break;
            yield return Wait.Frame;
            run.Seconds += GameTime.Delta * Speed;
        }
        // With a stateTime of 0.5 and frames of 0.2 the step ends at 0.6, and the next one begins
        // with 0.1 already spent.
        run.Seconds -= step.stateTime;
    }

    private TrackEntry? PlayStepAnimation(SkillAction step)
    {
        if (step.animations.Length == 0)
            return null;
        // A loop fills a step that lasts by its stateTime. Where the animation gives the length it
        // has to run once, since WaitForAnimation waits for it to complete.
        var entry = animator.Set(step.animations[EngineRandom.Range(0, step.animations.Length)], loop: !step.useAnimationTime && !step.holdsLastPose);
        if (entry is not null)
            (entry.Time, entry.MixSeconds) = (step.trackTime, step.blendDuration);
        return entry;
    }

    private void PlayVisual(Run run, SkillAction step)
    {
        if (step.battleSystemSkillVisual is not { } visual)
            return;
        var palette = GetOverrideColourPalette(step, run.Container);
        var primary = visual.primaryTargetsEffectItems;
        foreach (var (index, target) in run.Targets.Index())
        {
            var lane = LaneOf(target);
            // Drawn anew for each target, so two targets can get different items; the list needs
            // at least one.
            if (visual.UseRandomPrimaryEffectItem)
                PlayEffectItem(primary[EngineRandom.Range(0, primary.Count)], palette, lane);
            else
                PlayAllEffectItems(primary, palette, lane);
            // Once for the whole step, on the lane of the first target. Runs that take one target
            // each leave these items out.
            if (index == 0 && !run.Container.sequentialTargetSkillAction)
                PlayAllEffectItems(visual.secondaryTargetsEffectItems, palette, lane);
        }
        PlayAllEffectItems(visual.characterJuiceEffectItems, palette, null);
    }

    /// <summary>
    /// The container's colours win over the step's, and the step's over the fighter's own.
    /// </summary>
    private BattleEffectColourPalette GetOverrideColourPalette(SkillAction step, SkillActionContainer container) =>
        container.skillContainerColourOverride ?? step.overrideColourPalette ?? defaultCharacterColourPalette;

    /// <summary>
    /// The old move is settled even if this step has none. The depth set here is relative to the
    /// fighter's own lane: from a lane at 3 to a target's at 1 it is -2.01, which puts the body at
    /// 0.99, just before the target.
    /// </summary>
    private void Move(Run run, SkillAction step)
    {
        ResetMoveTween();
        if (!step.MoveToTargetDuringThisState)
            return;
        // Before the one whom it strikes, and behind all who stand nearer.
        body.LocalDepth = step.fighterMovementType == FighterMovement.Idle ? 0 : LaneOf(run.Aim).LocalDepth - Lane.LocalDepth - BeforeTheTarget;
        currentMoveTween = body.MoveTo(FighterSkillMovement(step, LaneOf(run.Aim).Position), step.stateTime).Delayed(step.movementDelay).AtSpeed(Speed);
        hpBar.SetVisibility(BattleHPBarVisibility.HIDDEN);
        if (step.showDashFeedback)
            Play(dashParticleEffect);
    }

    /// <summary>A move whose time is up with its step arrives, although the tweens of this frame are still to come.</summary>
    private void ResetMoveTween()
    {
        // At 60 frames a second and normal speed, a move with 0.03 seconds left jumps to its end.
        // One with more left stops where it is, and the next step goes on from there.
        if (currentMoveTween is { } move)
            move.Kill(complete: move.TotalSeconds - move.Elapsed <= 2 * GameTime.Delta * Speed);
        currentMoveTween = null;
    }

    /// <summary>One blow has one sound, however many it hurts.</summary>
    private void ShowTargetFeedback(Run run, SkillAction step)
    {
        FighterCharacterController? hurt = null;
        foreach (var state in run.Targets)
        {
            if (_fighterGrid.GetFighterCharacter(state.Team, state.LaneIndex) is not { } target)
                continue;
            // Asked before ReceiveAction, which overwrites the health compared here. A state
            // without health compares as false, and the first fighter hurt gives the sound.
            if (state.Health < target._currentHealth)
                hurt ??= target;
            target.ReceiveAction(run.Action, step);
        }
        if (hurt is null || !step.PlayHitReactVFX)
            return;
        AudioManager.PlayOneShot(step.IsHeavy ? hurt.heavyHitSound : hurt.hitSound);
        // The striker freezes here, those who are hurt in their own Flinch.
        HoldStill(step);
        if (step.IsHeavy)
            _fighterGrid.commotion.Shake(Speed);
    }

    private void ConfigureSkillIcon(SkillActionContainer container)
    {
        skillIconObject.Active = container.skillIcon is not null;
        (iconImage.Sprite, iconImage.Color, iconImageBackground.Color) = (container.skillIcon, container.skillIconColor, container.skillBackgroundColour);
    }

    private SceneObject Lane => _fighterGrid.GetGridPositionTransform(_fighterGrid.GetBattleTeam(this), _fighterGrid.GetLaneIndex(this));

    private SceneObject LaneOf(FighterState state) => _fighterGrid.GetGridPositionTransform(state.Team, state.LaneIndex);

    /// <summary>The steps of one container, played once: for all targets, or for one of them.</summary>
    private sealed class Run(BattleAction action, SkillActionContainer container, int targetIndex)
    {
        public BattleAction Action => action;
        public SkillActionContainer Container => container;

        /// <summary>Into the step that is played.</summary>
        public float Seconds { get; set; }

        /// <summary>
        /// From the second target on a container may have other steps; if that list is empty, the
        /// main steps are played again.
        /// </summary>
        public List<SkillAction> Steps => targetIndex > 0 && container.secondarySkillActions.Count > 0 ? container.secondarySkillActions : container.skillActions;

        public IReadOnlyList<FighterState> Targets => container.sequentialTargetSkillAction ? [Aim] : action.TargetFighterStates!;

        /// <summary>Whom the fighter turns to.</summary>
        public FighterState Aim => action.TargetFighterStates![AimedAt >= 0 && AimedAt < action.TargetFighterStates.Count ? AimedAt : 0];

        /// <summary>
        /// Aim falls back to the first target when this lies outside the list, so an action needs
        /// at least one target state.
        /// </summary>
        private int AimedAt => container.sequentialTargetSkillAction ? targetIndex : action.PrimaryFighterIndex;
    }
}
