namespace Vessick.DataManagement;

/// <summary>What one save file holds: a group's records by their saved ids, and the version of that form.</summary>
[Record]
public struct SaveDataGroupWrapper
{
    public const int VERSION = 1;

    [Stored] public int version;
    [Stored] public Dictionary<string, object?>? data;

    public SaveDataGroupWrapper(Dictionary<string, object?> data)
    {
        version = VERSION;
        this.data = data;
    }
}
