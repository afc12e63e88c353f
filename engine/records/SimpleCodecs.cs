using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

internal sealed class BoolCodec : ValueCodec<bool>
{
    public override void Write(RecordWriter writer, bool value) => writer.Bool(value);

    public override bool Read(RecordReader reader) => reader.Bool();
}

internal sealed class IntegerCodec<T> : ValueCodec<T> where T : struct, IBinaryInteger<T>
{
    public override void Write(RecordWriter writer, T value) => writer.Integer(long.CreateTruncating(value));

    public override T Read(RecordReader reader)
    {
        var value = reader.Integer();
        var fitting = T.CreateSaturating(value);
        return long.CreateTruncating(fitting) == value ? fitting : throw reader.Error($"{value} does not fit into {typeof(T).Name}");
    }
}

internal sealed class SingleCodec : ValueCodec<float>
{
    public override void Write(RecordWriter writer, float value) => writer.Single(value);

    public override float Read(RecordReader reader) => (float)reader.Double();
}

internal sealed class DoubleCodec : ValueCodec<double>
{
    public override void Write(RecordWriter writer, double value) => writer.Double(value);

    public override double Read(RecordReader reader) => reader.Double();
}

internal sealed class StringCodec : ValueCodec<string?>
{
    public override void Write(RecordWriter writer, string? value)
    {
        if (value == null) writer.Null();
        else writer.Text(value);
    }

    public override string? Read(RecordReader reader)
    {
        if (reader.Next != RecordKind.Null) return reader.Text();
        reader.Null();
        return null;
    }
}

/// <summary>Enumerations stand as words where people read them, and as numbers elsewhere, which survive a renaming.</summary>
internal sealed class EnumCodec<T> : ValueCodec<T> where T : struct, Enum
{
    public override void Write(RecordWriter writer, T value)
    {
        if (writer.IsReadable) writer.Text(value.ToString());
        else writer.Integer(Convert.ToInt64(value, CultureInfo.InvariantCulture));
    }

    public override T Read(RecordReader reader)
    {
        if (reader.Next != RecordKind.Text) return (T)Enum.ToObject(typeof(T), reader.Integer());
        return reader.Parse(static text => Enum.TryParse<T>(text, out var value) ? value
            : throw new FormatException($"\"{text}\" is none of {string.Join(", ", Enum.GetNames<T>())}"));
    }
}

/// <summary>Base of values that always stand as one invariant text.</summary>
internal abstract class AsTextCodec<T> : ValueCodec<T>
{
    private readonly Func<string, T> _fromText;

    protected AsTextCodec() => _fromText = FromText;

    public sealed override void Write(RecordWriter writer, T value)
    {
        if (value == null) writer.Null();
        else writer.Text(ToText(value));
    }

    public sealed override T Read(RecordReader reader)
    {
        if (default(T) == null && reader.Next == RecordKind.Null)
        {
            reader.Null();
            return default!;
        }
        return reader.Parse(_fromText);
    }

    protected abstract string ToText(T value);

    protected abstract T FromText(string text);
}

internal sealed class DecimalCodec : AsTextCodec<decimal>
{
    protected override string ToText(decimal value) => value.ToString(CultureInfo.InvariantCulture);

    protected override decimal FromText(string text) => decimal.Parse(text, CultureInfo.InvariantCulture);
}

internal sealed class TimeSpanCodec : AsTextCodec<TimeSpan>
{
    protected override string ToText(TimeSpan value) => value.ToString("c", CultureInfo.InvariantCulture);

    protected override TimeSpan FromText(string text) => TimeSpan.Parse(text, CultureInfo.InvariantCulture);
}

/// <summary>Keeps the calendar time to the tick and whether it is in UTC; it is never shifted between time zones.</summary>
internal sealed class DateTimeCodec : AsTextCodec<DateTime>
{
    private const string Form = "yyyy-MM-ddTHH:mm:ss.FFFFFFF";

    protected override string ToText(DateTime value)
        => value.ToString(value.Kind == DateTimeKind.Utc ? Form + "Z" : Form, CultureInfo.InvariantCulture);

    protected override DateTime FromText(string text)
    {
        var isUtc = text.EndsWith('Z');
        var value = DateTime.Parse(isUtc ? text[..^1] : text, CultureInfo.InvariantCulture);
        return isUtc ? DateTime.SpecifyKind(value, DateTimeKind.Utc) : value;
    }
}

internal sealed class TextStructCodec<T> : AsTextCodec<T> where T : struct, IStoredAsText<T>
{
    protected override string ToText(T value) => value.ToStoredText();

    protected override T FromText(string text) => T.FromStoredText(text);
}

internal sealed class TextClassCodec<T> : AsTextCodec<T> where T : class, IStoredAsText<T>
{
    /// <summary>A reference to an asset counts its own loads: each record has one of its own.</summary>
    public override T Copy(T value, IReadOnlyDictionary<object, object>? replacements)
        => value == null ? value! : T.FromStoredText(value.ToStoredText());

    protected override string ToText(T value) => value.ToStoredText();

    protected override T FromText(string text) => T.FromStoredText(text);
}

/// <summary>Vectors and rectangles: [x, y].</summary>
internal sealed class FloatsCodec<T> : ValueCodec<T> where T : struct
{
    public override void Write(RecordWriter writer, T value)
    {
        var numbers = NumbersOf(ref value);
        writer.BeginList(numbers.Length);
        foreach (var number in numbers) writer.Single(number);
        writer.EndList();
    }

    public override T Read(RecordReader reader)
    {
        var value = new T();
        var numbers = NumbersOf(ref value);
        var index = 0;
        for (var left = reader.BeginList(); reader.NextItem(ref left); index++)
        {
            if (index == numbers.Length) throw reader.Error($"a {typeof(T).Name} has {numbers.Length} numbers");
            numbers[index] = (float)reader.Double();
        }
        return index == numbers.Length ? value : throw reader.Error($"a {typeof(T).Name} has {numbers.Length} numbers");
    }

    private static Span<float> NumbersOf(ref T value)
        => MemoryMarshal.CreateSpan(ref Unsafe.As<T, float>(ref value), Unsafe.SizeOf<T>() / sizeof(float));
}

internal sealed class NullableCodec<T> : ValueCodec<T?> where T : struct
{
    public override void Write(RecordWriter writer, T? value)
    {
        if (value == null) writer.Null();
        else ValueCodec<T>.Default.Write(writer, value.Value);
    }

    public override T? Read(RecordReader reader)
    {
        if (reader.Next != RecordKind.Null) return ValueCodec<T>.Default.Read(reader);
        reader.Null();
        return null;
    }

    public override T? Copy(T? value, IReadOnlyDictionary<object, object>? replacements)
        => value == null ? null : ValueCodec<T>.Default.Copy(value.Value, replacements);
}
