namespace Plovent.Framework;

/// <summary>Turns the worth of two currencies into a rate of exchange.</summary>
public interface IExchangeRateMultiplier : IEntity
{
    IExchangeRateMultiplierData exchangeRateMultiplierData { get; }

    /// <summary>How much of the output one unit of the input buys.</summary>
    double GetRate(IExchangeable inputExchangeable, IExchangeable outputExchangeable);
}

public interface IExchangeRateMultiplierData : IEntityData
{
    double multiplier { get; }
}
