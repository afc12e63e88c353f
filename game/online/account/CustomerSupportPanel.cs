/*
 * Wires the help screen's buttons and keeps two consent toggles in step with what is stored.
 * OnShow reads both consents afresh, and each toggle handler writes its consent back at once.
 * Switching ads on may open a one-time explanation, while switching analytics off leads to an
 * offer to delete the data.
 */
namespace Vessick.Presentation;

/// <summary>The help screen: questions and answers, a letter to the guild, and the two consents.</summary>
public class CustomerSupportPanel : WiredPanel
{
    public const string AnalyticsSupportKey = AmbrelAnalyticsLoadPhase.AnalyticsSupportKey;

    [Stored] public string faqUrl = "";
    [Stored] public BaseButton faqButton = null!;
    [Stored] public BaseButton supportButton = null!;
    [Stored] public BaseButton messageButton = null!;
    [Stored] public SettingsToggle allowAdTrackingToggle = null!;
    [Stored] public SettingsToggle allowAnalyticsTrackingToggle = null!;

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(faqButton, () => Links.Open(faqUrl, Page.Questions));
        Wires.Add(supportButton, static () => Log.Info("[CustomerSupportPanel]: Support"));
        Wires.Add(messageButton, static () => PanelManager.Instance.ShowPanel<SupportMessagePanel>());
        Wires.Add(allowAdTrackingToggle.Button, ToggleAdTracking);
        Wires.Add(allowAnalyticsTrackingToggle.Button, ToggleAnalyticsTracking);
    }

    protected override void OnShow()
    {
        // Read at each showing, because other panels can change the stored analytics answer in the
        // meantime.
        allowAdTrackingToggle.SetToggle(AdManager.HasGDPRConsent);
        allowAnalyticsTrackingToggle.SetToggle(QvPlayerPrefs.GetBool(AnalyticsSupportKey));
    }

    private void ToggleAdTracking()
    {
        // The assignment yields the new value, so consent and toggle change together: from off,
        // both become true.
        allowAdTrackingToggle.SetToggle(AdManager.HasGDPRConsent = !allowAdTrackingToggle.IsOn);
        if (!allowAdTrackingToggle.IsOn || AdSupportPanel.HasProvidedAdSupportInput)
            return;
        // Noted before the panel is shown, so that switching ads off and on again does not bring
        // it back.
        AdSupportPanel.SetAdSupportInput();
        PanelManager.Instance.ShowPanel<AdSupportPanel>();
    }

    private void ToggleAnalyticsTracking()
    {
        // Worked out before SetToggle, and then used for the toggle, the stored setting and the
        // client alike.
        var isOn = !allowAnalyticsTrackingToggle.IsOn;
        allowAnalyticsTrackingToggle.SetToggle(isOn);
        QvPlayerPrefs.SetBool(AnalyticsSupportKey, isOn);
        QvPlayerPrefs.Save();
        // Switching off here asks for no deletion; that is left to the panel opened below, where
        // the player can still decline.
        NetworkInitializer.AnalyticsClient?.UpdateAnalyticsCollection(isOn, requestDataDeletion: false);
        if (!isOn)
            PanelManager.Instance.ShowPanel<AnalyticsDeletePanel>();
    }
}
