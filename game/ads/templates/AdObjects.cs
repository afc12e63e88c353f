/*
 * Builds the scene objects for ads in code and fills in the fields of their components. AddTo
 * places the reward and not-supported dialogs, then lets the income, cog sign and lamp builders
 * add theirs. AddAdButton and Record are helpers for such builders: the first gives a parent a
 * wired AdButton, the second fetches an ad record by name.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Puts all that offers an ad, and the panels around it, into the game scene.</summary>
public static class AdObjects
{
    public static void AddTo(GameScene scene)
    {
        AddReward(scene.Dialogs);
        AddNotSupported(scene.Dialogs);
        IncomeObjects.AddTo(scene);
        CogSignObjects.AddTo(scene);
        LampObjects.AddTo(scene);
    }

    /// <summary>A button for an ad, with the small one on its corner that explains when there are none.</summary>
    public static AdButton AddAdButton(this SceneObject parent, AdTriggerLocation location, float textSize = 62)
    {
        var place = parent.AddArea("Ad");
        var button = place.AddButton(ButtonKind.Primary, "UIStatic/WatchAdButton/WatchAd", "icon-ad", textSize).Fill();
        // Sits on the area, not on the button itself, and holds references to both the main button
        // and the small one.
        var ad = place.Add<AdButton>();
        (ad.triggerType, ad.baseButton, ad.buttonText, ad.buttonLocalize) = (location, button, button.label, button.label!.Get<Localize>());
        ad.buttonIconLeft = button.face!.Object.AddPicture("icon-clock").PlaceAt(0, 0.5f, 64, 0, 64, 64);
        ad.buttonIconLeft.Object.Active = false;
        ad.toolTipButton = place.AddIconButton("icon-info").PlaceAt(1, 1, 2, 12, 72, 72).Widen(104);
        ad.toolTipButton.Object.Name = "WhyNoAd";
        return ad;
    }

    /// <summary>A record of <c>content/ads/</c>.</summary>
    internal static T Record<T>(string name) where T : DataAsset => (T)Engine.Assets.System.Find("data:ads/" + name)!;

    private static void AddReward(SceneObject dialogs)
    {
        // The places below count on this width: 38 + 804 + 38, 60 + 760 + 60 and 170 + 540 + 170
        // each make 880, which centres window, text and button. Another width needs new numbers in
        // all three.
        var (panel, body, title) = dialogs.AddDialog<TaskCompletionRewardPanel>(height: 920, width: 880);
        panel.titleText = title.label;
        var window = body.AddShowcase(Palette.Teal).Place(38, 84, 804, 480).picture.Object;
        window.AddFigure("hand_porter", 136, 440, 0.9f, "victory");
        panel.currencyAmountView = window.AddSmallPrize();
        panel.currencyAmountView.Get<Box>()!.AnchoredPosition = new Vector2(0, 24);

        var energy = window.AddArea("Energy");
        // Both prizes are built into the same window; this one starts hidden.
        energy.Active = false;
        energy.AddPicture("icon-energy").PlaceAt(0.5f, 0.5f, 0, 40, 240, 240);
        panel.pvpEnergyAmountView = energy.Add<PvPEnergyAmountView>();
        panel.pvpEnergyAmountView.currencyAmountText = energy.AddPicture("pill").PlaceAt(0.5f, 0.5f, 0, -140, 160, 57).Object.AddText(TextLook.Price.At(38)).Fill();

        panel.bodyText = body.AddText(TextLook.Message).Place(60, 580, 760, 120);
        panel.closeButton = body.AddButton(ButtonKind.Primary, "UIStatic/Common/Okay", textSize: 64).Place(170, 714, 540, 144);
    }

    private static void AddNotSupported(SceneObject dialogs)
    {
        // The last line moves the button from closeButton to primaryButton and leaves closeButton
        // null. The right side of the tuple is read before anything is assigned, so the button is
        // not lost.
        var (panel, _, title) = SharedPanels.AddNotice<AdsNotSupportedPanel>(dialogs, out var text, hasCross: false);
        title.Localize!.Term = "UIStatic/AdsNotSupportedPanel/Title";
        text.Get<Localize>()!.Term = "UIStatic/AdsNotSupportedPanel/Text";
        (panel.primaryButton, panel.closeButton) = (panel.closeButton, null);
    }
}
