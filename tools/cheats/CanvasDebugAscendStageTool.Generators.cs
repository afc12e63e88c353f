/*
 * Drives the generators of a stage to a wanted state by supplying whatever each step costs. Most
 * steps go through GetBought, which finds a generator and buys it if needed, after Meet has raised
 * the required cards and CollectCurrency has supplied the price. Raise does the same for units.
 * Methods that work on several generators walk _stage.generatorEntities in order and stop when
 * their count is reached.
 */
namespace Plovent.Tools;

/// <summary>The steps that are about generators.</summary>
public partial class CanvasDebugAscendStageTool
{
    /// <summary>Answers whether it ended automated.</summary>
    protected virtual bool AutomateGenerator(string generatorId)
    {
        // Null means only that no generator has this id. After a failed purchase GetBought still
        // returns the generator, so the later checks remain necessary.
        if (GetBought(generatorId) is not { generatorBalanceData: var balance } generator)
            return false;
        if (!generator.CanAutomate())
        {
            Meet(balance.upgradeableCurrencyAutomationRequirements);
            CollectCurrency(balance.automateCurrencyId, generator.costToAutomate);
        }

        // Asked again because the cards and currency just supplied may have changed the answer.
        if (!generator.CanAutomate())
        {
            PloventLog.LogWarning("Could not automate Generator: " + generatorId);
            return false;
        }

        generator.Automate();
        return true;
    }

    protected virtual void AutomateGenerators(int amount)
    {
        var automated = 0;
        // Generators already automated count too: with an amount of 3 and two automated ones met
        // first, only one more is automated.
        foreach (var generator in _stage.generatorEntities)
            if ((generator.IsAutomated() || AutomateGenerator(generator.generatorData.id)) && ++automated == amount)
                return;
    }

    protected virtual void BuyGenerator(string generatorId) => GetBought(generatorId);

    protected virtual void CollectFromGenerator(string generatorId, int amount)
    {
        if (GetBought(generatorId) is not { } generator)
            return;
        for (var i = 0; i < amount; i++)
        {
            // Moving to the waiting state makes a generator collectable without its timer running
            // out; this is repeated for each of the single collections.
            if (!generator.CanCollect())
                generator.ChangeState<IWaitToCollectState>();
            generator.Collect(1);
        }
    }

    /// <summary>Raises one generator; answers the units added.</summary>
    protected virtual int GetGeneratorUnits(string generatorId, int targetUnits) => GetBought(generatorId) is { } generator ? Raise(generator, targetUnits) : 0;

    /// <summary>Raises so many generators; answers the units added.</summary>
    protected virtual int GetGeneratorUnits(int numGenerators, int targetUnits)
    {
        // The total runs across generators. For one generator and a target of 10, units of 4 and 0
        // add 6 and then 10; the loop stops at 16, the first total to reach 10.
        var (added, done) = (0, 0);
        foreach (var generator in _stage.generatorEntities)
            if ((added += GetGeneratorUnits(generator.generatorData.id, targetUnits)) >= targetUnits && ++done == numGenerators)
                break;
        return added;
    }

    /// <summary>Raises generators until so many units were added, and answers how many.</summary>
    protected virtual int GetGeneratorUnits(int targetUnits) => GetGeneratorUnits(1, targetUnits);

    protected virtual void HitGeneratorUnitTargets(int amount)
    {
        var hits = 0;
        foreach (var generator in _stage.generatorEntities)
        {
            BuyGenerator(generator.generatorData.id);
            // Only targets that needed units count as hits. With 10 units, targets of 5, 25 and 50
            // and an amount of 2, the first is skipped and the other two end the run.
            foreach (var target in generator.generatorUnitTargetSequence.generatorUnitTargets)
                if (Raise(generator, target.generatorUnitAmount) > 0 && ++hits >= amount)
                    return;
        }
    }

    protected virtual IGeneratorEntity? GetGenerator(string generatorId)
    {
        var found = Array.Find(_stage.generatorEntities, generator => generator.generatorData.id == generatorId);
        if (found is null)
            PloventLog.LogWarning("Could not find Generator: " + generatorId);
        return found;
    }

    private IGeneratorEntity? GetBought(string generatorId)
    {
        var generator = GetGenerator(generatorId);
        if (generator is null || generator.IsBought())
            return generator;
        // Requirements and price are supplied before CanBuy is asked, since it decides whether the
        // purchase goes ahead.
        Meet(generator.generatorBalanceData.upgradeableCurrencyBuyRequirements);
        CollectCurrency(generator.generatorBalanceData.buyCurrencyId, generator.costToBuy);
        if (generator.CanBuy())
            generator.Buy();
        else
            PloventLog.LogWarning("Could not buy Generator: " + generatorId);
        return generator;
    }

    private void Meet(UpgradeableCurrencyRequirement[] requirements)
    {
        foreach (var requirement in requirements)
        {
            // The level is raised first, and the check below then covers a card that is still not
            // obtained.
            UpgradeCurrency(requirement.upgradeableCurrencyId, requirement.upgradeableCurrencyLevel);

            // Even nothing of a card counts as having obtained it.
            if (GetCard(requirement.upgradeableCurrencyId) is { obtained: false } card)
                CollectCurrency(card.instanceId, 0);
        }
    }

    private int Raise(IGeneratorEntity generator, int targetUnits)
    {
        // The target is a total, not an increase: from 4 units, a target of 10 adds 6. At or above
        // the target nothing is spent and the answer is 0.
        var missing = targetUnits - generator.generatorEntitySavedData.generatorUnit;
        if (missing <= 0)
            return 0;
        CollectCurrency(generator.generatorBalanceData.generatorUnitCurrencyId, generator.GetIncrementGeneratorUnitCost(missing, true));
        generator.IncrementGeneratorUnit(missing);
        return missing;
    }
}
