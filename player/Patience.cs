using System.Diagnostics;

namespace Headless;

/// <summary>The one way to wait for a game whose clock is moved by hand: a busy machine makes it slower, but no less patient.</summary>
public static class Patience
{
    /// <summary>Work of other threads that takes longer than this is taken to hang.</summary>
    private static readonly TimeSpan LongestWork = TimeSpan.FromSeconds(60);

    /// <summary>Steps until something has come about, and tells whether it did. Frames in which other threads still work do not count.</summary>
    public static bool StepUntil(this GameHost host, Func<bool> condition, int frames, Action step)
    {
        var working = new Stopwatch();
        while (!host.Run(condition))
        {
            if (host.HasOutstandingWork && working.Elapsed < LongestWork)
            {
                working.Start();
                Thread.Sleep(1);
                working.Stop();
            }
            else if (frames-- <= 0)
            {
                return false;
            }
            step();
        }
        return true;
    }
}
