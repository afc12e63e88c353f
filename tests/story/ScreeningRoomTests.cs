/*
 * Plays the story library's screenplays in the ScreeningRoom scene and checks what is staged and
 * drawn. The constructor starts a player there and waits for the list of scripts, so a test can
 * tap an entry or call Play with an id. Tests then steer the cutscene by taps, keys or direct
 * calls and inspect the actors, the bubble or the screen. Run carries work that touches scene
 * objects over to the host, and Trespasses does the geometry for the readability test.
 */
using System.Numerics;
using Headless;
using StorySequence;
using StorySequence.Experimental;

namespace Tests.Story;

/// <summary>All scripts on the toolkit's player and panel.</summary>
public sealed class ScreeningRoomTests : IDisposable
{
    private readonly Player _player = new(start: ScreeningRoom.Start);

    public ScreeningRoomTests() => _player.WaitFor("Ep001_04_Landlord");

    [Theory]
    [InlineData("English", 540, 960)]
    [InlineData("English", 1080, 2400)]
    [InlineData("English", 1280, 720)]
    [InlineData("Deutsch", 540, 960)]
    [InlineData("Deutsch", 1080, 2400)]
    [InlineData("Deutsch", 1280, 720)]
    public void Every_line_is_readable_inside_its_border_and_over_no_face(string language, int width, int height)
    {
        _player.Tap(language);
        _player.Resize(width, height);
        List<string> faults = [];
        var lines = 0;
        foreach (var screenplay in Run(static () => StoryLibrary.Current.Screenplays))
        {
            Play(screenplay.id);
            // The watcher's number counts from one, hence frames[number - 1] below.
            _player.Watch(number =>
            {
                // A frame counts as a line when more than one thing on screen is not a control.
                // The total is compared with 206 at the end, so the test cannot pass merely
                // because texts failed to appear.
                lines += _player.Look().Things.Count(static thing => !thing.IsControl) > 1 ? 1 : 0;
                // Blemishes that mention the screenplay's own id are left out. Trespasses is a
                // lazy iterator, so ToList is needed inside Run; without it the scene would be
                // read later, outside the host.
                faults.AddRange(_player.FindBlemishes().Where(blemish => !blemish.Contains(screenplay.id, StringComparison.Ordinal))
                    .Concat(Run(() => Trespasses(screenplay.frames[number - 1]).ToList())).Select(fault => $"{screenplay.id} {number}: {fault}"));
            }, Player.LongestFrame);
        }
        // Faults are gathered over all screenplays and joined, so one failing run shows the whole
        // list.
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.Equal(206, lines);
        Assert.DoesNotContain(_player.Log, static entry => entry.Level >= LogLevel.Warning);
    }

    [Fact]
    public void The_arrow_keys_step_in_edit_mode_which_never_ends_by_itself()
    {
        _player.Tap("Ep001_04_Landlord");
        _player.Press(Key.Right);
        _player.Press(Key.Right);
        // Two steps from the first frame lead to the third of seven.
        Assert.NotNull(_player.Look().Find("Ep001_04_Landlord   3/7"));
        Assert.NotNull(Run(() => _player.Cutscene() is StorySequencePlayerBase { CurrentSet: { } set } ? set.FindActorSlot("at left")!.Transform!.Child("Gizmo") : null));

        // Seven taps from frame 3 are more than the script has left. The player must stay on frame
        // 7, which is why one step back shows 6/7.
        for (var taps = 0; taps < 7; taps++)
            _player.Tap("NextFrame");
        _player.Press(Key.Left);
        Assert.NotNull(_player.Look().Find("Ep001_04_Landlord   6/7"));
        _player.Back();
        Assert.NotNull(_player.Look().Find("In umbrella"));
    }

    [Fact]
    public void A_move_that_was_cut_short_does_not_turn_a_later_page()
    {
        // The first frame goes on by itself when its move ends; so would the second, were it given a move.
        Play("Intro_Mara");
        var script = _player.Cutscene()!.CurrentStorySequenceScript!;
        ((StorySequence.StorySequenceFrame)script.Frames[1]).CameraAnimationData = script.Frames[0].CameraAnimationData;
        _player.Tap("NextFrame");
        _player.Wait(3, 0.25);
        // The index counts from zero, so 1 is the second frame: after three seconds the first
        // frame's interrupted move must not have led on to the third.
        Assert.Equal(1, _player.Cutscene()!.CurrentFrameIndex);
    }

    [Fact]
    public void No_effect_outlives_its_frame()
    {
        Play("Ep005_01_Arrival");
        Run(() => _player.Cutscene()!.JumpToFrame(4));
        _player.Wait(0.3, 0.1);
        var tobb = _player.Cutscene()!.FindActorByID("Tobb_right_ActorAsset")!.Transform;
        // The effect must be seen at work first, or the equality below would also hold if it had
        // never run.
        Assert.True(tobb.LocalScale.X > 1.2f);
        _player.Tap("NextFrame");
        _player.Wait(0.3, 0.1);
        Assert.Equal(new Vector2(1.2f), tobb.LocalScale);
    }

    [Fact]
    public void A_bubble_is_placed_for_where_a_sliding_speaker_ends()
    {
        Play("Ep001_01_FirstLight");
        _player.Tap("NextFrame");
        // The tip is read right after the tap, while the speaker is still to slide, and the face a
        // second later. A bubble aimed at the starting place would miss the range of 25 to either
        // side.
        var tip = Run(() => Bubble()!.Object.Position);
        _player.Wait(1, 0.25);
        var cutscene = _player.Cutscene()!;
        var face = Run(() => TextStyleUtilities.GetActorFocalPointInScreenSpace(cutscene.Camera!, cutscene.FindActorByID("Tobb_left_ActorAsset")!));
        Assert.InRange(tip.X - face.X, -25, 25);
    }

    [Fact]
    public void A_script_that_is_changed_while_it_shows_is_staged_anew()
    {
        Play("Intro_Ambrose");
        var script = (StorySequence.StorySequenceScript)_player.Cutscene()!.CurrentStorySequenceScript!;
        Run(() =>
        {
            var pot = new StorySequence.StorySequenceBlocking { ActorDataAsset = StoryLibrary.Current.Actor("Pot") };
            // One blocking listed twice asks for two pots, and the lookup with index 1 below
            // succeeds just if the second was staged too.
            script.ConcreteFrames[0].SetBlocking([pot, pot]);
            script.ConcreteFrames[0].Set = StoryLibrary.Current.Set("story_flue").Root.Get<IStorySequenceSet>();
            // The script is edited in place, under the running player; OnValidate follows the last
            // edit, so that set and actors change together.
            script.OnValidate();
        });
        _player.Step();
        Assert.True(_player.Cutscene()!.FindActorByID("Pot", 1)!.Transform.ActiveInHierarchy);
        Assert.Equal("story_flue", ((StorySequencePlayerBase)_player.Cutscene()!).CurrentSet!.Name);
    }

    public void Dispose() => _player.Dispose();

    private T Run<T>(Func<T> work) => _player.Host.Run(work);

    private void Run(Action work) => _player.Host.Run(work);

    /// <summary>
    /// Single throws when the id matches no screenplay or more than one, so a misspelt id fails
    /// here.
    /// </summary>
    private void Play(string id) =>
        Run(() => _player.Host.Scenes.Find<ScreeningRoom>()!.Play(StoryLibrary.Current.Screenplays.Single(screenplay => screenplay.id == id)));

    /// <summary>
    /// Gives null when no bubble is active and throws when two are, so callers may rely on there
    /// being at most one.
    /// </summary>
    private BubbleTextStyle? Bubble() => _player.Host.Scenes.FindAll<BubbleTextStyle>().SingleOrDefault(static bubble => bubble.Object.ActiveInHierarchy);

    /// <summary>By what is drawn now, not by what the bubble reckoned with.</summary>
    private IEnumerable<string> Trespasses(Screenplay.Frame frame)
    {
        if (Bubble() is not { } bubble)
            yield break;
        var camera = _player.Cutscene()!.Camera!;
        var border = StoryLibrary.Current.Stagecraft.borders[frame.border];
        // A border with a "to" look is measured by that one, otherwise by its plain look.
        var look = border.to ?? border.look;
        // Half the width and height left free around the centre, less a margin of 20 scaled to the
        // screen. With a picture 1000 wide, look.x at 0.1 and a scale of 1, that is 1000 * 0.4 -
        // 20 = 380 to either side.
        var inside = camera.Picture.Size * (new Vector2(0.5f) - new Vector2(look.x, look.y)) - new Vector2(20 * Canvas.ScreenScale(Screen.Size));
        // Moves the screen's centre to the origin, then turns by the border's angle in reverse.
        // The order matters: the border becomes upright about the origin, and plain comparisons
        // with inside will do.
        var toBorder = Matrix3x2.CreateTranslation(-Screen.Size / 2) * Matrix3x2.CreateRotation(float.DegreesToRadians(-look.turn));
        foreach (var image in bubble.Object.FindAllBelow<Image>())
        {
            var taken = image.LocalBounds.Transformed(image.Object.WorldMatrix * toBorder);
            // Left and Bottom are negated because they lie on the negative side of the centre: a
            // left edge at -390 is outside when inside.X is 380.
            if (-taken.Left > inside.X || taken.Right > inside.X || -taken.Bottom > inside.Y || taken.Top > inside.Y)
                yield return $"{image.Object.Name} lies over the border";
        }
        var tails = bubble.bubbleImage.Object.FindAllBelow<Image>().Where(static image => image.Object.ActiveInHierarchy && image.Sprite!.Name.EndsWith("tail", StringComparison.Ordinal));
        foreach (var figure in _player.Host.Scenes.FindAll<ActorSkeletonAnimation>().Where(static figure => figure.Object.ActiveInHierarchy))
        {
            // The face is brought into screen space to be compared with the bubble's parts. The
            // figure must have bounds for "face" and "mouth", or Value throws.
            var face = figure.BoundsOf("face", "mouth")!.Value.Transformed(figure.Object.WorldMatrix * camera.WorldToScreenMatrix);
            foreach (var part in tails.Prepend(bubble.bubbleImage).Where(part => face.Overlaps(part.Bounds)))
                yield return $"{part.Sprite!.Name} covers the face of {figure.Data!.Name}";
        }
    }
}
