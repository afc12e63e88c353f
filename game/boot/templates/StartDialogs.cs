using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>The dialogs that may come up before the game is there, and those that tell that it cannot go on.</summary>
public static class StartDialogs
{
    private const string Address = "https://valkorim.example/";

    /// <summary>What both the splash and the game need.</summary>
    public static void AddCommon(SceneObject panels)
    {
        AddMessage(panels);
        AddConnectionLost(panels);
    }

    public static void AddPrivacyPolicy(SceneObject panels) => Dialog.Add<PrivacyPolicyPanel>(
        panels, new Vector2(960, 830), "UIStatic/PrivacyPolicyPanel/Title", (dialog, panel) =>
        {
            AddPortrait(dialog.Body, "old_bracket");
            var text = dialog.Body.AddTerm("Text", TextStyles.Text with { Size = 34, LineHeight = 44 }, "UIStatic/PrivacyPolicyPanel/Description");
            text.Align = TextAlign.Left;
            text.At(115, 90, 610, 222);
            panel.privacyPolicyURL = Address + "privacy";
            panel.termsOfServiceURL = Address + "terms";
            panel.privacyButton = dialog.Body.AddButton("Privacy policy", "secondary").At(0, 350, 860, 110)
                .WithLabel("UIStatic/PrivacyPolicyPanel/PolicyButton", 42, "icon-lock");
            panel.tosButton = dialog.Body.AddButton("Terms of service", "secondary").At(0, 478, 860, 110)
                .WithLabel("UIStatic/PrivacyPolicyPanel/ToSButton", 42, "icon-news");
            panel.agreeButton = dialog.Body.AddButton("Agree", "primary").At(0, 632, 860, 134)
                .WithLabel("UIStatic/PrivacyPolicyPanel/AgreeButton", 60);
        });

    public static void AddAnalyticsPermission(SceneObject panels) => Dialog.Add<AnalyticsPermissionPanel>(
        panels, new Vector2(960, 720), "UIStatic/AnalyticsPermissionPanel/Title", (dialog, panel) =>
        {
            AddPortrait(dialog.Body, "pim");
            var text = dialog.Body.AddTerm("Text", TextStyles.Text with { Size = 34, LineHeight = 44 }, "UIStatic/AnalyticsPermissionPanel/Description");
            text.Align = TextAlign.Left;
            text.At(115, 80, 610, 260);
            panel.acceptButton = dialog.Body.AddButton("Accept", "primary").At(0, 370, 860, 134)
                .WithLabel("UIStatic/AnalyticsPermissionPanel/AcceptButton", 60);
            panel.declineButton = dialog.Body.AddButton("Decline", "secondary").At(0, 528, 860, 110)
                .WithLabel("UIStatic/AnalyticsPermissionPanel/DeclineButton", 42);
        });

    private static void AddMessage(SceneObject panels) => Dialog.Add<GenericMessagePanel>(
        panels, new Vector2(880, 800), "", (dialog, panel) =>
        {
            var text = AddMessageBody(dialog, "wisp");
            panel.titleText = dialog.Title;
            panel.titleLocalize = dialog.Title.Object.Get<Localize>();
            panel.descriptionText = text;
            panel.descriptionLocalize = text.Object.Add<Localize>();
            panel.closeButton = AddOkay(dialog, "UIStatic/NetworkConnectionLost/Button");
        });

    private static void AddConnectionLost(SceneObject panels) => Dialog.Add<NetworkConnectionLostPanel>(
        panels, new Vector2(880, 800), "", (dialog, panel) =>
        {
            panel.titleText = dialog.Title;
            panel.descriptionText = AddMessageBody(dialog, "wisp");
            panel.closeButton = AddOkay(dialog, "UIStatic/NetworkConnectionLost/Button");
        });

    /// <summary>A picture of who is to blame, and room for what happened.</summary>
    private static Label AddMessageBody(Dialog dialog, string figure)
    {
        var window = dialog.Body.AddPicture("Window", "ui/panel-inset").At(0, 84, 804, 272);
        window.Object.Add<RectMask>().Padding = new SliceMargins(6, 6, 6, 6);
        var rays = window.Object.AddPicture("Rays", "ui/reward-rays");
        rays.Box.At(new Vector2(0.5f), Vector2.Zero, new Vector2(900, 900));
        rays.Alpha = 0.35f;
        var place = new SceneObject(figure, window.Object);
        place.Add<Box>().At(new Vector2(0.5f, 0), new Vector2(0, 10), Vector2.Zero);
        place.LocalScale = new Vector2(0.8f);
        var skeleton = place.Add<Skeleton>();
        skeleton.Data = Engine.Assets.System.Find("figure:" + figure) as SkeletonData;
        skeleton.IsUnscaled = true;
        return dialog.Body.AddText("Text", TextStyles.Message).At(0, 380, 760, 190);
    }

    private static BaseButton AddOkay(Dialog dialog, string term) =>
        dialog.Body.AddButton("ClosePanel", "primary").At(0, 584, 540, 144).WithLabel(term, 64);

    private static void AddPortrait(SceneObject body, string id)
    {
        var frame = body.AddPicture("Portrait", "ui/panel-inset").At(-315, 90, 222, 222);
        frame.Object.Add<RectMask>().Padding = new SliceMargins(6, 6, 6, 6);
        frame.Object.AddPicture("Back", "ui/white").Color = Color.Parse("#0C8C96");
        var rays = frame.Object.AddPicture("Rays", "ui/reward-rays");
        rays.Box.At(new Vector2(0.5f), Vector2.Zero, new Vector2(420, 420));
        rays.Color = Color.Parse("#2EDCCB").WithAlpha(0.6f);
        frame.Object.AddPicture("Face", "portraits/" + id).KeepAspect = true;
    }
}
