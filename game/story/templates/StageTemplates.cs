/*
 * Builds what the story's stage shows and plays: each builder makes a root object, hangs children
 * and components on it, wires their references and hands back the result. Sets, props and blurs
 * get their pictures through AddPicture, which only records a name; StagePicture fetches the
 * sprite later, in Created. Clips reach their targets by name, so "Lift" and StageSound.Sound must
 * be called the same in the clip and on the object. Swinging returns a loose clip, whose turns
 * shrink from the full angle to just over half of it before the object comes to rest.
 */
using System.Numerics;

namespace StorySequence.Experimental;

/// <summary>What stands on the story's stage: its camera, sets, figures and props.</summary>
public static class StageTemplates
{
    /// <summary>
    /// Prop adds its bobbing clip under this name, and a caller needs the same name to play it.
    /// </summary>
    public const string Bob = "bob";

    /// <summary>Over the bars and all panels.</summary>
    private const int CameraDepth = 80;

    public static Camera Camera()
    {
        var camera = new SceneObject("Story camera").Add<Camera>();
        camera.CameraDepth = CameraDepth;
        // StoryObjects.AddPlayer gives its stage this same layer. If the two differed, this camera
        // would not draw what is staged.
        camera.Shows = DrawLayers.Story;
        camera.Background = Palette.Ink;
        camera.PictureAspect = Canvas.DesignSize.X / Canvas.DesignSize.Y;
        return camera;
    }

    /// <summary>A background with the marks as its slots and the shots as its angles.</summary>
    public static SceneObject Set(string name, Stagecraft craft)
    {
        // The name must be one of craft.sets, and the root takes it over.
        var (root, written) = (new SceneObject(name), craft.sets[name]);
        var set = root.Add<StorySequenceSet2D>();
        // With stands false the picture keeps the root as its origin, from which the points below
        // are measured too.
        var background = set.backgroundSpriteRenderer = AddPicture(root, written.picture, stands: false);
        background.SortingOrder = -1;
        background.Material = new Material(Shaders.Blur);
        // The marks belong to the whole craft, and PlaceOn works out where each one falls on this
        // set. So each set has the same slot names, at places of its own.
        set.actorSlots = [.. craft.marks.Select(mark => new ActorSlot2D { Transform = Point(SlotName(mark.Key), mark.Value.PlaceOn(written)), scaleModifier = mark.Value.size })];
        set.cameraAngles = [.. craft.shots.Select(shot => new CameraAngle2D { Transform = Point(shot.Key, shot.Value.PlaceOn(written), shot.Value.turn) })];
        return root;

        // The root is the parent, so place and turn are relative to the set. Marks pass no turn
        // and get 0.
        SceneObject Point(string point, Vector2 place, float turn = 0) => new(point, root) { LocalPosition = place, LocalRotation = turn };
    }

    /// <summary>Marks and shots share some names.</summary>
    public static string SlotName(string mark) => "at " + mark;

    public static SceneObject Figure()
    {
        var root = new SceneObject("Figure");
        root.Add<SortingGroup>();
        // The shadow hangs on the root and not on the spinner, so turning the spinner leaves it
        // where it is.
        var shadow = new SceneObject("Shadow", root).Add<WorldSprite>();
        shadow.Sprite = Kit.Picture("shadow");
        var effects = root.Add<SSESpineEffectManager>();
        effects.pindlesEffectParent = new SceneObject("Spinner", root);
        var figure = new SceneObject("Skeleton", effects.pindlesEffectParent).Add<ActorSkeletonAnimation>();
        (figure.sSESpineEffectManager, figure.shadow, effects.look) = (effects, shadow, figure);
        return root;
    }

    /// <summary>
    /// Three levels keep the positions apart: the root is free for placing the prop, the clips move
    /// Lift, and Picture below it holds the offset that stands it on its lower edge. A clip that
    /// moved Picture would overwrite that offset.
    /// </summary>
    public static SpriteActorAnimation Prop(string name, string picture)
    {
        const float bobHeight = 12 / WorldSprite.PixelsPerUnit;
        var prop = new SceneObject(name).Add<SpriteActorAnimation>();
        prop.Renderer = AddPicture(new SceneObject("Lift", prop.Object), picture, stands: true);
        prop._SSESpriteEffectManager = prop.Object.Add<SSESpriteEffectManager>();
        prop._SSESpriteEffectManager.look = prop.Renderer;
        // The idle clip has a single key at 0, which sets the lift down again. Bob rises to
        // bobHeight at 0.6 seconds and is back at 0 at 1.2, the clip's full length, so a repeat
        // starts without a jump.
        prop.Animation = prop.Object.Add<ClipPlayer>()
            .Add(Lifting(ActorConstants.IDLE_ANIMATION, (0, 0)))
            .Add(Lifting(Bob, (0, 0), (0.6f, bobHeight), (1.2f, 0)));
        return prop;

        static MotionClip Lifting(string clip, params (float Time, float Value)[] keys) =>
            new MotionClip(clip, 1.2f).Move<SceneObject>("Lift", static (lift, y) => lift.LocalPosition = new Vector2(0, y), Ease.InOutSine, keys);
    }

    public static BlurActorAnimation Blur(string name, string picture)
    {
        var blur = new SceneObject(name).Add<BlurActorAnimation>();
        blur.Renderer = AddPicture(blur.Object, picture, stands: true);
        blur.Renderer.Material = new Material(Shaders.Blur);
        return blur;
    }

    /// <summary>A prop without a picture that has a clip for each sound.</summary>
    public static SpriteActorAnimation Sounds(IEnumerable<string> sounds)
    {
        var prop = new SceneObject(StoryLibrary.SoundProp).Add<SpriteActorAnimation>();
        // The clips call Sound by its name, so this component shares the object with the clip
        // player.
        prop.Object.Add<StageSound>();
        prop.Animation = prop.Object.Add<ClipPlayer>();
        // Each clip has length 0 and one call at time 0, which passes on the sound that the clip
        // is named after.
        foreach (var sound in sounds)
            prop.Animation.Add(new MotionClip(sound, 0).Call(0, nameof(StageSound.Sound), sound));
        return prop;
    }

    /// <summary>Swings an object to and fro about the turn that it has, less and less.</summary>
    public static MotionClip Swinging(string name, float about, float degrees, int swings, float seconds) => new MotionClip(name, seconds).Move<SceneObject>(
        "", static (thing, turn) => thing.LocalRotation = turn, Ease.InOutSine,
        [
            (0, about),
            .. Enumerable.Range(0, 2 * swings).Select(i => ((i + 0.5f) * seconds / (2 * swings), about + (i % 2 == 0 ? degrees : -degrees) * (1 - i / (4f * swings)))),
            (seconds, about),
        ]);

    /// <summary>
    /// Created reads both fields, so they have to be set before it runs.
    /// </summary>
    private static WorldSprite AddPicture(SceneObject parent, string name, bool stands)
    {
        var picture = new SceneObject("Picture", parent).Add<StagePicture>();
        (picture.pictureName, picture.standsOnLowerEdge) = (name, stands);
        return picture;
    }
}

/// <summary>Looks for its picture only when it is first shown: until then it may not even have been downloaded.</summary>
public class StagePicture : WorldSprite
{
    [Stored] public string pictureName = "";
    [Stored] public bool standsOnLowerEdge;

    protected override void Created()
    {
        Sprite = Engine.Assets.Picture(pictureName);
        // Lifts the object by as much as the sprite reaches below its origin: with Bottom at -50
        // and 100 pixels to the unit, y becomes 0.5. This replaces the local position that it had.
        if (standsOnLowerEdge)
            Object.LocalPosition = new Vector2(0, -Sprite.Bounds.Bottom / PixelsPerUnit);
    }
}

/// <summary>Lets a clip be heard.</summary>
public class StageSound : Component
{
    public void Sound(string groupId) => AudioManager.PlayOneShot(groupId);
}
