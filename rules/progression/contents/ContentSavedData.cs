namespace Plovent.Implementation;

/// <summary>Where the player stands in a content.</summary>
[Record]
public class ContentSavedData : BaseSavedData, IContentSavedData
{
    [Stored] private bool _hasStarted;
    [Stored, WaitStart] private long _lastSoftCurrencyAdOffer;
    [Stored] private List<string> _singlePurchaseItemsPurchased = [];
    [Stored] private string _currentStageId = "";
    [Stored] private List<OwedAdReward> _owedAdRewards = [];

    public ContentSavedData() { }

    public ContentSavedData(string savedId) : base(savedId) { }

    /// <summary>Whether the player has received the content's initial currencies.</summary>
    public bool hasStarted
    {
        get => _hasStarted;
        set
        {
            _hasStarted = value;
            Save();
        }
    }

    /// <summary>Empty before the first stage is chosen.</summary>
    public string currentStageId
    {
        get => _currentStageId;
        set
        {
            _currentStageId = value;
            Save();
        }
    }

    public long lastSoftCurrencyAdOffer
    {
        get => _lastSoftCurrencyAdOffer;
        set
        {
            _lastSoftCurrencyAdOffer = value;
            Save();
        }
    }

    public IReadOnlyList<OwedAdReward> owedAdRewards => _owedAdRewards;

    public void OweAdReward(OwedAdReward reward)
    {
        _owedAdRewards.Add(reward);
        Save();
    }

    public bool SettleAdReward(OwedAdReward reward)
    {
        if (!_owedAdRewards.Remove(reward))
            return false;
        Save();
        return true;
    }

    public void MarkItemAsPurchased(string itemId)
    {
        _singlePurchaseItemsPurchased.Add(itemId);
        Save();
    }

    public bool HasItemBeenPurchased(string itemId) => _singlePurchaseItemsPurchased.Contains(itemId);

    /// <summary>Keeps the time of the last ad offer, so that a reset does not bring a new one.</summary>
    public override void Reset()
    {
        _hasStarted = false;
        _currentStageId = "";
        _singlePurchaseItemsPurchased.Clear();
        _owedAdRewards.Clear();
        base.Reset();
    }
}

/// <summary>Adds the trade on offer, so that it is the same after a restart.</summary>
[Record]
public class StandardContentSavedData : ContentSavedData, IStandardContentSavedData
{
    [Stored] private string _activeTradeId = "";
    [Stored] private CurrencyAmount _inputCurrencyAmount;
    [Stored] private CurrencyAmount _outputCurrencyAmount;
    [Stored, WaitStart] private long _lastActiveTradeDeactivationTime;
    [Stored, WaitStart] private long _lastCardRefreshTime;

    public StandardContentSavedData() { }

    public StandardContentSavedData(string savedId) : base(savedId) { }

    public string activeTradeId => _activeTradeId;
    public CurrencyAmount tradeInputCurrencyAmount => _inputCurrencyAmount;
    public CurrencyAmount tradeOutputCurrencyAmount => _outputCurrencyAmount;
    public long lastActiveTradeDeactivationTime => _lastActiveTradeDeactivationTime;
    public long lastCardRefreshTime => _lastCardRefreshTime;

    public void Activate(ITrade trade)
    {
        _activeTradeId = trade.staticDataId;
        _inputCurrencyAmount = WithoutAvailability(trade.inputCurrencyAmount);
        _outputCurrencyAmount = WithoutAvailability(trade.outputCurrencyAmount);
        Save();
    }

    public void Deactivate(long endTimestamp)
    {
        ClearTrade();
        _lastActiveTradeDeactivationTime = endTimestamp;
        Save();
    }

    public void SetStoreRefreshTime(long timestamp)
    {
        _lastCardRefreshTime = timestamp;
        Save();
    }

    /// <summary>The first trade and the first store refresh come one whole wait after the first visit.</summary>
    public override bool Deserialize(out ISavedData savedData)
    {
        if (base.Deserialize(out savedData))
            return true;
        _lastActiveTradeDeactivationTime = _lastCardRefreshTime = timerService.gameTimestamp;
        return false;
    }

    public override void Reset()
    {
        ClearTrade();
        _lastCardRefreshTime = 0;
        base.Reset();
    }

    private static CurrencyAmount WithoutAvailability(CurrencyAmount amount) => new(amount.currencyId, amount.currencyAmount);

    private void ClearTrade()
    {
        _activeTradeId = "";
        _inputCurrencyAmount = default;
        _outputCurrencyAmount = default;
    }
}
