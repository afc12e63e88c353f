/*
 * Carries the stored look of one offer, its colours, picture choices, discount and panel layout,
 * as plain settings without logic of their own.
 */
namespace Vessick.Assets;

/// <summary>How an offer is presented.</summary>
[Record]
public class OfferAssetData : DataAsset
{
    /// <summary>
    /// The float divisor keeps the fraction: 55 / 255f is about 0.216, where whole-number division
    /// would give 0.
    /// </summary>
    [Stored] public Color backgroundCharacterFill = new(55 / 255f, 70 / 255f, 107 / 255f);
    [Stored] public Color backgroundCharacterGradient = new(228 / 255f, 13 / 255f, 29 / 255f);
    [Stored] public FeatureImageTypes FeatureImageType;
    [Stored] public ImageTypes ImageType;
    [Stored] public List<Sprite> FeatureImages = [];
    [Stored] public double DiscountPercentage;
    [Stored] public PanelTypes PanelType;
    [Stored] public Sprite? PanelFeatureImage;

    public enum FeatureImageTypes
    {
        Character = 0,
        Currency = 1,
    }

    public enum ImageTypes
    {
        OfferRewards = 0,
        FeatureImages = 1,
        DefaultFallback = 2,
    }

    public enum PanelTypes
    {
        Full = 0,
        HeroHorizontal = 1,
        HeroVertical = 2,
        NoHero = 3,
    }
}
