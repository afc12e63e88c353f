namespace Plovent.Framework;

/// <summary>Owns the stored form of all saved records and writes the changed ones when it is told to.</summary>
public interface ISerializer
{
    bool hasDirtyData { get; }

    /// <summary>Whether the records are known to load. Only such are worth a backup, where the serializer keeps one.</summary>
    bool mayBackUp { get => false; set { } }

    bool hasBackup => false;

    /// <summary>What the next <see cref="SerializeDirty"/> would write.</summary>
    ISavedData[] dirtyData { get; }

    /// <summary>Registers the record for the next write; this writes nothing yet.</summary>
    void MarkDirty<T>(string savedId, T savedData) where T : class, ISavedData;

    /// <summary>Writes everything registered. When writing fails, the error passes to the caller and the registrations stay.</summary>
    void SerializeDirty();

    /// <summary>
    /// Has everything registered written while the game goes on, where the serializer can. An error passes to whoever
    /// writes next, and what it concerns is registered again.
    /// </summary>
    void SerializeDirtyInBackground() => SerializeDirty();

    /// <summary>
    /// Replaces the fresh record by the one stored under the id, when there is one of the fresh record's class. That
    /// class also tells where to look.
    /// </summary>
    bool Deserialize<T>(string savedId, ref T savedData) where T : class, ISavedData;

    void Delete(string savedId);

    /// <summary>Has the record deleted by the next write, where the serializer can: together with all else that changes with it.</summary>
    void MarkDeleted(string savedId) => Delete(savedId);

    /// <summary>Deletes many records with one write, where the serializer can.</summary>
    void Delete(IEnumerable<string> savedIds)
    {
        foreach (var savedId in savedIds)
            Delete(savedId);
    }

    /// <summary>Removes every stored record and forgets everything held in memory.</summary>
    void DeleteAll();

    /// <summary>Forgets what is held in memory, written or not: the stored records were replaced from outside.</summary>
    void DeleteCache() { }

    /// <summary>Has the next write hold everything, where the serializer hands what it writes to the cloud.</summary>
    void MarkAllDirty() { }

    /// <summary>Keeps a copy of everything that is stored, before something else replaces it.</summary>
    void PutAside() { }

    /// <summary>Replaces everything that is stored by the backup. No record in memory may be saved afterwards.</summary>
    void GoBackToBackup() { }
}
