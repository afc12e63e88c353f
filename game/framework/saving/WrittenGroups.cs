namespace Vessick.Serialization;

/// <summary>One form of a group, as it stands in its file.</summary>
public readonly record struct GroupBytes(string GroupId, DataFormat Format, byte[] Bytes);

/// <summary>What one write has put on the disk, all of one moment, and what the cloud gets with it. A whole one holds every group that there is.</summary>
public sealed record WrittenGroups(IReadOnlyList<GroupBytes> Forms, bool IsWhole, IReadOnlyDictionary<string, object> Preferences);
