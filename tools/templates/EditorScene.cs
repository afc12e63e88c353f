/*
 * Builds the sequence editor's scene: Build reads the content, creates the editor object and lays
 * out the desk part by part. What is seen at a given time is ruled by contexts: Selects makes a
 * button choose one, and Receives ties an object to the contexts it is there for. The parts share
 * the editor and its player, which AddStage creates, so AddStage has to run before the others.
 * Positions are fixed numbers counted from the desk's upper left corner, with gaps of 12 between
 * the parts, so a change to one part's size has to be carried over to its neighbours.
 */
namespace Plovent.Tools;

/// <summary>The sequence editor: menus on top, the stage in the middle, frames and playback below, actions and the actor's form on the right.</summary>
internal static class EditorScene
{
    public const string Name = "editor";

    /// <summary>In these the sequence can be changed: their menus may stay open meanwhile.</summary>
    private const ContextType Editing = ContextType.Edit | ContextType.SceneryMenu | ContextType.ActorMenu | ContextType.ActionMenu;

    /// <summary>
    /// Above the actor handles, which stand at ControlsOrder, and their toolbars one higher, so
    /// that an open menu covers both.
    /// </summary>
    private const int MenuOrder = CutsceneObjects.ControlsOrder + 20;

    public static void Build(Scene scene, WorkbenchOptions options)
    {
        var canvas = scene.NewCanvas();
        // Made before anything else because TryRead is given this view. If no content comes back,
        // Build stops with the view still active and no editor in the scene.
        var loadingView = DialogObjects.AddLoadingView(canvas);
        if (SampleContent.TryRead(options.ContentFolder, loadingView) is not { } content)
            return;
        loadingView.Object.Active = false;

        // The frame format is not an interpolated string: the braces reach the editor as they
        // stand, with the editor's own separator between the two parts.
        var editor = scene.Add("Editor").Add<AmbrelEventListener>().Object.Add<PlotPointEditor>();
        (editor.content, editor._contextController) = (content, canvas.Add<ContextController>());
        (editor._sceneryDirectory, editor._frameFormat, editor._framePadding) = (Sceneries.Directory, "{sequence}" + editor._frameFileNameSeparator + "{index}", 2);

        // All is built switched on, so that it hears of the player from the start; the first context hides what it must.
        var desk = canvas.Area("Desk").At(Widgets.Middle, Vector2.Zero, Workbench.DesignSize).Object;
        // First, because it sets the editor's _controller, which the next four calls read, and
        // adds the ActorHandleManager that AddPlayback looks up.
        AddStage(desk, editor);
        AddMenus(desk, editor);
        AddPlayback(desk, editor);
        AddFrames(desk, editor);
        AddSide(desk, editor);
        EditorDialogObjects.AddTo(canvas, editor);
    }

    /// <summary>Has a button select a context; without one, the default.</summary>
    public static FlatButton Selects(this FlatButton button, ContextType context = ContextType.None)
    {
        button.Object.Add<ButtonContextProvider>()._type = context;
        return button;
    }

    /// <summary>
    /// The contexts are flags, so one receiver can serve several, as with Editing |
    /// ContextType.Play. The receiver is returned so that its fields can be filled in the same
    /// chain.
    /// </summary>
    public static T Receives<T>(this SceneObject box, ContextType contexts) where T : ContextReceiver, new()
    {
        var receiver = box.Add<T>();
        receiver._availableContext = contexts;
        return receiver;
    }

    /// <summary>From the upper left corner of its parent.</summary>
    private static SceneObject Put(this SceneObject box, float left, float top, float width, float height) =>
        box.Get<Box>()!.At(Vector2.UnitY, new Vector2(left, -top), new Vector2(width, height)).Object;

    /// <summary>
    /// Replaces the button's face with a picture. White as the face colour leaves the picture its
    /// own colours. Such a face is no label, so it must not be cast to one.
    /// </summary>
    private static FlatButton Icon(this SceneObject row, string name, string picture, float width = 56, float margin = 5)
    {
        var button = row.Control<FlatButton>(name, width, Look.Lamp);
        var icon = button.Object.Area("icon").Fill(margin, margin, margin, margin).Object.Add<Image>();
        (icon.Sprite, icon.KeepAspect) = (Assets.Picture("ui/" + picture), true);
        (button._face, button._faceColor) = (icon, Color.White);
        return button;
    }

    private static void AddStage(SceneObject desk, PlotPointEditor editor)
    {
        // The menu bar ends at 12 + 50 = 62, and a gap of 12 gives 74. The strips below begin at
        // 686, so a stage higher than 612 would run into them.
        var stage = desk.Area("Stage").Object.Put(12, 74, CutsceneObjects.StageSize.X, CutsceneObjects.StageSize.Y);
        var player = editor._controller = CutsceneObjects.AddPlayer<EditorPlotPointController>(stage);
        // The playback strip has the editor's own buttons for moving between frames.
        player._continueButton.Object.Active = false;
        stage.Over("Open \"Sequence\" to begin a cutscene, or to load one.", Look.Body with { Color = Look.Dim }).Object.Receives<ContextReceiver>(ContextType.NoSequence);

        // A child of the pan container, so that the handles move along with the actors when the
        // view is panned.
        var handles = player._panContainer.Object.Area("handles").Object.InFront(CutsceneObjects.ControlsOrder);
        // The layer dialog is opened from a handle, and the handles stay while it is open. For the
        // other dialogs they are not available.
        handles.Receives<ContextReceiver>(Editing | ContextType.EditLayerDialog);
        handles.Add<ActorHandleManager>()._controller = player;
        AddHandle(handles, editor);
    }

    private static void AddHandle(SceneObject handles, PlotPointEditor editor)
    {
        var handle = handles.Area("handle").Object.Add<TouchArea>().Object.Add<ActorHandle>();
        // Unlike most of the desk this starts switched off: it is the pattern for the handles and
        // belongs to no actor.
        handle.Object.Active = false;
        // Each pair holds the lower and upper anchor of one edge, in the order bottom, left,
        // right, top. An edge stretches between its anchors, and the size of 2 is added on both
        // axes: on a handle of 100 by 50 the bottom edge is 102 by 2, and the left one 2 by 52.
        foreach (var (from, to) in new[] { (Vector2.Zero, Vector2.UnitX), (Vector2.Zero, Vector2.UnitY), (Vector2.UnitX, Vector2.One), (Vector2.UnitY, Vector2.One) })
        {
            var edge = handle.Object.Area("edge").Object.Add<Image>();
            (edge.Sprite, edge.Color) = (Shapes.Solid, Look.Lamp);
            (edge.Box.AnchorMin, edge.Box.AnchorMax, edge.Box.SizeDelta) = (from, to, new Vector2(2));
        }

        // In front of all outlines: one that lies over another's buttons must not take their presses.
        var toolbar = handle.Object.Row("toolbar", spacing: 2, padding: 2).Paint(Look.Ink).Object.InFront(CutsceneObjects.ControlsOrder + 1);
        // Its lower left corner is pinned to the middle of the handle. The width is the sum of its
        // contents: buttons of 46, 56 and 30, two gaps of 2 and a padding of 2 on either side make
        // 140. Another button needs a wider toolbar.
        handle._toolbar = toolbar.Get<Box>()!.At(Widgets.Middle, Vector2.Zero, new Vector2(140, 30), Vector2.Zero);
        handle._editButton = toolbar.Press("Edit", 46);
        handle._layerButton = toolbar.Press("Layer", 56).Selects(ContextType.EditLayerDialog);
        handle._deleteButton = toolbar.Icon("Delete actor", "icon-trash", 30, margin: 2);
        handle._layerTextContainer = toolbar.Area("layer").At(Vector2.Zero, new Vector2(0, -2), new Vector2(140, 24), Vector2.UnitY).Object.Paint(Look.Ink).Object;
        // The toolbar is a row that arranges its children. Without this the layer text would
        // become a fourth item in it instead of hanging 2 below.
        handle._layerTextContainer.Add<LayoutElement>().IsIgnored = true;
        handle._layerText = handle._layerTextContainer.Over("", Look.Plain);
        handle._editor = editor;
    }

    private static void AddMenus(SceneObject desk, PlotPointEditor editor)
    {
        var bar = desk.Row("Menus", padding: 10).Paint(Look.Panel).Object.Put(12, 12, 1576, 50);
        // The button must also work in NoSequence, or nothing could be created or loaded at the
        // start. SequenceMenu is named as well because Editing does not hold it; without it the
        // button would be unavailable while its own menu is open.
        var sequence = AddMenu<SequenceMenu>("Sequence", ContextType.SequenceMenu, Editing | ContextType.NoSequence | ContextType.SequenceMenu);
        (sequence._editor, sequence._controller) = (editor, editor._controller);
        sequence._newSequenceButton = sequence.Object.Press("New");
        sequence.Object.Press("Load…").Selects(ContextType.LoadSequenceDialog);
        sequence._saveSequenceButton = sequence.Object.Press("Save…").Selects(ContextType.SaveSequenceDialog);
        sequence.Object.Press("Delete…").Selects(ContextType.DeleteSequenceDialog);

        // This menu has a single button that only selects a context, so the base class will do and
        // no editor is handed over.
        AddMenu<MenuContextReceiver>("Scenery", ContextType.SceneryMenu, Editing).Object.Press("Swap scenery…").Selects(ContextType.SwapSceneryDialog);

        var actors = AddMenu<ActorMenu>("Actors", ContextType.ActorMenu, Editing);
        actors._editor = editor;
        actors._addImageActorButton = actors.Object.Press("Add picture");
        actors._addTextActorButton = actors.Object.Press("Add text");
        actors._addSpeechBubbleActorButton = actors.Object.Press("Add bubble");
        actors._clearActorsButton = actors.Object.Press("Clear actors");

        var actions = AddMenu<ActionMenu>("Actions", ContextType.ActionMenu, Editing);
        actions._editor = editor;
        actions.Object.Press("Add action…").Selects(ContextType.AddActionDialog);
        actions._clearActionsButton = actions.Object.Press("Clear actions");

        var undo = bar.Press("Undo", 130).Object.Receives<UndoButton>(Editing);
        (undo._editor, undo._controller) = (editor, editor._controller);

        var name = bar.Text("", Look.Heading, TextAlign.Right);
        // The label's own object is the receiver. With Play added, the name also stays during
        // playback.
        var panel = name.Object.Receives<SequencePanel>(Editing | ContextType.Play);
        (panel._controller, panel._sequenceLabel) = (editor._controller, name);

        // Makes a button in the bar and a menu on the desk. The button toggles the menu's context
        // and is itself available in opensIn; the menu is there for its own context alone. The
        // menu is given the button's box and two directions to open by, so the place passed to Put
        // is no more than a start.
        T AddMenu<T>(string caption, ContextType context, ContextType opensIn) where T : MenuContextReceiver, new()
        {
            var button = bar.Press(caption, 130).Object;
            button.Add<ContextToggle>()._type = context;
            button.Receives<CanvasGroupContextReceiver>(opensIn);
            var menu = desk.Card(caption + " menu", Look.Inner, padding: 5).InFront(MenuOrder).Put(0, 0, 160, 100).Add<ContentFitter>().Object.Receives<T>(context);
            (menu._parent, menu._verticalDirection) = (button.Get<Box>()!, MenuContextReceiver.VerticalMenuDirection.Down);
            menu._horizontalDirection = MenuContextReceiver.HorizontalMenuDirection.Right;
            return menu;
        }
    }

    private static void AddPlayback(SceneObject desk, PlotPointEditor editor)
    {
        var player = editor._controller;
        var row = Strip("Playback", 12, 700);
        var playback = row.Receives<PlaybackPanel>(Editing | ContextType.Play);
        playback._controller = player;
        playback._previousButton = row.Icon("Previous frame", "arrow-left");
        playback._playButton = row.Icon("Play", "icon-play").Selects(ContextType.Play);
        // Without an argument this selects the default context, which ends Play.
        playback._pauseButton = row.Icon("Pause", "icon-pause").Selects();
        playback._nextButton = row.Icon("Next frame", "arrow-right");
        row.Text("Pause to go on editing.", Look.Note, TextAlign.Right).Object.Receives<ContextReceiver>(ContextType.Play);

        // The variable is used again: from here on, row is the second strip.
        row = Strip("View", 724, 488);
        var camera = row.Receives<CanvasGroupContextReceiver>(Editing).Object.Add<CameraControl>();
        (camera._editor, camera._controller, camera._leftButton, camera._rightButton) = (editor, player, row.Icon("View left", "arrow-left"), row.Icon("View right", "arrow-right"));
        // The handles may be inactive, and a search without includeInactive would pass over them.
        camera._actorHandleManager = player.Object.FindBelow<ActorHandleManager>(includeInactive: true)!;
        row.Text("Where this frame begins.", Look.Note, TextAlign.Right);

        // Both strips share top and height. The first ends at 12 + 700 = 712 and the second begins
        // 12 later, at 724, and ends at 1212, flush with the frames below.
        SceneObject Strip(string heading, float left, float width)
        {
            var strip = desk.Row(heading, padding: 10).Paint(Look.Panel).Object.Put(left, 686, width, 60);
            strip.Text(heading, Look.Heading, width: 100);
            return strip;
        }
    }

    private static void AddFrames(SceneObject desk, PlotPointEditor editor)
    {
        var panel = desk.Card("Frames", Look.Panel).Put(12, 758, 1200, 130).Receives<FramePanel>(Editing);
        (panel._editor, panel._controller) = (editor, editor._controller);
        var row = panel.Object.Row(height: 40);
        row.Text("Frames", Look.Heading, width: 100);
        panel._shiftLeftButton = row.Icon("Move frame left", "arrow-left");
        panel._copyButton = row.Icon("Copy frame", "icon-copy");
        panel._deleteButton = row.Icon("Delete frame", "icon-trash");
        panel._shiftRightButton = row.Icon("Move frame right", "arrow-right");
        row.Text("Move, copy or delete the marked frame.", Look.Note, TextAlign.Right);

        var view = panel.Object.SideScroller("list", 64).Control<Button>("Frame", 88, Look.Inner).Object.Add<FrameView>();
        // Order matters: the highlight fills the whole button, and the box added next covers all
        // but a rim of 3, so the highlight shows as a border. The number comes last, on top of
        // both.
        view._highlight = view.Object.Area("highlight").Fill().Object.Paint(Look.Lamp);
        view.Object.Area("inside").Fill(3, 3, 3, 3).Object.Paint(Look.Row);
        (view._editor, view._frameNumber) = (editor, view.Object.Over("", Look.Title));
    }

    private static void AddSide(SceneObject desk, PlotPointEditor editor)
    {
        // Begins 12 to the right of the frames (1212) and ends at 74 + 814 = 888, level with their
        // lower edge (758 + 130).
        var side = desk.Card("Side", Look.Panel).Put(1224, 74, 364, 814);
        var form = side.Card("Actor").Receives<CanvasGroupContextReceiver>(Editing).Object.Add<ActorForm>();
        (form._editor, form._controller) = (editor, editor._controller);
        form.Object.Text("Actor", Look.Heading);

        var actions = side.Scroller("actions");
        // Scroller answers the content; its parent is made flexible, so that the list takes the
        // height that the form and the note leave.
        actions.Parent!.Flexible();
        var panel = actions.Card("Actions of this frame").Receives<ActionPanel>(Editing | ContextType.Play);
        panel._controller = editor._controller;
        panel.Object.Text("Actions of this frame", Look.Heading);
        var view = panel.Object.Area("action").Object.Sized().Paint(Look.Well).Object.Add<ActionView>();
        view._progressBar = view.Object.Bar();
        // The bar is stretched over the whole action box, and the name is laid over it afterwards.
        view._progressBar.Get<Box>()!.Fill();
        view._actionName = view.Object.Over("", Look.Plain, TextAlign.Left);
        side.Text("\"Edit\" on an actor's handle opens its form here. The actions of a frame are listed below it.", Look.Note);
    }
}
