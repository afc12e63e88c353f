/*
 * Finds the battle records among the system assets for the battle tests: the database record and
 * the one trigger asset.
 */
using Marrowby.Assets;
using Vessick.BattleSystem.Simulation;

namespace Tests.Battles;

/// <summary>The designers' records of the battles.</summary>
public static class BattleContent
{
    public static BattleSystemDatabaseData Load()
    {
        // The folder databases must be registered before the lookup below.
        FolderDatabases.Register(Assets.System);
        return (BattleSystemDatabaseData)Assets.System.Find("database:battle")!;
    }

    public static BattleTriggerDatabaseAsset Triggers => Assets.System.Records("battle").OfType<BattleTriggerDatabaseAsset>().Single();
}
