using Harrowdell.Networking.Interfaces;
using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>Calls the game's functions on the server.</summary>
public class NexoCloudCodeClient : NetworkingSingleton<NexoCloudCodeClient>, ICloudCodeClient, INetworkingErrorHandler
{
    /// <summary>Never raised: whoever calls a function hears that it failed.</summary>
    public event Action<string>? OnFatalNetworkingError { add { } remove { } }

    public async Task<string> CallCloudCodeEndpoint(string module, string endpoint)
    {
        try
        {
            return await RequestUtils.CallToNexoWithAuthCheck(() => Backend.Current.Functions.Call(module, endpoint)) ?? "";
        }
        catch (Exception failure)
        {
            throw BackendFailures.OfCloudCode(failure);
        }
    }
}
