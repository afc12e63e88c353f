/*
 * Runs one script at a time on a player and lays speech and the page button over its picture. Play
 * lets go of the former script and player, subscribes to the new ones and starts the player. Each
 * frame change then comes back through HandleFrameChanged, which ends the old speech and starts
 * the routine that shows the new one, while a tap goes the other way, to the player's NextFrame.
 * When the player reports the end, Cleanup tears everything down and calls the completion
 * callback. An invalidated script only sets flags here, and Update does the rebuilding.
 */
using System.Collections;

namespace StorySequence;

/// <summary>What lies over the story's picture: the words, and the tap that turns the page.</summary>
public interface IStorySequencePanel
{
    IStorySequencePlayer? StorySequencePlayer { get; }

    /// <summary>As large as the picture; bubbles hang below it.</summary>
    SceneObject Transform { get; }

    void Initialize();
    void Cleanup();

    void Play(
        IStorySequencePlayer player, IStorySequenceScript? script, IStorySequenceTranslation translation,
        Action? onComplete = null, int startFrame = 0, bool editMode = false, bool hideSets = false);

    SceneObject? FindSpeechBubbleParent(string name);
}

/// <summary>Starts a script on a player and shows each frame's line once its camera has arrived.</summary>
public class StorySequencePanel : Component, IStorySequencePanel
{
    public const string DEBUG_LABEL_PREFS = "PlayerLabelGizmo";

    [Stored] public BaseNextFrameButton _nextFrameButton = null!;
    [Stored] public float _nextFrameButtonDelaySeconds = 10;
    [Stored] public StorySequenceLetterboxer? _letterboxer;
    [Stored] public BaseCaption _caption = null!;
    [Stored] public SceneObject[] _speechBubblePositions = [];
    [Stored] public Label? _debugLabel;

    /// <summary>
    /// One style per data object, made by GetTextStyle on first use. A null is stored too, so data
    /// that yields no style is not asked again.
    /// </summary>
    private readonly Dictionary<ITextStyleData, ITextStyle?> _textStyleInstances = [];
    private IStorySequenceScript? _script;
    private IStorySequenceTranslation? _translation;
    private Action? _onComplete;
    private bool _needsInit = true;
    private bool _needsSetRebuild;
    private bool _needsActorRebuild;
    private ITextStyle? _currentTextStyle;
    private Routine? showSpeechRoutine;

    public IStorySequencePlayer? StorySequencePlayer { get; private set; }
    public SceneObject Transform => Object;

    /// <summary>Every frame is shown as it ends, at once.</summary>
    public bool TakingScreenshots { private get; set; }

    protected virtual bool DebugLabelEnabled => PlayerPreferencesManager.IsSequenceLabelEnabled.Value;

    /// <summary>
    /// Runs from Started and again from each Play, whichever comes first. Label and letterbox are
    /// refreshed each time; the part behind _needsInit runs once, so the click handler is not
    /// attached twice.
    /// </summary>
    public virtual void Initialize()
    {
        SetDebugLabelVisible(DebugLabelEnabled);
        UpdateLabelText();
        RefreshLetterBoxer();
        if (!_needsInit)
            return;
        _needsInit = false;
        HideCaption();
        _nextFrameButton.AddOnClickCallback(HandleNextFrameClicked);
    }

    public virtual void Play(
        IStorySequencePlayer player, IStorySequenceScript? script, IStorySequenceTranslation translation,
        Action? onComplete = null, int startFrame = 0, bool editMode = false, bool hideSets = false)
    {
        ArgumentNullException.ThrowIfNull(script);
        Initialize();
        // Must come before the fields are overwritten, because it unsubscribes from the script and
        // player that they still hold.
        LetGo();
        (_script, _translation, StorySequencePlayer, _onComplete) = (script, translation, player, onComplete);
        // The handlers go on before PlayScript, since a player may stage its first frame, or even
        // complete an empty script, inside that call.
        script.OnScriptInvalidated += HandleScriptInvalidated;
        player.OnFrameChanged += HandleFrameChanged;
        player.OnStorySequenceComplete += Cleanup;
        player.PlayScript(script, startFrame, editMode, hideSets);
    }

    public virtual void Cleanup()
    {
        // The player is cleaned up while the property still holds it, as LetGo sets it to null.
        // The callback comes last, so that a new Play started from it is not torn down by the
        // steps above.
        StorySequencePlayer?.Cleanup();
        LetGo();
        EndSpeech();
        _onComplete?.Invoke();
    }

    public virtual void SetDebugLabelVisible(bool visible) => _debugLabel?.IsEnabled = visible;

    public virtual void RefreshLetterBoxer() => _letterboxer?.MoveIn();

    public virtual string[] GetSpeechBubblePositionNames() => Array.ConvertAll(_speechBubblePositions, position => position.Name);

    /// <summary>
    /// Null when no position has the name; of several with the same name, the last in the array
    /// wins.
    /// </summary>
    public virtual SceneObject? FindSpeechBubbleParent(string name) => Array.FindLast(_speechBubblePositions, position => position.Name == name);

    public virtual void ShowCaption(string text) => _caption.Show(text);

    public virtual void HideCaption() => _caption.Hide();

    /// <summary>A tap may still come when the story is over.</summary>
    public virtual void HandleNextFrameClicked() => StorySequencePlayer?.NextFrame();

    /// <summary>For a host that moves the bubbles by hand.</summary>
    public virtual void InternalUpdateAllTextStyles(float deltaSeconds)
    {
        foreach (var style in _textStyleInstances.Values)
            style?.InternalUpdateTextStyleDecorater(deltaSeconds);
    }

    protected override void Started()
    {
        Initialize();
        GameHost.Current.Quitting += _nextFrameButton.Hide;
    }

    protected override void Update()
    {
        // Several invalidations between two updates lead to one rebuild. Sets are remade only if
        // one was missing, actors each time, and the jump to the current frame is needed because
        // rebuilt objects stay hidden until a frame is staged.
        if (StorySequencePlayer is not { } player || !_needsActorRebuild)
            return;
        if (_needsSetRebuild)
            player.RebuildSets();
        _needsSetRebuild = _needsActorRebuild = false;
        player.RebuildActors();
        player.JumpToFrame(player.CurrentFrameIndex);
    }

    protected override void Destroyed()
    {
        GameHost.Current.Quitting -= _nextFrameButton.Hide;
        // Takes the handlers off a script and player that may outlive the panel. The completion
        // callback is not called on this way out.
        LetGo();
    }

    /// <summary>
    /// Counts from 1 for the reader: index 0 of 12 frames shows as 1/12.
    /// </summary>
    protected virtual void UpdateLabelText() => _debugLabel?.Text =
        _script is null ? "..." : FormattableString.Invariant($"{_script.Name}   {StorySequencePlayer?.CurrentFrameIndex + 1}/{_script.Frames.Length}");

    protected virtual ITextStyle? GetTextStyle(ITextStyleData? data) =>
        data is null ? null : _textStyleInstances.TryGetValue(data, out var known) ? known : _textStyleInstances[data] = data.Instantiate();

    protected virtual void HandleScriptInvalidated() => (_needsSetRebuild, _needsActorRebuild) = (StorySequencePlayer?.IsAllSetsInstantiated() == false, true);

    protected virtual void HandleFrameChanged(IStorySequenceFrame frame, IStorySequenceFrame priorFrame)
    {
        // First, so that the old style is deactivated and the button hidden before this frame
        // decides whether to show either.
        EndSpeech();
        if (DoesFrameRequireInput(frame))
            _nextFrameButton.Show(_nextFrameButtonDelaySeconds);
        _currentTextStyle = GetTextStyle(frame.TextStyle);
        if (_currentTextStyle is not null)
            showSpeechRoutine = StartRoutine(ShowSpeech(frame, _currentTextStyle));
        UpdateLabelText();
        if (frame.Set is not StorySequenceSet2D set)
            return;
        if (set.backgroundSpriteRenderer?.Material is { } background)
            background.Set(CameraAngleData.BlurRadius, frame.BlurAmount);
        else
            Log.Error("The sprite renderer on the background hasn't been assigned to the set");
    }

    /// <summary>Only a frame that is nothing but a move of the camera goes on by itself.</summary>
    protected virtual bool DoesFrameRequireInput(IStorySequenceFrame frame) =>
        frame.IsPauseEnsured || frame.TextStyle is not null || frame.CameraAnimationData is not { HasTarget: true, DurationInSeconds: > 0 };

    /// <summary>
    /// Waits out the camera's planned time, then frame by frame until its tween is really gone, and
    /// only then activates the style. For screenshots the planned wait is skipped and tweens are
    /// completed by force, once before the words appear and once after, to finish what their
    /// appearance started.
    /// </summary>
    private IEnumerator ShowSpeech(IStorySequenceFrame frame, ITextStyle style)
    {
        if (frame.CameraAnimationData is { HasTarget: true } move && !TakingScreenshots)
            yield return Yielders.Seconds(move.DurationInSeconds);
        if (TakingScreenshots)
            Tweens.CompleteAll();
        // The bubble is placed for where the camera ends, and the camera's last step may come later in this frame.
        var player = StorySequencePlayer!;
        while (Tweens.IsTweened(player.Camera!))
            yield return Wait.Frame;
        style.Activate(this, frame.TextStyle!, _translation!.Locale, player.GetActorTerm(frame), player.GetDialogueTerm(frame), frame.TextStyleArgsData);
        if (TakingScreenshots)
            Tweens.CompleteAll();
        if (style is not BubbleTextStyle bubble)
            yield break;
        bubble.SetBubbleColour(frame.SpeechBubbleColour);
        bubble.SetNamePlateColour(frame.NamePlateBubbleColour);
    }

    private void EndSpeech()
    {
        _nextFrameButton.Hide();
        // Stopped before the style is deactivated, or a routine still waiting for the camera could
        // activate the style of a frame that has passed. For the same reason Deactivate can reach
        // a style that was not activated yet.
        StopRoutine(showSpeechRoutine);
        _currentTextStyle?.Deactivate(this);
        _currentTextStyle = null;
    }

    /// <summary>
    /// Leaves _onComplete in place, because Cleanup calls it after this.
    /// </summary>
    private void LetGo()
    {
        _script?.OnScriptInvalidated -= HandleScriptInvalidated;
        StorySequencePlayer?.OnFrameChanged -= HandleFrameChanged;
        StorySequencePlayer?.OnStorySequenceComplete -= Cleanup;
        (_script, StorySequencePlayer) = (null, null);
    }
}
