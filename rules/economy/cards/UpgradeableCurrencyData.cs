/*
 * Holds the stored settings of a card: the price of each step and its modifiers. The entry at
 * index n is the price of going from level n to n + 1, so the number of entries is also the
 * highest level. Each entry lists requirements, and UpgradeRequirement weighs one of them against
 * the amount the player holds. Faults in these settings are logged, and the call still returns an
 * answer.
 */
namespace Plovent.Implementation;

/// <summary>What the designers say about a card: the price of each level and what it modifies.</summary>
[Record]
public class UpgradeableCurrencyData : CurrencyData, IUpgradeableCurrencyData
{
    [Stored] private UpgradeLevelData[] _upgradeLevelDatas = [];
    [Stored] private ModifierData[] _upgradeableCurrencyModifierDatas = [];

    public UpgradeableCurrencyData()
    {
    }

    public UpgradeableCurrencyData(string id, UpgradeLevelData[]? upgradeLevelDatas = null, ModifierData[]? modifierDatas = null,
        string? rarityId = null, string[]? tagIds = null, bool isContentSpecific = true, double customExchangeValue = 0)
        : base(id, rarityId, tagIds, isContentSpecific, customExchangeValue)
    {
        // Omitted arrays become empty ones, so the length checks and loops that read them need no
        // null test.
        _upgradeLevelDatas = upgradeLevelDatas ?? [];
        _upgradeableCurrencyModifierDatas = modifierDatas ?? [];
    }

    public IUpgradeLevelData[] upgradeLevelDatas => _upgradeLevelDatas;
    public IModifierData[] modifierDatas => _upgradeableCurrencyModifierDatas;

    /// <summary>
    /// With three entries, level 2 gives the last price, while -1 and 3 give null. With no entries
    /// the fault is logged and the result is null for every level.
    /// </summary>
    public IUpgradeLevelData? GetUpgradeDataForLevel(int level)
    {
        if (_upgradeLevelDatas.Length == 0)
            PloventLog.LogException(new DataException($"Zero length Upgrade Requirements found in Upgradeable Currency <b>{id}</b>"));
        return level < 0 || level >= _upgradeLevelDatas.Length ? null : _upgradeLevelDatas[level];
    }

    /// <summary>
    /// The entity gets the id of these settings, by which UpgradeableCurrency.Inject resolves them
    /// again.
    /// </summary>
    public override IEntity CreateEntity(string instanceId) => new UpgradeableCurrency(instanceId, id);

    public override ISavedData CreateSavedData(string savedId) => new UpgradeableCurrencySavedData(savedId);
}

/// <summary>The price of one step of a card.</summary>
[Record]
public class UpgradeLevelData : IUpgradeLevelData
{
    [Stored] private UpgradeRequirement[] _upgradeRequirements = [];

    public UpgradeLevelData()
    {
    }

    /// <summary>
    /// Called without arguments, it makes a step with no requirements, which CanUpgrade of the card
    /// lets through.
    /// </summary>
    public UpgradeLevelData(params UpgradeRequirement[] upgradeRequirements) => _upgradeRequirements = upgradeRequirements;

    public IUpgradeRequirement[] upgradeRequirements => _upgradeRequirements;
}

/// <summary>An amount of one currency that a step of a card costs.</summary>
[Record]
public class UpgradeRequirement : IUpgradeRequirement
{
    [Stored, GuidReference(typeof(ICurrencyData))] private string _requirementId = "";
    [Stored] private double _requiredAmount;

    public UpgradeRequirement()
    {
    }

    public UpgradeRequirement(string requirementId, double requiredAmount)
    {
        _requirementId = requirementId;
        _requiredAmount = requiredAmount;
    }

    public string requirementId => _requirementId;
    public double requiredAmount => _requiredAmount;

    /// <summary>
    /// Holding exactly the required amount is enough: 100 of 100 passes, 99 does not.
    /// </summary>
    public bool CanUpgrade(double playerCurrencyAmount)
    {
        CheckAmount();
        return playerCurrencyAmount >= _requiredAmount;
    }

    /// <summary>
    /// The share of the price already held, for example 30 of 120 gives 0.25. Clamping keeps a
    /// surplus at 1, so 300 of 120 does not go beyond it. The division is done in double and
    /// narrowed to float afterwards.
    /// </summary>
    public float GetUpgradeProgression(double playerCurrencyAmount)
    {
        CheckAmount();
        return Math.Clamp((float)(playerCurrencyAmount / _requiredAmount), 0f, 1f);
    }

    /// <summary>
    /// Only logs, so the calculation in the caller goes on with the amount as it is.
    /// </summary>
    private void CheckAmount()
    {
        if (_requiredAmount <= 0)
            PloventLog.LogException(new InvalidUpgradeRequirementException("Required Amount must be greater than 0"));
    }
}

/// <summary>A fault around the levels of a card. Reported, not thrown.</summary>
public class UpgradeException : Exception
{
    public UpgradeException(string message) : base(message) { }

    public UpgradeException(string message, Exception innerException) : base(message, innerException) { }
}

/// <summary>
/// Created by CheckAmount for a required amount of 0 or less, and passed to the log.
/// </summary>
public class InvalidUpgradeRequirementException(string message) : UpgradeException(message);

[Record]
public class UpgradeableCurrencyDataAsset : RecordAsset<UpgradeableCurrencyData>;
