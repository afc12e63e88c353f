/*
 * Drives the connection monitor with a backend that answers pings itself, with a status, a delay
 * and a network state that each test sets. The constructor installs that backend, sends one ping
 * to warm up and only then starts to record events. Time moves by hand: Check starts a check,
 * Until steps frames of no length until something has happened, and Pass lets one exact pause go
 * by.
 */
using System.Net;
using Headless;
using Services;
using Vessick.Networking;

namespace Tests.Online;

public class ConnectivityTests : IDisposable
{
    private readonly OnlineHost _game = new();
    private readonly PingedBackend _backend;
    private readonly ApplicationNetworkConnectivity _monitor;
    private readonly List<string> _events = [];

    public ConnectivityTests()
    {
        _backend = new PingedBackend(_game.Host);
        _monitor = _game.Host.Run(() =>
        {
            // Set before the monitor is fetched, so that it works with this backend from its first
            // ping.
            Backend.Current = _backend;
            return ApplicationNetworkConnectivityManager.ForcedInstance.NetworkConnectivity!;
        });
        // The first request of a program takes long.
        _game.Await(CloudCodeService.PingServerWebRequest);
        // Forgets the warm-up ping, so that the counts and times in the tests start from nothing.
        _backend.Pings.Clear();
        // The handlers are added after this frame, so whatever the monitor raised earlier is not
        // in _events.
        _game.Host.Step(0.02);
        _monitor.ConnectionStatusInitialised += connected => _events.Add($"first {connected}");
        _monitor.ConnectionStatusChanged += connected => _events.Add($"changed {connected}");
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_server_that_never_answers_is_asked_less_and_less()
    {
        _backend.Answer = HttpStatusCode.ServiceUnavailable;
        Check();
        var start = _game.Host.Clock.RealSeconds;
        // Each Pass waits until a pause of just this length exists, so a different series of
        // pauses fails here already.
        foreach (var pause in new[] { 2.5, 5, 10, 120 })
            Pass(pause);
        Until(() => _events.Count > 0);
        Assert.Equal(["first False"], _events);
        // Another pause of 120 shows that the last ping has failed too and that the pause no
        // longer grows.
        Until(() => _game.Host.HasDelay(120));
        // The first two pings come without a pause, then the pauses add up: 2.5, 7.5, 17.5 and
        // 137.5. Rounding removes the tiny extra that Pass adds.
        Assert.Equal([0, 0, 2.5, 7.5, 17.5, 137.5], _backend.Pings.Select(at => Math.Round(at - start, 3)));

        _backend.Answer = HttpStatusCode.OK;
        Pass(120);
        Until(() => _monitor.HasConnection);
        // Recovery raises only the change: the first status is reported once, whatever it was.
        Assert.Equal(["first False", "changed True"], _events);
    }

    [Fact]
    public void A_lost_network_is_seen_in_the_same_frame_and_a_regained_one_is_checked()
    {
        Check();
        Until(() => _monitor.HasConnection);
        Assert.Equal(["first True", "changed True"], _events);

        _backend.HasNetwork = false;
        _game.Host.Step(0.02);
        Assert.Equal("changed False", _events[^1]);
        Assert.False(_game.Host.Run(() => _monitor.CheckConnection(_monitor)));
        // Longer than the longest pause of 120 seconds, so a retry that was still waiting would
        // have pinged by now.
        _game.Host.Step(130);
        Assert.Single(_backend.Pings);

        _backend.HasNetwork = true;
        // Gives the monitor a frame to notice the network before a check is asked for.
        _game.Host.Step(0);
        Check();
        Until(() => _monitor.HasConnection);
        Assert.Equal("changed True", _events[^1]);
    }

    [Fact]
    public void A_network_that_is_back_before_the_last_ping_has_failed_is_checked_at_once()
    {
        (_backend.Answer, _backend.Seconds) = (HttpStatusCode.ServiceUnavailable, 1);
        Check();
        Until(() => _backend.Pings.Count == 1);
        _backend.HasNetwork = false;
        _game.Host.Step(0);
        _backend.HasNetwork = true;
        _game.Host.Step(0);
        // Nothing new is started here: the network is back, but the ping from before the loss is
        // still out.
        Assert.False(_game.Host.Run(() => _monitor.CheckConnection(_monitor)));

        (_backend.Answer, _backend.Seconds) = (HttpStatusCode.OK, 0);
        // Ends the old ping's second. Its answer was fixed as ServiceUnavailable when it was
        // asked, so only a new ping can bring the connection.
        Pass(1);
        Until(() => _monitor.HasConnection);
    }

    /// <summary>A check that was called off may still bring the answer of a server that could be reached when it was asked.</summary>
    [Fact]
    public void An_answer_that_comes_after_the_network_has_gone_is_no_connection()
    {
        _backend.Seconds = 1;
        Check();
        Until(() => _backend.Pings.Count == 1);
        _backend.HasNetwork = false;
        // In this frame the monitor sees the loss; the next one brings the OK, which must not
        // count any more.
        _game.Host.Step(0);
        _game.Host.Step(1);
        Until(() => _events.Count > 0);
        Assert.Equal(["first False"], _events);
    }

    /// <summary>
    /// Demands that a check really begins. Tests that expect a refusal call CheckConnection
    /// themselves.
    /// </summary>
    private void Check() => Assert.True(_game.Host.Run(() => _monitor.CheckConnection(_monitor)));

    /// <summary>Other threads ask the server, and still every answer comes in its frame.</summary>
    private void Until(Func<bool> condition) => Assert.True(_game.Host.StepUntil(condition, frames: 3, () => _game.Host.Step(0)));

    /// <summary>Lets a pause of just that length go by, once it has begun.</summary>
    private void Pass(double pause)
    {
        // The pause must be registered before the clock moves, or the step would go by before it
        // has begun.
        Until(() => _game.Host.HasDelay(pause));
        // The tiny extra keeps rounding in the clock from leaving the pause just short of its end.
        _game.Host.Step(pause + 1e-9);
    }

    /// <summary>A server that notes when it is pinged.</summary>
    private sealed class PingedBackend(GameHost host) : HttpMessageHandler, IBackend
    {
        /// <summary>
        /// Everything except the pings goes on to the host's own backend, so the session and its
        /// token are the real ones of this game.
        /// </summary>
        private readonly LocalBackend _local = host.Part<LocalBackend>();

        public readonly List<double> Pings = [];

        public HttpStatusCode Answer { get; set; } = HttpStatusCode.OK;

        public double Seconds { get; set; }

        public bool HasNetwork { get; set; } = true;

        public IAccounts Accounts => _local.Accounts;
        public ISaveItems Saves => _local.Saves;
        public ILeaderboards Leaderboards => _local.Leaderboards;
        public IRemoteSettings Settings => _local.Settings;
        public IServerFunctions Functions => _local.Functions;
        public IAnalyticsCollector Analytics => _local.Analytics;

        public Task Open(string environment) => Task.CompletedTask;

        /// <summary>
        /// The backend is its own handler, so all pings meet the same settings and the same list.
        /// </summary>
        public HttpMessageHandler OpenLine() => this;

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            Assert.Equal(Accounts.Session!.AccessToken, request.Headers.Authorization!.Parameter);
            Assert.EndsWith("/modules/ServerUtilityModule/GetServerTimeAsTicks", request.RequestUri!.AbsolutePath);
            // The status is taken before the delay: changing Answer later does not affect a ping
            // that is under way.
            var answer = new HttpResponseMessage(Answer);
            // Notes when the ping was asked, not when it was answered.
            Pings.Add(host.Clock.RealSeconds);
            await host.Delay(Seconds, cancel);
            return answer;
        }

        /// <summary>Each ping closes the line that it was given.</summary>
        protected override void Dispose(bool disposing) { }
    }
}
