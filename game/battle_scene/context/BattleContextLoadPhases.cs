namespace Vessick.BattleSystem.Simulation;

/// <summary>Hands a database its data at once.</summary>
public abstract class SetDatabaseDataLoadPhase<TData>(Func<TData?>? dataRetrieveFunc, Action<TData?> setData) : ConstructedLoadPhase
    where TData : class
{
    private Func<TData?>? _dataRetrieveFunc = dataRetrieveFunc;

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        setData(_dataRetrieveFunc?.Invoke());
        Complete(onProgress, onComplete);
    }

    public override void CancelLoad() => _dataRetrieveFunc = null;
    public override void Cleanup() => _dataRetrieveFunc = null;
}

public class LoadBattleContextDatabaseLoadPhase(IResolver resolver, Func<BattleContextDatabaseData?>? dataRetrieveFunc)
    : SetDatabaseDataLoadPhase<BattleContextDatabaseData>(dataRetrieveFunc, ((BattleContextDatabase)resolver.Resolve<IBattleContextDatabase>()).SetData);

public class LoadTagDatabaseLoadPhase(IResolver resolver, Func<TagDatabaseData?>? dataRetrieveFunc)
    : SetDatabaseDataLoadPhase<TagDatabaseData>(dataRetrieveFunc, ((TagDatabase)resolver.Resolve<ITagDatabase>()).SetData);
