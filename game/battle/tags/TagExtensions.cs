using System.Globalization;

namespace Vessick.BattleSystem.Simulation;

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

    /// <summary>What a battle's tag adds to a fighter who carries it, as players read it.</summary>
    public static int GetBonusPercent(this IBattleTagData battleTag) => (int)MathF.Round((battleTag.Modifier - 1) * 100);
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
    public static (string Title, string Description) GetTagDetails(TagType tagType, IBattleTagData battleTag) =>
        (GetTitleString(tagType, battleTag.Id),
            QvTranslation.Get(DescriptionTermPrefix + tagType).Replace("{0}", $"{battleTag.GetBonusPercent()}", StringComparison.Ordinal));

    public static (string Title, string Description) GetTagDetails(Tag tag) =>
        (GetTitleString(tag.TagType, tag.Id), QvTranslation.Get(DescriptionTermPrefix + DefaultFallbackPrefix + tag.TagType));
}
