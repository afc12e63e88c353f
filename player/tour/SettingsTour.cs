/*
 * Takes a credit that waits after a restart, then goes through the settings from the links to
 * sign-in, help and letter, and deletes the account last, since the steps before still use it.
 * Open presses and gives the dialog time to settle, which is why many stops ask for only 0.2.
 */
using Services;
using Vessick.Presentation;

namespace Headless;

/// <summary>The settings and all that lies behind them, a credit, and at last the end of the account.</summary>
internal sealed class SettingsTour : Tour
{
    protected override void Walk()
    {
        SeeTheCredit();
        Open("Footer_Settings");
        Open("SoundsToggle");
        Stop("settings", 0.2);
        Open("icon-chat");
        Visit("link", 0.2);
        Open("Terms");
        Visit("terms", 0.2);
        Open("Privacy");
        Visit("privacy-policy", 0.2);
        Open("Settings_Rate");
        Visit("rate", 0.2);
        SignIn();
        SeeTheHelp();
        Delete();
    }

    private void SeeTheCredit()
    {
        // Left before the restart, as the game offers it when it starts.
        Player.LeaveCredit(50, "shrd_currency_hard");
        Player.Restart();
        Player.WaitFor("CreditClaim");
        Stop("credit");
        Open("CreditClaim");
    }

    private void SignIn()
    {
        Open("SignIn");
        Stop("keep-your-tower", 0.2);
        Open("Connect");
        Player.Type("mara");
        Stop("guild-account", 0.2);
        Open("Continue");
        Visit("signed-in");
        Stop("settings-signed-in", 0.2);
        Visit<AuthenticationFailedPanel>("not-signed-in");
    }

    private void SeeTheHelp()
    {
        Open("Settings_Help");
        Open("AnalyticsToggle");
        Stop("help", 0.2);
        Open("Faq");
        Visit("questions", 0.2);
        // The second press on the same switch, which brings the question about deleting the data.
        Open("AnalyticsToggle");
        Visit("delete-my-data", 0.2);
        Open("AdTrackingToggle");
        Stop("ad-support", 0.2);
        Open("Okay");
        Open("Message");
        Write("Address", "mara@lantern.org");
        Write("Letter", "The lift cat sits on the button & will not move.\nIs that meant to be so?");
        Stop("letter", 0.2);
        Open("Send");
        Visit("letter-to-copy", 0.2);
        Player.Back();
        Player.Wait(0.5, 0.1);
    }

    private void Delete()
    {
        Open("Settings_Delete");
        Write("Address", "mara@lantern.org");
        // Taken from the game's own texts, so that it matches the phrase the dialog asks for.
        Write("Phrase", Player.Host.Run(static () => Texts.Find("UIStatic/ConfirmationPrompt")!));
        Stop("delete-account", 0.2);
        // Slows the answer down before Delete is pressed, or the waiting could be over before the
        // stop at 0.5.
        Player.Host.Part<LocalBackend>().Line.Delay = 3;
        Open("Delete");
        Run(Panel<LinkPanel>().Hide);
        Stop("deleting", 0.5);
        Stop("deleted", 3);
    }

    private void Open(string button)
    {
        Press(button);
        Player.Wait(0.6, 0.1);
    }

    private void Write(string field, string text)
    {
        // Type names no field: it writes into the one that the tap has chosen.
        Player.Tap(field);
        Player.Type(text);
    }
}
