using Services;
using Vessick.Offers;

namespace Headless;

/// <summary>What can be typed to disturb the platform's store.</summary>
internal sealed class StoreCommands : ICommandSet
{
    public string Help =>
        """
        store fine                payments go through, and are answered at once
        store late TIME           by how much the answer to a payment is late
        store fail REASON         refuses every payment: store fail PaymentDeclined
        store closed              the store fails to start; give it before the tower has loaded
        store orders              what was paid and not yet confirmed
        trader                    Madam Ledger comes by
        store pay PRODUCT         an earlier payment arrives: store pay vk_prisms_80
        store offers              two of the offers that could come by themselves do
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        if (command == "trader")
        {
            player.WaitForLoad();
            player.MeetTrader();
            return true;
        }
        if (command != "store")
            return false;
        var store = player.Host.Part<StandInStore>();
        switch (rest.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            case ["fine"]: (store.FailsToStart, store.Failure, store.Delay) = (false, null, 0); break;
            case ["late", var time]: store.Delay = Commands.SecondsIn(time); break;
            case ["fail", var name] when Enum.TryParse<PurchaseFailureReason>(name, ignoreCase: true, out var reason): store.Failure = reason; break;
            case ["closed"]: store.FailsToStart = true; break;
            case ["pay", var product]: player.Host.Run(() => store.Pay(product)); break;
            case ["offers"]: player.Host.Run(() => SendOffers(player)); break;
            case ["orders"]: output.WriteLine(string.Join('\n', player.Host.Run(() => store.OpenOrders))); break;
            default: throw new PlayerException($"The store does not know \"{rest}\". Its reasons are: {string.Join(", ", Enum.GetNames<PurchaseFailureReason>())}");
        }
        return true;
    }

    private static void SendOffers(Player player)
    {
        foreach (var offer in player.Get<IOfferService>().GetAllOffers().Where(static offer => !offer.IsTriggered() && !offer.IsTimedOffer()).Take(2).ToList())
            offer.SetTriggered();
    }
}
