namespace Plovent.Implementation;

/// <summary>One generator that everybody draws from; a seed given to a draw starts a series that the next draws continue.</summary>
public class RandomService : IRandomService
{
    public const int DEFAULT_SEED = -1;

    private Random _random = null!;

    public virtual int defaultSeed => DEFAULT_SEED;

    public int currentSeed { get; private set; } = DEFAULT_SEED;

    public virtual void Inject(IResolver resolver) { }

    public virtual void Initialize(Action<IService>? callback = null) => InitializeRandom(defaultSeed);

    public virtual void Cleanup() => _random = null!;

    public virtual void InitializeRandom(int seed)
    {
        currentSeed = seed;
        _random = new Random(seed == DEFAULT_SEED ? GetRandomSeed() : seed);
    }

    /// <summary>From the engine's chance, which the system seeds unless a whole run is to be repeated.</summary>
    public virtual int GetRandomSeed() => EngineRandom.Range(0, int.MaxValue);

    public virtual int GetRandomInt() => GetRandomInt(DEFAULT_SEED);

    public virtual int GetRandomInt(int seed) => GetRandomInt(0, int.MaxValue, seed);

    public virtual int GetRandomInt(int min, int max) => GetRandomInt(min, max, DEFAULT_SEED);

    public virtual int GetRandomInt(int min, int max, int seed)
    {
        Prepare(min, max, seed);
        return _random.Next(min, Math.Max(min, max));
    }

    /// <summary>Any number from 0 up.</summary>
    public virtual double GetRandomDouble() => GetRandomDouble(DEFAULT_SEED);

    public virtual double GetRandomDouble(int seed) => GetRandomDouble(0, double.MaxValue, seed);

    public virtual double GetRandomDouble(double min, double max) => GetRandomDouble(min, max, DEFAULT_SEED);

    public virtual double GetRandomDouble(double min, double max, int seed)
    {
        Prepare(min, max, seed);
        return min + (max - min) * _random.NextDouble();
    }

    public virtual TRandomWeighted? GetRandomWeightedElement<TRandomWeighted>(TRandomWeighted[] collection)
        where TRandomWeighted : class, IRandomWeighted => GetRandomWeightedElement(collection, DEFAULT_SEED);

    public virtual TRandomWeighted? GetRandomWeightedElement<TRandomWeighted>(TRandomWeighted[] collection, int seed)
        where TRandomWeighted : class, IRandomWeighted
    {
        var total = 0;
        foreach (var element in collection)
            total += element?.randomWeight ?? 0;
        if (total <= 0)
            return null;

        var rest = GetRandomInt(1, total + 1, seed);
        foreach (var element in collection)
            if (element is { randomWeight: > 0 } && (rest -= element.randomWeight) <= 0)
                return element;
        return null;
    }

    private void Prepare(double min, double max, int seed)
    {
        if (seed != DEFAULT_SEED)
            InitializeRandom(seed);
        if (min < 0 || max < min)
            PloventLog.LogException(new ArgumentOutOfRangeException(null, "min must be greater than 0 and cannot be greater than max."));
    }
}
