namespace Vessick.Systems;

/// <summary>How large a pool of energy is, and how fast it fills.</summary>
[Record]
public class EnergyConfiguration
{
    [Stored] private string id = "";
    [Stored] private int startingEnergy;
    [Stored] private int maxEnergy;
    [Stored] private int tickTimeInSeconds = 1;
    [Stored] private int amountGainedPerTick;

    public EnergyConfiguration() { }

    public EnergyConfiguration(string id, int startingEnergy, int maxEnergy, int tickTimeInSeconds, int amountGainedPerTick)
    {
        this.id = id;
        this.startingEnergy = startingEnergy;
        this.maxEnergy = maxEnergy;
        this.tickTimeInSeconds = tickTimeInSeconds;
        this.amountGainedPerTick = amountGainedPerTick;
    }

    /// <summary>The name of the pool, in the save file too.</summary>
    public string Id => id;

    public int StartingEnergy => startingEnergy;
    public int MaxEnergy => maxEnergy;
    public int TickTimeInSeconds => tickTimeInSeconds;
    public int AmountGainedPerTick => amountGainedPerTick;
}

/// <summary>All pools of energy.</summary>
[Record]
public class EnergyConfigurationData : DataAsset
{
    [Stored] public EnergyConfiguration[] Configurations = [];
}

/// <summary>Which pool the daily battles use, and what an ad adds to it.</summary>
[Record]
public class PvpEnergyData : DataAsset
{
    [Stored] private EnergyConfigurationData energyConfig = new();
    [Stored] private int pvpEnergyIndexInConfig;
    [Stored] private long pvpEnergyRewardedAmountFromAd = 1;

    public string PvpEnergyId => energyConfig.Configurations[pvpEnergyIndexInConfig].Id;
    public long PvpEnergyRewardedAmountFromAd => pvpEnergyRewardedAmountFromAd;
}

/// <summary>A small pool that refills by itself over real time and is spent on an activity.</summary>
public interface IEnergy
{
    int CurrentEnergy { get; }
    int MaxEnergy { get; }

    /// <summary>Negative once overdue.</summary>
    TimeSpan TimeUntilNextTick { get; }

    bool CanSpend(int amount);
    bool Spend(int amount);
    void Add(int amount);
}

public interface IEnergyService : ICustomSaveDataService
{
    IEnergy Get(string id);
}

/// <summary>The player has more or less energy for daily battles.</summary>
public class EnergyChangedAction : BaseAction
{
    public string Id { get; private set; } = null!;
    public int OldAmount { get; private set; }
    public int NewAmount { get; private set; }

    public void Initialize(string id, int oldAmount, int newAmount)
    {
        Id = id;
        OldAmount = oldAmount;
        NewAmount = newAmount;
    }

    public override void ResetAction()
    {
        Id = null!;
        OldAmount = 0;
        NewAmount = 0;
    }
}
