/*
 * Creates a game on a temporary folder with 300 records that are injected from its container. Each
 * invocation saves all the records and then calls SerializeDirty once, and the folder is deleted
 * at the end.
 */
using BenchmarkDotNet.Attributes;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Framework;

namespace Benchmarks;

/// <summary>One autosave in which every one of 300 records has changed.</summary>
[MemoryDiagnoser]
public class SaveBenchmarks
{
    private readonly string _folder = Directory.CreateTempSubdirectory("benchmarks").FullName;
    private TestGame _game = null!;
    private CurrencySavedData[] _records = null!;
    private ISerializer _serializer = null!;

    [GlobalSetup]
    public void Load()
    {
        _game = new TestGame(_folder);
        _game.Host.Run(() =>
        {
            _serializer = _game.Container.Resolve<ISerializer>();
            _records = [.. Enumerable.Range(0, 300).Select(i => new CurrencySavedData($"currency_{i}"))];
            // Injected during setup, before any record is saved, so that this cost stays out of
            // the benchmark.
            foreach (var record in _records)
                record.Inject(_game.Container);
        });
    }

    [GlobalCleanup]
    public void Delete() => Directory.Delete(_folder, recursive: true);

    [Benchmark]
    public void FlushOf300Records() => _game.Host.Run(() =>
    {
        foreach (var record in _records)
            record.Save();
        _serializer.SerializeDirty();
    });
}
