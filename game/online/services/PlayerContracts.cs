namespace Vessick.PlayerProfile
{
    /// <summary>How the player appears to others.</summary>
    public interface IPlayerProfileService : IService
    {
        /// <summary>The key under which leaderboard rows carry the picture.</summary>
        const string AvatarSaveKeyId = "PlayerAvatar";

        string? AvatarId { get; }
        bool TryGetAvatar(out Sprite? sprite);
    }
}

namespace Vessick.Networking
{
    public enum CreditType
    {
        None = 0,
        Individual = 1,
        Global = 2,
    }

    /// <summary>What a player gets to make up for something that went wrong.</summary>
    public class CreditToolReward
    {
        public bool UseI2LocForPanelText { get; set; }
        public bool UseI2LocForPanelTitle { get; set; }
        public string PanelText { get; set; } = "";
        public string PanelTitle { get; set; } = "";

        /// <summary>Amounts by currency id.</summary>
        public Dictionary<string, double> RewardValue { get; set; } = [];
    }

    /// <summary>Finds and redeems compensation; it never fails its callers.</summary>
    public interface ICreditToolService : IService
    {
        Task<CreditToolReward?> GetAvailableIndividualReward();
        Task<bool> RedeemIndividualReward(CreditToolReward rewardToRedeem);
        Task<CreditToolReward?> GetAvailableGlobalReward();
        Task<bool> RedeemGlobalReward(CreditToolReward rewardToRedeem);
    }

    /// <summary>Sends event scores in batches.</summary>
    public interface IEventLeaderboardSubmissionCacheService : IService;
}
