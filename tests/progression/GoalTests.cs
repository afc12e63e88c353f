using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Progression;

/// <summary>What each kind of goal counts: from where it starts, what it asks for, and what moves it.</summary>
public class GoalTests
{
    /// <summary>A goal with what the player has done before it and does after it comes into play.</summary>
    private sealed record Case(string Goal, double Start, double Target, Action<Tower> Do, double End)
    {
        public Action<Tower> Before { get; init; } = _ => { };
    }

    private static readonly Action<Tower> s_nothing = _ => { };

    private static readonly Dictionary<string, Case> s_cases = new()
    {
        ["money held does not count, gains do"] = new(
            """{"$type": "CollectCurrencyTypeGoalData", "amount": 100, "currencyId": "lumen"}""", 0, 100,
            tower => { tower.Grant("lumen", 50); tower.Grant("lumen", -20); tower.Grant("cogs", 9); }, 50),
        ["spending"] = new(
            """{"$type": "SpendCurrencyTypeGoalData", "amount": 100, "currencyId": "lumen"}""", 0, 100,
            tower => { tower.Grant("lumen", 50); tower.Grant("lumen", -20); }, 20),
        ["gains of everything with a tag"] = new(
            """{"$type": "CollectCurrenciesWithTagsGoalData", "amount": 100, "tagConsumerData": {"targetTagIds": ["tag_money"]}}""", 0, 100,
            tower => { tower.Grant("lumen", 5); tower.Grant("cogs", 5); tower.Grant("prisms", 5); }, 10),
        ["no tags match nothing"] = new(
            """{"$type": "CollectCurrenciesWithTagsGoalData", "amount": 100}""", 0, 100, tower => tower.Grant("lumen", 5), 0),
        ["spending of everything with all tags"] = new(
            """{"$type": "SpendCurrenciesWithTagsGoalData", "amount": 100, "tagConsumerData": {"targetTagIds": ["tag_money", "tag_room"], "targetAll": true}}""", 0, 100,
            tower => tower.Grant("lumen", -5), 0),
        ["copies of a card"] = new(
            """{"$type": "CollectUpgradeableCurrencyTypeGoalData", "amount": 9, "upgradeableCurrencyId": "card_mara"}""", 0, 9,
            tower => { tower.Grant("card_mara", 2); tower.Grant("card_lamps", 2); tower.Grant("cogs", 2); }, 2),
        ["copies of any card"] = new(
            """{"$type": "CollectUpgradeableCurrencyTypeGoalData", "amount": 9, "any": true}""", 0, 9,
            tower => { tower.Grant("card_mara", 2); tower.Grant("card_lamps", 2); tower.Grant("cogs", 2); }, 4),

        ["rooms of a type bought before count"] = new(
            """{"$type": "BuyGeneratorTypeGoalData", "amount": 3, "generatorId": "lamps"}""", 2, 3,
            tower => { tower.Room("s1_soup").Buy(); tower.Room("s1_lamps3").Buy(); }, 3)
        {
            Before = tower => { tower.Room("s1_lamps1").Buy(); tower.Room("s1_lamps2").Buy(); },
        },
        ["rooms automated"] = new(
            """{"$type": "AutomateGeneratorsGoalData", "amount": 3}""", 1, 3,
            tower => Automate(tower, "s1_soup"), 2)
        { Before = tower => Automate(tower, "s1_lamps1") },
        ["rooms of a type automated"] = new(
            """{"$type": "AutomateGeneratorTypeGoalData", "amount": 3, "generatorId": "soup"}""", 0, 3,
            tower => { Automate(tower, "s1_soup"); Automate(tower, "s1_lamps2"); }, 1)
        { Before = tower => Automate(tower, "s1_lamps1") },
        ["five cycles collected at once count five"] = new(
            """{"$type": "CollectFromGeneratorTypeGoalData", "amount": 9, "generatorId": "soup"}""", 0, 9,
            tower => tower.Timers.SetGameTimestamp(tower.Timers.gameTimestamp + 50_000), 5)
        {
            Before = tower => { Automate(tower, "s1_soup"); Automate(tower, "s1_lamps1"); },
        },
        ["collectors"] = new(
            """{"$type": "CollectFromCollectorTypeGoalData", "amount": 9, "collectorId": "well"}""", 0, 9,
            tower => tower.Container.Resolve<ICollectorEntity>("well1").Collect(1), 1)
        {
            Before = tower => tower.Container.Resolve<ICollectorEntity>("well1").Buy(),
        },

        ["units of all rooms together"] = new(
            """{"$type": "GetTotalGeneratorUnitsGoalData", "amount": 99}""", 3, 99,
            tower => { tower.Room("s1_soup").Buy(); tower.Room("s1_soup").IncrementGeneratorUnit(25); }, 29)
        {
            Before = tower => Furnish(tower, "s1_lamps1", 3),
        },
        ["every room must have the units"] = new(
            """{"$type": "GetGeneratorUnitsForAllGeneratorsGoalData", "amount": 3}""", 1, 4,
            tower =>
            {
                tower.Room("s1_lamps1").IncrementGeneratorUnit(2);
                Furnish(tower, "s1_soup", 2);
                tower.Room("s1_soup").IncrementGeneratorUnit(4);
                tower.Room("s1_soup").IncrementGeneratorUnit(1);
            }, 2)
        {
            Before = tower => Furnish(tower, "s1_lamps1", 3),
        },
        ["enough rooms have the units already"] = new(
            """{"$type": "GetGeneratorUnitsForGeneratorsGoalData", "amount": 2, "generatorAmount": 2}""", 2, 2, s_nothing, 2)
        {
            Before = tower => { Furnish(tower, "s1_lamps1", 2); Furnish(tower, "s1_lamps2", 2); Furnish(tower, "s1_soup", 2); },
        },
        ["the fullest room of a type leads"] = new(
            """{"$type": "GetGeneratorUnitsForGeneratorTypeGoalData", "amount": 20, "generatorId": "lamps"}""", 7, 20,
            tower => { Furnish(tower, "s1_soup", 9); Furnish(tower, "s1_lamps3", 6); tower.Room("s1_lamps3").IncrementGeneratorUnit(2); }, 8)
        {
            Before = tower => { Furnish(tower, "s1_lamps1", 7); Furnish(tower, "s1_lamps2", 7); },
        },
        ["no more unit targets than are ahead"] = new(
            """{"$type": "HitGeneratorUnitTargetsGoalData", "amount": 10}""", 0, 7,
            tower => Furnish(tower, "s1_soup", 4), 2)
        { Before = tower => Furnish(tower, "s1_lamps1", 2) },
        ["no unit target is ahead"] = new(
            """{"$type": "HitGeneratorUnitTargetsGoalData", "amount": 10}""", 10, 10, s_nothing, 10)
        {
            Before = tower => Array.ForEach(tower.Stage.generatorEntities, room => Furnish(tower, room.instanceId, 4)),
        },

        ["the level of a card"] = new(
            """{"$type": "GetUpgradesForCurrencyTypeGoalData", "amount": 3, "currencyId": "card_mara"}""", 1, 3,
            tower => { Upgrade(tower, "card_mara"); Upgrade(tower, "card_lamps"); }, 2)
        { Before = tower => Upgrade(tower, "card_mara") },
        ["upgrades from now on"] = new(
            """{"$type": "UpgradeAnyCurrencyGoalData", "amount": 5}""", 0, 5,
            tower => { Upgrade(tower, "card_mara"); Upgrade(tower, "card_lamps"); }, 2)
        { Before = tower => Upgrade(tower, "card_mara") },
        ["upgrades of cards with a tag"] = new(
            """{"$type": "UpgradeCurrenciesWithTagsGoalData", "amount": 5, "tagConsumerData": {"targetTagIds": ["tag_hand"]}}""", 0, 5,
            tower => { Upgrade(tower, "card_mara"); Upgrade(tower, "card_lamps"); }, 1),
        ["trades"] = new("""{"$type": "MakeAnyTradeGoalData", "amount": 5}""", 0, 5, MakeTrade, 1),
        ["trades of one kind"] = new("""{"$type": "MakeTradeTypeGoalData", "amount": 5, "tradeId": "trade_a"}""", 0, 5, MakeTrade, 1),
        ["trades of another kind"] = new("""{"$type": "MakeTradeTypeGoalData", "amount": 5, "tradeId": "trade_b"}""", 0, 5, MakeTrade, 0),
        ["a reward granted by whomever"] = new(
            """{"$type": "CollectRewardTypeGoalData", "amount": 9, "targetRewardId": "reward_prisms"}""", 0, 9,
            tower => tower.Container.Resolve<IRewardService>().CalculateRewards(["reward_cogs", "reward_prisms", "reward_prisms"], 1), 2),

        ["what automated rooms earn in a minute"] = new(
            """{"$type": "DynamicCollectCurrencyTypeGoalData", "amount": 60, "currencyId": "lumen"}""", 0, 6,
            tower => tower.Grant("lumen", 2), 2)
        { Before = tower => Automate(tower, "s1_soup") },
        ["what a bought room would earn in a minute"] = new(
            """{"$type": "DynamicCollectCurrenciesWithTagsGoalData", "amount": 60, "tagConsumerData": {"targetTagIds": ["tag_money"]}}""", 0, 12,
            tower => tower.Grant("cogs", 2), 2)
        { Before = tower => { Furnish(tower, "s1_soup", 3); Furnish(tower, "s1_lamps1", 1); } },
    };

    public static TheoryData<string> Cases => [.. s_cases.Keys];

    [Theory, MemberData(nameof(Cases))]
    public void Counts(string name)
    {
        var test = s_cases[name];
        using var tower = new Tower().Enter();
        tower.Run(() =>
        {
            test.Before(tower);
            var goal = Play(tower, test.Goal);
            Assert.Equal(test.Start, goal.currentProgression);
            Assert.Equal(test.Target, goal.targetProgression, precision: 9);

            test.Do(tower);

            Assert.Equal(test.End, goal.currentProgression);
            Assert.Equal(test.End >= test.Target, goal.canClaim);
            Assert.Empty(tower.Reports.Exceptions);
        });
    }

    [Fact]
    public void A_goal_that_is_reached_stops_counting()
    {
        using var tower = new Tower().Enter();
        tower.Run(() =>
        {
            var goal = Play(tower, """{"$type": "CollectCurrencyTypeGoalData", "amount": 10, "currencyId": "lumen"}""");

            tower.Grant("lumen", 30);
            tower.Grant("lumen", 30);

            Assert.Equal(30, goal.currentProgression);
            Assert.Equal(1, goal.normalizedProgress);
        });
    }

    [Fact]
    public void Progress_and_a_target_worked_out_once_survive_a_restart()
    {
        using var killed = new Tower().Enter();
        killed.Run(() =>
        {
            Automate(killed, "s1_soup");
            killed.Load(Tower.Read<IStaticData[]>(Earn));
            Play(killed, killed.Container.Resolve<IGoalData>("earn"));
            killed.Grant("lumen", 2);
            Automate(killed, "s1_lamps1");
        });
        killed.Wait(1);

        using var tower = killed.Relaunch().Enter();
        tower.Run(() =>
        {
            tower.Load(Tower.Read<IStaticData[]>(Earn));
            var goal = Play(tower, tower.Container.Resolve<IGoalData>("earn"));
            Assert.Equal((2, 6), (goal.currentProgression, goal.targetProgression));

            tower.Grant("lumen", 3);

            Assert.Equal(5, goal.currentProgression);
        });
    }

    [Fact]
    public void A_goal_that_begins_without_a_room_gets_its_target_with_the_first_one()
    {
        using var tower = new Tower().Enter();
        IGoal goal = null!;
        tower.Run(() =>
        {
            goal = Play(tower, s_cases["what automated rooms earn in a minute"].Goal);
            Assert.False(goal.isActive);
            Furnish(tower, "s1_soup", 1);
        });
        tower.Sleep(0);
        Assert.Equal(6, goal.goalSavedData.targetProgression, precision: 9);
    }

    private const string Earn = """[{"$type": "DynamicCollectCurrenciesWithTagsGoalData", "id": "earn", "amount": 60, "tagConsumerData": {"targetTagIds": ["tag_money"]}}]""";

    private static IGoal Play(Tower tower, string json)
    {
        var data = Tower.Read<GoalData>(json.Insert(json.IndexOf(',') + 1, "\"id\": \"goal\","));
        tower.Load(data);
        return Play(tower, data);
    }

    private static IGoal Play(Tower tower, IGoalData data)
    {
        var goal = tower.Container.Resolve<IEntityLoaderService>().LoadEntity<IGoal, IGoalData>(data.id);
        goal.Activate();
        return goal;
    }

    private static void Furnish(Tower tower, string room, int units)
    {
        tower.Room(room).Buy();
        if (units > 1)
            tower.Room(room).IncrementGeneratorUnit(units - 1);
    }

    private static void Automate(Tower tower, string room)
    {
        tower.Room(room).Buy();
        tower.Room(room).Automate();
    }

    private static void Upgrade(Tower tower, string card) => tower.Container.Resolve<IUpgradeableCurrency>(card).Upgrade();

    private static void MakeTrade(Tower tower)
    {
        var trade = tower.Container.Resolve<ITrade>("trade_a");
        trade.CalculateCurrencyAmounts(1);
        Assert.True(trade.MakeTrade());
    }
}
