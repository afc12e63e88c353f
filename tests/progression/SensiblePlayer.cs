using Headless;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Battles;
using Tests.Framework;
using Vessick.BattleSystem.Simulation;
using Vessick.Presentation;

namespace Tests.Progression;

/// <summary>What a player may do to make life hard.</summary>
[Flags]
public enum Habits
{
    None = 0,

    /// <summary>Buys what any card lacks, any card of the day and any trade as soon as it can be paid.</summary>
    Squanders = 1,

    /// <summary>Upgrades first, and leaves the goals about cards and Cogs lying until the other slots are empty.</summary>
    ClaimsLate = 2,
}

/// <summary>How an episode was when the player left it.</summary>
/// <param name="Played">Seconds in front of the game until then.</param>
/// <param name="Passed">Seconds since the first start.</param>
/// <param name="BestRoom">The room that earned most in the end, and which part of the income came from it.</param>
/// <param name="MainRoom">The same on average over all that was played of the episode.</param>
public sealed record LeftEpisode(string Id, double Played, double Passed, (string Id, double Share) BestRoom, (string Id, double Share) MainRoom);

/// <summary>
/// Plays the real game's rules as an attentive player would: empties the rooms, buys what pays back soonest, follows the
/// goals, upgrades, fights, and goes to the store. Pays no money, watches no advertisement and fights no daily battle.
/// </summary>
public sealed class SensiblePlayer : IDisposable
{
    private const int TapsPerSecond = 2;
    private const string Prisms = "shrd_currency_hard";
    private const double Minute = 60;
    private const double Hour = 3600;

    private readonly Tower _tower = Tower.OfContent(isSaved: false);
    private readonly Habits _habits;
    private readonly StoreVisits _store;
    private readonly Dictionary<string, double> _shares = [];
    private double _idleSince;
    private double _progressAt;
    private bool _isBeaten;

    public SensiblePlayer(int luck = 1, Habits habits = Habits.None)
    {
        _habits = habits;
        _store = new StoreVisits(_tower, habits.HasFlag(Habits.Squanders), card => card.IsBattleWeapon() || IsAskedFor(card) || WorksHere(card));
        _tower.Run(() =>
        {
            ((RepeatableRandom)Get<IRandomService>()).ChangeLuck(luck);
            EngineRandom.Seed(luck);
            var battles = (BattleSystemDatabase)Get<IBattleSystemDatabase>();
            battles.SetData(BattleContent.Load());
            battles.Initialize(null, null);
            Get<IBattleTriggerService>().AddTriggers(BattleContent.Triggers.BattleTriggerData.Select(trigger => trigger.CreateTrigger()));
        });
        _tower.Enter().Sleep(0.1);
    }

    /// <summary>Seconds in front of the game.</summary>
    public double Played { get; private set; }

    /// <summary>Seconds since the first start.</summary>
    public double Passed { get; private set; }

    /// <summary>The longest time in which there was nothing to buy, claim or upgrade.</summary>
    public double LongestWait { get; private set; }

    /// <summary>What happened when, one line each.</summary>
    public List<string> Diary { get; } = [];

    public List<LeftEpisode> Episodes { get; } = [];

    /// <summary>The goals in play and the weapons, to tell why a player does not get on.</summary>
    public string Situation => _tower.Run(() => string.Join(", ",
        [
            $"The player is stuck with {Stage.stageSavedData.GetNumberOfCompletedGoals()} of {Stage.stageData.numberOfGoalsRequired} goals of {Stage.instanceId}",
            .. Stage.activeGoals.OfType<IGoal>().Select(goal => $"{goal.instanceId} {goal.normalizedProgress:P0}"),
            "weapons " + string.Concat(Weapons.Select(weapon => weapon.level)),
            $"{_tower.Amount("mg_currency_soft")} Cogs, {_tower.Amount(Prisms)} Prisms",
        ]));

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
                if (Played % 10 == 0)
                    CompareRooms();
            });
            _tower.Wait(1);
        }
    }

    /// <summary>A first sitting of 25 minutes, then four of 8 minutes a day, until so many episodes or days are over.</summary>
    public void Live(int episodes, int days)
    {
        Play(25 * Minute);
        for (var sittings = 1; Episodes.Count < episodes && sittings <= days * 4; sittings++)
        {
            var rest = sittings % 4 == 0 ? 10 * Hour : 4.5 * Hour;
            _tower.Sleep(rest);
            Passed += rest;
            Play(8 * Minute);
        }
    }

    private IEnumerable<IUpgradeableCurrency> Cards => _tower.Container.ResolveAll<IUpgradeableCurrency>(card => card.obtained && card.available);

    private IEnumerable<IUpgradeableCurrency> Weapons => Cards.OfType<Vessick.Balancing.WeaponUpgradeableCurrency>();

    private Stage Stage => _tower.Stage;

    private IGeneratorEntity[] Rooms => Stage.generatorEntities;

    private double Money => _tower.Amount("mg_currency_game");

    /// <summary>What all rooms earn in a second.</summary>
    private double Income => Incomes.Sum(static room => room.Amount);

    private IEnumerable<(string Room, double Amount)> Incomes =>
        Rooms.Where(room => room.IsBought()).Select(room => (room.instanceId, GetIncome(room, room.generatorEntitySavedData.generatorUnit)));

    /// <summary>Adds up which part of the income each room brings.</summary>
    private void CompareRooms()
    {
        var income = Income;
        foreach (var (room, amount) in Incomes)
            _shares[room] = _shares.GetValueOrDefault(room) + amount / income;
    }

    /// <summary>Does the one thing that matters most now.</summary>
    private bool Tap() => (_habits.HasFlag(Habits.ClaimsLate) && (Upgrade() || BuyWhatIsMissing()))
        || Claim() || Upgrade() || MoveUp() || Shop() || BuyWhatIsMissing() || Automate() || Buy();

    private bool Claim()
    {
        var goals = _habits.HasFlag(Habits.ClaimsLate) && Stage.activeGoals is [var a, var b, _] && (a ?? b) is not null ? [a, b] : Stage.activeGoals;
        if (Array.Find(goals, goal => goal is { canClaim: true }) is not { } goal)
            return false;
        Stage.ClaimGoal(goal);
        _progressAt = Passed;
        Note($"claimed {goal.instanceId}");
        if (Fight<GoalBattleTrigger>()?.RewardId is { } rewardId)
        {
            var reward = _tower.Actions.Get<GrantBattleRewardStateAction>();
            reward.Initialize(rewardId);
            _tower.Actions.Dispatch(reward);
        }
        return true;
    }

    /// <summary>After a defeat the boss is tried again only with something new.</summary>
    private bool MoveUp()
    {
        if (_isBeaten || Fight<BossBattleTrigger>() is not { } result)
            return false;
        _isBeaten = result.Status != BattleCompletionStatus.Win;
        if (_isBeaten)
            return true;
        var (best, amount) = Incomes.MaxBy(static room => room.Amount);
        var (main, share) = _shares.MaxBy(static room => room.Value);
        Episodes.Add(new LeftEpisode(Stage.instanceId, Played, Passed, (best, amount / Income), (main, share / _shares.Values.Sum())));
        _shares.Clear();
        var scores = (IAscensionRewardScoreCalculator)Assets.System.Find("data:config/AscensionScore")!;
        _tower.Ascend(scores.CalculateRewardScore(_tower.Container.Resolve<IAscensionReward>(Stage.stageData.ascensionRewardId), result.WinAmount));
        _tower.Content.AdvanceStage();
        return true;
    }

    private BattleResult? Fight<TTrigger>() where TTrigger : IBattleTrigger
    {
        if (Get<IBattleTriggerService>().GetTriggers<TTrigger>().FirstOrDefault(trigger => trigger.CanTrigger(_tower.Content))?.BattleData is not { } battle)
            return null;
        var result = new LineUps(_tower.Container, battle).FightAsync().Result;
        Note($"{battle.Id}: {result.Status}, {result.NumFightersSurvived} standing, weapons {string.Concat(Weapons.Select(weapon => weapon.level))}");
        return result;
    }

    private bool Shop() => _store.Visit(needsWeapons: _isBeaten) is { } deed && Note(deed);

    private bool Upgrade() => Upgrade(Cards.Where(card => card.CanUpgrade()).OrderByDescending(IsAskedFor).ThenByDescending(WorksHere).ThenBy(card => card.level).FirstOrDefault());

    private bool Upgrade(IUpgradeableCurrency? card)
    {
        if (card is null)
            return false;
        card.Upgrade();
        _isBeaten = false;
        return Note($"upgraded {card.instanceId} to {card.level}");
    }

    /// <summary>Prisms are kept for what bars the way: a boss, or a goal that has not moved for a day.</summary>
    private bool BuyWhatIsMissing()
    {
        var wanted = _habits.HasFlag(Habits.Squanders) ? Cards
            : _isBeaten ? Weapons
            : Passed - _progressAt < 24 * Hour ? []
            : Cards.Any(IsAskedFor) ? Cards.Where(IsAskedFor)
            : Cards.Where(_ => Stage.activeGoals.Any(goal => goal is UpgradeAnyCurrencyGoal or UpgradeCurrenciesWithTagsGoal or SpendCurrencyTypeGoal or SpendCurrenciesWithTagsGoal));
        if (_tower.Amount(Prisms) < 1)
            return false;
        var (card, missing) = wanted
            .Select(card => (Card: card, Missing: new UpgradeRequirementsPurchaseHelper(card, Prisms, Get<IUserSavedData>(), Get<IEntityResolver>())))
            .Where(offer => offer.Missing.CanExchange()).OrderBy(offer => offer.Missing.HardCurrencyAmountNeeded).FirstOrDefault();
        foreach (var exchange in missing?.Exchanges ?? [])
        {
            var action = _tower.Actions.Get<MakeExchangeStateAction>();
            action.Initialize(exchange.inputAmount, exchange.outputAmount);
            _tower.Actions.Dispatch(action);
        }
        return Upgrade(card);
    }

    /// <summary>By a goal, or by a room that waits for its hand.</summary>
    private bool IsAskedFor(IUpgradeableCurrency card) =>
        Goal<GetUpgradesForCurrencyTypeGoalData>(goal => goal.currencyId == card.instanceId && goal.amount > card.level) != null
        || Rooms.Any(room => room.IsBought() && room.generatorBalanceData.upgradeableCurrencyAutomationRequirements
            .Any(hand => hand.upgradeableCurrencyId == card.instanceId && hand.upgradeableCurrencyLevel > card.level));

    private bool WorksHere(IUpgradeableCurrency card) =>
        Rooms.Any(room => card.upgradeableCurrencyData.modifierDatas.Any(data => data.affectAll || data.modifiableId == room.generatorData.id));

    private T Get<T>() where T : class => _tower.Container.Resolve<T>();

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
