using System.Globalization;
using QvBuildTools.Runtime;

namespace Vessick.Networking;

/// <summary>What tells one player and one game from all others, as the settings and a mail show it.</summary>
public static class AppDetails
{
    public static string ClientVersion => WithNumber(BuildNumberUtils.Instance?.BuildNumberData.GetBuildNumber() ?? 0);

    public static string AssetVersion => WithNumber(QvPlayerPrefs.GetInt(InitializeNetworkingLoadPhase.ReleaseNumberKey));

    public static string PlayerId(string? userId) => string.IsNullOrEmpty(userId) ? QvTranslation.Get("UIStatic/None") : userId;

    public static string PlayerIdLine(string? userId) => Line("UIStatic/CopyIds/PlayerId", PlayerId(userId));

    public static string Line(string term, string value) => QvTranslation.Say(term, value);

    private static string WithNumber(int number) => string.Create(CultureInfo.InvariantCulture, $"{Services.Platform.Current.Version} ({number})");
}
