namespace Plovent.Implementation;

/// <summary>An amount given for another. Never dispatched as itself.</summary>
public abstract class ExchangeAction : GoalAction
{
    public abstract CurrencyAmount inputAmount { get; }
    public abstract CurrencyAmount outputAmount { get; }
}

/// <summary>Takes one amount from the player and gives another. Whoever sends it has checked that the player can pay.</summary>
public class MakeExchangeStateAction : ExchangeAction, IStateAction
{
    private CurrencyAmount _inputAmount;
    private CurrencyAmount _outputAmount;
    private ICurrencyService _currencyService = null!;

    public override CurrencyAmount inputAmount => _inputAmount;
    public override CurrencyAmount outputAmount => _outputAmount;

    public void Inject(IResolver resolver) => _currencyService = resolver.Resolve<ICurrencyService>();

    public void Initialize(CurrencyAmount inputAmount, CurrencyAmount outputAmount)
    {
        _inputAmount = inputAmount;
        _outputAmount = outputAmount;
    }

    public void Apply()
    {
        _currencyService.RemoveCurrencyAmount(_inputAmount, "", "trade", "", "");
        _currencyService.AddCurrencyAmount(_outputAmount, "", "trade", "", "");
    }

    public override void ResetAction()
    {
        base.ResetAction();
        _inputAmount.Cleanup();
        _outputAmount.Cleanup();
    }
}
