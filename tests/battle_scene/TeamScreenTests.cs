/*
 * Plays the team selection before a battle through a simulated player and checks lanes, tag
 * counter, fight button and the fighters' objects. A test recruits fighters, enters a battle,
 * picks cards by short name and lets game time pass before it looks, because landings and messages
 * take time. Arena supplies the player, the grid and the ways into a battle, so lanes can be read
 * only after a battle has been entered.
 */
using Headless;
using Vessick.Presentation;

namespace Tests.BattleScene;

public sealed class TeamScreenTests : Arena
{
    [Fact]
    public void A_freed_lane_is_filled_first_and_the_fight_waits_for_the_landing()
    {
        Player.Recruit(0);
        Enter(Landlord);
        // A second pick of the same name takes the fighter back: tobb leaves the middle lane and
        // pim lands there, which gives mara, pim, isolde.
        Player.Pick("mara", "tobb", "isolde", "tobb", "pim");
        Player.Press("SelectionFight");
        Assert.Null(Player.Look().Find("Speed1"));

        // Speed1 has to be missing right after the press and present 0.8 seconds later; only both
        // looks together prove the wait.
        Player.Wait(0.8);

        Assert.Equal(((string[])["mara", "pim", "isolde"]).Select(BattleShortcuts.CardOf), Lanes);
        Assert.NotNull(Player.Look().Find("Speed1"));
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void A_required_tag_is_counted_bars_the_fight_and_lists_who_carries_it()
    {
        Player.Recruit(0);
        Enter("MiniBattle_Ep005_02");
        Player.Pick("mara", "tobb", "isolde", "pim", "juno");
        Player.Wait(1, 0.1);
        Assert.True(Sees("0 / 1"));
        Assert.NotNull(Player.Look().Find("SelectionFight")!.Hindrance);

        Player.Tap("Tag");
        Assert.Equal(((string[])["korr", "bracket"]).Select(BattleShortcuts.CardOf), Listed());
        Player.Tap("Tag");
        Assert.Equal(9, Listed().Count);

        // juno is already chosen, so this pick frees a place, which korr, one of the two carriers,
        // takes: 0 / 1 becomes 1 / 1.
        Player.Pick("juno", "korr");
        Assert.True(Sees("1 / 1"));
        Assert.Null(Player.Look().Find("SelectionFight")!.Hindrance);

        // Inactive cards are left out, so a card hidden by the tag filter does not count. The
        // result is sorted by id, so expected names have to stand in that order.
        List<string> Listed() => [.. Player.Host.Scenes.FindAll<FighterSelectionThumbnail>(includeInactive: false).Select(static card => card.FighterData.Id).Order()];
    }

    [Fact]
    public void The_grey_button_says_what_the_team_lacks()
    {
        Player.Recruit(0);
        Enter("MiniBattle_Ep005_02");
        PressFight();
        Assert.True(Sees("until the team is full"));

        Player.Pick("mara", "tobb", "isolde", "pim", "juno");
        Player.Wait(4, 0.1);
        PressFight();
        Assert.True(Sees("“Must be there” is missing"));

        void PressFight()
        {
            Player.Tap(Player.Look().Find("SelectionFight")!.At);
            Player.Wait(0.5, 0.1);
        }
    }

    [Fact]
    public void A_guild_without_the_required_tag_is_not_let_in_and_one_that_is_too_small_fights_as_it_is()
    {
        Player.Recruit(0, "mara", "tobb");
        Player.Challenge("MiniBattle_Ep005_02");
        Assert.NotNull(Player.Look().Find("PreviewFight")!.Hindrance);
        Press("PreviewNotNow");
        Player.Wait(0.5, 0.1);

        Enter(Landlord);

        Assert.Equal(2, Fight().PlayerFighterMetaDatas.Count(static fighter => fighter is not null));
    }

    [Fact]
    public void Upgrades_during_the_beam_and_after_it_are_followed_and_a_tap_on_the_lane_still_sends_the_fighter_away()
    {
        Player.Recruit(0);
        Enter("BossBattle_Ep002");
        Player.Pick("pim");
        // No time passes between the pick and this upgrade, so it falls into the beam; the next
        // one comes 1.5 seconds later.
        Player.Recruit(1, "pim");
        Player.Wait(1.5, 0.1);
        var pim = Grid.PlayerFighterCharacters[0]!;
        var width = pim.hpBar.healthObjectRectTransform.Width;
        Player.Recruit(2, "pim");
        Player.Wait(1, 0.1);

        Assert.Equal((2, width), (pim.FighterData.CurrentLevel, pim.hpBar.healthObjectRectTransform.Width));
        var feet = Player.Host.Run(() => Grid.BattleSceneCamera.WorldToScreen(pim.Object.Position));
        // The camera's vertical axis is turned over for the tap: feet at 300 give 960 - 300 - 40 =
        // 620, a little above the feet.
        Player.Tap(feet with { Y = 960 - feet.Y - 40 });
        Assert.All(Lanes, Assert.Null);
        Assert.Empty(Player.Errors);
    }

    [Fact]
    public void All_skills_of_a_tenant_are_shown()
    {
        Player.Recruit(0);
        Enter("BossBattle_Ep002");

        Assert.All(Grid.EnemyFighterCharacters.OfType<FighterCharacterController>(), static enemy =>
            Assert.Equal(enemy.FighterData.Skills.Count(static skill => skill.Icon is not null), enemy.skillIcons.Count(static icon => icon.Object.Active)));
    }

    [Fact]
    public void Fighters_without_an_object_leave_their_lanes_empty_and_nobody_waits_for_them()
    {
        Player.Recruit(0);
        // Has to precede Enter, which builds the fighters from these templates. Two names get
        // null, the others their usual template.
        Player.Host.Run(static () => Engine.Assets.System.Register("template", static name => name is "fighters/landlord" or "fighters/tobb_hask" ? null : Template.Named(name)));
        Enter(Landlord);
        Assert.Equal([true, false, false, true], Grid.EnemyFighterCharacters.Select(static enemy => enemy is not null));

        var battle = Begin("mara", "isolde", "tobb");
        Player.Wait(1, 0.1);
        Assert.True(Sees("2 / 3"));
        Player.Pick("pim");
        Player.Press("SelectionFight");

        Assert.NotEmpty(Watch(battle).Rounds);
    }
}
