/*
 * Runs the settings screen: it flips the sound switches, opens the legal pages, reports the wish
 * to delete the account and shows the player id and versions. Inject comes first, because
 * Initialise hands the resolved services on to the containers. OnShow then refreshes the switches
 * and labels each time, and a change in the sign-in container refreshes the labels in between.
 * Deinitialise undoes the wiring of the three containers before the base class cleans up.
 */
namespace Vessick.Presentation;

/// <summary>The player's switches, the sign-in and all ways out of the game.</summary>
public class SettingsPanel : WiredPanel, IInjectable
{
    [Stored] public SettingsData settingsData = new();
    [Stored] public SettingsToggle musicToggle = null!;
    [Stored] public SettingsToggle sfxToggle = null!;
    [Stored] public SignInContainer signInContainer = null!;
    [Stored] public SettingsContainer settingsContainer = null!;
    [Stored] public SocialMediaContainer socialMediaContainer = null!;
    [Stored] public BaseButton termsOfServiceButton = null!;
    [Stored] public BaseButton privacyPolicyButton = null!;
    [Stored] public BaseButton deleteAccountButton = null!;
    [Stored] public ButtonIdentifier deleteAccountButtonIdentifier = null!;
    [Stored] public Localize userIdLabel = null!;
    [Stored] public Localize clientVersionLabel = null!;
    [Stored] public Localize assetVersionLabel = null!;

    private IActionService _actionService = null!;
    private IUserAuthenticationService _authenticationService = null!;
    private IStorySequenceService? _storySequenceService;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _authenticationService = resolver.Resolve<IUserAuthenticationService>();
        // The cast gives null if the plot point service doesn't also handle story sequences; the
        // music switch then leaves out the muting.
        _storySequenceService = resolver.Resolve<IPlotPointService>() as IStorySequenceService;
    }

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(musicToggle.Button, MusicToggleAction);
        Wires.Add(sfxToggle.Button, SfxToggleAction);
        signInContainer.Initialise();
        settingsContainer.Initialise(settingsData, _actionService, _authenticationService);
        socialMediaContainer.Initialise();
        Wires.Add(termsOfServiceButton, () => Links.Open(settingsData.TermsOfServiceUrl, Page.Terms));
        Wires.Add(privacyPolicyButton, () => Links.Open(settingsData.PrivacyPolicyUrl, Page.Privacy));
        Wires.Add(deleteAccountButton, () => _actionService.ReportClick(deleteAccountButtonIdentifier));
        // Signing in or out can change the user id while the panel is open, and OnShow alone
        // wouldn't notice. Deinitialise has to remove this same handler.
        signInContainer.Changed += UpdateAppDetails;
    }

    protected override void Deinitialise()
    {
        signInContainer.Changed -= UpdateAppDetails;
        signInContainer.Deinitialise();
        settingsContainer.Deinitialise();
        socialMediaContainer.Deinitialise();
        _storySequenceService = null;
        base.Deinitialise();
    }

    protected override void OnShow()
    {
        base.OnShow();
        musicToggle.SetToggle(AudioManager.MusicEnabled);
        sfxToggle.SetToggle(AudioManager.SoundEffectsEnabled);
        UpdateAppDetails();
    }

    private void MusicToggleAction()
    {
        // The inner assignment flips the stored setting and passes the new value on to the switch.
        // If music was on, the switch goes off, the volume is set anew and a story sequence is
        // told to mute, with true.
        musicToggle.SetToggle(AudioManager.MusicEnabled = !AudioManager.MusicEnabled);
        AudioManager.InitBGMVolume();
        _storySequenceService?.MuteStorySequenceMusic(!AudioManager.MusicEnabled);
    }

    private void SfxToggleAction()
    {
        sfxToggle.SetToggle(AudioManager.SoundEffectsEnabled = !AudioManager.SoundEffectsEnabled);
        AudioManager.InitSFXVolume();
        // Plays a click as proof that sound is back, only when it was just turned on and after the
        // volume has been set. Turning it off stays silent.
        if (AudioManager.SoundEffectsEnabled)
            AudioManager.PlayOneShot("UI_ButtonPress");
    }

    private void UpdateAppDetails()
    {
        userIdLabel.SetParameter("Nexo_PLAYER_ID", AppDetails.PlayerId(_authenticationService.GetCurrentUserId()));
        clientVersionLabel.SetParameter("CLIENT_VERSION", AppDetails.ClientVersion);
        assetVersionLabel.SetParameter("ASSET_VERSION", AppDetails.AssetVersion);
    }
}
