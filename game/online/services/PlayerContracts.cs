namespace Vessick.Networking;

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
