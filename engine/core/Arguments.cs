namespace Engine;

/// <summary>What the programs read alike in the words that they are started with.</summary>
public static class Arguments
{
    public static bool IsOption(string word) => word.StartsWith("--", StringComparison.Ordinal);

    /// <summary>Whether something follows an option that belongs to it: the next option does not.</summary>
    public static bool HasValue(IReadOnlyList<string> words, int index) => index + 1 < words.Count && words[index + 1].Length > 0 && !IsOption(words[index + 1]);
}
