using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>What kind of value comes next in a file.</summary>
internal enum RecordKind { Null, Bool, Integer, Fraction, Text, Object, List }

/// <summary>Where a reader stands among the members of one object.</summary>
internal struct RecordMembers
{
    /// <summary>The class that the file names; none where it leaves that to the declaration.</summary>
    public string? ClassName;

    /// <summary>How many members are still to come, where the format tells it.</summary>
    public int Left;

    public BinaryShape? Shape;
}

/// <summary>Hands out a file's values in order; each format has its own. Numbers of one kind are read as the other where nothing is lost.</summary>
internal abstract class RecordReader
{
    private int _depth;

    /// <summary>Refuse what the program does not know (content: a misspelt name) instead of passing over it (an older or newer save).</summary>
    public bool IsStrict { get; init; }

    /// <summary>Finds what a text stands for where an object is declared: a designer names other records and assets by their ids.</summary>
    public Func<Type, string, object?>? References { get; init; }

    public abstract RecordKind Next { get; }

    public abstract void Null();

    public abstract bool Bool();

    public abstract long Integer();

    public abstract double Double();

    public abstract string Text();

    /// <summary>Reads a text and what it means; a <see cref="FormatException"/> of the function becomes an error at the text's place.</summary>
    public abstract T Parse<T>(Func<string, T> parse);

    /// <summary>Starts an object or a map.</summary>
    public abstract RecordMembers BeginObject();

    /// <summary>Steps to the next member as a field of a class (none when the class lacks it), or leaves the object.</summary>
    public abstract bool NextField(ref RecordMembers members, StoredClass owner, out StoredField? field);

    /// <summary>Steps to the next member by its key, or leaves the object.</summary>
    public abstract bool NextKey(ref RecordMembers members, [NotNullWhen(true)] out string? key);

    /// <summary>Starts a list and tells its length where the format does, else 0.</summary>
    public abstract int BeginList();

    public abstract bool NextItem(ref int left);

    /// <summary>An error that tells where in the file it is.</summary>
    public abstract RecordException Error(string message);

    /// <summary>Reads a text that stands for an object of the type; an empty one stands for none.</summary>
    public object? Reference(Type type)
    {
        if (References == null) throw Unexpected($"a {type.Name}");
        return Parse(name => name.Length == 0 ? null
            : References(type, name) is not { } found ? throw new FormatException($"there is no {type.Name} \"{name}\"")
            : type.IsInstanceOfType(found) ? found
            : throw new FormatException($"\"{name}\" is a {found.GetType().Name}, not a {type.Name}"));
    }

    /// <summary>Tells of something that was passed over.</summary>
    public static void Notice(RecordException notice)
    {
        if (GameHost.HasCurrent) Log.Warning(notice.Message);
    }

    public void Skip()
    {
        switch (Next)
        {
            case RecordKind.Null: Null(); break;
            case RecordKind.Bool: Bool(); break;
            case RecordKind.Integer: Integer(); break;
            case RecordKind.Fraction: Double(); break;
            case RecordKind.Text: Text(); break;
            case RecordKind.List:
                var left = BeginList();
                while (NextItem(ref left)) Skip();
                break;
            case RecordKind.Object:
                var members = BeginObject();
                SkipRest(ref members);
                break;
        }
    }

    public void SkipRest(ref RecordMembers members)
    {
        while (NextKey(ref members, out _)) Skip();
    }

    protected void Enter()
    {
        if (++_depth > RecordWriter.MaxDepth) throw Error($"more than {RecordWriter.MaxDepth} values inside one another");
    }

    protected void Leave() => _depth--;

    protected T Parse<T>(Func<string, T> parse, string text)
    {
        try
        {
            return parse(text);
        }
        catch (Exception cause) when (cause is FormatException or OverflowException)
        {
            throw Error(cause.Message.TrimEnd('.'));
        }
    }

    protected RecordException Unexpected(string expected) => Error($"expected {expected}, found {Next.ToString().ToLowerInvariant()}");

    protected long ToInteger(double value)
        => value == Math.Floor(value) && Math.Abs(value) < 1L << 62 ? (long)value : throw Error($"{value} is not a whole number");
}
