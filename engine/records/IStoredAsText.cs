namespace Engine;

/// <summary>Lets a small value (a colour, a reference to an asset) stand in record files as one text that people can read.</summary>
public interface IStoredAsText<TSelf> where TSelf : IStoredAsText<TSelf>
{
    string ToStoredText();

    /// <summary>Reads what <see cref="ToStoredText"/> wrote; throws a <see cref="FormatException"/> for anything else.</summary>
    static abstract TSelf FromStoredText(string text);
}
