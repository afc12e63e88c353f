/*
 * Runs a ZubrakDispatcher in a headless GameHost and checks what becomes of logged events: sent,
 * kept for another try, dropped, or read back from the cache. Most tests call Start, which closes
 * any earlier host and opens a new one on the same temporary folder, so a second Start plays a
 * restart of the game. Log queues events, and Play moves the clock until a send is due; Serve does
 * so for a post over a real socket. Results are read from Waiting for the queue, Recorded for what
 * arrived, and _answers for the responses raised.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using System.Web;
using Headless;
using Plovent.Zubrak;
using Services;
using Vessick.Analytics;
using EventTable = System.Collections.Generic.Dictionary<string, object?>;

namespace Tests.Analytics;

/// <summary>The way of an event from the queue to the collector, with no game around it.</summary>
public sealed class DispatcherTests : IDisposable
{
    private const string Secret = "s3cret";

    private readonly string _folder = Directory.CreateTempSubdirectory("events").FullName;
    private readonly List<LogEntry> _log = [];
    private GameHost _host = null!;
    private ZubrakDispatcher _dispatcher = null!;
    /// <summary>
    /// Runs on over the whole test: Start hooks each new dispatcher to it without setting it back,
    /// so after a restart it still holds the earlier answers.
    /// </summary>
    private int _answers;

    /// <summary>
    /// The subfolder must match cachedEventsFolder in the config that Start builds.
    /// </summary>
    private string CachePath => Path.Combine(_folder, "analytics", ZubrakDispatcher.CACHED_EVENTS_FILE_NAME);

    private LocalCollector Collector => _host.Part<LocalCollector>();

    private List<RecordedEvent> Recorded => _host.Run(() => AnalyticsRecording.Current.Read());

    /// <summary>
    /// Counts events in flight too, as they stay in the queue until their post is answered.
    /// </summary>
    private int Waiting => _dispatcher.GetPendingEvents().Count;

    public void Dispose()
    {
        // Null in the test of the signature, which never calls Start. The host goes before the
        // folder, because it still uses files there while it closes.
        _host?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void A_signature_is_the_one_that_the_collector_expects()
    {
        var authenticator = new ZubrakAuthenticator();
        Assert.Equal("J0chG+vO8kULhIQNQ0jBNOAhMBZ=", authenticator.Sign(new() { ["name"] = "a b~c" }, Secret));
        // The keys are sorted by character code, so "B" comes before "a" although it was added
        // later. A percent sign is escaped like any other text: "%20" turns into "%2520" and is
        // not taken for a space.
        Assert.Equal("B=A-z_0.9&a=%C3%A9%2A%28%29%2520", authenticator.FormatData(new() { ["a"] = "é*()%20", ["B"] = "A-z_0.9" }));
    }

    [Fact]
    public void Batches_travel_as_signed_form_posts_over_a_socket()
    {
        // Port 0 lets the system pick a free one, and LocalEndpoint then tells which it was.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        Start($"http://{server.LocalEndpoint}");
        Log(25);
        var batches = new[] { Serve(server), Serve(server), Serve(server) };
        Assert.Equal([10, 10, 5], batches.Select(ids => ids.Count));
        Assert.Equal(batches.SelectMany(ids => ids), Recorded.Select(line => line.Data["uuid"]));

        Log(3);
        Collector.Status = 500;
        // A 500 keeps the three events, so the next post carries the same ids. The 401 then drops
        // them: nothing waits, and the recording stays at the 25 from before.
        var refused = Serve(server);
        Collector.Status = 401;
        Assert.Equal(refused, Serve(server));
        Assert.Equal((0, 25), (Waiting, Recorded.Count));
        Assert.DoesNotContain(_log, entry => entry.Level >= LogLevel.Warning || entry.Message.Contains(Secret, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("503")]
    [InlineData("rubbish")]
    [InlineData("late")]
    [InlineData("offline")]
    [InlineData("listener")]
    public void Events_wait_through_a_mishap_and_then_arrive_once(string mishap)
    {
        Start();
        var line = _host.Part<LocalBackend>().Line;
        (Collector.Status, Collector.TalksRubbish, Collector.Delay) = (mishap is "503" or "listener" ? 503 : 200, mishap == "rubbish", mishap == "late" ? 15 : 0);
        line.HasNetwork = mishap != "offline";
        // This handler runs after the counting one from Start, so _answers still goes up before
        // the exception. It stays attached for the second, good answer as well, which must empty
        // the queue all the same.
        if (mishap == "listener")
            _dispatcher.ResponseReceived += (_, _) => throw new InvalidOperationException();
        Log(2);
        // 55 seconds take in the send at 30 but not the one at 60, hence one answer.
        Play(55);
        Assert.Equal((1, 2, 0), (_answers, Waiting, Recorded.Count));

        Collector.Behave();
        line.HasNetwork = true;
        Play(70);
        Assert.Equal((0, 2), (Waiting, Recorded.Count));
        Assert.Equal(mishap == "listener", _log.Exists(entry => entry.Level >= LogLevel.Error));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_post_on_its_way_arrives_once_though_others_finish_their_work_on_quitting(bool othersFirst)
    {
        Start();
        // With othersFirst the object is off while the handler below subscribes and comes on again
        // after it, which puts the handler ahead of what the dispatcher hooks up on activation.
        // Otherwise both assignments leave the object active.
        _host.Run(() => _dispatcher.Object.Active = !othersFirst);
        // The condition is never met, so the limit of 0.02 alone ends this work.
        _host.Quitting += () => _host.FinishWork(static () => false, 0.02);
        _host.Run(() => _dispatcher.Object.Active = true);
        Log(2);
        _host.Run(_dispatcher.SendPendingEvents);
        Start();
        Play(32);
        Assert.Equal((0, 2), (Waiting, Recorded.Count));
    }

    [Fact]
    public void Only_the_status_drops_events_not_a_number_in_the_error()
    {
        // The address has no http scheme, so the post fails without a status. Its port contains
        // the digits 400, which must not be read as one if the error text repeats the address.
        Start("nowhere:54001");
        Log(1);
        Play(31);
        Assert.Equal((1, 1), (_answers, Waiting));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_wrong_signature_of_a_post_or_of_one_element_is_refused(bool ofElement)
    {
        Start();
        _dispatcher.SignedEventData += (_, signed) =>
        {
            // Elements carry a uuid and the post around them does not, so the comparison picks one
            // of the two kinds. The change comes after signing, which leaves a signature that no
            // longer fits.
            if (signed.TargetData.ContainsKey("uuid") == ofElement)
                signed.TargetData["version"] = "forged";
        };
        Log(2);
        Play(31);
        Assert.Equal((0, 0), (Waiting, Recorded.Count));
    }

    [Theory]
    [InlineData(1, "a \"b\" \\ é\t&=+%\r\nc")]
    [InlineData(2, "a \"b\" \\ é\t&=+%c")]
    public void Any_text_arrives_as_it_was_but_for_line_breaks_in_a_batch(int count, string arrived)
    {
        Start();
        // One event travels alone and keeps its line break, two form a batch and lose it. The
        // other fields show the rest of the treatment: a nested table becomes JSON text, 8193
        // characters are cut to 8192, and the userId given to the dispatcher wins over the event's
        // own.
        Log(count, new() { ["text"] = "a \"b\" \\ é\t&=+%\r\nc", ["inner"] = new EventTable { ["q"] = "\"" }, ["long"] = new string('x', 8193), ["userId"] = "other" });
        Play(31);
        var data = Recorded[count - 1].Data;
        Assert.Equal((arrived, """{"q":"\""}""", 8192, "player"), (data["text"], data["inner"], data["long"].Length, data["userId"]));
    }

    [Fact]
    public void Every_kind_of_event_comes_back_from_the_cache_as_it_was()
    {
        Start();
        var crate = new GachaOpenedEvent();
        crate.Initialize("goal", "crate", "wood", [new("a", 1), new("b", 500)], "main");
        // Reflection adds each concrete type directly below the two base classes, so a new event
        // there is tested without a change here. One derived more deeply has to be added by hand.
        IZubrakEvent[] events =
        [
            crate,
            new GenericZubrakEvent("mixed", new() { ["int"] = 1, ["double"] = 2.0, ["float"] = 0.1f, ["price"] = 4.99m, ["flag"] = true, ["none"] = null }),
            .. typeof(ZubrakEventBase).Assembly.GetTypes().Where(type => !type.IsAbstract && (type.BaseType == typeof(ZubrakEventBase) || type.BaseType == typeof(PurchaseEventBase))
                    && type != typeof(ZubrakBatchEvent))
                .Select(type => (IZubrakEvent)Activator.CreateInstance(type, nonPublic: true)!),
        ];
        _host.Run(() => _dispatcher.LogEvents(events));
        Start();

        _host.Run(() => Assert.Equal(events.Select(made => made.GetEventData()), _dispatcher.GetPendingEvents().Select(read => read.GetEventData())));
        // The clock given in Start stands at 1999 milliseconds, which is cut to 1 second and not
        // rounded to 2.
        Assert.Equal(("a,1|b,500", 1L), (crate.EventData!["reward"], crate.EventData["timestamp"]));
    }

    [Fact]
    public void What_is_damaged_in_the_cache_is_passed_over()
    {
        Start();
        Log(1);
        _host.Minimize();
        var whole = File.ReadAllText(CachePath);
        // Puts an unknown type, unreadable data and a null ahead of the good entry; whole[1..]
        // leaves out the bracket that the new text has already opened.
        File.WriteAllText(CachePath, """[{"Type": "Gone", "Data": "{}"}, {"Type": "ActionEvent", "Data": "{"}, null, """ + whole[1..]);
        Start();
        Assert.Equal(1, Waiting);

        // Without its last nine characters the array is never closed. Start closes the old host
        // before the new one reads, so the 0 below also needs that closing to leave this text
        // alone.
        File.WriteAllText(CachePath, whole[..^9]);
        Start();
        Assert.Equal((0, false), (Waiting, File.Exists(CachePath)));
    }

    [Fact]
    public void Too_many_events_push_out_the_oldest_that_are_not_in_flight()
    {
        Start();
        Log(3);
        _host.Run(_dispatcher.SendPendingEvents);
        var inFlight = _dispatcher.GetPendingEvents();
        Log(1);
        var oldest = _dispatcher.GetPendingEvents()[^1];
        // Brings the total to 3 + 1 + (Max - 3), one above the limit, so exactly one event has to
        // go. The three in flight are older but protected, which leaves the fourth.
        Log(ZubrakDispatcher.MaxPendingEvents - 3);

        Assert.Equal(ZubrakDispatcher.MaxPendingEvents, Waiting);
        Assert.Equal(inFlight, _dispatcher.GetPendingEvents().Take(3));
        Assert.DoesNotContain(oldest, _dispatcher.GetPendingEvents());
    }

    /// <summary>Closes what runs, and starts anew in the same folder.</summary>
    private void Start(string address = "https://events.test.example")
    {
        // Must come first, so that the old dispatcher has written its cache before the new one
        // reads it.
        _host?.Dispose();
        _host = new GameHost { DataFolder = _folder };
        _host.Logged += _log.Add;
        _host.Run(() =>
        {
            Player.AllowAnalytics();
            var config = Records.Read<ZubrakDispatcherConfig>(Encoding.UTF8.GetBytes(
                $$"""
                {"ingestionEndpoint": "{{address}}/event", "batchIngestionEndpoint": "{{address}}/batch", "appId": "test", "appSecret": "{{Secret}}",
                 "maxBatchSize": 10, "sendEventsIntervalSeconds": 30, "cachedEventsFolder": "analytics"}
                """), DataFormat.JSON)!;
            _dispatcher = _host.Scenes.Kept.Add("Dispatcher").Add<ZubrakDispatcher>();
            _dispatcher.Initialize(config, () => 1999, () => new() { ["userId"] = "player" }, null);
            _dispatcher.ResponseReceived += (_, _) => _answers++;
        });
    }

    private void Log(int count, EventTable? table = null) =>
        _host.Run(() => _dispatcher.LogEvents(Enumerable.Range(0, count).Select(_ => new GenericZubrakEvent("test", table))));

    private void Play(double seconds)
    {
        // A quarter is exact in binary, so no rounding adds a step: 31 seconds are 124 steps.
        for (; seconds > 0; seconds -= 0.25)
            _host.Step(0.25);
    }

    /// <summary>Takes the next post from a socket, has the collector answer it, and tells the ids in it. The game's clock stands still meanwhile.</summary>
    private List<string> Serve(TcpListener server)
    {
        // Taken before the post goes out, so that the wait at the end is for this answer.
        var answers = _answers;
        _host.Step(0);
        ((ManualClock)_host.Clock).Advance(30);
        // Runs up to its first unfinished await and goes on while StepUntil steps the host below.
        var served = _host.Run(async () =>
        {
            using var client = await server.AcceptTcpClientAsync();
            using var reader = new StreamReader(client.GetStream(), Encoding.ASCII);
            List<string> head = [];
            while (await reader.ReadLineAsync() is { Length: > 0 } line)
                head.Add(line);
            Assert.Equal("POST /batch HTTP/1.1", head[0]);
            Assert.Contains("Content-Type: application/x-www-form-urlencoded", head);
            // The body is percent-encoded ASCII, so its length in bytes is also its length in
            // characters.
            var body = new char[int.Parse(head.Single(line => line.StartsWith("Content-Length", StringComparison.Ordinal)).Split(' ')[1], null)];
            await reader.ReadBlockAsync(body);

            // The collector belongs to the host and has to outlive this invoker for the next call.
            using var collector = new HttpMessageInvoker(Collector, disposeHandler: false);
            var response = await collector.SendAsync(new HttpRequestMessage { Content = new StringContent(new string(body)) }, default);
            var answer = await response.Content.ReadAsStringAsync();
            await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {(int)response.StatusCode} Done\r\nConnection: close\r\nContent-Length: {answer.Length}\r\n\r\n{answer}"));
            return JsonSerializer.Deserialize<List<Dictionary<string, string>>>(HttpUtility.ParseQueryString(new string(body))["events"]!)!.ConvertAll(fields => fields["uuid"]);
        });
        // Waits for the dispatcher to have handled the answer, not just for the socket to have
        // sent it; otherwise a test could look at the queue too early.
        Assert.True(_host.StepUntil(() => served.IsCompleted && _answers > answers, 5, () => _host.Step(0)));
        return served.Result;
    }
}
