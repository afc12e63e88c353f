/*
 * Adds a level, starting at 0, to the saved data of a currency. Upgrade raises it by one and saves
 * without looking at price or highest level, so the caller must check first.
 */
namespace Plovent.Implementation;

/// <summary>The copies the player holds of a card, and its level.</summary>
[Record]
public class UpgradeableCurrencySavedData : CurrencySavedData, IUpgradeableCurrencySavedData
{
    [Stored] private int _upgradeLevel;

    public UpgradeableCurrencySavedData()
    {
    }

    public UpgradeableCurrencySavedData(string savedId) : base(savedId)
    {
    }

    public int upgradeLevel => _upgradeLevel;

    public virtual void Upgrade()
    {
        _upgradeLevel++;
        Save();
    }

    public override void Reset()
    {
        _upgradeLevel = 0;
        base.Reset();
    }
}
