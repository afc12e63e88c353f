using BenchmarkDotNet.Attributes;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Economy;

namespace Benchmarks;

/// <summary>
/// A main game with 30 automated rooms, 60 cards and 40 modifiers. To hold: one currency change in under 20 µs, 8 hours
/// away in under 10 ms.
/// </summary>
[MemoryDiagnoser]
public class EconomyBenchmarks
{
    private readonly EconomyGame _game = new([.. Enumerable.Range(0, 30).SelectMany(Room), .. Enumerable.Range(0, 60).Select(Card)]);
    private readonly IGeneratorEntity[] _rooms;
    private readonly IUpgradeableCurrency _card;

    public EconomyBenchmarks()
    {
        _rooms = [.. Enumerable.Range(0, 30).Select(i => _game.LoadRoom($"room{i}"))];
        _game.Run(() =>
        {
            foreach (var card in _game.Currencies.GetAllCurrencies<IUpgradeableCurrency>())
                card.SetObtained(true);
            foreach (var room in _rooms)
            {
                room.Buy();
                room.Automate();
            }
            _game.Currencies.AddCurrencyAmount("money", 1e12, "", "", "", "");
        });
        _card = _game.Get<IUpgradeableCurrency>("card0");
    }

    [Benchmark(OperationsPerInvoke = 100)]
    public void ChangeCurrency() => _game.Run(() =>
    {
        for (var i = 0; i < 100; i++)
            _game.Currencies.AddCurrencyAmount("money", 1, "", "", "", "");
    });

    /// <summary>Every room asks what it pays and how fast it is.</summary>
    [Benchmark]
    public void ToggleCard() => _game.Run(() =>
    {
        _card.SetObtained(!_card.obtained);
    });

    [Benchmark]
    public void EightHoursAway() => _game.Run(() => _game.Timers.SetGameTimestamp(_game.Timers.gameTimestamp + 8 * 3600 * 1000));

    [Benchmark]
    public int CountAffordableUnits() => _game.Run(() => _rooms[0].GetMaxAffordableUnits(true, -1));

    private static IStaticData[] Room(int number) => Make.Room($"room{number}", seconds: 0.3f + number, targets: [10, 25, 50, 100],
        modifiers: [new ModifierData(false, $"room{number}_kind", "target", 1, 2, 4, 8, 16)]);

    /// <summary>One card in three modifies nothing; one in six modifies all rooms.</summary>
    private static IStaticData Card(int number) => Make.Card($"card{number}", (number % 6) switch
    {
        0 => [new ModifierData(true, "", "card", 1.1)],
        1 or 2 => [],
        3 => [new ModifierData(false, $"room{number / 2}_kind", "speed", 1.5)],
        _ => [new ModifierData(false, $"room{number / 2}_kind", "card", 2)],
    }, null, (2, 10));
}
