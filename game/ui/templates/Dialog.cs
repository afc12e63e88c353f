using System.Numerics;

namespace Marrowby.UI;

/// <summary>
/// The frame of every dialog: the world darkens, the panel pops up with its title on a ribbon, and a cross in its corner closes it.
/// The panel component stands on <see cref="Root"/>; what it shows goes into <see cref="Body"/>.
/// </summary>
public sealed class Dialog
{
    private const string Frame = "Frame";
    private static readonly Color Shade = Color.Parse("#0F0B2A").WithAlpha(0.72f);

    /// <summary>Pops in and out. The closing clip tells the panel that it is gone.</summary>
    private static readonly AnimatorTable Motion = new AnimatorTable()
        .Trigger("Close")
        .State("Open", new MotionClip("Dialog opens", 0.22f)
            .Move<SceneObject>(Frame, SetScale, Ease.OutBack, (0, 0.85f), (0.22f, 1))
            .Fade("", (0, 0), (0.12f, 1)))
        .State("Closing", new MotionClip("Dialog closes", 0.14f)
            .Move<SceneObject>(Frame, SetScale, Ease.InQuad, (0, 1), (0.14f, 0.92f))
            .Fade("", (0, 1), (0.14f, 0))
            .Call(0.14f, nameof(Panel.HideComplete)))
        .Go("Open", "Closing", "Close");

    private Dialog(SceneObject root, Box body, Label title)
    {
        Root = root;
        Body = body.Object;
        Title = title;
    }

    public SceneObject Root { get; }

    public SceneObject Body { get; }

    public Label Title { get; }

    /// <summary>Builds a panel in its frame, asleep. Without a cross the player has to use what the dialog offers.</summary>
    public static TPanel Add<TPanel>(SceneObject parent, Vector2 size, string titleTerm, Action<Dialog, TPanel> fill, bool hasCross = false)
        where TPanel : Panel, new()
    {
        var root = parent.AddBox(typeof(TPanel).Name).Object;
        root.Active = false;
        root.Add<CanvasGroup>();
        root.Add<StateAnimator>().Table = Motion;
        var shade = root.AddPicture("Shade", "ui/white");
        shade.Color = Shade;

        var frame = root.AddPicture(Frame, "ui/panel-main").Box.At(new Vector2(0.5f), Vector2.Zero, size);
        var ribbon = frame.Object.AddPicture("Ribbon", "ui/ribbon-title").At(0, -52, 420, 96);
        var title = ribbon.Object.AddTerm("Title", TextStyles.Title, titleTerm);
        title.Box.Fill(60, 18, 60, 4);
        ribbon.Object.Add<Ribbon>().Title = title;

        var panel = root.Add<TPanel>();
        panel.displayPriority = DisplayPriority.Medium;
        panel.HideWithAnimation = true;
        if (hasCross)
        {
            panel.closeButton = frame.Object.AddButton("ClosePanel", "square-danger").At(24, -24, 92, 92, Vector2.One);
            panel.closeButton.Object.AddPicture("Cross", "ui/icon-close").Box.Fill(20, 24, 20, 16);
        }
        fill(new Dialog(root, frame, title), panel);
        return panel;
    }

    private static void SetScale(SceneObject target, float scale) => target.LocalScale = new Vector2(scale);
}

/// <summary>A ribbon as wide as its title, within the panel that it sits on.</summary>
public sealed class Ribbon : Component
{
    private const float Ends = 140;

    [Stored] public Label? Title;

    private string? _shown;

    protected override void LateUpdate()
    {
        if (Title is null || _shown == Title.Text)
            return;
        _shown = Title.Text;
        var room = Object.Parent?.Get<Box>()?.Width ?? float.PositiveInfinity;
        Object.Get<Box>()!.Width = MathF.Min(Title.PreferredSize().X + Ends, room - Ends);
    }
}
