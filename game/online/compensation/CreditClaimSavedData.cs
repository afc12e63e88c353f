using System.Text.Json;

namespace Vessick.Networking;

/// <summary>
/// The credit of one type that the player wants to have, from the press until it is paid. The game may end, or the line break, before the
/// server's answer arrives. The record goes with the tower, so that only the one that an account keeps is paid.
/// </summary>
[Record]
public class CreditClaimSavedData : BaseSavedData
{
    [Stored] private string _reward = "";

    public CreditClaimSavedData() { }

    public CreditClaimSavedData(string savedId) : base(savedId) { }

    public bool IsOpen => _reward.Length > 0;

    public static CreditClaimSavedData Load(CreditType type, IResolver resolver)
    {
        var claim = new CreditClaimSavedData("CreditClaim" + type);
        claim.Inject(resolver);
        return claim;
    }

    public bool IsFor(CreditToolReward reward) => _reward == JsonSerializer.Serialize<object>(reward);

    public CreditToolReward? GetReward() => IsOpen ? JsonSerializer.Deserialize<GlobalCreditToolReward>(_reward) : null;

    public void Begin(CreditToolReward reward) => Set(JsonSerializer.Serialize<object>(reward));

    public void End() => Set("");

    private void Set(string reward)
    {
        _reward = reward;
        Save();
    }
}
