using System.Globalization;
using System.Security.Cryptography;
using Plovent.Framework;
using Plovent.Implementation;
using Plovent.IoC;
using Vessick.DataManagement;

namespace Headless;

/// <summary>
/// Tells, from inside a game that is about to be killed, what its saved records hold: a line for every frame and every
/// autosave, with the time and a fingerprint of each record that has changed.
/// </summary>
internal sealed class Witness
{
    public const char Mark = '@';

    /// <summary>Stands for the fingerprint of a record that was deleted.</summary>
    public const string Gone = "gone";

    private readonly Player _player;
    private readonly TextWriter _output;
    private readonly Dictionary<string, BaseSavedData> _records;
    private readonly Dictionary<string, string> _told;
    private IContainer? _container;
    private ISerializer? _serializer;

    /// <summary>Takes the records that the game starts with: it may delete one without ever having changed it.</summary>
    public Witness(Player player, Dictionary<string, BaseSavedData> stored, TextWriter output)
    {
        _records = stored;
        _told = FingerprintsOf(stored);
        _player = player;
        _output = output;
        player.Host.During(FrameStage.Saving, FrameEnded);
    }

    public static Dictionary<string, string> FingerprintsOf(Dictionary<string, BaseSavedData> records) =>
        records.ToDictionary(static record => record.Key, static record => FingerprintOf(record.Value));

    public static (DateTime Time, IEnumerable<(string Id, string Fingerprint)> Changes) Read(string line)
    {
        var words = line[1..].Split(' ');
        return (new DateTime(long.Parse(words[0], CultureInfo.InvariantCulture), DateTimeKind.Utc),
            words.Skip(1).Select(static word => word.Split('=')).Select(static pair => (pair[0], pair[1])));
    }

    private static string FingerprintOf(ISavedData record) =>
        Records.Write(record, DataFormat.Binary, static bytes => Convert.ToHexString(SHA1.HashData(bytes), 0, 6));

    private void FrameEnded()
    {
        var container = _container?.CanResolve<IActionService>() == true ? _container : _player.Container;
        if (container != _container)
            container?.Resolve<IActionService>().Subscribe<PreSerializationAction>(_ => Tell());
        _container = container;
        _serializer = container?.Resolve<ISerializer>() ?? _serializer;
        Tell();
        // Frames here follow one another without a pause; a real one leaves the disk time for what the last one gave it.
        _container?.Resolve<ISaveFileManager>().FileExists("User", ".bin");
    }

    private void Tell()
    {
        foreach (var record in _serializer?.dirtyData ?? [])
            if (record is BaseSavedData { savedId.Length: > 0 } live)
                _records[live.savedId] = live;

        var changes = new List<string> { Mark + GameTime.UtcNow.Ticks.ToString(CultureInfo.InvariantCulture) };
        foreach (var (id, record) in _records)
        {
            var current = record;
            var fingerprint = _serializer?.Deserialize(id, ref current) != false ? FingerprintOf(current) : Gone;
            if (_told.GetValueOrDefault(id) != fingerprint)
                changes.Add($"{id}={_told[id] = fingerprint}");
        }
        _output.WriteLine(string.Join(' ', changes));
    }
}
