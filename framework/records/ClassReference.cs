namespace Marrowby.Common;

/// <summary>A class of the game by its name, as records write it: a panel, a kind of reward. A name that no such class has is refused.</summary>
public readonly record struct ClassReference<TFamily>(Type Class) : IStoredAsText<ClassReference<TFamily>>
{
    private static readonly Lazy<Dictionary<string, Type>> Classes = new(static () => typeof(TFamily).Assembly.GetTypes()
        .Where(static type => type is { IsAbstract: false, IsGenericType: false } && type.IsAssignableTo(typeof(TFamily)))
        .ToDictionary(static type => type.Name, StringComparer.Ordinal));

    public static bool Knows(string name) => Classes.Value.ContainsKey(name);

    /// <summary>Whether the object is of exactly this class.</summary>
    public bool Names(TFamily thing) => thing?.GetType() == Class;

    string IStoredAsText<ClassReference<TFamily>>.ToStoredText() => Class?.Name ?? "";

    static ClassReference<TFamily> IStoredAsText<ClassReference<TFamily>>.FromStoredText(string text) => Classes.Value.TryGetValue(text, out var found)
        ? new ClassReference<TFamily>(found)
        : throw new FormatException($"there is no {typeof(TFamily).Name} \"{text}\"");
}
