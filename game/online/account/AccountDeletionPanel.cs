namespace Vessick.Presentation;

/// <summary>Makes sure that the player means to delete the account: by an address and a phrase.</summary>
public class AccountDeletionPanel : WiredPanel, IInjectable
{
    [Stored] public TextField emailInput = null!;
    [Stored] public TextField confirmInput = null!;
    [Stored] public Localize confirmHeading = null!;
    [Stored] public BaseButton deleteSaveButton = null!;
    [Stored] public BaseButton cancelButton = null!;

    private IUserAuthenticationService _authenticationService = null!;
    private string confirmationPhraseLocalised = "";

    private bool IsInputValid => emailInput.Text.IsValidEmail() && !string.IsNullOrWhiteSpace(confirmInput.Text)
        && confirmInput.Text.Equals(confirmationPhraseLocalised, StringComparison.OrdinalIgnoreCase);

    public void Inject(IResolver resolver) => _authenticationService = resolver.Resolve<IUserAuthenticationService>();

    protected override void Initialise()
    {
        base.Initialise();
        emailInput.ValueChanged += OnInputChanged;
        confirmInput.ValueChanged += OnInputChanged;
        Wires.Add(deleteSaveButton, Delete);
        Wires.Add(cancelButton, HandleCloseButton);
    }

    protected override void Deinitialise()
    {
        emailInput.ValueChanged -= OnInputChanged;
        confirmInput.ValueChanged -= OnInputChanged;
        base.Deinitialise();
    }

    protected override void OnShow() => Clear();

    protected override void OnResume() => Clear();

    private void Clear()
    {
        confirmationPhraseLocalised = QvTranslation.Get("UIStatic/ConfirmationPrompt");
        confirmHeading.SetParameter("PHRASE", confirmationPhraseLocalised);
        emailInput.Text = confirmInput.Text = "";
        OnInputChanged("");
    }

    private void OnInputChanged(string text) => deleteSaveButton.Interactable = IsInputValid;

    private void Delete()
    {
        if (!IsInputValid)
            return;
        var support = CustomerSupportManager.Instance;
        var (subject, body) = ($"{ValkorimGame.Title}: {emailInput.Text}", support.CreateMessage("Account Deletion Requested", _authenticationService.GetCurrentUserId()));
        Clear();
        ClosePanel();
        PanelManager.Instance.ShowPanel<AccountDeletionProgressPanel>();
        support.SendEmailUsingMailTo(subject, body);
    }
}
