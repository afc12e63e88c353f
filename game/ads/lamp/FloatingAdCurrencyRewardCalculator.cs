namespace Vessick.Simulation;

/// <summary>Works out what a caught lamp carries: of the game currency, some seconds of what the tower earns.</summary>
public class FloatingAdCurrencyRewardCalculator(
    bool hasActiveAutomatedGenerator, long endTimestamp, IGeneratorEntity? highestEarningGenerator, ICurrency gameCurrency, IProjectionService projectionService)
{
    public CurrencyAmount ConvertFloatingAdRewardToCurrencyAmount(FloatingAdReward reward, string currencyId) => new(
        currencyId,
        currencyId != gameCurrency.instanceId ? reward.rewardAmount
        : hasActiveAutomatedGenerator ? projectionService.GetProjectedEarnings(gameCurrency, endTimestamp, refreshPayout: true).currencyAmount
        : highestEarningGenerator is null ? reward.rewardFallbackAmount
        : highestEarningGenerator.payoutAmountPerMillisecond * reward.rewardAmount * 1000,
        false);
}
