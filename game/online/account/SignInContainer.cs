/*
 * Shows the sign-in state in the settings and opens the panel that fits it. Inject subscribes to
 * the authentication service, whose start and end of a linking attempt both lead to
 * UpdateSignInContainer. That method reads the state afresh and sets buttons, texts and avatar
 * from it. Eject undoes the subscription and is also called on teardown, so the service does not
 * keep calling a dead component.
 */
namespace Vessick.Presentation;

public enum AccountTypes
{
    Apple = 0,
    GooglePlay = 1,
    None = 2,
}

/// <summary>The block of the settings that shows whether the player is signed in, and leads there.</summary>
public class SignInContainer : Component, IInjectable
{
    [Stored] public BaseButton appleButton = null!;
    [Stored] public Localize appleLabel = null!;
    [Stored] public BaseButton googlePlayButton = null!;
    [Stored] public Localize googlePlayLabel = null!;
    [Stored] public Localize headline = null!;
    [Stored] public Localize remark = null!;
    [Stored] public Image avatar = null!;
    [Stored] public ButtonStateSprites signInSprites = new();
    [Stored] public ButtonStateSprites signedInSprites = new();

    /// <summary>
    /// Also marks whether the handlers are attached: set when subscribing, null again after Eject.
    /// </summary>
    private IUserAuthenticationService? _userAuthenticationService;
    private IPlayerProfileService? _profileService;
    /// <summary>
    /// The state as last drawn, so that a press leads where the button's label says.
    /// </summary>
    private bool _hasSignedIn;

    /// <summary>An attempt to sign in is over: the player may be another one now.</summary>
    public event Action? Changed;

    /// <summary>
    /// Decides which button is visible and thereby which of the two accounts the block offers.
    /// </summary>
    public static AccountTypes GetAccountType() => AccountTypes.GooglePlay;

    public void Inject(IResolver resolver)
    {
        // Lets go of an earlier service first; a second Inject would otherwise leave each handler
        // attached twice.
        Eject();
        _profileService = resolver.Resolve<IPlayerProfileService>();
        _userAuthenticationService = resolver.Resolve<IUserAuthenticationService>();
        _userAuthenticationService.LinkIdentityProviderResponse += OnLinkResponse;
        _userAuthenticationService.AttemptingToLinkIdentityProvider += UpdateSignInContainer;
    }

    public void Eject()
    {
        // Makes repeated calls harmless, as Deinitialise may follow an Eject that has already been
        // done.
        if (_userAuthenticationService is null)
            return;
        _userAuthenticationService.LinkIdentityProviderResponse -= OnLinkResponse;
        _userAuthenticationService.AttemptingToLinkIdentityProvider -= UpdateSignInContainer;
        _userAuthenticationService = null;
        _profileService = null;
    }

    public void Initialise()
    {
        appleButton.onClickActions += OnPressed;
        googlePlayButton.onClickActions += OnPressed;
    }

    public void Deinitialise()
    {
        Eject();
        appleButton.onClickActions -= OnPressed;
        googlePlayButton.onClickActions -= OnPressed;
    }

    /// <summary>
    /// Catches up on changes that were skipped while the block was inactive.
    /// </summary>
    protected override void Enabled() => UpdateSignInContainer();

    private void UpdateSignInContainer()
    {
        // Both events and Enabled can arrive before injection or while hidden; from here on both
        // services are set.
        if (_userAuthenticationService is null || !IsActiveAndEnabled)
            return;
        _hasSignedIn = _userAuthenticationService.IsUserAuthenticatedAndIdentityProviderLinked();
        UpdateButton(AccountTypes.Apple, appleButton, appleLabel);
        UpdateButton(AccountTypes.GooglePlay, googlePlayButton, googlePlayLabel);
        // Two sets of texts with the same endings: a signed-in player gets
        // "UIStatic/SignedIn/Headline", another "UIStatic/SignIn/Headline".
        var terms = _hasSignedIn ? "UIStatic/SignedIn/" : "UIStatic/SignIn/";
        (headline.Term, remark.Term) = (terms + "Headline", terms + "Remark");
        remark.Object.Get<Label>()!.IsOneLine = _hasSignedIn;
        // The name can be missing when nobody is signed in, so an empty text stands in for it.
        remark.SetParameter("NAME", Services.GameAccount.Current.Name ?? "");
        // If no picture is found, the image keeps the sprite it has.
        if (_profileService!.TryGetAvatar(out var sprite))
            avatar.Sprite = sprite;
    }

    /// <summary>Only the button of this platform's kind of account is shown.</summary>
    private void UpdateButton(AccountTypes type, BaseButton button, Localize label)
    {
        button.Object.Active = type == GetAccountType();
        // Locked during an attempt. The service sets its flag before announcing the start and
        // clears it before sending the response, so each refresh sees the right value.
        button.Interactable = !_userAuthenticationService!.IsLinkingIdentityProvider;
        button.SetStateSprites(_hasSignedIn ? signedInSprites : signInSprites);
        // The enum member's name is part of the term, as in "UIStatic/SignIn/GooglePlay"; renaming
        // the member changes which text is looked up.
        label.Term = _hasSignedIn ? "UIStatic/SignedIn" : "UIStatic/SignIn/" + type;
    }

    /// <summary>
    /// Runs for failures as well as successes. The block is redrawn before Changed is raised, so
    /// listeners find it up to date.
    /// </summary>
    private void OnLinkResponse(ExternalAuthenticationLinkResponse response)
    {
        UpdateSignInContainer();
        Changed?.Invoke();
    }

    private void OnPressed()
    {
        if (_hasSignedIn)
            PanelManager.Instance.ShowPanel<AuthenticationSuccessPanel>();
        else
            PanelManager.Instance.ShowPanel<ConnectGamePanel>();
    }
}
