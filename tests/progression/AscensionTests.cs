/*
 * Follows a player from stage to stage on a small test tower, or on the real content where
 * OfContent is used. Enter starts the content, and Run executes a step inside the game. Leaving a
 * stage takes two calls: Ascend pays out by score and marks the stage as completed, then
 * AdvanceStage moves on. Several tests relaunch between or after these calls to see what was
 * saved, and wait a second beforehand. StageXXId is the place after the last stage, where a player
 * stays until another is added.
 */
using Harrowdell.PlayerPrefs;
using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Progression;

/// <summary>Moving up through the tower, with a score in place of the battle that ends a stage.</summary>
public class AscensionTests
{
    [Fact]
    public void A_new_player_gets_the_stage_s_money_and_then_the_content_s()
    {
        // Enter is called only after the subscriptions, as the actions of the first start would
        // otherwise go unheard.
        using var tower = new Tower();
        var heard = new List<string>();
        tower.Run(() =>
        {
            tower.Actions.Subscribe<NewStageStateAction>(_ => heard.Add("stage"));
            tower.Actions.Subscribe<NewContentStateAction>(_ => heard.Add("content"));
            tower.Actions.Subscribe<ContentInitializedAction>(action =>
                heard.Add($"initialized, {((StandardContent)action.content).timedRewards.Count(trunk => trunk.isUnlocked)} crates"));
        });

        tower.Enter().Run(() =>
        {
            Assert.Equal(["stage", "content", "initialized, 0 crates"], heard);
            Assert.Equal("s1", tower.Content.currentStageId);
            Assert.Equal(1000, tower.Amount("lumen"));
            Assert.Equal(20, tower.Amount("cogs"));
            // The first crate is open here, yet none was when ContentInitializedAction arrived, so
            // it is unlocked after that action.
            Assert.Equal([true, false], tower.Content.timedRewards.Select(trunk => trunk.isUnlocked));
            Assert.Empty(tower.Reports.Exceptions);
        });
    }

    [Fact]
    public void Claiming_fills_the_slots_anew_and_opens_the_way_once()
    {
        using var tower = new Tower().Enter();
        var heard = new List<string>();
        tower.Run(() =>
        {
            tower.Actions.Subscribe<GoalActivatedAction>(action => heard.Add($"{action.Slot} {action.goal.staticDataId} {action.IsNewGoal}"));
            tower.Actions.Subscribe<StageGoalSlotCompletedAction>(action => heard.Add($"{action.track} used up"));
            tower.Actions.Subscribe<AscensionAvailableAction>(_ => heard.Add("available"));

            tower.ClaimGoals();

            // Slot 0 receives g1_cogs as a new goal and is then used up, which makes the ascension
            // available. Slot 1 is used up later and must not announce it a second time.
            Assert.Equal(["0 g1_cogs True", "0 used up", "available", "1 used up"], heard);
            Assert.True(tower.Stage.CanAscend());
            Assert.Equal(7, tower.Amount("prisms"));
        });
    }

    [Fact]
    public void The_score_decides_what_leaving_a_stage_pays()
    {
        using var tower = new Tower().Enter();
        tower.Run(() =>
        {
            tower.ClaimGoals();
            // Taken after the goals were claimed, so that the differences below hold only what
            // Ascend pays: 5 cogs and 7 prisms for a score of 2.
            var (cogs, prisms) = (tower.Amount("cogs"), tower.Amount("prisms"));

            tower.Ascend(score: 2);

            Assert.Equal((cogs + 5, prisms + 7), (tower.Amount("cogs"), tower.Amount("prisms")));
            // Ascend alone leaves the player in s1; the stored 1 records that the stage is
            // complete.
            Assert.Equal("s1", tower.Content.currentStageId);
            Assert.Equal(1, QvPlayerPrefs.GetInt(StandardContent.levelCompleteKey));

            tower.Content.AdvanceStage(onlyAdvanceId: false);

            AssertFreshSecondStage(tower);
            // The amounts are the same as before AdvanceStage, so changing the stage pays nothing
            // more.
            Assert.Equal((cogs + 5, prisms + 7), (tower.Amount("cogs"), tower.Amount("prisms")));
        });
    }

    [Fact]
    public void A_process_killed_between_the_payout_and_the_next_stage_goes_on_there()
    {
        using var killed = new Tower().Enter();
        killed.Run(() =>
        {
            killed.Room("s1_soup").Buy();
            killed.ClaimGoals();
            killed.Ascend(score: 0);
        });
        // Gives the game time to save before the relaunch reads its state.
        killed.Wait(1);
        var cogs = killed.Run(() => killed.Amount("cogs"));

        // No AdvanceStage is called here: Enter itself must find the completed stage and go on to
        // s2.
        using var tower = killed.Relaunch().Enter();
        tower.Run(() =>
        {
            AssertFreshSecondStage(tower);
            Assert.Equal(cogs, tower.Amount("cogs"));
            Assert.False(tower.Container.CanResolve<IGeneratorEntity>("s1_soup"));
            // The old room is no longer registered, so it is loaded by hand to show that its saved
            // purchase is gone too.
            Assert.False(tower.Container.Resolve<IEntityLoaderService>()
                .LoadEntity<IGeneratorEntity, IGeneratorEntityData>("s1_soup").IsBought());
            Assert.Equal(1, QvPlayerPrefs.GetInt(StandardContent.levelCompleteKey));
        });
        tower.Wait(1);

        using var later = tower.Relaunch().Enter();
        // The stored mark was still 1 in the launch before, and yet this one must stay in s2 and
        // not move on again.
        later.Run(() => Assert.Equal("s2", later.Content.currentStageId));
    }

    [Fact]
    public void Rooms_that_were_left_earn_nothing_while_the_next_stage_waits_for_its_download()
    {
        using var tower = Tower.OfContent(isSaved: false).Enter();
        var lumen = tower.Run(() =>
        {
            tower.Grant("mg_currency_game", 10_000);
            tower.Room("mg_stage001_gen01").Buy();
            tower.Room("mg_stage001_gen01").Automate();
            // Makes sure that the room would earn by itself; otherwise the unchanged amount at the
            // end would prove nothing.
            Assert.True(tower.Room("mg_stage001_gen01").IsAutomated());
            tower.Ascend(score: 0);
            // With true only the id of the stage moves on, which leaves the game between two
            // stages during the five seconds of waiting.
            tower.Content.AdvanceStage(onlyAdvanceId: true);
            return tower.Amount("mg_currency_game");
        });
        tower.Wait(5);
        Assert.Equal(lumen, tower.Run(() => tower.Amount("mg_currency_game")));
    }

    [Fact]
    public void Who_has_completed_everything_waits_until_stages_are_added()
    {
        using var tower = new Tower().Enter();
        tower.Run(() =>
        {
            // The first round leads from s1 to s2, the second from s2 to StageXXId, since no other
            // stage follows.
            foreach (var next in new[] { "s2", StandardContent.StageXXId })
            {
                tower.Ascend(score: 0);
                tower.Content.AdvanceStage(false);
                Assert.Equal(next, tower.Content.currentStageId);
            }

            Assert.False(tower.Content.IsNewStagesAvailable());
            Assert.Equal("s2", QvPlayerPrefs.GetString(StandardContent.LastStageCompletedKey));
        });
        tower.Wait(1);

        // Relaunches with changed data: the replacement puts s3 between s2 and the end of the
        // list.
        using var updated = tower.RelaunchWith(("\"s2\", \"mg_stageXX\"", "\"s2\", \"s3\", \"mg_stageXX\"")).Enter();
        updated.Run(() =>
        {
            Assert.Equal(StandardContent.StageXXId, updated.Content.currentStageId);
            Assert.True(updated.Content.IsNewStagesAvailable());

            updated.Content.BeginAscension();
            updated.Content.AdvanceStage(false);

            // The way leads to s3, the stage after the s2 that was stored as last completed, and
            // not back to the beginning.
            Assert.Equal("s3", updated.Content.currentStageId);
            Assert.Equal(3, updated.Amount("lumen"));
        });
    }

    [Fact]
    public void Without_a_next_stage_the_same_one_starts_again()
    {
        using var tower = new Tower().Enter();
        tower.Run(() =>
        {
            // Two moves without Ascend, from s1 through s2 to StageXXId.
            tower.Content.AdvanceStage(false);
            tower.Content.AdvanceStage(false);
            tower.Grant("lumen", 500);

            tower.Content.AdvanceStage(false);

            Assert.Equal(StandardContent.StageXXId, tower.Content.currentStageId);
            // The 500 that were granted are gone: starting the same stage again sets the money to
            // its opening amount of 1.
            Assert.Equal(1, tower.Amount("lumen"));
            Assert.Contains("No valid nextStageId found in Content with Id: mg_content", tower.Reports.Warnings);
        });
    }

    /// <summary>
    /// Checks that nothing of the first stage is carried over: the opening money is 30 and not
    /// added to the old sum, no goal is completed and the first room is unbought.
    /// </summary>
    private static void AssertFreshSecondStage(Tower tower)
    {
        Assert.Equal("s2", tower.Content.currentStageId);
        Assert.Equal(30, tower.Amount("lumen"));
        Assert.Equal(0, tower.Stage.stageSavedData.GetNumberOfCompletedGoals());
        Assert.False(tower.Room("s2_soup").IsBought());
    }
}
