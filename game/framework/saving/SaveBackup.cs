namespace Vessick.Serialization;

/// <summary>
/// An older copy of each save file, for the worst case: a power cut may leave everything empty that was written in the
/// seconds before, and the busy groups are written all the time, in both their forms.
/// </summary>
internal sealed class SaveBackup(string saveFolder)
{
    private const double SecondsBetweenCopies = 600;

    private readonly string _folder = Path.Combine(saveFolder, "backup");
    private readonly Dictionary<string, double> _keptAt = [];

    /// <summary>Has a copy written along with the group, unless there is one that is new enough.</summary>
    public void Keep(string groupId, byte[] bytes, List<SaveFile> files)
    {
        if (_keptAt.TryGetValue(groupId, out var before) && GameTime.RealSeconds < before + SecondsBetweenCopies)
            return;
        _keptAt[groupId] = GameTime.RealSeconds;
        files.Add(new SaveFile(PathOf(groupId), bytes, ThroughToDisk: true));
    }

    public byte[]? Read(string groupId) => File.Exists(PathOf(groupId)) ? File.ReadAllBytes(PathOf(groupId)) : null;

    /// <summary>Has the next write of each group kept: the copies of before belong to another state of the game.</summary>
    public void Renew() => _keptAt.Clear();

    private string PathOf(string groupId) => Path.Combine(_folder, groupId + ".bin");
}
