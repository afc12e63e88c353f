/*
 * Makes two towers of one account meet, then restarts with a failing cloud, and shows what the
 * player is asked each time. The other tower must be there before SignIn, which brings the
 * conflict up.
 */
using Services;
using Vessick.CloudSaves;
using Vessick.DependencyInjection;

namespace Headless;

/// <summary>A tower that meets another one of the same account, a copy that cannot be read, and a cloud that fails.</summary>
internal sealed class CloudTour : Tour
{
    private const string Account = "mara";

    protected override void Walk()
    {
        Player.WaitFor("GeneratorBuyButton_mg_stage001_gen01");
        Player.Have(348, "mg_currency_soft");
        Player.Have(85, "shrd_currency_hard");
        Player.PlayElsewhere(Account);
        Player.SignIn(Account);
        Stop("two-towers");
        Press("KeepRemote");
        Visit("use-the-cloud");
        Press("KeepLocal");
        Visit("use-this-machine");

        Player.Restart();
        // Set after the restart and before the game has loaded its saves, or there would be no
        // failure to wait for.
        Player.Host.Part<LocalBackend>().Line.Fail("Saves.Load", BackendReason.ServiceUnavailable);
        Player.WaitUntil(() => Player.Container?.Resolve<ICloudSavesService>().cloudDisabler.SavesDisabledForSession == true, what: "the cloud to fail");
        Stop("copy-unreadable");
        Press("KeepLocal");
        Stop("replace-unread-copy");
        Press("Confirm");
        Stop("cloud-away", 3);
    }
}
