/*
 * Holds the panels around connecting an account. ConnectGamePanel takes the authentication service
 * by injection and starts the linking on a press; it does not wait for the outcome, which the
 * service announces to its own listeners. The other two add no behaviour to Panel.
 */
namespace Vessick.Presentation;

/// <summary>Says what signing in is good for, and begins it.</summary>
public class ConnectGamePanel : WiredPanel, IInjectable
{
    [Stored] public BaseButton connectButton = null!;

    private IUserAuthenticationService _userAuthenticationService = null!;

    public void Inject(IResolver resolver) => _userAuthenticationService = resolver.Resolve<IUserAuthenticationService>();

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(connectButton, Connect);
    }

    private void Connect()
    {
        // Closed first, so that this panel is out of the way when the platform asks the player to
        // sign in.
        ClosePanel();
        // The service logs an error when asked a second time during an attempt, so a running one
        // is left alone.
        if (!_userAuthenticationService.IsLinkingIdentityProvider)
            _userAuthenticationService.AttemptLinkExternalIdentityProvider();
    }
}

/// <summary>
/// An empty class of its own because PanelManager picks the panel to show by type.
/// </summary>
public class AuthenticationSuccessPanel : Panel;

public class AuthenticationFailedPanel : Panel;
