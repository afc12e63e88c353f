/*
 * Stages a script by moving, showing and hiding instances that were made beforehand. PlayScript
 * builds the camera, the sets and a pool of instances per actor, then enters the first frame. Page
 * turns, whether from NextFrame, AdvanceFrame or JumpToFrame, end in ProcessFrameChange, which
 * clamps the index, stages the frame, tells the listeners and lets the renderer prepare the next
 * one. Stepping past the last frame completes the script, except in edit mode. Cleanup destroys
 * what was built, and subclasses supply the camera template and may replace the sources of sets
 * and actors.
 */
using System.Collections;
using System.Numerics;

namespace StorySequence;

/// <summary>
/// NextFrame is heeded only in Playing. It switches to WaitingForAdvance, and ProcessFrameChange
/// switches back once a frame is entered.
/// </summary>
public enum FrameState { Playing, WaitingForAdvance, Complete }

/// <summary>
/// What the toolkit's player and the game's have in common. Sets and actors are made once for a script, below the player's object;
/// a frame only moves, shows and hides them.
/// </summary>
public abstract class StorySequencePlayerBase : Component, IStorySequencePlayer
{
    private const float StopFadeTime = 1.2f;
    private const float LeftOverFadeTime = 0.3f;

    [Stored] public StoryMusic? music;

    private readonly Dictionary<string, ActorInstanceData> _actors = new(StringComparer.Ordinal);
    /// <summary>
    /// From the set that a frame names to the instance on stage; frames that share a set share the
    /// instance.
    /// </summary>
    private readonly Dictionary<IStorySequenceSet, IStorySequenceSet> _sets = [];
    private readonly List<IActorEffectModule> _actorEffectModules = [];
    private FrameState _frameState;
    private Routine? _advance;
    private int _priorFrameIndex = -1;

    public event OnFrameChangedDelegate? OnFrameChanged;
    public event Action? OnStorySequenceComplete;

    public Camera? Camera { get; private set; }
    public IStorySequenceScript? CurrentStorySequenceScript { get; private set; }
    public int CurrentFrameIndex { get; private set; } = -1;

    /// <summary>Setting it stages nothing; the frame that was on show becomes the prior one.</summary>
    public int FrameIndex { get => CurrentFrameIndex; set => (_priorFrameIndex, CurrentFrameIndex) = (CurrentFrameIndex, value); }

    public IStorySequenceSet? CurrentSet { get; private set; }
    public string CurrentScriptName => CurrentStorySequenceScript?.Name ?? "";
    public int Length => Frames.Length;
    public bool IsComplete => _frameState == FrameState.Complete;

    /// <summary>How many different actors the script has.</summary>
    public int ActorInstanceCount => _actors.Count;

    protected bool IsInEditMode { get; private set; } = true;
    protected bool HideSets { get; private set; }
    protected IStorySequenceFrame[] Frames => CurrentStorySequenceScript?.Frames ?? [];
    protected abstract Camera? CameraTemplate { get; }

    /// <summary>The term of a script's line; frames count from 0 here and from 1 in the term.</summary>
    public static string DialogueTerm(string scriptName, int frameIndex) => FormattableString.Invariant($"Dialogue/{scriptName}_{frameIndex + 1:00}");

    public virtual void PlayScript(IStorySequenceScript script, int startFrame = 0, bool editMode = false, bool hideSets = false)
    {
        // Comes before the rebuilding, while the old set and the actors under running effects
        // still exist.
        EndMovement();
        (CurrentStorySequenceScript, IsInEditMode, HideSets, _frameState) = (script, editMode, hideSets, FrameState.Playing);
        // Made once and kept for later scripts; Cleanup sets it to null, so the next PlayScript
        // makes a new one.
        Camera ??= Template.Instantiate(CameraTemplate ?? throw new InvalidOperationException("The story player has no camera."), Object);
        RebuildSets();
        RebuildActors();
        music?.Stop(LeftOverFadeTime);
        ScriptLoaded(script);
        // Written directly, not through FrameIndex, and then entered with a step of 0. Starting at
        // 3, both the prior and the current index become 3, so the first frame is reported as its
        // own prior frame.
        CurrentFrameIndex = startFrame;
        AdvanceFrame(0);
    }

    public virtual void NextFrame()
    {
        if (_frameState != FrameState.Playing || CurrentStorySequenceScript is null)
            return;
        // Set at once, though the page turns later, so that further calls until then fall through
        // the check above.
        _frameState = FrameState.WaitingForAdvance;
        _advance = StartRoutine(NextFrameAfterDelay(0));
    }

    public virtual void AdvanceFrame(int deltaFrames = 1) => ProcessFrameChange(CurrentFrameIndex + deltaFrames);

    public virtual void JumpToFrame(int frameIndex)
    {
        if (CurrentStorySequenceScript is not null)
            ProcessFrameChange(frameIndex);
    }

    /// <summary>
    /// Null for an unknown id or an index past the pool. Instances are dealt out in the order of
    /// the frame's blocking, so index 0 is the first entry with that id.
    /// </summary>
    public virtual IActor? FindActorByID(string id, int index = 0) => _actors.GetValueOrDefault(id)?.actorInstances.ElementAtOrDefault(index);

    public virtual void Cleanup()
    {
        EndMovement();
        GameHost.Current.Part<Renderer>().ExpectNothing();
        ClearActors();
        ClearSets();
        Camera?.Object.Destroy();
        Camera = null;
    }

    /// <summary>
    /// Frames without a set count as served. A set whose source yielded no instance is not
    /// recorded, so it keeps this false.
    /// </summary>
    public virtual bool IsAllSetsInstantiated() => Frames.All(frame => frame.Set is null || _sets.ContainsKey(frame.Set));

    public IStorySequenceSet[] GetSets() => [.. _sets.Values];

    public virtual void RebuildSets()
    {
        ClearSets();
        foreach (var frame in Frames)
            if (frame.Set is { } set)
                InitSet(set, SourceOf(set));
    }

    public virtual void RebuildActors()
    {
        ClearActors();
        foreach (var (actor, count) in CurrentStorySequenceScript?.RequiredActorCounts ?? [])
        {
            var pool = new ActorInstanceData();
            // Pools are found by id alone, so two different actors with one id cannot both be
            // kept.
            if (!_actors.TryAdd(actor.ID, pool))
                throw new InvalidOperationException("Multiple IActorData's found with same name: " + actor.ID);
            // Ends at the first instance that cannot be made, so a pool may hold fewer than count;
            // placing allows for that.
            for (var i = 0; i < count && SourceOf(actor).Instantiate() is { } instance; i++)
            {
                PutOnStage(instance.Transform);
                pool.actorInstances.Add(instance);
            }
        }
    }

    /// <summary>For a host that moves the stage by hand.</summary>
    public virtual void InternalUpdateAllActors(float deltaSeconds)
    {
        foreach (var actor in _actors.Values.SelectMany(pool => pool.actorInstances))
            actor.InternalUpdate(deltaSeconds);
    }

    public virtual void InternalUpdateAllActorEffectModules(float deltaSeconds) => _actorEffectModules.ForEach(module => module.InternalUpdate(deltaSeconds));

    /// <summary>
    /// A frame that is not in the script gets the term of the first line, since the index -1 is
    /// raised to 0. Index 2 of a script named Intro gives Dialogue/Intro_03.
    /// </summary>
    public string GetDialogueTerm(IStorySequenceFrame frame) => DialogueTerm(CurrentScriptName, Math.Max(0, Array.IndexOf(Frames, frame)));

    /// <summary>What a line says about itself is who speaks it.</summary>
    public string GetActorTerm(IStorySequenceFrame frame) => Texts.Library.About(GetDialogueTerm(frame)) is { Length: > 0 } speaker ? "Actors/" + speaker : "";

    /// <summary>What the instance of a frame's set is copied from.</summary>
    protected virtual IStorySequenceSet SourceOf(IStorySequenceSet set) => set;

    protected virtual IActorData SourceOf(IActorData actor) => actor;

    /// <summary>Sets and actors are there; the first frame is still to come.</summary>
    protected virtual void ScriptLoaded(IStorySequenceScript script) { }

    protected virtual void SetStageToFrame(IStorySequenceFrame frame)
    {
        EndMovement();
        // A frame with no set, or with one that has no instance, leaves the former set and actors
        // standing as they are.
        if (frame.Set is not null && _sets.TryGetValue(frame.Set, out var set))
            Stage(frame, set);
    }

    protected virtual void Stage(IStorySequenceFrame frame, IStorySequenceSet set)
    {
        CurrentSet = set;
        foreach (var other in _sets.Values)
            other.SetVisible(other == set);
        // The angle is where the camera starts, so it is set before the move begins.
        set.SetCameraAngle(Camera, frame.CameraAngleData);
        if (frame.CameraAnimationData is { HasTarget: true } move)
            set.AnimateCamera(Camera!, move);
        PlaceActorsForFrame(frame);
        // The page turns by itself only outside edit mode, with no words to read and no pause
        // asked for. HasMovement is read last, after the camera move and the actors have been
        // handed out.
        if (!IsInEditMode && !frame.IsPauseEnsured && frame.TextStyle is null && set.HasMovement)
            set.CallOnNextMovementComplete(NextFrame);
    }

    protected void PlayMusicOf(IStorySequenceFrame frame)
    {
        if (frame.SequenceMusic is { } piece)
            music?.CrossFadeTo(piece, frame.SequenceMusicCrossFadeTime);
    }

    protected virtual void FrameChanged(IStorySequenceFrame frame, IStorySequenceFrame priorFrame) => OnFrameChanged?.Invoke(frame, priorFrame);

    /// <summary>Whoever is told may start the next script at once.</summary>
    protected virtual void Completed() => OnStorySequenceComplete.Each();

    protected virtual void InitSet(IStorySequenceSet set, IStorySequenceSet source)
    {
        if (_sets.ContainsKey(set) || source.Instantiate() is not { } instance)
            return;
        instance.Init();
        PutOnStage(instance.Transform);
        _sets[set] = instance;
    }

    protected virtual void ClearSets()
    {
        foreach (var set in _sets.Values)
            set.Transform.Destroy();
        _sets.Clear();
        // Keeps EndMovement from reaching into a set that has just been destroyed.
        CurrentSet = null;
    }

    protected virtual void ClearActors()
    {
        foreach (var actor in _actors.Values.SelectMany(pool => pool.actorInstances))
            actor.Destroy();
        _actors.Clear();
    }

    private void ProcessFrameChange(int frameIndex)
    {
        // A page that was turned meanwhile is not turned a second time.
        StopRoutine(_advance);
        // Length itself is allowed and means past the end. With 12 frames, a step on from index 11
        // gives 12 and completes, while a jump to -3 lands on 0.
        FrameIndex = Math.Clamp(frameIndex, 0, Length);
        if (CurrentFrameIndex < Length)
        {
            _frameState = FrameState.Playing;
            var frame = Frames[CurrentFrameIndex];
            SetStageToFrame(frame);
            // The prior index may be -1 or Length, which name no frame; the frame then stands in
            // for its own prior one.
            FrameChanged(frame, Frames.ElementAtOrDefault(_priorFrameIndex) ?? frame);
            ExpectNextFrame();
        }
        else if (!IsInEditMode)
        {
            _frameState = FrameState.Complete;
            GameHost.Current.Part<Renderer>().ExpectNothing();
            Completed();
            // A listener may have started another script inside Completed, which puts the state
            // back to Playing; its music must not be faded out here.
            if (IsComplete)
                music?.Stop(StopFadeTime);
        }
    }

    /// <summary>While a frame is read, the pictures of the next one are made ready; behind the last one lies what the story has covered.</summary>
    private void ExpectNextFrame()
    {
        var renderer = GameHost.Current.Part<Renderer>();
        renderer.ExpectNothing();
        if (renderer.Target is null)
            return;
        if (CurrentFrameIndex + 1 == Length)
        {
            renderer.ExpectCovered();
            return;
        }
        var next = Frames[CurrentFrameIndex + 1];
        // Pixels per unit at the zoom of the next frame, not of the one on show.
        var scale = Camera!.PixelsPerUnit(next.CameraAngleData.Zoom);
        if (next.Set is not null && _sets.TryGetValue(next.Set, out var set))
            renderer.Expect(set.Transform, scale);
        // The actor still has its present scale, so that is divided out and the next one put in:
        // at 100 pixels per unit, an entry scale of 2 and a present scale of 0.5 give 400. Only
        // the first instance of each id is announced.
        foreach (var entry in next.Blocking)
            if (entry.Actor is not null && FindActorByID(entry.Actor.ID) is { } actor)
                renderer.Expect(actor.Transform, scale * entry.Scale / actor.Transform.LocalScale.X);
    }

    private IEnumerator NextFrameAfterDelay(float seconds)
    {
        yield return Yielders.Seconds(seconds);
        // Forgotten before the page turns, or ProcessFrameChange would stop the very routine that
        // is calling it.
        _advance = null;
        AdvanceFrame();
    }

    /// <summary>
    /// Deals out each pool from its start. With two instances of an actor, the first two entries
    /// that name it take them in turn and a third is skipped. Whatever is left over is hidden.
    /// </summary>
    private void PlaceActorsForFrame(IStorySequenceFrame frame)
    {
        foreach (var pool in _actors.Values)
            pool.numUsed = 0;
        foreach (var entry in frame.Blocking)
        {
            if (entry.Actor is null || !_actors.TryGetValue(entry.Actor.ID, out var pool) || pool.numUsed == pool.actorInstances.Count)
                continue;
            var actor = pool.actorInstances[pool.numUsed++];
            actor.ApplyBlocking(entry);
            if (entry.ActorEffectModuleData?.Instantiate() is not { } module)
                continue;
            // The effect starts after ApplyBlocking has put the actor in its place, and lasts
            // until EndMovement deactivates it.
            module.Activate(actor, entry);
            _actorEffectModules.Add(module);
        }
        foreach (var unused in _actors.Values.SelectMany(pool => pool.actorInstances.Skip(pool.numUsed)))
            unused.Transform.Active = false;
    }

    private void EndMovement()
    {
        CurrentSet?.CompleteActorMovementAndCameraAnimation();
        _actorEffectModules.ForEach(module => module.Deactivate());
        _actorEffectModules.Clear();
    }

    /// <summary>Unseen until a frame shows it.</summary>
    private void PutOnStage(SceneObject thing)
    {
        // Switched off before it gets its parent, because an actor's instance wakes when it is
        // given one.
        thing.Active = false;
        thing.Parent = Object;
        thing.Position = Vector2.Zero;
    }

    private sealed class ActorInstanceData
    {
        public readonly List<IActor> actorInstances = [];
        /// <summary>
        /// How many instances the current frame has taken; those from this index on are free.
        /// </summary>
        public int numUsed;
    }
}
