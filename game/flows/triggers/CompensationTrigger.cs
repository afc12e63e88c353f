namespace Vessick.Presentation;

/// <summary>Something that makes up for a fault waits for the player; asked at the end of every load run.</summary>
[Record]
public class PlayerCompensationAvailableUIFlowTrigger : GameFlowTrigger
{
    /// <summary>In the order in which they are asked for.</summary>
    [Stored] private CreditType[] playerCreditTypes = [];

    private CreditToolPanel? _creditToolPanel;

    public override void Cleanup()
    {
        _creditToolPanel = null;
        base.Cleanup();
    }

    protected override void Listen()
    {
        _creditToolPanel = PanelManager.Instance?.TryGetPanel<CreditToolPanel>();
        ListenTo<AsyncLoadCompleteAction>(OnAsyncLoadComplete, Resolver.Resolve<IStartup>());
    }

    private async void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        if (_creditToolPanel is { } panel && await ShouldTrigger(panel) && panel == _creditToolPanel)
            Fire();
    }

    private async Task<bool> ShouldTrigger(CreditToolPanel panel)
    {
        if (panel.CheckIfCreditsAlreadyQueued())
            return panel.CheckIfCreditsCanBeResolved();
        var isAnyFound = false;
        foreach (var type in playerCreditTypes)
            isAnyFound |= await panel.CheckForCredit(type);
        return isAnyFound && panel.CheckIfCreditsCanBeResolved();
    }
}
