using Services;

namespace Vessick.Presentation;

/// <summary>The one way out of the game: the system opens a page or a mail, or else the player is shown what to copy.</summary>
public static class Links
{
    public static void Open(string address) => Open(address, "Page", address).Forget();

    public static void Mail(string to, string subject, string body) =>
        Open($"mailto:{to}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}", "Mail", string.Join(Environment.NewLine, to, subject, "", body)).Forget();

    private static async Task Open(string address, string kind, string toCopy)
    {
        var isPlaceholder = Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Host.EndsWith(".example", StringComparison.OrdinalIgnoreCase);
        if (isPlaceholder || !await Platform.Current.Open(address))
            PanelManager.Instance?.TryGetPanel<LinkPanel>()?.Show($"UIStatic/LinkPanel/{kind}{(isPlaceholder ? "Placeholder" : "Failed")}", toCopy);
    }
}
