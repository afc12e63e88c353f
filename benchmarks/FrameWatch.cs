/*
 * Hooks into four stages of a host's frame and splits each frame into logic and drawing, whose
 * cost on the thread is summed up in two Cost objects. The clock of a frame starts at FinishedWork
 * and is read at Saving, where Count files the length in a histogram of fixed size. ToString
 * reports averages since construction, while TakeLongest keeps a record of its own that is reset
 * at each call.
 */
using System.Diagnostics;
using System.Globalization;

namespace Benchmarks;

/// <summary>Counts what the frames of a window cost from now on, in memory that does not grow however long it watches.</summary>
internal sealed class FrameWatch
{
    /// <summary>
    /// Lengths are kept in tenths of a millisecond.
    /// </summary>
    private const int StepsOfMillisecond = 10;

    private readonly GameHost _host;
    /// <summary>
    /// Slot 167 counts frames of up to 16.7 ms. The last of the 5,000 slots also takes whatever is
    /// longer than 499.9 ms.
    /// </summary>
    private readonly int[] _framesByLength = new int[500 * StepsOfMillisecond];
    private readonly Cost _logic = new();
    private readonly Cost _drawing = new();
    private readonly (long Time, double Processor, long Pictures, int Collections, TimeSpan Paused) _begun;
    private int _frames;
    private double _milliseconds;
    private (double First, double Second) _longest;

    /// <summary>What is added to a stage runs at its end.</summary>
    public FrameWatch(GameHost host)
    {
        _host = host;
        var start = Stopwatch.GetTimestamp();
        _begun = (start, ProcessorTime.OfProgram, host.Part<Renderer>().PicturesDrawn, GC.CollectionCount(0), GC.GetTotalPauseDuration());
        // Started here as well, because the watch may be created in the middle of a frame whose
        // next stage already calls End.
        _logic.Begin();
        host.During(FrameStage.FinishedWork, () =>
        {
            start = Stopwatch.GetTimestamp();
            _logic.Begin();
        });
        host.During(FrameStage.Layout, () =>
        {
            _logic.End();
            _drawing.Begin();
        });
        host.During(FrameStage.Draw, () =>
        {
            // Logic resumes after drawing, so it has two spans in a frame.
            _drawing.End();
            _logic.Begin();
        });
        host.During(FrameStage.Saving, () =>
        {
            _logic.End();
            Count(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        });
    }

    /// <summary>The two longest frames since it was last asked.</summary>
    public (double First, double Second) TakeLongest()
    {
        var longest = _longest;
        _longest = default;
        return longest;
    }

    public override string ToString()
    {
        var seconds = Stopwatch.GetElapsedTime(_begun.Time).TotalSeconds;
        var (all, pictures) = (ProcessorTime.OfProgram - _begun.Processor, _host.Part<Renderer>().PicturesDrawn - _begun.Pictures);
        return string.Create(CultureInfo.InvariantCulture, $"""
            {Screen.Size.X} x {Screen.Size.Y}: {_frames / seconds:0.0} frames and {pictures / seconds:0.0} pictures a second
            a frame takes {_milliseconds / _frames:0.00} ms, half of them less than {LengthOfShare(0.5):0.0}, one in a hundred more than {LengthOfShare(0.99):0.0}, the longest {LengthOfShare(1):0.0} and {LengthOfShare((_frames - 1.0) / _frames):0.0}
            logic:   {_logic.Over(_frames)}
            drawing: {_drawing.Over(_frames)}
            all threads: {all * 1000 / _frames:0.00} ms a frame, {all / seconds:P0} of a core
            {GC.CollectionCount(0) - _begun.Collections} collections held the game for {(GC.GetTotalPauseDuration() - _begun.Paused).TotalMilliseconds:0.0} ms
            """);
    }

    private void Count(double milliseconds)
    {
        _frames++;
        _milliseconds += milliseconds;
        // The old longest moves to second place: after 30 and 20, a frame of 40 gives 40 and 30,
        // whereas one of 25 gives 30 and 25.
        _longest = milliseconds > _longest.First ? (milliseconds, _longest.First) : (_longest.First, Math.Max(_longest.Second, milliseconds));
        _framesByLength[Math.Min((int)Math.Ceiling(milliseconds * StepsOfMillisecond), _framesByLength.Length - 1)]++;
    }

    /// <summary>
    /// Adds up the slots from the shortest until they hold the wanted share: of 200 frames, 0.99
    /// stops at the slot that contains the 198th. The predicate carries the running sum, so it
    /// relies on FindIndex going upwards.
    /// </summary>
    private double LengthOfShare(double share)
    {
        var counted = 0;
        return (double)Array.FindIndex(_framesByLength, frames => (counted += frames) >= _frames * share) / StepsOfMillisecond;
    }

    /// <summary>What some stages of all frames took of the main thread.</summary>
    private sealed class Cost
    {
        private (double Seconds, long Bytes) _begun;
        private double _seconds;
        private long _bytes;
        /// <summary>
        /// Starts at -1 so that an allocation in frame 0 counts too.
        /// </summary>
        private long _lastAllocating = -1;
        private int _allocating;

        public void Begin() => _begun = (ProcessorTime.OfThread, GC.GetAllocatedBytesForCurrentThread());

        public void End()
        {
            var bytes = GC.GetAllocatedBytesForCurrentThread() - _begun.Bytes;
            _seconds += ProcessorTime.OfThread - _begun.Seconds;
            _bytes += bytes;
            // End may run twice in a frame, which must still count as one allocating frame.
            if (bytes > 0 && _lastAllocating != GameTime.Frame)
                (_lastAllocating, _allocating) = (GameTime.Frame, _allocating + 1);
        }

        /// <summary>
        /// Needs at least one frame, since the bytes are divided as whole numbers.
        /// </summary>
        public string Over(int frames) => string.Create(CultureInfo.InvariantCulture,
            $"{_seconds * 1000 / frames:0.00} ms of the processor and {_bytes / frames} bytes a frame; {(double)_allocating / frames:P0} of the frames allocate");
    }
}
