/*
 * Works out unit prices from the balance, the units owned and, if asked, the cost modifiers. Both
 * the total for a number of units and the largest affordable number add up single prices in a
 * loop, starting at the units now owned. Nothing is cached or changed here, so the time a call
 * takes grows with the number of units it counts.
 */
namespace Plovent.Implementation;

/// <summary>What units cost and how many the player can pay. Each unit is priced by itself: ask when something changed, not every frame.</summary>
public partial class GeneratorEntity
{
    /// <summary>Where counting stops when units cost nothing or the balance has no end.</summary>
    public const int MAX_UNITS_COUNTED = 10000;

    public double GetIncrementGeneratorUnitCost(int unitsToIncrease, bool applyModifiers, IModifier[]? excludedModifiers = null)
    {
        if (unitsToIncrease < 1)
        {
            PloventLog.LogException(new InvalidGeneratorUnitException(
                "Attempting to get the cost of an invalid generatorUnit value. Has the Generator been purchased?"));
            return 0;
        }
        var cost = 0.0;
        // Unit i is priced as if the i units before it were already bought. Once the sum is
        // infinite, further prices can't change the result, so the loop ends.
        for (var i = 0; i < unitsToIncrease && !double.IsInfinity(cost); i++)
            cost += GetSingleGeneratorUnitCost(_generatorEntitySavedData.generatorUnit + i, applyModifiers, excludedModifiers);
        // Keeps the result finite for the payment check: an overflowed sum becomes double.MaxValue
        // and NaN becomes 0.
        return double.IsNaN(cost) ? 0 : double.IsInfinity(cost) ? double.MaxValue : cost;
    }

    public int GetMaxAffordableUnits(bool applyModifiers, int maxCap, IModifier[]? excludedModifiers = null)
    {
        var amount = _currencyService.GetCurrencyAmount(_generatorBalanceData.generatorUnitCurrencyId);
        // The negated comparison also catches NaN, which amount < 0 would let through. A maxCap of
        // -1 means no limit from the caller, and anything lower gives 0.
        if (!(amount >= 0) || maxCap < -1)
            return 0;
        var cap = maxCap == -1 ? MAX_UNITS_COUNTED : Math.Min(maxCap, MAX_UNITS_COUNTED);
        var cost = 0.0;
        for (var units = 0; units < cap; units++)
        {
            cost += GetSingleGeneratorUnitCost(_generatorEntitySavedData.generatorUnit + units, applyModifiers, excludedModifiers);
            // The unit that breaks the budget isn't counted. With prices of 15, 18 and 22 and a
            // balance of 40, the sums are 15, 33 and 55, so the answer is 2.
            if (cost > amount)
                return units;
        }
        return cap;
    }

    public int GetAffordableUnitsToNextTarget(bool applyModifiers, IModifier[]? excludedModifiers = null)
    {
        var nextTarget = _generatorEntitySavedData.generatorUnitTargetHit;
        var targets = _generatorUnitTargetSequence.generatorUnitTargets;
        // With all targets reached there is nothing to aim for. Math.Max matters: with a target at
        // 25 and 26 units owned the difference is -1, which GetMaxAffordableUnits would read as no
        // limit.
        return nextTarget >= targets.Length
            ? 0
            : GetMaxAffordableUnits(applyModifiers, Math.Max(0, targets[nextTarget].generatorUnitAmount - _generatorEntitySavedData.generatorUnit), excludedModifiers);
    }

    /// <summary>The price of the unit that follows the units owned.</summary>
    protected virtual double GetSingleGeneratorUnitCost(int unit, bool applyModifiers, IModifier[]? excludedModifiers)
    {
        // The price is rounded up before modifiers act on it, so a modified price need not be a
        // whole number.
        var cost = GetSingleGeneratorUnitCost(_generatorBalanceData.baseGeneratorUnitCost, unit, _generatorBalanceData.rampingCoefficient);
        if (applyModifiers)
            _modifierService.ApplyModifiers<GeneratorUnitCostModifierFormula>(this, ref cost, excludedModifiers);
        return cost;
    }

    protected virtual double GetSingleGeneratorUnitCost(double baseCost, int unit, double rampingCoefficient)
    {
        // Here unit is the number already owned, at least 1. With a base cost of 10 and a
        // coefficient of 1.5, one owned unit gives 0.5 * 10 + 10 = 15, two give 0.5 * 15 + 10 =
        // 17.5, rounded up to 18, and three give 21.25, rounded up to 22.
        if (unit >= 1)
            return Math.Ceiling((rampingCoefficient - 1) * (Math.Pow(rampingCoefficient, unit - 1) * baseCost) + baseCost);
        PloventLog.LogException(new InvalidGeneratorUnitException("Attempting to get increment progression cost when the current generator unit is 0"));
        return 0;
    }
}
