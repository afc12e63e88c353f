/*
 * Exercises small helpers for lists, mail addresses, waiting, retry delays, images, validation and
 * application status. Code that needs a running game goes through _host.Run, and tests that depend
 * on time move it on with _host.Step. xUnit builds a new instance for each test case, so each one
 * starts with its own host. Results are mostly gathered in a local list and compared as a whole,
 * which pins their order as well as their content.
 */
using System.Collections;
using System.Numerics;
using Harrowdell.Threading.Tasks;
using Harrowdell.Utils;
using Plovent.Framework;
using Vessick.Common;

namespace Tests.Framework;

public class HelperTests
{
    private readonly GameHost _host = new();

    [Fact]
    public void Lists_are_permuted_in_place_shuffled_and_drawn_from() => _host.Run(() =>
    {
        List<char> letters = ['A', 'B', 'C'];
        // Each order is turned into text as it is yielded, because the list itself is rearranged
        // during the enumeration. CBA comes before CAB, so the order is not alphabetical.
        Assert.Equal(["ABC", "ACB", "BAC", "BCA", "CBA", "CAB"], letters.GetPermutations(0, 3).Select(order => string.Concat(order)));
        // Once the enumeration has run to its end, the list must be back in its starting order.
        Assert.Equal("ABC", string.Concat(letters));
        // The tuple is evaluated from left to right: the first call adds D, the second finds it
        // present and refuses. The list then holds four letters for the shuffles below.
        Assert.Equal((true, false), (letters.AddUnique('D'), letters.AddUnique('D')));

        var seen = new HashSet<string>();
        for (var i = 0; i < 500; i++)
        {
            letters.Shuffle();
            seen.Add(string.Concat(letters));
        }
        // Four letters have 4! = 24 orders. With even shuffling, 500 rounds miss one of them with
        // a chance of roughly one in seventy million.
        Assert.Equal(24, seen.Count);
        Assert.Throws<IndexOutOfRangeException>(() => new List<int>().RandomItem());
    });

    [Theory]
    [InlineData("a.b-c@mail.example.org", true)]
    [InlineData("A@EXAMPLE.COM", true)]
    [InlineData("a@bücher.example.de", true)]
    [InlineData("a@example", false)]
    [InlineData("a@example.museum", false)]
    [InlineData("a@b..c.de", false)]
    [InlineData("   ", false)]
    [InlineData(null, false)]
    public void Addresses_are_recognised(string? text, bool valid) => Assert.Equal(valid, text.IsValidEmail());

    [Fact]
    public void Waiting_for_several_routines_reports_the_share_that_is_done()
    {
        var progress = new List<float>();
        var done = 0;
        var owner = _host.Run(() => _host.Scenes.Active.Add("owner").Add<CoroutineHelper>());
        _host.Run(() => owner.StartRoutine(WaitForAll()));
        for (var i = 0; i < 4; i++)
            _host.Step(0.1);
        // The three routines of the last wait need 3, 1 and 2 frames, so one ends in each frame
        // and the share climbs by a third. The two earlier waits add no entry.
        Assert.Equal([1 / 3f, 2 / 3f, 1], progress);
        // Reaching 3 within four steps shows that the wait without an owner does not sit through
        // its five frames, and that a wait for no routines ends too.
        Assert.Equal(3, done);

        IEnumerator WaitForAll()
        {
            yield return new WaitAll(owner, progress.Add);
            done++;
            yield return new WaitAll(null, progress.Add, Frames(5));
            done++;
            yield return new WaitAll(owner, progress.Add, Frames(3), Frames(1), Frames(2));
            done++;
        }

        // Yields exactly count times, so zero would end at once.
        static IEnumerator Frames(int count)
        {
            while (count-- > 0)
                yield return null;
        }
    }

    [Fact]
    public void Repeated_attempts_wait_longer_up_to_a_limit()
    {
        var delay = new IncrementingRetryIntervalDelay();
        var waited = new List<float>();
        for (var i = 0; i < 7; i++)
        {
            waited.Add(delay.CurrentRetryIntervalInSeconds);
            delay.IncrementRetryCount();
        }
        // There is no wait before the first failure, then 2.5 seconds, doubled with each further
        // failure until it stays at 20.
        Assert.Equal([0, 2.5f, 5, 10, 20, 20, 20], waited);

        delay.ResetRetryCount();
        // With the count back at zero there is nothing to wait for, so the task is complete
        // without a step.
        Assert.True(_host.Run(delay.WaitForDelay).IsCompleted);
        delay.IncrementRetryCount();
        var task = _host.Run(delay.WaitForDelay);
        // One failure means 2.5 seconds: 2.4 is just short of it, and the next 0.2 brings the
        // total to 2.6.
        _host.Step(2.4);
        Assert.False(task.IsCompleted);
        _host.Step(0.2);
        Assert.True(task.IsCompleted);
    }

    [Fact]
    public void An_image_can_stand_on_the_marked_point_of_its_sprite() => _host.Run(() =>
    {
        var image = _host.Scenes.Active.Add("image").Add<Image>();
        image.Box.Size = new Vector2(200, 100);
        image.Sprite = new Sprite("fighter", new Vector2(40, 80)) { Pivot = new Vector2(0.5f, 0) };
        image.AlignSpritePivot();
        // The box keeps its size of 200 by 100 and is moved by the pivot's share of it: 0.5 * 200
        // = 100 to the left and 0 * 100 = 0 down. The sprite's own 40 by 80 does not enter the
        // result.
        Assert.Equal((new Vector2(-100, 0), new Vector2(100, 100)), (image.Box.OffsetMin, image.Box.OffsetMax));
    });

    [Theory]
    [InlineData("ev-AB", true)]
    [InlineData("xx_ev-12", true)]
    [InlineData("ev-A", false)]
    [InlineData("ev-ab", false)]
    [InlineData("evAB", false)]
    public void Event_ids_have_a_prefix(string id, bool valid)
    {
        var message = "";
        Assert.Equal(valid, ValidationHelper.MustBeValidEventFormat(id, ref message));
        // The message is passed by reference and left alone on success, so a valid id must keep it
        // empty.
        Assert.Equal(valid ? "" : "Event prefix must follow this format: 'xx-XX'", message);
        Assert.True(ValidationHelper.MustMatchEventIdPrefix("ev-AB_1", "ev-AB_main", ref message));
        // A reference id without a prefix sets no demand, so whatever is compared with it passes.
        Assert.True(ValidationHelper.MustMatchEventIdPrefix("anything", "no prefix", ref message));
        Assert.False(ValidationHelper.MustMatchEventIdPrefix("ev-CD_1", "ev-AB_main", ref message));
        Assert.Equal("Event prefixes must all match: 'ev-AB_main'", message);
    }

    [Fact]
    public void A_collection_holds_only_valid_items() => _host.Run(() =>
    {
        var errors = new List<string>();
        _host.Logged += entry => errors.Add(entry.Message);
        Assert.True(ValidationHelper.ArrayContainsValidItems(["a", "b"]));
        Assert.False(ValidationHelper.ArrayContainsValidItems(["a", ""]));
        Assert.False(ValidationHelper.ArrayContainsValidItems<object>([new(), null!]));
        Assert.True(ValidationHelper.ArrayContainsValidItems<string>([], allowEmpty: true));
        // An empty string and a null item are refused silently; only the type mismatch below
        // writes to the log.
        Assert.Empty(errors);
        // A string is an object, yet it is refused: the item's runtime type has to be exactly the
        // type argument.
        Assert.False(ValidationHelper.ArrayContainsValidItems<object>([new(), "text"]));
        Assert.Equal("Expected System.Object, but actually was System.String", Assert.Single(errors));
    });

    [Fact]
    public void Minimizing_pauses_the_game_and_losing_focus_does_not()
    {
        var heard = new List<string>();
        _host.Run(() =>
        {
            QvApplicationStatus.OnGamePaused += paused => heard.Add($"paused {paused}");
            QvApplicationStatus.OnGameFocused += focused => heard.Add($"focused {focused}");
            _host.Scenes.Active.Add("status").Add<QvApplicationStatus>();
        });
        _host.SetPaused(true);
        _host.SetPaused(false);
        _host.SetFocus(false);
        _host.SetPaused(true);
        _host.SetPaused(false);
        _host.SetFocus(true);
        // The pause set while the game still had focus is never told as "paused True". That entry
        // appears once, after focus was lost.
        Assert.Equal(["paused False", "focused False", "paused True", "paused False", "focused True"], heard);
    }
}
