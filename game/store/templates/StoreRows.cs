using Services;

namespace Vessick.DependencyInjection;

/// <summary>The rows of the developer's panel that disturb the platform's store.</summary>
internal static class StoreRows
{
    private const double LateSeconds = 40;

    public static void AddTo(DeveloperPanel panel)
    {
        var store = GameHost.Current.Part<StandInStore>();
        panel.AddRow(() => store.FailsToStart ? "Store does not start" : "Store starts", () =>
        {
            // The switch is set before the reset, so the restarted game meets the new value.
            store.FailsToStart = !store.FailsToStart;
            GameHost.Current.Scenes.Find<GameStartup>()?.ResetGame(false);
        });
        // Steps through the failure reasons. From null, null + 1 stays null and ?? gives
        // PurchasingUnavailable; later presses add one until Unknown, which leads back to null.
        panel.AddRow(() => $"Payments: {store.Failure?.ToString() ?? "go through"}", () =>
            store.Failure = store.Failure == PurchaseFailureReason.Unknown ? null : store.Failure + 1 ?? PurchaseFailureReason.PurchasingUnavailable);
        panel.AddRow(() => store.Delay > 0 ? $"Store is {LateSeconds} s late" : "Store answers at once", () => store.Delay = store.Delay > 0 ? 0 : LateSeconds);
    }
}
