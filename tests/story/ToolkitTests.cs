/*
 * Checks the small parts of the story toolkit: table reading, translations, camera angles,
 * atlases, actors and changes to a figure's animations. xUnit builds a new instance for each test
 * case, so each has its own GameHost and its own list of logged messages, and Dispose ends that
 * host afterwards. Work on the scene goes through _host.Run. Animations and walks are started
 * there and then carried on by _host.Step, so a step of half the duration shows the state halfway.
 */
using System.Numerics;
using StorySequence;

namespace Tests.Story;

/// <summary>The small parts of the story toolkit, without a story.</summary>
public sealed class ToolkitTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<string> _logged = [];

    /// <summary>
    /// Subscribing here, before a test body runs, lets the tests compare the whole list and so
    /// catch a message too many as well as one missing. The level of an entry is not kept.
    /// </summary>
    public ToolkitTests() => _host.Logged += entry => _logged.Add(entry.Message);

    /// <summary>
    /// Fields are joined by "|" and rows by " / ". The cases show that an empty line and the spaces
    /// that lead a row are dropped, that a quoted field keeps its line break and turns a doubled
    /// quote into one, that "a," has an empty second field, and that the tail "c " yields no row.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("a,b\r\nc,d", "a|b / c|d")]
    [InlineData("a,b\n\n  c,d\n", "a|b / c|d")]
    [InlineData("\"a,\"\"x\"\"\",\"b\nc\"", "a,\"x\"|b\nc")]
    [InlineData("a,", "a|")]
    [InlineData("a,b\nc ", "a|b")]
    public void A_table_is_read_by_rows_and_fields(string text, string rows) =>
        Assert.Equal(rows, string.Join(" / ", CSVReader.ParseCSV(text).Select(static row => string.Join('|', row))));

    [Fact]
    public void A_later_row_replaces_an_earlier_one_and_an_odd_row_is_reported() => _host.Run(() =>
    {
        var table = new StorySequenceTranslation();
        // The row "k2" has no second field, so it is reported once and GetText gives back the key
        // itself. The second "k1" row replaces "Hello" without a message.
        table.LoadTranslationData(new("en"), "k1,Hello\nk2\nk1,Hi");
        Assert.Equal(("Hi", "k2"), (table.GetText("k1"), table.GetText("k2")));
        Assert.Equal(["Unexpected data found in localization CSV."], _logged);
    });

    [Fact]
    public void A_drift_lifts_the_camera_on_its_way_and_leaves_it_at_its_target()
    {
        var camera = _host.Run(() => _host.Scenes.Active.Add("camera").Add<Camera>());
        var target = new CameraAngleData { CameraAngleName = "there", PositionOffset = new(4, 0), RotationOffset = 30, Zoom = 3 };
        _host.Run(() => target.AnimateTo(camera, new StorySequenceCameraAnimation
        {
            DurationInSeconds = 0.4f,
            CameraAnimationModule = new HandheldDriftCamDataAsset(),
            CameraAnimationArgsData = new CameraAnimationArgsData([], [0.5f]),
        }));
        _host.Step(0.2);
        // Halfway through 0.4 seconds the camera has gone 2 of the 4 units along x. The 0.5 on y
        // is the lift from the animation's arguments, and it is gone again at the end.
        Assert.Equal(0, Vector2.Distance(new(2, 0.5f), camera.Object.Position), 0.001);
        _host.Step(0.2);
        AssertStands(camera, new(4, 0, 30, 3));
    }

    [Fact]
    public void The_angles_of_a_deep_set_place_and_move_the_camera_from_their_own_points()
    {
        var camera = _host.Run(() =>
        {
            var set = _host.Scenes.Active.Add("set").Add<StorySequenceSet3D>();
            // The "desk" angle stands at the set's origin, while the actor slot of the same name
            // stands at (5, 0), turned by 20. The second slot has no Transform at all, and Init
            // has to get past it.
            set.cameraAngles = [new() { Transform = new("door", set.Object) { LocalPosition = new(1, 2), LocalRotation = 10 } }, new() { Transform = new("desk", set.Object) }];
            set.actorSlots = [new() { Transform = new("desk", set.Object) { LocalPosition = new(5, 0), LocalRotation = 20 } }, new()];
            set.Init();
            var eye = _host.Scenes.Active.Add("camera").Add<Camera>();
            set.FindCameraAngle("door")!.ApplyTo(eye, new CameraAngleData { PositionOffset = new(1, 0), RotationOffset = 5, Zoom = 4 });
            // Offsets are added to the angle's own place: (1, 2) and (1, 0) give (2, 2), and 10
            // and 5 give 15. The angle's turn of 10 does not turn the offset.
            AssertStands(eye, new(2, 2, 15, 4));
            set.FindCameraAngle("desk")!.AnimateTo(eye, new StorySequenceCameraAnimation
            {
                TargetCameraAngleData = new CameraAngleData { PositionOffset = new(1, 0), RotationOffset = 25, Zoom = 2 },
                ZoomCurveAsset = new(new(new CurveKey(0, 0), new CurveKey(0.5f, 1), new CurveKey(1, 1))),
                DurationInSeconds = 0.4f,
            });
            return eye;
        });
        _host.Step(0.2);
        // Position and turn are halfway between start and end: (2, 2) to (6, 0) gives (4, 1), and
        // 15 to 45 gives 30. The zoom has its own curve, which reaches 1 at half time, so it is
        // already 2.
        AssertStands(camera, new(4, 1, 30, 2));
        _host.Step(0.2);
        // The end is measured from the "desk" slot, not from the angle of that name: 5 + 1 on x,
        // and 20 + 25 for the turn.
        AssertStands(camera, new(6, 0, 45, 2));
    }

    /// <summary>
    /// The good text names two pages, "a" and "b", yet both parts must land on the page of the one
    /// material. The other cases lack the text, lack the materials, or hold text that is not JSON.
    /// </summary>
    [Theory]
    [InlineData("""{"pictures": [{"name": "hat", "page": "a", "x": 2, "width": 4}, {"name": "boot", "page": "b"}]}""", 1, null)]
    [InlineData(null, 1, "Atlas file not set for atlas asset: ")]
    [InlineData("{}", 0, "Materials not set for atlas asset: ")]
    [InlineData("hat", 1, "Error reading atlas file for atlas asset: ")]
    public void An_atlas_of_one_material_has_all_its_parts_on_that_materials_picture(string? text, int materials, string? error) => _host.Run(() =>
    {
        var material = new Material(Shaders.Picture);
        material.Set(SingleMaterialTextureLoader.MainTexture, Shapes.Disc);
        var atlas = SingleMatAtlasAsset.CreateRuntimeInstance(text, [.. Enumerable.Repeat(material, materials)]).GetAtlas();

        // SingleOrDefault throws if more than one message was logged. Only the first line is
        // compared, so details may follow it.
        Assert.Equal(error, _logged.SingleOrDefault()?.Split('\n')[0]);
        // After an error there is no atlas, so the expected count is null and not zero.
        Assert.Equal(error is null ? 2 : null, atlas?.Regions.Values.Count(static part => part.Page == Shapes.Disc.Page));
    });

    [Fact]
    public void An_actor_takes_size_and_order_from_its_slot_and_walks_to_the_next()
    {
        var arrivals = 0;
        var (actor, picture) = _host.Run(() =>
        {
            var set = _host.Scenes.Active.Add("set").Add<StorySequenceSet2D>();
            set.actorSlots = [new() { Transform = new("door", set.Object) }, new() { Transform = new("desk", set.Object) { LocalPosition = new(3, 0) }, zOrder = 5, scaleModifier = 0.8f }];
            set.Init();
            var parts = new SceneObject("pot").Add<SpriteActorAnimation>();
            parts.Renderer = parts.Object.Add<WorldSprite>();
            var pot = new SpriteActor(parts);
            // An unknown slot is answered with false, and the actor can still be placed
            // afterwards.
            Assert.False(set.SetActorToSlot(pot, "window", null, 0, null));
            Assert.True(set.SetActorToSlot(pot, "door", "desk", 0.2f, null));
            // No camera angles were given to this set, so the angle found here comes from the slot
            // called "desk".
            Assert.NotNull(set.FindCameraAngle("desk"));
            set.CallOnNextMovementComplete(() => arrivals++);
            return (pot.Transform, parts.Renderer);
        });
        _host.Step(0.25);
        // The step of 0.25 seconds outlasts the walk of 0.2. Scale 0.8 and order 5 belong to
        // "desk", so the actor ends with the values of the slot it walked to.
        Assert.Equal((new Vector2(3, 0), new Vector2(0.8f), 5, 1), (actor.Position, actor.LocalScale, picture.SortingOrder, arrivals));
    }

    [Fact]
    public void A_figure_passes_over_an_animation_that_it_lacks_and_wears_its_other_skins() => _host.Run(() =>
    {
        var actor = StorySequence.Experimental.StoryLibrary.Current.Actor("Korr").ActorData.Instantiate()!;
        var figure = actor.Transform.FindBelow<Skeleton>(includeInactive: true)!;
        // The animation that is missing stands between two that exist, which shows that it costs
        // one message and does not stop the one after it.
        actor.ApplyBlocking(new StorySequenceBlocking { AnimationNames = ["talk", "juggle", "Face/happy"], SpineSkinName = "bare" });

        Assert.Equal(("talk", "Face/happy"), (figure.Current(0)!.Animation, figure.Current(1)!.Animation));
        Assert.Equal(["Actor korr_bellamy missing animation juggle."], _logged);
        Assert.Contains(figure.Pictures, static picture => picture.Name.EndsWith("/foot_near_sock", StringComparison.Ordinal));
        Assert.Null(figure.BoundsOf("hat"));
    });

    [Fact]
    public void A_modifier_gives_one_figure_other_animations_and_leaves_its_rig_alone() => _host.Run(() =>
    {
        var (pim, tobb) = ((SkeletonData)Assets.System.Find("figure:pim")!, (SkeletonData)Assets.System.Find("figure:tobb_hask")!);
        // The modifier's list takes the place of the figure's animations and is not added to them,
        // so "nap" is all that is left. The second figure still having "idle" shows that the
        // change stays with the first.
        new SkeletonAnimationModifierAsset("""{"animations": {"nap": {"duration": 1, "loop": true}}}"""u8.ToArray()).Apply(pim);
        Assert.Equal(["nap"], pim.Animations);
        Assert.True(tobb.HasAnimation("idle"));
    });

    public void Dispose() => _host.Dispose();

    /// <summary>Place, turn and zoom.</summary>
    private static void AssertStands(Camera camera, Vector4 expected) =>
        Assert.Equal(0, Vector4.Distance(expected, new(camera.Object.Position, camera.Object.Rotation, camera.OrthographicSize)), 0.001);
}
