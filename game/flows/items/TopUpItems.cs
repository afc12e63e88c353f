namespace Vessick.Simulation;

/// <summary>Gives the player what the next steps cost, as far as it is missing.</summary>
[Record]
public class EnsureMinimumCurrencyFlowItemData : FlowItemData<EnsureMinimumCurrencyFlowItem>, ICheckedData
{
    [Stored, GuidReference(typeof(ICurrencyData))] private string[] currencies = [];

    /// <summary>One for each currency.</summary>
    [Stored] private int[] currencyAmounts = [];

    public IEnumerable<(string CurrencyId, int Minimum)> CurrenciesToAward => currencies.Zip(currencyAmounts);

    public IEnumerable<string> FindFaults() => currencies.Length == currencyAmounts.Length ? [] :
        [$"Currencies collection has a length of {currencies.Length} which does not match that of the amounts with length {currencyAmounts.Length}"];
}

/// <summary>Gives the player what is missing to pay for the next lesson.</summary>
public class EnsureMinimumCurrencyFlowItem : InstantFlowItem<EnsureMinimumCurrencyFlowItemData>
{
    public override bool ShouldActivate() => FindMissing().Any();

    protected override void Act()
    {
        foreach (var (currency, missing) in FindMissing().ToList())
            currency.Add(missing, "", "", "", "");
    }

    private IEnumerable<(ICurrency Currency, double Missing)> FindMissing()
    {
        var currencyService = Resolver.Resolve<ICurrencyService>();
        foreach (var (id, minimum) in Data.CurrenciesToAward)
            if (currencyService.GetCurrency(id) is { } currency && currency.Get() < minimum)
                yield return (currency, minimum - currency.Get());
    }
}

/// <summary>Lets the player fight at least once more: with too little energy, the whole amount is added.</summary>
[Record]
public class EnsureMinimumPvpEnergyFlowItemData : FlowItemData<EnsureMinimumPvpEnergyFlowItem>
{
    [Stored] private AssetReference<PvpEnergyData>? pvpEnergyData;
    [Stored] private int amountRequired;

    public string EnergyId => (Engine.Assets.System.Find(pvpEnergyData?.Id ?? "") as PvpEnergyData)?.PvpEnergyId ?? "";
    public int Amount => amountRequired;
}

public class EnsureMinimumPvpEnergyFlowItem : InstantFlowItem<EnsureMinimumPvpEnergyFlowItemData>
{
    public override bool ShouldActivate() => Energy is { } energy && energy.CurrentEnergy < Data.Amount;

    protected override void Act() => Energy!.Add(Data.Amount);

    private IEnergy? Energy => Resolver.Resolve<IEnergyService>().Get(Data.EnergyId);
}
