/*
 * Compares pictures that were drawn only in part with ones taken afresh, and checks that little is
 * drawn when little can be seen to change. BitmapTarget hands the renderer the same bitmap for
 * each frame, so a part wrongly left undrawn stays visible in it; TakeBitmap gives the picture to
 * hold against it, and AssertSame compares the two. Where the saving itself is tested, single
 * pixels or the Presented count of a MemoryTarget tell whether something was drawn.
 */
using System.Numerics;
using Headless;
using SkiaSharp;

namespace Tests.EngineLayer;

public sealed class KeptPictureTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_picture_of_which_only_parts_are_drawn_looks_as_if_all_were(bool targetKeepsPicture)
    {
        using var stage = new Stage();
        using var target = new BitmapTarget(270, 480) { KeepsPicture = targetKeepsPicture };
        var canvas = stage.Canvas().Object;
        var (behind, before) = (new List<Image>(), new List<Image>());
        Image moving = null!;
        stage.Host.Run(() =>
        {
            // The screen gets the size of the target, so that pixels can be compared one to one.
            Screen.Info.Resize(new Vector2(270, 480));
            stage.Host.Part<Renderer>().Target = target;
            // The squares are 200 wide but only 80 apart, so neighbours overlap. As they are also
            // see-through, a wrong order or a forgotten part changes the blended colours.
            for (var i = 0; i < 12; i++)
                behind.Add(Add(i, 0.6f, new Vector2(80 * i - 400, -300)));
            moving = Add(0, 1, Vector2.Zero);
            for (var i = 0; i < 12; i++)
                before.Add(Add(i, 0.5f, new Vector2(80 * i - 400, 40)));
        });

        for (var frame = 0; frame < 120; frame++)
        {
            stage.Host.Run(() =>
            {
                // x grows by 7 a frame and jumps from 247 back to -246 at frame 72, where 504 %
                // 500 is 4; y drops from 89 to 0 at frame 90. Old and new places thus lie close
                // together at times and far apart at others.
                moving.Box.AnchoredPosition = new Vector2(frame * 7 % 500 - 250, frame % 90);
                if (frame == 50)
                    before[11].Color = Stage.Green;
                // Swaps picture and place of two overlapping neighbours. The same two squares stay
                // where they were, but the other one now lies on top, so only the order of drawing
                // changes.
                if (frame == 60)
                    (behind[2].Sprite, behind[2].Box.AnchoredPosition, behind[3].Sprite, behind[3].Box.AnchoredPosition) =
                        (behind[3].Sprite, behind[3].Box.AnchoredPosition, behind[2].Sprite, behind[2].Box.AnchoredPosition);
                if (frame == 80)
                    behind[0].Object.Active = false;
                if (frame == 100)
                    before[0].Alpha = 0.1f;
            });
            stage.Host.Step(0.02);
            // Compares at frames 5, 15, 25 and so on, and also in the four frames with a sudden
            // change.
            if (frame % 10 != 5 && frame is not (50 or 60 or 80 or 100))
                continue;
            using var drawnAnew = stage.Host.TakeBitmap();
            AssertSame(drawnAnew, target.Bitmap);
        }

        // Each stands on a page of its own, so that each needs a command of its own.
        Image Add(int i, float alpha, Vector2 place)
        {
            var image = new SceneObject("square", canvas).Add<Image>();
            image.Sprite = Stage.TwoHalves(i % 2 == 0 ? Stage.Red : Stage.Blue, Stage.Green);
            image.Alpha = alpha;
            image.Box.At(Stage.Middle, place, new Vector2(200, 300));
            return image;
        }
    }

    [Fact]
    public void So_does_everything_the_engine_can_show()
    {
        // The size matches the player's screen below, as AssertSame compares equal coordinates.
        using var target = new BitmapTarget(270, 480);
        using var player = new Player(start: SampleScene.Start, width: 270, height: 480);
        player.Host.Run(() => player.Host.Part<Renderer>().Target = target);
        foreach (var action in (Action[])
        [
            () => player.Wait(0.5), () => player.Tap("Burst"), () => player.Wait(0.2), () => player.Tap("Wipe"), () => player.Wait(0.3),
            () => player.Drag(new Vector2(135, 350), new Vector2(135, 300)), () => player.Tap("Ghost"), () => player.Wait(0.4),
            () => player.Drag(new Vector2(132, 150), new Vector2(132, 190)), () => player.Tap("Burn"), () => player.Wait(0.3),
        ])
        {
            action();
            // One more frame after each action, so that the target has the latest state when it is
            // compared, also between a tap and the wait that follows it.
            player.Step();
            using var drawnAnew = player.Host.TakeBitmap();
            AssertSame(drawnAnew, target.Bitmap);
        }
    }

    [Fact]
    public void Sparks_that_come_and_go_below_and_above_a_large_picture_do_not_have_all_of_it_drawn()
    {
        using var stage = new Stage();
        using var target = new BitmapTarget(270, 480) { KeepsPicture = true };
        var canvas = stage.Canvas().Object;
        var (below, large, above) = (stage.Square(canvas, Color.White, 50), stage.Square(canvas, Stage.Red, 1000), stage.Square(canvas, Color.White, 60));
        stage.Host.Run(() =>
        {
            Screen.Info.Resize(new Vector2(270, 480));
            stage.Host.Part<Renderer>().Target = target;
            // Both halves are alike, so that two distant pixels of the picture can be compared at
            // the end.
            large.Sprite = Stage.TwoHalves(Color.White, Color.White);
            below.Object.Active = false;
        });
        stage.Host.Step(0);
        stage.Host.Step(0);
        // A mark that the renderer knows nothing of, inside the large picture but away from the
        // small squares in the middle. It survives only if this place is not drawn again.
        target.Bitmap.SetPixel(50, 240, SKColors.Yellow);

        // One small square appears under the large picture while the one above it goes, so only a
        // patch in the middle has changed.
        stage.Host.Run(() => (below.Object.Active, above.Object.Active) = (true, false));
        stage.Host.Step(0);

        Assert.Equal(SKColors.Yellow, target.Bitmap.GetPixel(50, 240));
        // The white square is gone from the middle, so that patch must have been drawn again and
        // look like the rest of the large picture.
        Assert.Equal(target.Bitmap.GetPixel(60, 240), target.Bitmap.GetPixel(135, 240));
    }

    [Fact]
    public void What_moves_behind_a_solid_panel_draws_nothing_until_it_can_be_seen()
    {
        using var stage = new Stage();
        var target = new MemoryTarget(1080, 1920);
        var canvas = stage.Canvas().Object;
        var square = stage.Square(canvas, Stage.Red, 100);
        var panel = stage.Square(canvas, Color.White, 600);
        stage.Host.Run(() =>
        {
            stage.Host.Part<Renderer>().Target = target;
            panel.Sprite = Assets.Picture("ui/panel-main");
        });
        // The change is empty, but the new target and the panel's sprite have not been drawn yet.
        Assert.True(DrawsAfter(() => { }));
        var covered = stage.LookAtMiddle();

        // The square reaches from -30 to 70 and the panel from -300 to 300, so the move stays
        // hidden.
        Assert.False(DrawsAfter(() => square.Box.AnchoredPosition = new Vector2(20, 0)));
        // Now it reaches from 250 to 350, and 50 units stick out beside the panel.
        Assert.True(DrawsAfter(() => square.Box.AnchoredPosition = new Vector2(300, 0)));
        // 340 lies past the panel's edge but within the square; the factor turns units of a canvas
        // 1080 wide into pixels.
        Assert.Equal([Stage.Red], stage.Look(stage.Screen() / 2 + new Vector2(340, 0) * (stage.Screen().X / 1080)));
        Assert.True(DrawsAfter(() => (square.Box.AnchoredPosition, panel.Alpha) = (Vector2.Zero, 0.5f)));
        // At half alpha the panel gives half of its red and the square behind it half of a full 1:
        // a panel red of 0.8 would make 0.9.
        Assert.Equal((1 + covered.R) / 2, stage.LookAtMiddle().R, 0.02f);

        bool DrawsAfter(Action change)
        {
            var before = target.Presented;
            stage.Host.Run(change);
            // A frame that takes no time, so that only the given change can call for a new
            // picture.
            stage.Host.Step(0);
            return target.Presented > before;
        }
    }

    [Fact]
    public void A_picture_that_is_drawn_large_on_a_small_screen_looks_as_it_does_on_a_large_one()
    {
        using var cutOut = Draw(screenWidth: 540);
        using var fromPage = Draw(screenWidth: 1080);
        AssertSame(fromPage, cutOut);

        static SKBitmap Draw(int screenWidth)
        {
            using var stage = new Stage();
            // Makes the square 160 pixels wide on both screens: 320 units at half scale for 540,
            // and 160 units at full scale for 1080. The same cut around the middle then fits both.
            var image = stage.Square(stage.Canvas().Object, Color.White, 160f * 1080 / screenWidth);
            stage.Host.Run(() =>
            {
                Screen.Info.Resize(new Vector2(screenWidth, screenWidth * 16 / 9));
                image.Sprite = Assets.Picture("ui/crate-tin");
            });
            stage.Host.Step(0);
            using var screen = stage.Host.TakeBitmap();
            var middle = new SKBitmap();
            screen.ExtractSubset(middle, SKRectI.Create(screen.Width / 2 - 80, screen.Height / 2 - 80, 160, 160));
            return middle;
        }
    }

    private static void AssertSame(SKBitmap expected, SKBitmap seen)
    {
        // Looks at each third pixel both ways and lets a colour channel differ by up to 4, which
        // leaves room for rounding. Alpha is not compared. The bounds come from expected, so seen
        // must be at least as large.
        for (var y = 0; y < expected.Height; y += 3)
            for (var x = 0; x < expected.Width; x += 3)
            {
                var (a, b) = (expected.GetPixel(x, y), seen.GetPixel(x, y));
                var difference = Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
                Assert.True(difference <= 4, $"Expected {a} at {x}, {y}; saw {b}.");
            }
    }

    private sealed class BitmapTarget : IDrawTarget, IDisposable
    {
        private readonly SKSurface _surface;

        public BitmapTarget(int width, int height)
        {
            Bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            // The surface draws straight into the bitmap's memory, so Bitmap shows the result
            // without a copy.
            _surface = SKSurface.Create(Bitmap.Info, Bitmap.GetPixels(), Bitmap.RowBytes);
        }

        public SKBitmap Bitmap { get; }

        public bool KeepsPicture { get; init; }

        /// <summary>
        /// The same surface comes back for each frame and is not cleared here, so earlier drawing
        /// is still in it whatever KeepsPicture says.
        /// </summary>
        public SKSurface Begin() => _surface;

        public void Present() { }

        public void Dispose()
        {
            // The surface goes first, because it points into memory that the bitmap owns.
            _surface.Dispose();
            Bitmap.Dispose();
        }
    }
}
