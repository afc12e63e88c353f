namespace Vessick.DependencyInjection;

/// <summary>The dialogs that may come up before the game is there, and those that tell that it cannot go on.</summary>
public static class StartDialogs
{
    /// <summary>What may hold up a loading panel, before the game scene and in it.</summary>
    public static void AddInterruptions(SceneObject panels)
    {
        var (panel, _, title) = SharedPanels.AddNotice<NetworkConnectionLostPanel>(panels, out var text);
        panel.displayPriority = DisplayPriority.Medium;
        panel.titleText = title.label;
        panel.descriptionText = text;
        AddDownloadWarning(panels);
    }

    public static LoadingFailedPanel AddLoadingFailed(SceneObject panels)
    {
        var (panel, body, title) = SharedPanels.AddNotice<LoadingFailedPanel>(panels, out var text, hasCross: false);
        (panel.title, panel.description) = (title.Localize, text.Get<Localize>());
        panel.title!.Term = "UIStatic/LoadingFailed/Title";
        panel.description!.Term = "UIStatic/LoadingFailed/Description";
        panel.closeButton!.Object.FindBelow<Localize>(includeInactive: true)!.Term = "UIStatic/LoadingFailed/Button";
        panel.otherSaveButton = body.AddButton(ButtonKind.Secondary, "UIStatic/BackupOffer/Button", textSize: 42).Place(50, 596, 380, 124);
        panel.retryButton = body.AddButton(ButtonKind.Primary, "UIStatic/LoadingFailed/Button", textSize: 46).Place(450, 596, 380, 124);
        panel.otherSaveButton.Object.Active = panel.retryButton.Object.Active = false;
        return panel;
    }

    /// <summary>It leads out of a live event that has lost its connection.</summary>
    public static void AddForceExit(SceneObject panels)
    {
        var (panel, _, title) = SharedPanels.AddNotice<NoConnectionForceExitEventPanel>(panels, out var text, hasCross: false);
        panel.displayPriority = DisplayPriority.Highest;
        title.Localize!.Term = "UIStatic/NoConnectionForceExitEventPanel/Title";
        text.Get<Localize>()!.Term = "UIStatic/NoConnectionForceExitEventPanel/Body";
    }

    public static void AddPrivacyPolicy(SceneObject panels)
    {
        var (panel, body) = panels.AddDialog<PrivacyPolicyPanel>("UIStatic/PrivacyPolicyPanel/Title", height: 830, width: 960);
        AddSpeaker(body, "old_bracket", "UIStatic/PrivacyPolicyPanel/Description");
        panel.privacyPolicyURL = LinksData.Current.Settings.PrivacyPolicyUrl;
        panel.termsOfServiceURL = LinksData.Current.Settings.TermsOfServiceUrl;
        panel.privacyButton = body.AddButton(ButtonKind.Secondary, "UIStatic/PrivacyPolicyPanel/PolicyButton", "icon-lock", 42).Place(50, 350, 860, 110);
        panel.tosButton = body.AddButton(ButtonKind.Secondary, "UIStatic/PrivacyPolicyPanel/ToSButton", "icon-news", 42).Place(50, 478, 860, 110);
        panel.agreeButton = body.AddButton(ButtonKind.Primary, "UIStatic/PrivacyPolicyPanel/AgreeButton", textSize: 60).Place(50, 632, 860, 134);
    }

    public static void AddAnalyticsPermission(SceneObject panels)
    {
        var (panel, body) = panels.AddDialog<AnalyticsPermissionPanel>("UIStatic/AnalyticsPermissionPanel/Title", height: 720, width: 960);
        AddSpeaker(body, "pim", "UIStatic/AnalyticsPermissionPanel/Description");
        panel.acceptButton = body.AddButton(ButtonKind.Primary, "UIStatic/AnalyticsPermissionPanel/AcceptButton", textSize: 60).Place(50, 370, 860, 134);
        panel.declineButton = body.AddButton(ButtonKind.Secondary, "UIStatic/AnalyticsPermissionPanel/DeclineButton", textSize: 42).Place(50, 528, 860, 110);
    }

    private static void AddDownloadWarning(SceneObject panels)
    {
        var (panel, body) = panels.AddDialog<DownloadWarningPanel>("UIStatic/DownloadWarningPanel/Title", height: 886, width: 880);
        body.AddShowcase(Palette.Dusk).Place(38, 84, 804, 272).picture.Object.AddFigure("hand_porter", 402, 256, 0.74f);
        panel.bodyTextParams = body.AddText(TextLook.Message, "UIStatic/DownloadWarningPanel/Body").Place(60, 372, 760, 170).Get<Localize>();
        var bonus = body.AddSurface(Surface.Night).Place(100, 560, 680, 96).Object;
        panel.bonusContainer = bonus;
        panel.quantityParams = bonus.AddText(TextLook.Running, "UIStatic/DownloadWarningPanel/Bonus").Fill(20, 0, 20, 0).Get<Localize>();
        panel.quantityParams!.Form = Kit.InText("currency-prisms") + "{0}";
        panel.closeButton = body.AddButton(ButtonKind.Primary, "UIStatic/DownloadWarningPanel/Button", textSize: 56).Place(120, 680, 640, 134);
    }

    private static void AddSpeaker(SceneObject body, string who, string term)
    {
        body.AddShowcase(Palette.Teal, "portraits/" + who).Place(54, 90, 222, 222);
        body.AddText(TextLook.Running.At(34), term, TextAlign.Left).Place(300, 90, 606, 222);
    }
}
