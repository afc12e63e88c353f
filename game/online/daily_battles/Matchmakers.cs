/*
 * Picks the opponent for a daily battle, either from leaderboard rows or from the battle's own
 * team. GetOpponentsAsync loads the rows and hands them to Choose, which collects candidates from
 * a window of the board, filters them by strength, leaves out those met before and draws one at
 * random. Meet builds the result for a given row. Whatever rules out a real opponent ends in the
 * battle's own team, so the caller gets a match in those cases too. BotMatchmaker takes that last
 * step directly.
 */
using Harrowdell.Networking.Interfaces;
using Vessick.Common.Utils;

namespace Vessick.BattleSystem.Pvp;

/// <summary>Takes the opponent from the day's leaderboard: from its end at first, from around the player's own place after more wins.</summary>
public class LeaderboardMetadataMatchmaker : IPvpMatchmaker
{
    public const string BotName = "A Bot";

    /// <summary>
    /// Used when the config has no threshold: an opponent may then have up to twice the expected
    /// battle power.
    /// </summary>
    private const float DefaultThreshold = 2;

    /// <summary>Nobody is met again before all others who fit.</summary>
    private readonly HashSet<string> _met = [];

    private IFighterService _fighterService = null!;
    private IBattleSystemDatabase _battleSystemDatabase = null!;
    private IFactory<ILeaderboardService> _leaderboardFactory = null!;
    private IUserAuthenticationService _userAuthenticationService = null!;
    private IContentAssetDatabaseProvider _databaseProvider = null!;
    private IRemoteConfigService _remoteConfigService = null!;

    public void Inject(IResolver resolver)
    {
        _fighterService = resolver.Resolve<IFighterService>();
        _battleSystemDatabase = resolver.Resolve<IBattleSystemDatabase>();
        _leaderboardFactory = resolver.Resolve<IFactory<ILeaderboardService>>();
        _userAuthenticationService = resolver.Resolve<IUserAuthenticationService>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _remoteConfigService = resolver.Resolve<IRemoteConfigService>();
    }

    public async Task<MatchmakingResult> GetOpponentsAsync(string leaderboardId, IBattleData templateBattleData, int numberOfWins) =>
        Choose([.. await _leaderboardFactory.Instance.GetLeaderboardScoresForUser(leaderboardId, ILeaderboardService.MaxBucketSize, 0)], templateBattleData, numberOfWins);

    /// <summary>The battle's own team stands in until the day's first win, and whenever nobody fits.</summary>
    public MatchmakingResult Choose(IReadOnlyList<ILeaderboardEntry> entries, IBattleData template, int wins)
    {
        // The order matters: the first win and the number of rows are checked before candidates
        // are built, which reads a team for the rows in the window.
        if (wins == 0 || entries.Count < 2 || FindCandidates(entries, template, wins) is not { Count: > 0 } candidates)
            return Bot(template);
        if (_remoteConfigService.GetConfigBool(RemoteConfigKeys.FeatureFlagUseBPPvPMatchmaking))
        {
            var limit = _fighterService.GetExpectedPlayerBattlePowerForBattle(template).power
                * _remoteConfigService.GetConfigFloat(RemoteConfigKeys.BPPvPMatchmaking_AcceptableThreshold, DefaultThreshold);
            // Removes only those above the limit. With an expected power of 1000 and a threshold
            // of 2, a team of 2000 stays and one of 2001 goes.
            candidates.RemoveAll(candidate => candidate.Team.GetCollectionBattlePower(template).power > limit);
        }
        if (candidates.Count == 0)
        {
            Log.Warning("[PVP Matchmaking] all possible opponents were filtered out by matchmaking criteria, falling back to bot config.");
            return Bot(template);
        }
        // Once the remaining candidates have all been met, the memory is cleared, so the removal
        // below cannot empty the list and the draw has someone to pick.
        if (candidates.TrueForAll(candidate => _met.Contains(candidate.Entry.PlayerId)))
            _met.Clear();
        candidates.RemoveAll(candidate => _met.Contains(candidate.Entry.PlayerId));
        var (rival, _) = candidates[EngineRandom.Range(0, candidates.Count)];
        _met.Add(rival.PlayerId);
        return Meet(rival, template);
    }

    /// <summary>
    /// Reads the team from the row again, so a missing row or one whose team does not fit becomes
    /// the battle's own team. Rival is set only for a real opponent.
    /// </summary>
    public MatchmakingResult Meet(ILeaderboardEntry? rival, IBattleData template) => rival is null || TeamOf(rival, template) is not { } team ? Bot(template)
        : new(rival.PlayerName, rival.Rank, team, rival.GetAvatarSprite(_databaseProvider.GlobalContentAssetDatabase), IBattleData.NoMainOpponentIndex) { Rival = rival };

    /// <summary>
    /// An index outside the opponents gives no portrait instead of an exception.
    /// </summary>
    private MatchmakingResult Bot(IBattleData template) => new(
        BotName, RankFormatter.UnknownRank, template.Opponents,
        template.Opponents.ElementAtOrDefault(template.MainOpponentIndex) is { } leader ? _databaseProvider.PortraitOf(leader.Id) : null, template.MainOpponentIndex);

    private List<(ILeaderboardEntry Entry, IFighterData?[] Team)> FindCandidates(IReadOnlyList<ILeaderboardEntry> entries, IBattleData template, int wins)
    {
        var playerId = _userAuthenticationService.GetCurrentUserId();
        // A player without a row gets the unknown rank; it matters only from three wins on, since
        // the first window ignores rank.
        var rank = entries.FirstOrDefault(entry => entry.PlayerId == playerId)?.Rank ?? RankFormatter.UnknownRank;
        // The windows are positions in the list, with the end left out. At rank 20, three wins
        // give 5 to 22 and six wins give 10 to 25. With one or two wins it is the last 50 rows.
        var (start, end) = wins switch
        {
            >= 6 => (rank - 10, rank + 6),
            >= 3 => (rank - 15, rank + 3),
            _ => (entries.Count - 50, entries.Count),
        };
        var candidates = new List<(ILeaderboardEntry, IFighterData?[])>();
        // A start below zero is raised to 0: 30 rows and one win give -20, so the whole list is
        // taken. An end past the last row does no harm.
        foreach (var entry in entries.Take(Math.Max(start, 0)..end))
            if (entry.PlayerId != playerId && TeamOf(entry, template) is { } team)
                candidates.Add((entry, team));
        return candidates;
    }

    /// <summary>None unless the row has a face, and as many fighters as the battle takes, all of them known and each in a lane.</summary>
    private IFighterData?[]? TeamOf(ILeaderboardEntry entry, IBattleData template)
    {
        // Empty lanes are allowed but not counted: for a battle of three fighters, a snapshot with
        // three fighters and one gap fits if there are at least four lanes.
        if (string.IsNullOrEmpty(entry.Metadata?.GetValueOrDefault(IPlayerProfileService.AvatarSaveKeyId))
            || TeamSnapshot.Read(entry.Metadata.GetValueOrDefault(FighterMetadata.SaveKeyId)) is not { } snapshot
            || snapshot.Length > _battleSystemDatabase.NumLanes
            || snapshot.Count(static fighter => fighter is not null) != template.PlayerFighterCount)
            return null;
        // Counted again after the lookup, because a fighter in the snapshot may be unknown to this
        // game's content, and a team with such a gap would be too small.
        var team = _fighterService.GetOpponentFighters(snapshot);
        return team.Count(static fighter => fighter is not null) == template.PlayerFighterCount ? team : null;
    }
}

/// <summary>Always answers with the battle's own team, and needs no server.</summary>
public class BotMatchmaker : IPvpMatchmaker
{
    public void Inject(IResolver resolver) { }

    /// <summary>
    /// Neither the leaderboard nor the wins play a part, and the task is already complete when
    /// returned.
    /// </summary>
    public Task<MatchmakingResult> GetOpponentsAsync(string leaderboardId, IBattleData templateBattleData, int numberOfWins) =>
        Task.FromResult(Meet(null, templateBattleData));

    /// <summary>
    /// Ignores the rival, so a repeated meeting gives the battle's own team as well, without a
    /// portrait.
    /// </summary>
    public MatchmakingResult Meet(ILeaderboardEntry? rival, IBattleData templateBattleData) =>
        new("A bot", RankFormatter.UnknownRank, templateBattleData.Opponents, null, templateBattleData.MainOpponentIndex);
}
