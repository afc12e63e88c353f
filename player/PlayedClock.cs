using System.Globalization;

namespace Headless;

/// <summary>The clock of one player, moved by playing. It goes on where it stood when the same folder is played again.</summary>
internal sealed class PlayedClock
{
    private readonly string _file;

    public PlayedClock(string folder)
    {
        _file = Path.Combine(folder, "played-until.txt");
        if (File.Exists(_file))
            Source.UtcNow = DateTime.Parse(File.ReadAllText(_file), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind);
        else if (Directory.EnumerateFileSystemEntries(folder).Any())
            // Played in a window before: there the time is the real one.
            Source.UtcNow = DateTime.UtcNow;
    }

    public ManualClock Source { get; } = new();

    public void Keep() => File.WriteAllText(_file, Source.UtcNow.ToString("O", CultureInfo.InvariantCulture));
}
