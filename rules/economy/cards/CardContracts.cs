namespace Plovent.Framework;

/// <summary>Something that climbs levels, each of which has a price.</summary>
public interface IUpgradeable
{
    IUpgradeableSavedData upgradeableSavedData { get; }
    string upgradeableId { get; }
    int level { get; }
    int maxLevel { get; }
    bool isMaxLevel { get; }

    IUpgradeLevelData? GetLevelUpgradeData(int level);
    bool CanUpgrade();
    void Upgrade();
}

public interface IUpgradeableSavedData : ISavedData
{
    int upgradeLevel { get; }

    void Upgrade();
}

public interface IUpgradeableData
{
    IUpgradeLevelData[] upgradeLevelDatas { get; }

    /// <summary>What the step from this level to the next asks for; none below 0 and from the last level on.</summary>
    IUpgradeLevelData? GetUpgradeDataForLevel(int level);
}

public interface IUpgradeLevelData
{
    IUpgradeRequirement[] upgradeRequirements { get; }
}

public interface IUpgradeRequirement
{
    string requirementId { get; }
    double requiredAmount { get; }

    bool CanUpgrade(double playerCurrencyAmount);
    float GetUpgradeProgression(double playerCurrencyAmount);
}

/// <summary>A card: a currency that counts copies, climbs levels and, once obtained, modifies other entities.</summary>
public interface IUpgradeableCurrency : ICurrency, IUpgradeable, IModifier
{
    IUpgradeableCurrencyData upgradeableCurrencyData { get; }
    IUpgradeableCurrencySavedData upgradeableCurrencySavedData { get; }
    bool IsCharacter { get; }
    bool IsGenerator { get; }
    bool IsCollector { get; }
    bool IsPrizeCharacter { get; }
}

public interface IUpgradeableCurrencyData : ICurrencyData, IUpgradeableData, IModifierDataCollection;

public interface IUpgradeableCurrencySavedData : ICurrencySavedData, IUpgradeableSavedData;
