namespace Services;

/// <summary>Stands in for the platform's own accounts: whoever is asked signs in, and from then on quietly at every start.</summary>
public sealed class LocalGameAccount : IGameAccount
{
    private const string SignedInKey = "game account";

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

    /// <summary>The account that the player would choose; without one the question is turned down.</summary>
    public string? Holder { get; set; } = "player";

    public bool IsSignedIn => _signedIn is not null;

    public Task<GameAccountAnswer> SignIn() => Enter(file => file.Remembered(SignedInKey));

    public Task<GameAccountAnswer> AskToSignIn()
    {
        var holder = Holder;
        return Enter(file =>
        {
            file.Remember(SignedInKey, holder);
            return holder;
        });
    }

    public Task<string> GetServerCode()
    {
        var holder = _signedIn ?? throw new InvalidOperationException("Nobody is signed in on the platform.");
        return _line.Ask(BackendArea.Accounts, () => _accounts.IssueProof(ExternalIdentity.GameAccount, holder));
    }

    private async Task<GameAccountAnswer> Enter(Func<LocalStore, string?> find)
    {
        try
        {
            _signedIn = await _line.Ask(BackendArea.Accounts, () => _store.Use(find), "GameAccount");
            return IsSignedIn ? GameAccountAnswer.Success : GameAccountAnswer.Canceled;
        }
        catch (BackendException)
        {
            return GameAccountAnswer.InternalError;
        }
    }
}
