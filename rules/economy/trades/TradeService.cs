namespace Plovent.Implementation;

/// <summary>Finds trades and picks one that the player can make.</summary>
public class TradeService : ITradeService
{
    private IEntityResolver _entityResolver = null!;
    private IRandomService _randomService = null!;
    private ITagService _tagService = null!;

    public virtual void Inject(IResolver resolver)
    {
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _randomService = resolver.Resolve<IRandomService>();
        _tagService = resolver.Resolve<ITagService>();
    }

    public virtual void Initialize(Action<IService>? callback = null) => callback?.Invoke(this);

    public virtual void Cleanup()
    {
        _entityResolver = null!;
        _randomService = null!;
        _tagService = null!;
    }

    public virtual ITrade? GetRandomValidTradeFromTrades(string[] instanceIds) => GetRandomValidTradeFromTrades(GetTrades(instanceIds));

    /// <summary>Every trade that can be made gets new amounts, also those that are not picked.</summary>
    public virtual ITrade? GetRandomValidTradeFromTrades(ITrade[] tradePool)
    {
        _randomService.InitializeRandom(_randomService.GetRandomSeed());
        var valid = Array.FindAll(tradePool, trade => trade.CalculateCurrencyAmounts(_randomService.GetRandomInt()));
        return valid.Length == 0 ? null : valid[_randomService.GetRandomInt(0, valid.Length)];
    }

    public virtual ITrade[] GetTradesWithInputTag(string targetTagId) => GetTradesWithInputTags([targetTagId]);

    public virtual ITrade[] GetTradesWithInputTags(string[] targetTagIds) =>
        _entityResolver.ResolveAll<ITrade>(trade => _tagService.ContainsAllTags(trade.inputCurrencyTagDatas, targetTagIds));

    public virtual ITrade[] GetTradesWithOutputTag(string targetTagId) => GetTradesWithOutputTags([targetTagId]);

    public virtual ITrade[] GetTradesWithOutputTags(string[] targetTagIds) =>
        _entityResolver.ResolveAll<ITrade>(trade => _tagService.ContainsAllTags(trade.outputCurrencyTagDatas, targetTagIds));

    public virtual ITrade[] GetTradesWithTags(string[] inputTargetTagIds, string[] outputTargetTagIds) =>
        Array.FindAll(GetTradesWithInputTags(inputTargetTagIds),
            trade => _tagService.ContainsAllTags(trade.outputCurrencyTagDatas, outputTargetTagIds));

    public virtual ITrade? GetTrade(string instanceId) => _entityResolver.Resolve<ITrade>(instanceId);

    public virtual ITrade[] GetTrades(string[] instanceIds) =>
        [.. instanceIds.Where(id => id != null).Select(GetTrade).OfType<ITrade>()];

    public virtual bool HasRandomValidTradeFromTrades(ITrade[] tradePool) => Array.Exists(tradePool, trade => trade.HasEligibleTradeCombos());
}
