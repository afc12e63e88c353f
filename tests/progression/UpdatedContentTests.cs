/*
 * Plays a Tower, saves it, and starts it again over the same files with changed records, to check
 * that old progress still fits the new content. The usual path is Enter, some play in Run, Wait so
 * that the records are saved, then RelaunchWith and Enter again. The changes are text replacements
 * in TowerData.Json, applied in the order given. The towers of a test share one folder and are
 * disposed only at its end, so the later ones find the files of the earlier ones.
 */
using Vessick.Presentation;

namespace Tests.Progression;

/// <summary>A tower saved in the middle of an episode is played on after an update that has changed what the episode asks for.</summary>
public class UpdatedContentTests
{
    /// <summary>
    /// This and the other texts to be replaced must match TowerData.Json character for character,
    /// or the tower's constructor fails on its Assert.Contains.
    /// </summary>
    private const string Targets = """{"$type": "GeneratorUnitTargetSequenceData", "id": "targets", "generatorUnitTargetIds": ["target_2", "target_4"]}""";
    private const string LastGoal = """{"$type": "BuyGeneratorTypeGoalData", "id": "g1_buy", "amount": 1, "rewardId": "reward_cogs", "generatorId": "soup"}""";
    /// <summary>
    /// Closes the goals of the inline data, which break off after their own properties. Keeping the
    /// id g1_buy means that the stage's goal sequence needs no change.
    /// </summary>
    private const string LastGoalEnd = """, "id": "g1_buy", "rewardId": "reward_cogs"}""";
    private const string Stages = "\"s1\", \"s2\", \"mg_stageXX\"";

    /// <summary>
    /// Reached is the number of new targets at or below the units owned, and paid is how many of
    /// them exceed the number hit before. With "more below", 5 units had hit 2 targets and now
    /// reach 4, so 2 are paid. With "higher", 2 hits shrink to 1 and nothing is taken back.
    /// </summary>
    [Theory]
    [InlineData("fewer", new[] { 2, 4, 6 }, 6, new[] { 2, 4 }, 2, 0)]
    [InlineData("none", new[] { 2, 4 }, 4, new int[0], 0, 0)]
    [InlineData("more below", new[] { 2, 5 }, 5, new[] { 2, 3, 4, 5 }, 4, 2)]
    [InlineData("more above", new[] { 2, 4 }, 4, new[] { 2, 4, 9 }, 2, 0)]
    [InlineData("lower", new[] { 2, 9 }, 5, new[] { 2, 5 }, 2, 1)]
    [InlineData("higher", new[] { 2, 4 }, 5, new[] { 2, 7 }, 1, 0)]
    public void A_room_has_the_unit_targets_that_its_units_reach_and_is_paid_those_it_missed(string change, int[] before, int units, int[] after, int reached, int paid)
    {
        using var killed = new Tower(WithTargets(before)).Enter();
        killed.Run(() =>
        {
            killed.Room("s1_soup").Buy();
            // Buying already gives the first unit, so one less is added.
            killed.Room("s1_soup").IncrementGeneratorUnit(units - 1);
        });
        // Saves the play so far; without it the relaunched tower would not find the room as it was
        // left.
        killed.Wait(1);
        var cogs = killed.Run(() => killed.Amount("cogs"));

        using var updated = killed.RelaunchWith(WithTargets(after)).Enter();
        updated.Run(() =>
        {
            var room = updated.Room("s1_soup");
            // The change is the same on both sides and cannot fail the comparison, but it makes a
            // failure name its case.
            Assert.Equal((change, reached, cogs + 5 * paid), (change, room.generatorEntitySavedData.generatorUnitTargetHit, updated.Amount("cogs")));
            // Must also hold where no further target exists, as in "none" with its empty sequence.
            Assert.Equal(GeneratorBuyButtonState.UnitsAffordable, GeneratorHelpers.GetBuyButtonState(room));
            // Takes every case past its highest target, so all targets not yet reached are hit
            // now. In "higher", 5 + 9 = 14 units pass 7 and bring one more payment of 5 cogs.
            room.IncrementGeneratorUnit(9);
            Assert.Equal(after.Length, room.generatorEntitySavedData.generatorUnitTargetHit);
            Assert.Equal(cogs + 5 * (paid + after.Length - reached), updated.Amount("cogs"));
        });
        updated.Wait(1);

        // A second start with the same targets must not pay the missed ones again.
        using var later = updated.RelaunchWith(WithTargets(after)).Enter();
        later.Run(() => Assert.Equal(cogs + 5 * (paid + after.Length - reached), later.Amount("cogs")));
        Assert.Empty(updated.Reports.Exceptions);
    }

    /// <summary>Two lamp rooms have two units each when the game is saved.</summary>
    [Theory]
    [InlineData("""{"$type": "GetGeneratorUnitsForGeneratorsGoalData", "amount": 2, "generatorAmount": 3""", "\"generatorAmount\": 3", "\"generatorAmount\": 2", true)]
    [InlineData("""{"$type": "BuyGeneratorTypeGoalData", "generatorId": "lamps", "amount": 3""", "\"amount\": 3", "\"amount\": 2", true)]
    [InlineData("""{"$type": "BuyGeneratorTypeGoalData", "generatorId": "lamps", "amount": 2""", "\"amount\": 2", "\"amount\": 3", true)]
    [InlineData("""{"$type": "BuyGeneratorTypeGoalData", "generatorId": "lamps", "amount": 3""", "BuyGeneratorTypeGoalData", "AutomateGeneratorTypeGoalData", false)]
    [InlineData("""{"$type": "GetGeneratorUnitsForAllGeneratorsGoalData", "amount": 2""", "\"s1_lamps3\", \"s1_soup\"", "\"s1_soup\"", false)]
    [InlineData("""{"$type": "HitGeneratorUnitTargetsGoalData", "amount": 8""", "[\"target_2\", \"target_4\"]", "[\"target_2\"]", false)]
    public void A_goal_in_play_can_always_be_reached_and_stays_so(string goal, string old, string changed, bool canClaimAtOnce)
    {
        // The relaunch applies this change first as well, because the old text of the second
        // change may occur only in the goal that this one inserts.
        var before = (LastGoal, goal + LastGoalEnd);
        using var killed = new Tower(before).Enter();
        killed.Run(() => Array.ForEach(["s1_lamps1", "s1_lamps2"], room => Furnish(killed, room, 2)));
        killed.Wait(1);

        using var updated = killed.RelaunchWith(before, (old, changed)).Enter();
        updated.Run(() =>
        {
            // The replaced goal belongs to the second goal sequence of s1, hence index 1.
            var current = updated.Stage.activeGoals[1]!;
            // Two bought lamp rooms with two units each satisfy the lowered amounts. The goal
            // raised from 2 to 3 was complete before the update and has to remain claimable.
            Assert.Equal(canClaimAtOnce, current.canClaim);
            foreach (var room in updated.Stage.generatorEntities)
            {
                Furnish(updated, room.instanceId, 9);
                room.Automate();
            }
            // The hardest case asks for 8 target hits, while four rooms with one remaining target
            // each can give only 4. The goal must be claimable all the same.
            Assert.True(current.canClaim, $"{current.currentProgression} of {current.goalSavedData.targetProgression}");
        });
    }

    [Theory]
    [InlineData("\"g1_spend\", \"g1_cogs\"", "\"g1_spend\"")]
    [InlineData("{\"goalIds\": [\"g1_spend\", \"g1_cogs\"]}, ", "")]
    public void An_episode_that_lost_goals_can_be_left(string old, string changed)
    {
        using var killed = new Tower().Enter();
        // Two goals are claimed before the update, which then lowers the required number to one
        // and removes a goal or a whole sequence.
        killed.Run(() => killed.ClaimGoals(2));
        killed.Wait(1);

        using var updated = killed.RelaunchWith((old, changed), ("\"numberOfGoalsRequired\": 2", "\"numberOfGoalsRequired\": 1")).Enter();
        updated.Run(() =>
        {
            updated.ClaimGoals();
            Assert.True(updated.Stage.CanAscend());
            updated.Ascend(score: 0);
            updated.Content.AdvanceStage(onlyAdvanceId: false);
            Assert.Equal("s2", updated.Content.currentStageId);
        });
        Assert.Empty(updated.Reports.Exceptions);
    }

    /// <summary>
    /// With one episode completed the player is in s2 when it disappears, and goes on in the next
    /// one that is not completed. In the last case only the completed s1 is left, and the player
    /// lands there.
    /// </summary>
    [Theory]
    [InlineData(0, "\"s2\", \"mg_stageXX\"", "s2")]
    [InlineData(1, "\"s1\", \"s3\", \"mg_stageXX\"", "s3")]
    [InlineData(1, "\"s1\", \"mg_stageXX\"", "mg_stageXX")]
    [InlineData(1, "\"s1\"", "s1")]
    public void Who_was_in_an_episode_that_is_gone_goes_on_in_the_first_that_is_not_completed(int completed, string stages, string expected)
    {
        using var killed = new Tower().Enter();
        killed.Run(() =>
        {
            for (var stage = 0; stage < completed; stage++)
            {
                killed.Ascend(score: 0);
                killed.Content.AdvanceStage(onlyAdvanceId: false);
            }
        });
        killed.Wait(1);

        using var updated = killed.RelaunchWith((Stages, stages)).Enter();
        updated.Run(() => Assert.Equal(expected, updated.Content.currentStageId));
        Assert.Empty(updated.Reports.Exceptions);
        // Saves the newly chosen episode, so that the next start can show that the choice lasts.
        updated.Wait(1);

        using var later = updated.RelaunchWith((Stages, stages)).Enter();
        later.Run(() => Assert.Equal(expected, later.Content.currentStageId));
    }

    /// <summary>
    /// Builds the change that gives the target sequence other amounts. For 2 and 4 it puts records
    /// t2 and t4 before the sequence and lists them in it; for no amounts it leaves just the
    /// sequence with an empty list. Each new record ends in a comma because the sequence follows it
    /// in the array. Ids come from the amounts, so a target kept by an update keeps its id.
    /// </summary>
    private static (string Old, string New) WithTargets(int[] amounts)
    {
        var records = amounts.Select(static amount => $$"""{"$type": "GeneratorUnitTargetData", "id": "t{{amount}}", "generatorUnitAmount": {{amount}}, "rewardId": "reward_cogs"}, """);
        return (Targets, string.Concat(records) + Targets.Replace("\"target_2\", \"target_4\"", string.Join(", ", amounts.Select(static amount => $"\"t{amount}\""))));
    }

    /// <summary>
    /// The missing units are worked out after Buy, so the room ends with the given total whether or
    /// not it was owned before. The total should not be below what the room already has.
    /// </summary>
    private static void Furnish(Tower tower, string room, int units)
    {
        tower.Room(room).Buy();
        tower.Room(room).IncrementGeneratorUnit(units - tower.Room(room).generatorEntitySavedData.generatorUnit);
    }
}
