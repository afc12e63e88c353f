using Marrowby.UI;
using Marrowby.UIFlow;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Common;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Headless;

/// <summary>The quick way to a later episode: no goals and no battles, but every load on the way, and the download before the sixth.</summary>
public static class Episodes
{
    private const int FirstDownloaded = 6;

    private const int MostGoals = 200;

    /// <summary>Seconds of the game; the download may have been slowed down.</summary>
    private const double Patience = 1000;

    /// <summary>What greets the player in the last episode is left on the screen.</summary>
    public static void GoToEpisode(this Player player, int episode)
    {
        for (var reached = player.WaitForLoad().currentStageIndex + 1; reached < episode; reached++)
        {
            if (player.WaitForLoad().nextStageId is null)
                throw new PlayerException($"There is no episode {episode}.");
            player.SkipGreetings();
            var startup = player.Host.Run(() => player.Host.Scenes.Find<GameStartup>()!);
            player.Host.Run(reached + 1 >= FirstDownloaded ? startup.AdvanceStageWithDownload : startup.SwitchStage);
            player.WaitUntil(
                () =>
                {
                    player.Shown<DownloadWarningPanel>()?.Close();
                    return Loaded(player)?.currentStageIndex == reached;
                },
                Patience, $"episode {reached + 1}");
        }
    }

    /// <summary>The same, and past whatever greets the player there.</summary>
    public static void MoveUpTo(this Player player, int episode)
    {
        player.GoToEpisode(episode);
        player.SkipGreetings();
    }

    /// <summary>All goals that count now can be claimed.</summary>
    public static void ReachGoals(this Player player) => player.Host.Run(() =>
    {
        var actions = player.Get<IActionService>();
        // Later goals are measured by what the rooms earn: without any room they could not come.
        var stages = player.Game.ResolveAll<IStage>(static stage => stage.generatorEntities.Any(static room => room.IsBought()));
        foreach (var goal in stages.SelectMany(static stage => stage.activeGoals))
        {
            if (goal is not { canClaim: false })
                continue;
            var reach = actions.Get<SetGoalProgressStateAction>();
            reach.Initialize(goal, goal.targetProgression);
            actions.Dispatch(reach, goal);
        }
    });

    /// <summary>Claims goals until only the Tenant bars the way up. False on the last floor, where none does.</summary>
    public static bool ReachTenant(this Player player)
    {
        if (player.Host.Run(static () => ScreenTurns.Current.IsHeldBy(ScreenHolder.Battle)))
            throw new PlayerException("No goal can be claimed during a battle.");
        var tower = player.WaitForLoad();
        if (tower is IEventContent)
            throw new PlayerException("No Tenant lives in a live event.");
        var stage = tower.currentStage;
        for (var claimed = 0; !player.Host.Run(stage.CanAscend) && Array.Exists(stage.activeGoals, static goal => goal is not null); claimed++)
            player.ClaimGoals(claimed < MostGoals ? 1 : throw new PlayerException("The goals do not end."));
        var isDue = player.Host.Run(stage.CanAscend);
        player.SkipGreetings();
        return isDue;
    }

    /// <summary>As if the Tenant had been beaten: opens the crate for it, and the picture with which the episode ends.</summary>
    public static void EndEpisode(this Player player)
    {
        player.Host.Run(() =>
        {
            var tower = player.Content();
            tower.BeginAscension();
            tower.EndAscension(0);
        });
        player.Wait(0.5);
        player.Host.Run(() => player.Host.Scenes.Find<RewardPanel>()!.Hide());
        player.WaitUntil(() => player.Shown<FullscreenImagePanel>() is not null, what: "the end of the episode");
    }

    /// <summary>Plays on until a tower stands and no loading panel covers it.</summary>
    public static IContent WaitForLoad(this Player player, double seconds = Patience)
    {
        player.WaitUntil(() => Loaded(player) is not null, seconds, "the end of the load");
        return player.Host.Run(() => Loaded(player)!);
    }

    /// <summary>The same, and until the tower has come to rest.</summary>
    public static void WaitForTower(this Player player)
    {
        player.WaitForLoad();
        player.Wait(1);
    }

    /// <summary>The content that the player is in.</summary>
    public static IContent Content(this Player player) =>
        player.Host.Run(() => player.Game.CurrentContent() ?? throw new PlayerException("There is no tower yet."));

    public static int Episode(this Player player) => player.Content().currentStageIndex + 1;

    /// <summary>Reaches and claims a goal; what that brings goes on.</summary>
    public static void ClaimGoal(this Player player) => player.Host.Run(() =>
    {
        var stage = player.Content().currentStage;
        var goal = stage.activeGoals.OfType<IGoal>().First();
        goal.goalSavedData.SetProgression(Math.Max(goal.goalSavedData.targetProgression, 1));
        stage.ClaimGoal(goal);
    });

    /// <summary>The same with several, without their crates, which would have to be opened.</summary>
    public static void ClaimGoals(this Player player, int count) => player.Host.Run(() =>
    {
        for (; count > 0; count--)
        {
            player.ClaimGoal();
            while (player.Get<IUIFlowService>().ActiveFlow?.GetNonCompositeActiveFlowItem() is { } step)
                step.Complete();
        }
        PanelManager.Instance.HideAllPanels();
    });

    /// <summary>Ends every flow that runs or waits, and closes what they have opened.</summary>
    public static void SkipGreetings(this Player player)
    {
        var flows = player.Get<IUIFlowService>();
        for (var (round, quiet) = (0, 0); round < 100 && quiet < 2; round++)
        {
            player.Wait(Player.LongestFrame, Player.LongestFrame);
            player.Host.Run(() =>
            {
                quiet = flows.ActiveFlow is null && PanelManager.Instance.PanelDisplayed is null ? quiet + 1 : 0;
                PanelManager.Instance.HideAllPanels();
                flows.ActiveFlow?.GetNonCompositeActiveFlowItem()?.Complete();
                if (ScreenTurns.Current.HasFlow?.Invoke(Turn.Lesson) == true)
                    ScreenTurns.Current.EndRow();
            });
        }
    }

    private static IContent? Loaded(Player player) =>
        player.Shown<LoadingPanel>() is null ? player.Container?.ResolveAll<IContent>().FirstOrDefault() : null;
}
