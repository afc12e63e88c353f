/*
 * Builds and runs a scene in which every script of the story library can be watched. Start
 * registers the scene and loads it; Build sets up sound, player, config and the page of titles.
 * Started fetches the downloads, chooses the language and shows the list. A tap on a row leads to
 * Play, which swaps the list for the screen and passes ShowList on to swap them back. Update reads
 * the keys, and the first arrow key makes Step restart the running script in edit mode.
 */
using System.Globalization;
using System.Text;

namespace StorySequence;

/// <summary>
/// Lists all scripts and plays any of them, in any language, on the toolkit's player and panel. The arrow keys step through the frames
/// in edit mode, which also shows the marks and the shots; the back key leads to the list.
/// </summary>
public class ScreeningRoom : Component
{
    public const string Name = "Screening room";

    private static readonly ActorGizmoConfig MarkGizmo = new() { Scale = 0.14f, VerticalOffset = -0.07f };
    private static readonly CameraGizmoConfig ShotGizmo = new() { Color = Palette.Teal.Base.WithAlpha(0.6f) };

    [Stored] public StorySequenceMasterConfig config = null!;
    [Stored] public StoryMusic music = null!;
    [Stored] public SceneObject list = null!;
    [Stored] public SceneObject screen = null!;

    /// <summary>Each with its key in the table of titles.</summary>
    private readonly List<(string Key, Label Label)> _titles = [];
    private readonly StorySequenceTranslation _translation = new();
    /// <summary>
    /// False from each Play until the first arrow key; it tells Step whether the script must be
    /// restarted or can simply jump.
    /// </summary>
    private bool _isEditing;

    private StorySequencePanel Panel => config.StorySequencePanel!;

    public static void Start(GameHost host) => host.Run(() =>
    {
        host.Scenes.Register(Name, ScreeningRoomObjects.Build);
        host.Scenes.Load(Name);
    });

    /// <summary>
    /// The label stays without its text until the next Speak, so labels are to be entitled before
    /// that.
    /// </summary>
    public void Entitle(string key, Label label) => _titles.Add((key, label));

    public void Speak(StorySequenceLocale locale)
    {
        Texts.Library.Language = locale.Code!;
        // A missing table is read as null and loaded as empty text, so the decoder never gets
        // null.
        _translation.LoadTranslationData(locale, Encoding.UTF8.GetString(Engine.Assets.Read($"story/titles/{locale.Code}.csv") ?? []));
        foreach (var (key, label) in _titles)
            label.Text = _translation.GetText(key);
    }

    public void Play(Screenplay screenplay)
    {
        (list.Active, screen.Active, _isEditing) = (false, true, false);
        // Each play gets a player of its own from the template, placed under this object and given
        // the room's one music component.
        var player = Template.Instantiate(config.StorySequencePlayer!, Object);
        player.music = music;
        Panel.Play(player, StoryLibrary.Current.Director.ToolkitScript(screenplay), _translation, ShowList);
    }

    protected override async void Started()
    {
        PlayerPreferencesManager.IsSequenceLabelEnabled.Value = true;
        // The last episodes' pictures do not come with the program.
        await Engine.Assets.System.Downloads.FetchAll();
        // Runs only after the downloads are in. Build left list and screen inactive, so neither
        // shows until ShowList below. A language that is not among the supported ones falls back
        // to the default locale.
        Speak(Array.Find(config.SupportedLocales, locale => locale.Code == Texts.Library.Language) ?? StorySequenceMasterConfig.DEFAULT_LOCALE);
        ShowList();
    }

    protected override void Update()
    {
        // While the panel holds no player, as before the first play, the keys do nothing.
        if (Panel.StorySequencePlayer is not StorySequencePlayer player)
            return;
        if (Input.WasBackPressed)
        {
            music.Stop(0.5f);
            Panel.Cleanup();
        }
        else if (Input.WasPressed(Key.Right) || Input.WasPressed(Key.Down))
        {
            Step(player, 1);
        }
        else if (Input.WasPressed(Key.Left) || Input.WasPressed(Key.Up))
        {
            Step(player, -1);
        }
    }

    private void ShowList() => (list.Active, screen.Active) = (true, false);

    private void Step(StorySequencePlayer player, int frames)
    {
        // The index is first brought back to the last frame, in case the player has gone past it.
        // With 10 frames and an index of 10, a step back gives 8 and a step forward stays at 9; at
        // 0 a step back stays at 0. The script needs at least one frame, since Math.Clamp throws
        // when the upper bound is below the lower.
        var index = Math.Clamp(Math.Min(player.CurrentFrameIndex, player.Length - 1) + frames, 0, player.Length - 1);
        if (_isEditing)
        {
            player.JumpToFrame(index);
            return;
        }
        _isEditing = true;
        // The script starts anew at the wanted frame, because edit mode is chosen when a script is
        // played. The marks and shots are drawn just this once, on the sets of the restarted
        // player; later steps only jump.
        player.PlayScript(player.CurrentStorySequenceScript!, index, editMode: true);
        var craft = StoryLibrary.Current.Stagecraft;
        foreach (var set in player.GetSets())
        {
            // A set need not have a slot for every mark; one that is missing is passed over.
            foreach (var mark in craft.marks.Keys)
                set.FindActorSlot(StageTemplates.SlotName(mark))?.DrawGizmo(MarkGizmo);
            // Distinct keeps a shot that several frames share from being drawn repeatedly on a
            // set. For a shot that the set lacks, the call is skipped together with its lookup of
            // the zoom.
            foreach (var shot in player.CurrentStorySequenceScript!.Frames.SelectMany(ShotsOf).Distinct())
                set.FindCameraAngle(shot)?.DrawGizmo(ShotGizmo, craft.shots[shot].Zoom);
        }

        // A frame whose camera moves from "Wide" to "Close" gives both names, a still one only its
        // own.
        static string[] ShotsOf(IStorySequenceFrame frame) => frame.CameraAnimationData is { HasTarget: true, TargetCameraAngleData: { } target }
            ? [frame.CameraAngleData.CameraAngleName, target.CameraAngleName]
            : [frame.CameraAngleData.CameraAngleName];
    }
}

internal static class ScreeningRoomObjects
{
    public static void Build(Scene scene)
    {
        AudioObjects.AddTo(scene.Add("Audio"));
        var room = scene.Add("Room").Add<ScreeningRoom>();
        room.music = room.Object.Add<StoryMusic>();
        var canvas = scene.Add("Canvas").Add<Canvas>().Object;
        room.screen = canvas.AddArea("Screen");
        room.list = canvas.AddArea("Titles");
        room.screen.Active = room.list.Active = false;

        // The player comes before the config because each refers to the other: the config names
        // this player as its template, and the player gets the same config object that the room
        // uses.
        var player = StoryObjects.AddPlayer<StorySequencePlayer>(null);
        room.config = player._masterConfig = new()
        {
            StorySequenceCamera = BorderedCamera(),
            StorySequencePlayer = player,
            StorySequencePanel = StoryObjects.AddPanel<StorySequencePanel>(room.screen, out _),
            SupportedLocaleCodes = [.. Texts.Library.Languages],
        };
        // Must follow the config, from which the list takes its languages.
        AddList(room);
    }

    /// <summary>The toolkit's frames say nothing of borders: all get the plain one.</summary>
    private static Camera BorderedCamera()
    {
        var camera = StageTemplates.Camera();
        var (border, look) = (new Material(Shaders.Border), StoryLibrary.Current.Stagecraft.borders["plain"].look);
        // Only the thickness is set here; colour and turn stay as the new material has them.
        border.Set("_FrameThickness", new System.Numerics.Vector4(look.x, look.y, 0, 0));
        camera.Passes.Add(border);
        return camera;
    }

    private static void AddList(ScreeningRoom room)
    {
        room.list.AddPattern("masonry-tile").Fill();
        room.list.AddDusk();
        var page = new SceneObject("Page", room.list);
        page.Add<Box>().Size = Canvas.DesignSize;
        // Title and hint are looked up in the same table as the scripts' titles, so a change of
        // language renews them too.
        room.Entitle("Title", page.AddText(TextLook.Title, align: TextAlign.Left).Place(40, 30, 540, 90));
        room.Entitle("Hint", page.AddText(TextLook.Quiet, align: TextAlign.Left).Place(40, 126, 1000, 80));
        foreach (var (index, locale) in room.config.SupportedLocales.Index())
        {
            var name = CultureInfo.GetCultureInfo(locale.Code!).NativeName;
            // The buttons run from right to left: 830, 604, 378 for the first three. Steps of 226
            // with a width of 210 leave gaps of 16.
            page.AddButton(ButtonKind.Secondary, name, textSize: 40).Place(830 - index * 226, 26, 210, 96).onClickActions += () => room.Speak(locale);
        }
        var rows = page.AddList(spacing: 10).Fill(24, 212, 24, 0).Content!.Object;
        foreach (var screenplay in StoryLibrary.Current.Screenplays)
        {
            var row = rows.AddSurface(Surface.Paper).Sized(0, 92);
            (row.Object.Name, row.TakesTouches) = (screenplay.id, true);
            row.Object.Add<BaseButton>().onClickActions += () => room.Play(screenplay);
            // The script's id serves as the key of its title, so the table needs a row for each
            // id.
            room.Entitle(screenplay.id, row.Object.AddText(TextLook.StrongOnPaper, align: TextAlign.Left).Fill(32, 8, 32, 14));
        }
    }
}
