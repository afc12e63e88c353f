/*
 * Adds two rows to the developer's panel, one that steps through the local network's mishaps and
 * one that flips the saved choice of fake ad providers.
 */
using Services;

namespace Vessick.DependencyInjection;

/// <summary>The rows of the developer's panel that let ads go wrong.</summary>
internal static class AdRows
{
    public static void AddTo(DeveloperPanel panel)
    {
        var network = GameHost.Current.Part<LocalAdNetwork>();
        // Wraps round after the last: with three values, (2 + 1) % 3 = 0. This holds only while
        // the values count up from 0 without gaps.
        panel.AddRow(() => $"Ad trouble: {network.Mishap}", () => network.Mishap = (AdMishap)((int)(network.Mishap + 1) % Enum.GetValues<AdMishap>().Length));
        panel.AddRow(() => UsesFakes ? "Next start: fake ads" : "Next start: real ads", () =>
        {
            QvPlayerPrefs.SetBool(AdManager.UseFakeAdProvidersKey, !UsesFakes);
            QvPlayerPrefs.Save();
        });
    }

    private static bool UsesFakes => QvPlayerPrefs.GetBool(AdManager.UseFakeAdProvidersKey);
}
