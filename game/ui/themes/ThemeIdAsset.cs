namespace Marrowby.UI;

/// <summary>A theme as something that other records can name.</summary>
public interface IThemeIdAsset
{
    string ThemeId { get; }
}

[Record]
public class ThemeIdAsset : DataAsset, IThemeIdAsset, IGuidReferenceableAsset
{
    [Stored] private string _themeId = "";

    public string ThemeId => _themeId;
    public string id => _themeId;
}
