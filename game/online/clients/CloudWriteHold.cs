using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>
/// Holds back what is to be written to the cloud while the player connects an account. That may sign them in as somebody who has a
/// save already, about which they are still to be asked: nothing that was meant for the one may be written over the other's.
/// </summary>
public sealed class CloudWriteHold
{
    private static readonly HostLocal<CloudWriteHold> s_current = new(() => new CloudWriteHold());

    private TaskCompletionSource? _held;
    private string? _player;

    private CloudWriteHold() { }

    public static CloudWriteHold Current => s_current.Value;

    /// <summary>The player to whom belongs what the game wants to write now; none when nobody is signed in.</summary>
    public string? Writer => _held is null ? PlayerNow : _player;

    /// <summary>Ends when nothing is held back any more.</summary>
    public Task Ended => _held?.Task ?? Task.CompletedTask;

    private static string? PlayerNow => Backend.Current.Accounts.Session?.PlayerId;

    public void Begin()
    {
        _player = PlayerNow;
        _held ??= new TaskCompletionSource();
    }

    public void End()
    {
        var held = _held;
        _held = null;
        held?.SetResult();
    }

    /// <summary>Whether a writer is still the player who is signed in.</summary>
    public static bool IsSignedIn(string? writer) => writer is null || writer == PlayerNow;
}
