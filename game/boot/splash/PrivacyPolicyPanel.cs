/*
 * Holds the player at the splash until agreement is stored on the device. LoadingSequenceManager
 * shows the panel only while HasAgreedToPanel is false, and waits until it is hidden; the agree
 * button stores the answer and closes it. The button handlers are attached in Initialise and
 * detached in Deinitialise.
 */
namespace Vessick.Presentation;

/// <summary>Asks before the first game whether the player accepts the terms and the privacy policy.</summary>
public class PrivacyPolicyPanel : Panel
{
    /// <summary>
    /// Stored answers are found by this key: with another one, players who have agreed would be
    /// asked again.
    /// </summary>
    public const string PrivacyTosKey = "ApplicationData/PrivacyPolicyAccepted";

    [Stored] public string termsOfServiceURL = "";
    [Stored] public string privacyPolicyURL = "";
    [Stored] public BaseButton? privacyButton;
    [Stored] public BaseButton? tosButton;
    [Stored] public BaseButton? agreeButton;

    public static bool HasAgreedToPanel => QvPlayerPrefs.GetBool(PrivacyTosKey);

    /// <summary>There is no way around the question.</summary>
    public override void OnBackPressed() { }

    protected override void Initialise()
    {
        base.Initialise();
        if (privacyButton is not null)
            privacyButton.onClickActions += OnPrivacyPolicyButtonPressed;
        if (tosButton is not null)
            tosButton.onClickActions += OnTermsOfServiceButtonPressed;
        // A button that the scene leaves out is skipped, but this one holds the class's only call
        // to ClosePanel.
        if (agreeButton is not null)
            agreeButton.onClickActions += OnAgreeButtonPressed;
    }

    protected override void Deinitialise()
    {
        if (agreeButton is not null)
            agreeButton.onClickActions -= OnAgreeButtonPressed;
        if (tosButton is not null)
            tosButton.onClickActions -= OnTermsOfServiceButtonPressed;
        if (privacyButton is not null)
            privacyButton.onClickActions -= OnPrivacyPolicyButtonPressed;
        base.Deinitialise();
    }

    private void OnPrivacyPolicyButtonPressed() => Links.Open(privacyPolicyURL, Page.Privacy);

    private void OnTermsOfServiceButtonPressed() => Links.Open(termsOfServiceURL, Page.Terms);

    private void OnAgreeButtonPressed()
    {
        // Stored and saved before closing, because hiding the panel ends the splash's wait and the
        // next scene is loaded.
        QvPlayerPrefs.SetBool(PrivacyTosKey, true);
        QvPlayerPrefs.Save();
        ClosePanel();
    }
}
