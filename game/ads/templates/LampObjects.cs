/*
 * Builds what the floating lamp needs in three places. AddTo puts one manager into the world,
 * gives it the Lamp method as a template together with the normal and the event record, and adds
 * the offer dialog. AddLocator is called for a room and marks two points in it, left and right.
 * Lamp assembles the flying object itself, and AddOffer lays out the choice between collecting the
 * amount and multiplying it.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the floating lamp, the places that it visits and its offer.</summary>
internal static class LampObjects
{
    /// <summary>Above the rooms and their effects.</summary>
    private const int SortingOrder = 20;

    /// <summary>Wide enough also while the lamp is squeezed in a leap.</summary>
    private const float Reach = 230;

    public static void AddTo(GameScene scene)
    {
        var manager = new SceneObject("Floating lamp", scene.World).Add<FloatingAdsManager>();
        // The method itself is passed, not a finished lamp, so the object can be built from it
        // when one is needed.
        manager.floatingAdObject = Template.Of(Lamp);
        manager.minimumEpisode = 3;
        manager.defaultFloatingAdData = AdObjects.Record<FloatingAdData>("FloatingLamp");
        manager.eventFloatingAdData = AdObjects.Record<FloatingAdData>("EventFloatingLamp");
        AddOffer(scene.Dialogs);
    }

    /// <summary>In the room's picture, clear of its buttons.</summary>
    public static void AddLocator(SceneObject room)
    {
        var locator = room.Add<FloatingAdPathLocator>();
        // Both points are children of the room, so they move with it; they lie 50 to either side
        // of its origin at the same height.
        locator.leftPathLocator = new SceneObject("Lamp left", room) { LocalPosition = new Vector2(-50, 80) };
        locator.rightPathLocator = new SceneObject("Lamp right", room) { LocalPosition = new Vector2(50, 80) };
    }

    private static SceneObject Lamp()
    {
        var root = new SceneObject("Lamp");
        var lamp = root.Add<FloatingAdObject>();
        var motion = lamp.floatingVfx = root.Add<FloatingVideoAdDirectionalMotion>();
        // The lamp and its motion must share one target object, since a move of it has to be seen
        // by both.
        lamp.moveTarget = motion.moveTarget = new SceneObject("Target", root);
        motion.vfxObject = new SceneObject("Orb", root);
        // Picture and touch area hang below Orb and Upright, so the button travels with what the
        // player sees.
        var upright = new SceneObject("Upright", motion.vfxObject);
        upright.Add<Upright>().leanDegrees = 18;
        var look = TowerObjects.AddCanvas("Look", upright, SortingOrder);
        look.AddPicture("glow", Palette.Lamp.Light.WithAlpha(0.5f)).PlaceAt(0.5f, 0.5f, 0, 0, 280, 280);
        look.AddPicture("ads/floating_lamp").Object.Add<ClipPlayer>().Add(RoomMotion.Flutter(4, 7, 0.9f)).PlaysAtStart = true;
        var reach = look.AddArea("FloatingLamp").Add<Touchable>().PlaceAt(0.5f, 0.5f, 0, 0, Reach, Reach).Object;
        lamp.button = reach.Add<BaseButton>();
        reach.Add<ButtonPressAudio>();

        lamp.dooberOrigin = new SceneObject("Origin", new SceneObject("Catch", root));
        // The sparks hang on the root, beside the orb, and stay inactive until the lamp is
        // collected; hiding the orb therefore does not hide them.
        lamp.collectionParticle = new SceneObject("Sparks", root) { Active = false };
        // Rate 0 leaves a single burst of 16 stars in every direction, each gone within 0.95
        // seconds.
        var sparks = new SceneObject("Stars", TowerObjects.AddCanvas("Canvas", lamp.collectionParticle, SortingOrder)).Add<Particles>();
        sparks.Sprite = Kit.Picture("icon-star");
        (sparks.Burst, sparks.Rate, sparks.EndSize) = (16, 0, 0.2f);
        sparks.Direction = new Spread(0, 360);
        sparks.Lifetime = new Spread(0.6f, 0.95f);
        sparks.StartSpeed = new Spread(80, 240);
        sparks.StartSize = new Spread(28, 56);
        sparks.Spin = new Spread(-200, 200);
        return root;
    }

    private static void AddOffer(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddDialog<FloatingAdPanel>("UIStatic/FloatingAdPanel/Title", height: 960, hasCross: true);
        var view = panel.floatingAdView = body.Add<FloatingAdView>();
        view.panel = panel;
        var window = body.AddShowcase(Palette.Dusk).Place(38, 84, 924, 380).picture.Object;
        window.AddPicture("ads/floating_lamp").Place(342, 40, 240, 300);
        var banner = window.AddPicture("impact-burst").Place(620, 40, 240, 200).Object;
        view.multiplierBannerText = banner.AddText(TextLook.Button.At(92).In(Palette.Lamp.Light)).Fill();
        body.AddText(TextLook.Quiet.At(32), "UIStatic/FloatingAdPanel/Text").Place(60, 480, 880, 100);

        // The order counts: the plain amount comes first, at x 44 above the collect button, and
        // the multiplied one second, at x 512 above the multiply button.
        view.currencyIcons = [AddAmount(Surface.Inset, 44, out view.currencyText), AddAmount(Surface.Hologram, 512, out view.multiplierText)];
        view.collectButton = body.AddButton(ButtonKind.Secondary, "UIStatic/FloatingAdPanel/Collect", textSize: 56).Place(44, 756, 444, 140);
        var multiply = body.AddButton(ButtonKind.Primary, "UIDynamic/FloatingAdPanel/Multiply", "icon-ad", 52).Place(512, 756, 444, 140);
        (view.multiplyButton, view.watchAdParamsManager) = (multiply, multiply.label!.Get<Localize>()!);

        // Makes one amount box and yields two things: the icon as result and the label through the
        // out parameter, which writes straight into the view's field.
        Image AddAmount(Surface surface, float x, out Label text)
        {
            var row = body.AddSurface(surface).Place(x, 598, 444, 136).Object.AddRow(16).Fill(16, 0, 16, 8);
            row.Alignment = new Vector2(0.5f, 0.5f);
            var icon = row.Object.AddPicture().Sized(84, 84);
            text = row.Object.AddText(TextLook.Price.At(56));
            return icon;
        }
    }
}
