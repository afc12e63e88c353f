using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.Reflection;

namespace Services;

/// <summary>A desktop computer: it asks for no permissions and sends no links into a running game.</summary>
public sealed class DesktopPlatform : IPlatform
{
    /// <summary>An opener that has not given up by then has become the browser itself.</summary>
    private static readonly TimeSpan LongestFailure = TimeSpan.FromSeconds(5);

    private readonly Assembly _program;

    /// <summary>Takes the program, whose build settings tell the version.</summary>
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

    public bool IsPhone => false;

    public float DotsPerInch => 0;

    public string LaunchAddress { get; }

    /// <summary>The link among a program's arguments, as a system passes it that opens the game for one; empty when there is none.</summary>
    public static string LinkIn(IEnumerable<string> arguments) =>
        arguments.FirstOrDefault(static argument => Uri.TryCreate(argument, UriKind.Absolute, out var link) && !link.IsFile) ?? "";

    public async Task<bool> Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("https" or "http" or "mailto"))
        {
            Log.Error($"\"{address}\" is no address to open.");
            return false;
        }
        try
        {
            using var opener = Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true });
            return opener is null || await Task.Run(() => !opener.WaitForExit(LongestFailure) || opener.ExitCode == 0);
        }
        catch (Win32Exception failure)
        {
            // Only the scheme: a mail's address holds what the player wrote.
            Log.Warning($"The system cannot open {uri.Scheme} addresses: error {failure.NativeErrorCode}.");
            return false;
        }
    }

    public void Announce(string title, string text)
    {
        try
        {
            if (OperatingSystem.IsLinux())
                Process.Start("notify-send", ["--app-name", _program.GetName().Name!, "--", title, text]).Dispose();
            else if (OperatingSystem.IsMacOS())
                Process.Start("osascript", ["-e", "on run texts", "-e", "display notification (item 2 of texts) with title (item 1 of texts)", "-e", "end run", title, text]).Dispose();
        }
        catch (Win32Exception)
        {
            // This desktop has no such service; the window's title tells the same.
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
