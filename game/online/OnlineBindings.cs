namespace Vessick.DependencyInjection;

/// <summary>Binds what the backend brings into the game.</summary>
public static class OnlineBindings
{
    public static void BindServices(IBinder binder)
    {
        binder.BindService<ICloudSavesService, CloudSavesService>();
        binder.BindService<IUserAuthenticationService, UserAuthenticationService>();
        binder.BindService<IRemoteConfigService, RemoteConfigService>();
        binder.BindService<ICloudSavesCacheService, CloudSavesCacheService>();
        binder.BindService<IEventLeaderboardSubmissionCacheService, EventLeaderboardSubmissionCacheService>();
        binder.BindService<INetworkConnectionStatusService, RemoteServiceNetworkConnectionStatusService>();
        binder.BindService<ICreditToolService, CreditToolService>();
        binder.BindService<IFactory<ILeaderboardService>, LeaderboardFactory>();
        binder.BindService<EventLeaderboardController>();
        binder.BindService<ScheduleRenewalService>();
        binder.BindService<EventPlaceService>();
        binder.BindService<IPlayerProfileService, PlayerProfileService>();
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
