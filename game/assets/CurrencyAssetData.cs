/*
 * Holds an icon and three colours that all start at the same value, (0, 1, 1).
 */
namespace Vessick.Assets;

[Record]
public class CurrencyAssetData : DataAsset
{
    [Stored] public Sprite? IconImage;
    [Stored] public Color BackgroundColor = new(0, 1, 1);
    [Stored] public Color ForegroundColor = new(0, 1, 1);
    [Stored] public Color ShadowColor = new(0, 1, 1);
}
