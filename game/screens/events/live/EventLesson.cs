namespace Vessick.Presentation;

/// <summary>A lesson that waits until the footer invites the player into an event, which it does only with a connection.</summary>
[Record]
public class EventLessonFlowItemData : CompositeFTUEFlowItemData
{
    public override bool IsDue(IResolver resolver) =>
        base.IsDue(resolver)
        && resolver.Resolve<INetworkConnectionStatusService>().HasConnection
        && EventPromptDisplay.Decide(resolver) == EventPromptState.EnterEvent;
}

/// <summary>Fires at the end of a load, and after it whenever the connection comes back.</summary>
[Record]
public class LoadedOrReconnectedTrigger : Marrowby.UIFlow.AsyncLoadCompleteTrigger
{
    private bool _isLoaded;

    protected override void Listen()
    {
        _isLoaded = false;
        base.Listen();
        ListenTo<NetworkConnectionStatusChangedAction>(OnConnectionChanged);
    }

    protected override void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        _isLoaded = true;
        base.OnAsyncLoadComplete(action);
    }

    private void OnConnectionChanged(NetworkConnectionStatusChangedAction action)
    {
        if (_isLoaded && action.IsConnected && ShouldTrigger())
            Fire();
    }
}
