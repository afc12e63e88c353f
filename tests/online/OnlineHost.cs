using Harrowdell.Networking.Interfaces;
using Services;
using Vessick.Networking;

namespace Tests.Online;

/// <summary>The game's online side without the game: a clock moved by hand, the local server, and the clients that speak to it.</summary>
public sealed class OnlineHost : IDisposable
{
    public readonly GameHost Host;

    private readonly List<LogEntry> _log = [];

    public OnlineHost(string? dataFolder = null, bool isSignedIn = true)
    {
        Host = dataFolder is null ? new GameHost() : new GameHost { DataFolder = dataFolder };
        Host.Logged += entry =>
        {
            lock (_log)
                _log.Add(entry);
        };
        Await(NetworkInitializer.Initialize);
        if (isSignedIn)
            Assert.True(Await(() => Authentication.AuthenticateAnonymously(false)));
    }

    public LocalBackend Backend => Host.Part<LocalBackend>();

    /// <summary>Who is signed in.</summary>
    public Session? Player => Backend.Accounts.Session;

    public IAuthenticationClient Authentication => Host.Run(() => NetworkInitializer.AuthenticationClient!);

    public ICloudSavesClient CloudSaves => Host.Run(() => NetworkInitializer.CloudSavesClient!);

    public IReadOnlyList<LogEntry> Log
    {
        get
        {
            lock (_log)
                return [.. _log];
        }
    }

    /// <summary>Starts something in the game and steps until it has ended.</summary>
    public T Await<T>(Func<Task<T>> start)
    {
        var task = Host.Run(start);
        for (var left = 100; !task.IsCompleted; left--)
        {
            Assert.True(left > 0, "No answer ever came.");
            Host.Step(1 / 60.0);
        }
        return task.GetAwaiter().GetResult();
    }

    public void Await(Func<Task> start) => Await(async () =>
    {
        await start();
        return true;
    });

    public void Dispose() => Host.Dispose();
}
