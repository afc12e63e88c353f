namespace Vessick.DependencyInjection;

/// <summary>Binds what the battle scene brings into the game.</summary>
public static class BattleSceneBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<IBattleContextDatabase, BattleContextDatabase>();
        binder.BindService<ITagDatabase, TagDatabase>();
        binder.BindService<IFighterSelectionController, FighterSelectionController>();
        binder.BindService<BattleTeamStatsDisplayController>();
    }
}
