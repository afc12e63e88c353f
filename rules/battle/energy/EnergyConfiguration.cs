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
