namespace Vessick.Presentation;

/// <summary>How much a card gives to one group of modifiers.</summary>
public readonly record struct ModifierGroupAmount(string modifierGroup, double amount);

/// <summary>A card as the world knows it.</summary>
public readonly record struct UpgradeableCurrencyInfo(
    string entityId, string rarityId, bool obtained, ModifierGroupAmount[] modifierAmounts, bool isGenerator, string modifierId);
