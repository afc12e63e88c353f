namespace Vessick.Presentation;

/// <summary>The pictures that the battle's screens show of fighters and prizes; none where there is none.</summary>
public static class FighterPictures
{
    public static Sprite? PortraitOf(this IContentAssetDatabaseProvider databases, string fighterId) =>
        databases.CurrentContentAssetDatabase?.TryGetCharacterPortrait(fighterId, out var portrait) == true ? portrait : null;

    public static Sprite? ClosedCrateOf(this IContentAssetDatabaseProvider databases, string? rewardId) =>
        databases.CurrentContentAssetDatabase?.TryGetGachaData(rewardId ?? "", out var crate) == true ? crate?.LockedImage : null;

    public static Color? ColourOfRarity(this IContentAssetDatabaseProvider databases, string rarityId) =>
        databases.GlobalContentAssetDatabase?.TryGetRarityColor(rarityId, out var colour) == true ? colour : null;
}
