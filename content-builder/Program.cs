using System.Diagnostics;
using ContentBuilder;

if (args.Length != 2)
{
    Console.Error.WriteLine("Usage: ContentBuilder <folder with the content> <folder to build into>");
    return 2;
}
var watch = Stopwatch.StartNew();
try
{
    var built = ContentBuild.Run(args[0], args[1]);
    if (built.Count > 0)
        Console.WriteLine($"Content built in {watch.Elapsed.TotalSeconds:0.0} s: {string.Join(", ", built.Order())}.");
    return 0;
}
catch (Exception failure) when (ContentProblem.In(failure) is { Count: > 0 } problems)
{
    // The form that the build shows as an error of its own, with the file to open.
    foreach (var problem in problems)
        Console.Error.WriteLine($"{problem.File}: error CONTENT: {problem.Message}");
    return 1;
}
