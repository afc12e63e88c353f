using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.Reflection;

namespace Services;

/// <summary>A desktop computer: it asks for no permissions and sends no links into a running game.</summary>
public sealed class DesktopPlatform : IPlatform
{
    private readonly Assembly _program;

    /// <summary>Takes the program, whose build settings tell the version and the store's address.</summary>
    public DesktopPlatform(Assembly program, string launchAddress = "")
    {
        _program = program;
        LaunchAddress = launchAddress;
    }

    public event Action<string>? DeepLinkActivated
    {
        add { }
        remove { }
    }

    public string Version => _program.GetName().Version!.ToString(3);

    public string StoreAddress => _program.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(entry => entry.Key == "StoreAddress")?.Value ?? "";

    public string LaunchAddress { get; }

    /// <summary>The link among a program's arguments, as a system passes it that opens the game for one; empty when there is none.</summary>
    public static string LinkIn(IEnumerable<string> arguments) =>
        arguments.FirstOrDefault(static argument => Uri.TryCreate(argument, UriKind.Absolute, out var link) && !link.IsFile) ?? "";

    public void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("https" or "http" or "mailto"))
        {
            Log.Error($"\"{address}\" is no address to open.");
            return;
        }
        try
        {
            Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception failure)
        {
            Log.Error($"The system cannot open {address}: {failure.Message}");
        }
    }

    public bool Ask(Question question) => Engine.Desktop.SystemDialog.Ask(question.Title, question.Text, question.Yes, question.No);

    public IReadOnlyDictionary<string, string>? QueryMemory()
    {
        // The runtime asks the system whenever it collects; before the first time it knows nothing.
        var memory = GC.GetGCMemoryInfo();
        return memory.Index == 0 ? null : new Dictionary<string, string>
        {
            [IPlatform.AvailableMemoryKey] = Megabytes(memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes),
            [IPlatform.TotalMemoryKey] = Megabytes(memory.TotalAvailableMemoryBytes),
        };

        static string Megabytes(long bytes) => (bytes >> 20).ToString(CultureInfo.InvariantCulture);
    }

    public bool HasPermission(string permission) => true;

    public bool HasRequestedPermission(string permission) => false;

    public void RequestPermission(string permission) { }
}
