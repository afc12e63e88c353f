/*
 * Plays the tutorial turn by turn with a Player and a Newcomer, who picks the next button, and
 * disturbs it on the way. One test interrupts at every button the hand points at, one gives money
 * too early, and one kills the game just after lessons begin or end. Each loop has a limit of
 * turns, so a tutorial that is stuck fails with a picture of the screen and does not run forever.
 * At the end no errors may have been logged.
 */
using Headless;
using Vessick.Simulation;

namespace Tests.Flows;

/// <summary>The tutorial, played by somebody who interrupts it at every step.</summary>
public sealed class ContraryPlayerTests
{
    private const string Lumen = "mg_currency_game";

    /// <summary>
    /// The lessons at which the crash test kills the game. The one on the boss is not among them,
    /// because its completion ends that test.
    /// </summary>
    private static readonly string[] Lessons =
        ["ftue_first_light", "ftue_collect", "ftue_units", "ftue_goal", "ftue_cards", "ftue_automate", "ftue_battle", "ftue_weapon"];

    [Theory]
    [InlineData("closes the game")]
    [InlineData("minimizes it", 1280, 720)]
    [InlineData("only knows the back button", 1920, 1080)]
    public void Every_lesson_is_taught_to_a_player_who(string habit, int width = 540, int height = 960)
    {
        using var player = new Player(start: Player.StartWithConsents, width: width, height: height);
        var newcomer = new Newcomer(player);
        // The buttons the hand has pointed at so far. They limit the interruptions to one for each
        // button and show how far the player has come.
        var hands = new HashSet<string>();
        // The first episode is over when the first generator of the second stage can be found.
        for (var turn = 0; player.Look().Find("GeneratorBuyButton_mg_stage002_gen01") is null; turn++)
        {
            Assert.True(turn < 1000, $"The first episode does not end:\n{player.Look()}");
            player.Wait(0.4);
            // The way between the lessons is not what is tested here.
            if (turn % 10 == 0 && hands.Contains("GoalClaimButton_mg_goal_e1_a1") && player.Look().Find("Footer_Settings") is not null)
                player.Have(hands.Contains("AutomateConfirm") ? 1e7 + turn : 3000 + turn, Lumen);
            var seen = player.Look().Things;
            // Looked at only when nothing but the tower and its frame is on the screen and the
            // footer is free; an open panel may well cover things.
            if (seen.Any(static thing => thing is { Id: "Footer_Rooms", Hindrance: null }) && seen.All(static thing => thing.Place is "HudPanel" or "World/Tower"))
                Assert.DoesNotContain(seen, static thing => thing is { Place: "World/Tower", Hindrance: "covered by HudPanel" });
            if (newcomer.Choose() is not { } button)
                continue;
            var isPointedAt = button.Id == newcomer.Pointed();
            // Who finds the battle alone, in the pause before its lesson, gets no hand.
            if (button.Id == "BossBattleButton" && !isPointedAt && !hands.Contains(button.Id))
                continue;
            // Add is reached only for a button the hand points at, and is true only the first
            // time.
            var isNew = isPointedAt && hands.Add(button.Id);
            // The interruption takes the place of the tap. When the same button comes up again it
            // is no longer new, so it is tapped and the lesson goes on.
            if (isNew && habit == "closes the game")
                player.Restart();
            else if (isNew && habit == "minimizes it")
                player.Minimize(TimeSpan.FromMinutes(5));
            else if (isPointedAt && habit == "only knows the back button")
                GoBack(button);
            else
                player.Tap(button.At);
        }

        // The first set is what must be there; further buttons in hands do no harm.
        Assert.Superset(
            new HashSet<string>
            {
                "GeneratorBuyButton_mg_stage001_gen01", "GeneratorCollectButton_mg_stage001_gen01", "GoalClaimButton_mg_goal_e1_a1", "AutomateConfirm",
                "CollectionGeneratorUpgradeButton_mg_upgradeable_gen01", "BossBattleButton", "DetailsPanelWeaponUpgradeButton_mg_battle_weapon_01",
            },
            hands);
        // Each entry is a lesson's name followed by 1, so this fixes the order of the lessons too.
        // More may follow.
        Assert.StartsWith(
            "ftue_first_light1,ftue_collect1,ftue_units1,ftue_goal1,ftue_targets1,ftue_cards1,ftue_automate1,ftue_battle1,ftue_weapon1,ftue_boss1,",
            player.Host.Run(static () => Preferences.GetString(GameProgressSavedData.CompletedStatusesKey)));
        Assert.Empty(player.Errors);

        void GoBack(SeenThing button)
        {
            player.Back();
            // Nobody pays by going back.
            if (newcomer.Pointed() == button.Id)
                player.Tap(button.At);
        }
    }

    [Fact]
    public void The_lesson_on_goals_waits_for_its_goal_however_rich_the_player_is()
    {
        using var player = new Player(start: Player.StartWithConsents);
        var newcomer = new Newcomer(player);
        for (var turn = 0; newcomer.Pointed() != "GoalClaimButton_mg_goal_e1_a1"; turn++)
        {
            Assert.True(turn < 200, $"The lesson does not come:\n{player.Look()}");
            // The player gets rich at turns 30 and 40, with 230 and 240, before the lesson is due.
            if (turn is 30 or 40)
                player.Have(200 + turn, Lumen);
            // At first only what is asked for is done, and nothing collected beyond it.
            if ((turn < 80 ? newcomer.Answer() : newcomer.Choose()) is { } button)
                player.Tap(button.At);
            player.Wait(0.4);
        }
        Assert.Empty(player.Errors);
    }

    /// <summary>The lessons' progress is written at once, the tower up to half a second later.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_crash_just_after_a_lesson_began_or_ended_leaves_no_hand_that_points_at_nothing(bool atBeginning)
    {
        using var player = new Player(start: Player.StartWithConsents);
        var newcomer = new Newcomer(player);
        var crashed = new HashSet<string>();
        for (var turn = 0; !HasCome("ftue_boss", false); turn++)
        {
            Assert.True(turn < 1000, $"The Tenant does not come:\n{player.Look()}");
            // Eight steps of 0.05 seconds make a turn of 0.4. Looking between them puts the kill
            // right after a lesson's change, within the half second in which the tower is not yet
            // written.
            for (var step = 0; step < 8; step++)
            {
                // Exists stops at the first lesson that is new to the set, so there is one kill
                // for each lesson; a second that is due is found in the next step.
                if (Array.Exists(Lessons, lesson => HasCome(lesson, atBeginning) && crashed.Add(lesson)))
                    player.Restart(killed: true);
                player.Wait(0.05, 0.05);
            }
            if (turn % 10 == 0 && HasCome("ftue_goal", false) && player.Look().Find("Footer_Settings") is not null)
                player.Have(HasCome("ftue_automate", false) ? 1e7 + turn : 3000 + turn, Lumen);
            if (newcomer.Choose() is { } button)
                player.Tap(button.At);
        }
        // Time for errors that show only later.
        player.Wait(10);

        // Only these five must have been met; a kill at the others is welcome but not demanded.
        Assert.Superset(new HashSet<string> { "ftue_first_light", "ftue_goal", "ftue_cards", "ftue_automate", "ftue_weapon" }, crashed);
        Assert.Empty(player.Errors);

        // During a start there may be no container or no such service yet, which counts as not
        // come. The var pattern always matches and only gives the service a name.
        bool HasCome(string lesson, bool beginning) => player.Host.Run(() =>
            player.Container is { } game && game.CanResolve<IFTUEProgressService>() && game.Resolve<IFTUEProgressService>() is var progress
            && (beginning ? progress.CheckIfFTUEMomentStarted(lesson) : progress.CheckIfFTUEMomentCompleted(lesson)));
    }
}
