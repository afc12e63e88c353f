/*
 * Runs one endless loop per living object, started in Created and ended by the token that
 * Destroyed cancels. KeepChecking pings, counts failures in its delay object and passes turns for
 * better or worse to ChangeConnectionStatus. That method only stores the state and sets a flag,
 * which Update turns into the event.
 */
using Harrowdell.Networking.Interfaces;
using Harrowdell.Threading.Tasks;

namespace Harrowdell.Networking.Connectivity;

/// <summary>Asks a service every few seconds whether it is there; it counts as gone after some failures in a row.</summary>
public abstract class RemoteServiceNetworkConnectionChecker<T> : Harrowdell.Utils.PersistentSingleton<T>, INetworkConnectionCheckerClient where T : Component
{
    [Stored] public int secondsBetweenConnectionChecks = 15;
    [Stored] public int connectionAttemptFailureThreshold = 3;
    [Stored] public float[]? retryDelays;

    private readonly CancellationTokenSource _stopped = new();
    private bool _triggered;

    public event Action<bool>? ConnectionStatusChanged;

    public bool HasConnection { get; private set; } = true;

    /// <summary>Told in the next frame.</summary>
    public void ChangeConnectionStatus(bool isConnected)
    {
        if (HasConnection == isConnected)
            return;
        HasConnection = isConnected;
        _triggered = true;
    }

    /// <summary>One question to the service; a failure counts as no.</summary>
    protected abstract Task<bool> Ping();

    protected override void Created()
    {
        base.Created();
        // Asked after base.Created(), so an object that is no longer alive by then starts no loop.
        if (this.IsAlive())
            KeepChecking().Forget();
    }

    protected override void Update()
    {
        if (!_triggered)
            return;
        // Cleared before the event, so a change made by a listener is told in the next frame. Two
        // changes within one frame give one event, with the latest state.
        _triggered = false;
        ConnectionStatusChanged?.Invoke(HasConnection);
    }

    protected override void Destroyed()
    {
        _stopped.Cancel();
        base.Destroyed();
    }

    private async Task KeepChecking()
    {
        var delay = new IncrementingRetryIntervalDelay(retryDelays);
        while (!_stopped.IsCancellationRequested)
        {
            if (await IsThere())
            {
                delay.ResetRetryCount();
                ChangeConnectionStatus(true);
            }
            else
            {
                delay.IncrementRetryCount();
                // With a threshold of 3, failures one and two change nothing, the third reports
                // the loss and later ones add nothing.
                if (delay.RetryCount == connectionAttemptFailureThreshold)
                    ChangeConnectionStatus(false);
            }
            // After a failure the retry delay applies, otherwise the regular interval.
            // SuppressThrowing lets a cancelled wait end quietly at the loop's condition;
            // ContinueOnCapturedContext must be named, because these options drop the context
            // otherwise.
            await (delay.RetryCount > 0 ? delay.WaitForDelay(_stopped.Token) : GameTime.Delay(secondsBetweenConnectionChecks, _stopped.Token))
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        }
    }

    private async Task<bool> IsThere()
    {
        try
        {
            return await Ping();
        }
        catch (Exception failure)
        {
            // Turned into a no, since an exception that got out would end the loop for good.
            Log.Warning(failure.Message);
            return false;
        }
    }
}

/// <summary>Has no service of its own to ask, and so is always content.</summary>
public class DomainNetworkConnectionChecker : RemoteServiceNetworkConnectionChecker<DomainNetworkConnectionChecker>
{
    protected override async Task<bool> Ping()
    {
        // No service is asked, so if ChangeConnectionStatus(false) is called from elsewhere, the
        // next ping sets the state back to true.
        await GameTime.NextFrame();
        return true;
    }
}
