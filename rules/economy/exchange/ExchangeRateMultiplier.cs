/*
 * Computes how much of one currency a unit of another buys: the ratio of their exchange values
 * times a stored factor. The record creates the entity and hands over its own id, by which Inject
 * resolves the record again, so a rate can be had only between Inject and Cleanup.
 */
namespace Plovent.Implementation;

/// <summary>A factor of the designers on the rate between two currencies.</summary>
[Record]
public class ExchangeRateMultiplierData : IExchangeRateMultiplierData
{
    [Stored] private string _id = "";
    [Stored] private double _multiplier;

    public ExchangeRateMultiplierData()
    {
    }

    public ExchangeRateMultiplierData(string id, double multiplier)
    {
        _id = id;
        _multiplier = multiplier;
    }

    public string id => _id;
    public double multiplier => _multiplier;

    public IEntity CreateEntity(string instanceId) => new ExchangeRateMultiplier(instanceId, _id);
}

/// <summary>Turns the worth of two currencies into a rate.</summary>
public class ExchangeRateMultiplier(string instanceId, string staticDataId) : IExchangeRateMultiplier
{
    private IExchangeRateMultiplierData _exchangeRateMultiplierData = null!;

    public string instanceId { get; } = instanceId;
    public string staticDataId { get; } = staticDataId;
    public IExchangeRateMultiplierData exchangeRateMultiplierData => _exchangeRateMultiplierData;

    public void Inject(IResolver resolver) => _exchangeRateMultiplierData = resolver.Resolve<IExchangeRateMultiplierData>(staticDataId);

    public void Initialize()
    {
    }

    public void Cleanup(IEntityLoaderService entityLoaderService) => _exchangeRateMultiplierData = null!;

    public double GetRate(IExchangeable inputExchangeable, IExchangeable outputExchangeable) =>
        GetRate(inputExchangeable.GetExchangeValue(), outputExchangeable.GetExchangeValue());

    public double GetRate(double inputExchangeValue, double outputExchangeValue)
    {
        // Doubles do not throw on division by zero but give infinity or NaN, which would spread
        // through later sums; a logged error and a rate of 0 stop that.
        if (outputExchangeValue == 0)
        {
            PloventLog.LogException(new ArgumentException("Invalid output currency exchange value of 0 passed to ExchangeRate.GetRate"));
            return 0;
        }
        // Values of 10 and 4 with a factor of 0.5 give 10 / 4 * 0.5 = 1.25.
        return inputExchangeValue / outputExchangeValue * _exchangeRateMultiplierData.multiplier;
    }
}

[Record]
public class ExchangeRateMultiplierDataAsset : RecordAsset<ExchangeRateMultiplierData>;
