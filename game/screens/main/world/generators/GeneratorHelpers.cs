namespace Vessick.Presentation;

/// <summary>What a room's buy button offers now.</summary>
public enum GeneratorBuyButtonState
{
    UnitsAffordable = 0,
    UnitsUnaffordable = 1,
    GeneratorAffordable = 2,
    GeneratorUnaffordable = 3,
}

/// <summary>What a room's buy button has to offer now.</summary>
public static class GeneratorHelpers
{
    /// <summary>How many units the player can pay for: up to the next unit target, and without a limit after the last one.</summary>
    public static int GetAffordableUnits(IGeneratorEntity generatorEntity)
    {
        if (!generatorEntity.CanIncrementGeneratorUnit(1))
            return 0;
        return generatorEntity.HasReachedAllUnitTargets()
            ? generatorEntity.GetMaxAffordableUnits(applyModifiers: true, maxCap: -1)
            : generatorEntity.GetAffordableUnitsToNextTarget(applyModifiers: true);
    }

    public static GeneratorBuyButtonState GetBuyButtonState(IGeneratorEntity generatorEntity) =>
        generatorEntity.IsBought()
            ? StateForUnits(GetAffordableUnits(generatorEntity))
            : generatorEntity.CanBuy() ? GeneratorBuyButtonState.GeneratorAffordable : GeneratorBuyButtonState.GeneratorUnaffordable;

    public static GeneratorBuyButtonState StateForUnits(int affordableUnits) =>
        affordableUnits >= 1 ? GeneratorBuyButtonState.UnitsAffordable : GeneratorBuyButtonState.UnitsUnaffordable;

    public static bool HasReachedAllUnitTargets(this IGeneratorEntity generatorEntity) =>
        generatorEntity.generatorEntitySavedData.generatorUnitTargetHit == generatorEntity.generatorUnitTargetSequence.generatorUnitTargets.Length;
}
