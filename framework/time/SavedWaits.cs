using System.Collections.Concurrent;
using System.Reflection;

namespace Plovent.Implementation;

/// <summary>Marks the field of a saved record that holds when a wait began: a timestamp, or a <see cref="DateTime"/> in UTC.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class WaitStartAttribute : Attribute;

/// <summary>Marks the field of a saved record that holds when a wait ends. Dates that the server sets are no such ends; the last date of all stands for never.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class WaitEndAttribute : Attribute;

/// <summary>
/// Keeps every wait within its own duration. A record that was saved in the future comes from a clock that has been set back
/// since: its waits go on from the present, with what was left of them when it was saved.
/// </summary>
internal static class SavedWaits
{
    private static readonly ConcurrentDictionary<Type, (FieldInfo[] Starts, FieldInfo[] Ends)> Fields = new();

    /// <summary>Whether anything had to be moved.</summary>
    public static bool BringBack(ISavedData record, ITimerService timers)
    {
        var (starts, ends) = Fields.GetOrAdd(record.GetType(), static type => (Marked<WaitStartAttribute>(type), Marked<WaitEndAttribute>(type)));
        var latest = starts.Select(Read).Append(record.timeModified).Max();
        var present = timers.NoLaterThanNow(latest);
        if (present == latest || starts.Length + ends.Length == 0)
            return false;
        foreach (var start in starts.Where(start => Read(start) > present))
            Write(start, present);
        foreach (var end in ends.Where(end => Read(end) > present && Read(end) < TimerUtil.maxTimestamp))
            Write(end, Math.Max(present, Read(end) - (latest - present)));
        return true;

        long Read(FieldInfo field) => field.GetValue(record) is DateTime time ? TimerUtil.ToTimestamp(time) : (long)field.GetValue(record)!;

        void Write(FieldInfo field, long timestamp) => field.SetValue(record, field.FieldType == typeof(DateTime) ? TimerUtil.ToDateTime(timestamp) : timestamp);
    }

    private static FieldInfo[] Marked<TMark>(Type? type) where TMark : Attribute => type is null ? [] :
    [
        .. type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(static field => field.IsDefined(typeof(TMark))),
        .. Marked<TMark>(type.BaseType),
    ];
}
