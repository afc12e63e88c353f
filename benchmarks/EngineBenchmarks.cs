/*
 * Sets up all inputs once, so that each benchmark times a single operation: a step of the sample
 * scene, a copy of a template, or the writing or reading of 1,000 records. One host runs the
 * sample scene and the other holds the template and the parent of its copies. The two byte arrays
 * come from the same entries that the write benchmarks use.
 */
using BenchmarkDotNet.Attributes;

namespace Benchmarks;

/// <summary>The engine's everyday work: a frame of its sample scene, copies of templates, records.</summary>
[MemoryDiagnoser]
public class EngineBenchmarks
{
    private readonly GameHost _sample = new();
    private readonly GameHost _host = new();
    private readonly List<Entry> _entries = [.. Enumerable.Range(0, 1000).Select(i => new Entry { Id = $"room_{i}", Level = i, Amount = i * 1e9, Owned = { "a", "b" } })];
    private Template _template = null!;
    private SceneObject _parent = null!;
    private byte[] _json = [];
    private byte[] _binary = [];

    [GlobalSetup]
    public void Build()
    {
        _sample.Run(() => SampleScene.Start(_sample));
        for (var i = 0; i < 10; i++)
            _sample.Step(1 / 60.0);
        _host.Run(() =>
        {
            var root = new SceneObject("root");
            for (var i = 1; i < 50; i++)
            {
                // Every fifth child hangs on the root and the others on the root's latest child: 2
                // to 4 go under child 1, 6 to 9 under child 5. That makes ten branches, and with
                // the root 50 objects in two levels.
                var child = new SceneObject($"child {i}", i % 5 == 0 ? root : root.Children.LastOrDefault() ?? root);
                child.Add<Box>();
                child.Add<Image>();
            }
            _template = new Template(root);
            _parent = _host.Scenes.Active.Add("parent");
        });
        // Written in advance, so that the read benchmarks pay for reading alone.
        _json = Records.Write(_entries, DataFormat.JSON);
        _binary = Records.Write(_entries, DataFormat.Binary);
    }

    [Benchmark(Description = "a frame of the sample scene, undrawn")]
    public void Frame() => _sample.Step(1 / 60.0);

    /// <summary>
    /// The copy is destroyed in the same call, or the parent would gain children with each
    /// invocation.
    /// </summary>
    [Benchmark(Description = "instantiate and destroy a template of 50 objects")]
    public void Instantiate() => _host.Run(() => _template.Instantiate(_parent).DestroyNow());

    [Benchmark(Description = "write 1,000 records as JSON")]
    public byte[] WriteJson() => Records.Write(_entries, DataFormat.JSON);

    [Benchmark(Description = "read 1,000 records from JSON")]
    public object? ReadJson() => Records.Read<List<Entry>>(_json, DataFormat.JSON);

    [Benchmark(Description = "write 1,000 binary records")]
    public byte[] WriteBinary() => Records.Write(_entries, DataFormat.Binary);

    [Benchmark(Description = "read 1,000 binary records")]
    public object? ReadBinary() => Records.Read<List<Entry>>(_binary, DataFormat.Binary);

    [Record("BenchmarkEntry")]
    private sealed class Entry
    {
        [Stored] public string Id = "";
        [Stored] public int Level;
        [Stored] public double Amount;
        [Stored] public DateTime Since;
        [Stored] public List<string> Owned = [];
    }
}
