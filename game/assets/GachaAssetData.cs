/*
 * Holds a crate's pictures and template, which may each be null, so readers must check them,
 * beside colours and a fill amount that starts at 0.
 */
namespace Vessick.Assets;

/// <summary>How a crate looks, closed and open.</summary>
[Record]
public class GachaAssetData : DataAsset
{
    [Stored] public Sprite? LockedImage;
    [Stored] public Sprite? OpenImage;
    [Stored] public Sprite? BeamMaskImage;
    [Stored] public Sprite? GlowImage;
    [Stored] public Template? GachaCratePrefab;
    [Stored] public float StartBeamFillAmount;
    [Stored] public Color BackgroundColor = new(0, 1, 1);
    [Stored] public Color ForegroundColor = new(0, 1, 1);
}
