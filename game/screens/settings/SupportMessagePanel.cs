/*
 * Collects a message and hands it, with the current user's id, to the customer support manager for
 * the mail program. The address is not passed along: its one role is to enable the send button,
 * through a check repeated at every edit.
 */
namespace Vessick.Presentation;

/// <summary>Lets the player write to the people who help, through the system's mail program.</summary>
public class SupportMessagePanel : WiredPanel, IInjectable
{
    [Stored] public BaseButton sendButton = null!;
    [Stored] public TextField emailInput = null!;
    [Stored] public TextField messageInput = null!;

    private IUserAuthenticationService _authenticationService = null!;

    public void Inject(IResolver resolver) => _authenticationService = resolver.Resolve<IUserAuthenticationService>();

    protected override void Initialise()
    {
        base.Initialise();
        emailInput.ValueChanged += InputValueChanged;
        Wires.Add(sendButton, SendAction);
    }

    protected override void Deinitialise()
    {
        emailInput.ValueChanged -= InputValueChanged;
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        emailInput.Text = messageInput.Text = "";
        // Sets the button for the emptied form directly, so its state does not depend on whether
        // assigning Text raises ValueChanged.
        InputValueChanged("");
        emailInput.Focus();
    }

    private void InputValueChanged(string address) => sendButton.Interactable = address.IsValidEmail();

    private void SendAction()
    {
        var support = CustomerSupportManager.Instance;
        Hide();
        // The user id is read at the press, so it belongs to whoever is signed in then.
        support.SendEmailUsingMailTo(ValkorimGame.Title, support.CreateMessage(messageInput.Text, _authenticationService.GetCurrentUserId()));
    }
}
