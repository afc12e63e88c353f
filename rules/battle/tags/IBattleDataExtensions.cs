namespace Vessick.BattleSystem.Simulation;

/// <summary>The tags that a battle asks for or rewards.</summary>
public static class IBattleDataExtensions
{
    /// <summary>The battle's offensive tags, then its defensive ones.</summary>
    public static List<(IBattleTagData Tag, TagType Type)> GetAllTags(this IBattleData? battleData, TagResolution tagResolution)
    {
        if (battleData is null)
            return [];
        return
        [
            .. battleData.OffensiveTags.Where(IsWanted).Select(tag => (tag, TagType.Offense)),
            .. battleData.DefensiveTags.Where(IsWanted).Select(tag => (tag, TagType.Defense)),
        ];

        bool IsWanted(IBattleTagData tag) => tagResolution switch
        {
            TagResolution.Required => tag.Required,
            TagResolution.Optional => !tag.Required,
            _ => true,
        };
    }
}
