namespace Plovent.Implementation;

/// <summary>Something happened to a trade. Not delivered to listeners of this class itself.</summary>
public abstract class TradeAction : EntityAction
{
    public ITrade trade
    {
        get => (ITrade)entity;
        set => entity = value;
    }
}

/// <summary>The player took the offer; the balances have changed.</summary>
public class TradeAcceptedAction : TradeAction;

public class TradeDeclinedAction : TradeAction;

/// <summary>A fault around trades. Reported, not thrown.</summary>
public class TradeException : Exception
{
    public readonly ITrade? trade;

    public TradeException(string message) : base(message) { }

    public TradeException(ITrade trade, string message) : base(message) => this.trade = trade;

    public TradeException(string message, Exception innerException) : base(message, innerException) { }
}

public class TradeNotFoundException(string message) : TradeException(message);
