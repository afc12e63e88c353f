namespace Engine;

/// <summary>Takes values in the order in which they stand in a file; each format has its own.</summary>
internal abstract class RecordWriter
{
    /// <summary>Deeper than any sensible record: what goes beyond it holds itself.</summary>
    public const int MaxDepth = 64;

    private int _depth;

    /// <summary>Whether people read this format: enumerations and dates then stand as words.</summary>
    public abstract bool IsReadable { get; }

    public abstract void Null();

    public abstract void Bool(bool value);

    public abstract void Integer(long value);

    public abstract void Single(float value);

    public abstract void Double(double value);

    public abstract void Text(string value);

    public void BeginObject(RecordShape shape)
    {
        Enter();
        StartObject(shape);
    }

    /// <summary>Comes before the value of the shape's field of that index; fields come in order.</summary>
    public abstract void Member(int index);

    public void EndObject()
    {
        _depth--;
        FinishObject();
    }

    public void BeginMap(int count)
    {
        Enter();
        StartMap(count);
    }

    public abstract void Key(string key);

    public void EndMap()
    {
        _depth--;
        FinishMap();
    }

    public void BeginList(int count)
    {
        Enter();
        StartList(count);
    }

    public void EndList()
    {
        _depth--;
        FinishList();
    }

    protected void ResetDepth() => _depth = 0;

    protected abstract void StartObject(RecordShape shape);

    protected abstract void FinishObject();

    protected abstract void StartMap(int count);

    protected abstract void FinishMap();

    protected abstract void StartList(int count);

    protected abstract void FinishList();

    private void Enter()
    {
        if (++_depth > MaxDepth) throw new RecordException($"More than {MaxDepth} records inside one another: does one hold itself?");
    }
}
