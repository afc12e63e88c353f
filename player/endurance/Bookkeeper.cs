using Plovent.Framework;
using Plovent.Implementation;
using Vessick.DependencyInjection;

namespace Headless;

/// <summary>
/// Keeps books of its own on every currency, through all loads and restarts: each change must begin where the last one
/// ended, and no purse may hold less than nothing.
/// </summary>
internal sealed class Bookkeeper(Func<string> lastMoves)
{
    private readonly Dictionary<string, double> _balances = [];
    private IActionService? _heard;

    public List<string> Faults { get; } = [];

    public long Bookings { get; private set; }

    /// <summary>What the bookings were for, and how many of each.</summary>
    public SortedDictionary<string, int> Sources { get; } = new(StringComparer.Ordinal);

    /// <summary>Follows the running game; to be called again after a restart.</summary>
    public void Follow(Player player)
    {
        GameStartup? startup = null;
        player.Host.During(FrameStage.Saving, () =>
        {
            if (startup.IsAlive() || player.Container is not { } container)
                return;
            startup = player.Host.Scenes.Find<GameStartup>();
            var actions = container.Resolve<IActionService>();
            if (actions != _heard)
                Hear(_heard = actions);
        });
    }

    private void Hear(IActionService actions)
    {
        actions.Subscribe<CurrencyChangedAction>(Book, int.MaxValue);
        actions.Subscribe<EntityAddedAction>(Count, int.MaxValue);
        actions.Subscribe<EntityRemovedAction>(Count, int.MaxValue);
        actions.Subscribe<EventStartedStateAction>(OpenBooks, int.MaxValue);
    }

    /// <summary>A run that a wrong clock brought too early was paid and ended; when it comes again, its tower begins with nothing.</summary>
    private void OpenBooks(EventStartedStateAction start)
    {
        var tower = start.eventSettings.eventSettingsData.uniqueEventContentId + "_";
        foreach (var id in _balances.Keys.Where(id => id.StartsWith(tower, StringComparison.Ordinal)).ToList())
            _balances.Remove(id);
    }

    private void Book(CurrencyChangedAction change)
    {
        Bookings++;
        if (change.subsource is { Length: > 0 } source)
            Sources[source] = Sources.GetValueOrDefault(source) + 1;
        Compare(change.currency, change.oldValue);
        if (change.newValue is not (>= 0 and < double.PositiveInfinity))
            Faults.Add($"{change.currency.instanceId} went from {change.oldValue} to {change.newValue} ({change.source} {change.subsource} {change.details}).");
        _balances[IdOf(change.currency)] = change.newValue;
    }

    private void Count(EntityAction action)
    {
        if (action.entity is ICurrency currency)
            Compare(currency, currency.Get());
    }

    private void Compare(ICurrency currency, double amount)
    {
        if (_balances.TryGetValue(IdOf(currency), out var booked) && booked != amount)
            Faults.Add($"{IdOf(currency)} is {amount}, but the books say {booked}; after {lastMoves()}");
        _balances[IdOf(currency)] = amount;
    }

    private static string IdOf(ICurrency currency) => ((BaseSavedData)currency.currencySavedData).savedId;
}
