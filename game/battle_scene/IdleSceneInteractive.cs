namespace Vessick.Simulation;

/// <summary>Switches off a part of the tower's scene for as long as a battle lies over it.</summary>
public class IdleSceneInteractive : Component, IInjectable
{
    private IActionService? _actionService;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<BattleContextLoadedAction>(OnBattleContextLoaded, 500);
        _actionService.Subscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded, 500);
    }

    protected override void Destroyed()
    {
        _actionService?.Unsubscribe<BattleContextLoadedAction>(OnBattleContextLoaded);
        _actionService?.Unsubscribe<BattleContextUnloadedAction>(OnBattleContextUnloaded);
        _actionService = null;
    }

    private void OnBattleContextLoaded(BattleContextLoadedAction action) => Object.Active = false;

    private void OnBattleContextUnloaded(BattleContextUnloadedAction action) => Object.Active = true;
}
