/*
 * Adds the settings button to the header, hands it and its identifier to the FooterDisplay, and
 * then registers it with the footer's lock under "Settings".
 */
namespace Vessick.DependencyInjection;

/// <summary>Builds the gear in the header.</summary>
internal static class SettingsButtonObjects
{
    public static void AddTo(SceneObject header, FooterDisplay display)
    {
        var settings = header.AddIconButton("icon-settings").Place(964, 18, 88, 88);
        display.settingsButton = settings;
        display.settingsButtonIdentifier = settings.Identify("Footer_Settings");
        FooterObjects.Lock(settings, "Settings", null, hasMark: false);
    }
}
