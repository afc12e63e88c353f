/*
 * Assembles the cutscene player, its camera and its screen, and ties them together. AddTo first
 * makes the player on a stage of its own, then the config with the camera, then the overlay panel
 * with the view; the config finally gets both player and view, so each must exist by then.
 * AddPlayer and AddPanel are generic and take any parent, so other kinds of player and panel can
 * be built the same way. The private helpers build the parts of the screen and return what the
 * caller has to wire.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Puts the cutscene player and its screen into the game scene.</summary>
public static class StoryObjects
{
    public const string NextFrameButton = "NextFrame";

    public static void AddTo(GameScene scene)
    {
        var place = new SceneObject("Story", scene.Systems);
        // The player sits on the child "Stage", while the music and the components added at the
        // end sit on "Story" itself.
        var player = AddPlayer<AddressablesStorySequencePlayer>(place);
        player.music = place.Add<StoryMusic>();
        player._masterConfig = new() { StorySequenceCamera = StageTemplates.Camera() };
        // Kept in a variable because its shades can only be made once the panel exists.
        var effect = player._masterConfig.StorySequenceCamera.Object.Add<StorySequencePostProcessingEffect>();

        // Over all cameras, and so over the story's picture; below the loading panel.
        var panel = scene.AddCanvas("Cutscenes", scene.Panels, null, SortingLayers.Foreground, 90).Object.AddOverlay<StorySequenceServicePanel>();
        panel.displayPriority = DisplayPriority.IgnorePriority;
        panel.storySequenceView = AddPanel<StorySequenceView>(panel.Object, out var tap);
        effect.shades = AddBorderShades(panel.Object.AddArea("Shades"));
        // The game's own button takes the tap, like all that a player presses.
        tap.Object.Get<Button>()!.IsEnabled = false;
        // Shares the object with the Button that AddPanel put there, which the view's next-frame
        // button still refers to.
        panel.confirmButton = tap.Object.Add<BaseButton>();
        (player._masterConfig.StorySequencePlayer, player._masterConfig.StorySequencePanel) = (player, panel.storySequenceView);

        place.Add<IdleGameCutscenePrefHandler>();
        place.Add<CutsceneCompleteAudio>().storySequenceCompleteSound = "UI_PageTurn";
        place.Add<CutsceneGameMusicMute>().playRegularGameAudioDuringLeanIns = true;
    }

    /// <summary>All that a player stages lies below it, where only its own camera looks.</summary>
    public static T AddPlayer<T>(SceneObject? parent) where T : StorySequencePlayerBase, new()
    {
        var stage = new SceneObject("Stage", parent);
        stage.Add<DrawLayer>().Layer = DrawLayers.Story;
        return stage.Add<T>();
    }

    /// <summary>The words over the picture, which lies in the middle of a parent that fills the screen.</summary>
    public static T AddPanel<T>(SceneObject screen, out TouchArea tap) where T : StorySequencePanel, new()
    {
        screen.AddWalls();
        var picture = new SceneObject("Picture", screen);
        // The box has the design size, so the caption, label and sign inside it are placed in
        // design units.
        picture.Add<Box>().Size = Canvas.DesignSize;
        var panel = picture.Add<T>();
        panel._speechBubblePositions = [.. BubbleTemplates.Points.Select(point => new SceneObject(point.Name, picture) { LocalPosition = point.Place })];
        panel._caption = AddCaption(picture);
        panel._debugLabel = picture.AddText(TextLook.Small, align: TextAlign.Left).Place(56, 1830, 440, 40);
        // The bars hang on the screen and not on the picture, since they cover what lies above and
        // below it.
        panel._letterboxer = AddLetterboxer(screen);

        // Covers the screen, so a tap beside the picture counts too. It is handed out so that the
        // caller can put its own button on it.
        tap = screen.AddArea(NextFrameButton).Add<TouchArea>();
        var button = picture.Add<AmbrelCanvasNextFrameButton>();
        button.Button = tap.Object.Add<Button>();
        button._continueGroup = AddContinueSign(picture);
        // Show fades the sign in over this time after its delay: with a delay of 1.5 seconds it is
        // fully visible after 1.8.
        button._fadeInDurationSeconds = 0.3f;
        (panel._nextFrameButton, panel._nextFrameButtonDelaySeconds) = (button, 1.5f);
        return panel;
    }

    private static Image[] AddBorderShades(SceneObject screen)
    {
        // The width of a shade, measured outwards from the side of the picture.
        const float reach = 360;
        return [AddShade(-1), AddShade(1)];

        // Side is -1 for left and 1 for right. The opposite quarter turns make the same edge of
        // the image face the picture on both sides.
        Image AddShade(int side)
        {
            var shade = screen.AddPicture("comic/border_shade");
            // The size is given before the quarter turn, so 2 * DesignSize.Y becomes the height
            // and reach the width. The centre lies half a reach outside the picture: for a picture
            // 1000 wide it is at 680, and the inner edge at 680 - 180 = 500, just where the
            // picture ends.
            shade.PlaceAt(0.5f, 0.5f, side * (Canvas.DesignSize.X + reach) / 2, 0, 2 * Canvas.DesignSize.Y, reach);
            (shade.KeepAspect, shade.Object.LocalRotation) = (false, -90 * side);
            return shade;
        }
    }

    private static AmbrelCanvasCaption AddCaption(SceneObject picture)
    {
        var caption = picture.Add<AmbrelCanvasCaption>();
        // Hangs from the top left corner. The size holds only until the caption's Show fits the
        // box to its text.
        caption._container = picture.AddPicture("caption-box").Box.At(new Vector2(0, 1), new Vector2(64, -68), new Vector2(600, 120));
        // Show subtracts the label's SizeDelta from the text size, so these margins become
        // padding: a text of 500 by 40 gets a box of 564 by 84.
        caption._textField = caption._container.Object.AddText(TextLook.Message.At(40).In(Palette.Ink), align: TextAlign.Left).Fill(32, 22, 32, 22);
        return caption;
    }

    private static CanvasGroup AddContinueSign(SceneObject picture)
    {
        var sign = picture.AddArea("Continue");
        sign.AddPicture("comic/continue").PlaceAt(0.5f, 0, 0, 84, 76, 58);
        // The keys start and end at 84, the height at which the picture is placed, so the loop has
        // no jump. Change both together.
        var clips = sign.Add<ClipPlayer>().Add(new MotionClip("Bob", 1, ClipWrap.Loop)
            .Move<Box>("continue", static (box, y) => box.AnchoredPosition = new Vector2(0, y), Ease.InOutSine, (0, 84), (0.5f, 74), (1, 84)));
        clips.PlaysAtStart = true;
        // The group is on the parent of the moving picture, so fading and bobbing don't disturb
        // each other. It starts unseen, until the button's Show fades it in.
        var group = sign.Add<CanvasGroup>();
        group.Alpha = 0;
        return group;
    }

    private static StorySequenceLetterboxer AddLetterboxer(SceneObject screen)
    {
        var letterboxer = screen.AddArea("Letterbox").Add<StorySequenceLetterboxer>();
        (letterboxer.topBar, letterboxer.bottomBar) = (AddBar(1), AddBar(0));
        return letterboxer;

        // An edge of 1 is the top, 0 the bottom. The pivot is on the bar's inner side, so MoveIn
        // can set that side's position and let the height grow outwards. On a screen of 560 by
        // 1200 at scale 1 the band is (1200 - 1000) / 2 = 100, and a bar 200 high reaches 100 past
        // the screen's edge.
        Image AddBar(float edge)
        {
            var bar = letterboxer.Object.AddPattern("masonry-tile");
            (bar.Box.AnchorMin, bar.Box.AnchorMax, bar.Box.Pivot) = (new Vector2(0, edge), new Vector2(1, edge), new Vector2(0.5f, 1 - edge));
            return bar;
        }
    }
}
