/*
 * Drives the sequence editor mostly through its visible controls, then checks the stage, the
 * frames in memory and the JSON files under story. The content copy and the editor workbench are
 * made anew for each test, because xUnit constructs the class once per test. The private helpers
 * chain presses and rely on the dialogs that earlier presses opened: Save builds on ChooseName,
 * and Load on Menu and Confirm. Stage and StoryFiles turn what is drawn and what lies on disk into
 * lists of strings, so that a test can compare before and after. Dispose closes each test with a
 * check that no errors were logged.
 */
using System.Numerics;
using System.Text;
using Plovent.Implementation;
using Plovent.Tools;

namespace Tests.Tools;

public sealed class SequenceEditorTests : IDisposable
{
    /// <summary>
    /// Umlauts, a sharp s and quotation marks have to come through JSON escaping and file encoding
    /// unharmed when the sequence is saved and read again.
    /// </summary>
    private const string Greeting = "Grüß dich, \"Tobb\"!";

    private readonly ContentCopy _content = new();
    private readonly PlayedWorkbench _editor;

    public SequenceEditorTests() => _editor = new PlayedWorkbench(_content.Options with { IsEditor = true });

    /// <summary>
    /// Looked up at each access instead of being kept in a field, so no reference is carried across
    /// a Player.Restart.
    /// </summary>
    private EditorPlotPointController Player => _editor.Find<EditorPlotPointController>();

    /// <summary>
    /// Follows the frame that is selected in the editor at the moment of the call. The cast throws
    /// if that frame is of another type.
    /// </summary>
    private PlotPointFrameData Frame => (PlotPointFrameData)Player.frames[Player.currentFrameIndex];

    [Fact]
    public void A_sequence_is_built_saved_played_by_the_sample_game_loaded_and_deleted()
    {
        Menu("Sequence", "New");
        Menu("Scenery", "Swap scenery…");
        Confirm("sceneries/workshops", "Swap");
        AddActor("Add picture");
        _editor.Choose("Picture", "portraits/tobb_hask_full");
        // One scale is typed with a point and the other with a comma, so both decimal separators
        // pass through the fields.
        _editor.Type("Scale X", "0.5");
        _editor.Type("Scale Y", "0,5");
        AddActor("Add bubble");
        _editor.Type("Text", Greeting);
        _editor.Type("X", "90");
        _editor.LooksWell();
        // Taken from the first frame before it is copied. The sample game and the editor after a
        // fresh load must both draw exactly this list.
        var built = Stage(_editor);

        _editor.Press("Copy frame");
        _editor.Press("Next frame");
        Menu("Actions", "Add action…");
        Confirm("pan_to_left", "Add");
        _editor.Press("Play");
        _editor.Player.Wait(0.7);
        // The wait ends in the middle of the pan, so the offset and the progress are checked
        // against ranges: progress near one half, not an exact value.
        Assert.InRange(Player.panContainer.Object.LocalPosition.X, 300, 500);
        Assert.InRange(_editor.Find<ActionView>()._progressBar.Value, 0.4, 0.6);
        _editor.Press("Pause");
        // Pause puts the container back at zero, so a preview leaves no offset behind on the stage
        // that is being edited.
        Assert.Equal(Vector2.Zero, Player.panContainer.Object.LocalPosition);

        Save("greeting", "generator_bought_mill");
        Assert.False(_editor.Shows("Save the sequence"));
        // The block disposes the game before the files are read again and the sequence is deleted.
        using (var game = new PlayedWorkbench(_content.Options).Arrive())
        {
            // Buying this generator fulfils the condition generator_bought_mill, under which the
            // sequence was saved just before.
            game.Press("Buy Generator", "wb_mill_1");
            Assert.Equal(built, Stage(game));
            // The sequence has been played by now, so a restarted game must not show it a second
            // time.
            game.Arrive().Player.Restart();
            Assert.False(game.Arrive().Shows(Greeting));
            Assert.Empty(game.Player.Errors);
        }

        // Read after the first save: saving the loaded sequence unchanged has to give back the
        // same text in all story files.
        var files = StoryFiles();
        _editor.Player.Restart();
        Load("greeting");
        Assert.Equal(built, Stage(_editor));
        Menu("Sequence", "Save…");
        _editor.Sees("greeting.json");
        _editor.Press("Save");
        Assert.Equal(files, StoryFiles());

        Menu("Sequence", "Delete…");
        Confirm("greeting", "Delete");
        _editor.Press("confirm");
        // An entry holds the path and the text of a file, so this also fails if another file, such
        // as the collection, still mentions the sequence.
        Assert.DoesNotContain(StoryFiles(), file => file.Contains("greeting"));
        using var without = new PlayedWorkbench(_content.Options).Arrive();
        Assert.Empty(without.Player.Errors);
    }

    [Fact]
    public void A_new_actor_stands_in_the_view_with_its_handle_on_it()
    {
        Menu("Sequence", "New");
        _editor.Press("View left");
        _editor.Press("View left");
        AddActor("Add text");
        var handle = _editor.Find<ActorHandle>();
        // Two presses on View left moved the view, and the actor is created where the view now is,
        // at X -1600, while its handle appears at the position of the stage object.
        Assert.Equal(new Vector2(-1600, 0), ((PlotPointTextActorData)Frame.actors[0]).position);
        Assert.Equal(Player.Object.Child("stage")!.Position, handle.Object.Position);

        _editor.Press("Layer");
        _editor.Choose("Layers", "Overlay");
        _editor.Player.Host.Run(() => _editor.Find<EditLayerDialog>()._offsetSlider.Value = -2);
        _editor.Press("Apply");
        // The layer label belongs to hovering: it is absent after Apply and appears once the
        // pointer is on the handle and the player has stepped.
        Assert.False(_editor.Shows("Overlay - 2"));
        _editor.Player.Host.Run(() => _editor.Player.Host.Part<InputSystem>().Feed.MoveMouse(handle.Object.Position));
        _editor.Player.Step(2);
        _editor.Sees("Overlay - 2");

        _editor.Press("Delete actor");
        Assert.Empty(Frame.actors);
        Assert.False(_editor.Shows("Rotation"));
    }

    [Fact]
    public void Frames_are_copied_moved_and_deleted_but_one_always_stays()
    {
        Load("welcome");
        var (first, second) = (Player.frames[0], Player.frames[1]);
        _editor.Press("Move frame right");
        // With frames [first, second], the move gives [second, first] and the selection goes along
        // with first. The first deletion therefore removes first and leaves [second]; the second
        // deletion changes nothing, because a sequence keeps at least one frame.
        Assert.Equal([second, first], Player.frames);
        Assert.Same(first, Frame);

        _editor.Press("Delete frame");
        _editor.Press("Delete frame");
        Assert.Equal([second], Player.frames);
    }

    [Fact]
    public void Each_change_can_be_undone()
    {
        Load("welcome");
        var saved = Stage(_editor);
        EditNewestActor();
        _editor.Type("Text", "Changed");
        _editor.Type("X", "12");
        Menu("Actors", "Clear actors");
        _editor.Press("Delete frame");
        Assert.Single(Player.frames);

        // Four changes were made: text, X, cleared actors, deleted frame. They come back in
        // reverse order, so the first undo returns the frame still without actors, the second its
        // actors with the changed text, and the last two X and the text.
        _editor.Press("Undo");
        Assert.Empty(Frame.actors);
        _editor.Press("Undo");
        _editor.Sees("Changed");
        _editor.Press("Undo");
        _editor.Press("Undo");
        Assert.Equal(saved, Stage(_editor));
        // Undoing everything counts as having no unsaved work, and the button has nothing left to
        // offer.
        Assert.False(_editor.Player.Host.Run(() => _editor.Find<PlotPointEditor>().hasUnsavedWork));
        Assert.False(_editor.Find<UndoButton>().Get<Button>()!.ControlInteractable);
    }

    [Fact]
    public void Loading_again_asks_first_and_brings_the_saved_text_back()
    {
        Load("last_stairs");
        EditNewestActor();
        _editor.Type("Text", "Changed");
        Menu("Sequence", "New");
        _editor.Press("cancel");
        // Pressed without the Menu helper, so Load… has to be within reach right after the cancel.
        _editor.Press("Load…");
        Confirm("last_stairs", "Load");
        // The question comes only after a sequence was picked, and until it is answered the edited
        // text is still on the stage.
        _editor.Sees("Changed");
        _editor.Press("Drop them");

        _editor.Sees("One stage to go.");
        Assert.False(_editor.Shows("Changed"));
    }

    [Fact]
    public void Escape_closes_what_is_in_front_and_no_way_out_drops_the_work_unasked()
    {
        Menu("Sequence", "New");
        AddActor("Add text");
        Menu("Sequence", "Save…");
        _editor.Press("Location");
        // Back closes one layer at a time: first the location chooser, then the save dialog
        // beneath it.
        _editor.Player.Back();
        Assert.False(_editor.Shows("Choose Save Location"));
        _editor.Sees("Save the sequence");
        _editor.Player.Back();
        Assert.False(_editor.Shows("Save the sequence"));

        var host = _editor.Player.Host;
        // Closing the window and going back are both tried. Each must ask first, and cancel must
        // keep the host running and the actor in place.
        foreach (var close in new[] { host.Close, _editor.Player.Back })
        {
            close();
            Assert.False(host.IsQuitting);
            _editor.Press("cancel");
            Assert.Single(Frame.actors);
        }

        host.Close();
        _editor.Press("Drop them");
        Assert.True(host.IsQuitting);
    }

    [Fact]
    public void What_was_changed_by_hand_meanwhile_outlasts_a_save()
    {
        Load("welcome");
        EditNewestActor();
        _editor.Type("Text", "Changed");
        _content.Replace("story/wb_stage_1/collection.json", "stage_begun", "trade_made");
        _content.Replace("story/wb_stage_1/moving_up.json", "Stage 1 is done", "Mended");
        // Read after the two edits by hand and before the save, so the comparison fails if the
        // save writes back what the editor had loaded earlier.
        var others = StoryFiles().FindAll(file => !file.Contains("welcome.json"));
        Menu("Sequence", "Save…");
        _editor.Sees("When it plays is changed in the file of its collection.");
        _editor.LooksWell();
        _editor.Press("Save");
        Assert.Equal(others, StoryFiles().FindAll(file => !file.Contains("welcome.json")));

        // Now the sequence's own file is changed. The first Save only warns and leaves "By hand"
        // on disk; once the warning is closed, the second Save writes over it.
        _content.Replace("story/wb_stage_1/welcome.json", "Changed", "By hand");
        EditNewestActor();
        _editor.Type("Text", "Changed again");
        Menu("Sequence", "Save…");
        _editor.Press("Save");
        _editor.Sees("welcome.json was changed by hand since welcome was loaded.");
        Assert.Contains("By hand", File.ReadAllText(_content.PathOf("story/wb_stage_1/welcome.json")));
        _editor.Press("Okay");
        _editor.Press("Save");
        Assert.Contains("Changed again", File.ReadAllText(_content.PathOf("story/wb_stage_1/welcome.json")));
    }

    [Fact]
    public void Whatever_else_lies_in_its_files_stays_when_a_sequence_is_saved_and_deleted()
    {
        const string action = """{"$type": "WaitPlotPointActionData", "id": "wait_3s", "seconds": 3}""";
        var (welcome, together) = (_content.PathOf("story/wb_stage_1/welcome.json"), _content.PathOf("story/wb_stage_1/moving_up.json"));
        // Joins two arrays into one: welcome loses both its brackets, moving_up only its opening
        // one, so its closing bracket ends the whole. The replacement then points the references
        // from pan_to_middle to the wait_3s action that lies in front of both.
        var both = $"[ // Both, and\n  {action},{File.ReadAllText(welcome).Trim('[', ']', '\n')}, // the last one:{File.ReadAllText(together).TrimStart('[')}"
            .Replace("pan_to_middle", "wait_3s");
        // Its sequence now lies in moving_up.json, and without this its ids would exist twice.
        File.Delete(welcome);
        // Encoding.UTF8 writes a byte order mark, so the editor also has to read a file that
        // begins with one. ReadAllText strips it, so the comparisons below do not see it.
        File.WriteAllText(together, both, Encoding.UTF8);
        Load("moving_up");
        Menu("Sequence", "Save…");
        _editor.Sees(Path.Combine("wb_stage_1", "moving_up.json"));
        _editor.Press("Save");
        Assert.Equal(both, File.ReadAllText(together));

        Menu("Sequence", "Delete…");
        Confirm("moving_up", "Delete");
        _editor.Press("confirm");
        // The comment, the action and the start of the first remaining object must stand as
        // before; the doubled brace stands for a single one in an interpolated string.
        Assert.StartsWith($"[ // Both, and\n  {action},  {{", File.ReadAllText(together));
        using var game = new PlayedWorkbench(_content.Options);
        game.Player.WaitFor("Have a look around");
    }

    /// <summary>Files are written by hand, too. A save changes what was changed on the stage, and can be undone there.</summary>
    [Theory]
    [InlineData("\n")]
    [InlineData("\r\n")]
    public void What_the_editor_did_not_make_outlasts_a_save(string lineBreak)
    {
        var path = _content.PathOf("story/wb_stage_1/welcome.json");
        // The line breaks are converted last, because the earlier patterns contain a bare line
        // feed and would no longer match in the carriage return case.
        var written = File.ReadAllText(path)
            .Replace("\"welcome_F00\",\n      ", "\"welcome_F00\", // the hall\n      /* and */ ")
            .Replace("  {\n    \"$type\": \"PlotPointFrameData\"", "  // A frame, by hand\n  { \"$type\": \"PlotPointFrameData\"")
            .Replace("\"text\": \"The workbench\",", "/* its name, */ \"text\": \"The workbench\", // in English")
            .Replace("\"rotation\": [0, 0, 0]", "\"rotation\": [ 0,0,0 ]").Replace("\n", lineBreak);
        File.WriteAllText(path, written);
        Load("welcome");
        // Clearing and undoing on the next frame touches it without changing it, so its text must
        // be written as it was found.
        _editor.Press("Next frame");
        Menu("Actors", "Clear actors");
        _editor.Press("Actors");
        _editor.Press("Undo");
        _editor.Press("Previous frame");
        AddActor("Add bubble");
        _editor.Type("Text", "Hello");
        Menu("Sequence", "Save…");
        _editor.Press("Save");
        var changed = File.ReadAllText(path);
        Assert.Contains("\"text\": \"Hello\"", changed);
        // Each line feed must belong to a line break of the file's own kind, so added lines may
        // not mix the two. The next check rules out carriage returns in a line feed file.
        Assert.Equal(changed.Count(static letter => letter == '\n'), changed.Split(lineBreak).Length - 1);
        Assert.Equal(lineBreak.Length > 1, changed.Contains('\r'));
        // Except is a set difference: each distinct line written by hand must still exist, while
        // new lines are allowed.
        Assert.Empty(written.Split(lineBreak).Except(changed.Split(lineBreak)));

        // The undo history reaches back past the save. Once it is used up, saving again must
        // restore the handwritten text to the letter.
        while (_editor.Find<UndoButton>().Get<Button>()!.ControlInteractable)
            _editor.Press("Undo");
        Assert.False(_editor.Shows("Hello"));
        Menu("Sequence", "Save…");
        _editor.Press("Save");
        Assert.Equal(written, File.ReadAllText(path));

        _editor.Press("Delete frame");
        Menu("Sequence", "Save…");
        _editor.Press("Save");
        // A comment inside the deleted frame goes with it, while one that stands before a frame is
        // still found.
        Assert.DoesNotContain("its name", File.ReadAllText(path));
        Assert.Contains("// A frame, by hand", File.ReadAllText(path));
    }

    [Fact]
    public void A_frame_that_lay_in_another_file_brings_its_comments_along()
    {
        var (path, other) = (_content.PathOf("story/wb_stage_1/welcome.json"), _content.PathOf("story/wb_stage_1/frames.json"));
        var written = File.ReadAllText(path);
        // Cuts before the last object of the array. The comma is dropped, the first part gets a
        // new closing bracket, and the rest, which has one already, gets a new opening bracket and
        // a comment.
        var last = written.LastIndexOf(",\n  {", StringComparison.Ordinal);
        File.WriteAllText(path, written[..last] + "\n]\n");
        File.WriteAllText(other, "[\n  // The last one, by hand" + written[(last + 1)..]);
        Load("welcome");
        Menu("Sequence", "Save…");
        _editor.Press("Save");
        Assert.False(File.Exists(other));
        // Saving gathers the frame into welcome.json and removes the emptied file. Since last is
        // the comma and last + 1 the line feed, last + 2 is the start of the line where the
        // comment must now stand.
        Assert.Equal(written.Insert(last + 2, "  // The last one, by hand\n"), File.ReadAllText(path));
    }

    [Fact]
    public void A_load_that_fails_says_why_and_leaves_the_stage_as_it_is()
    {
        Load("welcome");
        // Broken while the editor is open: opening the load dialog is enough to report it, so the
        // content is read again at that point.
        _content.Replace("story/wb_stage_1/moving_up.json", "pan_to_middle", "pan_to_nowhere");
        Menu("Sequence", "Load…");
        _editor.Sees("moving_up.json: \"moving_up_F00\": there is no IPlotPointActionData \"pan_to_nowhere\"");
        _editor.Press("Okay");
        _editor.Press("Cancel");
        Assert.Equal("welcome", Player.activeSequence!.id);
    }

    [Fact]
    public void After_a_refused_name_the_next_one_is_typed_at_once_and_saved_with_what_is_offered()
    {
        Menu("Sequence", "New");
        Menu("Sequence", "Save…");
        _editor.Press("Location");
        // The first name is refused, and the second is typed without touching the field, so the
        // field must still have the focus and the old text must give way.
        foreach (var name in new[] { "../x", "greeting" })
        {
            _editor.Player.Type(name);
            _editor.Player.Press(Key.Enter);
        }

        _editor.Sees(Path.Combine("story", "wb_stage_1", "greeting.json"));
        _editor.Press("Save");
        Assert.Equal("greeting", Player.activeSequence!.id);
    }

    [Fact]
    public void Every_sequence_of_the_sample_is_saved_as_it_was()
    {
        var files = StoryFiles();
        foreach (var name in new[] { "welcome", "moving_up", "all_goals", "last_stairs" })
        {
            Load(name);
            Menu("Sequence", "Save…");
            _editor.Press("Save");
        }

        // Compared once at the end, so it also catches a save of one sequence that disturbs the
        // file of another.
        Assert.Equal(files, StoryFiles());
    }

    /// <summary>
    /// Taken covers more than equal file names: WELCOME differs from welcome only in case, and
    /// welcome_F00 is an id used inside welcome.json.
    /// </summary>
    [Theory]
    [InlineData("../x", "letters, digits and underscores")]
    [InlineData("Collection", "is taken")]
    [InlineData("wb_mill", "is taken")]
    [InlineData("WELCOME", "is taken")]
    [InlineData("welcome_F00", "is taken")]
    public void A_name_that_would_spoil_the_content_is_refused(string name, string reason)
    {
        Menu("Sequence", "New");
        ChooseName(name);

        _editor.Sees(reason);
        _editor.Sees("Select File Location");
    }

    [Theory]
    [InlineData("stage_begun", false, "stage_begun starts welcome already")]
    [InlineData("trade_made", true, "collection.json")]
    public void A_save_that_fails_says_why_and_keeps_the_work_and_the_files(string condition, bool isBlocked, string reason)
    {
        // No file can be written where a folder is, whoever runs the test.
        if (isBlocked)
            Directory.CreateDirectory(_content.PathOf("story/wb_stage_1/collection.json" + AtomicFile.NewPostfix));
        // Lists files only, so the blocking folder does not appear in it. The first case is
        // refused for its condition, the second gets as far as writing; neither may leave a trace.
        var files = StoryFiles();
        Menu("Sequence", "New");
        AddActor("Add text");
        Save("mine", condition);

        _editor.Sees(reason);
        _editor.LooksWell();
        Assert.Single(Frame.actors);
        Assert.True(_editor.Player.Host.Run(() => _editor.Find<PlotPointEditor>().hasUnsavedWork));
        Assert.Equal(files, StoryFiles());
    }

    public void Dispose()
    {
        // Copied before the workbench is disposed and asserted last, so the content copy is
        // cleaned up even when there were errors.
        var errors = _editor.Player.Errors.ToList();
        _editor.Dispose();
        _content.Dispose();
        Assert.Empty(errors);
    }

    /// <summary>What a player's stage draws, and where.</summary>
    private static List<string> Stage(PlayedWorkbench bench) => bench.Player.Host.Run(() =>
    {
        var player = bench.Find<BasePlotPointController>();
        var drawn = new[] { player._sceneryRoot, player._actorRoot }.SelectMany(root => root.Object.FindAllBelow<Graphic>());
        // Positions are measured from the stage object, so editor and game compare alike wherever
        // their stages lie. Rounding takes out small differences, and adding zero turns -0 into 0,
        // which would otherwise print differently.
        return drawn.Select(thing => $"{(thing as Image)?.Sprite}{(thing as Label)?.Text} {thing.Box.Size * thing.Object.WorldScale} "
            + $"{Vector2.Round(player.Object.Child("stage")!.WorldToLocal(thing.Object.Position)) + Vector2.Zero}").ToList();
    });

    /// <summary>
    /// Sorted, because the order that GetFiles returns is not guaranteed.
    /// </summary>
    private List<string> StoryFiles() =>
        [.. Directory.GetFiles(_content.PathOf("story"), "*", SearchOption.AllDirectories).Order().Select(file => $"{file}\n{File.ReadAllText(file)}")];

    private void Menu(string menu, string item)
    {
        _editor.Press(menu);
        _editor.Press(item);
    }

    private void Confirm(string option, string button)
    {
        _editor.Choose("List", option);
        _editor.Press(button);
    }

    private void Load(string name)
    {
        Menu("Sequence", "Load…");
        Confirm(name, "Load");
    }

    private void AddActor(string item)
    {
        // The second press on Actors comes before the handle is used; the new actor is then opened
        // for editing, so the caller can type into its fields at once.
        Menu("Actors", item);
        _editor.Press("Actors");
        EditNewestActor();
    }

    /// <summary>
    /// Takes the last active handle as the newest, which holds as long as handles are found in the
    /// order they were added.
    /// </summary>
    private void EditNewestActor() =>
        _editor.Press(_editor.Player.Host.Run(() => _editor.Player.Host.Scenes.FindAll<ActorHandle>(includeInactive: false)[^1]._editButton));

    /// <summary>
    /// Leaves the save dialog open, so that the caller can go on to set the condition or read why
    /// the name was refused.
    /// </summary>
    private void ChooseName(string name)
    {
        Menu("Sequence", "Save…");
        _editor.Press("Location");
        _editor.Player.Type(name);
        _editor.Press("Choose");
    }

    private void Save(string name, string condition)
    {
        ChooseName(name);
        _editor.Choose("Condition", condition);
        _editor.Press("Save");
    }
}
