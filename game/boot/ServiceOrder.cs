namespace Vessick.DependencyInjection;

/// <summary>
/// The orders in which the services start and are cleaned up. They weave through all subsystems, so they stand in one place:
/// a service finds whatever it listens to already started.
/// </summary>
public static class ServiceOrder
{
    /// <summary>First to start and last to go, in the same order both times.</summary>
    private static readonly Type[] Framework =
    [
        typeof(ActivityTrackingService),
        typeof(IActionService),
        typeof(ICurrencyService),
        typeof(IDataLoaderService),
        typeof(IEconomyService),
        typeof(IEntityLoaderService),
        typeof(IEventService),
        typeof(IModifierService),
        typeof(IProjectionService),
        typeof(IRandomService),
        typeof(IRewardService),
        typeof(ISaveFileManager),
        typeof(ITagService),
        typeof(ITimerService),
        typeof(ITrackService),
        typeof(ITradeService),
        typeof(SerializationService),
    ];

    public static IReadOnlyList<Type> Start { get; } =
    [
        .. Framework,

        typeof(IPlotPointDataProvider),
        typeof(IPlotPointService),
        typeof(IUserAuthenticationService),
        typeof(IRemoteConfigService),
        typeof(IAnalyticsService),

        typeof(BattleTeamStatsDisplayController),
        typeof(IBattleTriggerService),
        typeof(IFighterSelectionController),
        typeof(IBattleProgressService),

        typeof(IFTUEProgressService),
        typeof(IUIFlowService),
        typeof(IGoalTypeService),
        typeof(IPurchasingService),
        typeof(IOfferService),
        typeof(IRateGameService),
        typeof(ICloudSavesCacheService),
        typeof(ICloudSavesService),
        typeof(IEventLeaderboardSubmissionCacheService),
        typeof(IGameEventSchedulerService),
        typeof(IRemoteEventSerializerService),
        typeof(IEventConductorService),
        typeof(INetworkConnectionStatusService),
        typeof(IThemeLocalizationService),
        typeof(ILocalNotificationService),
        typeof(IOfflineActivityService),
        typeof(IFactory<ILeaderboardService>),
        typeof(EventLeaderboardController),
        typeof(IDailyBattleSchedulerService),
        typeof(ScheduleRenewalService),
        typeof(EventPlaceService),
        typeof(ICreditToolService),
        typeof(ICustomAttributeService),

        typeof(IEnergyService),
        typeof(IPvpService),

        typeof(IPlayerProfileService),
        typeof(ICurrencyProgressService),
        typeof(IMemoryWatcherService),
        typeof(IFloatingAdService),
        typeof(IGeneratorService),
        typeof(IIAPProcessPurchaseResultService),
        typeof(IExplainerDataService),
        typeof(IDoinkerService),
    ];

    public static IReadOnlyList<Type> Cleanup { get; } =
    [
        typeof(IGeneratorService),
        typeof(IFloatingAdService),
        typeof(IDoinkerService),
        typeof(IExplainerDataService),
        typeof(IIAPProcessPurchaseResultService),
        typeof(IMemoryWatcherService),
        typeof(ICurrencyProgressService),
        typeof(IPlayerProfileService),

        typeof(IPvpService),
        typeof(IEnergyService),

        typeof(ICustomAttributeService),
        typeof(ScheduleRenewalService),
        typeof(EventPlaceService),
        typeof(IDailyBattleSchedulerService),
        typeof(EventLeaderboardController),
        typeof(IFactory<ILeaderboardService>),
        typeof(ICreditToolService),
        typeof(IOfflineActivityService),
        typeof(IThemeLocalizationService),
        typeof(INetworkConnectionStatusService),
        typeof(IEventConductorService),
        typeof(IRemoteEventSerializerService),
        typeof(IGameEventSchedulerService),
        typeof(IEventLeaderboardSubmissionCacheService),
        typeof(ICloudSavesService),
        typeof(ICloudSavesCacheService),
        typeof(IRemoteConfigService),
        typeof(IRateGameService),
        typeof(IOfferService),
        typeof(IPurchasingService),
        typeof(IGoalTypeService),
        typeof(IUIFlowService),
        typeof(IFTUEProgressService),

        typeof(IContentAssetDatabaseProvider),
        typeof(ILocalNotificationService),

        typeof(IBattleTriggerService),
        typeof(IBattleProgressService),
        typeof(IFighterSelectionController),
        typeof(BattleTeamStatsDisplayController),

        typeof(IAnalyticsService),
        typeof(IUserAuthenticationService),
        typeof(IPlotPointService),
        typeof(IPlotPointDataProvider),

        .. Framework,
    ];

    /// <summary>Bound services that one of the lists lacks: they would never start, or never end. Passive ones have no need of either.</summary>
    public static IEnumerable<Type> Forgotten(IEnumerable<IBinding> bindings) => bindings
        .Where(static binding => binding.provider?.instanceType is { } type && type.IsAssignableTo(typeof(IService)) && !type.IsAssignableTo(typeof(PassiveService)))
        .GroupBy(static binding => binding.provider!.instanceType!, static binding => binding.contractType)
        .Where(static contracts => !contracts.Any(Start.Contains) || !contracts.Any(Cleanup.Contains))
        .Select(static service => service.Key);
}
