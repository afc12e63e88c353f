/*
 * Sets up the tutorial's pointing hand and the two blockers that dim the screen and take its
 * touches. AddTo gives the templates of Hand and HandInTheDark to CommonUI, then fills one
 * BlockerCanvasGroup with the cameras and a blocker each for the UI and the world. Hand plays the
 * Tapping table, whose clips find their targets by path, so the object names set in Hand must
 * match those paths. Lay gives a part its own order on the Blocker layer.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the tutorial's hand and what keeps the player from pressing anything else.</summary>
internal static class PointerObjects
{
    /// <summary>From the tip of the finger to the middle of the hand's picture.</summary>
    private static readonly Vector2 Palm = new(52, -83);

    /// <summary>
    /// The same amount is added to x and taken from y, so the hand slides diagonally: 11.3 puts it
    /// at (63.3, -94.3), 0 at Palm with the fingertip on the target. It touches from 0.3 to 0.42
    /// seconds, and the ring appears at 0.3 to match. Tap starts and ends at 11.3 so that its loop
    /// does not jump, and the Here clip ends there because Tap follows it.
    /// </summary>
    private static readonly AnimatorTable Tapping = new AnimatorTable()
        .State("Tap", new MotionClip("Tap", 0.8f, ClipWrap.Loop)
            .Move<Box>("Finger/Hand", static (hand, away) => hand.AnchoredPosition = Palm + new Vector2(away, -away), (0, 11.3f), (0.3f, 0), (0.42f, 0), (0.8f, 11.3f))
            .Move<SceneObject>("Finger/Ring", static (ring, scale) => ring.LocalScale = new Vector2(scale), Ease.OutQuad, (0.3f, 0.5f), (0.8f, 1.15f))
            .Move<Image>("Finger/Ring", static (ring, alpha) => ring.Alpha = alpha, Ease.Linear, (0, 0), (0.3f, 0), (0.32f, 1), (0.55f, 1), (0.8f, 0)))
        // The player pressed something else: here!
        .State(ButtonPointer.HereState, new MotionClip(ButtonPointer.HereState, 0.7f)
            .Move<Box>("Finger/Hand", static (hand, away) => hand.AnchoredPosition = Palm + new Vector2(away, -away), Ease.OutQuad, (0, 0), (0.14f, 46), (0.3f, 0), (0.42f, 26), (0.55f, 0), (0.7f, 11.3f))
            .Move<CanvasGroup>("Flash", static (flash, alpha) => flash.Alpha = alpha, Ease.OutQuad, (0, 0), (0.08f, 1), (0.3f, 0), (0.42f, 0.7f), (0.7f, 0)))
        .GoAtEnd(ButtonPointer.HereState, "Tap");

    public static void AddTo(GameScene scene)
    {
        new SceneObject("Buttons by their ids", scene.Systems).Add<ButtonIdManager>();
        var hands = new SceneObject("Hands", scene.Systems).Add<CommonUI>();
        (hands.buttonPointerPrefab, hands.buttonPointerWorldSpacePrefab) = (Template.Of(Hand), Template.Of(HandInTheDark));

        var blockers = scene.Blockers.Add<BlockerCanvasGroup>();
        (blockers.standardUICamera, blockers.standardUISpaceCanvas) = (scene.StandardUiCamera, scene.StandardCanvas);
        (blockers.fullscreenUICamera, blockers.fullscreenSpaceCanvas) = (scene.FullscreenUiCamera, scene.FullscreenCanvas);
        blockers.mainUICamera = scene.WorldCamera;
        blockers.screenSpaceBlocker = AddBlocker(scene, "Over the UI", scene.StandardUiCamera);
        blockers.worldSpaceBlocker = AddBlocker(scene, "Over the tower", scene.WorldCamera);
        blockers.staysLit = scene.Find<HudPanel>()?.hudStateDisplayer.currencyCanvasGroup?.Object;
    }

    [Template("tutorial/hand")]
    public static SceneObject Hand()
    {
        var place = new SceneObject("Pointer");
        place.Add<Box>().Fill();
        place.Add<StateAnimator>().Table = Tapping;
        var pointer = place.Add<ButtonPointer>();
        pointer.group = place.Add<CanvasGroup>();
        pointer.flash = place.AddPicture("window", Color.White.WithAlpha(0.6f)).Fill();
        pointer.flash.Object.Name = "Flash";
        pointer.flash.IsLight = true;
        // Hidden until the Here clip plays, since Tap does not animate it. The picture's own alpha
        // of 0.6 multiplies with the group's, so the clip's peaks of 1 and 0.7 show as 0.6 and
        // 0.42.
        pointer.flash.Object.Add<CanvasGroup>().Alpha = 0;

        var finger = new SceneObject("Finger", place);
        pointer.finger = finger.Add<Box>();
        // With no size the finger is a single point: the ring centres on it, and the hand is set
        // off from it by Palm.
        pointer.finger.Size = Vector2.Zero;
        Lay(finger, BlockerExcluder.BlockerExclusionOrderInLayer + BlockerExcludeObject.MaxOffset);
        finger.AddPicture("tutorial-ring").PlaceAt(0.5f, 0.5f, 0, 0, 112, 112).Object.Name = "Ring";
        finger.AddPicture("tutorial-hand").PlaceAt(0.5f, 0.5f, Palm.X, Palm.Y, 172, 193.5f).Object.Name = "Hand";
        return place;
    }

    /// <summary>Its button has a halo in the dark.</summary>
    [Template("tutorial/hand_in_the_dark")]
    public static SceneObject HandInTheDark()
    {
        var place = Hand();
        var light = place.AddArea("Light");
        // Shares the finger's sorting layer but takes MinOffset where the finger takes MaxOffset,
        // so that the glow lies beneath the hand.
        Lay(light, BlockerExcluder.BlockerExclusionOrderInLayer + BlockerExcludeObject.MinOffset);
        light.AddPicture("glow").Fill(-90, -70, -90, -70).KeepAspect = false;
        return place;
    }

    private static void Lay(SceneObject layer, int order)
    {
        var canvas = layer.Add<Canvas>();
        // Without this the nested canvas would sort with its parent, and the order set below would
        // have no effect.
        canvas.OverrideSorting = true;
        (canvas.SortingLayer, canvas.SortingOrder) = (SortingLayers.Blocker, order);
    }

    private static BlockerCanvas AddBlocker(GameScene scene, string name, Camera camera)
    {
        var canvas = scene.AddCanvas(name, scene.Blockers, camera, SortingLayers.Blocker, 0);
        // Starts hidden. The BlockerCanvas is added to the Blockers object and not to this canvas,
        // so it does not become inactive along with it.
        canvas.Object.Active = false;
        var blocker = scene.Blockers.Add<BlockerCanvas>();
        blocker.blockerCanvas = canvas;
        canvas.Object.AddArea("Touches").Add<BlockedTouches>();
        blocker.blockerTint = canvas.Object.AddColor(Palette.Dim.WithAlpha(0.5f));
        // What is only read lies above the tint, and cannot be pressed all the same.
        var glass = canvas.Object.AddArea("Glass");
        Lay(glass, BlockerExcluder.BlockerExclusionOrderInLayer + PointerController.PageOffset + 1);
        glass.Add<BlockedTouches>();
        return blocker;
    }
}
