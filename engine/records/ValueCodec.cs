/*
 * Turns typed values into records and back, and copies them. ValueCodecs.For picks a codec once
 * per type, and ValueCodec<T>.Default keeps it. Classes and plain structs go through StoredClass,
 * which works on an object's fields from its first byte; those fields use codecs in turn, so
 * nested values recurse. ObjectCodec also deals with null, references, subclasses and records
 * whose class can't be used, while StructCodec needs none of that because a struct's type is
 * fixed.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Writes, reads and copies the values of one type, whatever the format.</summary>
internal abstract class ValueCodec<T>
{
    /// <summary>
    /// Set up once for each T, on first use. For returns a plain object, so the codec it picks must
    /// derive from ValueCodec of exactly this T, or the cast fails.
    /// </summary>
    public static readonly ValueCodec<T> Default = (ValueCodec<T>)ValueCodecs.For(typeof(T));

    public abstract void Write(RecordWriter writer, T value);

    public abstract T Read(RecordReader reader);

    /// <summary>What a copied record holds in place of the value.</summary>
    public virtual T Copy(T value, IReadOnlyDictionary<object, object>? replacements) => value;
}

/// <summary>Chooses how values of a type are stored.</summary>
internal static class ValueCodecs
{
    public static object For(Type type)
    {
        // The first match wins, so special cases must stand above the general ones at the end.
        if (type == typeof(bool)) return new BoolCodec();
        if (type == typeof(string)) return new StringCodec();
        if (type == typeof(float)) return new SingleCodec();
        if (type == typeof(double)) return new DoubleCodec();
        if (type == typeof(decimal)) return new DecimalCodec();
        if (type == typeof(DateTime)) return new DateTimeCodec();
        if (type == typeof(TimeSpan)) return new TimeSpanCodec();
        if (type.IsEnum) return New(typeof(EnumCodec<>), type);
        if (s_integers.Contains(type)) return New(typeof(IntegerCodec<>), type);
        if (IsStoredAsText(type)) return New(type.IsValueType ? typeof(TextStructCodec<>) : typeof(TextClassCodec<>), type);
        if (type.IsSZArray) return New(typeof(ArrayCodec<>), type.GetElementType()!);
        if (type.IsGenericType)
        {
            var arguments = type.GetGenericArguments();
            var definition = type.GetGenericTypeDefinition();
            if (definition == typeof(List<>)) return New(typeof(ListCodec<>), arguments);
            if (definition == typeof(HashSet<>)) return New(typeof(SetCodec<>), arguments);
            if (definition == typeof(Nullable<>)) return New(typeof(NullableCodec<>), arguments);
            if (definition == typeof(Dictionary<,>) && arguments[0] == typeof(string)) return New(typeof(MapCodec<>), arguments[1]);
        }
        // Lists, sets and maps are classes too, so this must come after them. A Dictionary with
        // keys other than strings also ends here.
        if (!type.IsValueType) return New(typeof(ObjectCodec<>), type);
        return New(IsAllFloats(type) ? typeof(FloatsCodec<>) : typeof(StructCodec<>), type);
    }

    private static readonly Type[] s_integers = [typeof(int), typeof(long), typeof(byte), typeof(sbyte), typeof(short), typeof(ushort), typeof(uint)];

    private static object New(Type definition, params Type[] arguments) => Activator.CreateInstance(definition.MakeGenericType(arguments))!;

    /// <summary>
    /// The interface counts only when its argument is the type itself: a type X needs
    /// IStoredAsText&lt;X&gt;.
    /// </summary>
    private static bool IsStoredAsText(Type type)
        => type.GetInterfaces().Any(one => one.IsGenericType && one.GetGenericTypeDefinition() == typeof(IStoredAsText<>) && one.GetGenericArguments()[0] == type);

    /// <summary>Vectors and rectangles: they mark no fields and stand in files as a list of their numbers.</summary>
    private static bool IsAllFloats(Type type)
    {
        // Private fields count as well. A Vector2 passes with its two floats; a struct with a
        // single float, or with one marked field, goes to StructCodec instead.
        var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        return fields.Length > 1 && fields.All(field => field.FieldType == typeof(float) && !field.IsDefined(typeof(StoredAttribute)));
    }
}

internal sealed class ObjectCodec<T> : ValueCodec<T> where T : class
{
    public override void Write(RecordWriter writer, T value)
    {
        // An unread record writes back its kept members, not the fields of its keeper class. Other
        // objects carry a class name only if their type differs from T, because Read takes T when
        // there is no name.
        if (value == null) writer.Null();
        else if (value is UnreadRecord unread) unread.Write(writer);
        else if (typeof(T) != typeof(object) || !LooseValue.Write(writer, value))
            StoredClass.Of(value.GetType()).Write(ref FieldOffsets.FirstByteOf(value), writer, named: value.GetType() != typeof(T));
    }

    public override T Read(RecordReader reader)
    {
        if (reader.Next == RecordKind.Null)
        {
            reader.Null();
            return null!;
        }
        if (typeof(T) == typeof(object) && reader.Next != RecordKind.Object) return (T)LooseValue.Read(reader)!;
        // Text where a record is expected is a reference, which the reader resolves to an object.
        if (reader.Next == RecordKind.Text) return (T)reader.Reference(typeof(T))!;

        var members = reader.BeginObject();
        // A loose value may itself be stored as a record, so this is tried before the class name
        // is looked up.
        if (typeof(T) == typeof(object) && LooseValue.TryRead(reader, ref members, out var loose)) return (T)loose;

        var type = members.ClassName == null ? typeof(T) : RecordRegistry.Find(members.ClassName);
        // A name can be unknown, or belong to a class that doesn't fit T; without a name, an
        // abstract class or interface T can't be created either.
        if (type == null || type.IsAbstract || !type.IsAssignableTo(typeof(T))) return Refuse(reader, ref members);

        var found = StoredClass.Of(type);
        var made = found.New();
        found.Read(ref FieldOffsets.FirstByteOf(made), reader, ref members);
        return (T)made;
    }

    public override T Copy(T value, IReadOnlyDictionary<object, object>? replacements)
    {
        if (value == null) return value!;
        // Replacements come first, so even a shared object can be swapped. Otherwise shared
        // objects, strings and classes that aren't data keep the same reference, and only data is
        // rebuilt field by field.
        if (replacements != null && replacements.TryGetValue(value, out var replacement)) return (T)replacement;
        if (value is IShared or string) return value;
        var found = StoredClass.Of(value.GetType());
        if (!found.IsData) return value;

        var made = found.New();
        found.Copy(ref FieldOffsets.FirstByteOf(value), ref FieldOffsets.FirstByteOf(made), replacements);
        return (T)made;
    }

    /// <summary>A save may hold a record whose class is gone: it must not take all others with it.</summary>
    private static T Refuse(RecordReader reader, ref RecordMembers members)
    {
        var error = reader.Error(members.ClassName == null ? $"a {typeof(T).Name} must tell its \"$type\"" : $"\"{members.ClassName}\" is no registered {typeof(T).Name}");
        // A strict reader stops here. Otherwise the rest of the record must still be consumed, by
        // skipping or keeping it, so that the reader can go on with what follows.
        if (reader.IsStrict) throw error;
        var kept = typeof(T).GetCustomAttribute<KeepsUnreadAttribute>() is { } keeps ? (UnreadRecord?)Activator.CreateInstance(keeps.Keeper) : null;
        if (kept == null) reader.SkipRest(ref members);
        else kept.Read(reader, ref members);
        RecordReader.Notice(error);
        // Null if there is no keeper, or if the keeper doesn't implement T.
        return (kept as T)!;
    }
}

internal sealed class StructCodec<T> : ValueCodec<T> where T : struct
{
    private static readonly StoredClass s_class = StoredClass.Of(typeof(T));

    /// <summary>
    /// The reference points to this method's own copy of the value. No name is written, as the type
    /// can't vary.
    /// </summary>
    public override void Write(RecordWriter writer, T value) => s_class.Write(ref Unsafe.As<T, byte>(ref value), writer, named: false);

    public override T Read(RecordReader reader)
    {
        var value = new T();
        var members = reader.BeginObject();
        s_class.Read(ref Unsafe.As<T, byte>(ref value), reader, ref members);
        return value;
    }

    public override T Copy(T value, IReadOnlyDictionary<object, object>? replacements)
    {
        // Starting from a full copy keeps the fields that StoredClass leaves alone; the call then
        // goes over the others, where replacements may apply.
        var copy = value;
        s_class.Copy(ref Unsafe.As<T, byte>(ref value), ref Unsafe.As<T, byte>(ref copy), replacements);
        return copy;
    }
}
