/*
 * Offers soft currency for an ad in two places that share one record: a sign in the world and a
 * dialog panel. AddTo reads the record once and hands the same object to both builders, so sign
 * and panel describe the same offer. AddSign collects the pictures and the button in a view and
 * gives that view to a provider on the sign's outer object. AddPanel fills the dialog and wires
 * its fields to the pieces just made.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the sign that offers Cogs for an ad, on the empty wall across the shaft from the lowest room, and its panel.</summary>
internal static class CogSignObjects
{
    private const string SoftCurrencyTag = "shrd_tag_currency_soft";
    private const float Scale = 0.66f;

    /// <summary>
    /// Measured in pixels and divided by PixelsPerUnit, because LocalPosition counts in world
    /// units.
    /// </summary>
    private static readonly Vector2 Place = new Vector2(150, 104) / WorldSprite.PixelsPerUnit;

    public static void AddTo(GameScene scene)
    {
        var data = AdObjects.Record<SoftCurrencyAdData>("SoftCurrencyAd");
        AddSign(new SceneObject("Cog sign", scene.World) { LocalPosition = Place }, data);
        AddPanel(scene.Dialogs, data);
    }

    private static void AddSign(SceneObject place, SoftCurrencyAdData data)
    {
        var sign = TowerObjects.Point("Sign", TowerObjects.AddCanvas("Canvas", place, order: 2));
        sign.LocalScale = new Vector2(Scale);
        var view = sign.Add<SoftCurrencyAdView>();
        view.activeAdFX = sign.AddPicture("glow", Palette.Lamp.Light.WithAlpha(0.55f)).PlaceAt(0.5f, 0.5f, 0, -20, 400, 400).Object;
        view.activeAdFX.Add<ClipPlayer>().Add(RoomMotion.Beat).PlaysAtStart = true;
        // This picture and the icon below start with alpha 0, so neither can be seen until its
        // colour is changed.
        view.adImageRenderer = sign.AddPicture("ads/cog_sign", new Color(0, 0, 0, 0));
        view.softCurrencyIcon = sign.AddPicture(null, Color.White.WithAlpha(0)).PlaceAt(0.5f, 0.5f, 0, -75, 84, 84);

        var reach = sign.AddArea("AdCogs").Add<Touchable>().PlaceAt(0.5f, 0.5f, 0, 0, 280, 300).Object;
        view.softCurrencyAdButton = reach.Add<BaseButton>();
        reach.Add<ButtonPressAudio>();
        // The touch area and the glow start switched off; until they are activated the sign takes
        // no press and does not shine.
        reach.Active = view.activeAdFX.Active = false;

        // The provider sits on the outer object, so switching off the parts above does not switch
        // it off with them.
        var provider = place.Add<SoftCurrencyAdProvider>();
        (provider.softCurrencyAdView, provider.softCurrencyAdData, provider.softCurrencyTagId) = (view, data, SoftCurrencyTag);
        provider.softCurrencyAdButtonIdentifier = view.softCurrencyAdButton.Identify("AdCogs");
    }

    private static void AddPanel(SceneObject dialogs, SoftCurrencyAdData data)
    {
        var (panel, body, title) = dialogs.AddDialog<SoftCurrencyAdWatchPanel>("UIDynamic/SoftCurrencyAdPanel/Title", height: 940, width: 880, hasCross: true);
        (panel.softCurrencyAdData, panel.softCurrencyTag, panel.titleParams) = (data, SoftCurrencyTag, title.Localize!);
        var window = body.AddShowcase(Palette.Blue).Place(38, 84, 804, 384).picture.Object;
        window.AddFigure("old_bracket", 220, 390, 0.8f, "work");
        panel.softCurrencyIcon = window.AddPicture().Place(440, 82, 220, 220);
        // At 20 degrees a second a full turn takes 18 seconds.
        panel.softCurrencyIcon.Object.Add<Turning>().degreesPerSecond = -20;
        panel.quantityParams = body.AddSurface(Surface.Hologram).Place(130, 494, 620, 130).Object
            .AddText(TextLook.Price.At(60), "UIDynamic/SoftCurrencyAdPanel/Quantity").Fill(20, 0, 20, 10).Get<Localize>()!;
        body.AddText(TextLook.Quiet.At(31), "UIStatic/SoftCurrencyAdPanel/Text").Place(50, 636, 780, 84);
        panel.adButton = body.AddAdButton(AdTriggerLocation.SoftCurrencyAdProvider).Place(110, 734, 660, 146);
        // The same button under a second field, not another one, so adButton must be set first.
        panel.acceptButton = panel.adButton.baseButton!;
    }
}
