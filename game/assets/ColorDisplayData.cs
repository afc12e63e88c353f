namespace Vessick.Assets;

/// <summary>The base of colours that content holds as assets.</summary>
public abstract class ColorDisplayData : DataAsset;

[Record]
public class RarityColorDisplayData : ColorDisplayData
{
    [Stored] private Color _rarityColor = Color.White;

    public Color RarityColor => _rarityColor;
}
