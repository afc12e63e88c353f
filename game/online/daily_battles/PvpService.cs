/*
 * Runs the player's arena day on top of PvpSaveData: an announced schedule opens the day,
 * QueueAsync finds an opponent, a decided battle is saved as unposted, and PostOneByOne sends it
 * to the leaderboard and only then counts it. When the day is over, Claim pays the final rank,
 * resets the record and lets the next announced day in. Inject must run before Initialize, and
 * QueueAsync and the rank lookup need the record that LoadCustomSavedData creates. That record can
 * be replaced or cleared during an await, so Claim and PostOneByOne check it again afterwards.
 */
using Harrowdell.Networking.Exceptions;
using Vessick.Common.Utils;

namespace Vessick.BattleSystem.Pvp;

/// <summary>The player's day in the arena: finds opponents, posts what each battle scores, and pays the final place.</summary>
public class PvpService : IPvpService
{
    private const string SaveDataId = "DailyPvPBattleProgress";

    private IActionService _actionService = null!;
    private IFactory<ILeaderboardService> _leaderboardFactory = null!;
    private IBattleSystemDatabase _battleSystemDatabase = null!;
    private IDailyBattleSchedulerService _battleSchedulerService = null!;
    private IPvpMatchmaker _pvpMatchmaker = null!;
    private SerializationService _serializationService = null!;
    private PvpSaveData? _saveData;

    /// <summary>The day that was announced while the rewards of an earlier one wait.</summary>
    private PendingPvpSchedule? _pendingSchedule;

    /// <summary>The battle that is being watched: it may still outlast its day.</summary>
    private UnpostedBattle? _inReplay;

    /// <summary>
    /// The latest claim, running or finished. It starts as a completed task so that the first
    /// ClaimRewardsAsync begins a real one; a failed claim also counts as completed and can be
    /// tried again.
    /// </summary>
    private Task _claim = Task.CompletedTask;
    private PatientRequest _posting = null!;

    /// <summary>A day is also over when the server has announced the next, whatever the device's clock says.</summary>
    public bool HasPendingRewards => _saveData is { HasEarnedRewards: true } day && (day.HasPendingRewards || _pendingSchedule?.End > day.EndDate);

    public bool HasPaidOpponent => _saveData?.PaidOpponent is not null;

    public int NumBattlesPlayed => _saveData?.NumBattlesPlayed ?? 0;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _leaderboardFactory = resolver.Resolve<IFactory<ILeaderboardService>>();
        _battleSystemDatabase = resolver.Resolve<IBattleSystemDatabase>();
        _battleSchedulerService = resolver.Resolve<IDailyBattleSchedulerService>();
        _pvpMatchmaker = resolver.Resolve<IPvpMatchmaker>();
        _serializationService = resolver.Resolve<SerializationService>();
        _posting = new PatientRequest(resolver, PostOneByOne);
        resolver.Resolve<LoadCustomSaveDataLoadPhaseHandler>().RegisterService(this);
    }

    public void Initialize(Action<IService>? callback = null)
    {
        _actionService.Subscribe<BattleDecidedAction>(OnBattleDecided);
        _actionService.Subscribe<BattleCompletedAction>(OnBattleCompleted);
        _actionService.Subscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded);
        _actionService.Subscribe<DailyBattleScheduledAction>(OnDailyBattleScheduled);
        _actionService.Subscribe<AdWatchRewardedAction>(OnAdWatchRewarded);
        _battleSchedulerService.LeaderboardRewardIdSet += OnLeaderboardRewardIdSet;
    }

    /// <summary>
    /// Undoes Initialize handler by handler. Clearing the record also stops work still under way:
    /// after their awaits, Claim and PostOneByOne no longer find their record and return without
    /// paying or counting.
    /// </summary>
    public void Cleanup()
    {
        _actionService.Unsubscribe<BattleDecidedAction>(OnBattleDecided);
        _actionService.Unsubscribe<BattleCompletedAction>(OnBattleCompleted);
        _actionService.Unsubscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded);
        _actionService.Unsubscribe<DailyBattleScheduledAction>(OnDailyBattleScheduled);
        _actionService.Unsubscribe<AdWatchRewardedAction>(OnAdWatchRewarded);
        _battleSchedulerService.LeaderboardRewardIdSet -= OnLeaderboardRewardIdSet;
        _posting.Cleanup();
        (_saveData, _pendingSchedule) = (null, null);
    }

    public void LoadCustomSavedData(IResolver resolver)
    {
        _saveData = new PvpSaveData(SaveDataId);
        _saveData.Inject(resolver);
    }

    public async Task<PvpMatchData> QueueAsync()
    {
        // Rewards come first, because SetUpPendingDay keeps the old day for as long as they wait.
        if (HasPendingRewards)
            throw new InvalidOperationException("Cannot queue when there are pending rewards");
        if (Scheduler is not { CurrentActivityScheduledState: LimitedTimeActivityScheduledState.Active } today)
            throw new InvalidOperationException("Cannot queue when there is no daily battle scheduled");
        if (!_battleSystemDatabase.TryGetBattleData(today.ScheduledActivityId, out var template))
            throw new NullReferenceException("Unable to find fallback daily battle data with id " + today.ScheduledActivityId);
        // Rewards may have lapsed since the day was announced.
        SetUpPendingDay();
        _posting.Ask();

        // A paid opponent is met again only on the day he was found, recognised by its end. On a
        // later day the search runs afresh, with the number of wins so far.
        var found = _saveData!.PaidOpponent is { } paid && paid.day == _saveData.EndDate
            ? _pvpMatchmaker.Meet(RowOf(paid), template)
            : await _pvpMatchmaker.GetOpponentsAsync(today.LeaderboardId, template, _saveData.NumWins);
        return new PvpMatchData(found.OpponentName, found.OpponentRank, found.Avatar, new BattleData(template, found.OpponentFighters, found.MainOpponentIndex)) { Rival = found.Rival };
    }

    /// <summary>
    /// The setter saves at once. For a bot, Rival is null, so avatar and team become empty strings,
    /// and RowOf later turns the empty team back into a null rival, for which Meet gives a bot.
    /// Without a record, nothing on the right side is evaluated.
    /// </summary>
    public void KeepOpponent(PvpMatchData match) => _saveData?.PaidOpponent = new PaidOpponent
    {
        day = _saveData.EndDate,
        name = match.OpponentName,
        rank = match.OpponentRank,
        avatar = match.Rival?.Metadata?.GetValueOrDefault(IPlayerProfileService.AvatarSaveKeyId) ?? "",
        team = match.Rival?.Metadata?.GetValueOrDefault(FighterMetadata.SaveKeyId) ?? "",
    };

    public void LeaveOpponent() => _saveData?.PaidOpponent = null;

    /// <summary>Who asks while a claim is under way waits for that one.</summary>
    public Task ClaimRewardsAsync() => _claim.IsCompleted ? _claim = Claim() : _claim;

    public async Task<IReadOnlyList<string>> GetLeaderboardRewardIdsForRankAsync() => GetLeaderboardRewardIds(await GetLeaderboardRankAsync());

    /// <summary>Fails while the archive cannot be reached: today's leaderboard knows nothing of yesterday's winner.</summary>
    public async Task<int> GetLeaderboardRankAsync()
    {
        // Read before the first await, since the record may be replaced or cleared meanwhile.
        var (leaderboards, id, end) = (_leaderboardFactory.Instance, _saveData!.LeaderboardId, _saveData.EndDate);
        // Picks the version in whose span the saved day's end falls, start excluded and end
        // included. For a day ending Tuesday 10:00, the version from Monday 10:00 to Tuesday 10:00
        // matches, while the one starting Tuesday 10:00 fails the Start test.
        if ((await leaderboards.GetArchivedVersions(id)).Results.Find(version => version.Start < end && version.End >= end) is not { } archived)
        {
            Log.Warning($"Could not find archived version of Leaderboard {id} that matches saved data. Returning null!");
            return (await leaderboards.GetUserScore(id)).Rank;
        }
        try
        {
            // A failure other than a missing entry leaves Claim before its Reset, so the rewards
            // remain for another try.
            return (await leaderboards.GetArchivedVersionPlayerScore(id, archived.Id)).Rank;
        }
        catch (NetworkingDataNotFoundException)
        {
            // The battles were fought under another account. Asking again would bar the arena for two weeks.
            return RankFormatter.UnknownRank;
        }
    }

    /// <summary>
    /// The tier is an index into the day's table. With four rows, tiers 0 to 3 give their own row,
    /// 4 gives nothing, and a negative tier gives row 3, or nothing when the table is empty.
    /// </summary>
    public IReadOnlyList<string> GetLeaderboardRewardIds(int rank)
    {
        var (rewards, tier) = (GetDailyBattleRewards(), ILeaderboardEntryExtensions.GetLeaderboardTier(rank));
        if (tier >= rewards.Length)
        {
            Log.Error($"PvpService, GetLeaderboardRewardIds is trying to return a value where the index of {tier} is out of range.");
            return [];
        }
        if (tier >= 0)
            return rewards[tier].rewardIds;
        Log.Error("Expected a leaderboard reward tier but none found. This could result in a player who had broken leaderboard entries. "
            + "Giving them lowest tier to fix being unable to claim rewards.");
        return rewards.LastOrDefault()?.rewardIds ?? [];
    }

    /// <summary>
    /// Looks the table up by the reward id saved with the day, not by the scheduler's current one,
    /// so a day waiting to be claimed is paid by its own table. Without a day the result is empty.
    /// </summary>
    public LeaderboardReward[] GetDailyBattleRewards()
    {
        if (_saveData is null || _saveData.EndDate == default)
            return [];
        if (_battleSystemDatabase.TryGetDailyBattleLeaderboardRewards(_saveData.LeaderboardRewardId, out var table))
            return table.Rewards;
        Log.Error($"Cannot get leader board reward data for reward ID: {_saveData.LeaderboardRewardId}! Returning empty array.");
        return [];
    }

    public bool IsPvpAdReady() => _saveData?.IsPvpAdReady == true;

    public TimeSpan GetAdCooldownTimeRemaining() => _saveData?.AdCooldownTimeRemaining ?? TimeSpan.Zero;

    public void OnOfferAccepted() => _saveData?.SetLastPvpAdTime();

    private ILimitedTimeActivityScheduler Scheduler => _battleSchedulerService.LimitedTimeActivityScheduler;

    private static LeaderboardService.LeaderboardEntry? RowOf(PaidOpponent opponent) => opponent.team.Length == 0 ? null : new()
    {
        PlayerName = opponent.name,
        Rank = opponent.rank,
        Metadata = new() { [IPlayerProfileService.AvatarSaveKeyId] = opponent.avatar, [FighterMetadata.SaveKeyId] = opponent.team },
    };

    private async Task Claim()
    {
        if (!HasPendingRewards)
            return;
        var day = _saveData!;
        var rank = await GetLeaderboardRankAsync();
        // Both can change during the lookup: a reload brings another record, and waiting rewards
        // can lapse.
        if (_saveData != day || !HasPendingRewards)
            return;
        var claim = _actionService.Get<ClaimPvpLeaderboardRewardsStateAction>();
        // The reward ids must be read before Reset, which clears the end date and the table's id;
        // GetDailyBattleRewards would then return an empty array.
        claim.Initialize(ILeaderboardEntryExtensions.GetLeaderboardTier(rank), rank, GetLeaderboardRewardIds(rank));
        _actionService.Dispatch(claim);
        // Reset ends HasPendingRewards, which both bars a second payout and lets SetUpPendingDay
        // install a day announced meanwhile.
        day.Reset();
        SetUpPendingDay();
    }

    private void OnDailyBattleScheduled(DailyBattleScheduledAction action)
    {
        // Stored before the set-up call, because HasPendingRewards compares its end with the saved
        // day's. If battles were counted for a day ending on the 10th and one ending on the 11th
        // is announced, the old day is over at once, and the new one waits for Claim.
        _pendingSchedule = new PendingPvpSchedule(action.DailyBattleId, Scheduler.EndDate);
        SetUpPendingDay();
        _posting.Ask();
    }

    private void SetUpPendingDay()
    {
        if (_pendingSchedule is not { } day || HasPendingRewards)
            return;
        // SetDay clears the counts only when the end differs, so announcing the same day again
        // keeps its battles.
        _saveData?.SetDay(day.Id, day.End, Scheduler.LeaderboardId, _battleSchedulerService.GetLeaderboardRewardId());
        _pendingSchedule = null;
    }

    /// <summary>The table is named after its day was announced. An earlier day keeps its own.</summary>
    private void OnLeaderboardRewardIdSet()
    {
        if (Scheduler.HasActivityScheduled && _saveData?.EndDate == Scheduler.EndDate)
            _saveData.SetLeaderboardRewardId(_battleSchedulerService.GetLeaderboardRewardId());
    }

    /// <summary>From here on the outcome stands: closing the game neither loses a win nor takes back a defeat.</summary>
    private void OnBattleDecided(BattleDecidedAction action)
    {
        if (action.BattleType == BattleType.DailyPvp)
            LeaveOpponent();
        if (action is not { BattleType: BattleType.DailyPvp, Result: { Status: BattleCompletionStatus.Win or BattleCompletionStatus.Loss } result })
            return;
        // Saved before the replay ends, but held back from posting: PostOneByOne stops at the
        // battle in _inReplay until EndReplay clears it.
        _saveData?.Keep(_inReplay = new UnpostedBattle
        {
            isWon = result.Status == BattleCompletionStatus.Win,
            score = result.NumFightersSurvived,
            team = TeamSnapshot.Write(result.PlayerFighterMetaDatas),
        });
    }

    private void OnBattleCompleted(BattleCompletedAction action)
    {
        if (action.Result.Status == BattleCompletionStatus.PvpExpired && _inReplay is { } expired)
            _saveData?.Drop(expired);
        EndReplay();
    }

    /// <summary>
    /// Leaving the battle without a completion also releases the result for posting.
    /// </summary>
    private void OnBattleContextUnloaded(BattleContextUnloadedAction action) => EndReplay();

    private void EndReplay()
    {
        _inReplay = null;
        _posting.Ask();
    }

    /// <summary>What the server does not take is kept for the next attempt, but never for another day's leaderboard.</summary>
    private async Task<bool> PostOneByOne()
    {
        // Goes oldest first, as long as the saved day is the one the scheduler runs now. The
        // battle is compared with _inReplay by identity. False means that a post was not taken and
        // its battle is still first in line; true also covers having nothing to post.
        while (_saveData is { NextToPost: { } battle } day && battle != _inReplay && !HasPendingRewards
            && Scheduler.CurrentActivityScheduledState == LimitedTimeActivityScheduledState.Active && Scheduler.EndDate == day.EndDate)
        {
            if (Scheduler.LeaderboardId is not { Length: > 0 } leaderboardId)
            {
                Log.Error("Completed a Daily PvP Battle but was unable to find a valid Leaderboard Id. Not posting a score.");
                day.Drop(battle);
                return true;
            }
            var end = day.EndDate;
            var team = new Dictionary<string, string> { [FighterMetadata.SaveKeyId] = battle.team };
            // The record is read anew with every tower that is loaded meanwhile.
            if (!await _leaderboardFactory.Instance.PostUserScore(leaderboardId, battle.score, team))
                return false;
            // If the day has changed, the battle must not count for the new one. Otherwise the
            // oldest battle is fetched again, because Drop removes by identity and a reloaded
            // record holds other objects.
            if (_saveData?.EndDate != end || _saveData.NextToPost is not { } posted)
                return true;
            _saveData.CountBattle(posted);
            // At once, or a crash would post it a second time.
            _serializationService.TrySerializeSavedData();
            _actionService.Dispatch<DailyBattleCountedAction>();
        }
        return true;
    }

    private void OnAdWatchRewarded(AdWatchRewardedAction action)
    {
        if (action.TriggeredAdLocation == AdTriggerLocation.PvpEnergyAd)
            OnOfferAccepted();
    }

    private readonly record struct PendingPvpSchedule(string Id, DateTime End);
}
