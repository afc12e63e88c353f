/*
 * Signs players in against the accounts in the local store and holds the current session in
 * memory. Each sign-in hands Enter a function that finds or creates a player id; Enter remembers
 * that id in the file and publishes a new Session. Requests that need a player go through Ask,
 * which runs them with the open store and the id of whoever is signed in. Proofs of outside
 * identities live only in memory, from IssueProof until Redeem takes them out.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;

namespace Services;

/// <summary>The accounts in the local server's file, and which of them is signed in.</summary>
internal sealed class LocalAccounts(LocalLine line, LocalStore store, ServerContent content) : IAccounts
{
    private const string PlayerKey = "player";

    private readonly ConcurrentDictionary<string, (ExternalIdentity Identity, string Holder)> _proofs = new(StringComparer.Ordinal);
    private volatile Session? _session;
    private volatile bool _hasExpired;
    private volatile bool _remembersPlayer;

    public event Action<Exception>? SignInFailed;

    public Session? Session => _session;

    public bool HasExpired => _hasExpired;

    public bool RemembersPlayer => _remembersPlayer;

    public Task SignIn() => Enter(file =>
    {
        // A remembered id counts only while its account still has a row; otherwise, as on a first
        // start, a new player is made.
        var player = file.Remembered(PlayerKey);
        return player is not null && file.Text("SELECT id FROM account WHERE id = ?1", player) is not null ? player : NewPlayer(file);
    });

    public Task SignIn(string login, string password) => Enter(file =>
    {
        // An unknown login gives the default tuple, so Fits gets null as the stored password. The
        // refusal does not tell which of the two was wrong.
        var (player, known) = file.Read("SELECT id, password FROM account WHERE login = ?1", row => (row.GetString(0), row.GetString(1)), login).FirstOrDefault();
        return Passwords.Fits(password, known) ? player : throw Refusal(BackendReason.Unauthorized, "The login or the password is wrong.");
    });

    public Task SignIn(ExternalIdentity identity, string proof) => Enter(file =>
    {
        // The proof is spent here, before the look-up: whatever fails afterwards, the next try
        // needs a new one.
        var holder = Redeem(identity, proof);
        if (OwnerOf(file, identity, holder) is { } known)
            return known;
        var player = NewPlayer(file);
        file.Run("INSERT INTO link VALUES (?1, ?2, ?3)", (int)identity, holder, player);
        return player;
    });

    public void SignOut()
    {
        // Only memory is cleared; the id in the file stays, so SignIn() brings the same player
        // back.
        _session = null;
        _hasExpired = false;
    }

    public Task<string> GetPlayerName() => Ask((file, player) => file.Text("SELECT name FROM account WHERE id = ?1", player)!);

    public Task AddLogin(string login, string password) => Ask((file, player) =>
    {
        if (string.IsNullOrWhiteSpace(login) || string.IsNullOrWhiteSpace(password))
            throw Refusal(BackendReason.InvalidArgument, "A login and a password are needed.");
        if (file.Text("SELECT id FROM account WHERE login = ?1 OR (id = ?2 AND login IS NOT NULL)", login, player) is not null)
            throw Refusal(BackendReason.Conflict, "The login is taken, or the player has one already.");
        return file.Run("UPDATE account SET login = ?1, password = ?2 WHERE id = ?3", login, Passwords.Protect(password), player);
    });

    public Task Link(ExternalIdentity identity, string proof) => Ask((file, player) =>
    {
        var holder = Redeem(identity, proof);
        var owner = OwnerOf(file, identity, holder);
        // Linking what is linked already succeeds without a write, though it uses up the proof.
        if (owner == player)
            return 0;
        if (owner is not null)
            throw Refusal(BackendReason.AccountAlreadyLinked, "That identity belongs to another player.");
        // One identity of each kind per player: with one GameAccount linked a second is refused,
        // while a DeviceAccount may still be added.
        if (Links(file, player).Contains(identity))
            throw Refusal(BackendReason.Conflict, "The player has such an identity already.");
        return file.Run("INSERT INTO link VALUES (?1, ?2, ?3)", (int)identity, holder, player);
    });

    public Task Unlink(ExternalIdentity identity) => Ask((file, player) =>
        file.Run("DELETE FROM link WHERE identity = ?1 AND account = ?2", (int)identity, player) is > 0 and var count
            ? count
            : throw Refusal(BackendReason.ExternalIdToUnlinkNotFound, "The player has no such identity."));

    public Task<IReadOnlyCollection<ExternalIdentity>> GetLinks() => Ask(Links);

    public async Task Delete()
    {
        // The device rows go first, since their subquery needs the player's links. The pattern
        // matches keys that end in SignedInKey, whatever stands before it.
        await Ask((file, player) =>
        {
            // No device goes on remembering the player, or the name by which they signed in.
            file.Run("DELETE FROM device WHERE value = ?1 OR (key LIKE ?2 AND value IN (SELECT holder FROM link WHERE account = ?1))", player, "%" + LocalGameAccount.SignedInKey);
            return file.Run("DELETE FROM account WHERE id = ?1", player);
        });
        // Reached only once the deletion succeeded; after a failure the session and the flag stay
        // as they were.
        _remembersPlayer = false;
        SignOut();
    }

    /// <summary>Finds out whom the device remembers.</summary>
    internal void Prepare(LocalStore file) => _remembersPlayer = file.Remembered(PlayerKey) is not null;

    /// <summary>The server no longer accepts the session, as after a night without a network.</summary>
    internal void Expire()
    {
        // Must read the session before it is cleared. With nobody signed in there is nothing to
        // expire, and the flag ends false.
        _hasExpired = _session is not null;
        _session = null;
    }

    /// <summary>What the owner of an outside identity hands to the game: good for one use.</summary>
    internal string IssueProof(ExternalIdentity identity, string holder)
    {
        var proof = NewSecret();
        _proofs[proof] = (identity, holder);
        return proof;
    }

    /// <summary>Asks in the name of whoever is signed in now.</summary>
    internal Task<T> Ask<T>(BackendArea area, Func<LocalStore, string, T> answer, [CallerMemberName] string call = "")
    {
        // Player and reason are taken at the call, so a sign-out while the request is under way
        // does not change for whom it is answered.
        var player = _session?.PlayerId;
        var reason = _hasExpired ? BackendReason.Unauthorized : BackendReason.AccessTokenMissing;
        return line.Ask(area, () => player is null ? throw new BackendException(area, reason, "Nobody is signed in.") : store.Use(file => answer(file, player)), call);
    }

    private Task<T> Ask<T>(Func<LocalStore, string, T> answer, [CallerMemberName] string call = "") => Ask(BackendArea.Accounts, answer, call);

    /// <summary>Signs in the player who is found, and remembers them for the next time.</summary>
    private async Task Enter(Func<LocalStore, string> find)
    {
        try
        {
            // The session is assigned only after everything succeeded, so a failed sign-in leaves
            // an earlier one standing.
            _session = await line.Ask(BackendArea.Accounts, () => store.Use(file =>
            {
                var player = find(file);
                file.Remember(PlayerKey, player);
                return new Session(player, file.Text("SELECT name FROM account WHERE id = ?1", player)!, NewSecret());
            }), nameof(SignIn));
            _hasExpired = false;
            _remembersPlayer = true;
        }
        catch (Exception failure)
        {
            SignInFailed?.Invoke(failure);
            throw;
        }
    }

    /// <summary>
    /// The account starts without a login; AddLogin relies on that column being null until it fills
    /// it.
    /// </summary>
    private string NewPlayer(LocalStore file)
    {
        var player = Guid.NewGuid().ToString("N", CultureInfo.InvariantCulture);
        file.Run("INSERT INTO account (id, name) VALUES (?1, ?2)", player, content.Players.NameForNewPlayer());
        return player;
    }

    /// <summary>
    /// 32 random bytes become 64 hexadecimal digits, for access tokens and proofs alike.
    /// </summary>
    private static string NewSecret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));

    private static string? OwnerOf(LocalStore file, ExternalIdentity identity, string holder) =>
        file.Text("SELECT account FROM link WHERE identity = ?1 AND holder = ?2", (int)identity, holder);

    private static IReadOnlyCollection<ExternalIdentity> Links(LocalStore file, string player) =>
        file.Read("SELECT identity FROM link WHERE account = ?1", row => (ExternalIdentity)row.GetInt32(0), player);

    /// <summary>
    /// Removal comes first in the condition, so a proof offered for the wrong kind of identity is
    /// spent, too, and of two simultaneous tries only one succeeds.
    /// </summary>
    private string Redeem(ExternalIdentity identity, string proof) =>
        _proofs.TryRemove(proof, out var known) && known.Identity == identity
            ? known.Holder
            : throw Refusal(BackendReason.InvalidArgument, "The proof of the identity is not valid, or was used before.");

    private static BackendException Refusal(BackendReason reason, string message) => new(BackendArea.Accounts, reason, message);
}
