namespace Vessick.Serialization;

/// <summary>
/// The whole game as it was some minutes ago, for the worst case: a power cut may leave everything empty that was written in
/// the seconds before, and the busy groups are written all the time, in both their forms. All groups are of one moment and
/// come back together: old goals would not fit a new episode.
/// </summary>
public sealed class SaveBackup(string saveFolder)
{
    public static readonly string RelativePath = Path.Combine("backup", "Groups.bin");

    private const double SecondsBetweenCopies = 600;

    private readonly string _path = Path.Combine(saveFolder, RelativePath);
    private double _dueAt;

    /// <summary>True once in a while; whoever hears it makes the copy, or leaves it until the next time.</summary>
    public bool TakeTurn()
    {
        if (GameTime.RealSeconds < _dueAt)
            return false;
        _dueAt = GameTime.RealSeconds + SecondsBetweenCopies;
        return true;
    }

    /// <summary>Has the next write copied: the copy of before belongs to another state of the game.</summary>
    public void Renew() => _dueAt = 0;

    public SaveFile FileOf(Dictionary<string, Dictionary<string, ISavedData?>> groups) =>
        new(_path, Records.Write(groups.ToDictionary(static group => group.Key, static group => new SaveDataGroupWrapper(group.Value)), DataFormat.Binary), ThroughToDisk: true);

    /// <summary>The groups by their ids; none when there is no copy that this game can read.</summary>
    public Dictionary<string, Dictionary<string, ISavedData?>>? Read()
    {
        try
        {
            var place = FindPlace();
            var groups = File.Exists(place) ? Records.Read<Dictionary<string, SaveDataGroupWrapper>>(FileTroubles.Patiently(() => File.ReadAllBytes(place)), DataFormat.Binary) : null;
            return groups?.Values.All(static group => group is { version: SaveDataGroupWrapper.VERSION, data: not null }) == true
                ? groups.ToDictionary(static group => group.Key, static group => group.Value.data!)
                : null;
        }
        catch (RecordException damage)
        {
            Log.Warning($"{_path}: {damage.Message}");
            return null;
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            throw new LockedSaveException(refusal);
        }
    }

    /// <summary>Where nobody can tell whether a newer copy counts, the one of before is whole as well.</summary>
    private string FindPlace()
    {
        try
        {
            return SaveQueue.Of(saveFolder).PlaceOf(_path);
        }
        catch (LockedSaveException)
        {
            return _path;
        }
    }
}
