namespace Vessick.Presentation;

/// <summary>The help screen: questions and answers, a letter to the guild, and the two consents.</summary>
public class CustomerSupportPanel : WiredPanel
{
    public const string AnalyticsSupportKey = AmbrelAnalyticsLoadPhase.AnalyticsSupportKey;

    [Stored] public string faqUrl = "";
    [Stored] public BaseButton faqButton = null!;
    [Stored] public BaseButton messageButton = null!;
    [Stored] public SettingsToggle allowAdTrackingToggle = null!;
    [Stored] public SettingsToggle allowAnalyticsTrackingToggle = null!;

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(faqButton, () => Links.Open(faqUrl));
        Wires.Add(messageButton, static () => PanelManager.Instance.ShowPanel<SupportMessagePanel>());
        Wires.Add(allowAdTrackingToggle.Button, ToggleAdTracking);
        Wires.Add(allowAnalyticsTrackingToggle.Button, ToggleAnalyticsTracking);
    }

    protected override void OnShow()
    {
        allowAdTrackingToggle.SetToggle(AdManager.HasGDPRConsent);
        allowAnalyticsTrackingToggle.SetToggle(QvPlayerPrefs.GetBool(AnalyticsSupportKey));
    }

    private void ToggleAdTracking()
    {
        allowAdTrackingToggle.SetToggle(AdManager.HasGDPRConsent = !allowAdTrackingToggle.IsOn);
        if (!allowAdTrackingToggle.IsOn || AdSupportPanel.HasProvidedAdSupportInput)
            return;
        AdSupportPanel.SetAdSupportInput();
        PanelManager.Instance.ShowPanel<AdSupportPanel>();
    }

    private void ToggleAnalyticsTracking()
    {
        var isOn = !allowAnalyticsTrackingToggle.IsOn;
        allowAnalyticsTrackingToggle.SetToggle(isOn);
        QvPlayerPrefs.SetBool(AnalyticsSupportKey, isOn);
        QvPlayerPrefs.Save();
        NetworkInitializer.AnalyticsClient?.UpdateAnalyticsCollection(isOn, requestDataDeletion: false);
        if (!isOn)
            PanelManager.Instance.ShowPanel<AnalyticsDeletePanel>();
    }
}

/// <summary>Offers to delete what analytics has collected so far.</summary>
public class AnalyticsDeletePanel : WiredPanel
{
    [Stored] public BaseButton deleteButton = null!;
    [Stored] public BaseButton cancelButton = null!;

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(deleteButton, Delete);
        Wires.Add(cancelButton, ClosePanel);
    }

    private void Delete()
    {
        NetworkInitializer.AnalyticsClient?.StopAnalyticsCollection(true);
        ClosePanel();
    }
}

/// <summary>Tells once what the ads are for, and what the player has just allowed them.</summary>
public class AdSupportPanel : WiredPanel
{
    private const string AdSupportKey = "ApplicationData/AdSupport";

    [Stored] public BaseButton continueButton = null!;

    public static bool HasProvidedAdSupportInput => QvPlayerPrefs.GetBool(AdSupportKey);

    public static void SetAdSupportInput()
    {
        QvPlayerPrefs.SetBool(AdSupportKey, true);
        QvPlayerPrefs.Save();
    }

    public override void OnBackPressed() { }

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(continueButton, ClosePanel);
    }
}
