/*
 * Posts scores to the local server's leaderboards through an OnlineHost and checks what comes back
 * as the server's clock moves. A test usually posts the player's score with Client, jumps ahead
 * with SetClock and fetches the board with Read; client calls go through Await, which steps frames
 * until the answer is there. The post has to come before the jump, because a board that has closed
 * refuses scores. xUnit makes a new instance for each case, so each begins with a host of its own.
 */
using System.Globalization;
using System.Text.Json;
using Harrowdell.Networking.Exceptions;
using Harrowdell.Networking.Interfaces;
using Vessick.Networking;

namespace Tests.Online;

public class LeaderboardTests : IDisposable
{
    private const string Daily = "lb_daily_battle";

    private readonly OnlineHost _game = new();

    private ILeaderboardClient Client => _game.Host.Run(() => NetworkInitializer.LeaderboardClient!);

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("lb_ev-LH_53", "2026-01-08T09:00:00")]
    [InlineData(Daily, "2026-01-06T01:00:00")]
    public void The_player_stands_among_rivals_who_get_ahead(string board, string later)
    {
        _game.Await(() => Client.PostScore(board, 7, null));
        var early = Read(board);
        SetClock(later);
        var late = Read(board);

        Assert.InRange(late.Count, early.Count, 121);
        Assert.InRange(late.Count, 100, 121);
        // Ranks count from 0 without gaps, even where scores are equal.
        Assert.Equal(Enumerable.Range(0, late.Count), late.Select(row => row.Rank));
        // The sort is stable, so rows with equal scores keep their order and only a lower score
        // standing before a higher one fails.
        Assert.Equal(late.OrderByDescending(row => row.Score), late);
        Assert.Equal(7, Assert.Single(late, row => row.PlayerId == _game.Player?.PlayerId).Score);
        // Single throws when a row is missing or listed twice, so nobody who was there early may
        // drop out.
        foreach (var row in early)
            Assert.True(late.Single(again => again.PlayerId == row.PlayerId).Score >= row.Score, $"{row.PlayerName} lost points.");
        // The loop would also pass on a board where nothing moved; the sum demands that points
        // were added.
        Assert.True(late.Sum(row => row.Score) > early.Sum(row => row.Score));
    }

    /// <summary>The day's fights count together, of an event only the best score; the day closes at 3:00 and can be looked up, a new one begins at 4:00.</summary>
    [Fact]
    public void A_days_scores_add_up_and_go_into_the_archive()
    {
        // With 3 before 2 the rules can be told apart: the day gives 3 + 2 = 5, the event the best
        // of them, 3, while keeping the latest score would give 2.
        foreach (var score in new[] { 3, 2 })
        {
            _game.Await(() => Client.PostScore(Daily, score, new Dictionary<string, string> { ["PlayerAvatar"] = "pim" }));
            _game.Await(() => Client.PostScore("lb_ev-LH_53", score, null));
        }
        Assert.Equal(5, _game.Await(() => Client.GetPlayerScore(Daily)).Score);
        Assert.Equal("pim", _game.Await(() => Client.GetPlayerScore(Daily)).Metadata!["PlayerAvatar"]);
        Assert.Equal(3, _game.Await(() => Client.GetPlayerScore("lb_ev-LH_53")).Score);

        SetClock("2026-01-06T03:00:00");
        // The closing time itself is already too late for a post.
        Assert.Throws<NetworkingBadRequestException>(() => _game.Await(() => Client.PostScore(Daily, 1, null)));
        var archive = _game.Await(() => Client.GetArchivedVersions(Daily));
        var end = new DateTime(2026, 1, 6, 3, 0, 0);
        // Picks the run that 3:00 closes: End may equal that time but Start must lie before it, so
        // a run beginning at 3:00 sharp is not taken.
        var version = archive.Results.First(run => run.Start < end && run.End >= end);
        Assert.Equal(5, _game.Await(() => Client.GetArchivedVersionPlayerScore(Daily, version.Id)).Score);

        SetClock("2026-01-06T04:00:00");
        Assert.Throws<NetworkingDataNotFoundException>(() => _game.Await(() => Client.GetPlayerScore(Daily)));
    }

    [Fact]
    public void A_score_that_comes_after_the_end_is_refused()
    {
        _game.Await(() => Client.PostScore("lb_ev-LH_53", 7, null));
        // One second past the end: the event begins on the 5th at 10:00 and lasts 76 hours, to
        // 14:00 on the 8th.
        SetClock("2026-01-08T14:00:01");
        // The best score counts in an event, so 1e30 would replace the 7 if the refused post were
        // stored all the same.
        Assert.Throws<NetworkingBadRequestException>(() => _game.Await(() => Client.PostScore("lb_ev-LH_53", 1e30, null)));
        Assert.Equal(7, _game.Await(() => Client.GetPlayerScore("lb_ev-LH_53")).Score);
    }

    /// <summary>The road over the server's own functions tells the same.</summary>
    [Fact]
    public void Both_ways_to_the_leaderboards_agree()
    {
        var cheaterAware = _game.Host.Run(() => NetworkInitializer.CheaterAwareLeaderboardClient!);
        _game.Host.Run(NetworkInitializer.InitializeCloudCodeModules);
        Assert.Equal("EntryNotFound", Assert.Throws<NetworkingDataNotFoundException>(
            () => _game.Await(() => cheaterAware.GetPlayerScore(Daily))).Message);
        _game.Await(() => cheaterAware.PostScore(Daily, 4, new Dictionary<string, string> { ["PlayerAvatar"] = "pim" }));
        SetClock("2026-01-06T01:00:00");

        // Both clients build their own row objects, so the rows are compared as text, in order.
        Assert.Equal(Read(Daily).Select(Text), _game.Await(() => cheaterAware.GetScores(Daily, 200, 0)).Select(Text));
        Assert.Equal(4, _game.Await(() => cheaterAware.GetPlayerScore(Daily)).Score);

        // The indexer throws on a row without a portrait, which is why the player's post above
        // carries one.
        static string Text(ILeaderboardEntry row) => $"{row.Rank} {row.PlayerName} {row.Score} {row.Metadata!["PlayerAvatar"]}";
    }

    /// <summary>The battle takes only opponents whose team fits and whose face it knows.</summary>
    [Fact]
    public void Rivals_have_a_team_for_every_daily_battle()
    {
        var faces = Records("presentation/shared/database").First(record => record.TryGetProperty("avatarPortraitReferences", out _)).GetProperty("avatarPortraitReferences")
            .GetProperty("assetReferences").EnumerateArray().SelectMany(entry => entry.GetProperty("ids").EnumerateArray()).Select(id => id.GetString()).ToHashSet();
        var fighters = Records("battle/fighters").Select(record => record.GetProperty("currencyId").GetString()).ToHashSet();
        var sizes = Records("battle/battles").Where(battle => battle.GetProperty("id").GetString()!.StartsWith("DailyBattle_", StringComparison.Ordinal))
            .Select(battle => battle.GetProperty("playerFighterCount").GetInt32()).Distinct();
        // No score is posted here, so the loop below has no row of the player's to skip.
        SetClock("2026-01-06T01:00:00");

        foreach (var rival in Read(Daily))
        {
            Assert.Contains(rival.Metadata!["PlayerAvatar"], faces);
            var team = JsonDocument.Parse(rival.Metadata["Fighters"]).RootElement.EnumerateArray().Where(fighter => fighter.ValueKind != JsonValueKind.Null).ToList();
            // Passes only if the daily battles share one size and the team has it: sizes of 3 and
            // 4 would fail for any team. Empty slots were dropped before counting.
            Assert.Equal(sizes, [team.Count]);
            Assert.All(team, fighter => Assert.Contains(fighter.GetProperty("id").GetString(), fighters));
            Assert.All(team, fighter => Assert.InRange(fighter.GetProperty("level").GetInt32(), 1, 6));
        }

        // The elements are enumerated after this returns and can be read only while their document
        // is not disposed, so there is no using here.
        IEnumerable<JsonElement> Records(string file) => JsonDocument.Parse(_game.Host.Run(() => Assets.Read(file + ".json"))!).RootElement.EnumerateArray();
    }

    [Theory]
    [InlineData("""[{"id": "mg_upgradeable_gen01_worker01", "level": 9}, null, {"id": "mg_upgradeable_gen02_worker01", "level": 7}]""", 7, 9)]
    [InlineData("{", 2, 4)]
    public void Rivals_are_as_far_as_the_player(string team, int weakest, int strongest)
    {
        _game.Await(() => Client.PostScore(Daily, 3, new Dictionary<string, string> { ["Fighters"] = team }));
        SetClock("2026-01-06T01:00:00");
        // The player's own row is left out, as parsing its "{" would throw in the second case.
        var levels = Read(Daily).Where(row => row.PlayerId != _game.Player?.PlayerId)
            .SelectMany(row => JsonDocument.Parse(row.Metadata!["Fighters"]).RootElement.EnumerateArray().Where(fighter => fighter.ValueKind != JsonValueKind.Null))
            .Select(fighter => fighter.GetProperty("level").GetInt32()).Distinct();
        // For 7 and 9 this expects exactly 7, 8, 9: each level between the player's weakest and
        // strongest fighter must occur, and none outside. A team that cannot be read gives 2 to 4.
        Assert.Equal(Enumerable.Range(weakest, strongest - weakest + 1), levels.Order());
    }

    [Theory]
    [InlineData("metadata = 'rubbish'", true)]
    [InlineData("metadata = '[1]'", true)]
    [InlineData("score = 9e999", true)]
    [InlineData("updated = 'yesterday'", false)]
    public void One_row_of_nonsense_closes_no_leaderboard(string nonsense, bool isShown)
    {
        _game.Await(() => Client.PostScore(Daily, 3, null));
        // Without a WHERE this spoils the whole table, so the player's row must have been posted
        // before. SQLite reads 9e999 as infinity.
        LocalBackendTests.Change(Path.Combine(_game.Host.DataFolder, "backend.db"), "UPDATE score SET " + nonsense);
        SetClock("2026-01-06T01:00:00");
        _game.Host.Run(NetworkInitializer.InitializeCloudCodeModules);
        foreach (var client in new[] { Client, _game.Host.Run(() => NetworkInitializer.CheaterAwareLeaderboardClient!) })
        {
            var rows = _game.Await(() => client.GetScores(Daily, 200, 0));
            Assert.True(rows.Count > 100);
            Assert.Equal(isShown, rows.Any(row => row.PlayerId == _game.Player?.PlayerId));
        }
    }

    /// <summary>Scores of visitors who come three times a day, one of them only nine times in all, in twelve weeks with other rivals.</summary>
    [Theory]
    [InlineData("lb_ev-LH_", "2026-01-05T10:00:00", 76, 4.2e16, 5.3e16)]
    [InlineData("lb_ev-SG_", "2026-01-08T18:00:00", 84, 3.8e17, 6.4e17)]
    public void Regular_visitors_end_an_event_between_the_fifth_and_the_thirtieth_place(string board, string start, double hours, double less, double usual)
    {
        for (var week = 0; week < 12; week++)
        {
            var end = DateTime.Parse(start, CultureInfo.InvariantCulture).AddDays(7 * week).AddHours(hours);
            // An hour before the end, while the event still takes scores. In the first week of
            // lb_ev-LH_ that is 13:00 on 8 January.
            _game.Backend.JumpClock(end.AddHours(-1) - _game.Backend.Now);
            // The lower score goes first; the other way round the best score would stay and the
            // second check would repeat the first.
            foreach (var score in new[] { less, usual })
            {
                _game.Await(() => Client.PostScore($"{board}{53 + week}", score, null));
                // Rank counts from 0, so ranks 4 to 29 are the places 5 to 30.
                Assert.InRange(_game.Await(() => Client.GetPlayerScore($"{board}{53 + week}")).Rank + 1, 5, 30);
            }
        }
    }

    /// <summary>
    /// 200 is more than the 121 rows a board may have above, so the whole board fits in one answer.
    /// </summary>
    private IReadOnlyCollection<ILeaderboardEntry> Read(string board) => _game.Await(() => Client.GetScores(board, 200, 0));

    /// <summary>
    /// JumpClock takes a span, so the wanted time is turned into its distance from the server's
    /// present time.
    /// </summary>
    private void SetClock(string time) => _game.Backend.JumpClock(DateTime.Parse(time, CultureInfo.InvariantCulture) - _game.Backend.Now);
}
