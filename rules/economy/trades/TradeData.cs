namespace Plovent.Implementation;

/// <summary>What the trader may ask for and give, told by tags.</summary>
[Record]
public class TradeData : ITradeData
{
    [Stored] private string _id = "";
    [Stored, GuidReference(typeof(ITagData))] private string[] _inputCurrencyTagIds = [];
    [Stored, GuidReference(typeof(ITagData))] private string[] _outputCurrencyTagIds = [];
    [Stored, GuidReference(typeof(IExchangeRateMultiplierData))] private string _exchangeRateMultiplierId = "";
    [Stored] private double _inputAmount;

    public TradeData()
    {
    }

    public TradeData(string id, string[] inputCurrencyTagIds, string[] outputCurrencyTagIds, string exchangeRateMultiplierId, double inputAmount)
    {
        _id = id;
        _inputCurrencyTagIds = inputCurrencyTagIds;
        _outputCurrencyTagIds = outputCurrencyTagIds;
        _exchangeRateMultiplierId = exchangeRateMultiplierId;
        _inputAmount = inputAmount;
    }

    public string id => _id;
    public string[] inputCurrencyTagIds => _inputCurrencyTagIds;
    public string[] outputCurrencyTagIds => _outputCurrencyTagIds;
    public string exchangeRateMultiplierId => _exchangeRateMultiplierId;
    public double inputAmount => _inputAmount;

    public IEntity CreateEntity(string instanceId) => new Trade(instanceId, _id);
}

[Record]
public class TradeDataAsset : RecordAsset<TradeData>;
