/*
 * Gives LeaderboardMetadataMatchmaker made-up leaderboards and checks whom it chooses. Row builds
 * the entries, Choose runs the matchmaker inside the host, and the Guild fixture supplies the
 * tower, matchmaker and battle that the cases share. Sharing works only while a choice leaves the
 * game as it was.
 */
using Harrowdell.Networking.Interfaces;
using Headless;
using Tests.Screens.Main;
using Vessick.BattleSystem.Pvp;
using Vessick.BattleSystem.Simulation;
using Vessick.Networking;

namespace Tests.Online;

/// <summary>One game serves all cases: choosing changes nothing in it.</summary>
public sealed class MatchmakingTests(MatchmakingTests.Guild guild) : IClassFixture<MatchmakingTests.Guild>
{
    private const string Mara = """{"id": "mg_upgradeable_gen01_worker01", "level": 0}""";
    private const string Champion = """{"id": "mg_upgradeable_gen11_worker01", "level": 99}""";
    /// <summary>
    /// Three fighters with empty slots between them, a form the matchmaker accepts.
    /// </summary>
    private const string Team = $"[{Mara}, null, {Mara}, {Mara}, null]";

    [Theory]
    [InlineData(0, 120, 20, -1, -1)]
    [InlineData(1, 1, -1, -1, -1)]
    [InlineData(2, 120, 100, 70, 119)]
    [InlineData(3, 120, 20, 5, 22)]
    [InlineData(6, 120, 20, 10, 25)]
    [InlineData(7, 120, -1, 0, 4)]
    [InlineData(5, 120, -1, 0, 1)]
    public void The_wins_of_the_day_decide_from_which_places_an_opponent_comes(int wins, int rows, int ownRank, int first, int last)
    {
        var board = Enumerable.Range(0, rows).Select(rank => Row(rank, Team, isOwn: rank == ownRank)).ToList();
        // A rank of -1 means that nobody on the board was chosen: first = last = -1 gives just -1.
        // The test for rank < 0 keeps it where ownRank is -1 as well.
        var expected = Enumerable.Range(first, last - first + 1).Where(rank => rank < 0 || rank != ownRank);
        // The choice varies, so it is drawn 400 times; each expected rank must turn up and no
        // other may.
        Assert.Equal(expected, Enumerable.Range(0, 400).Select(_ => Choose(board, wins).OpponentRank).Distinct().Order());
    }

    [Theory]
    [InlineData(Team, "pim", true)]
    [InlineData(Team, "", false)]
    [InlineData("", "pim", false)]
    [InlineData("{", "pim", false)]
    [InlineData("[{}, {}, {\"id\": null}]", "pim", false)]
    [InlineData($"[{Mara}, {Mara}]", "pim", false)]
    [InlineData($"[{Mara}, {Mara}, {{\"id\": \"fighter_mara\"}}]", "pim", false)]
    [InlineData($"[null, null, null, {Mara}, {Mara}, {Mara}]", "pim", false)]
    [InlineData($"[{Champion}, {Champion}, {Champion}]", "pim", false)]
    public void Only_a_team_that_can_fight_and_is_not_far_stronger_is_met(string team, string avatar, bool isMet)
    {
        // The second row is the player's own, so the rival is the only candidate and refusing it
        // must lead to the bot.
        var found = Choose([Row(0, team, avatar), Row(1, Team, isOwn: true)], wins: 1);
        Assert.Equal(isMet ? ("Rival 0", 0, -1) : ("A Bot", -1, 0), (found.OpponentName, found.OpponentRank, found.MainOpponentIndex));
        // A bot brings three fighters too; OfType drops the empty slots.
        Assert.Equal(3, found.OpponentFighters.OfType<IFighterData>().Count());
        Assert.NotNull(found.Avatar);
    }

    private ILeaderboardEntry Row(int rank, string team, string avatar = "pim", bool isOwn = false) => new LeaderboardService.LeaderboardEntry
    {
        PlayerId = isOwn ? guild.Tower.Player.Host.Run(guild.Tower.Resolve<IUserAuthenticationService>().GetCurrentUserId)! : $"rival{rank}",
        PlayerName = $"Rival {rank}",
        Rank = rank,
        Metadata = new() { ["Fighters"] = team, ["PlayerAvatar"] = avatar },
    };

    private MatchmakingResult Choose(List<ILeaderboardEntry> board, int wins) => guild.Tower.Player.Host.Run(() => guild.Matchmaker.Choose(board, guild.Battle, wins));

    public sealed class Guild : IDisposable
    {
        public Guild()
        {
            // Tower is ready here, because property initializers run before the constructor's
            // body.
            Tower.Player.Recruit(1, "mara", "tobb", "isolde");
            Matchmaker = (LeaderboardMetadataMatchmaker)Tower.Resolve<IPvpMatchmaker>();
            Battle = Tower.Player.Host.Run(() => Tower.Container.Resolve<IBattleSystemDatabase>().TryGetBattleData("DailyBattle_02", out var battle) ? battle : null)!;
        }

        public PlayedTower Tower { get; } = new();
        public LeaderboardMetadataMatchmaker Matchmaker { get; }
        public IBattleData Battle { get; }

        public void Dispose() => Tower.Dispose();
    }
}
