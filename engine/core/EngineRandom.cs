using System.Security.Cryptography;

namespace Engine;

/// <summary>The one source of chance, of what a crate holds as of where a spark flies. Who seeds it plays the same game again.</summary>
public static class EngineRandom
{
    private static readonly HostLocal<Random> Source = new(() => new Random(RandomNumberGenerator.GetInt32(int.MaxValue)));

    public static void Seed(int seed) => Source.Value = new Random(seed);

    /// <summary>From <paramref name="min"/> up to, not including, <paramref name="max"/>.</summary>
    public static int Range(int min, int max) => Source.Value.Next(min, max);

    public static float Range(float min, float max) => min + (max - min) * Source.Value.NextSingle();
}
