using System.Numerics;
using Headless;
using Marrowby.UI;
using Vessick.Presentation;

namespace Tests.Screens.Main;

/// <summary>The tower shows where the player is and what has changed.</summary>
public sealed class ExplainingTests : IDisposable
{
    private const string Tobb = "mg_upgradeable_gen02_worker01";

    private readonly PlayedTower _tower = new(introduces: true);

    private Player Player => _tower.Player;

    private float CameraHeight => Player.Host.Run(static () => CameraManager.Instance.Panner!.Point.Y);

    public void Dispose() => _tower.Dispose();

    [Fact]
    public void The_tab_of_the_open_screen_is_lit_and_the_middle_one_leads_back_from_the_guild()
    {
        foreach (var (pressed, lit, middle) in new[]
        {
            ("Footer_Rooms", "Rooms", "Rooms"), ("Footer_Garvans", "Garvans", "Tower"), ("Footer_Rooms", "", "Rooms"),
        })
        {
            Player.Tap(pressed);
            Player.Wait(0.6);
            var tabs = _tower.Find<FooterLights>().tabs.Where(static tab => tab.light!.GetBool(FooterMotion.Lit)).Select(static tab => tab.Object.Name);
            Assert.Equal((lit, middle), (string.Concat(tabs), Player.Look().Find("Footer_Rooms")!.Text));
        }
    }

    [Fact]
    public void While_all_rooms_fit_a_pan_stays_home_and_the_wheel_is_taken_back()
    {
        var home = CameraHeight;
        Player.Do("""{"$type": "CameraPanToGeneratorFlowItemData", "upgradeableCurrencyId": "mg_upgradeable_gen03", "duration": 0.2}""");
        Player.Wait(0.5);
        Assert.Equal(home, CameraHeight, 0.01);

        Player.Scroll(new Vector2(270, 400), 1);
        Player.Wait(1);
        Assert.True(CameraHeight > home + 0.5f);
        Assert.Null(Player.Look().Find("Arrow_Down")!.Hindrance);
        Player.Wait(4);
        Assert.Equal(home, CameraHeight, 0.01);
    }

    [Fact]
    public void A_pan_that_blocks_the_screen_tints_it()
    {
        var tint = _tower.Find<BlockerCanvasGroup>().worldSpaceBlocker.blockerTint.Object;
        Player.Do("""{"$type": "CameraPanToGeneratorFlowItemData", "upgradeableCurrencyId": "mg_upgradeable_gen01", "duration": 1}""");
        Player.Wait(0.5);
        Assert.True(tint.ActiveInHierarchy);
        Player.Wait(1);
        Assert.False(tint.ActiveInHierarchy);
    }

    [Fact]
    public void A_click_that_buys_and_collects_nothing_shows_what_the_room_waits_for()
    {
        var (working, dark) = (_tower.Views[0], _tower.Views[1]);
        SceneObject[] answers = [working.collectionUI.collectProgressDial.Object.Parent!, dark.purchaseUI.buyButton.face!.Object];
        Player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        foreach (var (clicked, answer) in new[] { (new Vector2(120, 620), answers[0]), (new Vector2(420, 500), answers[1]), (new Vector2(420, 600), answers[1]) })
        {
            Player.Wait(0.3);
            Player.Tap(clicked);
            Assert.Equal([answer], answers.Where(static thing => thing.LocalScale.X > 1));
        }
    }

    [Theory]
    [InlineData(415, 690, "Gloam_Grumble")]
    [InlineData(270, 690, "UI_Lift")]
    public void Those_in_the_scenery_start_at_a_click(float x, float y, string sound)
    {
        var onlookers = Player.Host.Run(() => Player.Host.Scenes.FindAll<Onlooker>());
        Player.Tap(new Vector2(x, y));
        Assert.Equal([sound], onlookers.Where(static one => one.holder.LocalScale.X > 1).Select(static one => one.sound));
    }

    [Fact]
    public void A_click_beside_a_goals_panel_closes_it_the_first_time_and_later()
    {
        foreach (var title in new[] { "How it is done", "Our goal" })
        {
            Player.Tap(new Vector2(270, 785));
            Player.WaitFor(title);
            Player.Wait(0.5);
            Player.Tap(new Vector2(20, 100));
            Player.Wait(0.5);
            Assert.Null(Player.Look().Find(title));
        }
    }

    [Fact]
    public void Rooms_that_change_places_in_their_list_hand_over_their_buttons_without_a_complaint()
    {
        Player.Have(9, "mg_upgradeable_gen03");
        Player.Have(500, "mg_currency_soft");
        Player.Restart();
        Player.WaitFor("Evict!");
        Player.MoveUpTo(2);
        Assert.DoesNotContain(Player.Log, static entry => entry.Message.Contains("existing button subscription"));
    }

    [Fact]
    public void A_hint_closes_the_one_before_it()
    {
        Player.Tap(new Vector2(220, 28));
        Player.Tap(new Vector2(100, 28));
        var open = Player.Host.Run(() => Player.Host.Scenes.FindAll<Hint>()).Where(static hint => hint.tooltip.State == ToggleState.On);
        Assert.Equal(["Hint/game"], open.Select(static hint => hint.term));
    }

    [Fact]
    public void A_hand_without_a_room_beams_into_it_when_new_and_again_when_the_player_is_back_after_an_upgrade()
    {
        var hand = Array.Find(_tower.Find<InactiveWorkerAreaGroup>().entityViews, static view => view.Entity!.instanceId == Tobb)!;
        var effect = _tower.Find<InactiveWorkerAnchorContainer>().upgradeableCurrencyUpgradeEffect!.Object;
        Player.Have(30, Tobb);
        Player.Have(1000, "mg_currency_soft");
        Player.WaitFor("Click to continue");
        Assert.False(hand.upgradeCurrencySprite!.Object.Active);
        Player.Back();
        Player.WaitUntil(() => hand.beamInEffect!.Object.Active, 3, "the beam");
        Assert.True(Player.Host.Run(() => Vector2.Distance(hand.Object.Position, _tower.Views[1].Object.Position)) < 1);

        foreach (var button in (string[])["Footer_Garvans", "CollectionCharacterItemButton_" + Tobb, "DetailsPanelCharacterUpgradeButton_" + Tobb, "UpgradeConfirm"])
        {
            Player.Wait(0.7);
            Player.Tap(button);
        }
        Player.Wait(4);
        // One screen after the other: the details, then the guild.
        Player.Back();
        Player.Wait(2);
        Assert.Equal((false, true), (effect.Active, _tower.Find<CharacterUpgradableCurrencyPanel>().IsBeingPresented()));
        Player.Back();
        Player.WaitUntil(() => effect.Active, 3, "the upgrade in the tower");
        Assert.False(_tower.Find<CharacterUpgradableCurrencyPanel>().IsBeingPresented());
        Player.Wait(1);
        var plate = Player.Host.Run(() => effect.FindBelow<Image>()!.Bounds);
        Assert.DoesNotContain(_tower.Views, room => Player.Host.Run(() => room.Object.FindBelow<GeneratorUIBuyButton>()!.Object.FindBelow<Image>()!.Bounds.Overlaps(plate)));
        Player.WaitUntil(() => !effect.Active, 3, "the end of the celebration");
        Assert.True(hand.upgradeCurrencySprite.Object.Active, "The hand leaves before its beam comes.");

        Player.Have(1e6, "mg_currency_game");
        Player.Host.Run(_tower.Room(2).Buy);
        Player.Wait(1);
        Assert.False(hand.beamInEffect!.Object.Active, "A beam comes for the hand, who works already.");
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void Only_the_first_two_rooms_come_without_an_introduction()
    {
        Player.Have(1e7, "mg_currency_game");
        var (shown, explained) = (new List<string>(), 0);
        Player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        Player.Tap("GeneratorBuyButton_mg_stage001_gen02");
        Player.Have(1, "mg_upgradeable_gen03_worker01");
        Player.Tap("GeneratorBuyButton_mg_stage001_gen03");
        for (var turn = 0; turn < 12; turn++)
        {
            Player.Wait(1.5, 0.1);
            if (Player.Host.Run(static () => PanelManager.Instance.activePanels.LastOrDefault()) is not CharacterIntroPanel panel)
                continue;
            shown.Add(panel.characterName.Text);
            // What Garvans are is said twice, also when all of them come at once.
            explained += panel is CharacterIntroGarvanPanel { role.Object.ActiveInHierarchy: true } ? 1 : 0;
            Player.Back();
        }
        Assert.Equal(2, explained);
        Assert.Equal(["Isolde Vane", "Mara Quill", "Tobb Hask", "Wig Loft"], shown.Order());
    }

    [Fact]
    public void An_hourglass_flies_as_itself_to_the_store()
    {
        Player.Host.Run(() => DooberManager.Fly(new("shrd_currency_timeskip1", 1), _tower.Find<EpisodeView>().Object));
        var icon = _tower.Find<DooberManager>().sky.Children.Select(static child => child.Get<Doober>()).OfType<Doober>().Single();
        Assert.Contains("hourglass", icon.dooberImage!.Sprite!.Name);
        var last = Vector2.Zero;
        for (; icon.Object.Active; Player.Step())
            last = icon.Object.Position;
        Assert.Equal(_tower.Find<ShopButton>(), _tower.Find<FooterLights>().tabs.MinBy(tab => Vector2.Distance(last, tab.Object.Position)));
    }
}
