namespace Vessick.Assets;

/// <summary>Finds a picture for an id that may name one of several kinds of things.</summary>
public static class AssetDatabaseExtensions
{
    public static bool TryGetGoalIcon(this IContentAssetDatabase database, string id, out Sprite? sprite) =>
        database.TryGetGeneratorIcon(id, out sprite)
        || database.TryGetCharacterHead(id, out sprite)
        || database.TryGetCurrencyImage(id, out sprite)
        || database.TryGetLockedCrate(id, out sprite)
        || database.GlobalAssetDatabase.TryGetGoalIcon(id, out sprite);

    public static bool TryGetRewardIcon(this IContentAssetDatabase database, string id, out Sprite? sprite)
    {
        if (database.TryGetLockedCrate(id, out sprite)
            || database.TryGetCurrencyImage(id, out sprite)
            || database.TryGetGeneratorIcon(id, out sprite)
            || database.TryGetCharacterHead(id, out sprite))
            return true;
        if (database.TryGetWeaponFull(id, out var weapon))
        {
            sprite = weapon;
            return true;
        }
        Log.Warning($"Id: {id}, was not found in the {nameof(TryGetRewardIcon)} method, within the {nameof(IContentAssetDatabase)}");
        return false;
    }

    /// <summary>A word about a character, in the player's language; nothing when there is none.</summary>
    public static string DescribeCard(this IContentAssetDatabase database, string id) =>
        database.TryGetCharacterData(id, out var look) && look is { CardDescriptionLocKey.Length: > 0 } ? QvTranslation.Get(look.CardDescriptionLocKey) : "";

    public static bool TryGetModifierIconWithFallbacks(this IContentAssetDatabase database, string modifierId, out Sprite? sprite)
    {
        if (database.TryGetModifierIcon(modifierId, out sprite)
            || database.TryGetCharacterHead(modifierId, out sprite)
            || database.TryGetGeneratorIcon(modifierId, out sprite)
            || database.TryGetWeaponCard(modifierId, out sprite))
            return true;
        Log.Warning($"Id: {modifierId}, was not found in the {nameof(TryGetModifierIconWithFallbacks)} method, within the {nameof(IContentAssetDatabase)}");
        sprite = null;
        return false;
    }

    private static bool TryGetCurrencyImage(this IContentAssetDatabase database, string id, out Sprite? sprite)
    {
        var found = database.TryGetCurrencyData(id, out var data);
        sprite = data?.IconImage;
        return found;
    }

    private static bool TryGetLockedCrate(this IContentAssetDatabase database, string id, out Sprite? sprite)
    {
        var found = database.TryGetGachaData(id, out var data);
        sprite = data?.LockedImage;
        return found;
    }
}

/// <summary>The colours that cards have by their rarity.</summary>
public static class IGlobalAssetDatabaseExtension
{
    public const string GeneratorRarityColorIdPrefix = "generator:";

    public static bool TryGetGeneratorRarityColor(this IGlobalAssetDatabase globalDB, string rarityID, out Color color) =>
        globalDB.TryGetRarityColor(GeneratorRarityColorIdPrefix + rarityID, out color);

    /// <summary>White when the rarity has no colour.</summary>
    public static bool TryGetUpgradeableCurrencyRarityColor(this IGlobalAssetDatabase globalDB, IUpgradeableCurrency upgradeableCurrency, out Color color)
    {
        var rarityId = upgradeableCurrency.upgradeableCurrencyData.rarityId;
        return upgradeableCurrency.IsGenerator
            ? globalDB.TryGetGeneratorRarityColor(rarityId, out color)
            : globalDB.TryGetRarityColor(rarityId, out color);
    }
}
