namespace Vessick.Balancing;

/// <summary>A weapon card and the fighter card it belongs to.</summary>
[Record]
public class WeaponUpgradeableCurrencyData : UpgradeableCurrencyData, IWeaponUpgradeableCurrencyData
{
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string _garvanUpgradeableCurrencyId = "";
    [Stored] private bool _isFtueWeapon;

    public WeaponUpgradeableCurrencyData()
    {
    }

    public WeaponUpgradeableCurrencyData(string id, string garvanUpgradeableCurrencyId, bool isFtueWeapon, UpgradeLevelData[]? upgradeLevelDatas = null,
        ModifierData[]? modifierDatas = null, string? rarityId = null, string[]? tagIds = null, bool isContentSpecific = true, double customExchangeValue = 0)
        : base(id, upgradeLevelDatas, modifierDatas, rarityId, tagIds, isContentSpecific, customExchangeValue)
    {
        _garvanUpgradeableCurrencyId = garvanUpgradeableCurrencyId;
        _isFtueWeapon = isFtueWeapon;
    }

    public string garvanUpgradeableCurrencyId => _garvanUpgradeableCurrencyId;
    public bool isFtueWeapon => _isFtueWeapon;

    public override IEntity CreateEntity(string instanceId) => new WeaponUpgradeableCurrency(instanceId, id);
}

/// <summary>The cards that the store may offer in one stage, or in all.</summary>
[Record]
public class UpgradeableCurrencyPoolData : IUpgradeableCurrencyPoolData
{
    [Stored] private string _id = "";
    [Stored] private bool _isContentSpecific;
    [Stored, GuidReference(typeof(IUpgradeableCurrencyData))] private string[] _currencyIds = [];
    [Stored, GuidReference(typeof(IStageData))] private string _associatedStageID = "";
    [Stored] private bool isValidForAnyStage;

    public UpgradeableCurrencyPoolData()
    {
    }

    public UpgradeableCurrencyPoolData(string id, bool isContentSpecific, string[] currencyIds, string associatedStageID, bool isValidForAnyStage)
    {
        _id = id;
        _isContentSpecific = isContentSpecific;
        _currencyIds = currencyIds;
        _associatedStageID = associatedStageID;
        this.isValidForAnyStage = isValidForAnyStage;
    }

    public string id => _id;
    public bool isContentSpecific => _isContentSpecific;
    public string[] CurrencyIds => _currencyIds;
    public string AssociatedStageID => _associatedStageID;

    public bool IsValidForStage(string stageId) => isValidForAnyStage || _associatedStageID == stageId;

    public IEntity CreateEntity(string instanceId) => new UpgradeableCurrencyPool(instanceId, _id);
}

[Record]
public class WeaponUpgradeableCurrencyDataAsset : RecordAsset<WeaponUpgradeableCurrencyData>;

[Record]
public class UpgradeableCurrencyPoolDataAsset : RecordAsset<UpgradeableCurrencyPoolData>;
