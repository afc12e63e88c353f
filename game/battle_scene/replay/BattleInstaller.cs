namespace Vessick.Presentation;

/// <summary>Gives the battle scene a container of its own that borrows the game's services, and injects the scene from it.</summary>
[CreateOrder(1)]
public class BattleInstaller : Component
{
    private readonly Container _container = new();
    private readonly Stack<Action> _unbindings = [];
    private IReadOnlyCollection<IContainer> _existingContainers = [];

    /// <summary>False when a service was missing or the scene could not be set up: no battle can be fought in it.</summary>
    public bool IsInstalled { get; private set; }

    public static IReadOnlyCollection<IContainer> FindExistingContainers() => GameHost.Current.Scenes.FindAll<HolmContext>().ConvertAll(static context => context.container);

    protected override void Created()
    {
        _existingContainers = FindExistingContainers();
        Install();
        Inject();
        IsInstalled = true;
    }

    protected override void Destroyed() => Uninstall();

    private void Install()
    {
        Borrow<IActionService>();
        Borrow<IBattleSystem>();
        Borrow<IBattleSystemDatabase>();
        Borrow<IBattleProgressService>();
        Borrow<IFighterService>();
        Borrow<IBattleContextDatabase>();
        Borrow<IFighterSelectionController>();
        Borrow<ICurrencyService>();
        Borrow<ITagDatabase>();
        Borrow<IFTUEProgressService>();
        Borrow<BattleTeamStatsDisplayController>();
        Borrow<IDailyBattleSchedulerService>();
        Borrow<ITimerService>();
    }

    private void Inject()
    {
        var resolver = _container.Resolve<IResolver>();
        foreach (var root in Object.Scene!.Roots)
        {
            root.InjectRecursive(resolver);
            ThemePictures.Dress(root, _existingContainers.Select(static container => container.CurrentContent()?.currentStageId).FirstOrDefault(static id => id is not null));
        }
    }

    private void Uninstall()
    {
        while (_unbindings.TryPop(out var unbind))
            unbind();
    }

    private void Borrow<T>() where T : class
    {
        _container.BindFromExistingContainers<T>(_existingContainers);
        _unbindings.Push(() => _container.Unbind<T>());
    }
}
