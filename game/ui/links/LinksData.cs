namespace Vessick.Presentation;

/// <summary>Every address that the game leads to.</summary>
[Record]
public class LinksData : DataAsset
{
    [Stored] private string storeUrl = "";
    [Stored] private string faqUrl = "";
    [Stored] private string supportEmail = "";
    [Stored] private SettingsData settings = new();
    [Stored] private SocialMediaData socialMedia = new();

    public static LinksData Current => (LinksData?)Engine.Assets.System.Find("data:config/Links") ?? new LinksData();

    /// <summary>Empty when the game has no page in a store.</summary>
    public string StoreUrl => storeUrl;
    public string FaqUrl => faqUrl;
    public string SupportEmail => supportEmail;
    public SettingsData Settings => settings;
    public SocialMediaData SocialMedia => socialMedia;
}

/// <summary>The publisher's pages.</summary>
public class SettingsData
{
    [Stored] private string privacyPolicyUrl = "";
    [Stored] private string termsOfServiceUrl = "";
    [Stored] private string moreGamesiOSUrl = "";
    [Stored] private string moreGamesAndroidUrl = "";

    public string PrivacyPolicyUrl => privacyPolicyUrl;
    public string TermsOfServiceUrl => termsOfServiceUrl;
    public string MoreGamesiOSUrl => moreGamesiOSUrl;
    public string MoreGamesAndroidUrl => moreGamesAndroidUrl;
}

/// <summary>The game's pages on five networks.</summary>
public class SocialMediaData
{
    [Stored] private string facebookUrl = "";
    [Stored] private string instagramUrl = "";
    [Stored] private string xUrl = "";
    [Stored] private string redditUrl = "";
    [Stored] private string tiktokUrl = "";

    public string FacebookUrl => facebookUrl;
    public string InstagramUrl => instagramUrl;
    public string XUrl => xUrl;
    public string RedditUrl => redditUrl;
    public string TikTokUrl => tiktokUrl;
}
