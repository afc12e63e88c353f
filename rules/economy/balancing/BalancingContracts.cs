namespace Vessick.Balancing;

/// <summary>Data of a weapon card, which belongs to a fighter card.</summary>
public interface IWeaponUpgradeableCurrencyData : IUpgradeableCurrencyData
{
    string garvanUpgradeableCurrencyId { get; }

    /// <summary>A weapon of the first battle: it counts as obtained from the start.</summary>
    bool isFtueWeapon { get; }
}

public interface IUpgradeableCurrencyPoolData : IEntityData
{
    string[] CurrencyIds { get; }
    string AssociatedStageID { get; }

    bool IsValidForStage(string stageId);
}

/// <summary>The cards that the store offers in a stage.</summary>
public interface IUpgradeableCurrencyPool : IEntity
{
    IUpgradeableCurrencyPoolData upgradeableCurrencyPoolData { get; }

    bool IsValidForStage(string stageId);
}
