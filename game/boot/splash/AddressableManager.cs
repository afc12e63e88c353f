/*
 * Opens the asset system and passes the outcome on in the shape of a connection status. Initialise
 * posts InitialiseAddressables, which sets IsInitialised and, on success, takes the same path as a
 * finished check: ProcessConnectionCheckResult updates HasConnection and raises the events.
 * LoadingSequenceManager polls IsInitialised and stays on the splash until it is true.
 */
using Harrowdell.Networking.Interfaces;

namespace Marrowby.Addressables;

/// <summary>Starts the asset system before the first scene and tells when it is ready.</summary>
public class AddressableManager : AutoPersistentSingleton<AddressableManager>, IConnectionStatus
{
    public event Action<bool>? ConnectionStatusInitialised;
    public event Action<bool>? ConnectionStatusChanged;
    public event Action<IConnectionStatus>? ConnectionStatusCheckComplete;

    public bool HasConnection { get; private set; }

    public bool IsInitialised { get; private set; }

    public bool IsRemoteService => true;

    public static void Init() => AutoInstantiateOnBeforeSceneLoad();

    /// <summary>Reads the catalogue of the content; may be called again after it failed.</summary>
    public void InitialiseAddressables()
    {
        IsInitialised = Engine.Assets.System.Open();
        Report("ReportInitialiseStatus initialised", IsInitialised);
        ConnectionStatusInitialised?.Invoke(IsInitialised);
        // After a failed opening only ConnectionStatusInitialised is raised, with false;
        // HasConnection keeps its value until the next check.
        if (IsInitialised)
            ProcessConnectionCheckResult(true);
    }

    /// <summary>
    /// HasConnection is left alone and no event is raised; the next check passes the cleared flag
    /// on.
    /// </summary>
    public void DeinitializeAddressables() => IsInitialised = false;

    public bool CheckConnection() => BeginConnectionCheck();

    /// <summary>Ends at once: the content lies on the device.</summary>
    public bool BeginConnectionCheck()
    {
        // The events fire before this returns, so a listener must subscribe before it calls. The
        // returned true only says that the check ran; its result is in HasConnection.
        OnConnectionCheckComplete(IsInitialised);
        return true;
    }

    public void OnConnectionCheckComplete(bool result) => ProcessConnectionCheckResult(result);

    /// <summary>A check never stays open.</summary>
    public void CancelConnectionCheck() { }

    protected override void Initialise()
    {
        base.Initialise();
        GameHost.Current.Post(InitialiseAddressables);
    }

    protected override void Deinitialise()
    {
        DeinitializeAddressables();
        base.Deinitialise();
    }

    private static void Report(string what, bool value) => Log.Info($"{nameof(AddressableManager)}.{what}: {value}");

    private void ProcessConnectionCheckResult(bool connected)
    {
        // A first success turns false into true and raises both events; a second one raises only
        // ConnectionStatusCheckComplete.
        if (HasConnection != connected)
        {
            HasConnection = connected;
            Report("ReportConnectionStatus connected", connected);
            ConnectionStatusChanged?.Invoke(connected);
        }
        Report("ReportConnectionCheckStatus Complete with result ", HasConnection);
        ConnectionStatusCheckComplete?.Invoke(this);
    }
}
