using Harrowdell.Networking.AmbrelGameServices;
using Harrowdell.Networking.Interfaces;
using Services;

namespace Vessick.Networking;

/// <summary>Brings the backend's clients up, once for as long as the program runs, and hands them out.</summary>
public static class NetworkInitializer
{
    /// <summary>Templates of the clients, in the order in which these are made.</summary>
    private static readonly string[] ClientTemplates =
    [
        "AnalyticsClient", "AuthenticationClient", "RemoteConfigClient", "CloudSavesClient",
        "CloudCodeClient", "NetworkConnectionCheckerClient", "LeaderboardClient", "CloudCodeLeaderboardClient",
    ];

    private static readonly HostLocal<State> Current = new(() => new State());

    /// <summary>The network layer is up.</summary>
    public static event Action? OnInitialized { add => Current.Value.Initialized += value; remove => Current.Value.Initialized -= value; }

    /// <summary>A client cannot work at all; told once.</summary>
    public static event Action<string>? OnFatalNetworkFailure { add => Current.Value.Failed += value; remove => Current.Value.Failed -= value; }

    /// <summary>The clients are there. Read by other threads, too.</summary>
    public static bool IsInitialized => Current.Value.IsInitialized;

    public static IAnalyticsClient? AnalyticsClient => NexoAnalyticsClient.Instance;
    public static IAuthenticationClient? AuthenticationClient => NexoAuthenticationClient.Instance;
    public static IRemoteConfigClient? RemoteConfigClient => NexoRemoteConfigClient.Instance;
    public static ICloudSavesClient? CloudSavesClient => Current.Value.MockCloudSavesClient ?? NexoCloudSavesClient.Instance;
    public static ICloudCodeClient? CloudCodeClient => NexoCloudCodeClient.Instance;
    public static ILeaderboardClient? LeaderboardClient => NexoLeaderboardClient.Instance;
    public static ILeaderboardClient? CheaterAwareLeaderboardClient => CloudCodeLeaderboardClient.Instance;
    public static IServerUtilityClient? ServerUtilityClient => Current.Value.ServerUtilityClient;
    public static MessagingInstance? MessagingInstance => Current.Value.MessagingInstance;
    public static IMessagingAnalyticsClient? MessagingAnalyticsClient => Current.Value.MessagingAnalyticsClient;
    public static bool MessagingIsActive => MessagingInstance?.MessagingIsInitialized == true;

    /// <summary>May be called again when it failed.</summary>
    public static async Task Initialize()
    {
        Log.Info("NetworkInitializer :: Beginning Network Initialization!");
        var opened = Backend.Current.Open(GamePlatform.GetGameEnvironment().ToNexoEnvironmentName());
        if (!Engine.Assets.System.Open())
            throw new InvalidOperationException("There is no content to make the backend's clients from.");
        // They ask for nothing yet: both can go on side by side.
        await Task.WhenAll(opened, CreateNetworkingClients());
        Current.Value.ServerUtilityClient = new CloudCodeServerUtilityClient();
        var settings = OnlineSettingsData.Current;
        CloudCodeService.UseSettings(settings);
        if (settings.UseMockCloudSaves)
            Current.Value.MockCloudSavesClient = new CloudSaves.LocalMockCloudSavesClient();
        foreach (var client in ErrorHandlers)
        {
            client.OnFatalNetworkingError -= TriggerFatalNetworkingFailureEvent;
            client.OnFatalNetworkingError += TriggerFatalNetworkingFailureEvent;
        }
        Current.Value.IsInitialized = true;
    }

    public static async Task CreateNetworkingClients()
    {
        Log.Info("NetworkInitializer :: Creating Networking clients.");
        // All templates load side by side; the clients come to life in their order.
        var clients = ClientTemplates.Select(name => AddressablePrefabInstantiator.InstantiatePrefabAsync("template:" + name)).ToList();
        foreach (var client in clients)
            (await client).Keep();
        Log.Info("NetworkInitializer :: Done creating Networking clients.");
    }

    public static async Task InitializeMessaging()
    {
        Log.Info("NetworkInitializer :: Initializing Messaging");
        var state = Current.Value;
        state.MessagingInstance = new MessagingInstance();
        await state.MessagingInstance.Initialise();
        state.MessagingAnalyticsClient = new MessagingAnalyticsClient();
        state.PushMessagingClient ??= new PushMessagingClient();
        Log.Info("NetworkInitializer :: Messaging initialized.");
    }

    /// <summary>Some clients speak to a module on the server, which they can only do for a player who is signed in.</summary>
    public static void InitializeCloudCodeModules()
    {
        foreach (var client in new object?[] { LeaderboardClient, CheaterAwareLeaderboardClient, ServerUtilityClient })
            (client as ICloudCodeModuleConsumer)?.InitializeModule();
    }

    /// <summary>Tells of the first such failure; those that follow from it are nothing new.</summary>
    public static void TriggerFatalNetworkingFailureEvent(string errorMessage)
    {
        foreach (var client in ErrorHandlers)
            client.OnFatalNetworkingError -= TriggerFatalNetworkingFailureEvent;
        Current.Value.Failed?.Invoke(errorMessage);
    }

    public static void OnNetworkInitialized() => Current.Value.Initialized?.Invoke();

    private static IEnumerable<INetworkingErrorHandler> ErrorHandlers =>
        new object?[] { AnalyticsClient, AuthenticationClient, RemoteConfigClient, CloudSavesClient, CloudCodeClient }.OfType<INetworkingErrorHandler>();

    private sealed class State
    {
        public volatile bool IsInitialized;
        public Action? Initialized;
        public Action<string>? Failed;
        public IServerUtilityClient? ServerUtilityClient;
        public ICloudSavesClient? MockCloudSavesClient;
        public MessagingInstance? MessagingInstance;
        public IMessagingAnalyticsClient? MessagingAnalyticsClient;
        public PushMessagingClient? PushMessagingClient;
    }
}
