using Vessick.BattleSystem.Simulation;

namespace Tests.Battles;

/// <summary>The designers' records of the battles.</summary>
public static class BattleContent
{
    public static BattleSystemDatabaseData Load()
    {
        var records = Assets.System.Records("battle");
        var data = records.OfType<BattleSystemDatabaseData>().Single();
        data.Gather(records);
        return data;
    }

    public static BattleTriggerDatabaseAsset Triggers => Assets.System.Records("battle").OfType<BattleTriggerDatabaseAsset>().Single();
}
