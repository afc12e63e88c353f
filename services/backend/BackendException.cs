namespace Services;

/// <summary>The part of the server that refused a call.</summary>
public enum BackendArea
{
    Accounts,
    Saves,
    Leaderboards,
    Functions,
    Settings,
}

/// <summary>Why the server refused.</summary>
public enum BackendReason
{
    Unknown,
    NoInternetConnection,
    ServiceUnavailable,
    ProjectIdMissing,
    PlayerIdMissing,
    AccessTokenMissing,
    Unauthorized,
    InvalidArgument,
    TooManyRequests,
    NotFound,

    AccountAlreadyLinked,
    ExternalIdToUnlinkNotFound,

    KeyLimitExceeded,
    Conflict,

    ScriptError,
    SubscriptionError,

    LeaderboardNotFound,
    EntryNotFound,
    VersionNotFound,
    BucketNotFound,
    TierNotFound,
    LeaderboardNotBucketed,
    LeaderboardBucketed,
    LeaderboardNotTiered,

    /// <summary>The leaderboard shows itself only to those who have a score in it.</summary>
    ScoreSubmissionRequired,
}

/// <summary>A call to the server that failed.</summary>
public sealed class BackendException(BackendArea area, BackendReason reason, string message, Exception? inner = null) : Exception(message, inner)
{
    public BackendArea Area => area;

    public BackendReason Reason => reason;
}
