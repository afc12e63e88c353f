namespace Plovent.Tools;

/// <summary>One cheat with its button. What it subscribes to ends with the bus, which a reset replaces.</summary>
public abstract class CanvasDebugTool : Component, IInjectable
{
    [Stored] public FlatButton _button = null!;

    protected IActionService _actionService = null!;

    public virtual void Inject(IResolver resolver) => _actionService = resolver.Resolve<IActionService>();

    public virtual void Initialize(bool active) => Object.Active = active;

    protected override void Created() => _button.Clicked += HandleButtonClick;

    protected override void Destroyed() => _button.Clicked -= HandleButtonClick;

    protected abstract void HandleButtonClick();
}

/// <summary>Opens and closes the drawer of the cheats.</summary>
public class CanvasDebugToggle : Component
{
    [Stored] public Button _toggleButton = null!;

    private List<CanvasDebugTool> _tools = [];
    private bool _toggle;

    protected override void Created()
    {
        _toggleButton.Clicked += HandleToggleButtonClick;
        _tools = Object.FindAllBelow<CanvasDebugTool>(includeInactive: true);
    }

    protected virtual void HandleToggleButtonClick()
    {
        _toggle = !_toggle;
        foreach (var tool in _tools)
            tool.Initialize(_toggle);
    }
}

/// <summary>Grants a reward for nothing.</summary>
public class DebugGrantRewardStateAction : GrantRewardStateAction
{
    private IReward _reward = null!;

    public virtual void Initialize(IReward reward) => _reward = reward;

    public override void Apply() => GrantRewards([_reward.staticDataId], _randomService.GetRandomSeed(), "", Cheats.Subsource, "", "");

    public override void ResetAction()
    {
        base.ResetAction();
        _reward = null!;
    }
}

/// <summary>What several cheats do.</summary>
internal static class Cheats
{
    /// <summary>Tells what a cheat gave from what was earned.</summary>
    public const string Subsource = "debug";

    public static void Grant(this ICurrencyService currencyService, string currencyId, double amount) =>
        currencyService.AddCurrencyAmount(currencyId, amount, "", Subsource, "", "");

    public static CurrencyAmount[] Grant(this IActionService actionService, IReward reward)
    {
        var action = actionService.Get<DebugGrantRewardStateAction>();
        action.Initialize(reward);
        actionService.Dispatch(action, reward);
        return action.payoutResults;
    }

    public static void SwitchContentAndTell(this IStartup startup, string contentId)
    {
        startup.SwitchContent(contentId);
        PloventLog.Log("Debug: Switching to Content " + contentId);
    }
}
