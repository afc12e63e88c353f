namespace Vessick.Networking;

public enum CreditType
{
    None = 0,
    Individual = 1,
    Global = 2,
}

/// <summary>What a player gets to make up for something that went wrong.</summary>
public class CreditToolReward : IEquatable<CreditToolReward>
{
    /// <summary>The text is a term, to be translated.</summary>
    public bool UseI2LocForPanelText { get; set; }
    public bool UseI2LocForPanelTitle { get; set; }
    public string PanelText { get; set => field = value ?? ""; } = "";
    public string PanelTitle { get; set => field = value ?? ""; } = "";

    /// <summary>Amounts by currency id.</summary>
    public Dictionary<string, double> RewardValue { get; set => field = value ?? []; } = [];

    /// <summary>Whether the player would read and get the same.</summary>
    public bool Equals(CreditToolReward? other) => other is not null
        && (UseI2LocForPanelText, UseI2LocForPanelTitle, PanelText, PanelTitle) == (other.UseI2LocForPanelText, other.UseI2LocForPanelTitle, other.PanelText, other.PanelTitle)
        && RewardValue.Count == other.RewardValue.Count && RewardValue.All(other.RewardValue.Contains);

    public override bool Equals(object? obj) => Equals(obj as CreditToolReward);

    public override int GetHashCode() => HashCode.Combine(PanelTitle, PanelText);

    public void Cleanup()
    {
        (UseI2LocForPanelText, UseI2LocForPanelTitle, PanelText, PanelTitle) = (false, false, "", "");
        RewardValue.Clear();
    }
}

/// <summary>A credit for everybody; each player can claim an id once.</summary>
public class GlobalCreditToolReward : CreditToolReward
{
    public string? Id { get; set; }
}
