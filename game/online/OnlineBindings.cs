namespace Vessick.DependencyInjection;

/// <summary>Binds what the backend brings into the game.</summary>
public static class OnlineBindings
{
    public static void BindServices(IBinder binder)
    {
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(NetworkConnectionStatusInitialisedAction),
            typeof(NetworkConnectionStatusChangedAction),
            typeof(ReportNetworkConnectionResultAction),
            typeof(NetworkConnectivityRequestAction),
            typeof(NetworkConnectivityRetryAction),
            typeof(CloudSavesDisabledAction),
            typeof(CloudSavesFileConflictAction));
}
