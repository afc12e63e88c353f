/*
 * Tests skeletal animation with a stick figure of three bones, described by the Rig and Skin
 * texts. The constructor reads them into data and puts a Skeleton into the scene, which plays
 * "idle" without being asked. Tests then set or queue animations, advance time with Step and check
 * bone positions, the current entry or the events gathered in _heard. Expected positions follow
 * from the numbers in the two texts, so changing those means working the positions out again.
 */
using System.Numerics;
using System.Text;

namespace Tests.EngineLayer;

public class SkeletonTests
{
    /// <summary>
    /// Keys are times in seconds followed by values. Rotations and moves are added to the bone's
    /// rest pose: "attack" turns the arm from 90 to 0 degrees within a second. "strike" is the
    /// first 0.5 s of "attack".
    /// </summary>
    private const string Rig = """
        {"name": "stick", "height": 100,
         "bones": [{"name": "root", "parent": null, "x": 0, "y": 0, "rotation": 0},
                   {"name": "arm", "parent": "root", "x": 0, "y": 192, "rotation": 90},
                   {"name": "hand", "parent": "arm", "x": 192, "y": 0, "rotation": 0}],
         "slots": [{"name": "face", "bone": "root", "part": "calm"}, {"name": "hand", "bone": "hand", "part": "glove"}],
         "animations": {
           "idle": {"duration": 2, "loop": true},
           "attack": {"duration": 1, "loop": false, "events": [[0.5, "Impact"]],
             "tracks": {"arm": {"rotate": [[0, 0, "linear"], [1, -90]]}},
             "slots": {"face": {"part": [[0, "angry"], [0.75, "calm"]]}}},
           "strike": ["attack", 0.5],
           "hit": {"duration": 1, "loop": false, "tracks": {"root": {"move": [[0, 192, 0]]}}},
           "work": {"duration": 1, "loop": true, "events": [[0, "Lift"], [0.5, "Impact"]]}}}
        """;

    /// <summary>
    /// The skin replaces the hand's offset of 192 by 384 and halves the size. With 192 units to one
    /// scene unit, "hit" moves the root by 192 × 0.5 / 192 = 0.5.
    /// </summary>
    private const string Skin = """
        {"id": "tim", "name": "Tim", "rig": "stick", "scale": 0.5, "bones": {"hand": [384, 0]},
         "parts": {"calm": {"file": "calm.svg", "pivot": [10, 100]}, "angry": {"file": "angry.svg", "pivot": [10, 100]}, "glove": {"file": "glove.svg", "pivot": [5, 5]}},
         "palette": []}
        """;

    private readonly GameHost _host = new();
    private readonly Skeleton _figure;
    private readonly List<string> _heard = [];

    public SkeletonTests()
    {
        // Sprites are made from the file name alone, so no image has to exist on disk.
        var data = SkeletonData.Read(Encoding.UTF8.GetBytes(Rig), Encoding.UTF8.GetBytes(Skin), file => new Sprite(file, new Vector2(20, 100)));
        _figure = _host.Run(() =>
        {
            var figure = _host.Scenes.Active.Add("tim").Add<Skeleton>();
            figure.Data = data;
            return figure;
        });
        _figure.EventPassed += _heard.Add;
    }

    [Fact]
    public void Bones_follow_their_parents_with_the_skins_lengths_and_size_mirrored_when_flipped()
    {
        _host.Run(() => _figure.Object.Position = new Vector2(10, 0));
        // At rest the arm points up, so the hand is at 192 + 384 = 576, and 576 × 0.5 / 192 = 1.5.
        AssertNear(new Vector2(10, 1.5f), _host.Run(() => _figure.BonePosition("hand")));
        // Without a mix time of 0 the pose would blend over from "idle". After 1 s the arm is
        // level: the hand lies 1 to the side and 0.5 up, and Flip mirrors the 1 around the
        // figure's own position.
        _host.Run(() => _figure.Set("attack", false)!.MixSeconds = 0);
        _host.Step(1);
        AssertNear(new Vector2(11, 0.5f), _host.Run(() => _figure.BonePosition("hand")));
        _host.Run(() => _figure.Flip = true);
        AssertNear(new Vector2(9, 0.5f), _host.Run(() => _figure.BonePosition("hand")));
    }

    [Fact]
    public void A_new_animation_blends_in_over_a_tenth_of_a_second_but_a_hit_cuts()
    {
        _host.Step(0.1);
        _host.Run(() => _figure.Set("hit", false));
        // The full 0.5 is there before any step, so "hit" does not blend in. Going back to "idle"
        // does: 0.25 remains after half of the 0.1 s.
        AssertNear(new Vector2(0.5f, 0), _host.Run(() => _figure.BonePosition("root")));
        _host.Run(() => _figure.Set("idle", true));
        AssertNear(new Vector2(0.5f, 0), _host.Run(() => _figure.BonePosition("root")));
        _host.Step(0.05);
        AssertNear(new Vector2(0.25f, 0), _host.Run(() => _figure.BonePosition("root")));
        _host.Step(0.05);
        AssertNear(Vector2.Zero, _host.Run(() => _figure.BonePosition("root")));
    }

    [Fact]
    public void Events_come_once_each_and_again_in_every_loop_however_long_a_frame_is()
    {
        _host.Run(() => _figure.Set("work", true)!.Completed += () => _heard.Add("end"));
        _host.Step(0.25);
        Assert.Equal(["Lift"], _heard);
        // Time goes from 0.25 to 2.25 in one frame, passing "Impact" at 0.5 and 1.5 and the loop's
        // end at 1 and 2, each end followed by "Lift" of the new round.
        _host.Step(2);
        Assert.Equal(["Lift", "Impact", "end", "Lift", "Impact", "end", "Lift"], _heard);
    }

    [Fact]
    public void The_next_animation_waits_for_the_end_or_for_its_delay()
    {
        _host.Run(() =>
        {
            _figure.Set("attack", false)!.Completed += () => _heard.Add("done");
            // A delay of 0 means waiting for the end of the entry before; 1.25 counts from the
            // start of "work" and cuts into its second round.
            _figure.Queue("work", true, delay: 0);
            _figure.Queue("idle", true, delay: 1.25f);
        });
        _host.Step(0.9);
        Assert.Equal("attack", _figure.Current()!.Animation);
        // 1.1 s have passed, so the 0.1 s beyond the end of "attack" is carried into "work".
        _host.Step(0.2);
        Assert.Equal("work", _figure.Current()!.Animation);
        Assert.Equal(0.1f, _figure.Current()!.Time, 0.001f);
        _host.Step(1.1);
        Assert.Equal("work", _figure.Current()!.Animation);
        // "work" is now 1.3 s old, past its 1.25. Its second "Impact" at 1.5 is never reached,
        // which is why the list ends with "Lift".
        _host.Step(0.1);
        Assert.Equal("idle", _figure.Current()!.Animation);
        Assert.Equal(["Impact", "done", "Lift", "Impact", "Lift"], _heard);
    }

    [Fact]
    public void A_cleared_track_keeps_the_last_pose_and_a_second_track_moves_only_its_own_bones()
    {
        _host.Run(() =>
        {
            _figure.Set("hit", false)!.Completed += () => _figure.Clear();
            _figure.Set("attack", false, track: 1)!.MixSeconds = 0;
        });
        _host.Step(1);
        Assert.Null(_figure.Current());
        // The 0.5 of the cleared "hit" still shifts the root, and the second track adds the level
        // arm: 0.5 + 1 and 0.5.
        AssertNear(new Vector2(1.5f, 0.5f), _host.Run(() => _figure.BonePosition("hand")));
        _host.Step(1);
        AssertNear(new Vector2(0.5f, 0), _host.Run(() => _figure.BonePosition("root")));
    }

    [Fact]
    public void An_animation_that_is_the_beginning_of_another_stays_where_it_ends()
    {
        _host.Run(() => _figure.Set("strike", false)!.Completed += () => _figure.Clear());
        _host.Step(2);
        // Halfway the arm stands at 45 degrees: 384 × 0.7071 × 0.5 / 192 = 0.7071 to the side, and
        // the same plus 0.5 upwards. The second half of "attack" must not play on.
        AssertNear(new Vector2(0.7071f, 1.2071f), _host.Run(() => _figure.BonePosition("hand")));
    }

    [Fact]
    public void An_unknown_animation_warns_and_leaves_the_others_alone()
    {
        var logged = new List<string>();
        _host.Logged += entry => logged.Add(entry.Message);
        _host.Run(() => Assert.Null(_figure.Set("dance", true)));
        Assert.Equal("idle", _figure.Current()!.Animation);
        Assert.Equal(["tim has no animation \"dance\"."], logged);
    }

    [Fact]
    public void Its_speed_and_a_step_by_hand_move_it()
    {
        _figure.Speed = 2;
        _host.Step(0.25);
        Assert.Equal(0.5f, _figure.Current()!.Time);
        _figure.IsSelfMoving = false;
        _host.Step(1);
        // Advance takes the time as given: 0.5 + 0.25 = 0.75, although Speed is still 2.
        _host.Run(() => _figure.Advance(0.25f));
        Assert.Equal(0.75f, _figure.Current()!.Time);
    }

    [Fact]
    public void A_figure_that_moves_and_changes_its_animations_allocates_nothing()
    {
        _host.Run(() => _figure.Set("work", true));
        // The growing list would allocate by itself. Removing works with a new delegate because
        // delegates with the same target and method are equal.
        _figure.EventPassed -= _heard.Add;
        _host.During(FrameStage.Update, () =>
        {
            if (_host.FrameCount % 25 != 0)
                return;
            _figure.Set("attack", false);
            _figure.Queue("work", true);
        });
        // The first run covers several changes of animation, so buffers and compiled code are in
        // place before the second is measured.
        Move(100);
        Assert.Equal(0, Allocated.By(() => Move(100)));

        void Move(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                _host.Step(0.1);
                _ = _figure.LocalBounds;
            }
        }
    }

    [Fact]
    public void An_entry_that_was_replaced_stays_itself_for_a_frame_and_takes_nothing_along_to_its_next_animation()
    {
        var first = _host.Run(() => _figure.Set("attack", false)!);
        (first.Speed, first.Completed) = (3, () => _heard.Add("completed"));
        _host.Run(() => _figure.Set("idle", true));
        _host.Step(0.1);
        _host.Run(() => _figure.Set("idle", true));
        Assert.Equal("attack", first.Animation);

        for (var i = 0; i < 5; i++)
        {
            _host.Run(() => _figure.Set("hit", false));
            _host.Step(1.5);
            Assert.Equal(1.5f, _figure.Current()!.Time);
        }
        Assert.DoesNotContain("completed", _heard);
    }

    /// <summary>
    /// The tolerance absorbs float rounding from the sines and cosines of the bone rotations.
    /// </summary>
    private static void AssertNear(Vector2 expected, Vector2 actual) => Assert.True(Vector2.Distance(expected, actual) < 0.001f, $"Expected {expected}, found {actual}.");
}
