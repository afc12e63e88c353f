namespace Vessick.Serialization;

/// <summary>The save files of the main game; each group of records has the file of its name.</summary>
public enum SaveDataGroup
{
    Default = 0,
    User = 1,
    SerializedDataCache = 2,
    Stage = 3,
    Goal = 4,
    UpgradeableCurrency = 5,
    Currency = 6,
    Generator = 7,
    Event = 8,
    Content = 9,
}
