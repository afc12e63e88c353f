namespace Marrowby.UI;

/// <summary>The live events that share one theme.</summary>
[Record]
public class ThemeIdEventSettingsIdPair
{
    [Stored, GuidReference(typeof(ThemeIdAsset))] public string themeId = "";
    [Stored] public string[] eventSettingsIds = [];
}

/// <summary>Which theme belongs to the main game and to each live event.</summary>
[Record]
public class ThemeIdDatabase : DataAsset, IThemeIdDatabase
{
    [Stored, GuidReference(typeof(ThemeIdAsset))] private string _mainGameTheme = "";
    [Stored] private ThemeIdEventSettingsIdPair[] _idPairs = [];

    public string MainGameTheme => _mainGameTheme;
    public ThemeIdEventSettingsIdPair[] IdPairs => _idPairs;

    public bool TryGetThemeIdFromEventSettingsId(string eventSettingsId, out string themeId)
    {
        foreach (var pair in _idPairs)
        {
            if (!pair.eventSettingsIds.Contains(eventSettingsId))
                continue;
            themeId = pair.themeId;
            return true;
        }
        themeId = "";
        return false;
    }
}
