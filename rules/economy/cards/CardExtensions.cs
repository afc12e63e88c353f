/*
 * Sorts cards into kinds for the presentation and reads their modifier amounts by level. Some
 * kinds are told by a word in the instance id, others by tags, so renaming an id or a tag can move
 * a card to another kind. The methods hold no state, and several build on one another.
 */
using Vessick.Balancing;

namespace Vessick.Presentation;

/// <summary>Tells the kinds of cards apart by their ids and tags, and reads their modifiers.</summary>
public static class IUpgradeableCurrencyExtension
{
    public static bool IsVehicleCurrency(this IUpgradeableCurrency upgradeableCurrency) => upgradeableCurrency.IsNamed("vehicle");

    public static bool IsDecorCurrency(this IUpgradeableCurrency upgradeableCurrency) => upgradeableCurrency.IsNamed("decor");

    public static bool IsBattleWeapon(this IUpgradeableCurrency upgradeableCurrency) => upgradeableCurrency.CurrencyHasTag("shrd_tag_battle_weapon");

    /// <summary>
    /// A word in the id overrules the tag: a card with "weapon" in its id is refused even if it has
    /// a prize tag. The tag may be part of a longer id, so "shrd_tag_prize_char" counts too.
    /// </summary>
    public static bool IsPrizeAreaCurrency(this IUpgradeableCurrency upgradeableCurrency) => !upgradeableCurrency.IsNamed("weapon")
        && Array.Exists(upgradeableCurrency.tagDatas, tag => tag != null && tag.id.Contains("shrd_tag_prize", StringComparison.Ordinal));

    /// <summary>Whether it helps every room.</summary>
    public static bool IsGlobalCurrency(this IUpgradeableCurrency upgradeableCurrency) =>
        upgradeableCurrency.upgradeableCurrencyData.modifierDatas is [{ affectAll: true }, ..];

    /// <summary>
    /// IsGlobalCurrency looks at the first modifier alone, so a character whose second modifier
    /// affects all can still be a generator worker.
    /// </summary>
    public static bool IsGeneratorWorker(this IUpgradeableCurrency upgradeableCurrency) =>
        upgradeableCurrency.IsCharacter && !upgradeableCurrency.IsPrizeAreaCurrency() && !upgradeableCurrency.IsGlobalCurrency();

    /// <summary>The weapon that belongs to a fighter.</summary>
    public static IUpgradeableCurrency? GetAssociatedWeaponCurrency(this IUpgradeableCurrency garvanCurrency, IEntityResolver resolver) =>
        Array.Find(resolver.ResolveAll<IUpgradeableCurrency>(), card => card is WeaponUpgradeableCurrency
            && card.upgradeableCurrencyData is IWeaponUpgradeableCurrencyData weapon
            && weapon.garvanUpgradeableCurrencyId == garvanCurrency.instanceId);

    /// <summary>
    /// Takes the first modifier of the group and clamps the level to its amounts: with 1, 1.5 and
    /// 2, level 1 gives 1.5, level 7 gives 2 and level -1 gives 1. Without such a modifier, or
    /// without amounts, defaultValue comes back.
    /// </summary>
    public static double GetModifierDataForLevel(this IUpgradeableCurrency currency, int level, string groupId, double defaultValue)
    {
        var modifier = Array.Find(currency.upgradeableCurrencyData.modifierDatas, data => data.modifierGroupId == groupId);
        return modifier is { amounts.Length: > 0 } ? modifier.amounts[Math.Clamp(level, 0, modifier.amounts.Length - 1)] : defaultValue;
    }

    public static double GetCurrentModifierData(this IUpgradeableCurrency currency, string groupId, double defaultValue) =>
        currency.GetModifierDataForLevel(currency.upgradeableCurrencySavedData.upgradeLevel, groupId, defaultValue);

    /// <summary>
    /// The id is lowercased but kind is not, so kind must be passed in lower case.
    /// </summary>
    private static bool IsNamed(this IUpgradeableCurrency card, string kind) => card.instanceId.ToLowerInvariant().Contains(kind, StringComparison.Ordinal);
}
