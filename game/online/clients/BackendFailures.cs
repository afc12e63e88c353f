/*
 * Sorts backend errors into the game's own exception types, with one method for each area: cloud
 * saves, cloud code and leaderboards. Each builds a message, handles the reasons that have a
 * special meaning in its area, and leaves the rest to Common. The methods return the exception and
 * do not throw it, so the caller has to. Because the areas are matched first, the same reason can
 * give different types: InvalidArgument is a configuration error for saves, an execution error for
 * cloud code and a bad request for leaderboards.
 */
using Harrowdell.Networking.Exceptions;
using Services;
using static Services.BackendReason;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>Turns what the backend refuses into the exceptions that the game tells apart. They carry the backend's own inside.</summary>
internal static class BackendFailures
{
    /// <summary>
    /// Takes only backend exceptions and does not look at their area, unlike the other two, which
    /// accept any exception.
    /// </summary>
    public static NetworkingException OfCloudSave(BackendException failure)
    {
        var message = $"{nameof(NexoCloudSavesClient)} encountered an error: {failure.Reason} : {failure.Message}";
        // A reason not listed falls through to Common: TooManyRequests, for instance, ends as a
        // NetworkingTooManyRequestsException.
        return failure.Reason switch
        {
            ProjectIdMissing or PlayerIdMissing or InvalidArgument or NotFound => new NetworkingConfigurationException(message, failure),
            KeyLimitExceeded => new NetworkingCatastrophicException(message, failure),
            _ => Common(failure.Reason, message, failure),
        };
    }

    public static NetworkingException OfCloudCode(Exception failure)
    {
        var message = $"{nameof(NexoCloudCodeClient)} :: Encountered an error: {failure.Message}";
        // A reason counts only if it comes from the functions area. A timeout exception, or a
        // backend error of another area, becomes Unknown and so a NetworkingUnknownException, with
        // the cause still inside.
        var reason = failure is BackendException { Area: BackendArea.Functions } known ? known.Reason : Unknown;
        return reason switch
        {
            ProjectIdMissing or PlayerIdMissing or SubscriptionError => new NetworkingConfigurationException(message, failure),
            InvalidArgument or ScriptError => new NetworkingCloudExecutionException(message, failure),
            NotFound => new NetworkingTooManyRequestsException(message, failure),
            _ => Common(reason, message, failure),
        };
    }

    public static NetworkingException OfLeaderboards(Exception failure)
    {
        var message = $"{nameof(NexoLeaderboardClient)} :: Encountered an error: {failure.Message}";
        // The same filter for this area: TooManyRequests from the functions area would become
        // Unknown here, not a request limit.
        var reason = failure is BackendException { Area: BackendArea.Leaderboards } known ? known.Reason : Unknown;
        // Missing boards, entries, versions, buckets and tiers share one type, so callers can
        // treat them all as no data. A score that must be submitted first has its own type,
        // because the player can change that.
        return reason switch
        {
            ProjectIdMissing or PlayerIdMissing or InvalidArgument => new NetworkingBadRequestException(message, failure),
            LeaderboardNotBucketed or LeaderboardBucketed or LeaderboardNotTiered => new NetworkingConfigurationException(message, failure),
            NotFound or LeaderboardNotFound or EntryNotFound or VersionNotFound or BucketNotFound or TierNotFound =>
                new NetworkingDataNotFoundException(message, failure),
            ScoreSubmissionRequired => new NetworkingLeaderboardNotSubmittedException(message, failure),
            _ => Common(reason, message, failure),
        };
    }

    /// <summary>What means the same wherever it comes from.</summary>
    private static NetworkingException Common(BackendReason reason, string message, Exception failure) => reason switch
    {
        NoInternetConnection or ServiceUnavailable => new NetworkingUnavailableException(message, failure),
        AccessTokenMissing or Unauthorized => new NetworkingAuthenticationException(message, failure),
        TooManyRequests => new NetworkingTooManyRequestsException(message, failure),
        _ => new NetworkingUnknownException(message, failure),
    };
}
