/*
 * Builds a demo screen in code, section by section, out of fixed sample values. Start registers
 * Build under a scene name and loads it; Build adds the panel manager, the dialogs and then
 * ControlsPanel, and leaves it to a small component to show that panel on starting. Controls that
 * must react later are stored in the panel's fields, which have to be set before Initialise hooks
 * up the clicks and ShowNumbers writes the figures.
 */
namespace Marrowby.UI;

/// <summary>Every styled control on one screen, to be looked at and tried out; also an example of how screens are built.</summary>
public static class ControlsScene
{
    public const string Name = "Controls";

    public static void Start(GameHost host) => host.Run(() =>
    {
        // Load goes by the name, so the registration has to come first.
        host.Scenes.Register(Name, Build);
        host.Scenes.Load(Name);
    });

    private static void Build(Scene scene)
    {
        AudioObjects.AddTo(scene.Add("Audio"));
        var canvas = scene.Add("Canvas").Add<Canvas>().Object;
        var panels = canvas.AddArea("Panels");
        panels.Add<PanelManager>();

        SharedPanels.AddMessage(panels).SetNonLocalisedText("The line is dead", "The tower cannot hear the town. Check your connection, then try again.");
        SharedPanels.AddQuit(panels);
        AddCelebration(panels);

        var (controls, body) = panels.AddScreen<ControlsPanel>("Controls", bottom: 0);
        // It stays in sight below the dialogs, as the tower does.
        controls.displayPriority = DisplayPriority.IgnorePriority;
        controls.lumen = AddHeader(body);
        AddCards(body);
        AddButtons(body, controls);
        AddNumbers(body, controls);
        AddSurfaces(body);
        scene.Add("Opener").Add<ControlsOpener>();
    }

    private static void AddCelebration(SceneObject panels)
    {
        var (panel, stage) = panels.AddCelebration<TestPanel>(Palette.Violet, out _, "Sail over!");
        var prize = stage.AddPrizeFrame().Place(226, 300, 628, 858);
        prize.Rarity = "epic";
        prize.title.Text = "Mara Quill";
        prize.portrait.Sprite = Kit.Picture("portraits/mara_quill");
        panel.closeButton = stage.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 64).Place(270, 1400, 540, 144);
    }

    /// <summary>
    /// Returns only the lumen counter, because ShowNumbers rewrites it; cogs and prisms keep the
    /// amounts given here.
    /// </summary>
    private static AmountCounter AddHeader(SceneObject body)
    {
        var lumen = body.AddAmount("currency-lumen").Place(28, 24, 290, 68);
        body.AddAmount("currency-cogs").Place(342, 24, 276, 68).Show(348);
        var prisms = body.AddAmount("currency-prisms").Place(642, 24, 290, 68);
        prisms.Show(85);
        // Anchored to the middle of the counter's right edge: centred 34 inside it and 60 wide, it
        // covers 4 to 64 from that edge.
        prisms.Object.AddIconButton("icon-plus", ButtonKind.Buy).PlaceAt(1, 0.5f, -34, 0, 60, 60);
        body.AddIconButton("icon-settings").Place(964, 18, 88, 88);
        return lumen;
    }

    private static void AddCards(SceneObject body)
    {
        // Tabs come before their surface so that it lies over their feet: they end at 226 + 112 =
        // 338 and it begins at 318, an overlap of 20.
        var tabs = body.AddTabs("Garvans", "Weapons", "Rooms").Place(28, 226, 1024, 112);
        tabs.tabs[1].Object.AddBadge().ShowCount(2);
        body.AddSurface(Surface.Tabs).Place(14, 318, 1052, 372);

        AddCard(0, "epic", "Mara Quill", "mara_quill", 9, 32, 40).IsSelected = true;
        AddCard(1, "rare", "Tobb Hask", "tobb_hask", 12, 26, 20).CanUpgrade = true;
        AddCard(2, "legendary", "Isolde Vane", "isolde_vane", 3, 2, 5).IsNew = true;
        var locked = AddCard(3, "common", "Old Bracket", "old_bracket", 1, 0, 1);
        locked.IsLocked = true;
        locked.remark.Text = "Episode 5";

        CardFace AddCard(int place, string rarity, string name, string picture, int level, int copies, int needed)
        {
            // Steps of 249 and a width of 236 leave gaps of 13; the fourth card runs from 796 to
            // 1032, inside the surface that ends at 1066.
            var card = body.AddCard().Place(49 + place * 249, 354, 236, 300);
            card.Rarity = rarity;
            card.title.Text = name;
            card.portrait.Sprite = Kit.Picture("portraits/" + picture);
            card.ShowLevel(level);
            card.ShowCopies(copies, needed, atOnce: true);
            return card;
        }
    }

    private static void AddButtons(SceneObject body, ControlsPanel controls)
    {
        body.AddSection("Buttons").Place(28, 706, 1024, 60);
        controls.opener = body.AddButton(ButtonKind.Primary, "Open a dialog", "icon-chat").Place(28, 776, 500, 114);
        body.AddButton(ButtonKind.Secondary, "Help", "icon-help", 44).Place(544, 776, 246, 114);
        controls.leaver = body.AddButton(ButtonKind.Danger, "Quit", textSize: 44).Place(806, 776, 246, 114);
        controls.raiser = body.AddPriceButton("Upgrade").Place(28, 902, 330, 130);
        controls.raiser.SetPrice(Kit.Picture("currency-medals"), "40");
        // Without a term the button's single label doubles as its price.
        var dear = body.AddPriceButton().Place(374, 902, 206, 130);
        dear.SetPrice(Kit.Picture("currency-lumen"), "3.45M", isAffordable: false);
        controls.celebrator = body.AddButton(ButtonKind.Event, "Sail over!", textSize: 44).Place(596, 902, 230, 130);
        body.AddButton(ButtonKind.Buy, "Disabled", textSize: 44).Place(842, 902, 210, 130).Interactable = false;

        string[] pictures = ["icon-chat", "icon-camera", "icon-megaphone", "icon-news", "icon-film"];
        // Paired with the pictures by index, so it needs at least as many entries as they have.
        // The kind picks the plate: Event gives "button-square-event", Secondary the plain
        // "button-square".
        ButtonKind[] kinds = [ButtonKind.Secondary, ButtonKind.Event, ButtonKind.Night, ButtonKind.Danger, ButtonKind.Hologram];
        for (var i = 0; i < pictures.Length; i++)
            body.AddIconButton(pictures[i], kinds[i]).Place(28 + i * 128, 1046, 112, 112);
        body.AddSwitch("Music").Place(690, 1062, 140, 80).IsOn = true;
        body.AddSwitch("Sounds").Place(850, 1062, 140, 80);
    }

    private static void AddNumbers(SceneObject body, ControlsPanel controls)
    {
        var section = body.AddSection("Numbers").Place(28, 1176, 1024, 60);
        section.Object.AddPill().Text = "2/2";
        // ShowNumbers derives each count from the bar's index, so the order here decides which bar
        // shows what.
        controls.bars = [AddBar(BarKind.Units, 0), AddBar(BarKind.Goal, 1), AddBar(BarKind.Episode, 2), AddBar(BarKind.Enemy, 3)];
        controls.dial = body.AddDial("goal-automate").Place(28, 1300, 112, 112);
        body.AddCount("currency-cogs").Place(160, 1326, 260, 60).Text = "× 2,000";
        body.AddCount("icon-clock", TextLook.Strong.At(30)).Place(430, 1326, 260, 60).Text = "08h 12m";
        body.AddSticker("Best value").Place(690, 1330, 180, 52);

        Bar AddBar(BarKind kind, int place) => body.AddBar(kind, hasGhost: kind == BarKind.Enemy).Place(28 + place * 260, 1246, 244, 40);
    }

    private static void AddSurfaces(SceneObject body)
    {
        body.AddSection("Surfaces").Place(28, 1424, 1024, 60);
        var paper = body.AddSurface(Surface.Paper).Place(28, 1494, 504, 124).Object;
        paper.AddWindow("rooms/soup_kitchen/icon").Place(18, 18, 84, 84);
        paper.AddText(TextLook.StrongOnPaper, "Soup Kitchen", TextAlign.Left).Place(124, 16, 280, 46);
        paper.AddText(TextLook.QuietOnPaper, "1.24M / 600K", TextAlign.Left).Place(124, 60, 280, 40);
        paper.AddPicture("icon-check").Place(412, 24, 72, 72);
        var night = body.AddSurface(Surface.Night).Place(548, 1494, 504, 124).Object;
        night.AddPicture("tag-bravery").Place(22, 22, 76, 76);
        night.AddText(TextLook.Strong, "Bravery", TextAlign.Left).Place(116, 16, 360, 46);
        night.AddText(TextLook.Quiet, "Way of attacking", TextAlign.Left).Place(116, 60, 360, 40);
        // Explain runs once, during the build, and returns the tooltip so that its Toggle can be
        // bound in the same expression; every click then toggles that one tooltip.
        night.AddIconButton("icon-info").Place(410, 24, 76, 76).onClickActions += Explain(night.AddTooltip()).Toggle;
        var list = body.AddSurface(Surface.Inset).Place(28, 1634, 504, 156).Object.AddList(spacing: 8, padding: 14).Fill(6, 6, 6, 6);
        // Twelve rows of 82 with gaps of 8 need 1072, far more than the well's 156, so there is
        // something to scroll. They get a size but no place, since the list positions them.
        for (var row = 1; row <= 12; row++)
            list.Content!.Object.AddSurface(Surface.Paper).Sized(0, 82).Object.AddText(TextLook.StrongOnPaper, "Row " + row).Fill(20, 6, 20, 12);
        body.AddSurface(Surface.Hologram).Place(548, 1634, 504, 124).Object.AddText(TextLook.Running, "Holograms, details, hints").Fill(24, 10, 24, 10);
        // PlaceAt counts y upwards, here from the bottom edge: with its middle at 76 and a height
        // of 96, a ribbon covers 28 to 124 above it.
        body.AddRibbon("Victory!", "ribbon-gold").PlaceAt(0.25f, 0, 0, 76, 400, 96);
        body.AddRibbon("Defeat", "ribbon-defeat").PlaceAt(0.75f, 0, 0, 76, 400, 96);

        static Tooltip Explain(Tooltip tooltip)
        {
            tooltip.SetText("Bravery", "Hits harder the more enemies stand opposite.");
            return tooltip;
        }
    }
}

/// <summary>The screen with all controls; its buttons open each kind of panel and set the numbers moving.</summary>
public class ControlsPanel : Panel
{
    /// <summary>
    /// Also the divisor that wraps the counts, so a bar shows 0 to 49 and never gets full.
    /// </summary>
    private const int Full = 50;

    [Stored] public StyledButton opener = null!;
    [Stored] public StyledButton leaver = null!;
    [Stored] public StyledButton celebrator = null!;
    [Stored] public StyledButton raiser = null!;
    [Stored] public AmountCounter lumen = null!;
    [Stored] public Dial dial = null!;
    [Stored] public Bar[] bars = [];

    /// <summary>
    /// Not reset on showing, so a reopened panel goes on from its last figures.
    /// </summary>
    private int _presses;

    /// <summary>
    /// Needs the four buttons to be set. Handlers are added, not replaced, so a second run would
    /// make one click on the raiser count twice.
    /// </summary>
    protected override void Initialise()
    {
        base.Initialise();
        opener.onClickActions += static () => PanelManager.Instance.ShowPanel<GenericMessagePanel>();
        leaver.onClickActions += static () => PanelManager.Instance.ShowPanel<QuitPanel>();
        celebrator.onClickActions += static () => PanelManager.Instance.ShowPanel<TestPanel>();
        raiser.onClickActions += () =>
        {
            _presses++;
            ShowNumbers();
        };
    }

    protected override void OnShow() => ShowNumbers();

    private void ShowNumbers()
    {
        // The double factor keeps the product from overflowing as an int would; the first press
        // leads from 1,240,000 to 1,840,000.
        lumen.Show(1_240_000 + _presses * 600_000.0);
        // The remainder is taken first, so 0 to 4 become 0 to 1 in quarters: 0.5 at the start,
        // then 0.75, 1 and back to 0.
        dial.Share = (2 + _presses) % 5 / 4f;
        // Before any press the four bars stand at 12, 22, 32 and 42; one press adds 15 to each,
        // and the last wraps from 57 to 7.
        for (var i = 0; i < bars.Length; i++)
            bars[i].ShowCount((12 + i * 10 + _presses * 15) % Full, Full);
    }
}

internal sealed class ControlsOpener : Component
{
    /// <summary>
    /// Asks for the panel by its type, so Build must have added one.
    /// </summary>
    protected override void Started() => PanelManager.Instance.ShowPanel<ControlsPanel>();
}
