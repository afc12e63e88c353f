/*
 * Fills two hosts once, one with 10,000 moving objects and one with 30 walking figures, so that a
 * step of one does not pay for the other. Each benchmark advances its own host by a sixtieth of a
 * second per invocation.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;

namespace Benchmarks;

/// <summary>One frame of many things that move.</summary>
[MemoryDiagnoser]
public class MotionBenchmarks
{
    private const double Frame = 1 / 60.0;

    private readonly GameHost _tweens = new();
    private readonly GameHost _figures = new();

    [GlobalSetup]
    public void Build()
    {
        _tweens.Run(() =>
        {
            for (var i = 0; i < 10_000; i++)
                _tweens.Scenes.Active.Add("moved").LocalMoveTo(new Vector2(i, 10), 1).Looped(-1, yoyo: true);
        });
        _figures.Run(() =>
        {
            var names = new[] { "mara_quill", "mawk", "landlord" };
            // Three names taken in turn give ten figures of each kind.
            for (var i = 0; i < 30; i++)
            {
                var figure = _figures.Scenes.Active.Add("figure").Add<Skeleton>();
                figure.Data = (SkeletonData)Assets.System.Find($"figure:{names[i % names.Length]}")!;
                figure.Set("walk", loop: true);
            }
        });
    }

    [Benchmark(Description = "10,000 tweens")]
    public void Tweens() => _tweens.Step(Frame);

    /// <summary>Posed, as a frame does that shows them all.</summary>
    [Benchmark(Description = "30 skeletons, posed")]
    public float Skeletons()
    {
        _figures.Step(Frame);
        return _figures.Run(() =>
        {
            var height = 0f;
            // Each root of this scene has to carry a Skeleton. Asking for the bounds makes the
            // pose count, and the returned sum keeps the work from being dropped as unused.
            foreach (var root in _figures.Scenes.Active.Roots)
                height += root.Get<Skeleton>()!.LocalBounds.Height;
            return height;
        });
    }
}
