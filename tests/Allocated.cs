namespace Tests;

/// <summary>Measures what code allocates on this thread.</summary>
internal static class Allocated
{
    /// <summary>The bytes of one round. The runtime itself allocates now and then; what the code allocates comes in every round.</summary>
    public static long By(Action round)
    {
        var least = long.MaxValue;
        for (var i = 0; i < 5; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            round();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
