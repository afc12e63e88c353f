using System.Globalization;

namespace Vessick.BattleSystem.Pvp
{
    /// <summary>Battles against other players' teams, their rewards and their rewarded ad.</summary>
    public interface IPvpService : ICustomSaveDataService
    {
        bool HasPendingRewards { get; }
        int NumBattlesPlayed { get; }
        Task ClaimRewardsAsync();
        Task<PvpMatchData> QueueAsync();
        Task<IReadOnlyList<string>> GetLeaderboardRewardIdsForRankAsync();
        Task<int> GetLeaderboardRankAsync();

        /// <summary>What a rank pays; one beyond all tiers gets the lowest.</summary>
        IReadOnlyList<string> GetLeaderboardRewardIds(int rank);

        LeaderboardReward[] GetDailyBattleRewards();
        bool IsPvpAdReady();
        TimeSpan GetAdCooldownTimeRemaining();
    }

    /// <summary>An opponent found for the player.</summary>
    public readonly record struct PvpMatchData(string OpponentName, int OpponentRank, Sprite? OpponentAvatar, IBattleData BattleData)
    {
        /// <summary>A bot has no rank, and its name in the player's language.</summary>
        public string ShownName => OpponentRank < 0 ? QvTranslation.Get("UIStatic/DailyBattlePanel/Bot") : OpponentName;
    }

    /// <summary>Finds a team for the player to fight against.</summary>
    public interface IPvpMatchmaker : IInjectable
    {
        Task<MatchmakingResult> GetOpponentsAsync(string leaderboardId, IBattleData templateBattleData, int numberOfWins);
    }

    /// <summary>The team by lane; a bot has the rank -1.</summary>
    public readonly record struct MatchmakingResult(
        string OpponentName, int OpponentRank, IReadOnlyList<IFighterData?> OpponentFighters, Sprite? Avatar, int MainOpponentIndex);

    /// <summary>Schedules the day's battle.</summary>
    public interface IDailyBattleSchedulerService : ILimitedTimeActivitySchedulerService
    {
        event Action? LeaderboardRewardIdSet;

        void TrySetLeaderboardRewardId(string? leaderboardRewardId);
        string GetLeaderboardRewardId();
    }

    /// <summary>What the places on the day's leaderboard pay, the best tier first.</summary>
    [Record]
    public class DailyBattleLeaderboardRewards : DataAsset
    {
        [Stored] private LeaderboardReward[] _rewards = [];

        public string Id => Name;
        public LeaderboardReward[] Rewards => _rewards;
    }

    /// <summary>Corrects a result when the battle's occasion has passed meanwhile.</summary>
    public interface IBattleResultValidator
    {
        bool Validate(ref BattleResult? battleResult);
    }

    public class PvpBattleRequestedAction : BattleRequestedAction
    {
        public PvpBattleRequestedAction() => _typesToDispatchAs = [typeof(PvpBattleRequestedAction), typeof(BattleRequestedAction)];
        public PvpMatchData MatchData { get; private set; }

        public void Initialize(BattleType battleType, PvpMatchData matchData)
        {
            Initialize(battleType, matchData.BattleData);
            MatchData = matchData;
        }

        public override void ResetAction()
        {
            base.ResetAction();
            MatchData = default;
        }
    }

    public class ClaimPvpLeaderboardRewardsStateAction : GrantRewardStateAction
    {
        private string[] _leaderboardRewardIds = [];

        public ClaimPvpLeaderboardRewardsStateAction() =>
            _typesToDispatchAs = [typeof(ClaimPvpLeaderboardRewardsStateAction), typeof(GrantRewardStateAction)];

        public int leaderboardTier { get; private set; }
        public int leaderboardRank { get; private set; }

        public void Initialize(int leaderboardTier, int leaderboardRank, IReadOnlyList<string> leaderboardRewardIds)
        {
            this.leaderboardTier = leaderboardTier;
            this.leaderboardRank = leaderboardRank;
            _leaderboardRewardIds = [.. leaderboardRewardIds];
        }

        public override void Apply() => GrantRewards(_leaderboardRewardIds, _randomService.GetRandomSeed(), "mainGame",
            "pvpLeaderboardReward", leaderboardRank.ToString(CultureInfo.InvariantCulture), "");

        public override void ResetAction()
        {
            base.ResetAction();
            _leaderboardRewardIds = [];
        }
    }
}

namespace Vessick.Simulation
{
    /// <summary>What happens to the day's battle.</summary>
    public abstract class DailyBattleAction : BaseAction
    {
        public override void ResetAction() { }
    }

    public class DailyBattleScheduledAction : DailyBattleAction
    {
        public string DailyBattleId { get; private set; } = null!;

        public void Initialize(string dailyBattleId) => DailyBattleId = dailyBattleId;
        public override void ResetAction() => DailyBattleId = null!;
    }

    public class DailyBattleScheduleStateChangeAction : DailyBattleAction
    {
        public LimitedTimeActivityScheduledState State { get; private set; }

        public void Initialize(LimitedTimeActivityScheduledState state) => State = state;
        public override void ResetAction() => State = LimitedTimeActivityScheduledState.NoActivity;
    }

    public class DailyBattleOpponentFoundAction : DailyBattleAction;

    /// <summary>The server has taken a battle's score, some time after the player left it.</summary>
    public class DailyBattleCountedAction : DailyBattleAction;
}
