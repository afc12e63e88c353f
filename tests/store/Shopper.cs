/*
 * Gives store tests a ready player and the steps they repeat on it: opening the store panel,
 * pressing buttons, reading the screen and handing out cards. New comes first, because it waits
 * for the tower and completes the store's moment. Changes to services or scenes run inside
 * Host.Run, while taps and waits are made outside it.
 */
using Headless;
using Services;
using Tests.Headless;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Store;

/// <summary>A player for whom the store is open.</summary>
internal static class Shopper
{
    public const string Cogs = "mg_currency_soft";

    public static Player New()
    {
        var player = new Player(start: Player.StartTaught);
        player.WaitForTower();
        player.Learn("ftue_store");
        return player;
    }

    public static void Learn(this Player player, string moment) => player.Host.Run(() =>
    {
        player.Get<IFTUEProgressService>().StartFTUEMoment(moment);
        player.Get<IFTUEProgressService>().CompleteFTUEMoment(moment);
    });

    public static StandInStore Store(this Player player) => player.Host.Part<StandInStore>();

    public static void OpenStore(this Player player, StoreItem? at = null)
    {
        // The footer button is pressed just when the panel is not showing, so a second call with
        // another item merely snaps to that item.
        if (!player.Shows<StandardStorePanel>())
            player.Press("Footer_Store#2");
        if (at is { } item)
            player.Host.Run(() => player.Host.Scenes.Find<StandardStorePanel>()!.SnapToTarget(item));
        player.Wait(0.3, 0.1);
    }

    /// <summary>Waits for a button, presses it, and lets what it opens come to rest.</summary>
    public static void Press(this Player player, params string[] buttons)
    {
        foreach (var button in buttons)
        {
            // A button counts as ready when it is found and its Hindrance is null; being on screen
            // is not enough.
            player.WaitUntil(() => player.Look().Find(button) is { Hindrance: null }, 5, button);
            player.Tap(button);
            player.Wait(0.4, 0.1);
        }
    }

    public static bool Reads(this Player player, string text) => player.Look().Things.Any(thing => thing.Text.Contains(text, StringComparison.Ordinal));

    /// <summary>Gives cards, and sends away whoever comes to say hello.</summary>
    public static void Own(this Player player, params string[] cards)
    {
        foreach (var card in cards)
            player.Have(1, "mg_upgradeable_" + card);
        // The cards are all given first, then CloseAll runs once per card, so two cards mean two
        // rounds of closing.
        foreach (var _ in cards)
            player.CloseAll();
    }
}
