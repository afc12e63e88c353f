/*
 * Defines the failures that callers of the backend's clients can catch. The subclasses add no
 * data, so the type alone carries the reason: catch one for a particular case, or
 * NetworkingException, placed after them, for the rest. A message left out becomes an empty text
 * instead of the runtime's default sentence naming the type, so a log of Message alone may show
 * nothing.
 */
namespace Harrowdell.Networking.Exceptions;

/// <summary>A call to the backend failed; the subclass says why, the inner exception what the backend said.</summary>
public class NetworkingException(string? message = null, Exception? inner = null) : Exception(message ?? "", inner);

public class NetworkingAuthenticationException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

public class NetworkingBadRequestException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

public class NetworkingCatastrophicException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

public class NetworkingCloudExecutionException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

/// <summary>
/// Derives straight from the base like its siblings, so a handler for NetworkingBadRequestException
/// doesn't catch it.
/// </summary>
public class NetworkingCloudSaveKeyLimitException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

public class NetworkingConfigurationException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

/// <summary>Somebody else has written since.</summary>
public class NetworkingConflictException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

public class NetworkingDataNotFoundException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

/// <summary>The leaderboard shows itself only to those who have a score in it.</summary>
public class NetworkingLeaderboardNotSubmittedException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

public class NetworkingTimeOutException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

public class NetworkingTooManyRequestsException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

public class NetworkingUnavailableException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);

/// <summary>
/// A sibling of the others and no catch-all: only the base class catches every kind.
/// </summary>
public class NetworkingUnknownException(string? message = null, Exception? inner = null) : NetworkingException(message, inner);
