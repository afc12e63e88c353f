using Services;

namespace Harrowdell.Networking.AmbrelGameServices;

/// <summary>Makes calls to the backend that outlive a session.</summary>
public static class RequestUtils
{
    /// <summary>The session has expired, and the next call signs the same player in again.</summary>
    public static bool WillRenewSession => Backend.Current.Accounts is { HasExpired: true, RemembersPlayer: true };

    /// <summary>Signs in again when the session has expired, then makes the call once. Failures of both pass through.</summary>
    public static async Task<T> CallToNexoWithAuthCheck<T>(Func<Task<T>> taskFunc)
    {
        await RenewSession();
        return await taskFunc();
    }

    public static async Task CallToNexoWithAuthCheck(Func<Task> taskFunc)
    {
        await RenewSession();
        await taskFunc();
    }

    private static Task RenewSession() => WillRenewSession ? Backend.Current.Accounts.SignIn() : Task.CompletedTask;
}
