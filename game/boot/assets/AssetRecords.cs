namespace Vessick.Assets;

/// <summary>The base of colours that content holds as assets.</summary>
public abstract class ColorDisplayData : DataAsset;

[Record]
public class RarityColorDisplayData : ColorDisplayData
{
    [Stored] private Color _rarityColor = Color.White;

    public Color RarityColor => _rarityColor;
}

/// <summary>A fighter's colours in battle effects.</summary>
[Record]
public class BattleEffectColourPalette
{
    [Stored] public Color primaryColour = Color.White;
    [Stored] public Color secondaryColour = Color.White;
    [Stored] public Gradient? trailGradient;
}

/// <summary>What a character has beside its pictures: the colours of its effects and the text on its card.</summary>
[Record]
public class CharacterAssetData : DataAsset, ICheckedData
{
    private const string DescriptionHeading = "UIStatic/CardDescription/";

    [Stored] public BattleEffectColourPalette ColorPalette = new();

    /// <summary>The term of the text on the character's card.</summary>
    [Stored] public string CardDescriptionLocKey = "";

    public IEnumerable<string> FindFaults()
    {
        if (CardDescriptionLocKey.Length == 0)
            yield return $"Description localization key is empty. {Name} will not display description text.";
        else if (!CardDescriptionLocKey.StartsWith(DescriptionHeading, StringComparison.Ordinal))
            yield return $"Description localization key must be in the format: {DescriptionHeading}<Name>";
    }
}

[Record]
public class CurrencyAssetData : DataAsset
{
    [Stored] public Sprite? IconImage;
    [Stored] public Color BackgroundColor = new(0, 1, 1);
    [Stored] public Color ForegroundColor = new(0, 1, 1);
    [Stored] public Color ShadowColor = new(0, 1, 1);
}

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

/// <summary>How an offer is presented.</summary>
[Record]
public class OfferAssetData : DataAsset
{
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
