using Headless;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Progression;
using Vessick.Assets;
using Vessick.Presentation;

namespace Tests.Screens.Main;

public sealed class GoalTextTests
{
    [Theory]
    [InlineData("CollectCurrencyTypeGoalData", 5, 7, "5/5", 1)]
    [InlineData("CollectCurrencyTypeGoalData", 9.2, 2.7, "2/10", 2.7 / 9.2)]
    [InlineData("CollectCurrencyTypeGoalData", 1500, 14, "14/1.5K", 14.0 / 1500)]
    [InlineData("CollectCurrencyTypeGoalData", 820.01e6, 714.52e6, "714M/820.01M", 714.52 / 820.01)]
    [InlineData("CollectCurrencyTypeGoalData", 820.014e6, 820.02e6, "820.02M/820.02M", 1)]
    [InlineData("GetUpgradesForCurrencyTypeGoalData", 2, 0, "1/3", 1.0 / 3)]
    [InlineData("GetUpgradesForCurrencyTypeGoalData", 4, 2, "3/5", 0.6)]
    public void Progress_reads_as_players_count(string kind, double amount, double done, string text, double share)
    {
        using var tower = new Tower().Enter();
        tower.Run(() =>
        {
            var data = Tower.Read<GoalData>($$"""{"$type": "{{kind}}", "id": "goal", "amount": {{amount}}, "currencyId": "{{(kind[0] == 'C' ? "lumen" : "card_mara")}}"}""");
            tower.Load(data);
            var goal = tower.Container.Resolve<IEntityLoaderService>().LoadEntity<IGoal, IGoalData>("goal");
            goal.Activate();
            goal.goalSavedData.SetProgression(done);

            var shown = ShownGoalProgress.Of(goal);
            Assert.Equal(text, shown.ToString());
            Assert.Equal(share, shown.Share, 0.0001);
        });
    }

    [Fact]
    public void A_goal_measured_by_the_rooms_names_its_number_with_the_first_one()
    {
        using var tower = new PlayedTower();
        tower.Player.MoveUpTo(3);
        tower.Player.Host.Run(() =>
        {
            var stage = tower.Content.currentStage;
            var goal = stage.activeGoals.OfType<IGoal>().Last();
            goal.goalSavedData.SetProgression(goal.targetProgression);
            stage.ClaimGoal(goal);
        });
        tower.Player.SkipGreetings();
        tower.Player.Press("GeneratorBuyButton_mg_stage003_gen02");
        tower.Player.Wait(1);

        tower.Player.Host.Run(() =>
        {
            Assert.Contains(tower.Content.currentStage.activeGoals, static goal => goal is IDynamicGoal { isActive: true });
            foreach (var card in tower.Player.Host.Scenes.FindAll<ActiveGoalView>(includeInactive: false))
            {
                var named = card.goalText!.Text;
                card.goalLocalize!.Refresh();
                Assert.Equal(card.goalText.Text, named);
            }
        });
    }

    [Fact]
    public void Every_goal_has_a_picture()
    {
        using var tower = new PlayedTower();
        tower.Player.Host.Run(() =>
        {
            var pictures = tower.Container.Resolve<IContentAssetDatabaseProvider>().CurrentContentAssetDatabase!;
            var goals = tower.Container.ResolveAll<IGoalData>();
            Assert.True(goals.Length > 100);
            Assert.All(goals, goal => Assert.True(pictures.TryGetGoalIcon(goal.GetThemeId(), out _), $"{goal.id}: {goal.GetThemeId()}"));
        });
    }
}
