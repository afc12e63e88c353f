using System.Numerics;

namespace Engine;

/// <summary>
/// The engine on one screen, without any game: a tower of moving figures that is dragged about, a button that stands in it, and
/// a panel with every widget. It shows that the engine stands alone, and is what benchmarks measure.
/// </summary>
public sealed class SampleScene
{
    public const string Name = "sample";

    public const int Figures = 30;
    public const int Rows = 200;

    private static readonly string[] Ids =
    [
        "mara_quill", "tobb_hask", "nell_thimble", "korr_bellamy", "juno_ash", "sprocket", "pim", "wisp", "snib", "captain_gull",
    ];

    private static readonly TextStyle Title = new() { Font = "Bangers-Regular", Size = 60, Outline = 11, Drop = 4, UpperCase = true };
    private static readonly TextStyle ButtonText = new() { Font = "Bangers-Regular", Size = 40, Outline = 8, Drop = 4, UpperCase = true };
    private static readonly TextStyle Ink = new() { Color = Color.Parse("#17112E") };
    private static readonly TextStyle Light = new();

    private readonly Scene _scene;

    private SampleScene(Scene scene) => _scene = scene;

    public static void Start(GameHost host)
    {
        host.Scenes.Register(Name, scene => new SampleScene(scene).Build());
        host.Scenes.Load(Name);
    }

    private void Build()
    {
        var camera = _scene.Add("Camera").Add<Camera>();
        camera.OrthographicSize = Canvas.DesignSize.Y / 2 / WorldSprite.PixelsPerUnit;
        camera.Shows = DrawLayers.World;
        camera.Background = Color.Parse("#141040");
        camera.Object.Add<SamplePanning>();
        AddWorld(camera);

        var canvas = _scene.Add("Panel").Add<Canvas>().Object;
        var panel = Box("Widgets", canvas);
        panel.At(new Vector2(0.5f, 0), new Vector2(0, 40), new Vector2(1000, 1000));
        Picture(panel, "ui/panel-main");
        Text(panel, "Everything in one place", Title).Box.At(new Vector2(0.5f, 1), new Vector2(0, -20), new Vector2(880, 90));
        AddList(panel);
        AddWidgets(panel);
    }

    /// <summary>Floors that are 3 units high, each with its figures.</summary>
    private void AddWorld(Camera camera)
    {
        var world = _scene.Add("World");
        for (var i = 0; i < Figures; i++)
        {
            var place = new SceneObject(Ids[i % Ids.Length], world)
            {
                LocalPosition = new Vector2(i % 5 * 1.05f - 2.1f, i / 5 * 2.6f),
                LocalScale = new Vector2(0.9f),
            };
            var figure = place.Add<Skeleton>();
            figure.Data = Assets.System.Find("figure:" + place.Name) as SkeletonData;
            figure.StartAnimation = i % 3 == 0 ? "work" : i % 3 == 1 ? "talk" : "idle";
            figure.Flip = i % 2 == 1;
        }

        var stand = new SceneObject("Stand", world) { LocalPosition = new Vector2(0, 2.35f) }.Add<Canvas>();
        stand.Space = CanvasSpace.World;
        stand.Camera = camera;
        var count = 0;
        var button = AddButton(Box("Buy", stand.Object), "ui/button-buy", "In the world");
        button.Object.Get<Box>()!.At(new Vector2(0.5f, 0.5f), Vector2.Zero, new Vector2(330, 100));
        button.Clicked += () => button.Object.FindBelow<Label>()!.Text = $"Pressed {++count}";
    }

    private static void AddList(Box panel)
    {
        var view = Box("List", panel.Object);
        view.At(new Vector2(0, 0), new Vector2(50, 60), new Vector2(440, 820), Vector2.Zero);
        Picture(view, "ui/panel-inset");
        view.Object.Add<RectMask>().Padding = new SliceMargins(8, 8, 8, 8);
        var content = Box("Rows", view.Object);
        content.At(new Vector2(0.5f, 1), Vector2.Zero, new Vector2(400, Rows * 96));
        var scroll = view.Object.Add<ScrollView>();
        scroll.Content = content;
        for (var i = 0; i < Rows; i++)
        {
            var row = Box($"Row {i + 1}", content.Object);
            row.At(new Vector2(0.5f, 1), new Vector2(0, -8 - 96 * i), new Vector2(400, 88));
            Picture(row, "ui/panel-paper");
            Text(row, $"Row {i + 1}", Ink).Box.Fill(20, 0, 20, 0);
        }
    }

    private static void AddWidgets(Box panel)
    {
        var column = Box("Column", panel.Object);
        column.At(new Vector2(1, 0), new Vector2(-50, 60), new Vector2(440, 820), new Vector2(1, 0));

        var rich = Text(column, "Costs <color=#FFBE2E>12.45K</color> <sprite=ui/currency-lumen> or <b>3</b> <sprite=ui/currency-prisms>", Light);
        rich.Box.At(new Vector2(0.5f, 1), Vector2.Zero, new Vector2(420, 110));

        var button = AddButton(Box("Press me", column.Object), "ui/button-primary", "Press me");
        button.Object.Get<Box>()!.At(new Vector2(0.5f, 1), new Vector2(0, -140), new Vector2(380, 110));
        button.Clicked += () => rich.Text = "Thank you";

        AddSlider(column).Object.Get<Box>()!.At(new Vector2(0.5f, 1), new Vector2(0, -300), new Vector2(400, 46));
        AddToggle(column).Object.Get<Box>()!.At(new Vector2(0.5f, 1), new Vector2(0, -390), new Vector2(400, 80));
        AddTextField(column).Object.Get<Box>()!.At(new Vector2(0.5f, 1), new Vector2(0, -500), new Vector2(400, 88));
    }

    private static Slider AddSlider(Box parent)
    {
        var track = Box("Volume", parent.Object);
        Picture(track, "ui/bar-frame");
        var inside = Box("Inside", track.Object).Fill(6, 6, 6, 6);
        var fill = Box("Fill", inside.Object).Fill();
        Picture(fill, "ui/bar-fill-goal");
        var slider = track.Object.Add<Slider>();
        slider.Fill = fill;
        slider.Value = 0.6f;
        return slider;
    }

    private static Toggle AddToggle(Box parent)
    {
        var box = Box("Music", parent.Object);
        Picture(box, "ui/panel-dark");
        Text(box, "Music", Light).Box.Fill(90, 0, 20, 0);
        var mark = Box("Mark", box.Object).At(new Vector2(0, 0.5f), new Vector2(20, 0), new Vector2(50, 50));
        Picture(mark, "ui/icon-check");
        var toggle = box.Object.Add<Toggle>();
        toggle.Mark = mark.Object;
        toggle.IsOn = true;
        return toggle;
    }

    private static TextField AddTextField(Box parent)
    {
        var box = Box("Name", parent.Object);
        Picture(box, "ui/panel-inset");
        var typed = Text(box, "", Light);
        typed.IsRich = false;
        typed.Box.Fill(24, 0, 24, 0);
        var hint = Text(box, "Type here", new TextStyle { Color = Color.Parse("#B9ADF2") });
        hint.Box.Fill(24, 0, 24, 0);
        var field = box.Object.Add<TextField>();
        field.Label = typed;
        field.Placeholder = hint;
        return field;
    }

    private static Button AddButton(Box box, string picture, string text)
    {
        var button = box.Object.Add<Button>();
        button.TargetGraphic = Picture(box, picture);
        button.Colors = new ControlColors();
        Text(box, text, ButtonText).Box.Fill(20, 12, 20, 0);
        return button;
    }

    private static Image Picture(Box box, string name)
    {
        var image = box.Object.Add<Image>();
        image.Sprite = Assets.Picture(name);
        return image;
    }

    private static Label Text(Box parent, string text, TextStyle style)
    {
        var label = Box("Text", parent.Object).Object.Add<Label>();
        label.Text = text;
        label.Style = style;
        return label;
    }

    private static Box Box(string name, SceneObject parent) => new SceneObject(name, parent).Add<Box>();
}

/// <summary>Lets the sample's world be dragged up and down.</summary>
internal sealed class SamplePanning : TouchSurface, IDragHandler
{
    public void OnDrag(PointerEvent pointer)
    {
        var camera = Get<Camera>()!;
        var moved = camera.ScreenToWorld(Vector2.Zero) - camera.ScreenToWorld(pointer.Delta);
        Object.LocalPosition = new Vector2(0, Math.Clamp(Object.LocalPosition.Y + moved.Y, 0, 16));
    }
}
