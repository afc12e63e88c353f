using System.Runtime.CompilerServices;
using Headless;

namespace Tests.Headless;

/// <summary>A test that fails names the seed of every game it played.</summary>
internal static class SeedNotes
{
    public static void Note(int seed) => TestContext.Current.TestOutputHelper?.WriteLine($"Played with seed {seed}.");

    [ModuleInitializer]
    internal static void Listen() => Player.Made += Note;
}
