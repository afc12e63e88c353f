using Headless;
using Plovent.Framework;
using Services;
using Tests.Headless;
using Tests.Online;

namespace Tests.Screens.Settings;

/// <summary>What a player who looks elsewhere is told, and when.</summary>
public sealed class NotificationTests : IDisposable
{
    private const string Room = "A new room is ready!";
    private const string Crate = "A crate is waiting!";

    private readonly Player _player = Towers.WithAutomatedRoom();

    private WindowNotifications Notices => _player.Host.Part<WindowNotifications>();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_room_is_announced_for_when_it_can_be_paid_unless_that_is_at_hand()
    {
        var (price, perSecond) = (NextRoom().costToBuy, NextRoom().costToBuy / EstimateWith(0)!.Value);
        Assert.InRange(EstimateWith(price - 300 * perSecond) ?? 0, 280, 310);
        Assert.Null(EstimateWith(price - 120 * perSecond));

        // A burst of purchases is one new estimate, five seconds after the first.
        var before = EstimateWith(60)!.Value;
        _player.Tap("GeneratorBuyButton_mg_stage001_gen01");
        _player.Play(4);
        Assert.InRange(SecondsUntil(Room)!.Value, before - 10, before);
        _player.Play(2);
        Assert.True((SecondsUntil(Room) ?? 0) < before * 0.7);

        // Behind another window the tower runs on, and the notice stays.
        var wait = EstimateWith(0)!.Value;
        _player.Host.SetFocus(false);
        _player.Skip(TimeSpan.FromSeconds(wait - 10));
        _player.Play(15);
        Assert.Equal(Room, _player.Host.Part<Attention>().Reason);
        Assert.True(_player.Host.Run(NextRoom().CanBuy));
        _player.Host.SetFocus(true);
        Assert.Null(_player.Host.Part<Attention>().Reason);
    }

    [Fact]
    public void The_free_crate_is_announced_once_after_four_hours_but_not_to_who_is_looking()
    {
        var crate = _player.Get<ITimerTrunk>("mg_trunk_showcase");
        _player.Host.Run(() => crate.timerTrunkSavedData.SetUnlocked(true));
        _player.Skip(TimeSpan.FromMinutes(2));
        _player.Host.Run(crate.Claim);
        _player.Minimize(TimeSpan.FromHours(3.99));
        Assert.DoesNotContain(Notices.Shown, static notice => notice.Title == Crate);
        _player.Minimize(TimeSpan.FromHours(0.02));
        Assert.Single(Notices.Shown, static notice => notice.Title == Crate);

        _player.Host.Run(crate.Claim);
        Assert.Equal(4 * 3600, SecondsUntil(Crate)!.Value, tolerance: 1);
        _player.Skip(TimeSpan.FromHours(4.1));
        Assert.Null(SecondsUntil(Crate));
        Assert.Single(Notices.Shown, static notice => notice.Title == Crate);
    }

    private IGeneratorEntity NextRoom() => _player.Host.Run(() => _player.Content().currentStage.generatorEntities[1]);

    private double? EstimateWith(double lumen)
    {
        _player.Have(lumen, Towers.Lumen);
        _player.Restart();
        _player.WaitForTower();
        return SecondsUntil(Room);
    }

    private double? SecondsUntil(string title) => (Notices.Scheduled.SingleOrDefault(notice => notice.Title == title)?.At - _player.Host.Clock.UtcNow)?.TotalSeconds;
}

public sealed class NotificationSchedulerTests
{
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void A_notice_comes_again_only_when_it_repeats(bool repeats, int shown)
    {
        using var host = new GameHost();
        host.SetFocus(false);
        host.Run(() => Vessick.Presentation.LocalNotificationSchedulerFactory.ProduceScheduler().ScheduleLocalNotification(1, 200, "Crate", "", repeats));
        for (var step = 0; step < 7; step++)
            host.Step(100);
        Assert.Equal(shown, host.Part<WindowNotifications>().Shown.Count);
    }
}
