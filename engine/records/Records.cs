using System.Text.Json;

namespace Engine;

/// <summary>The one way in which objects' <see cref="StoredAttribute">[Stored]</see> fields are written, read and copied.</summary>
public static class Records
{
    [ThreadStatic] private static Buffers? s_spare;

    /// <summary>The value in the given format, each object with its own class where the declared type does not tell it.</summary>
    public static byte[] Write<T>(T value, DataFormat format) => Write(value, format, static bytes => bytes.ToArray());

    /// <summary>Hands the written bytes to their taker without keeping them: the buffer serves again.</summary>
    public static TResult Write<T, TResult>(T value, DataFormat format, Func<ReadOnlySpan<byte>, TResult> take)
    {
        var buffers = s_spare ?? new Buffers();
        s_spare = null;
        var result = take(buffers.Write(value, format));
        s_spare = buffers;
        return result;
    }

    /// <summary>
    /// Throws a <see cref="RecordException"/> when the bytes are damaged or hold something else. Names that the program
    /// does not know are passed over, as in a save of another version, unless the reader is to be strict.
    /// </summary>
    public static T? Read<T>(ReadOnlyMemory<byte> bytes, DataFormat format, bool strict = false)
    {
        try
        {
            if (format == DataFormat.Binary) return ValueCodec<T>.Default.Read(new BinaryRecordReader(bytes) { IsStrict = strict });
            var reader = new JsonRecordReader(bytes) { IsStrict = strict };
            var value = ValueCodec<T>.Default.Read(reader);
            reader.End();
            return value;
        }
        catch (JsonException cause)
        {
            throw new RecordException($"Line {cause.LineNumber + 1}: {cause.Message}", cause);
        }
    }

    /// <summary>A fresh object of the same class.</summary>
    public static T New<T>(T like) where T : class => (T)StoredClass.Of(like.GetType()).New();

    /// <summary>
    /// Copies the stored fields of one object into another of its class or a base class. Nested records and collections are copied,
    /// too. An object that is a key of the map is replaced by its value; what else <see cref="IShared">has an identity</see> stays.
    /// </summary>
    public static void CopyStoredFields(object source, object target, IReadOnlyDictionary<object, object>? replacements = null)
    {
        if (!target.GetType().IsInstanceOfType(source)) throw new ArgumentException($"{source.GetType()} is no {target.GetType()}.", nameof(source));
        StoredClass.Of(target.GetType()).Copy(ref FieldOffsets.FirstByteOf(source), ref FieldOffsets.FirstByteOf(target), replacements);
    }

    /// <summary>A new object of the same class with copies of the stored fields.</summary>
    public static T Copy<T>(T source, IReadOnlyDictionary<object, object>? replacements = null) where T : class
    {
        var copy = New(source);
        CopyStoredFields(source, copy, replacements);
        return copy;
    }

    /// <summary>Throws a <see cref="RecordException"/> when objects of a registered class could not be written and read back.</summary>
    public static void CheckClass(Type type) => StoredClass.Of(type).Check();

    /// <summary>One thread's writers with the memory they write into.</summary>
    private sealed class Buffers
    {
        private readonly BinaryRecordWriter _binary = new();
        private readonly JsonRecordWriter _json = new();

        public ReadOnlySpan<byte> Write<T>(T value, DataFormat format)
        {
            if (format == DataFormat.Binary)
            {
                _binary.Begin();
                ValueCodec<T>.Default.Write(_binary, value);
                return _binary.End();
            }
            _json.Begin();
            ValueCodec<T>.Default.Write(_json, value);
            return _json.End();
        }
    }
}
