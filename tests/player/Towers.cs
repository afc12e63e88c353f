/*
 * Brings a Player to a wanted state of the tower and reads values from it. The methods work inside
 * the game through Host.Run and resolve content and currencies from the player's Container.
 * WaitForTower links them: it follows a start, a restart or a change of stage, because Content and
 * Owns need a Container that can already resolve.
 */
using Headless;
using Marrowby.UI;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Tests.Headless;

/// <summary>Short ways to a tower that has something to lose, and to what it holds.</summary>
internal static class Towers
{
    public const string Lumen = "mg_currency_game";
    public const string Prisms = "shrd_currency_hard";

    public static Player WithAutomatedRoom()
    {
        var player = new Player(start: Player.StartTaught);
        player.WaitForTower();
        player.Have(1000, Lumen);
        player.Host.Run(() =>
        {
            var room = player.Content().currentStage.generatorEntities[0];
            room.Buy();
            room.generatorEntitySavedData.Automate();
        });
        // Automate was called on the saved data and not on the room, so the restart lets the room
        // begin from what was saved.
        player.Restart();
        player.WaitForTower();
        return player;
    }

    public static IContent Content(this Player player) => player.Container!.Resolve<IContent>("mg_content");

    /// <summary>
    /// The index counts from zero: index 0 is episode 1.
    /// </summary>
    public static int Episode(this Player player) => player.Host.Run(() => player.Content().currentStageIndex + 1);

    public static double Owns(this Player player, string currencyId) => player.Host.Run(() => player.Container!.Resolve<ICurrency>(currencyId).Get());

    public static bool Shows<TPanel>(this Player player) where TPanel : class, IPanel =>
        player.Host.Run(() => player.Host.Scenes.FindAll<TPanel>().Exists(static panel => panel.IsBeingPresented()));

    public static void WaitForTower(this Player player)
    {
        // As long as Container is null, the comparison with true gives false and the waiting goes
        // on.
        player.WaitUntil(() => player.Container?.CanResolve<IContent>("mg_content") == true && !player.Shows<LoadingPanel>(), what: "the tower");
        player.Wait(1);
    }

    /// <summary>Moves up without goals and battles, and closes whatever greets the player.</summary>
    public static void MoveUpTo(this Player player, int episode)
    {
        while (player.Episode() < episode)
        {
            player.Host.Run(() => player.Host.Scenes.Find<GameStartup>()!.SwitchStage());
            // The tower being left may still satisfy WaitForTower, so two steps let the switch
            // begin first.
            player.Step(2);
            player.WaitForTower();
            player.CloseAll();
            player.SkipGreetings();
        }
    }

    public static void CloseAll(this Player player)
    {
        // Five rounds over 2.5 seconds also catch panels that open only after others were closed.
        for (var i = 0; i < 5; i++)
        {
            player.Wait(0.5, Player.LongestFrame);
            player.Host.Run(() => PanelManager.Instance.CloseAllPanels());
        }
    }

    /// <summary>Frames here follow one another without a pause; real ones leave the disk time for the autosave.</summary>
    public static void Kill(this Player player)
    {
        for (var turn = 0; turn < 2; turn++)
        {
            player.Host.Run(() => player.Container!.Resolve<Vessick.DataManagement.ISaveFileManager>().FileExists("User", ".bin"));
            player.Wait(0.6);
        }
        player.Restart(killed: true);
        player.WaitForTower();
    }
}
