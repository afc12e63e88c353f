namespace Vessick.Presentation;

/// <summary>
/// Works out how much hard currency buys what the next upgrade of a card still lacks. The answer is as old as the last
/// <see cref="RecalculateHardCurrencyExchange"/>.
/// </summary>
public class UpgradeRequirementsPurchaseHelper
{
    /// <summary>No amount of hard currency is enough.</summary>
    private const double Unpriced = double.MaxValue;

    private readonly List<Exchange> _exchanges = [];
    private ICurrency? _hardCurrency;
    private IEntityResolver? _entityResolver;
    private IExchangeRateMultiplier? _softCurrencyRateMultiplier;
    private IExchangeRateMultiplier? _upgradeableCurrencyRateMultiplier;
    private IUpgradeableCurrency? _upgradeableCurrency;

    public UpgradeRequirementsPurchaseHelper(IUpgradeableCurrency upgradeableCurrency, string hardCurrencyId, IUserSavedData userSavedData, IEntityResolver entityResolver)
    {
        _upgradeableCurrency = upgradeableCurrency;
        _entityResolver = entityResolver;
        if (entityResolver.Resolve<IContent>(userSavedData.contentInstanceId) is not IStandardContent content)
            return;
        _softCurrencyRateMultiplier = content.softCurrencyMissingResourcesMultiplier;
        _upgradeableCurrencyRateMultiplier = content.upgradeableCurrencyMissingResourcesMultiplier;
        if (string.IsNullOrEmpty(hardCurrencyId))
            Log.Info("Missing Resources Exchange will not be available as no Hard Currency id has been specified");
        else
            _hardCurrency = entityResolver.Resolve<ICurrency>(hardCurrencyId);
        if (_softCurrencyRateMultiplier is null)
            Log.Error("_softCurrencyRateMultiplier is null in UpgradeRequirementsPurchaseHelper.Constructor.");
        if (_upgradeableCurrencyRateMultiplier is null)
            Log.Error("_upgradeableCurrencyRateMultiplier is null in UpgradeRequirementsPurchaseHelper.Constructor.");
        RecalculateHardCurrencyExchange();
    }

    public ICurrency? HardCurrency => _hardCurrency;

    /// <summary>In the order of the requirements.</summary>
    public IReadOnlyList<Exchange> Exchanges => _exchanges;

    public double HardCurrencyAmountNeeded { get; private set; } = Unpriced;

    /// <summary>Whether hard currency can buy all that is missing.</summary>
    public bool HasPrice => HardCurrencyAmountNeeded < Unpriced;

    public bool HasExchangeData =>
        _softCurrencyRateMultiplier is not null && _upgradeableCurrencyRateMultiplier is not null && _hardCurrency is not null
        && _upgradeableCurrency is { obtained: true } card && card.GetLevelUpgradeData(card.level) is not null;

    public bool CanExchange() => HasExchangeData && HasPrice && CanExchange(HardCurrencyAmountNeeded, _hardCurrency!.Get());

    public static bool CanExchange(double required, double balance) => required <= balance;

    /// <summary>After anything that the price depends on has changed.</summary>
    public void RecalculateHardCurrencyExchange() => HardCurrencyAmountNeeded = CalculateHardCurrencyExchange();

    /// <summary>Lists the exchanges anew and answers what they cost together.</summary>
    public double CalculateHardCurrencyExchange()
    {
        _exchanges.Clear();
        var total = 0.0;
        foreach (var requirement in _upgradeableCurrency?.GetLevelUpgradeData(_upgradeableCurrency.level)?.upgradeRequirements ?? [])
        {
            var currency = _entityResolver!.Resolve<ICurrency>(requirement.requirementId)!;
            var missing = requirement.requiredAmount - currency.Get();
            if (missing <= 0)
                continue;
            // Who pays for a part of it would still not get the upgrade.
            if (GetExchangeCost(currency, missing) is not { } cost)
                return Unpriced;
            _exchanges.Add(new Exchange(new CurrencyAmount(_hardCurrency!.currencyData.id, cost), new CurrencyAmount(requirement.requirementId, missing)));
            total += cost;
        }
        return total;
    }

    public IExchangeRateMultiplier? GetExchangeRateMultiplier(ICurrency currency) =>
        currency is IUpgradeableCurrency ? _upgradeableCurrencyRateMultiplier : _softCurrencyRateMultiplier;

    /// <summary>In whole units; nothing for what has no price. What is worth nothing is not given away.</summary>
    public double? GetExchangeCost(ICurrency requiredCurrency, double missingAmount)
    {
        if (_hardCurrency is null || _hardCurrency.GetExchangeValue() <= 0 || requiredCurrency.GetExchangeValue() <= 0
            || GetExchangeRateMultiplier(requiredCurrency) is not { } multiplier)
            return null;
        return Math.Ceiling(multiplier.GetRate(requiredCurrency, _hardCurrency) * missingAmount);
    }

    /// <summary>Buys what is missing at the prices of this moment and upgrades the card; who cannot pay for all of it pays nothing.</summary>
    public void PurchaseRequirementsAndUpgrade(IActionService actionService)
    {
        RecalculateHardCurrencyExchange();
        if (CanExchange())
            PurchaseUpgradeRequirementsAction.ExchangeAndUpgrade(_upgradeableCurrency!, [.. _exchanges], actionService, this);
    }

    public void Cleanup()
    {
        _exchanges.Clear();
        (_hardCurrency, _entityResolver, _softCurrencyRateMultiplier, _upgradeableCurrencyRateMultiplier, _upgradeableCurrency) = (null, null, null, null, null);
    }
}
