/*
 * Holds the sequence being edited as working copies in the data provider, and lets the controller
 * show them. Saved records stay untouched while editing. Started sets up the provider and the
 * controller; NewSequence and LoadSequence then go through Edit, which loads the copies and notes
 * their state as the one without unsaved work. Edits of frames and actors go through Change, which
 * stores an undo step, alters the working records and reloads the player. These edits need an
 * active sequence, because they reach it through the controller.
 */
namespace Plovent.Tools;

public delegate void ActorSelectedHandler(PlotPointBaseActor actor);

/// <summary>Edits a copy of a sequence, and loads it into the player again after each change.</summary>
public partial class PlotPointEditor : Component
{
    /// <summary>In which a figure stands on the stage as in the sample's cutscenes.</summary>
    private const float FigureScale = 0.45f;

    /// <summary>
    /// Looked up by the exact type of the new actor's data. A type without an entry keeps the layer
    /// that its constructor gave it.
    /// </summary>
    private static readonly Dictionary<Type, PlotPointLayer> _actorDataLayerDict = new()
    {
        [typeof(PlotPointImageActorData)] = PlotPointLayer.Midground,
        [typeof(PlotPointSpeechBubbleActorData)] = PlotPointLayer.Foreground,
        [typeof(PlotPointTextActorData)] = PlotPointLayer.Foreground,
    };

    [Stored] public EditorPlotPointController _controller = null!;
    [Stored] public ContextController _contextController = null!;

    /// <summary>How the names of the templates begin that are sceneries.</summary>
    [Stored] public string _sceneryDirectory = "";

    /// <summary>The ids of a sequence's frames, with "{sequence}" and "{index}".</summary>
    [Stored] public string _frameFormat = "";

    [Stored] public string _frameFileNameSeparator = "_F";
    /// <summary>
    /// The least number of digits in a frame's id: with 3, index 7 becomes 007, while index 1000
    /// stays as it is. The index counts from 0.
    /// </summary>
    [Stored] public int _framePadding;

    /// <summary>Copies of the frames before each change, the latest on top, with the number of the one on show.</summary>
    private readonly Stack<(PlotPointFrameData[] Frames, int Shown)> _past = [];

    /// <summary>
    /// The key of the latest change, by which Remember tells a continued change from a new one.
    /// Null makes the next call store a step of its own.
    /// </summary>
    private object? _changed;

    public event ActorSelectedHandler? onActorSelected;

    public IPlotPointController controller => _controller;

    public IAmbrelEventListener? ambrelEventListener => field ??= Get<IAmbrelEventListener>();

    public int framePadding => _framePadding;

    public PlotPointEditorDataProvider dataProvider { get; private set; } = null!;

    public PlotPointBaseActor? selectedActor { get; private set; }

    /// <summary>
    /// To be asked before Undo, which pops without a check and would throw on an empty stack.
    /// </summary>
    public bool canUndo => _past.Count > 0;

    private PlotPointSequenceData sequence => (PlotPointSequenceData)_controller.activeSequence!;

    /// <summary>
    /// Read afresh from the controller at each use, so it follows whichever frame is on show.
    /// </summary>
    private PlotPointFrameData frame => (PlotPointFrameData)_controller.frames[_controller.currentFrameIndex];

    /// <summary>
    /// The first frame must enter the working store after that is cleared and before Edit loads the
    /// sequence, or the player would not find it. Edit takes this blank frame as the saved state,
    /// so a new sequence counts as unsaved only once it is changed.
    /// </summary>
    public virtual void NewSequence()
    {
        var (created, first) = (PlotPointSequenceData.Create(), PlotPointFrameData.Create());
        created.SetId("");
        created.AddFrame(first.id, 0);
        _past.Clear();
        dataProvider.ClearWorkingData();
        dataProvider.AddWorkingData<IPlotPointFrameData>(first);
        Edit(created, 0, path: "");
    }

    /// <summary>
    /// Drops the undo steps, which belong to the sequence edited before. Saving calls TakeUp
    /// directly instead, and so keeps them.
    /// </summary>
    public virtual void LoadSequence(IPlotPointSequenceData saved, int frameIndex)
    {
        _past.Clear();
        TakeUp(saved, frameIndex);
    }

    /// <summary>
    /// The index is capped because a deletion may have shortened the sequence: with the last of
    /// four frames on show, index 3 becomes 2.
    /// </summary>
    public virtual void ReloadSequence() => _controller.LoadSequence(sequence, Math.Min(_controller.currentFrameIndex, sequence.frameIds.Length - 1));

    /// <summary>Comes before each change, so that it can be undone. What is changed again and again, letter by letter, is one change.</summary>
    public void Remember(object? changed = null)
    {
        // Typing three letters under one key stores one step, taken before the first letter. A
        // null key stores a step each time.
        if (changed is null || !changed.Equals(_changed))
            _past.Push((Array.ConvertAll(_controller.frames, shown => new PlotPointFrameData((PlotPointFrameData)shown)), _controller.currentFrameIndex));
        _changed = changed;
    }

    public void Undo()
    {
        var (frames, shown) = _past.Pop();
        _changed = null;
        // The copies replace working frames of the same id and bring back deleted ones. They must
        // be in the store before the sequence is loaded, since the player gets its frames by id.
        Array.ForEach(frames, dataProvider.AddWorkingData<IPlotPointFrameData>);
        sequence.SetFrames(Array.ConvertAll(frames, before => before.id));
        _controller.LoadSequence(sequence, shown);
    }

    /// <summary>
    /// The copy gets a fresh id and lands right behind its source: a copy of frame 1 is put at
    /// index 2.
    /// </summary>
    public virtual void CopyFrame(int frameIndex) => Change(() =>
        sequence.AddFrame(CloneFrame((PlotPointFrameData)_controller.frames[frameIndex], PlotPointIds.New()).id, frameIndex + 1));

    public virtual void DeleteFrame(int frameIndex) => Change(() => sequence.DeleteFrame(frameIndex));

    public virtual void ShiftFrameLeft(int frameIndex) => Change(() => sequence.DecrementFrameOrder(frameIndex));

    public virtual void ShiftFrameRight(int frameIndex) => Change(() => sequence.IncrementFrameOrder(frameIndex));

    public virtual Template[] GetAllSceneryPrefabs() =>
        [.. TemplateBuilders.Names().Where(name => name.StartsWith(_sceneryDirectory, StringComparison.Ordinal)).Order().Select(name => Template.Named(name)!)];

    public virtual void SwapScenery(Template sceneryPrefab) => Change(() => frame.SetScenery(sceneryPrefab));

    /// <summary>The new actor stands in the middle of the view.</summary>
    public virtual void AddActor<T>() where T : PlotPointBaseActorData, new()
    {
        var actor = new T();
        // Cancels the panning: with the container moved to (100, 0), the actor is placed at (-100,
        // 0) within it.
        actor.SetPosition(Vector2.Zero - _controller.panContainer.Object.LocalPosition);
        if (_actorDataLayerDict.TryGetValue(typeof(T), out var layer))
            actor.SetLayerValues(layer, actor.layerOffset);

        // Without a picture it could not be seen.
        if (actor is PlotPointImageActorData image)
            (image.sprite, image.scale) = (Assets.Picture(ActorForm.Pictures().First()), new Vector2(FigureScale));
        Change(() => frame.AddActor(actor));
    }

    public virtual void DeleteActor(IPlotPointActor actor) => Change(() => frame.DeleteActor(actor.data));

    public virtual void ClearActors() => Change(frame.ClearActors);

    /// <summary>
    /// Null leaves the earlier selection in place. The property is set before the event is raised,
    /// so listeners can already read it.
    /// </summary>
    public virtual void SelectActor(PlotPointBaseActor? actor)
    {
        if (actor is null)
            return;
        selectedActor = actor;
        onActorSelected?.Invoke(actor);
    }

    public virtual void AddAction(IPlotPointActionData actionData) => Change(() => frame.AddAction(actionData.id, frame.actionIds.Length));

    public virtual void ClearActions() => Change(frame.ClearActions);

    /// <summary>
    /// Searches the saved collections alone. Null means that no collection starts the sequence, and
    /// SaveSequence then adds an activator for it.
    /// </summary>
    public virtual IPlotPointSequenceCollectionData? GetCollectionForSequence(string sequenceId) =>
        Array.Find(dataProvider.GetAllBaseData<IPlotPointSequenceCollectionData>(), collection => collection.Contains(sequenceId));

    protected override void Started()
    {
        dataProvider = new PlotPointEditorDataProvider();
        PloventLog.RegisterLogger(new ExceptionLogger());
        _controller.Initialize(ambrelEventListener, dataProvider);
        // Reads content, which must have been set before the component starts.
        TakeInSavedRecords();
        (GameHost.Current.KeepsOpen, GameHost.Current.AsksAtSignals) = (KeepOpen, true);
    }

    /// <summary>
    /// Takes back what Started set, so that the host no longer asks an editor that is gone.
    /// </summary>
    protected override void Destroyed() => (GameHost.Current.KeepsOpen, GameHost.Current.AsksAtSignals) = (null, false);

    protected virtual PlotPointFrameData CloneFrame(PlotPointFrameData source, string id)
    {
        var copy = Renamed(source, id);
        dataProvider.AddWorkingData<IPlotPointFrameData>(copy);
        return copy;
    }

    /// <summary>
    /// Enters the frame copies in the working store under ids made from their positions. The
    /// sequence copy is only returned, for the controller to hold.
    /// </summary>
    protected virtual PlotPointSequenceData CloneSequence(PlotPointSequenceData source, string id)
    {
        var frames = CopyFrames(dataProvider.GetData<IPlotPointFrameData>(source.frameIds), id);
        Array.ForEach(frames, dataProvider.AddWorkingData<IPlotPointFrameData>);
        return CopyWith(source, id, frames);
    }

    private static PlotPointFrameData Renamed(PlotPointFrameData source, string id)
    {
        var copy = new PlotPointFrameData(source);
        copy.SetId(id);
        return copy;
    }

    private static PlotPointSequenceData CopyWith(PlotPointSequenceData source, string id, PlotPointFrameData[] frames)
    {
        var copy = new PlotPointSequenceData(source);
        copy.SetId(id);
        copy.SetFrames(Array.ConvertAll(frames, copied => copied.id));
        return copy;
    }

    /// <summary>Frames under the ids that a sequence gives them. Nobody else holds the copies.</summary>
    private PlotPointFrameData[] CopyFrames(IEnumerable<IPlotPointFrameData> frames, string sequenceId) => [.. frames.Select((original, index) =>
        Renamed((PlotPointFrameData)original, _frameFormat.Replace("{sequence}", sequenceId).Replace("{index}", $"{index}".PadLeft(_framePadding, '0'))))];

    /// <summary>
    /// Answers at once, while the question is still open: true holds the window, and Quit is called
    /// later if the designer drops the work.
    /// </summary>
    private bool KeepOpen()
    {
        if (!hasUnsavedWork)
            return false;
        PromptToDropWork(GameHost.Current.Quit);
        return true;
    }

    private void TakeUp(IPlotPointSequenceData saved, int frameIndex)
    {
        // The frames of before may bear the very ids of the saved ones, and would be taken for them.
        dataProvider.ClearWorkingData();
        Edit(CloneSequence((PlotPointSequenceData)saved, saved.id), frameIndex, $"{saved.id}.{Extension}");
    }

    /// <summary>
    /// The state is described last, because it is read from the frames that the controller has just
    /// loaded.
    /// </summary>
    private void Edit(PlotPointSequenceData working, int frameIndex, string path)
    {
        _changed = null;
        _controller.LoadSequence(working, frameIndex);
        _contextController.defaultContext = ContextType.Edit;
        sequenceSavePath = path;
        _savedState = Describe(_controller.frames);
    }

    /// <summary>
    /// The order matters: the undo copies must be taken before the records are altered, and the
    /// player shows the result only after the reload.
    /// </summary>
    private void Change(Action change)
    {
        Remember();
        change();
        ReloadSequence();
    }
}
