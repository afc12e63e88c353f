/*
 * Follows battles from claimed goals to the request, the barred way and its release, in a game
 * built from the real content. Start loads the saved data, the battle records and the triggers,
 * then enters the game and collects the id of each requested battle in a list. Tests claim goals,
 * fire triggers by type and read the progress service; Request and Complete dispatch the same
 * actions that battles do. Some tests relaunch the game to see what is remembered.
 */
using Marrowby.Implementation.Experimental;
using Tests.Progression;
using Vessick.BattleSystem.Simulation;

namespace Tests.Battles;

/// <summary>How battles open on the way through an episode of the real game, and bar it until they are fought.</summary>
public class BattleFlowTests
{
    [Fact]
    public void A_mini_battle_opens_at_its_goal_and_bars_the_way_until_it_is_fought()
    {
        using var killed = Start(Tower.OfContent(), out var requests);
        killed.Run(() =>
        {
            for (var goals = 1; goals <= 4; goals++)
            {
                killed.ClaimGoals(1);
                Triggers(killed).Trigger<GoalBattleTrigger>();
                // Remove tells whether the battle was requested and takes it out of the list, so
                // this checks each goal by itself: nothing after goals 1 to 3, the battle after
                // the fourth.
                Assert.Equal(goals == 4, requests.Remove("MiniBattle_Ep001_01"));
            }

            // What the goal screen does when a claim has opened a battle.
            Assert.False(Triggers(killed).GetTriggers<GoalBattleTrigger>().HasMiniGoalTriggerForGoalNumber(5, out _));
            // The lookup goes by the exact number of the goal: 5 finds nothing, 4 gives the id
            // that is then set as barring the way.
            Assert.True(Triggers(killed).GetTriggers<GoalBattleTrigger>().HasMiniGoalTriggerForGoalNumber(4, out var battleId));
            Progress(killed).SetBlockingMiniBattle(battleId!);
        });
        killed.Wait(1);

        using var tower = Start(killed.Relaunch(), out _);
        tower.Run(() =>
        {
            var progress = Progress(tower);
            Assert.True(progress.HasBlockingMiniBattle);
            Assert.Equal(BattleType.Mini, progress.LastSeenBattleType);
            Assert.True(progress.HasSeenBattle("MiniBattle_Ep001_01"));
            // What is remembered over a relaunch is the id and the type of the battle, not the
            // battle object.
            Assert.Null(progress.LastSeenBattle);

            // Winning another battle must not open the way, even with a reward, because the
            // barring battle was not the one requested last.
            Request(tower, "BossBattle_Ep001", BattleType.Boss);
            Complete(tower, "mg_gacha_battle_first");
            Assert.True(progress.HasBlockingMiniBattle);

            Request(tower, "MiniBattle_Ep001_01", BattleType.Mini);
            // No reward means that the battle was not won, so the way stays barred. The same
            // battle completed with a reward opens it, without a new request.
            Complete(tower, null);
            Assert.True(progress.HasBlockingMiniBattle);
            Complete(tower, "shrd_reward_medals_10");
            Assert.False(progress.HasBlockingMiniBattle);
        });
    }

    /// <summary>The trigger of the fourth goal, as an update may have changed it.</summary>
    [Theory]
    [InlineData(5, "MiniBattle_Ep001_01", false)]
    [InlineData(4, "MiniBattle_Ep002_01", true)]
    public void An_update_that_moves_or_changes_a_battle_leaves_nobody_before_barred_stairs(int goals, string battleId, bool isBarred)
    {
        // Both rows start from a save that is barred by MiniBattle_Ep001_01 after four goals; only
        // the trigger of the second launch differs.
        using var killed = Start(Tower.OfContent(), out _);
        killed.Run(() =>
        {
            killed.ClaimGoals(4);
            Progress(killed).SetBlockingMiniBattle("MiniBattle_Ep001_01");
        });
        killed.Wait(1);

        using var tower = Start(killed.Relaunch(), out var requests, new GoalBattleTrigger(new GoalBattleTriggerData { stageId = "mg_stage001", goalsToTrigger = goals, battleId = battleId }));
        tower.Run(() =>
        {
            // If the trigger now waits for a fifth goal, nothing at goal 4 could lift the bar, so
            // it is gone after the start. If goal 4 now has another battle, the bar stays and that
            // battle is requested below.
            Assert.Equal(isBarred, Progress(tower).HasBlockingMiniBattle);
            Triggers(tower).Trigger<GoalBattleTrigger>();
            Assert.Equal(isBarred ? [battleId] : [], requests);
            // In the barred row this completes the changed battle just requested, which must lift
            // a bar that was set under the old id.
            Complete(tower, "shrd_reward_medals_10");
            Assert.False(Progress(tower).HasBlockingMiniBattle);
        });
    }

    [Fact]
    public void The_boss_waits_for_the_goals_and_then_for_the_player()
    {
        using var tower = Start(Tower.OfContent(), out var requests);
        tower.Run(() =>
        {
            // One goal short of the twelve that the boss of the first episode waits for.
            tower.ClaimGoals(11);
            Triggers(tower).Trigger<BossBattleTrigger>();
            Assert.Empty(requests);

            tower.ClaimGoals(1);
            Triggers(tower).Trigger<BossBattleTrigger>();
            // Triggering again requests the boss again: he stays available until the player fights
            // him.
            Triggers(tower).Trigger<BossBattleTrigger>();
            Assert.Equal(["BossBattle_Ep001", "BossBattle_Ep001"], requests);
        });
    }

    [Fact]
    public void A_trigger_without_a_battle_asks_for_nothing()
    {
        using var tower = Start(Tower.OfContent(), out var requests);
        tower.Run(() =>
        {
            // The id is in no record. This trigger joins the real ones, and those have nothing at
            // goal 1, so any request would come from it.
            Triggers(tower).AddTriggers([new GoalBattleTrigger(new GoalBattleTriggerData { stageId = "mg_stage001", goalsToTrigger = 1, battleId = "gone" })]);
            tower.ClaimGoals(1);
            Triggers(tower).Trigger<GoalBattleTrigger>();
            Assert.Empty(requests);
        });
    }

    private static Tower Start(Tower tower, out List<string> requests, params IBattleTrigger[] triggers)
    {
        // A lambda cannot capture an out parameter, so the subscription writes to a local that
        // refers to the same list.
        var heard = requests = [];
        tower.Run(() =>
        {
            foreach (var service in tower.Container.Resolve<LoadCustomSaveDataLoadPhaseHandler>().Services)
                service.LoadCustomSavedData(tower.Container);
            var database = (BattleSystemDatabase)tower.Container.Resolve<IBattleSystemDatabase>();
            // The database needs its records before it is initialised, and both come before the
            // triggers, which name their battles by id.
            database.SetData(BattleContent.Load());
            database.Initialize(null, null);
            // Triggers passed in replace those of the records; none passed means the real ones.
            Triggers(tower).AddTriggers(triggers.Length > 0 ? triggers : BattleContent.Triggers.BattleTriggerData.Select(data => data.CreateTrigger()));
            // Subscribed before the game is entered, so requests made on entering are heard too.
            tower.Actions.Subscribe<BattleRequestedAction>(action => heard.Add(action.BattleData.Id));
        });
        tower.Wait(0.5);
        return tower.Enter();
    }

    private static IBattleTriggerService Triggers(Tower tower) => tower.Container.Resolve<IBattleTriggerService>();
    private static IBattleProgressService Progress(Tower tower) => tower.Container.Resolve<IBattleProgressService>();

    private static void Request(Tower tower, string battleId, BattleType type)
    {
        Assert.True(tower.Container.Resolve<IBattleSystemDatabase>().TryGetBattleData(battleId, out var battle));
        // The action is taken from the dispatcher and filled before it is sent, as a trigger's
        // request would be.
        var request = tower.Actions.Get<BattleRequestedAction>();
        request.Initialize(type, battle);
        tower.Actions.Dispatch(request);
    }

    private static void Complete(Tower tower, string? rewardId)
    {
        var completed = tower.Actions.Get<BattleCompletedAction>();
        // The result holds only a reward id. Which battle it belongs to follows from the last
        // request.
        completed.Initialize(new BattleResult { RewardId = rewardId });
        tower.Actions.Dispatch(completed);
    }
}
