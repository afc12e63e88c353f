namespace Vessick.BattleSystem.Simulation;

/// <summary>Fills the database of battles and fighters.</summary>
public class LoadBattleSystemDatabaseLoadPhase(IResolver resolver, Func<BattleSystemDatabaseData?>? dataRetrieveFunc) : ConstructedLoadPhase
{
    private readonly BattleSystemDatabase? _database = resolver.Resolve<IBattleSystemDatabase>() as BattleSystemDatabase;
    private Func<BattleSystemDatabaseData?>? _dataRetrieveFunc = dataRetrieveFunc;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        _database!.SetData(_dataRetrieveFunc?.Invoke());
        _database.Initialize(progress => onProgress?.Invoke(this, progress), () => onComplete?.Invoke(this));
    }

    public override void CancelLoad() => _dataRetrieveFunc = null;
    public override void Cleanup() => _dataRetrieveFunc = null;
}
