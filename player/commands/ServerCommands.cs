using Services;

namespace Headless;

/// <summary>What can be typed to disturb the game's server, or the way to it.</summary>
internal sealed class ServerCommands : ICommandSet
{
    private static readonly char[] Spaces = [' ', '\t'];

    public string Help =>
        """
        network on|off            the device's own network
        server on|off             whether the server answers
        server late TIME          by how much every answer is late from now on
        server fail CALL [REASON [TIMES]]    fails the next calls: server fail Saves.Save TooManyRequests 3
        elsewhere NAME            another machine plays with that guild account; it has the same server
        signin NAME               connects that guild account here, past the screens that ask for it
        date TIME                 sets the machine's own date ahead, or back (-1h)
        server clock TIME         sets the server's clock ahead, or back (-1h), from the next start of the game on
        server download cut|damaged      what happens to the next downloaded bundle
        server download BYTES     how many bytes of a download come in a second; 0 sets no limit
        server set KEY [VALUE]    changes a remote setting; without a value it is as shipped
        server credit AMOUNT CURRENCY    leaves a parcel for the player, who finds it after the next load: server credit 50 shrd_currency_hard
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        switch (command)
        {
            case "elsewhere": player.PlayElsewhere(Commands.Needed(rest)); return true;
            case "signin": player.SignIn(Commands.Needed(rest)); return true;
            case "date": player.MoveDate(SignedTimeIn(rest)); return true;
            case "network": player.Host.Part<LocalBackend>().Line.HasNetwork = IsOn(rest); return true;
            case "server": RunServer(player, player.Host.Part<LocalBackend>(), rest); return true;
            default: return false;
        }
    }

    private void RunServer(Player player, LocalBackend backend, string rest)
    {
        var words = rest.Split(Spaces, 3, StringSplitOptions.RemoveEmptyEntries);
        switch (words)
        {
            case ["late", var time]: backend.Line.Delay = Commands.SecondsIn(time); break;
            case ["clock", var time]: backend.JumpClock(SignedTimeIn(time)); break;
            case ["download", "cut"]: backend.Line.NextDownload = DownloadMishap.CutOff; break;
            case ["download", "damaged"]: backend.Line.NextDownload = DownloadMishap.Damaged; break;
            case ["download", var bytes]: player.Host.Part<AssetSystem>().Downloads.BytesPerSecond = Commands.NumberIn(bytes); break;
            case ["set", var key, .. var value]: backend.ChangeSetting(key, value.FirstOrDefault()); break;
            case ["credit", var amount, var currency]: player.LeaveCredit(Commands.NumberIn(amount), currency); break;
            case ["fail", var call, .. var how]: Fail(backend, call, how.FirstOrDefault()?.Split(Spaces) ?? []); break;
            default: backend.Line.IsServerUp = IsOn(rest); break;
        }
    }

    private static TimeSpan SignedTimeIn(string time) => TimeSpan.FromSeconds(time is ['-', .. var back] ? -Commands.SecondsIn(back) : Commands.SecondsIn(time));

    private static void Fail(LocalBackend backend, string call, string[] how)
    {
        var reason = how.Length == 0 ? BackendReason.ServiceUnavailable
            : Enum.TryParse<BackendReason>(how[0], ignoreCase: true, out var known) ? known
            : throw new PlayerException($"\"{how[0]}\" is no reason. Known are: {string.Join(", ", Enum.GetNames<BackendReason>())}");
        backend.Line.Fail(call, reason, how.Length > 1 ? (int)Commands.NumberIn(how[1]) : 1);
    }

    private bool IsOn(string state) => state switch
    {
        "on" => true,
        "off" => false,
        _ => throw new PlayerException($"\"{state}\" is neither on nor off. What else can be done:\n{Help}"),
    };
}
