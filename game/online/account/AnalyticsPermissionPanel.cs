/*
 * Turns a press on one of two buttons into a stored yes or no, then closes. Accept and Decline
 * both end in Answer, which writes the setting that the support screen's analytics toggle reads.
 * It only stores the choice: no collection is started or stopped from here.
 */
namespace Vessick.Networking;

/// <summary>Asks once whether the game may collect analytics.</summary>
public class AnalyticsPermissionPanel : Panel
{
    [Stored] public BaseButton? acceptButton;
    [Stored] public BaseButton? declineButton;

    protected override void Initialise()
    {
        base.Initialise();
        if (acceptButton is not null)
            acceptButton.onClickActions += Accept;
        if (declineButton is not null)
            declineButton.onClickActions += Decline;
    }

    protected override void Deinitialise()
    {
        // Takes off exactly what Initialise attached; named methods are used because a lambda
        // written anew here would not match the one added.
        if (acceptButton is not null)
            acceptButton.onClickActions -= Accept;
        if (declineButton is not null)
            declineButton.onClickActions -= Decline;
        base.Deinitialise();
    }

    private void Accept() => Answer(true);

    private void Decline() => Answer(false);

    private void Answer(bool agrees)
    {
        // A refusal is written as well, as false, and both answers are saved before the panel
        // closes.
        QvPlayerPrefs.SetBool(AmbrelAnalyticsLoadPhase.AnalyticsSupportKey, agrees);
        QvPlayerPrefs.Save();
        ClosePanel();
    }
}
