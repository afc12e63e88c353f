namespace Plovent.Framework;

/// <summary>An offer to give a fixed amount of one currency for an amount of another, both drawn by tags.</summary>
public interface ITrade : IEntity
{
    ITagData[] inputCurrencyTagDatas { get; }
    ITagData[] outputCurrencyTagDatas { get; }
    CurrencyAmount inputCurrencyAmount { get; }
    CurrencyAmount outputCurrencyAmount { get; }

    void SetInputCurrencyAmount(CurrencyAmount currencyAmount);
    void SetOutputCurrencyAmount(CurrencyAmount currencyAmount);

    /// <summary>Draws the two currencies; false, and nothing changed, when no pair is possible.</summary>
    bool CalculateCurrencyAmounts(int randomSeed);

    bool MakeTrade();
    void DeclineTrade();
    bool IsValid();
    bool HasEligibleTradeCombos();
}

public interface ITradeData : IEntityData
{
    string[] inputCurrencyTagIds { get; }
    string[] outputCurrencyTagIds { get; }
    string exchangeRateMultiplierId { get; }
    double inputAmount { get; }
}

/// <summary>Finds trades and picks one that the player can make.</summary>
public interface ITradeService : IService
{
    ITrade? GetRandomValidTradeFromTrades(ITrade[] tradePool);
    ITrade? GetTrade(string instanceId);
}
