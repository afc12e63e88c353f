/*
 * Takes the player's id from a file in the game's data folder, or draws a new one and stores it
 * there for later runs.
 */
using System.Text;

namespace Services;

/// <summary>Tells one player's folder from another. It is drawn at random and says nothing about the machine.</summary>
public static class DeviceId
{
    public const string FileName = "device-id.txt";

    private static readonly HostLocal<string> s_current = new(ReadOrMake);

    public static string Current => s_current.Value;

    private static string ReadOrMake()
    {
        var path = Path.Combine(GameHost.Current.DataFolder, FileName);
        var made = Guid.NewGuid().ToString();
        try
        {
            // A file whose text is no GUID is overwritten with the new id. A refused read skips
            // the write, so the id on disk stays for the next run.
            if (File.Exists(path) && Guid.TryParse(FileTroubles.Patiently(() => File.ReadAllText(path)), out var known))
                return known.ToString();
            AtomicFile.Write(path, Encoding.ASCII.GetBytes(made), throughToDisk: true);
        }
        catch (Exception refusal) when (FileTroubles.IsRefusal(refusal))
        {
            Log.Warning($"The device id lasts for this run only: {refusal.Message}");
        }
        return made;
    }
}
