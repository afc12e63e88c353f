using System.Reflection;

namespace Headless;

/// <summary>Follows every reference from a running game and tells by which ways it still holds objects that were destroyed.</summary>
public sealed class Leftovers
{
    /// <summary>A field may remember a lock that has opened or the row last shown; a screen or a scene has far more.</summary>
    private const int MostOnOneWay = 500;

    /// <summary>In milliseconds.</summary>
    private const int LongestPause = 20_000;

    private const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly Dictionary<Type, FieldInfo[]> _fields = [];
    private readonly Dictionary<object, (object? Holder, FieldInfo? Field)> _ways = new(ReferenceEqualityComparer.Instance);
    private readonly List<(object Dead, object Holder, FieldInfo? Field)> _held = [];

    private Leftovers() { }

    /// <summary>Each way, with the number of destroyed objects and components that hang on it.</summary>
    public static List<(string Way, int Count)> Of(GameHost host) => host.Run(() => new Leftovers().Search(host));

    /// <summary>The ways on which too much hangs.</summary>
    public static IEnumerable<string> Large(GameHost host) =>
        Of(host).Where(static way => way.Count > MostOnOneWay).Select(static way => $"{way.Count} destroyed things are held by{way.Way}");

    /// <summary>Those that are still in memory. Work that one gave to other threads holds it until that is done.</summary>
    public static int CountEndedGames(Player player)
    {
        for (var pause = 1; pause < LongestPause && player.Ended.Exists(static thing => thing.IsAlive); pause *= 4)
        {
            Thread.Sleep(pause);
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        return player.Ended.Count(static thing => thing.IsAlive);
    }

    private List<(string Way, int Count)> Search(GameHost host)
    {
        _ways[host] = default;
        for (var open = new Queue<object>([host]); open.TryDequeue(out var holder);)
        {
            foreach (var (field, held) in HeldBy(holder))
            {
                if (IsDead(held))
                    _held.Add((held, holder, field));
                else if (_ways.TryAdd(held, (holder, field)))
                    open.Enqueue(held);
            }
        }
        return [.. _held.GroupBy(held => $"{WayTo(held.Holder)}{StepOf(held.Holder, held.Field)}", static held => held.Dead)
            .Select(way => ($"{way.Key} > {way.First().GetType().Name}", CountDead(way))).OrderByDescending(static way => way.Item2)];
    }

    private int CountDead(IEnumerable<object> first)
    {
        var seen = new HashSet<object>(first, ReferenceEqualityComparer.Instance);
        for (var open = new Stack<object>(seen); open.TryPop(out var holder);)
            foreach (var (_, held) in HeldBy(holder))
                if (!_ways.ContainsKey(held) && seen.Add(held))
                    open.Push(held);
        return seen.Count(IsDead);
    }

    private static bool IsDead(object thing) => thing is Component component ? !component.IsAlive() : thing is SceneObject place && !place.IsAlive();

    private string WayTo(object thing) => _ways[thing] is ({ } holder, var field) ? WayTo(holder) + StepOf(holder, field) : "";

    private static string StepOf(object holder, FieldInfo? field) =>
        field is null || field.DeclaringType!.Namespace?.StartsWith("System", StringComparison.Ordinal) == true ? "" : $" > {holder.GetType().Name}.{field.Name.Split('<', '>').First(static part => part.Length > 0)}";

    private IEnumerable<(FieldInfo? Field, object Held)> HeldBy(object holder)
    {
        if (holder is Array array)
        {
            if (array.GetType().GetElementType() is { IsValueType: true } element && FieldsOf(element).Length == 0)
                yield break;
            foreach (var held in array)
                if (held is not null)
                    yield return (null, held);
        }
        foreach (var field in FieldsOf(holder.GetType()))
            if (field.GetValue(holder) is { } held and not (string or MemberInfo or Thread or TaskScheduler or Player))
                yield return (field, held);
    }

    /// <summary>Those through which something can be held.</summary>
    private FieldInfo[] FieldsOf(Type type)
    {
        if (_fields.TryGetValue(type, out var known))
            return known;
        return _fields[type] = [.. type.GetFields(OwnFields).Where(field => CanHold(field.FieldType)), .. type.BaseType is { } above ? FieldsOf(above) : []];
    }

    private bool CanHold(Type type) => type is { IsPrimitive: false, IsPointer: false, IsFunctionPointer: false } && (!type.IsValueType || FieldsOf(type).Length > 0);
}
