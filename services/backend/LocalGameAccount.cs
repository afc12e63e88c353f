namespace Services;

/// <summary>Stands in for the platform's own accounts: a name is all it takes, and from then on it signs in quietly at every start.</summary>
public sealed class LocalGameAccount : IGameAccount
{
    internal const string SignedInKey = "game account";

    private readonly LocalLine _line;
    private readonly LocalStore _store;
    private readonly LocalAccounts _accounts;
    private string? _signedIn;

    internal LocalGameAccount(LocalLine line, LocalStore store, LocalAccounts accounts)
    {
        _line = line;
        _store = store;
        _accounts = accounts;
    }

    /// <summary>Shows the known accounts to the player and answers the name that they give, or none. The game draws it.</summary>
    public Func<IReadOnlyList<string>, Task<string?>>? Sheet { get; set; }

    /// <summary>The answer of a player who is not to be shown the sheet.</summary>
    public string? Holder { get; set; }

    public bool IsSignedIn => _signedIn is not null;

    public string? Name => _signedIn;

    public bool WasTurnedDown { get; private set; }

    public Task<GameAccountAnswer> SignIn() => Enter(() => Ask(static file => file.Remembered(SignedInKey)));

    public Task<GameAccountAnswer> AskToSignIn() => Enter(async () =>
    {
        WasTurnedDown = false;
        var holder = Holder ?? (Sheet is null ? null : await Sheet(await Ask(KnownHolders)));
        WasTurnedDown = holder is null;
        return WasTurnedDown ? null : await Ask(file =>
        {
            file.Remember(SignedInKey, holder);
            return holder;
        });
    });

    public Task<string> GetServerCode()
    {
        var holder = _signedIn ?? throw new InvalidOperationException("Nobody is signed in on the platform.");
        return _line.Ask(BackendArea.Accounts, () => _accounts.IssueProof(ExternalIdentity.GameAccount, holder));
    }

    private static List<string> KnownHolders(LocalStore file) =>
        file.Read("SELECT holder FROM link WHERE identity = ?1 ORDER BY holder", static row => row.GetString(0), (int)ExternalIdentity.GameAccount);

    private Task<T> Ask<T>(Func<LocalStore, T> answer) => _line.Ask(BackendArea.Accounts, () => _store.Use(answer), "GameAccount");

    private async Task<GameAccountAnswer> Enter(Func<Task<string?>> find)
    {
        try
        {
            _signedIn = await find();
            return IsSignedIn ? GameAccountAnswer.Success : GameAccountAnswer.Canceled;
        }
        catch (BackendException)
        {
            return GameAccountAnswer.InternalError;
        }
    }
}
