namespace Plovent.Framework;

/// <summary>Something that is drawn more often the more it weighs.</summary>
public interface IRandomWeighted
{
    int randomWeight { get; }
}

/// <summary>The one source of chance in the game's rules. Seed -1 means: go on with the current series.</summary>
public interface IRandomService : IService
{
    /// <summary>What the running series was started with.</summary>
    int currentSeed { get; }

    /// <summary>Starts a series that the seed repeats; -1 starts one that nobody can repeat.</summary>
    void InitializeRandom(int seed);

    /// <summary>A fresh seed; the current series is not touched.</summary>
    int GetRandomSeed();

    int GetRandomInt();

    /// <summary>From <paramref name="min"/> up to, not including, <paramref name="max"/>.</summary>
    int GetRandomInt(int min, int max);

    int GetRandomInt(int min, int max, int seed);
    double GetRandomDouble(double min, double max);

    /// <summary>None when nothing weighs anything.</summary>
    TRandomWeighted? GetRandomWeightedElement<TRandomWeighted>(TRandomWeighted[] collection) where TRandomWeighted : class, IRandomWeighted;
}
