using Headless;
using Plovent.Framework;
using Services;
using Tests.Headless;
using Tests.Online;

namespace Tests.Screens.Events;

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
        _player.Have(0, Towers.Lumen);
        Assert.InRange(SecondsUntil(Room) ?? 0, 180, double.MaxValue);
        var (price, perSecond) = (NextRoom().costToBuy, NextRoom().costToBuy / EstimateWith(0)!.Value);
        Assert.InRange(EstimateWith(price - 300 * perSecond) ?? 0, 280, 310);
        Assert.Null(EstimateWith(price - 120 * perSecond));

        // Behind another window the tower runs on, and the notice stays.
        EstimateWith(price - 200 * perSecond);
        _player.Host.SetFocus(false);
        _player.Play(205);
        Assert.Equal(Room, _player.Host.Part<Attention>().Reason);
        Assert.True(_player.Host.Run(NextRoom().CanBuy));
        _player.Host.SetFocus(true);
        Assert.Null(_player.Host.Part<Attention>().Reason);
    }

    [Fact]
    public void The_free_crate_is_announced_once_after_four_hours_but_not_to_who_is_looking()
    {
        var crate = _player.Host.Run(() => _player.Container!.Resolve<ITimerTrunk>("mg_trunk_showcase"));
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
        _player.Play(12);
        return SecondsUntil(Room) + 12;
    }

    private double? SecondsUntil(string title) => (Notices.Scheduled.SingleOrDefault(notice => notice.Title == title)?.At - _player.Host.Clock.UtcNow)?.TotalSeconds;
}
