using System.Globalization;

namespace Plovent.Implementation;

/// <summary>A quantity the player holds. Balances are never clamped: whoever spends asks first.</summary>
public class Currency(string instanceId, string staticDataId) : ICurrency
{
    public const double DEFAULT_PAYOUT_AMOUNT = 1;

    protected ICurrencyData _currencyData = null!;
    protected ICurrencySavedData _currencySavedData = null!;
    protected ITagData[] _tagDatas = [];
    protected IRarityData? _rarityData;
    protected IActionService _actionService = null!;

    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual ICurrencyData currencyData => _currencyData;
    public virtual IPayoutEntityData? payoutEntityData => _currencyData;
    public virtual ICurrencySavedData currencySavedData => _currencySavedData;
    public virtual IUnlockableSavedData unlockableSavedData => _currencySavedData;

    /// <summary>The tags of its data, and its rarity last.</summary>
    public virtual ITagData[] tagDatas => _tagDatas;

    public virtual IRarityData? rarityData => _rarityData;
    public virtual bool obtained => _currencySavedData.obtained;
    public virtual bool available => _currencySavedData.available;
    public double payoutAmount => DEFAULT_PAYOUT_AMOUNT;

    public virtual void Inject(IResolver resolver)
    {
        _currencyData = resolver.Resolve<ICurrencyData>(staticDataId);
        _currencySavedData = resolver.Resolve<ICurrencySavedData>(instanceId);
        _rarityData = _currencyData.rarityId.Length > 0 ? resolver.Resolve<IRarityData>(_currencyData.rarityId) : null;
        ITagData[] tags = _currencyData.tagIds.Length > 0 ? resolver.ResolveAll<ITagData>(_currencyData.tagIds) : [];
        _tagDatas = _rarityData == null ? tags : [.. tags, _rarityData];
        _actionService = resolver.Resolve<IActionService>();
    }

    public virtual void Initialize()
    {
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _currencyData = null!;
        _currencySavedData = null!;
        _tagDatas = [];
        _rarityData = null;
        _actionService = null!;
    }

    public virtual double Get() => _currencySavedData.amount;

    public void Add(double amount, string source, string subsource, string details, string transactionId, bool directionIn = true)
    {
        Log.Detail(string.Create(CultureInfo.InvariantCulture, $"EARNED ITEM {amount} {_currencyData.id}"));
        var oldValue = Get();
        Store(oldValue + amount);
        SendCurrencyChangedAction(oldValue, amount, source, subsource, details, transactionId, directionIn);
    }

    public void Remove(double amount, string source, string subsource, string details, string transactionId) =>
        Add(-amount, source, subsource, details, transactionId, false);

    public void Set(double amount, string source, string subsource, string details, string transactionId)
    {
        var oldValue = Get();
        Store(amount);
        SendCurrencyChangedAction(oldValue, amount - oldValue, source, subsource, details, transactionId, oldValue < amount);
    }

    public virtual void Add(double amount, IPayoutAnalyticsContext? payoutAnalyticsContext) => Add(amount, "", "", "", "");

    public virtual void Remove(double amount, IPayoutAnalyticsContext? payoutAnalyticsContext) => Remove(amount, "", "", "", "");

    public virtual void Set(double amount, IPayoutAnalyticsContext? payoutAnalyticsContext) => Set(amount, "", "", "", "");

    public virtual double GetExchangeValue()
    {
        var value = _currencyData.customExchangeValue;
        if (value <= 0 && _rarityData != null)
            value = _rarityData.defaultExchangeValue;
        if (!(value > 0))
            PloventLog.LogException(new CurrencyException(this, $"Exchange value must greater than 0, currently {value}"));
        return value;
    }

    public virtual void SetAvailability(bool isAvailable)
    {
        if (available == isAvailable)
            return;
        _currencySavedData.SetAvailability(isAvailable);
        var action = _actionService.Get<CurrencyAvailableAction>();
        action.currency = this;
        action.available = available;
        _actionService.Dispatch(action, this);
    }

    public virtual void SetObtained(bool isObtained)
    {
        if (obtained == isObtained)
            return;
        _currencySavedData.SetObtained(isObtained);
        var action = _actionService.Get<CurrencyObtainedAction>();
        action.currency = this;
        action.obtained = obtained;
        _actionService.Dispatch(action, this);
    }

    public virtual CurrencyAmount[] CalculatePayouts() => [new CurrencyAmount(staticDataId, payoutAmount)];

    protected virtual void SendCurrencyChangedAction(
        double oldValue, double difference, string source, string subsource, string details, string transactionId, bool directionIn)
    {
        var action = _actionService.Get<CurrencyChangedAction>();
        action.currency = this;
        action.oldValue = oldValue;
        action.newValue = Get();
        action.difference = difference;
        action.source = source;
        action.subsource = subsource;
        action.details = details;
        action.transactionId = transactionId;
        action.directionIn = directionIn;
        _actionService.Dispatch(action, this);
    }

    private void Store(double amount)
    {
        _currencySavedData.SetAmount(amount);
        SetObtained(true);
    }
}

/// <summary>A fault around a currency. Reported, not thrown.</summary>
public class CurrencyException : Exception
{
    public readonly ICurrency? currency;

    public CurrencyException(string message) : base(message) { }

    public CurrencyException(ICurrency currency, string message) : base(message) => this.currency = currency;

    public CurrencyException(string message, Exception innerException) : base(message, innerException) { }
}

public class CurrencyNotFoundException(string message) : CurrencyException(message);
