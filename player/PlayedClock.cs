using System.Globalization;
using System.Text;

namespace Headless;

/// <summary>The clock of one player, moved by playing. It goes on where it stood when the same folder is played again.</summary>
internal sealed class PlayedClock
{
    public const string FileName = "played-until.txt";

    public PlayedClock(string folder)
    {
        var file = Path.Combine(folder, FileName);
        if (File.Exists(file))
            Source.UtcNow = DateTime.Parse(File.ReadAllText(file), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind);
        else if (Directory.EnumerateFileSystemEntries(folder).Any())
            // Played in a window before: there the time is the real one.
            Source.UtcNow = DateTime.UtcNow;
    }

    public ManualClock Source { get; } = new();

    /// <summary>Notes the time for the next start, unless the folder takes nothing: then that one goes on from the last note.</summary>
    public static void Keep(string folder, DateTime time)
    {
        try
        {
            AtomicFile.Write(Path.Combine(folder, FileName), Encoding.UTF8.GetBytes(time.ToString("O", CultureInfo.InvariantCulture)));
        }
        catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The time played is not noted: {refusal.Message}");
        }
    }
}
