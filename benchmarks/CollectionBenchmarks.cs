/*
 * Starts a headless player, waits until the footer button has no hindrance, fills the guild by a
 * routine and leaves it open. Open and Scroll then work on that one guild, each with a single step
 * of a sixtieth of a second.
 */
using BenchmarkDotNet.Attributes;
using Headless;

namespace Benchmarks;

/// <summary>The guild with 60 cards, without drawing; what that costs tells "window guild".</summary>
[MemoryDiagnoser]
public class CollectionBenchmarks
{
    private Player _player = null!;
    private Guild _guild = null!;
    private float _position;

    [GlobalSetup]
    public void Fill()
    {
        _player = new Player(start: Player.StartTaught);
        _player.WaitUntil(() => _player.Look().Find("Footer_Garvans") is { Hindrance: null }, 60, "the tower");
        _player.Wait(2);
        _player.Host.Run(() =>
        {
            _guild = new Guild();
            var owner = _player.Host.Scenes.Kept.Add("Owner").Add<Owner>();
            owner.StartRoutine(_guild.Fill());
        });
        _player.Wait(1);
        Open();
    }

    [Benchmark(Description = "open the collection")]
    public void Open()
    {
        // Closing first makes each invocation a real opening, since the one before left the guild
        // open.
        _player.Host.Run(_guild.Close);
        _player.Host.Run(_guild.Open);
        _player.Host.Step(1 / 60.0);
    }

    [Benchmark(Description = "a frame while it scrolls")]
    public void Scroll()
    {
        // The remainder keeps the position below 1, so scrolling starts over after about 100
        // frames.
        _position = (_position + 0.01f) % 1;
        _player.Host.Run(() => _guild.ScrollTo(_position));
        _player.Host.Step(1 / 60.0);
    }

    private sealed class Owner : Component;
}
