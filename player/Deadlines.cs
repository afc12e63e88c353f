using Plovent.Framework;
using Plovent.Implementation;
using Vessick.BattleSystem.Pvp;
using Vessick.Offers;

namespace Headless;

/// <summary>When something ends by itself, and ways to sleep until then.</summary>
internal static class Deadlines
{
    private static readonly TimeSpan Breath = TimeSpan.FromSeconds(4);

    /// <summary>The event, the day's battle, or the offer that is over first.</summary>
    public static DateTime EndOf(this Player player, string what)
    {
        var end = player.Host.Run(() => what switch
        {
            "event" => player.Get<IGameEventSchedulerService>().LimitedTimeActivityScheduler.EndDate,
            "daily" => player.Get<IDailyBattleSchedulerService>().LimitedTimeActivityScheduler.EndDate,
            "offer" => player.Get<IOfferService>().GetPurchasableOffersForCurrentContent().Select(static offer => offer.OfferEndTime).DefaultIfEmpty().Min(),
            _ => throw new PlayerException($"\"{what}\" does not end. What does: event, daily, offer"),
        });
        return end > player.Host.Clock.UtcNow ? end : throw new PlayerException($"There is no {what} now.");
    }

    public static void SleepUntil(this Player player, DateTime time, TimeSpan before)
    {
        if (time - player.Host.Clock.UtcNow - before is { Ticks: > 0 } left)
            player.Skip(left);
    }

    /// <summary>The machine is awake at every moment at which a timer of the game ends.</summary>
    public static void SleepThroughDay(this Player player)
    {
        for (var (end, now) = (player.Host.Clock.UtcNow.AddDays(1), DateTime.MinValue); now < end; now = player.Host.Clock.UtcNow)
        {
            var next = player.Host.Run(() => player.Get<ITimerService>().timerListeners
                .Select(static listener => listener.timerSubscription).OfType<ITimerSubscription>().Where(static timer => !timer.loop)
                .Select(static timer => TimerUtil.ToDateTime(timer.endTimestamp)).Where(time => time > player.Host.Clock.UtcNow.AddMinutes(20)).Append(end).Min());
            player.SleepUntil(next, Breath);
            player.Wait(2 * Breath.TotalSeconds, Player.LongestFrame);
        }
    }
}
