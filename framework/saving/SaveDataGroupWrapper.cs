namespace Vessick.DataManagement;

/// <summary>What one save file holds: a group's records by their saved ids, and the version of that form.</summary>
public struct SaveDataGroupWrapper
{
    public const int VERSION = 1;

    [Stored] public int version;

    /// <summary>A record whose class the game lacks reads as an <see cref="UnreadSavedData"/>.</summary>
    [Stored] public Dictionary<string, ISavedData?>? data;

    public SaveDataGroupWrapper(Dictionary<string, ISavedData?> data)
    {
        version = VERSION;
        this.data = data;
    }
}
