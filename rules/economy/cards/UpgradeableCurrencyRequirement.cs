/*
 * Pairs the id of a card with a level as stored data; it does no comparing itself, so whoever
 * reads it must look up the card and test its level.
 */
namespace Plovent.Framework;

/// <summary>Asks for a card of at least a certain level.</summary>
[Record]
public class UpgradeableCurrencyRequirement
{
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string _upgradeableCurrencyId = "";
    [Stored] private int _upgradeableCurrencyLevel;

    public UpgradeableCurrencyRequirement() { }

    public UpgradeableCurrencyRequirement(string upgradeableCurrencyId, int upgradeableCurrencyLevel)
    {
        _upgradeableCurrencyId = upgradeableCurrencyId;
        _upgradeableCurrencyLevel = upgradeableCurrencyLevel;
    }

    public string upgradeableCurrencyId => _upgradeableCurrencyId;
    public int upgradeableCurrencyLevel => _upgradeableCurrencyLevel;
}
