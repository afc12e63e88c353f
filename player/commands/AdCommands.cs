using Harrowdell.PlayerPrefs;
using Services;
using Vessick.Networking;

namespace Headless;

/// <summary>What can be typed to let ads go wrong.</summary>
internal sealed class AdCommands : ICommandSet
{
    public string Help =>
        """
        ads none|fail|throw|capped|late     no advert is there, showing fails or throws, the placement is capped, the reward follows the close
        ads fine                  takes that back
        ads fake|real             from the next start on: three buttons in place of an advert
        lamp                      sends the lamp past that offers an advert, and plays on until it can be caught
        """;

    public bool TryRun(Player player, string command, string rest, TextWriter output)
    {
        if (command == "lamp")
        {
            player.SendLamp();
            return true;
        }
        if (command != "ads")
            return false;
        if (rest is "fake" or "real")
        {
            player.Host.Run(() =>
            {
                QvPlayerPrefs.SetBool(AdManager.UseFakeAdProvidersKey, rest == "fake");
                QvPlayerPrefs.Save();
            });
            return true;
        }
        player.Host.Part<LocalAdNetwork>().Mishap = rest switch
        {
            "fine" => AdMishap.None,
            "none" => AdMishap.NoneAvailable,
            "fail" => AdMishap.ShowFails,
            "throw" => AdMishap.ShowThrows,
            "capped" => AdMishap.Capped,
            "late" => AdMishap.LateReward,
            _ => throw new PlayerException($"\"{rest}\" is nothing that ads can do:\n{Help}"),
        };
        return true;
    }
}
