namespace Plovent.Tools;

/// <summary>Writes a running time into a label, only when it reads differently. Whole days are not shown.</summary>
internal struct ClockText
{
    private (long Seconds, long? Elapsed)? _shown;

    public void Show(Label label, long milliseconds, long? elapsedSeconds = null, string format = @"hh\:mm\:ss")
    {
        var next = (Seconds: milliseconds / 1000, elapsedSeconds);
        if (_shown == next)
            return;
        _shown = next;
        var time = TimeSpan.FromSeconds(next.Seconds).ToString(format);
        label.Text = elapsedSeconds is null ? time : $"{time} (Elapsed: {elapsedSeconds}s)";
    }

    /// <summary>Puts words in place of the time.</summary>
    public void Say(Label label, string text) => (label.Text, _shown) = (text, null);
}
