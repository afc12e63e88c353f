/*
 * Fills two containers in the constructor with matching bindings: one unnamed clock, one bell and
 * 3,000 named clocks. The benchmarks come in pairs that ask both containers for the same thing, so
 * a binding that is changed on one side has to be changed on the other, or the pair no longer
 * compares like with like.
 */
using BenchmarkDotNet.Attributes;
using Microsoft.Extensions.DependencyInjection;
using Plovent.IoC;

namespace Benchmarks;

/// <summary>Our container beside the usual one of .NET, among as many bindings as the running game has.</summary>
[MemoryDiagnoser]
public class ContainerBenchmarks
{
    private const int Others = 3000;

    private readonly Container _ours = new();
    private readonly ServiceProvider _usual;

    public ContainerBenchmarks()
    {
        _ours.Bind<IClock>().To<Clock>().AsSingleton().Conclude();
        _ours.Bind<IBell>().To<Bell>().Conclude();
        for (var i = 0; i < Others; i++)
            _ours.Bind<IClock>().ToInstance(new Clock()).ToId($"clock_{i}").AsCached().Conclude();

        var services = new ServiceCollection();
        for (var i = 0; i < Others; i++)
            services.AddKeyedSingleton<IClock>($"clock_{i}", new Clock());
        services.AddSingleton<IClock, Clock>();
        services.AddTransient<IBell, Bell>();
        _usual = services.BuildServiceProvider();
    }

    [Benchmark]
    public object Singleton() => _ours.Resolve<IClock>();

    [Benchmark]
    public object SingletonOfDotNet() => _usual.GetRequiredService<IClock>();

    /// <summary>
    /// The name has to be among those bound in the constructor, clock_0 to clock_2999.
    /// </summary>
    [Benchmark]
    public object ByName() => _ours.Resolve<IClock>("clock_1234");

    [Benchmark]
    public object ByNameOfDotNet() => _usual.GetRequiredKeyedService<IClock>("clock_1234");

    /// <summary>
    /// The bell is bound without AsSingleton, as the counterpart of AddTransient.
    /// </summary>
    [Benchmark]
    public object New() => _ours.Resolve<IBell>();

    [Benchmark]
    public object NewOfDotNet() => _usual.GetRequiredService<IBell>();

    private interface IClock;

    private interface IBell;

    private sealed class Clock : IClock;

    private sealed class Bell : IBell;
}
