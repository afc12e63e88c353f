/*
 * Stores and copies arrays, lists, hash sets and text-keyed dictionaries, leaving each element to
 * ValueCodec<T>.Default. The three sequence codecs share one Read, which gathers the items in a
 * list and lets From make the final collection of it, while the map codec reads key and value in
 * turn. Null is dealt with before a list or map is begun, in both directions. Copy makes a new
 * container and only hands the replacements down to the element codec.
 */
namespace Engine;

/// <summary>Base of everything that stands as a list; an absent list stays apart from an empty one.</summary>
internal abstract class SequenceCodec<TSequence, T> : ValueCodec<TSequence> where TSequence : class
{
    public sealed override TSequence Read(RecordReader reader)
    {
        if (reader.Next == RecordKind.Null)
        {
            // Next merely peeked, so the null still has to be consumed, or the next read would
            // start on it.
            reader.Null();
            return null!;
        }
        var left = reader.BeginList();
        // The number serves only as a capacity here. It is the true count from a binary file but 0
        // from JSON, so NextItem alone decides when the list ends.
        var items = new List<T>(left);
        while (reader.NextItem(ref left)) items.Add(ValueCodec<T>.Default.Read(reader));
        return From(items);
    }

    protected abstract TSequence From(List<T> items);
}

/// <summary>Stores an array as a list; like its siblings it walks its own type, so that writing allocates no enumerator.</summary>
internal sealed class ArrayCodec<T> : SequenceCodec<T[], T>
{
    public override void Write(RecordWriter writer, T[] value)
    {
        if (value == null)
        {
            writer.Null();
            return;
        }
        writer.BeginList(value.Length);
        foreach (var item in value) ValueCodec<T>.Default.Write(writer, item);
        writer.EndList();
    }

    public override T[] Copy(T[] value, IReadOnlyDictionary<object, object>? replacements)
    {
        if (value == null) return value!;
        var copy = new T[value.Length];
        for (var i = 0; i < copy.Length; i++) copy[i] = ValueCodec<T>.Default.Copy(value[i], replacements);
        return copy;
    }

    protected override T[] From(List<T> items) => [.. items];
}

internal sealed class ListCodec<T> : SequenceCodec<List<T>, T>
{
    public override void Write(RecordWriter writer, List<T> value)
    {
        if (value == null)
        {
            writer.Null();
            return;
        }
        writer.BeginList(value.Count);
        foreach (var item in value) ValueCodec<T>.Default.Write(writer, item);
        writer.EndList();
    }

    public override List<T> Copy(List<T> value, IReadOnlyDictionary<object, object>? replacements)
    {
        if (value == null) return value!;
        var copy = new List<T>(value.Count);
        foreach (var item in value) copy.Add(ValueCodec<T>.Default.Copy(item, replacements));
        return copy;
    }

    /// <summary>
    /// Read made this list and keeps no hold on it, so it can be handed out without a copy.
    /// </summary>
    protected override List<T> From(List<T> items) => items;
}

internal sealed class SetCodec<T> : SequenceCodec<HashSet<T>, T>
{
    public override void Write(RecordWriter writer, HashSet<T> value)
    {
        if (value == null)
        {
            writer.Null();
            return;
        }
        writer.BeginList(value.Count);
        foreach (var item in value) ValueCodec<T>.Default.Write(writer, item);
        writer.EndList();
    }

    public override HashSet<T> Copy(HashSet<T> value, IReadOnlyDictionary<object, object>? replacements)
    {
        if (value == null) return value!;
        // The comparer goes along, because it decides which items count as equal.
        var copy = new HashSet<T>(value.Count, value.Comparer);
        foreach (var item in value) copy.Add(ValueCodec<T>.Default.Copy(item, replacements));
        return copy;
    }

    /// <summary>
    /// Equal items in the record fall together into one, judged by the default comparer.
    /// </summary>
    protected override HashSet<T> From(List<T> items) => [.. items];
}

/// <summary>Stores a table whose keys are texts.</summary>
internal sealed class MapCodec<T> : ValueCodec<Dictionary<string, T>>
{
    public override void Write(RecordWriter writer, Dictionary<string, T> value)
    {
        if (value == null)
        {
            writer.Null();
            return;
        }
        writer.BeginMap(value.Count);
        foreach (var (key, item) in value)
        {
            // The key must come directly before its value, since NextKey leaves the reader
            // standing on that value.
            writer.Key(key);
            ValueCodec<T>.Default.Write(writer, item);
        }
        writer.EndMap();
    }

    public override Dictionary<string, T> Read(RecordReader reader)
    {
        if (reader.Next == RecordKind.Null)
        {
            reader.Null();
            return null!;
        }
        // Filled through the indexer, so a key that occurs twice keeps its last value instead of
        // throwing.
        var map = new Dictionary<string, T>();
        var members = reader.BeginObject();
        while (reader.NextKey(ref members, out var key)) map[key] = ValueCodec<T>.Default.Read(reader);
        return map;
    }

    public override Dictionary<string, T> Copy(Dictionary<string, T> value, IReadOnlyDictionary<object, object>? replacements)
    {
        if (value == null) return value!;
        // With the same comparer, keys that were distinct in the source stay distinct, so Add
        // meets no duplicate.
        var copy = new Dictionary<string, T>(value.Count, value.Comparer);
        foreach (var (key, item) in value) copy.Add(key, ValueCodec<T>.Default.Copy(item, replacements));
        return copy;
    }
}
