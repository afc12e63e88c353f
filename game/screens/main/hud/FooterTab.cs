using System.Numerics;

namespace Vessick.Presentation;

/// <summary>One of the places that the bar at the bottom leads to; the one where the player is, is lit.</summary>
public class FooterTab : BaseButton
{
    private const float DisabledAlpha = 0.55f;

    [Stored] public CanvasGroup? look;
    [Stored] public StateAnimator? light;

    /// <summary>Covers the tab until its feature opens; then it is gone.</summary>
    [Stored] public SceneObject? lockCover;

    public bool IsLit { set => light?.SetBoolAndEnable(FooterMotion.Lit, value); }

    protected override void ShowState(ControlState state)
    {
        if (look is null)
            return;
        look.Alpha = state == ControlState.Disabled || lockCover.IsAlive() ? DisabledAlpha : 1;
        look.Object.LocalScale = new Vector2(state == ControlState.Highlighted ? 1.06f : 1);
    }
}

/// <summary>Lights the tab of the screen that is open. Under the screens of the others the home tab turns into the way back to the tower.</summary>
public class FooterLights : Component
{
    [Stored] public FooterButton[] tabs = [];
    [Stored] public GeneratorButton? home;
    [Stored] public Image? homeIcon;
    [Stored] public Localize? homeLabel;
    [Stored] public Sprite? roomsIcon;
    [Stored] public Sprite? towerIcon;

    protected override void Created()
    {
        PanelManager.onPanelShown += Show;
        PanelManager.onPanelHidden += Show;
    }

    protected override void Started() => Show(null);

    protected override void Destroyed()
    {
        PanelManager.onPanelShown -= Show;
        PanelManager.onPanelHidden -= Show;
    }

    private void Show(IPanel? changed)
    {
        var open = Array.Find(tabs, static tab => PanelManager.Instance?.GetActivePanels().Exists(tab.Opens) == true);
        var leadsBack = open is not null && open != home;
        home?.LeadsBack = leadsBack;
        foreach (var tab in tabs)
            tab.IsLit = tab == open;
        if (homeIcon is not null)
            homeIcon.Sprite = leadsBack ? towerIcon : roomsIcon;
        if (homeLabel is not null)
            homeLabel.Term = leadsBack ? "UIStatic/Footer/Tower" : "UIStatic/Footer/Rooms";
    }
}

/// <summary>How the tabs move: like every button under the finger, and up into the light.</summary>
public static class FooterMotion
{
    public const string Lit = "Lit";

    /// <summary>The press of a button, and whether the tab is selected.</summary>
    public static readonly AnimatorTable Button = ButtonMotion.NewTable().Bool("Selected");

    public static readonly AnimatorTable Light = new AnimatorTable()
        .Bool(Lit)
        .State("Dark", Move("Dark", 1, 0, 0.14f, Ease.OutQuad))
        .State("Lit", Move("Lit", 0, 1, 0.24f, Ease.OutBack))
        .Go("Dark", "Lit", Lit)
        .Go("Lit", "Dark", "!" + Lit);

    private static readonly Color Idle = Color.Parse("#D9D0FF");

    private static MotionClip Move(string name, float from, float to, float seconds, Ease ease) => new MotionClip(name, seconds)
        .Fade("Plate", (0, from), (seconds * 0.4f, to))
        .Move<SceneObject>("Plate", SetRise, ease, (0, from), (seconds, to))
        .Move<SceneObject>("Icon", SetIcon, ease, (0, from), (seconds, to))
        .Move<Label>("Label", SetLabel, ease, (0, from), (seconds, to));

    private static void SetRise(SceneObject plate, float light) => plate.LocalScale = new Vector2(1, 0.8f + 0.2f * light);

    private static void SetIcon(SceneObject icon, float light)
    {
        icon.LocalScale = new Vector2(1 + 0.24f * light);
        icon.Get<Box>()!.AnchoredPosition = new Vector2(0, -72 + 26 * light);
    }

    private static void SetLabel(Label label, float light)
    {
        label.Object.LocalScale = new Vector2(1 + 0.18f * light);
        label.Color = light > 0.5f ? Color.White : Idle;
    }
}
