namespace Vessick.DependencyInjection;

/// <summary>Binds what the backend brings into the game.</summary>
public static class OnlineBindings
{
    public static void BindServices(IBinder binder)
    {
        var cloudSaves = new CloudSavesService();
        binder.BindInstance<ICloudSavesService>(cloudSaves);
        binder.BindInstance<ISaveMirror>(cloudSaves);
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
        binder.BindService<IDailyBattleSchedulerService, DailyBattleSchedulerService>();
        binder.BindService<IPvpMatchmaker, LeaderboardMetadataMatchmaker>();
        binder.BindService<IPvpService, PvpService>();
    }

    public static void BindActions(IBinder binder) =>
        binder.BindActions(
            typeof(NetworkConnectionStatusInitialisedAction),
            typeof(NetworkConnectionStatusChangedAction),
            typeof(ReportNetworkConnectionResultAction),
            typeof(NetworkConnectivityRequestAction),
            typeof(NetworkConnectivityRetryAction),
            typeof(CloudSavesDisabledAction),
            typeof(CloudSavesFileConflictAction),
            typeof(DailyBattleScheduledAction),
            typeof(DailyBattleScheduleStateChangeAction),
            typeof(DailyBattleOpponentFoundAction),
            typeof(DailyBattleCountedAction),
            typeof(PvpBattleRequestedAction),
            typeof(ClaimPvpLeaderboardRewardsStateAction));
}
