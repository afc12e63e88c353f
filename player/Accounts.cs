using Services;
using Vessick.Networking;

namespace Headless;

/// <summary>One server for several machines, and one guild account for the towers on them.</summary>
public static class Accounts
{
    /// <summary>A new player on a machine of their own, with other luck and so another avatar, who has the same server as this one.</summary>
    public static Player StartAnotherMachine(this Player player, Action<GameHost> start)
    {
        var backend = player.Host.Run(static () => LocalBackend.SharedFile) ?? Path.Combine(player.Folder, LocalBackend.FileName);
        return new Player(seed: player.Seed + 3, start: host =>
        {
            LocalBackend.SharedFile = backend;
            start(host);
        });
    }

    /// <summary>Connects the guild account of that name, past the screens that ask for it.</summary>
    public static void SignIn(this Player player, string account)
    {
        var accounts = player.Get<IUserAuthenticationService>();
        player.Host.Part<LocalBackend>().GameAccount.Holder = account;
        player.Host.Run(accounts.AttemptLinkExternalIdentityProvider);
        player.WaitUntil(() => !accounts.IsLinkingIdentityProvider, what: "the sign-in");
    }

    /// <summary>Another machine signs in with that guild account, and reaches the second episode.</summary>
    public static void PlayElsewhere(this Player player, string account)
    {
        using var other = player.StartAnotherMachine(Player.StartTaught);
        other.WaitForLoad();
        other.SignIn(account);
        other.MoveUpTo(2);
        other.Have(1240, "mg_currency_soft");
        other.Have(640, "shrd_currency_battle");
        other.Have(120, "shrd_currency_hard");
    }
}
