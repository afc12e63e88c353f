namespace Vessick.Presentation;

/// <summary>Holds the team that is being chosen for a battle.</summary>
public class FighterSelectionController : PassiveService, IFighterSelectionController
{
    public void OnBattleContextLoaded(IBattleData battleData) { }
}
