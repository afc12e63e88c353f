namespace Vessick.Presentation
{
    /// <summary>How near a room is to its next unit target.</summary>
    public static class GeneratorEntityExtensions
    {
        /// <summary>The way to the next unit target after so many more units, 0 to 1; 1 when they would pass it or none is left.</summary>
        public static float CalculateGeneratorUnitTargetProgress(this IGeneratorEntity generatorEntity, int affordableUnits)
        {
            var savedData = generatorEntity.generatorEntitySavedData;
            var sequence = generatorEntity.generatorUnitTargetSequence;
            var units = savedData.generatorUnit + affordableUnits;
            var hits = savedData.generatorUnitTargetHit;
            return hits < sequence.GetGeneratorUnitTargetIndex(units) || hits >= sequence.generatorUnitTargets.Length ? 1 : sequence.GetProgression(units);
        }

        public static bool CanReachNextUnitMilestoneTarget(this IGeneratorEntity generatorEntity) =>
            generatorEntity.CalculateGeneratorUnitTargetProgress(GeneratorHelpers.GetAffordableUnits(generatorEntity)) >= 1;
    }
}

namespace Vessick.Common
{
    /// <summary>Which hands belong to which room.</summary>
    public static class GeneratorExtensions
    {
        public static IUpgradeableCurrency[] GetWorkers(this IGeneratorEntity generatorEntity, IModifierService modifierService, ITagService tagService) =>
            Array.ConvertAll(generatorEntity.GetWorkersAsModifiers(modifierService, tagService), static worker => (IUpgradeableCurrency)worker);

        public static IModifier[] GetWorkersAsModifiers(this IGeneratorEntity generatorEntity, IModifierService modifierService, ITagService tagService) =>
            Array.FindAll(modifierService.GetModifiersAffectingModifiable(generatorEntity), modifier => modifier.IsModifierWorker(tagService));

        /// <summary>A hand of one room, as against a prize or somebody who helps all rooms.</summary>
        public static bool IsModifierWorker(this IModifier modifier, ITagService tagService) =>
            modifier is IUpgradeableCurrency card
            && tagService.ContainsTag(card.tagDatas, "shrd_tag_associate")
            && !tagService.ContainsTag(card.tagDatas, "shrd_tag_prize")
            && card.upgradeableCurrencyData.modifierDatas is [{ affectAll: false }, ..]
            && !card.IsPrizeCharacter;

        public static bool IsAssociatedWorker(
            this IGeneratorEntity generatorEntity, IUpgradeableCurrency worker, IModifierService modifierService, ITagService tagService) =>
            Array.Exists(generatorEntity.GetWorkers(modifierService, tagService), card => card.instanceId == worker.instanceId);

        /// <summary>The room whose own card this is.</summary>
        public static IGeneratorEntity? GetGeneratorOfCard(this IEntityResolver entityResolver, string cardId) => Array.Find(
            entityResolver.ResolveAll<IGeneratorEntity>(),
            generator => generator.generatorData?.associatedUpgradeableCurrencyIds is [var own, ..] && own == cardId);

        /// <summary>The room that a hand works in.</summary>
        public static IGeneratorEntity? GetGenerator(this IUpgradeableCurrency upgradeableCurrency, IEntityResolver entityResolver) =>
            upgradeableCurrency.upgradeableCurrencyData.modifierDatas is [var first, ..]
                ? Array.Find(entityResolver.ResolveAll<IGeneratorEntity>(), generator => generator.generatorData.id == first.modifiableId)
                : null;
    }

    /// <summary>Which room to remind the player of, and what is still missing for it.</summary>
    public static class IGeneratorEntityExtensions
    {
        public static bool TryGetCheapestUnpurchasedGenerator(this IGeneratorEntity[] generators, out IGeneratorEntity? cheapestGenerator) =>
            (cheapestGenerator = generators.Where(generator => !generator.IsBought()).MinBy(generator => generator.costToBuy)) is not null;

        public static bool TryGetPurchasedUnautomatedGenerators(this IGeneratorEntity[] generators, out List<IGeneratorEntity> unautomatedGenerators) =>
            (unautomatedGenerators = [.. generators.Where(generator => generator.IsBought() && !generator.IsAutomated())]).Count > 0;

        /// <summary>The cheapest room that only money keeps from collecting by itself.</summary>
        public static bool TryGetCheapestGenToAutomateWithCurrency(this IGeneratorEntity[] generators, out IGeneratorEntity? cheapestGenerator)
        {
            generators.TryGetPurchasedUnautomatedGenerators(out var unautomated);
            cheapestGenerator = unautomated
                .Where(generator => generator.MeetsAutomationUnlockRequirements() && !generator.CanAutomate())
                .MinBy(generator => generator.costToAutomate);
            return cheapestGenerator is not null;
        }

        /// <summary>What is missing to buy the room; below 0 when there is more than enough.</summary>
        public static CurrencyAmount GetCurrencyAmountToUnlock(this IGeneratorEntity generator, ICurrencyService currencyService) =>
            Missing(generator.generatorBalanceData.generatorUnitCurrencyId, generator.costToBuy, currencyService);

        public static CurrencyAmount GetCurrencyAmountToAutomate(this IGeneratorEntity generator, ICurrencyService currencyService) =>
            Missing(generator.generatorBalanceData.automateCurrencyId, generator.costToAutomate, currencyService);

        private static CurrencyAmount Missing(string currencyId, double cost, ICurrencyService currencyService) =>
            new(currencyId, cost - currencyService.GetCurrencyAmount(currencyId), setAvailable: true);
    }
}
