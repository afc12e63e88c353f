using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Progression;

/// <summary>The episodes that players get, from the first to the waiting room behind the last.</summary>
public class EpisodeTests
{
    [Fact]
    public void Every_episode_can_be_played_through()
    {
        using var tower = Tower.OfContent().Enter();
        tower.Run(() =>
        {
            foreach (var episode in tower.Content.contentData.stageIds)
            {
                Assert.Equal(episode, tower.Content.currentStageId);
                Furnish(tower);
                var sequences = tower.Stage.stageData.goalDataSequences;
                Assert.Equal(3, sequences.Length);

                tower.ClaimGoals();

                Assert.Equal(sequences.Sum(sequence => sequence.goalIds.Length), tower.Stage.stageSavedData.GetNumberOfCompletedGoals());
                Assert.Equal(episode != StandardContent.StageXXId, tower.Stage.CanAscend());
                if (!tower.Stage.CanAscend())
                    continue;
                tower.Ascend(score: 3);
                tower.Content.AdvanceStage(onlyAdvanceId: false);
            }
        });
        Assert.Empty(tower.Reports.Exceptions);
        Assert.Empty(tower.Reports.Errors);
        Assert.DoesNotContain(tower.Reports.Warnings, warning => warning.StartsWith("Goal", StringComparison.Ordinal));
    }

    [Fact]
    public void Whoever_plays_on_leaves_the_first_episodes_without_waiting_for_a_free_crate_or_a_good_trade()
    {
        using var tower = Tower.OfContent().Enter();
        foreach (var episode in tower.Content.contentData.stageIds.Take(3).Select(tower.Container.Resolve<IStageData>))
        {
            var reachable = episode.goalDataSequences.Sum(sequence =>
                sequence.goalIds.TakeWhile(goal => tower.Container.Resolve<IGoalData>(goal) is not (CollectRewardTypeGoalData or MakeAnyTradeGoalData)).Count());
            Assert.True(reachable >= episode.numberOfGoalsRequired, episode.id);
        }
    }

    /// <summary>Buys and automates every room, so that goals about them and their earnings find what they ask for.</summary>
    private static void Furnish(Tower tower)
    {
        tower.Grant("mg_currency_game", 1e100);
        foreach (var room in tower.Stage.generatorEntities)
        {
            room.Buy();
            foreach (var requirement in room.generatorBalanceData.upgradeableCurrencyAutomationRequirements)
            {
                var hand = tower.Container.Resolve<IUpgradeableCurrency>(requirement.upgradeableCurrencyId);
                hand.SetObtained(true);
                while (hand.level < requirement.upgradeableCurrencyLevel)
                    hand.upgradeableSavedData.Upgrade();
            }
            room.Automate();
            Assert.True(room.IsAutomated(), room.instanceId);
        }
    }
}
