namespace Vessick.Presentation;

/// <summary>A lock that also opens for who has met a certain battle, or is far up the tower.</summary>
public class LockedBattleFeatureButton : LockedFeatureButton
{
    public const int stageIndexAfterPvPFtue = 6;

    [Stored] public BattleDataAsset? battleDataToUnlock;

    private IBattleProgressService? _battleProgressService;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
    }

    public override void Eject()
    {
        _battleProgressService = null;
        base.Eject();
    }

    protected override void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        if (_battleProgressService?.HasSeenBattle(battleDataToUnlock?.Id ?? "") == true || QvPlayerPrefs.GetInt(ProgressPrefs.CurrentStageIndex) >= stageIndexAfterPvPFtue)
            SelfDestruct();
        else
            base.OnAsyncLoadComplete(action);
    }
}
