using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Progression;

/// <summary>
/// Plays the real game's rules as an attentive player would: empties the rooms, buys what pays back soonest, follows the
/// goals, upgrades, opens free crates and wins every battle. Watches no advertisement and pays nothing.
/// </summary>
public sealed class SensiblePlayer : IDisposable
{
    private const int TapsPerSecond = 2;

    private readonly Tower _tower = Tower.OfContent(isSaved: false);
    private double _idleSince;

    public SensiblePlayer() => _tower.Enter();

    /// <summary>Seconds in front of the game.</summary>
    public double Played { get; private set; }

    /// <summary>Seconds since the first start.</summary>
    public double Passed { get; private set; }

    /// <summary>The longest time in which there was nothing to buy, claim or upgrade.</summary>
    public double LongestWait { get; private set; }

    /// <summary>What happened when, one line each.</summary>
    public List<string> Diary { get; } = [];

    /// <summary>When each episode was left, in seconds played and passed.</summary>
    public List<(double Played, double Passed)> Episodes { get; } = [];

    public Tower Tower => _tower;

    public void Dispose() => _tower.Dispose();

    public void Play(double seconds)
    {
        for (var end = Played + seconds; Played < end; Played++, Passed++)
        {
            _tower.Run(() =>
            {
                foreach (var room in Rooms)
                    room.Collect(1);
                for (var taps = 0; taps < TapsPerSecond && Tap(); taps++)
                    _idleSince = Played;
                if (Array.Exists(Rooms, room => GetNextPrice(room) <= Money))
                    _idleSince = Played;
                LongestWait = Math.Max(LongestWait, Played - _idleSince);
            });
            _tower.Wait(1);
        }
    }

    /// <summary>Puts the game away.</summary>
    public void Rest(double seconds)
    {
        _tower.Sleep(seconds);
        Passed += seconds;
    }

    private Stage Stage => _tower.Stage;

    private IGeneratorEntity[] Rooms => Stage.generatorEntities;

    private double Money => _tower.Amount("mg_currency_game");

    /// <summary>What all rooms earn in a second.</summary>
    private double Income => Rooms.Where(room => room.IsBought()).Sum(room => GetIncome(room, room.generatorEntitySavedData.generatorUnit));

    /// <summary>Does the one thing that matters most now.</summary>
    private bool Tap() => Claim() || MoveUp() || Upgrade() || OpenCrate() || Trade() || Automate() || Buy();

    private bool Claim()
    {
        if (Array.Find(Stage.activeGoals, goal => goal is { canClaim: true }) is not { } goal)
            return false;
        Stage.ClaimGoal(goal);
        return Note($"claimed {goal.instanceId}");
    }

    private bool MoveUp()
    {
        if (!Stage.CanAscend())
            return false;
        Episodes.Add((Played, Passed));
        Note($"left {Stage.instanceId}");
        _tower.Ascend(2);
        _tower.Content.AdvanceStage();
        return true;
    }

    private bool Upgrade()
    {
        var card = _tower.Container.ResolveAll<IUpgradeableCurrency>(card => card.obtained && card.CanUpgrade())
            .OrderByDescending(card => Rooms.Any(room => card.upgradeableCurrencyData.modifierDatas.Any(data => data.affectAll || data.modifiableId == room.generatorData.id)))
            .ThenBy(card => card.level).FirstOrDefault();
        card?.Upgrade();
        return card != null && Note($"upgraded {card.instanceId} to {card.level}");
    }

    private bool OpenCrate()
    {
        if (Array.Find(_tower.Content.timedRewards, crate => crate.CanClaim(false)) is not { } crate)
            return false;
        crate.Claim();
        return Note($"opened {crate.instanceId}");
    }

    private bool Trade() => _tower.Content.activeTrade is { } trade && Goal<GoalData>(goal => goal is MakeAnyTradeGoalData or MakeTradeTypeGoalData) != null
        && trade.MakeTrade() && Note($"made {trade.instanceId}");

    private bool Automate()
    {
        var room = Array.Find(Rooms, room => room.CanAutomate() && room.costToAutomate < Math.Max(Income * 60, Money / 2));
        room?.Automate();
        return room != null && Note($"automated {room.instanceId}");
    }

    /// <summary>The purchase that pays back soonest, or the next step of a goal when that costs little.</summary>
    private bool Buy()
    {
        var wished = Rooms.Select(GetOffer).Where(offer => offer.Price > 0).OrderBy(offer => offer.Price / Math.Max(Income, 1) + offer.Price / offer.Gain)
            .FirstOrDefault();
        if (Array.Find(Rooms, room => IsGoal(room) && GetNextPrice(room) <= Math.Min(Money, Income * 5)) is { } asked)
            return BuyNext(asked);
        return wished.Room != null && GetNextPrice(wished.Room) <= Money && BuyNext(wished.Room);
    }

    private bool BuyNext(IGeneratorEntity room)
    {
        if (room.IsBought())
        {
            room.IncrementGeneratorUnit(1);
            return true;
        }
        room.Buy();
        return room.IsBought() && Note($"bought {room.instanceId}");
    }

    private bool IsGoal(IGeneratorEntity room) => Goal<GoalData>(goal => goal switch
    {
        GetGeneratorUnitsForGeneratorTypeGoalData or BuyGeneratorTypeGoalData => ((GeneratorTypeGoalData)goal).generatorId == room.generatorData.id,
        GetTotalGeneratorUnitsGoalData => true,
        GetGeneratorUnitsForAllGeneratorsGoalData or GetGeneratorUnitsForGeneratorsGoalData => room.generatorEntitySavedData.generatorUnit < goal.amount,
        HitGeneratorUnitTargetsGoalData => true,
        _ => false,
    }) != null;

    private T? Goal<T>(Func<T, bool> fits) where T : GoalData =>
        Stage.activeGoals.Select(goal => goal?.goalData).OfType<T>().FirstOrDefault(fits);

    private static double GetNextPrice(IGeneratorEntity room) => room.IsBought() ? room.GetIncrementGeneratorUnitCost(1, true) : room.costToBuy;

    /// <summary>What it costs to bring a room to its next unit target, and how much more it earns in a second from then on.</summary>
    private static (IGeneratorEntity Room, double Price, double Gain) GetOffer(IGeneratorEntity room)
    {
        var units = room.generatorEntitySavedData.generatorUnit;
        var targets = room.generatorUnitTargetSequence;
        var next = targets.generatorUnitTargets.ElementAtOrDefault(targets.GetGeneratorUnitTargetIndex(units))?.generatorUnitAmount ?? units + 10;
        var price = room.IsBought() ? room.GetIncrementGeneratorUnitCost(next - units, true)
            : room.costToBuy + Enumerable.Range(1, next - 1).Sum(unit => room.generatorBalanceData.baseGeneratorUnitCost * Math.Pow(room.generatorBalanceData.rampingCoefficient, unit));
        return (room, price, GetIncome(room, next) - GetIncome(room, units));
    }

    private static double GetIncome(IGeneratorEntity room, int units)
    {
        var balance = room.generatorBalanceData;
        var bonus = balance.modifierDatas[0];
        var reached = room.generatorUnitTargetSequence.GetGeneratorUnitTargetIndex(units);
        var payout = balance.basePayoutAmount * units * bonus.GetAmount(reached) * room.GetPayoutAmount(true, [room]) / Math.Max(room.GetPayoutAmount(false), 1e-9);
        return room.IsBought() ? payout / room.duration * 1000 : balance.basePayoutAmount * units * bonus.GetAmount(reached) / balance.baseDuration * 1000;
    }

    private bool Note(string line)
    {
        Diary.Add($"{TimeSpan.FromSeconds(Passed):d\\.hh\\:mm\\:ss} {Stage.instanceId[^3..]} {line}, {Money:0.##E0} Lumen, {Income:0.##E0}/s");
        return true;
    }
}
