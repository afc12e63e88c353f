using System.Collections.Concurrent;

namespace Vessick.Serialization;

/// <summary>Places each class of saved records in a group, by the nearest of its base classes that has one.</summary>
internal static class SaveDataGroups
{
    private static readonly Dictionary<string, SaveDataGroup> GroupOfClass = new()
    {
        ["UserSavedData"] = SaveDataGroup.User,
        ["SerializedDataCache"] = SaveDataGroup.SerializedDataCache,
        ["UpgradeableCurrencySavedData"] = SaveDataGroup.UpgradeableCurrency,
        ["CurrencySavedData"] = SaveDataGroup.Currency,
        ["GeneratorEntitySavedData"] = SaveDataGroup.Generator,
        ["StageSavedData"] = SaveDataGroup.Stage,
        ["GoalSavedData"] = SaveDataGroup.Goal,
        ["EventSettingsSavedData"] = SaveDataGroup.Event,
        ["StandardContentSavedData"] = SaveDataGroup.Content,
    };

    private static readonly ConcurrentDictionary<Type, SaveDataGroup> Known = new();

    public static SaveDataGroup Of(ISavedData? savedData) => savedData == null ? SaveDataGroup.Default : Known.GetOrAdd(savedData.GetType(), Find);

    private static SaveDataGroup Find(Type type)
    {
        for (var level = type; level != null; level = level.BaseType)
            if (GroupOfClass.TryGetValue(level.Name, out var group))
                return group;
        return SaveDataGroup.Default;
    }
}
