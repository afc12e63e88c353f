/*
 * Feeds texts of the event schedule through the real settings service and its handler and checks
 * what reaches the scheduler. The text is put into the backend, fetched by a refresh and read by
 * the handler, which calls a recording scheduler. The scheduler's notes are compared as a whole,
 * so a second call would fail a case as much as a wrong one.
 */
using Plovent.Framework;
using Plovent.IoC;
using Vessick.DependencyInjection;
using Vessick.Networking;

namespace Tests.Online;

public class RemoteConfigTests : IDisposable
{
    private readonly OnlineHost _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// 30 February does not exist, and a start that ends in Z is refused although the same time
    /// without it is accepted. The duration loses its fraction before the unit is applied: 2.9 days
    /// become 2 * 1440 = 2880 minutes. An unknown unit leaves the plain number, so 2.9 fortnight
    /// gives 2.
    /// </summary>
    [Theory]
    [InlineData("""{"activityIsActive": false}""", "nothing")]
    [InlineData(null, "nothing")]
    [InlineData("""{"activityIsActive": true, "activityKey": "a", "startDate": "2026-02-30T10:00:00", "duration": 1}""", "error")]
    [InlineData("""{"activityIsActive": true, "activityKey": "a", "startDate": "2026-02-20T10:00:00Z", "duration": 1}""", "error")]
    [InlineData("""{"activityIsActive": true, "activityKey": "a", "startDate": "2026-02-20T10:00:00", "duration": 2.9, "durationType": "Days"}""", "a 2880")]
    [InlineData("""{"activityIsActive": true, "activityKey": "a", "startDate": "2026-02-20T10:00:00", "duration": 2.9, "durationType": "fortnight"}""", "a 2")]
    public void A_schedule_is_handed_on_or_refused(string? json, string expected)
    {
        // An empty text stands for a key that the server does not know.
        _game.Backend.ChangeSetting("EventSchedule", json ?? "");
        var scheduler = new Scheduler();
        var container = new Container();
        var settings = _game.Host.Run(() => new RemoteConfigService());
        container.Bind<IUserAuthenticationService>().ToInstance(_game.Host.Run(() => new UserAuthenticationService())).Conclude();
        container.Bind<IGameEventSchedulerService>().ToInstance(scheduler).Conclude();
        container.Bind<IRemoteConfigService>().ToInstance(settings).Conclude();
        // The bindings must be there before the service is injected, and the refresh must have
        // ended before the handler reads the setting.
        _game.Host.Run(() => settings.Inject(container));
        _game.Host.Run(() => settings.Initialize());
        _game.Await(settings.RefreshAllConfig);

        _game.Host.Run(() =>
        {
            var handler = new EventsRemoteConfigHandler();
            handler.Configure(container);
            handler.HandleRemoteConfig();
        });
        Assert.Equal([expected], scheduler.Heard);
    }

    private sealed class Scheduler : PassiveService, IGameEventSchedulerService
    {
        public readonly List<string> Heard = [];

        /// <summary>
        /// Throws, so that a handler which reached past the methods below would fail the test.
        /// </summary>
        public ILimitedTimeActivityScheduler LimitedTimeActivityScheduler => throw new NotSupportedException();

        public void CreateLimitedTimeActivityScheduler() { }

        public void TryScheduleActivity(LimitedTimeActivitySchedule schedule) => Heard.Add($"{schedule.ActivityId} {schedule.DurationInMinutes}");

        public void SetNoScheduledActivity() => Heard.Add("nothing");

        public void SetSchedulingError(string errorMessage) => Heard.Add("error");
    }
}
