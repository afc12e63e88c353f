using Marrowby.Systems;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Vessick.Common;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Headless;

/// <summary>A player in the fifth episode who owns every card, and whose rooms all run by themselves.</summary>
public static class BusyTower
{
    private const int Episode = 5;

    /// <summary>Plays up to there and leaves the player's files in a folder.</summary>
    public static void Prepare(string folder)
    {
        Directory.CreateDirectory(folder);
        // A folder that was played in goes by the real clock, as a window does.
        File.WriteAllText(Path.Combine(folder, "log.txt"), "");
        using var player = new Player(folder, Player.StartTaught);
        Reach(player);
    }

    /// <summary>Has all rooms of the running game's tower, or all but the last, work by themselves, and leaves no money over.</summary>
    public static void RunAllRooms(bool butTheLast = false)
    {
        var money = Container.ResolveAll<ICurrency>().First(static currency => currency.IsGameCurrency());
        money.Set(1e60, "", "", "", "");
        var actions = Container.Resolve<IActionService>();
        foreach (var room in Container.CurrentContent()!.currentStage.generatorEntities.SkipLast(butTheLast ? 1 : 0))
        {
            room.Buy();
            room.IncrementGeneratorUnit(100);
            var automate = actions.Get<AutomateGeneratorStateAction>();
            automate.Initialize(room);
            actions.Dispatch(automate, room);
        }
        money.Set(0, "", "", "", "");
    }

    /// <summary>Takes a player there who stands in the first episode.</summary>
    internal static void Reach(Player player)
    {
        WaitForRooms(player);
        player.Host.Run(() =>
        {
            for (var episode = 1; episode < Episode; episode++)
                Container.Resolve<IContent>("mg_content").AdvanceStage(onlyAdvanceId: false);
        });
        player.Restart();
        WaitForRooms(player);
        player.Host.Run(() =>
        {
            TakeAllCards();
            RunAllRooms();
        });
    }

    /// <summary>All of them at once need no introduction.</summary>
    internal static void TakeAllCards()
    {
        foreach (var card in Container.ResolveAll<IUpgradeableCurrency>())
        {
            CharacterIntroController.Instance.ShownCharacters.Enqueue(card);
            card.Add(1, "", "", "", "");
        }
    }

    private static IContainer Container => GameHost.Current.Scenes.Find<GameStartup>()!.context!.container;

    private static void WaitForRooms(Player player) =>
        player.WaitUntil(() => player.Look().Things.Any(thing => thing.Id.StartsWith("GeneratorBuyButton", StringComparison.Ordinal)), 60, "the rooms");
}
