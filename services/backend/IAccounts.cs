namespace Services;

/// <summary>An identity from elsewhere that a player can connect with an account here.</summary>
public enum ExternalIdentity
{
    /// <summary>The player's account with the platform's game services.</summary>
    GameAccount,

    /// <summary>The account to which the device itself belongs.</summary>
    DeviceAccount,
}

/// <summary>Who is signed in. No record: its text would show the token.</summary>
public sealed class Session(string playerId, string playerName, string accessToken)
{
    public string PlayerId => playerId;

    /// <summary>The name that others see.</summary>
    public string PlayerName => playerName;

    /// <summary>Proves to the server who asks; it lives as long as the session and is never stored.</summary>
    public string AccessToken => accessToken;
}

/// <summary>Signs players in and knows what is connected with their accounts.</summary>
public interface IAccounts
{
    /// <summary>A sign-in failed, whoever asked for it.</summary>
    event Action<Exception>? SignInFailed;

    /// <summary>None while nobody is signed in or the session has expired. Replaced as a whole: any thread may read it.</summary>
    Session? Session { get; }

    /// <summary>There was a session, and the server no longer accepts it.</summary>
    bool HasExpired { get; }

    /// <summary>The device remembers a player whom <see cref="SignIn()"/> brings back.</summary>
    bool RemembersPlayer { get; }

    /// <summary>Signs in whoever played here last, else a new player.</summary>
    Task SignIn();

    Task SignIn(string login, string password);

    /// <summary>Takes the one-time proof that the owner of the identity gave.</summary>
    Task SignIn(ExternalIdentity identity, string proof);

    /// <summary>The device goes on remembering the player.</summary>
    void SignOut();

    /// <summary>The name that others see; it may have changed since the player signed in.</summary>
    Task<string> GetPlayerName();

    Task AddLogin(string login, string password);

    Task Link(ExternalIdentity identity, string proof);

    Task Unlink(ExternalIdentity identity);

    Task<IReadOnlyCollection<ExternalIdentity>> GetLinks();

    /// <summary>Deletes the account with all that the server keeps for it, and signs out.</summary>
    Task Delete();
}

public enum GameAccountAnswer
{
    Success,
    Canceled,
    InternalError,
}

/// <summary>The account that the player has with the platform, which other games use, too.</summary>
public interface IGameAccount
{
    bool IsSignedIn { get; }

    /// <summary>What the player calls the account; none while nobody is signed in.</summary>
    string? Name { get; }

    /// <summary>The player was asked, and the last answer was no.</summary>
    bool WasTurnedDown { get; }

    /// <summary>Signs in quietly; only someone who has agreed before can be.</summary>
    Task<GameAccountAnswer> SignIn();

    /// <summary>Asks the player.</summary>
    Task<GameAccountAnswer> AskToSignIn();

    /// <summary>A proof for the game's server, good for one use.</summary>
    Task<string> GetServerCode();
}

/// <summary>The door to the platform's account of the player.</summary>
public static class GameAccount
{
    private static readonly HostLocal<IGameAccount> s_current = new(() => GameHost.Current.Part<LocalBackend>().GameAccount);

    public static IGameAccount Current
    {
        get => s_current.Value;
        set => s_current.Value = value;
    }
}
