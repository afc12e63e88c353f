namespace Tembrel.Implementation;

/// <summary>A currency whose units each skip a stretch of production.</summary>
[Record]
public class TimeSkipCurrencyData : CurrencyData, ITimeSkipCurrencyData
{
    [Stored] private double _secondsToSkip;

    public TimeSkipCurrencyData()
    {
    }

    public TimeSkipCurrencyData(string id, double secondsToSkip, string? rarityId = null, string[]? tagIds = null, bool isContentSpecific = true, double customExchangeValue = 0)
        : base(id, rarityId, tagIds, isContentSpecific, customExchangeValue) => _secondsToSkip = secondsToSkip;

    public double secondsToSkip => _secondsToSkip;

    public override IEntity CreateEntity(string instanceId) => new TimeSkipCurrency(instanceId, id);

    public override ISavedData CreateSavedData(string savedId) => new TimeSkipCurrencySavedData(savedId);
}

[Record]
public class TimeSkipCurrencyDataAsset : RecordAsset<TimeSkipCurrencyData>
{
    public double secondsToSkip => data.secondsToSkip;
}
