/*
 * Checks how a scroll view is placed, dragged, thrown, snapped, wheeled and tied to a bar. The
 * constructor builds twenty rows in a window of 400 x 500 and lets one frame pass; the tests then
 * act through the input helpers of the base class. Results are read as the normalized position, as
 * the content's anchored position or as the height of a row's foot. The content is 2,000 high, so
 * 1,500 can be scrolled, and position 1 goes with an anchored Y of 0.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public class ScrollViewTests : ScreenTest
{
    private const int Rows = 20;
    private const float RowHeight = 100;

    private readonly ScrollView _view;
    private readonly Box _content;
    private readonly List<Box> _rows = [];

    /// <summary>A window of 400 x 500 on a column of 2,000.</summary>
    public ScrollViewTests()
    {
        var window = Add("window", 0, 0, 400, 500);
        (_view, _content) = Host.Run(() =>
        {
            window.Add<RectMask>();
            var view = window.Add<ScrollView>();
            var content = new SceneObject("content", window).Add<Box>();
            // Tied to the window's upper edge, so the anchored Y is 0 at the top of the list and
            // grows as the list moves up.
            content.At(new Vector2(0, 1), Vector2.Zero, new Vector2(400, Rows * RowHeight));
            for (var i = 0; i < Rows; i++)
            {
                // Rows are placed from the content's foot, so the order is turned round: row 0
                // gets 19 * 100 = 1,900 and is topmost, row 19 gets 0.
                var row = Add("row", content.Object, 0, (Rows - 1 - i) * RowHeight, 400, RowHeight);
                row.Add<Button>();
                _rows.Add(row.Get<Box>()!);
            }
            view.Content = content;
            return (view, content);
        });
        Frames(1);
    }

    [Fact]
    public void Its_place_is_1_at_the_top_and_0_at_the_bottom()
    {
        Assert.Equal(1, _view.VerticalPosition);
        _view.VerticalPosition = 0;
        Assert.Equal(0, FirstRowSeen(19), 0.01f);
        _view.NormalizedPosition = new Vector2(0, 0.5f);
        Assert.Equal(0.5f, _view.VerticalPosition);
        // Content of 300 is lower than the window of 500, so nothing can be scrolled and the place
        // reads as the top.
        Host.Run(() => _content.Height = 300);
        Assert.Equal(1, _view.VerticalPosition);
    }

    [Fact]
    public void A_child_is_brought_to_the_middle_or_as_near_as_the_ends_allow()
    {
        Host.Run(() => _view.SnapTo(_rows[10]));
        // A row of 100 in the middle of 500 leaves 200 below its foot.
        Assert.Equal(200, FirstRowSeen(10), 0.01f);
        // The first row cannot reach the middle without a gap above it, so the view stops at its
        // upper end.
        Host.Run(() => _view.SnapTo(_rows[0]));
        Assert.Equal(1, _view.VerticalPosition);
        Host.Run(() =>
        {
            _content.Height = 500;
            // Content exactly as high as the window has no way to go, and there is no position to
            // give.
            Assert.Null(_view.PositionOf(_rows[3], new Vector2(0.5f)));
        });
    }

    [Fact]
    public void A_drag_on_a_button_moves_the_list_and_a_throw_goes_on_until_it_comes_to_rest()
    {
        var pressed = 0;
        _rows[2].Get<Button>()!.Clicked += () => pressed++;
        // At the start row 2 covers the heights 200 to 300, so this press lands on its button.
        Press(200, 250);
        for (var y = 260; y <= 450; y += 10)
            Move(200, y);
        // The pointer went up by 200 and the row with it, from 200 to 400, so the start of the
        // drag is not lost.
        Assert.Equal(200 + 200, FirstRowSeen(2), 0.01f);
        Release(200, 450);
        // The pointer is still over the same row when it is released, yet the drag has taken the
        // press from the button.
        Assert.Equal(0, pressed);
        var thrown = FirstRowSeen(2);
        Frames(30);
        Assert.True(FirstRowSeen(2) > thrown + 50);
        Frames(600);
        Assert.Equal(Vector2.Zero, _view.Velocity);
        Press(200, 250);
        // A press on a list at rest must not set it moving again.
        var held = _content.AnchoredPosition;
        Frames(10);
        Assert.Equal(held, _content.AnchoredPosition);
    }

    [Fact]
    public void Beyond_its_end_it_follows_less_and_springs_back()
    {
        Press(200, 400);
        Move(200, 300);
        Move(200, 200);
        // The list is pulled down by 200 where it has nothing more above, so Y turns negative and
        // only a part of the 200 is followed.
        var pulled = -_content.AnchoredPosition.Y;
        Assert.InRange(pulled, 50, 150);
        Release(200, 200);
        Frames(60);
        Assert.Equal(0, _content.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void The_wheel_moves_it_smoothly_and_stops_at_the_ends()
    {
        Scroll(200, 250, -1);
        Frames(30);
        // One notch downwards is worth 160, reached over several frames and read after half a
        // second.
        Assert.Equal(160, _content.AnchoredPosition.Y, 0.5f);
        // Five notches back are more than the 160 that were scrolled, so the view has to stop at
        // the top.
        Scroll(200, 250, 5);
        Frames(60);
        Assert.Equal(1, _view.VerticalPosition);
    }

    [Fact]
    public void A_row_of_cards_in_a_column_takes_the_drags_along_its_own_way()
    {
        var inner = Host.Run(() =>
        {
            // The strip fills the first row, which covers the heights 400 to 500, so presses there
            // concern both views.
            var strip = Add("strip", _rows[0].Object, 0, 0, 400, RowHeight);
            var view = strip.Add<ScrollView>();
            (view.IsHorizontal, view.IsVertical) = (true, false);
            view.Content = Add("cards", strip, 0, 0, 1000, RowHeight).Get<Box>();
            return view;
        });
        Press(300, 450);
        Move(200, 452);
        // Cards of 1,000 in a strip of 400 leave 600 to scroll, and the pointer went 100 to the
        // left.
        Assert.Equal(100f / 600, inner.HorizontalPosition, 0.01f);
        Assert.Equal(1, _view.VerticalPosition);
        Release(200, 452);
        // The release may throw the cards, so they come to rest before their place is noted.
        Frames(300);
        var before = inner.HorizontalPosition;
        Press(200, 420);
        // Now 60 upwards against 2 sideways: the column takes the whole drag and the cards stay.
        Move(202, 480);
        Assert.Equal(before, inner.HorizontalPosition);
        Assert.Equal(60, _content.AnchoredPosition.Y, 0.01f);
        Release(202, 480);
    }

    [Fact]
    public void Bars_show_the_share_that_is_seen_and_move_the_content()
    {
        var bar = Add("bar", 400, 0, 20, 500);
        var scrollBar = Host.Run(() =>
        {
            var made = bar.Add<ScrollBar>();
            made.Handle = Add("handle", bar, 0, 0, 20, 20).Get<Box>()!.Fill();
            _view.VerticalBar = made;
            return made;
        });
        Frames(2);
        // The window shows 500 of 2,000, a quarter, and a quarter of the bar's 500 is the handle's
        // 125.
        Assert.Equal((0.25f, 1f), (scrollBar.HandleShare, scrollBar.Value));
        Assert.Equal(125, scrollBar.Handle!.Height);
        // At the top the handle covers 375 to 500, so it is caught at 450. It can travel 500 - 125
        // = 375, just the length of this drag.
        Drag(new Vector2(410, 450), new Vector2(410, 75));
        Assert.Equal(0, _view.VerticalPosition);
        Host.Run(() => _content.Height = 400);
        Frames(1);
        Assert.False(bar.Active);
    }

    [Fact]
    public void At_rest_it_costs_no_memory()
    {
        // These frames pass uncounted, so that only what a resting list allocates per frame is
        // measured.
        Frames(10);
        Assert.Equal(0, Allocated.By(() => Frames(100)));
    }

    /// <summary>How far a row's foot is above the window's.</summary>
    private float FirstRowSeen(int row) => Host.Run(() => _rows[row].Object.Position.Y);
}
