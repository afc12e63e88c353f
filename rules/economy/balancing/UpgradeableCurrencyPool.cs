namespace Vessick.Balancing;

/// <summary>Tells the store which cards a stage offers.</summary>
public class UpgradeableCurrencyPool(string instanceId, string staticDataId) : IUpgradeableCurrencyPool
{
    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private IUpgradeableCurrencyPoolData _upgradeableCurrencyPoolData = null!;

    public string instanceId => _instanceId;
    public string staticDataId => _staticDataId;
    public IUpgradeableCurrencyPoolData upgradeableCurrencyPoolData => _upgradeableCurrencyPoolData;

    public void Inject(IResolver resolver) => _upgradeableCurrencyPoolData = resolver.Resolve<IUpgradeableCurrencyPoolData>(staticDataId);

    public void Initialize()
    {
    }

    public void Cleanup(IEntityLoaderService entityLoaderService) => _upgradeableCurrencyPoolData = null!;

    public bool IsValidForStage(string stageId) => _upgradeableCurrencyPoolData.IsValidForStage(stageId);
}
