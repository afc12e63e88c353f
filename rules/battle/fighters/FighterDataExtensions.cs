namespace Vessick.BattleSystem.Simulation;

/// <summary>What a team adds up to in one battle, and which tags a fighter carries.</summary>
public static class FighterDataExtensions
{
    public static int GetCollectionHealth(this IEnumerable<IFighterData?>? fighters, IBattleData? battleData) =>
        fighters?.Sum(fighter => fighter?.GetHealthForBattle(battleData) ?? 0) ?? 0;

    public static int GetCollectionDamage(this IEnumerable<IFighterData?>? fighters, IBattleData? battleData) =>
        fighters?.Sum(fighter => fighter?.GetDamageForBattle(battleData) ?? 0) ?? 0;

    public static BattlePower GetCollectionBattlePower(this IEnumerable<IFighterData?>? fighters, IBattleData? battleData) =>
        new(fighters?.Sum(fighter => (double?)fighter?.GetPowerForBattle(battleData) ?? 0) ?? 0);

    public static bool HasTag(this IFighterData? fighterData, int tagId, TagType tagType) => tagType switch
    {
        TagType.Offense => HasTagInCollection(fighterData?.OffensiveTagIds, tagId),
        TagType.Defense => HasTagInCollection(fighterData?.DefensiveTagIds, tagId),
        _ => false,
    };

    public static bool HasTagInCollection(IReadOnlyCollection<Tag>? tags, int tagId) => tags?.Any(tag => tag.Id == tagId) ?? false;

    /// <summary>This build has no test fighters.</summary>
    public static bool IsTestFighter(this IFighterData? fighterData, out string? testFighterId)
    {
        testFighterId = null;
        return false;
    }
}
