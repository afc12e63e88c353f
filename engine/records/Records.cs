using System.Buffers;

namespace Engine;

/// <summary>The one way in which objects' <see cref="StoredAttribute">[Stored]</see> fields are written, read and copied.</summary>
public static class Records
{
    /// <summary>The value in the given format, each object with its own class where the declared type does not tell it.</summary>
    public static byte[] Write<T>(T value, DataFormat format) => throw new NotImplementedException();

    public static void Write<T>(T value, DataFormat format, IBufferWriter<byte> output) => throw new NotImplementedException();

    /// <summary>Throws a <see cref="RecordException"/> when the bytes are damaged or hold something else.</summary>
    public static T? Read<T>(ReadOnlySpan<byte> bytes, DataFormat format) => throw new NotImplementedException();

    /// <summary>
    /// Copies the stored fields of one object into another of the same class. Nested records and collections are copied,
    /// too; what <see cref="IShared">has an identity</see> is looked up in the map and stays what it was when it is not there.
    /// </summary>
    public static void CopyStoredFields(object source, object target, IReadOnlyDictionary<object, object>? replacements = null)
        => throw new NotImplementedException();

    /// <summary>A new object of the same class with copies of the stored fields.</summary>
    public static T Copy<T>(T source, IReadOnlyDictionary<object, object>? replacements = null) where T : class
        => throw new NotImplementedException();
}
