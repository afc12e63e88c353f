namespace Vessick.Serialization;

/// <summary>One form of a group, as it stands in its file.</summary>
public readonly record struct GroupBytes(string GroupId, DataFormat Format, byte[] Bytes);

/// <summary>What one write has put on the disk, all of one moment, and what the cloud gets with it. A whole one holds every group that there is.</summary>
public sealed record WrittenGroups(IReadOnlyList<GroupBytes> Forms, bool IsWhole, IReadOnlyDictionary<string, object> Preferences);

/// <summary>Where a copy of the saves goes, if the game has one.</summary>
public interface ISaveMirror
{
    /// <summary>Queues what one write has put on the disk.</summary>
    void SaveGroups(WrittenGroups written);

    /// <summary>The mirrored preferences as they are now, when a write is to hold them; a whole one always does.</summary>
    IReadOnlyDictionary<string, object> TakePreferences(bool isWhole);
}
