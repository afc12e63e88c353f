using System.Globalization;

namespace Services;

/// <summary>
/// The local server's time is the machine's date, as long as that can be right. A date before a time that was handed out already was
/// wrong then or is wrong now: time goes on from there at the machine's pace, also while the game is closed, until the date has caught up.
/// </summary>
internal sealed class ServerClock(IClockSource machine)
{
    private const string Key = "time";

    /// <summary>No date is wrong by more: a note that says so is damaged.</summary>
    public static readonly TimeSpan Century = TimeSpan.FromDays(36_525);

    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    private readonly Lock _reading = new();
    private DateTime _time;
    private double _seconds;

    public DateTime Now
    {
        get
        {
            lock (_reading)
            {
                var (date, seconds) = (machine.UtcNow, machine.RealSeconds);
                var time = _time.AddSeconds(seconds - _seconds);
                (_time, _seconds) = (date > time ? date : time, seconds);
                return _time;
            }
        }
    }

    /// <summary>Goes on from what the last game noted, if the machine's date lies before it.</summary>
    public void GoOn(LocalStore file)
    {
        if (file.Remembered(Key)?.Split(' ') is not [var noted, var notedAt] || TimeIn(noted) is not { } time || TimeIn(notedAt) is not { } dateThen)
            return;
        var date = machine.UtcNow;
        if (date >= time || time - date > Century || time - dateThen > Century)
            return;
        var closed = date - dateThen;
        // Set back once more, or put right by hand and a little slow: nobody knows how long the game was closed.
        if (closed < TimeSpan.Zero || (closed > Day && time - date < Day))
            closed = TimeSpan.Zero;
        lock (_reading)
            (_time, _seconds) = (time + closed, machine.RealSeconds);
    }

    public void Note(LocalStore file) => file.Remember(Key, string.Create(CultureInfo.InvariantCulture, $"{Now.Ticks} {machine.UtcNow.Ticks}"));

    /// <summary>None where the note is damaged.</summary>
    private static DateTime? TimeIn(string ticks) =>
        long.TryParse(ticks, CultureInfo.InvariantCulture, out var count) && count >= 0 && count <= DateTime.MaxValue.Ticks ? new DateTime(count, DateTimeKind.Utc) : null;
}
