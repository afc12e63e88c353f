namespace Vessick.Assets;

/// <summary>What a character has beside its pictures: the colours of its effects and the text on its card.</summary>
[Record]
public class CharacterAssetData : DataAsset, ICheckedData
{
    private const string DescriptionHeading = "UIStatic/CardDescription/";

    [Stored] public BattleEffectColourPalette ColorPalette = new();

    /// <summary>The term of the text on the character's card.</summary>
    [Stored, Term] public string CardDescriptionLocKey = "";

    public IEnumerable<string> FindFaults()
    {
        if (CardDescriptionLocKey.Length == 0)
            yield return $"Description localization key is empty. {Name} will not display description text.";
        else if (!CardDescriptionLocKey.StartsWith(DescriptionHeading, StringComparison.Ordinal))
            yield return $"Description localization key must be in the format: {DescriptionHeading}<Name>";
    }
}
