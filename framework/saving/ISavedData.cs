namespace Plovent.Framework;

/// <summary>A piece of game state that survives a restart. Times are milliseconds since 1970 in game time.</summary>
[KeepsUnread(typeof(UnreadSavedData))]
public interface ISavedData
{
    long timeCreated { get; }

    long timeModified { get; }

    /// <summary>Removes the record from storage.</summary>
    void Delete();

    /// <summary>Returns the record to its initial state and saves it.</summary>
    void Reset();
}
