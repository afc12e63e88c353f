/*
 * Prepares two hosts that do not disturb each other: one runs the sample scene and draws into a
 * surface in memory, the other holds a column of 1,000 rows. The frame benchmarks step the first,
 * and Layout rebuilds the column in the second without stepping it.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using SkiaSharp;

namespace Benchmarks;

/// <summary>What drawing and layout cost the processor; what they cost in a real window tells "window sample".</summary>
[MemoryDiagnoser]
public class DrawingBenchmarks
{
    private const int Rows = 1000;

    private readonly GameHost _sample = new();
    private readonly GameHost _host = new();
    private ColumnLayout _column = null!;
    private int _width;

    [GlobalSetup]
    public void Build()
    {
        // The screen size and the target are set before the scene starts, so that its first frames
        // are already drawn at this size.
        _sample.Run(() =>
        {
            Screen.Info.Resize(new Vector2(540, 960));
            _sample.Part<Renderer>().Target = new Memory();
        });
        SampleScene.Start(_sample);
        // Ten frames pass here, so that the work of starting up stays out of the measurement.
        for (var i = 0; i < 10; i++)
            _sample.Step(1 / 60.0);

        _host.Run(() =>
        {
            var list = new SceneObject("list", _host.Scenes.Active.Add("canvas").Add<Canvas>().Object);
            _column = list.Add<ColumnLayout>();
            (_column.StretchesAcross, _column.FitsChildren, _column.Spacing) = (true, true, 8);
            list.Add<ContentFitter>();
            for (var i = 0; i < Rows; i++)
            {
                var row = new SceneObject($"row {i}", list).Add<RowLayout>();
                new SceneObject("icon", row.Object).Add<Box>().Size = new Vector2(64);
                new SceneObject("name", row.Object).Add<Label>().Text = $"Keeper {i}";
            }
        });
        _host.Step(0);
    }

    [Benchmark(Description = "a frame of the sample scene, drawn in memory at 540 x 960")]
    public void Frame() => _sample.Step(1 / 60.0);

    [Benchmark(Description = "a frame of the sample scene in which nothing changed")]
    public void StillFrame() => _sample.Step(0);

    [Benchmark(Description = "lay out 1,000 rows with an icon and a text")]
    public void Layout() => _host.Run(() =>
    {
        // The width alternates between 801 and 800, so each rebuild meets a width that differs
        // from the last one.
        _column.Object.Get<Box>()!.Width = 800 + ++_width % 2;
        _column.RebuildNow();
    });
}

/// <summary>A screen of 540 x 960 that nobody sees.</summary>
internal sealed class Memory : IDrawTarget
{
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(540, 960));

    /// <summary>
    /// The same surface is handed out for each frame.
    /// </summary>
    public SKSurface Begin() => _surface;

    public void Present()
    {
    }
}
