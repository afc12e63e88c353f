/*
 * Builds the scene objects that carry the online clients. Every public method makes a fresh object
 * holding one client component, and its Template attribute ties that method to a name. With does
 * the shared work, so the methods differ only in the component type.
 */
using Harrowdell.Networking.AmbrelGameServices;
using Harrowdell.Networking.Connectivity;

namespace Vessick.DependencyInjection;

/// <summary>The objects on which the backend's clients live.</summary>
public static class ClientTemplates
{
    [Template("AnalyticsClient")]
    public static SceneObject Analytics() => With<NexoAnalyticsClient>();

    [Template("AuthenticationClient")]
    public static SceneObject Authentication() => With<NexoAuthenticationClient>();

    [Template("RemoteConfigClient")]
    public static SceneObject RemoteConfig() => With<NexoRemoteConfigClient>();

    [Template("CloudSavesClient")]
    public static SceneObject CloudSaves() => With<NexoCloudSavesClient>();

    [Template("CloudCodeClient")]
    public static SceneObject CloudCode() => With<NexoCloudCodeClient>();

    [Template("NetworkConnectionCheckerClient")]
    public static SceneObject NetworkConnectionChecker() => With<DomainNetworkConnectionChecker>();

    [Template("LeaderboardClient")]
    public static SceneObject Leaderboard() => With<NexoLeaderboardClient>();

    [Template("CloudCodeLeaderboardClient")]
    public static SceneObject CloudCodeLeaderboard() => With<CloudCodeLeaderboardClient>();

    /// <summary>
    /// The object is named after the component's type, not after the template: the template
    /// "CloudCodeClient" yields an object called "NexoCloudCodeClient". The new() constraint admits
    /// only components with a public parameterless constructor.
    /// </summary>
    private static SceneObject With<TClient>() where TClient : Component, new()
    {
        var place = new SceneObject(typeof(TClient).Name);
        place.Add<TClient>();
        return place;
    }
}
