namespace Vessick.BattleSystem.Simulation;

/// <summary>All battle triggers of the game; of several that can fire on a stage, the first does.</summary>
[Record]
public class BattleTriggerDatabase
{
    [Stored] private IBattleTriggerDataAsset[] _battleTriggerDataAssets = [];

    public IReadOnlyList<IBattleTriggerDataAsset> GetBattleTriggerDataAssets() => _battleTriggerDataAssets;
}

[Record]
public class BattleTriggerDatabaseAsset : DataAsset
{
    [Stored] private BattleTriggerDatabase _triggerDatabase = new();

    public IReadOnlyList<IBattleTriggerDataAsset> BattleTriggerData => _triggerDatabase.GetBattleTriggerDataAssets();
}

/// <summary>Brings the designers' triggers into the game when its scene starts.</summary>
public class BattleTriggerCreator : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public BattleTriggerDatabaseAsset? battleTriggerDatabaseAsset;

    public void Inject(IResolver resolver) => resolver.Resolve<IBattleTriggerService>()
        .AddTriggers((battleTriggerDatabaseAsset?.BattleTriggerData ?? []).Select(asset => asset.CreateTrigger()));
}
