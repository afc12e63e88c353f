/*
 * Fills the developer's panel with rows that switch the local backend's line, end its session,
 * leave a credit or move its clock. A row is a pair of functions, one giving its label and one run
 * as its action, so labels are worked out from the line's present state. The credit and clock rows
 * restart the game after their change.
 */
using Services;

namespace Vessick.DependencyInjection;

/// <summary>The rows of the developer's panel that disturb the server and the way to it.</summary>
internal static class ServerRows
{
    private const double LateSeconds = 3;

    public static void AddTo(DeveloperPanel panel)
    {
        var backend = GameHost.Current.Part<LocalBackend>();
        var line = backend.Line;
        panel.AddRow(() => line.HasNetwork ? "Network is on" : "Network is off", () => line.HasNetwork = !line.HasNetwork);
        panel.AddRow(() => line.IsServerUp ? "Server answers" : "Server is silent", () => line.IsServerUp = !line.IsServerUp);
        panel.AddRow(() => line.Delay > 0 ? $"Answers are {LateSeconds} s late" : "Answers come at once", () => line.Delay = line.Delay > 0 ? 0 : LateSeconds);
        // Steps through None, CutOff, Damaged and back to None; the last arm also catches any
        // other value.
        panel.AddRow(() => $"Next download: {line.NextDownload}", () => line.NextDownload = line.NextDownload switch
        {
            DownloadMishap.None => DownloadMishap.CutOff,
            DownloadMishap.CutOff => DownloadMishap.Damaged,
            _ => DownloadMishap.None,
        });
        panel.AddRow(() => "End the session", backend.ExpireSession);
        panel.AddRow(() => "Credit 50 Prisms, restart", () => Credit().Forget());
        panel.AddRow(() => "Clock +1 hour, restart", () => Jump(backend, TimeSpan.FromHours(1)));
        panel.AddRow(() => "Clock +1 day, restart", () => Jump(backend, TimeSpan.FromDays(1)));
    }

    private static async Task Credit()
    {
        // Awaited so that the restart comes only after the credit has been left; if this throws,
        // there is no restart.
        await CreditToolService.LeaveCredit(50, "shrd_currency_hard");
        Restart();
    }

    /// <summary>
    /// Without a GameStartup in the scenes this does nothing, though the credit or clock change
    /// before it stays.
    /// </summary>
    private static void Restart() => GameHost.Current.Scenes.Find<GameStartup>()?.ResetGame(false);

    /// <summary>The game asks for the server's time only when it starts.</summary>
    private static void Jump(LocalBackend backend, TimeSpan time)
    {
        backend.JumpClock(time);
        Restart();
    }
}
