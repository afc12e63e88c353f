namespace Plovent.Implementation;

/// <summary>
/// Keeps each saved record in a JSON file of its own: for tools and small games, where a folder that people can read
/// counts more than speed.
/// </summary>
public class SimpleJsonSerializer : ISerializer
{
    private const string PostFix = ".json";

    private readonly Dictionary<string, ISavedData> _dirtyData = [];
    private readonly SaveFileManager _files;

    /// <summary>Creates the folder when it is missing.</summary>
    public SimpleJsonSerializer(string path) => _files = new SaveFileManager(path);

    /// <summary>The postfix last set. It decides nothing: the files always end in ".json".</summary>
    public string saveFilePostFix { get; private set; } = PostFix;

    public virtual ISavedData[] dirtyData => [.. _dirtyData.Values];

    public virtual bool hasDirtyData => _dirtyData.Count > 0;

    /// <summary>The first record registered under an id is the one written.</summary>
    public virtual void MarkDirty<T>(string savedId, T savedData) where T : class, ISavedData => _dirtyData.TryAdd(savedId, savedData);

    public virtual void SerializeDirty()
    {
        foreach (var (savedId, savedData) in _dirtyData)
            Serialize(savedId, savedData);
        _dirtyData.Clear();
    }

    public virtual void Serialize<T>(string savedId, T savedData) where T : class, ISavedData
    {
        if (ProblemOf(savedId, savedData) is { } problem)
            PloventLog.LogError(problem);
        else
            _files.SaveToFile(savedId, PostFix, Records.Write<ISavedData>(savedData, DataFormat.JSON));
    }

    /// <summary>A file that cannot be read counts as none.</summary>
    public virtual bool Deserialize<T>(string savedId, ref T savedData) where T : class, ISavedData
    {
        try
        {
            if (_files.ReadFromFile(savedId, PostFix) is not { } bytes)
                return false;
            if (bytes.All(value => char.IsWhiteSpace((char)value)))
            {
                PloventLog.LogError(savedId + " is empty or contains white space! Deleting file to avoid deserialization of this file. Loss of progression data may occur.");
                Delete(savedId);
                return false;
            }
            var stored = Records.Read<ISavedData>(bytes, DataFormat.JSON);
            if (!(savedData?.GetType() ?? typeof(T)).IsInstanceOfType(stored))
                return false;
            savedData = (T)stored!;
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or RecordException)
        {
            PloventLog.LogError(exception.Message);
            return false;
        }
    }

    public virtual void Delete(string savedId) => _files.Delete(savedId, PostFix);

    public virtual void DeleteAll()
    {
        _dirtyData.Clear();
        _files.DeleteAll();
    }

    public virtual void DeleteCache() => _dirtyData.Clear();

    public virtual void SetSaveFilePostFix(string postFix) => saveFilePostFix = postFix;

    private string? ProblemOf(string savedId, ISavedData? savedData)
    {
        if (savedData == null)
            return savedId + " was attempting to save a null objectToSerialize in SimpleJsonSerializer.Serialize";
        var type = savedData.GetType();
        if (RecordRegistry.NameOf(type) == null)
            return type.Name + " is not a System.Serializable type and cannot be saved.";
        var problem = string.IsNullOrWhiteSpace(savedId) ? "A saveID passed in to Serialize was empty"
            : _files.PreviewFilePath(savedId, PostFix).Length == 0 ? "GetSaveFilePath return an empty string in Serialize"
            : null;
        return problem == null ? null : $"{problem} || type of object to save: {type.FullName}. Failed to save, potential lost save data. ";
    }
}
