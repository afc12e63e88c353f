namespace Marrowby.Systems
{
    /// <summary>Tells the kinds of currencies apart by their tags.</summary>
    public static class ICurrencyExtension
    {
        public static bool CurrencyHasTag(this ICurrency currency, string currencyTag)
        {
            foreach (var tag in currency.tagDatas)
                if (tag?.id == currencyTag)
                    return true;
            return false;
        }

        public static bool IsSoftCurrency(this ICurrency currency) => currency.CurrencyHasTag("shrd_tag_currency_soft");

        public static bool IsHardCurrency(this ICurrency currency) => currency.CurrencyHasTag("shrd_tag_currency_hard");

        public static bool IsTimeSkipCurrency(this ICurrency currency) => currency.CurrencyHasTag("shrd_tag_currency_timeskip");

        /// <summary>Bought with real money.</summary>
        public static bool IsIAPCurrency(this ICurrency currency) => currency.CurrencyHasTag("shrd_tag_currency_iap");

        /// <summary>What the rooms of a content earn.</summary>
        public static bool IsGameCurrency(this ICurrency currency) => currency.CurrencyHasTag("shrd_tag_currency_game");

        public static bool HasTimeSkipCurrency(this ICurrency? currency, ICurrencyService? currencyService) =>
            currency != null && currencyService != null && currencyService.CanPay(currency.instanceId, 1);

        /// <summary>Skipping time pays only where something collects by itself.</summary>
        public static bool CanActiveTimeSkip(this ICurrency? currency, IEntityResolver? entityResolver) =>
            entityResolver != null && entityResolver.ResolveAll<IGeneratorEntity>().HasActiveAutomatedGenerator();
    }

    public static class IGeneratorEntityExtensions
    {
        public static bool HasActiveAutomatedGenerator(this IGeneratorEntity[] generators) => Array.Exists(generators, generator => generator.IsAutomated());
    }
}

namespace Vessick.Common
{
    public static class CurrencyAmountExtensions
    {
        /// <summary>How long production needs for an amount, in whole seconds. False with -1 when it is there already or never will be.</summary>
        public static bool TryGetSecondsReachAmount(this CurrencyAmount targetCurrencyAmount, IProjectionService projectionService,
            ITimerService timerService, out double secondsReachTargetCurrencyAmount)
        {
            secondsReachTargetCurrencyAmount = -1;
            var start = timerService.gameTimestamp;
            var reached = projectionService.GetTimeToTargetAmount(targetCurrencyAmount, start, refreshPayout: true);
            if (reached == start || reached == long.MaxValue)
                return false;
            secondsReachTargetCurrencyAmount = Math.Truncate((TimerUtil.ToDateTime(reached) - TimerUtil.ToDateTime(start)).TotalSeconds);
            return secondsReachTargetCurrencyAmount != -1;
        }
    }
}

namespace Vessick.Simulation
{
    public static class CurrencyAmountExtensions
    {
        /// <summary>Adds up the amounts of each currency, in the order in which the currencies first come.</summary>
        public static CurrencyAmount[] ConcatenateDuplicates(this IEnumerable<CurrencyAmount> currencyAmounts) =>
        [
            .. currencyAmounts.Where(amount => !string.IsNullOrEmpty(amount.currencyId)).GroupBy(amount => amount.currencyId).Select(same =>
                new CurrencyAmount(same.Key, same.Sum(amount => amount.currencyAmount), same.Any(amount => amount.setAvailable))),
        ];

        /// <summary>Adds what was earned, and brings new currencies into play.</summary>
        public static void Grant(this ICurrencyService currencyService, CurrencyAmount[] payouts, string source, string subsource, string details, string transactionId)
        {
            foreach (var payout in payouts)
            {
                currencyService.AddCurrencyAmount(payout, source, subsource, details, transactionId);
                if (payout.setAvailable)
                    currencyService.GetCurrency(payout.currencyId)?.SetAvailability(true);
            }
        }
    }
}
