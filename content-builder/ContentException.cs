namespace ContentBuilder;

/// <summary>One thing that is wrong in a content file.</summary>
public sealed record ContentProblem(string File, string Message)
{
    /// <summary>Everything that was refused, when nothing but refused content made the build fail.</summary>
    public static IReadOnlyList<ContentProblem> In(Exception failure)
    {
        var failures = failure is AggregateException many ? many.Flatten().InnerExceptions : [failure];
        return failures.All(one => one is ContentException) ? [.. failures.SelectMany(one => ((ContentException)one).Problems)] : [];
    }
}

/// <summary>Refuses content, naming every file with what is wrong in it.</summary>
public sealed class ContentException : Exception
{
    public ContentException(IReadOnlyList<ContentProblem> problems)
        : base(string.Join('\n', problems.Select(problem => $"{problem.File}: {problem.Message}"))) => Problems = problems;

    public ContentException(string file, string message) : this([new ContentProblem(file, message)]) { }

    public IReadOnlyList<ContentProblem> Problems { get; }
}
