using Services;

namespace Vessick.Presentation;

/// <summary>The one way out of the game: the system opens a page or a mail, or else the player reads here what there is, or is shown what to copy.</summary>
public static class Links
{
    public static void Open(string address) => TryOpen(address).Forget();

    /// <summary>Opens the game's own page while there is none at the address.</summary>
    public static void Open(string address, Page page)
    {
        if (IsPlaceholder(address))
            PanelManager.Instance?.TryGetPanel<LinkPanel>()?.Show(page);
        else
            Open(address);
    }

    /// <summary>Whether the system has opened the page.</summary>
    public static Task<bool> TryOpen(string address) => Open(address, "Page", address);

    public static void Mail(string to, string subject, string body) =>
        Open($"mailto:{to}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}", "Mail", string.Join(Environment.NewLine, to, subject, "", body)).Forget();

    private static bool IsPlaceholder(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Host.EndsWith(".example", StringComparison.OrdinalIgnoreCase);

    private static async Task<bool> Open(string address, string kind, string toCopy)
    {
        var isPlaceholder = IsPlaceholder(address);
        if (!isPlaceholder && await Platform.Current.Open(address))
            return true;
        PanelManager.Instance?.TryGetPanel<LinkPanel>()?.Show($"UIStatic/LinkPanel/{kind}{(isPlaceholder ? "Placeholder" : "Failed")}", toCopy);
        return false;
    }
}
