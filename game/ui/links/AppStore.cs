namespace Vessick.Common;

/// <summary>The game's page in the platform's store.</summary>
public static class AppStore
{
    /// <summary>Empty when the build has no such page; then nothing is opened.</summary>
    public static string AppUrl => LinksData.Current.StoreUrl;

    public static string GetAppStoreUrl() => AppUrl;

    /// <summary>Whether the page could be opened.</summary>
    public static Task<bool> OpenStorePage(string queryParameters = "") =>
        AppUrl.Length > 0 ? Links.TryOpen(AppUrl + queryParameters) : Task.FromResult(false);
}
