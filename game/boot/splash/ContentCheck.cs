using System.Globalization;
using Services;

namespace Vessick.Presentation;

/// <summary>
/// Makes sure of the content before anything is built from it. Without it there are no pictures, fonts or texts for a panel:
/// the system shows the message, and its words stand here.
/// </summary>
public static class ContentCheck
{
    private static readonly Question English = new(
        ValkorimGame.Title, "Some of the game's files are missing or damaged.\nPlease install it again; your progress is safe.", "Try again", "Quit");

    private static readonly Question German = new(
        ValkorimGame.Title, "Einige Dateien des Spiels fehlen oder sind beschädigt.\nBitte installiere es neu; dein Spielstand ist sicher.", "Noch einmal", "Beenden");

    /// <summary>False when the content cannot be read and the player has given up: then the game ends.</summary>
    public static bool Insist() => InsistOn(Engine.Assets.System.Open);

    /// <summary>The same after something has failed to load, which may be for a damaged file.</summary>
    public static bool InsistOnWhole() => InsistOn(Engine.Assets.System.IsWhole);

    private static bool InsistOn(Func<bool> isThere)
    {
        while (!isThere())
        {
            Log.Error("The game's content cannot be read.");
            if (Platform.Current.Ask(CultureInfo.CurrentUICulture.TwoLetterISOLanguageName == "de" ? German : English))
                continue;
            GameHost.Current.Quit();
            return false;
        }
        return true;
    }
}
