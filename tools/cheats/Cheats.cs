/*
 * Helpers that give cheats a common way to grant and to log, with grants of currency marked by
 * Subsource.
 */
namespace Plovent.Tools;

/// <summary>What several cheats do.</summary>
internal static class Cheats
{
    /// <summary>Tells what a cheat gave from what was earned.</summary>
    public const string Subsource = "debug";

    public static void Grant(this ICurrencyService currencyService, string currencyId, double amount) =>
        currencyService.AddCurrencyAmount(currencyId, amount, "", Subsource, "", "");

    public static void GrantAndTell(this IActionService actionService, IReward reward)
    {
        // The order matters: the action needs its reward before it is dispatched, and
        // payoutResults is read only after the dispatch, when the grant has been applied.
        var action = actionService.Get<DebugGrantRewardStateAction>();
        action.Initialize(reward);
        actionService.Dispatch(action, reward);
        PloventLog.Log($"Debug: Granting Reward {reward.rewardData?.id}\n\nRewards:\n{Amounts.Lines(action.payoutResults)}\n");
    }

    public static void SwitchContentAndTell(this IStartup startup, string contentId)
    {
        startup.SwitchContent(contentId);
        PloventLog.Log("Debug: Switching to Content " + contentId);
    }
}
