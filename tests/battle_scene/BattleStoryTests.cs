using Headless;
using Plovent.Framework;
using Tests.Flows;
using Tests.Headless;
using Vessick.Presentation;

namespace Tests.BattleScene;

/// <summary>Where battles and cutscenes meet.</summary>
public sealed class BattleStoryTests
{
    [Fact]
    public void The_first_episodes_cutscenes_come_before_its_battles_and_between_the_landlords_fall_and_the_cracking_wall()
    {
        using var player = new Player(start: static host => Player.StartTaughtBut(host, "ftue_battle")) { SeesStory = true };
        player.WaitForTower();
        player.Recruit(3, "mara", "isolde");
        var newcomer = new Newcomer(player);
        var cracks = player.Host.Run(() => player.Host.Scenes.Find<GridCrackingEffect>()!.cracks.Object);
        List<string> seen = [];

        for (var turn = 0; !seen.Contains("Ep002_01_Landing"); turn++)
        {
            Assert.True(turn < 2000, $"After {string.Join(", ", seen)}:\n{player.Look()}");
            var now = string.Join(" under ", OnScreen());
            if (now.Length > 0 && now != seen.LastOrDefault())
                seen.Add(now);
            if (now.Length == 0 && !player.Shows<LoadingPanel>())
                player.Host.Run(ReachAGoal);
            if (newcomer.Choose() is { } wish)
                player.Tap(wish.At);
            player.Host.Step(Player.LongestFrame);
        }

        Assert.Equal(
            ["Ep001_03_FirstBattle", "preview", "battle", "Ep001_04_Landlord", "preview", "battle", "Ep001_05_MovingUp", "cracks", "Ep002_01_Landing"],
            seen.SkipWhile(static name => name != "Ep001_03_FirstBattle").Where(static name => name is not ("Ep001_02_Kitchen_LI" or "crate" or "Intro_Tobb")));
        // The first crate brings a newcomer, who has nothing to say before it is open.
        Assert.Equal(["battle", "crate", "Intro_Tobb"], seen.SkipWhile(static name => name != "battle").Take(3));
        Assert.Empty(player.Errors);

        IEnumerable<string> OnScreen()
        {
            if (player.Shows<BattlePreviewPanel>() && !player.Shows<BattleLoadingPanel>())
                yield return "preview";
            if (player.Host.Run(() => player.Host.Scenes.Find<FighterGrid>()) is not null)
                yield return "battle";
            else if (player.Shows<RewardPanel>())
                yield return "crate";
            if (cracks.IsAlive() && cracks.Active)
                yield return "cracks";
            if (player.Cutscene()?.CurrentStorySequenceScript is { } script)
                yield return script.Name;
        }

        void ReachAGoal()
        {
            if (player.Content().currentStage.activeGoals.OfType<IGoal>().FirstOrDefault() is { } goal)
                goal.goalSavedData.SetProgression(Math.Max(goal.targetProgression, 1));
        }
    }
}
