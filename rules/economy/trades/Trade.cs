/*
 * Offers an exchange of one currency for another. CalculateCurrencyAmounts lists the pairs that
 * are possible now, draws one by seed and stores both amounts; MakeTrade checks the stored amounts
 * again, dispatches the exchange and then the acceptance, while DeclineTrade only announces the
 * refusal. Both the draw and the check go through IsInputValid and IsOutputValid, so a rule
 * changed there applies to both. Inject must run first, and Cleanup releases what it fetched.
 */
namespace Plovent.Implementation;

/// <summary>Draws its two currencies among those the player can use, and exchanges them when the player agrees.</summary>
public class Trade(string instanceId, string staticDataId) : ITrade
{
    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private ITradeData _tradeData = null!;
    private ITagData[] _inputCurrencyTagDatas = [];
    private ITagData[] _outputCurrencyTagDatas = [];
    private CurrencyAmount _inputCurrencyAmount;
    private CurrencyAmount _outputCurrencyAmount;
    private IActionService? _actionService;
    private ICurrencyService _currencyService = null!;
    private IRandomService _randomService = null!;
    private ITagService _tagService = null!;
    private IExchangeRateMultiplier _exchangeRateMultiplier = null!;

    public virtual string instanceId => _instanceId;
    public virtual string staticDataId => _staticDataId;
    public virtual ITradeData tradeData => _tradeData;
    public virtual ITagData[] inputCurrencyTagDatas => _inputCurrencyTagDatas;
    public virtual ITagData[] outputCurrencyTagDatas => _outputCurrencyTagDatas;
    public virtual CurrencyAmount inputCurrencyAmount => _inputCurrencyAmount;
    public virtual CurrencyAmount outputCurrencyAmount => _outputCurrencyAmount;

    public virtual void Inject(IResolver resolver)
    {
        // Comes first, since the multiplier and both tag lists are looked up by ids from it.
        _tradeData = resolver.Resolve<ITradeData>(staticDataId);
        _actionService = resolver.Resolve<IActionService>();
        _currencyService = resolver.Resolve<ICurrencyService>();
        _randomService = resolver.Resolve<IRandomService>();
        _tagService = resolver.Resolve<ITagService>();
        // Loaded by this trade, so Cleanup has to unload it again.
        _exchangeRateMultiplier = resolver.Resolve<IEntityLoaderService>()
            .LoadEntity<IExchangeRateMultiplier, IExchangeRateMultiplierData>(_tradeData.exchangeRateMultiplierId);
        _inputCurrencyTagDatas = resolver.ResolveAll<ITagData>(_tradeData.inputCurrencyTagIds);
        _outputCurrencyTagDatas = resolver.ResolveAll<ITagData>(_tradeData.outputCurrencyTagIds);
    }

    /// <summary>
    /// A trade without tags on one side is logged and stays in place; nothing is thrown.
    /// </summary>
    public virtual void Initialize()
    {
        if (_inputCurrencyTagDatas.Length == 0)
            PloventLog.LogException(new TradeException($"Invalid set of input currency tags specified for Trade Id<b>{instanceId}</b>"));
        if (_outputCurrencyTagDatas.Length == 0)
            PloventLog.LogException(new TradeException($"Invalid set of output currency tags specified for Trade Id<b>{instanceId}</b>"));
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _inputCurrencyTagDatas = [];
        _outputCurrencyTagDatas = [];
        _inputCurrencyAmount.Cleanup();
        _outputCurrencyAmount.Cleanup();
        // The unload needs the reference, so the field is cleared after it.
        entityLoaderService.UnloadEntity(_exchangeRateMultiplier);
        _exchangeRateMultiplier = null!;
        _actionService = null;
        _currencyService = null!;
        _randomService = null!;
        _tagService = null!;
        _tradeData = null!;
    }

    /// <summary>
    /// Returns false when no pair fits, and then leaves both stored amounts as they were. The same
    /// seed gives the same pair only while the list of pairs is the same, as the draw is an index
    /// into it.
    /// </summary>
    public virtual bool CalculateCurrencyAmounts(int randomSeed)
    {
        var combos = GetEligibleTradeCombos();
        if (combos.Count == 0)
            return false;
        var (input, output) = combos[_randomService.GetRandomInt(0, combos.Count, randomSeed)];
        // Rounds up, so a fraction is never lost to the player: 10 of the input at a rate of 0.25
        // makes 2.5 and pays 3.
        var outputAmount = Math.Ceiling(_tradeData.inputAmount * _exchangeRateMultiplier.GetRate(input, output));
        SetInputCurrencyAmount(new CurrencyAmount(input.instanceId, _tradeData.inputAmount));
        SetOutputCurrencyAmount(new CurrencyAmount(output.instanceId, outputAmount));
        return true;
    }

    /// <summary>
    /// Builds a CurrencyAmount of its own, so the later Cleanup does not touch the caller's.
    /// </summary>
    public virtual void SetInputCurrencyAmount(CurrencyAmount currencyAmount) =>
        _inputCurrencyAmount = new CurrencyAmount(currencyAmount.currencyId, currencyAmount.currencyAmount);

    public virtual void SetOutputCurrencyAmount(CurrencyAmount currencyAmount) =>
        _outputCurrencyAmount = new CurrencyAmount(currencyAmount.currencyId, currencyAmount.currencyAmount);

    /// <summary>
    /// The balance or the availability may have changed since the draw, so the input is tested
    /// again with its amount. For the output only the currency has to be usable.
    /// </summary>
    public virtual bool IsValid() => IsInputValid(_inputCurrencyAmount) && IsOutputValid(_outputCurrencyAmount.currencyId);

    /// <summary>
    /// Builds the whole list, log entries included, but draws nothing and leaves the amounts alone.
    /// </summary>
    public virtual bool HasEligibleTradeCombos() => GetEligibleTradeCombos().Count > 0;

    public virtual bool MakeTrade()
    {
        if (!IsValid())
        {
            PloventLog.LogWarning($"Invalid attempt to call MakeTrade() on Trade id {instanceId}");
            return false;
        }
        var exchange = _actionService!.Get<MakeExchangeStateAction>();
        exchange.Initialize(_inputCurrencyAmount, _outputCurrencyAmount);
        // The exchange goes out before TradeAcceptedAction, so that listeners to the acceptance
        // find the new balances.
        _actionService.Dispatch(exchange);
        var accepted = _actionService.Get<TradeAcceptedAction>();
        accepted.trade = this;
        _actionService.Dispatch(accepted, this);
        return true;
    }

    public virtual void DeclineTrade()
    {
        // The field is null before Inject and after Cleanup.
        if (_actionService == null)
        {
            PloventLog.LogError("action service is null, yet DeclineTrade function in Trade requires it.");
            return;
        }
        var declined = _actionService.Get<TradeDeclinedAction>();
        declined.trade = this;
        _actionService.Dispatch(declined);
    }

    protected virtual ICurrency[] GetValidInputCurrencies()
    {
        // Tests each currency with the amount from the settings, because the stored amount is set
        // only after the draw.
        var currencies = Array.FindAll(_tagService.GetTaggedEntitiesWithTags<ICurrency>(_inputCurrencyTagDatas, true),
            currency => IsInputValid(new CurrencyAmount(currency.instanceId, _tradeData.inputAmount)));
        if (currencies.Length == 0)
            PloventLog.Log($"No currently valid input Currencies found for Trade Id <b>{instanceId}</b>.");
        return currencies;
    }

    protected virtual ICurrency[] GetValidOutputCurrencies()
    {
        var currencies = Array.FindAll(_tagService.GetTaggedEntitiesWithTags<ICurrency>(_outputCurrencyTagDatas, true),
            currency => IsOutputValid(currency.instanceId));
        if (currencies.Length == 0)
            PloventLog.Log($"No currently valid output Currencies found for Trade Id <b>{instanceId}</b>.");
        return currencies;
    }

    /// <summary>
    /// An amount of 0 passes, a negative one does not. The currency check comes before CanPay,
    /// which therefore never gets an empty id from here.
    /// </summary>
    protected virtual bool IsInputValid(CurrencyAmount currencyAmount) =>
        currencyAmount.currencyAmount >= 0 && IsCurrencyAvailableAndObtained(currencyAmount.currencyId)
        && _currencyService.CanPay(currencyAmount.currencyId, currencyAmount.currencyAmount);

    protected virtual bool IsOutputValid(string? currencyId) => IsCurrencyAvailableAndObtained(currencyId);

    protected virtual bool IsCurrencyAvailableAndObtained(string? currencyId) =>
        !string.IsNullOrEmpty(currencyId) && _currencyService.GetCurrency(currencyId) is { obtained: true, available: true };

    /// <summary>Every input with every output, but no currency for itself.</summary>
    private List<(ICurrency Input, ICurrency Output)> GetEligibleTradeCombos()
    {
        var combos = new List<(ICurrency, ICurrency)>();
        // Fetched once outside the loop, as each call searches the tags and may log. With inputs A
        // and B and outputs B and C the pairs are A-B, A-C and B-C; B-B is dropped.
        var outputs = GetValidOutputCurrencies();
        foreach (var input in GetValidInputCurrencies())
            foreach (var output in outputs)
                if (input.instanceId != output.instanceId)
                    combos.Add((input, output));
        // Can also happen when both sides have a currency, if it is the same single one.
        if (combos.Count == 0)
            PloventLog.Log($"No valid combination of input and output Currencies found for Trade Id <b>{instanceId}</b>.");
        return combos;
    }
}
