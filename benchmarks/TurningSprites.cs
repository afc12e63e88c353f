/*
 * Opens a window, fills it with turning sprites and prints what a FrameWatch reports for 400 and
 * then for 3,000 of them. Run starts Measure as a routine on the component, whose Update turns the
 * children in the meantime. Measure quits the host when it is done, and only then does Run go on
 * to delete the temporary folder.
 */
using System.Collections;
using System.Numerics;
using Engine.Desktop;
using SkiaSharp;

namespace Benchmarks;

/// <summary>
/// What many pictures cost in a real window, without any game: half transparent ones of 64 pixels that turn all over the screen. They
/// lie on one page and are drawn in one go, or each comes from another texture than the one beneath it.
/// </summary>
internal sealed class TurningSprites : Component
{
    private const int Size = 64;
    private const int Columns = 4;

    public static void Run(bool onOnePage, float seconds)
    {
        var folder = Directory.CreateTempSubdirectory("window").FullName;
        DesktopProgram.Run("Measurement", folder, logo: null, Color.Black, host =>
        {
            var sprites = host.Scenes.Active.Add("sprites").Add<TurningSprites>();
            sprites.StartRoutine(sprites.Measure(host, Draw(onOnePage), seconds));
        });
        Directory.Delete(folder, recursive: true);
    }

    protected override void Update()
    {
        // The angle follows from the time alone, so no rotation builds up from frame to frame. The
        // factors go from 20 to 119, which keeps neighbours from turning in step.
        for (var i = 0; i < Object.Children.Count; i++)
            Object.Children[i].LocalRotation = (float)GameTime.RealSeconds * (20 + i % 100);
    }

    private IEnumerator Measure(GameHost host, Sprite[] pictures, float seconds)
    {
        var camera = host.Scenes.Active.Add("camera").Add<Camera>();
        camera.Background = Color.Black;
        // One unit of the world is one pixel of the screen.
        camera.OrthographicSize = Screen.Size.Y / 2;
        // The fixed seed puts the sprites in the same places in each run with the same screen
        // size.
        var random = new Random(1);
        foreach (var count in (int[])[400, 3000])
        {
            // Sprites of the first pass stay, so the second adds 2,600. The pictures are taken in
            // turn, so successive sprites differ in picture.
            while (Object.Children.Count < count)
                Add(pictures[Object.Children.Count % pictures.Length], new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * Screen.Size);
            // Two seconds pass before the watch starts, which keeps the cost of adding sprites out
            // of its numbers.
            yield return Wait.RealSeconds(2);
            var frames = new FrameWatch(host);
            yield return Wait.RealSeconds(seconds);
            Console.WriteLine($"{count} sprites at {frames}\n");
        }
        host.Quit();
    }

    private void Add(Sprite picture, Vector2 at)
    {
        var sprite = new SceneObject("sprite", Object).Add<WorldSprite>();
        (sprite.Sprite, sprite.Alpha) = (picture, 0.5f);
        (sprite.Object.LocalPosition, sprite.Object.LocalScale) = (at, new Vector2(WorldSprite.PixelsPerUnit));
    }

    private static Sprite[] Draw(bool onOnePage)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Size * Columns, Size * Columns));
        using var paint = new SKPaint { IsAntialias = true };
        // Sixteen squares, row by row: number 6 lies in column 2 of row 1, at 128, 64.
        SKRectI[] places = [.. Enumerable.Range(0, Columns * Columns).Select(static i => SKRectI.Create(i % Columns * Size, i / Columns * Size, Size, Size))];
        foreach (var place in places)
        {
            // Left gives steps of 64 and a quarter of Top steps of 16, so the hues are 0, 16, 32
            // and so on up to 240, all different.
            paint.Color = SKColor.FromHsv(place.Left + place.Top / 4, 80, 90);
            surface.Canvas.DrawRoundRect(place, Size / 4, Size / 4, paint);
        }
        var all = surface.Snapshot();
        var page = new AtlasPage("sprites", all);
        // On one page the sprites share the page and differ in Source; otherwise each gets an
        // image of its own.
        return [.. places.Select(place => onOnePage
            ? new Sprite("sprite", new Vector2(Size)) { Page = page, Source = place }
            : new Sprite("sprite", all.Subset(place)))];
    }
}
