namespace Vessick.Presentation;

/// <summary>Asks for a rating. Every way out but its main button is a "not now".</summary>
public class RateGamePanel : WiredPanel, IInjectable, IComesUnasked
{
    [Stored] public BaseButton confirmButton = null!;
    [Stored] public BaseButton declineButton = null!;

    private IRateGameService _rateGameService = null!;
    private bool _isAnswered;

    public void Inject(IResolver resolver)
    {
        _rateGameService = resolver.Resolve<IRateGameService>();
        _rateGameService.RateGameData = RateGameManager.Instance?.GetRateGameData();
        _rateGameService.InitializeResets();
    }

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(confirmButton, () => Answer(_rateGameService.ShowRateGamePanel));
        Wires.Add(declineButton, HandleCloseButton);
    }

    protected override void OnShow() => _isAnswered = false;

    protected override void ClosePanel() => Answer(_rateGameService.DeclineShowRateGamePanel);

    private void Answer(Action answer)
    {
        if (_isAnswered)
            return;
        _isAnswered = true;
        base.ClosePanel();
        answer();
    }
}

/// <summary>Asks for a rating, unless the player has answered while the question waited for its turn.</summary>
[Record]
public class RatePromptFlowItemData : FlowItemData<RatePromptFlowItem>;

public class RatePromptFlowItem : PanelStepFlowItem<RatePromptFlowItemData, RateGamePanel>
{
    protected override void Show(RateGamePanel panel)
    {
        if (Resolver.Resolve<IRateGameService>().CanShowPrompt())
            base.Show(panel);
        else
            Complete();
    }
}
