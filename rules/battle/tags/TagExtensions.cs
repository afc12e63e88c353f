using System.Globalization;

namespace Vessick.BattleSystem.Simulation;

/// <summary>What fitting tags are worth.</summary>
public static class IBattleTagDataExtensions
{
    /// <summary>What a battle's tags add to a fighter who carries them: 0.25 is a quarter more.</summary>
    public static float GetModifierFromTags(this IReadOnlyList<IBattleTagData>? battleTags, IReadOnlyList<Tag>? fighterTags)
    {
        var sum = 0f;
        foreach (var battleTag in battleTags ?? [])
            if (FighterDataExtensions.HasTagInCollection(fighterTags, battleTag.Id))
                sum += battleTag.Modifier - 1;
        return sum;
    }
}

/// <summary>What players read about tags.</summary>
public static class TagExtensions
{
    public const string OffenseTagPrefix = "Battle/OffenseTag/";
    public const string DefenseTagPrefix = "Battle/DefenseTag/";
    public const string DescriptionTermPrefix = "Battle/Traits/Description/";
    public const string DefaultFallbackPrefix = "Default/";

    public static string GetTitleString(TagType tagType, int id) =>
        QvTranslation.Get((tagType == TagType.Offense ? OffenseTagPrefix : DefenseTagPrefix) + id.ToString(CultureInfo.InvariantCulture));

    /// <summary>What the tag brings in a battle that names it, in percent.</summary>
    public static (string Title, string Description) GetTagDetails(TagType tagType, IBattleTagData battleTag)
    {
        var percent = (int)MathF.Round((battleTag.Modifier - 1) * 100);
        var description = QvTranslation.Get(DescriptionTermPrefix + tagType).Replace("{0}", $"{percent}", StringComparison.Ordinal);
        return (GetTitleString(tagType, battleTag.Id), description);
    }

    public static (string Title, string Description) GetTagDetails(Tag tag) =>
        (GetTitleString(tag.TagType, tag.Id), QvTranslation.Get(DescriptionTermPrefix + DefaultFallbackPrefix + tag.TagType));
}
