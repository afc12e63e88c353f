/*
 * Stores each record in a dictionary the moment it is saved or marked dirty, so there is never a
 * dirty record waiting and SerializeDirty has nothing to do. The dictionary keeps the reference
 * itself, so later changes to a saved object show up in the next read without another save.
 */
namespace Plovent.Tools;

/// <summary>Keeps saved records in memory, for as long as it lives.</summary>
public class DummySerializer : ISerializer
{
    private readonly Dictionary<string, ISavedData?> _dummyStorage = [];

    public virtual bool hasDirtyData => false;

    public virtual ISavedData[] dirtyData => [];

    public virtual void MarkDirty<T>(string savedId, T savedData) where T : class, ISavedData => Serialize(savedId, savedData);

    public virtual void SerializeDirty() { }

    public virtual bool Deserialize<T>(string savedId, ref T savedData) where T : class, ISavedData
    {
        if (!_dummyStorage.TryGetValue(savedId, out var stored))
            return false;
        // The type of the object passed in counts before T, so a caller holding a derived record
        // does not get back a different one. On a mismatch savedData stays as it was.
        var wanted = savedData?.GetType() ?? typeof(T);
        if (stored is not null && !wanted.IsInstanceOfType(stored))
        {
            PloventLog.LogError($"Unable to cast object of type '{stored.GetType()}' to type '{wanted}'.");
            return false;
        }

        // A record stored as null counts as found: the result is true and savedData becomes null.
        savedData = (T)stored!;
        return true;
    }

    public virtual void Delete(string savedId) => _dummyStorage.Remove(savedId);

    public virtual void DeleteAll() => _dummyStorage.Clear();

    public virtual void Serialize<T>(string savedId, T savedData) where T : class, ISavedData => _dummyStorage[savedId] = savedData;
}
