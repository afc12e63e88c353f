namespace Vessick.Systems;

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
