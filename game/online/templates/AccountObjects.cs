/*
 * Lays out panels and hands each one the controls it works with; what a button does is left to the
 * panel classes, as nothing here listens for a click. AddTo is the entry for the whole set and
 * puts the deletion steps and the link panel on canvases of their own. AddSignIn stands apart: its
 * caller supplies the body and gets the finished block back. Most dialogs come from Add, or from
 * AddStory, which adds a figure and a text to it.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the dialogs about the player's account: signing in, help, deletion and credits. All of them open above the settings.</summary>
internal static class AccountObjects
{
    /// <summary>
    /// The methods below also use fixed numbers that presume 906: 123 + 660 + 123 and 183 + 540 +
    /// 183 centre the large buttons. Another width means changing those too.
    /// </summary>
    private const float Width = 906;
    private const float Left = 44;
    /// <summary>
    /// 906 - 2 * 44 = 818, so a control placed at Left with this width ends at 862.
    /// </summary>
    private const float Inner = Width - 2 * Left;
    /// <summary>
    /// Shared by the support message and the deletion dialog, so that an address that fits one also
    /// fits the other.
    /// </summary>
    private const int LongestAddress = 120;

    public static void AddTo(GameScene scene)
    {
        // The same address goes to the progress panel in AddDeletionSteps.
        new SceneObject("Support", scene.Systems).Add<CustomerSupportManager>().appEmail = LinksData.Current.SupportEmail;
        AddConnect(scene.Dialogs);
        AddSheet(scene.Dialogs);
        AddOutcomes(scene.Dialogs);
        AddHelp(scene.Dialogs);
        AddSupportMessage(scene.Dialogs);
        AddDeletion(scene.Dialogs);
        AddCredit(scene.Dialogs);
        // No lesson and no cutscene may come over a deletion, and the mail that it writes lies above it.
        AddDeletionSteps(scene.AddCanvas("Deletion", scene.Panels, null, SortingLayers.Blocker, 850).Object);
        AddLink(scene.AddCanvas("Links", scene.Panels, null, SortingLayers.Blocker, 860).Object);
    }

    public static SignInContainer AddSignIn(SceneObject body)
    {
        // The block is a component of the plate itself, so hiding or moving the plate takes
        // everything below with it.
        var plate = body.AddSurface(Surface.Night).Object;
        var block = plate.Add<SignInContainer>();
        block.avatar = plate.AddShowcase(Palette.Blue, "portraits/mara_quill").Place(28, 24, 122, 122).picture;
        // The block keeps the Localize of each text and not the label, so it changes them by term.
        // Both texts end at 174 + 440 = 614, just short of the button at 622.
        block.headline = plate.AddText(TextLook.Strong.At(36), "", TextAlign.Left).Place(174, 32, 440, 54).Get<Localize>()!;
        block.remark = plate.AddText(TextLook.Quiet, "", TextAlign.Left).Place(174, 84, 440, 60).Get<Localize>()!;
        (block.appleButton, block.appleLabel) = AddButton(AccountTypes.Apple);
        (block.googlePlayButton, block.googlePlayLabel) = AddButton(AccountTypes.GooglePlay);
        (block.signInSprites, block.signedInSprites) = (Kit.SpritesOf("button-primary"), Kit.SpritesOf("button-buy"));
        return block;

        (BaseButton, Localize) AddButton(AccountTypes type)
        {
            // Both account types get a button in the same place under the same name. Only the one
            // whose type matches SignInContainer.GetAccountType() is active; otherwise they would
            // cover each other.
            var button = plate.AddButton(ButtonKind.Primary, "UIStatic/SignIn/" + type, "icon-account", 44).Place(622, 32, 276, 108);
            (button.Object.Name, button.Object.Active) = ("SignIn", type == SignInContainer.GetAccountType());
            return (button, button.label!.Get<Localize>()!);
        }
    }

    public static void AddDeletionSteps(SceneObject panels)
    {
        // This dialog has no button, so the text that AddStory made 200 high is placed again with
        // 260 and ends at 632 of 700.
        var (progress, _) = AddStory<AccountDeletionProgressPanel>(panels, "old_bracket", height: 700, out var text);
        (progress.appEmail, progress.localizationParamsManager) = (LinksData.Current.SupportEmail, text.Place(60, 372, Width - 120, 260).Get<Localize>()!);

        var (complete, body) = AddStory<AccountDeletionCompletePanel>(panels, "lift_cat", height: 800, out _);
        complete.closeButton = AddMainButton(body, "UIStatic/QuitPanel/Quit");
    }

    public static void AddLink(SceneObject panels)
    {
        // The panel receives the boxes of the frame and the paper besides its texts and buttons,
        // so it can reach the layout as well as the content.
        var (panel, body, title) = Add<LinkPanel>(panels, height: 880);
        (panel.frame, panel.title) = (body.Get<Box>()!, title.Localize!);
        panel.reason = body.AddText(TextLook.Message, "").Place(Left, 84, Inner, 160).Get<Localize>()!;
        // The top comes from LinkPanel, which also holds this box, so the number has one home. The
        // 220 at the bottom leave room for the two buttons.
        panel.paper = body.AddSurface(Surface.Paper).Fill(Left, LinkPanel.TopUnderReason, Left, 220).Box;
        panel.list = panel.paper.Object.AddList(padding: 20).Fill(10, 8, 10, 16);
        // Hung on the paper and not in the list's content, where it would scroll away with the
        // text.
        panel.list.VerticalBar = AddScrollBar(panel.paper.Object);
        // Takes no term and is kept as a label, whereas the title and the reason are kept as
        // Localize.
        panel.addressText = panel.list.Content!.Object.AddText(TextLook.RunningOnPaper.At(32), align: TextAlign.Left);
        // Two buttons of 400 with a gap of 18 fill the inner width of 818. Their middles therefore
        // lie 200 + 9 = 209 to either side of the centre.
        panel.copyButton = body.AddCopyButton("UIStatic/LinkPanel/Copy").PlaceAt(0.5f, 0, -209, 128, 400, 128);
        panel.closeButton = body.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 56).PlaceAt(0.5f, 0, 209, 128, 400, 128);
    }

    /// <summary>Tells that a page goes on: its last line in sight may well be the end of a paragraph.</summary>
    private static ScrollBar AddScrollBar(SceneObject paper)
    {
        var place = paper.AddArea("Scroll bar");
        // The strip runs from 32 to 8 units inside the paper's right edge and is thus 24 wide.
        var box = place.Get<Box>()!;
        (box.AnchorMin, box.OffsetMin, box.OffsetMax) = (new Vector2(1, 0), new Vector2(-32, 30), new Vector2(-8, -24));
        // Makes the whole strip of 24 answer to touch, since the handle drawn in it is only 24 - 8
        // - 8 = 8 wide and hard to hit.
        place.Add<Touchable>();
        var bar = place.Add<ScrollBar>();
        bar.Handle = place.AddColor(Palette.QuietOnPaper.WithAlpha(0.5f)).Fill(8, 0, 8, 0).Box;
        return bar;
    }

    private static void AddConnect(SceneObject panels)
    {
        // The Title term is derived from the panel's class name in Add, while the terms below are
        // written out. Renaming the class would part the two.
        var (panel, body) = Add<ConnectGamePanel>(panels, height: 936, hasCross: true);
        var window = body.AddShowcase(Palette.Blue).Place(36, 82, 834, 372).picture.Object;
        window.AddPicture("account/cloud-tower").Place(245, 6, 330, 220);
        window.AddFigure("mara_quill", 150, 400, 0.82f);
        window.AddFigure("old_bracket", 670, 400, 0.82f, looksLeft: true);
        body.AddText(TextLook.Message, "UIStatic/ConnectGamePanel/Text").Place(70, 474, 766, 146);
        body.AddText(TextLook.Quiet, "UIStatic/ConnectGamePanel/Remark").Place(Left, 618, Inner, 60);
        panel.connectButton = body.AddButton(ButtonKind.Primary, "UIStatic/ConnectGamePanel/Connect", "icon-account", 64).Place(123, 710, 660, 156);
    }

    private static void AddSheet(SceneObject panels)
    {
        const string terms = "UIStatic/GuildSignInSheet/";
        var (sheet, body) = Add<GuildSignInSheet>(panels, height: 1010, hasCross: true);
        AddRemark(body, "icon-account", terms + "Text");
        sheet.nameInput = body.AddField("GuildName", terms + "Name", maxLength: 20).Place(Left, 330, Inner, 104);
        body.AddSection(terms + "Known").Place(Left + 4, 456, Inner - 8, 60);
        var well = body.AddSurface(Surface.Inset).Place(Left, 522, Inner, 252).Object;
        // The note and the list share the same well, so showing both would lay one over the other.
        sheet.nobodyKnown = well.AddText(TextLook.Quiet, terms + "Nobody").Fill(40, 20, 40, 20).Object;
        // The list is 818 - 4 - 4 = 810 wide, which has room for two cells of 380 side by side but
        // not for three.
        sheet.knownAccount = well.AddList(12, new Vector2(380, 96)).Fill(4, 6, 4, 6).Content!.Object.AddButton(ButtonKind.Secondary);
        (sheet.knownAccount.label!.Style, sheet.knownAccount.label.IsOneLine) = (TextLook.Name, true);
        // Has no text yet and so must not be seen as built. The sheet holds the reference and can
        // reach it while it is inactive.
        sheet.knownAccount.Object.Active = false;
        sheet.signInButton = body.AddButton(ButtonKind.Primary, terms + "Continue", textSize: 60).Place(123, 802, 660, 142);
    }

    private static void AddOutcomes(SceneObject panels)
    {
        var (success, body) = AddStory<AuthenticationSuccessPanel>(panels, "pim", height: 800, out _, "victory");
        // The variable body is used again for the second dialog, so this button has to be added
        // before that one is made.
        success.closeButton = AddMainButton(body, "UIStatic/Common/Okay");
        (var failure, body) = AddStory<AuthenticationFailedPanel>(panels, "wisp", height: 800, out _);
        failure.closeButton = AddMainButton(body, "UIStatic/Common/Okay");
    }

    private static void AddHelp(SceneObject panels)
    {
        const string terms = "UIStatic/CustomerSupportPanel/";
        var (help, body) = Add<CustomerSupportPanel>(panels, height: 1010, hasCross: true);
        help.faqUrl = LinksData.Current.FaqUrl;
        body.AddShowcase(Palette.Teal, "portraits/old_bracket").Place(Left + 4, 90, 190, 190);
        body.AddText(TextLook.Running.At(34), terms + "Text", TextAlign.Left).Place(266, 90, 596, 190);
        help.faqButton = body.AddButton(ButtonKind.Secondary, terms + "Faq", "icon-help", 46).Place(Left, 312, Inner, 118);
        // One button stands in both fields, so a listener or a state set through either of them
        // acts on the same button.
        help.supportButton = help.messageButton = body.AddButton(ButtonKind.Primary, terms + "Message", "icon-mail", 46).Place(Left, 446, Inner, 118);
        body.AddSection(terms + "Consents").Place(Left + 4, 596, Inner - 8, 60);
        help.allowAnalyticsTrackingToggle = body.AddToggle(terms + "Analytics", "icon-chart", "icon-chart").Place(Left, 672, Inner, 122);
        help.allowAdTrackingToggle = body.AddToggle(terms + "AdTracking", "icon-ad", "icon-ad").Place(Left, 812, Inner, 122);

        (var delete, body) = AddStory<AnalyticsDeletePanel>(panels, "pim", height: 800, out _);
        // From here on body belongs to the deletion dialog, no longer to the help. The two buttons
        // and their gap fill the inner width: 340 + 18 + 460 = 818.
        delete.cancelButton = body.AddButton(ButtonKind.Secondary, "UIStatic/AnalyticsDeletePanel/Keep", textSize: 46).Place(Left, 596, 340, 128);
        delete.deleteButton = body.AddButton(ButtonKind.Danger, "UIStatic/AnalyticsDeletePanel/Delete", textSize: 46).Place(Left + 358, 596, 460, 128);

        (var ads, body) = AddStory<AdSupportPanel>(panels, "madam_ledger", height: 800, out _);
        ads.continueButton = AddMainButton(body, "UIStatic/Common/Okay");
    }

    private static void AddSupportMessage(SceneObject panels)
    {
        const string terms = "UIStatic/SupportMessagePanel/";
        var (panel, body) = Add<SupportMessagePanel>(panels, height: 1120, hasCross: true);
        panel.emailInput = body.AddField("Address", "UIStatic/Common/YourAddress", LongestAddress).Place(Left, 140, Inner, 104);
        // The only field here with several lines; its 1000 characters bound the length of a
        // message.
        panel.messageInput = body.AddField("Letter", terms + "Message", maxLength: 1000, isMultiline: true).Place(Left, 320, Inner, 470);
        body.AddText(TextLook.Quiet, terms + "Remark").Place(Left, 802, Inner, 90);
        panel.sendButton = body.AddButton(ButtonKind.Primary, terms + "Send", "icon-mail", 60).Place(123, 910, 660, 142);
    }

    private static void AddDeletion(SceneObject panels)
    {
        const string terms = "UIStatic/AccountDeletionPanel/";
        // Made without a cross, unlike the other dialogs with input fields, so the body offers two
        // ways on: delete or keep.
        var (panel, body) = Add<AccountDeletionPanel>(panels, height: 1116);
        AddRemark(body, "icon-trash", terms + "Text");
        panel.emailInput = body.AddField("Address", "UIStatic/Common/YourAddress", LongestAddress).Place(Left, 334, Inner, 106);
        // Whatever the player is asked to type has to fit into these 40 characters, in each
        // language, or it could not be entered in full.
        panel.confirmInput = body.AddField("Phrase", terms + "Type", maxLength: 40).Place(Left, 520, Inner, 106);
        // AddField gives back only the field, so its heading is looked up beneath it. Inactive
        // objects are included, as the search would otherwise miss a heading that is switched off
        // during building.
        panel.confirmHeading = panel.confirmInput.Object.FindBelow<Localize>(includeInactive: true)!;
        body.AddText(TextLook.Quiet, terms + "Remark").Place(Left, 660, Inner, 66);
        panel.deleteSaveButton = body.AddButton(ButtonKind.Danger, terms + "Delete", "icon-trash", 52).Place(Left, 756, Inner, 130);
        panel.cancelButton = body.AddButton(ButtonKind.Primary, terms + "Keep", textSize: 58).Place(Left, 906, Inner, 142);
    }

    private static void AddCredit(SceneObject panels)
    {
        // Calls AddDialog directly and passes no term for the title: the panel gets both the label
        // and its Localize to fill in. It also goes without the display priority that Add sets.
        var (panel, body, title) = panels.AddDialog<CreditToolPanel>(height: 1130, width: Width, hasCross: true);
        (panel.titleText, panel.titleLocalize) = (title.label, title.Localize!);
        body.AddShowcase(Palette.Violet, "account/gift-parcel").Place(36, 82, 834, 280);
        panel.bodyText = body.AddText(TextLook.Message, "").Place(60, 378, Width - 120, 170);
        // Sits on the same object as bodyText, so both fields lead to one text on screen.
        panel.bodyLocalize = panel.bodyText.Get<Localize>()!;
        panel.rewardList = body.AddRewardList().Place(Left, 556, Inner, 290);
        // Squeezed in closely: the rewards end at 846, the note takes 852 to 912 and the button
        // begins at 920. None of them can grow without moving the next.
        panel.failureNote = body.AddText(TextLook.Quiet.In(Palette.Unaffordable), "UIStatic/CreditTool/Failed").Place(Left, 852, Inner, 60).Get<Localize>()!;
        panel.claimButton = body.AddButton(ButtonKind.Primary, "UIStatic/CreditTool/ButtonText", textSize: 64).Place(183, 920, 540, 144);
        panel.claimButton.Identify("CreditClaim");
    }

    private static Dialog<T> Add<T>(SceneObject panels, float height, bool hasCross = false) where T : Panel, new()
    {
        // The class name is part of the term, as in UIStatic/ConnectGamePanel/Title. A renamed
        // panel class needs its terms renamed too.
        var dialog = panels.AddDialog<T>($"UIStatic/{typeof(T).Name}/Title", height, Width, hasCross);
        dialog.Panel.displayPriority = DisplayPriority.IgnorePriority;
        return dialog;
    }

    /// <summary>Somebody in a window, and what they have to say.</summary>
    private static Dialog<T> AddStory<T>(SceneObject panels, string figure, float height, out Label text, string animation = "idle") where T : Panel, new()
    {
        // Passes no cross, so a dialog made here needs a button of its own if the player is to
        // close it by hand.
        var dialog = Add<T>(panels, height);
        dialog.Body.AddShowcase(Palette.Dusk).Place(36, 84, 834, 272).picture.Object.AddFigure(figure, 417, 262, 0.64f, animation);
        // Ends at 372 + 200 = 572, and the callers put their buttons at 584 or 596. A higher text
        // would run into them.
        text = dialog.Body.AddText(TextLook.Message, $"UIStatic/{typeof(T).Name}/Text").Place(60, 372, Width - 120, 200);
        return dialog;
    }

    /// <summary>
    /// Fits a story dialog of height 800: the button takes 584 to 728 and leaves 72 below it.
    /// </summary>
    private static StyledButton AddMainButton(SceneObject body, string term) => body.AddButton(ButtonKind.Primary, term, textSize: 64).Place(183, 584, 540, 144);

    /// <summary>
    /// Takes the top of a dialog down to 76 + 186 = 262; the callers set their first field at 330
    /// or lower.
    /// </summary>
    private static void AddRemark(SceneObject body, string icon, string term)
    {
        body.AddPicture(icon).Place(54, 96, 140, 140);
        body.AddText(TextLook.Message.At(34), term, TextAlign.Left).Place(218, 76, 644, 186);
    }
}
