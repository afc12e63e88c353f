/*
 * Wires two groups of settings buttons to what they do: opening links, copying the player id or
 * reporting a click to the action service. SettingsPanel calls Initialise on both containers when
 * it is set up and Deinitialise when it is taken down. Each container keeps its own ButtonWires,
 * which the first call fills and the second clears, so the two calls belong in pairs.
 */
namespace Vessick.Presentation;

/// <summary>The settings' buttons for help, the rating, more games and the player id.</summary>
public class SettingsContainer : Component
{
    [Stored] public BaseButton helpButton = null!;
    [Stored] public ButtonIdentifier helpButtonIdentifier = null!;
    [Stored] public BaseButton rateUsButton = null!;
    [Stored] public ButtonIdentifier rateUsButtonIdentifier = null!;
    [Stored] public BaseButton creditsButton = null!;
    [Stored] public BaseButton moreGamesButton = null!;
    [Stored] public BaseButton newsButton = null!;
    [Stored] public BaseButton copyIdsButton = null!;

    private readonly ButtonWires _wires = new();

    public void Initialise(SettingsData settingsData, IActionService actionService, IUserAuthenticationService authenticationService)
    {
        // Help and rating open nothing themselves; they report their identifier, and whoever
        // listens to the action service reacts.
        _wires.Add(helpButton, () => actionService.ReportClick(helpButtonIdentifier));
        _wires.Add(rateUsButton, () => actionService.ReportClick(rateUsButtonIdentifier));
        _wires.Add(moreGamesButton, () => Links.Open(settingsData.MoreGamesAndroidUrl));
        // The user id is fetched at the press, not at wiring, so a sign-in made while the settings
        // are open is reflected in the copied line. The button's object must carry a CopyButton.
        _wires.Add(copyIdsButton, () => copyIdsButton.Get<CopyButton>()!.Copy(AppDetails.PlayerIdLine(authenticationService.GetCurrentUserId())));
        _wires.Add(creditsButton, static () => Log.Info("[SettingsPanel] Credits"));
        _wires.Add(newsButton, static () => Log.Info("[SettingsPanel] News"));
        DisableUnusedButtons();
    }

    public void Deinitialise() => _wires.Clear();

    /// <summary>The game has no screens for these two.</summary>
    private void DisableUnusedButtons() => creditsButton.Object.Active = newsButton.Object.Active = false;
}

/// <summary>The settings' buttons that lead to the five networks.</summary>
public class SocialMediaContainer : Component
{
    [Stored] public SocialMediaData socialMediaData = new();
    [Stored] public BaseButton facebookButton = null!;
    [Stored] public BaseButton instagramButton = null!;
    [Stored] public BaseButton xButton = null!;
    [Stored] public BaseButton redditButton = null!;
    [Stored] public BaseButton tiktokButton = null!;

    private readonly ButtonWires _wires = new();

    public void Initialise()
    {
        // The addresses are read from socialMediaData at each press, so data replaced after
        // Initialise still takes effect.
        _wires.Add(facebookButton, () => Links.Open(socialMediaData.FacebookUrl));
        _wires.Add(instagramButton, () => Links.Open(socialMediaData.InstagramUrl));
        _wires.Add(xButton, () => Links.Open(socialMediaData.XUrl));
        _wires.Add(redditButton, () => Links.Open(socialMediaData.RedditUrl));
        _wires.Add(tiktokButton, () => Links.Open(socialMediaData.TikTokUrl));
    }

    public void Deinitialise() => _wires.Clear();
}
