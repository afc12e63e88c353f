/*
 * Measures how often random teams beat each boss, with the weapons one level below, at and above
 * the intended level. For each level the fighters are looked up once, then 2000 teams are drawn
 * and each fights the boss on a fresh Board. The share of wins must lie near the percentages in
 * the table. Changing the records of fighters, weapons or bosses can therefore fail this test, and
 * the written output shows the new figures.
 */
using Plovent.Framework;
using Tests.Economy;
using Vessick.BattleSystem.Simulation;
using Vessick.DependencyInjection;

namespace Tests.Battles;

/// <summary>
/// How hard the bosses are: teams of whoever a player has by then, placed anyhow, with weapons one level below the one that
/// the boss is made for, at it and above it.
/// </summary>
public sealed class BossChanceTests(ITestOutputHelper output) : IDisposable
{
    /// <summary>
    /// With 2000 battles the random spread of a percentage is at most about 1.1 points (one
    /// standard deviation), well inside the tolerance of 10.
    /// </summary>
    private const int Battles = 2000;
    private const int Tolerance = 10;

    private readonly EconomyGame _game = EconomyGame.OfContent("main");

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The first row, for example, fights with weapons of levels 0, 1 and 2 and accepts 25 to 45
    /// percent, at least 90 and at least 90.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 35, 100)]
    [InlineData(2, 2, 22, 81)]
    [InlineData(3, 2, 6, 82)]
    [InlineData(4, 3, 18, 80)]
    [InlineData(5, 4, 2, 82)]
    [InlineData(6, 4, 1, 84)]
    [InlineData(7, 5, 11, 83)]
    public void Bosses_fall_to_the_weapons_they_are_made_for(int episode, int level, int percentBelow, int percentAtIt) => _game.Run(() =>
    {
        BattleBindings.BindServices(_game.Container);
        var database = (BattleSystemDatabase)_game.Container.Resolve<IBattleSystemDatabase>();
        database.SetData(BattleContent.Load());
        database.Initialize(null, null);
        _game.Step(0.1);
        Assert.True(database.TryGetBattleData($"BossBattle_Ep{episode:000}", out var battle));

        // Seeded with the episode, so the same teams are drawn on each run. The three levels draw
        // from it one after another; changing their order or the number of battles changes the
        // teams.
        var random = new Random(episode);
        var (below, atIt, above) = (ChanceAt(level - 1), ChanceAt(level), ChanceAt(level + 1));
        output.WriteLine($"{battle.Id}: {below:0} %, {atIt:0} %, {above:0} %");
        Assert.InRange(below, percentBelow - Tolerance, percentBelow + Tolerance);
        Assert.InRange(atIt, percentAtIt - Tolerance, percentAtIt + Tolerance);
        Assert.InRange(above, 100 - Tolerance, 100);

        double ChanceAt(int weaponLevel)
        {
            // Cards that are not fighters fail the lookup, become null and are dropped by OfType.
            var garvans = GetGarvans(episode)
                .Select(id => database.TryGetFighterData(id, out var garvan, weaponLevel) ? garvan : null).OfType<IFighterData>().ToArray();
            var wins = 0;
            for (var i = 0; i < Battles; i++)
                if (Fight(database, battle, NextTeam(garvans)) == BattleCompletionStatus.Win)
                    wins++;
            return 100.0 * wins / Battles;
        }

        IFighterData?[] NextTeam(IFighterData[] garvans)
        {
            // The whole list is shuffled and its first fighters are taken, as many as the battle
            // allows, so there must be at least that many. Drawing repeats until the tags the
            // battle requires are present, which needs at least one team that has them.
            var team = new IFighterData?[Board.Lanes];
            do
            {
                random.Shuffle(garvans);
                Array.Clear(team);
                Array.Copy(garvans, team, battle.PlayerFighterCount);
            }
            while (!database.ValidateBattleTags(team, battle));
            // Only now do the fighters and the empty places spread over all lanes.
            random.Shuffle(team);
            return team;
        }
    });

    /// <summary>
    /// Both conversions keep the positions, so an empty lane stays empty.
    /// </summary>
    private static BattleCompletionStatus Fight(BattleSystemDatabase database, IBattleData battle, IFighterData?[] team) =>
        new Board(Array.ConvertAll(team, fighter => database.GetFighter(fighter, battle)),
            [.. battle.Opponents.Select(fighter => database.GetFighter(fighter, battle))]).Fight([.. battle.TerminationConditions]);

    /// <summary>The cards that the episodes up to this one bring into play; only some of them are fighters.</summary>
    private IEnumerable<string> GetGarvans(int episode) => _game.Container.Resolve<IContentData>("mg_content").stageIds.Take(episode)
        .SelectMany(id => _game.Container.Resolve<IStageData>(id).availableCurrencyIds);
}
