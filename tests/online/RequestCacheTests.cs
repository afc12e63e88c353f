/*
 * Checks the request cache, which sends the first submission at once and gathers later ones until
 * its interval is over, and the memory cache, whose entries expire. The nested Cache replaces the
 * network by a list and by a task that the test can hold open or let fail. Time passes only
 * through the steps of the test game.
 */
using Tests.Framework;
using Vessick.Networking;
using Vessick.Networking.Utility;

namespace Tests.Online;

public sealed class RequestCacheTests : IDisposable
{
    private readonly TestGame _game = new();
    private readonly Cache _cache = new();

    public RequestCacheTests() => _game.Run(() => _cache.Inject(_game.Container));

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_first_goes_at_once_and_the_newest_of_each_board_after_the_interval()
    {
        // a1 goes out at once and the rest waits. b4 takes the place of b2 ahead of a3, so the
        // second send reads "b4 a3". Nothing may leave after 29 seconds, but it must have left
        // after 31.
        Submit("a", 1);
        Submit("b", 2);
        Submit("a", 3);
        Submit("b", 4);
        _game.Step(29);
        Assert.Equal(["a1"], _cache.Sent);
        _game.Step(2);
        Assert.Equal(["a1", "b4 a3"], _cache.Sent);
    }

    [Theory]
    [InlineData(false, 31)]
    [InlineData(true, 0)]
    public void What_comes_during_a_send_follows_it_and_each_caller_hears_once(bool isFlushed, double seconds)
    {
        // The open answer keeps the first send under way, so the second submission arrives in the
        // middle of it.
        var (answer, heard) = (new TaskCompletionSource(), "");
        _cache.Answer = answer.Task;
        Submit("a", 1, _ => heard += "1");
        Submit("a", 2, _ => heard += "2");
        // A flush during the send lets the second submission follow as soon as the first is
        // answered, with no time passing. Without it the interval has to run out.
        if (isFlushed)
            _game.Run(() => { _cache.Flush(); });
        answer.SetResult();
        _game.Step(0);
        _game.Step(seconds);
        Assert.Equal(["a1", "a2"], _cache.Sent);
        // With nothing left to send, another flush must not call anybody again: a repeated
        // callback would make the text longer than "12".
        _game.Run(() => { _cache.Flush(); });
        Assert.Equal("12", heard);
    }

    [Fact]
    public void A_send_that_throws_does_not_block_the_next()
    {
        _cache.Answer = Task.FromException(new IOException("broken"));
        Submit("a", 1);
        _cache.Answer = Task.CompletedTask;
        Submit("a", 2);
        _game.Step(31);
        Assert.Equal(["a1", "a2"], _cache.Sent);
    }

    [Fact]
    public void A_remembered_value_is_given_up_when_its_time_is_over()
    {
        var evicted = "";
        var cache = _game.Host.Run(() => new SimpleMemoryCache<string>(1000));
        // The entry lives for 1500, so it is still there after one second and gone after two. The
        // callback appends, so a second eviction would show as a doubled text.
        _game.Run(() => cache.Add("key", "value", 1500, value => evicted += value));
        _game.Step(1);
        Assert.True(_game.Host.Run(() => cache.HasEntry("key", out _)));
        _game.Step(1);
        Assert.Equal((false, "value"), (cache.TryGetEntry("key", out _), evicted));
    }

    private void Submit(string board, double score, Action<bool>? onComplete = null) => _game.Run(() => { _cache.SubmitData([new(board, score)], onComplete); });

    private sealed class Cache() : RequestCacheService<List<LeaderboardSubmission>, LeaderboardCacheSubmission>(30_000, 1_000, true)
    {
        public List<string> Sent { get; } = [];
        public Task Answer { get; set; } = Task.CompletedTask;

        protected override async Task<bool> SendDataToNetworkService()
        {
            // Noted before the wait, so a send that is held open or throws is counted as well.
            // Callers are told only after the answer has come.
            Sent.Add(string.Join(' ', _queuedSubmission.GetData().Select(score => $"{score.LeaderboardId}{score.Score}")));
            await Answer;
            _queuedSubmission.OnComplete?.Invoke(true);
            return true;
        }
    }
}
