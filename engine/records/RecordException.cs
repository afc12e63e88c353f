namespace Engine;

/// <summary>Says what is wrong with a record file, or with a class that should be stored in one.</summary>
public sealed class RecordException : Exception
{
    public RecordException(string message, Exception? cause = null) : base(message, cause) { }
}
