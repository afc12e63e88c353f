using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>
/// Holds back what is to be written to the cloud while the player connects an account. That may sign them in as somebody who has a
/// save already; then it holds until they have chosen one: nothing that was meant for the one may be written over the other's.
/// </summary>
public sealed class CloudWriteHold
{
    private static readonly HostLocal<CloudWriteHold> s_current = new(() => new CloudWriteHold());

    private readonly HashSet<object> _holders = [];
    private TaskCompletionSource? _held;
    private string? _player;

    private CloudWriteHold() { }

    public static CloudWriteHold Current => s_current.Value;

    /// <summary>The player to whom belongs what the game wants to write now; none when nobody is signed in.</summary>
    public string? Writer => _held is null ? PlayerNow : _player;

    private static string? PlayerNow => Backend.Current.Accounts.Session?.PlayerId;

    /// <summary>Holds until everybody who has begun has ended.</summary>
    public void Begin(object holder)
    {
        _player = Writer;
        _holders.Add(holder);
        _held ??= new TaskCompletionSource();
    }

    public void End(object holder)
    {
        if (!_holders.Remove(holder) || _holders.Count > 0)
            return;
        var held = _held!;
        _held = null;
        held.SetResult();
    }

    /// <summary>Waits until nothing is held back, and is cancelled when the writer is then no longer the player who is signed in.</summary>
    public async Task WaitForTurnOf(string? writer)
    {
        await (_held?.Task ?? Task.CompletedTask);
        // A session that has expired is renewed for the same player.
        if (writer is not null && PlayerNow is { } player && writer != player)
            throw new OperationCanceledException("Another player has signed in: the rest is not saved.");
    }
}
