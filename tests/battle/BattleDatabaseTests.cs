/*
 * Checks the battle database over the real records: who may fight, with which weapon, health,
 * skills and tags, and what happens to faulty records. The constructor binds the services and
 * resolves the database but loads nothing, so a test that looks up a fighter or battle calls Load
 * first. Load runs the real load phase and steps frames until it reports completion. Work on the
 * container, such as Own, is done inside _game.Run, and the game lives for one test.
 */
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Economy;
using Tests.Progression;
using Vessick.BattleSystem.Simulation;
using Vessick.DependencyInjection;

namespace Tests.Battles;

/// <summary>The designers' fighters and battles as the current player meets them.</summary>
public sealed class BattleDatabaseTests : IDisposable
{
    private const string Mara = "mg_upgradeable_gen01_worker01";
    private const string Tobb = "mg_upgradeable_gen02_worker01";

    private readonly EconomyGame _game = EconomyGame.OfContent("main");
    private readonly BattleSystemDatabase _database;

    public BattleDatabaseTests()
    {
        AssetBindings.BindServices(_game.Container);
        BattleBindings.BindServices(_game.Container);
        _database = (BattleSystemDatabase)_game.Run(() => _game.Container.Resolve<IBattleSystemDatabase>());
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_battle_can_be_fought_by_whom_it_is_for()
    {
        Load();
        _game.Run(() =>
        {
            Own(Mara, Tobb, "mg_upgradeable_gen05_worker01");
            foreach (var id in BattleIds)
            {
                Assert.True(_database.TryGetBattleData(id, out var battle), id);
                var fighters = _database.GetPlayerFightersForBattle(battle);
                // One place for each lane. The fighters fill it from lane 0 and the rest stays
                // null; CopyTo would throw if a battle offered more fighters than there are lanes.
                var team = new string?[_database.NumLanes];
                fighters.Select(fighter => fighter.Id).ToArray().CopyTo(team, 0);

                var result = _game.Container.Resolve<IBattleSystem>().GetBattleResultAsync(battle, team).Result;

                // The upper bound lies below the round limit, so a fight that merely runs out of
                // rounds fails here.
                Assert.InRange(result.Rounds.Count, 1, Battle.MaxRounds - 1);
                Assert.Equal(result.Status == BattleCompletionStatus.Win ? battle.WinRewardId : battle.LossRewardId, result.RewardId);
                // A negative index means that there is no main opponent; any other must point at
                // an occupied place.
                Assert.True(battle.MainOpponentIndex < 0 || battle.Opponents[battle.MainOpponentIndex] is not null, id);
            }
        });
        Assert.Empty(_game.Reports.Exceptions);
    }

    [Fact]
    public void The_first_battle_lends_Mara_a_lamp_pole()
    {
        Load();
        _game.Run(() =>
        {
            // Nobody is owned yet, so both fighters are lent, Mara with the special first weapon.
            // Once she is owned, the boss battle below finds her with her ordinary weapon.
            _database.TryGetBattleData("MiniBattle_Ep001_01", out var battle);
            Assert.Equal(["mg_battle_weapon_ftue", "mg_battle_weapon_02"], _database.GetPlayerFightersForBattle(battle).Select(fighter => fighter.WeaponId));

            Own(Mara);
            _database.TryGetBattleData("BossBattle_Ep001", out var boss);
            Assert.Equal(["mg_battle_weapon_01"], _database.GetPlayerFightersForBattle(boss).Select(fighter => fighter.WeaponId));
        });
    }

    [Theory]
    [InlineData(null, 0, 130)]
    [InlineData(3, 3, 247)]
    [InlineData(-3, 0, 130)]
    [InlineData(99, 10, 1040)]
    public void A_fighter_is_as_strong_as_the_level_of_its_weapon(int? asked, int level, int health)
    {
        // For a card the player does not own, no level and a negative one both give level 0, and
        // 99 is cut to 10. The defensive tag comes with level 2, so of these rows only levels 3
        // and 10 have it.
        Load();
        Assert.True(_game.Run(() => _database.TryGetFighterData(Mara, out var fighter, asked)
            && (fighter.CurrentLevel, fighter.GetHealthForBattle(null)) == (level, health)
            && fighter.DefensiveTagIds.Count == (level < 2 ? 0 : 1)));
    }

    [Theory]
    [InlineData(DefenseTag.Grace, 1875)]
    [InlineData(DefenseTag.Wisdom, 1250)]
    public void Weapon_and_matching_tag_multiply(DefenseTag battleTag, int health)
    {
        // The fighter carries the Grace tag. Its weapon brings 1000 * 1.25 = 1250, and a battle
        // that favours Grace makes that 1250 * 1.5 = 1875. A battle that favours Wisdom leaves
        // 1250.
        var asset = Tower.Read<FighterDataAsset>("""
            {"hasCurrencyId": true, "currencyId": "card", "weaponId": "weapon", "health": 1000, "damage": 1, "defensiveTagIds": [{"item": "Grace"}]}
            """);
        var fighter = new FighterData(asset, [new ModifierData(false, "battle", "battle_group_health", 1.25)]);
        var battle = new BattleData { DefensiveTags = [new DefenseBattleTagData { id = battleTag, modifier = 1.5f }] };

        Assert.Equal(health, fighter.GetHealthForBattle(battle));
        // Without a battle only the modifiers of the fighter count, whatever tag the row names.
        Assert.Equal(1250, fighter.GetHealthForBattle(null));
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(1, 2, 0)]
    [InlineData(-1, 2, 1)]
    public void A_fighter_made_from_its_record_has_what_its_level_unlocks(int level, int skills, int defensiveTags) => _game.Run(() =>
    {
        // Single also demands that exactly one record uses this weapon.
        var isolde = Assets.System.Records("battle").OfType<FighterDataAsset>().Single(asset => asset.WeaponId == "mg_battle_weapon_03");

        // Level 0 has one skill, level 1 a second one, and -1 stands for everything unlocked: both
        // skills and the defensive tag. The damage passed in is the damage the fighter ends up
        // with.
        var fighter = new Fighter(isolde, BattleTeam.Enemy, 2, damage: 5, level: level);

        Assert.Equal((5, 90, skills, defensiveTags), (fighter.Damage, fighter.MaxHealth, fighter.Skills.Length, fighter.DefensiveTagIds.Count));
    });

    /// <summary>
    /// The part above 1 is shown as a whole percentage, and halves go to the even neighbour: 1.125
    /// gives 12.5 and so 12, while 1.375 gives 37.5 and so 38. Both modifiers are exact as floats,
    /// so these are true halves.
    /// </summary>
    [Theory]
    [InlineData(1.5f, "50% more health in this battle.")]
    [InlineData(1.125f, "12% more health in this battle.")]
    [InlineData(1.375f, "38% more health in this battle.")]
    public void Players_read_what_a_tag_brings(float modifier, string description) => _game.Run(() =>
    {
        var tag = new DefenseBattleTagData { id = DefenseTag.Wisdom, modifier = modifier };
        Assert.Equal(("Wisdom", description), TagExtensions.GetTagDetails(TagType.Defense, tag));
    });

    [Fact]
    public void A_required_tag_must_be_in_the_team()
    {
        Load();
        _game.Run(() =>
        {
            // Tobb is left out on purpose: a team with a fighter the player does not own is
            // refused with a different exception than one that lacks the tag.
            Own(Mara, "mg_upgradeable_gen05_worker01");
            _database.TryGetBattleData("MiniBattle_Ep005_02", out var battle);
            var fight = (string?[] team) => _game.Container.Resolve<IBattleSystem>().GetBattleResultAsync(battle!, team).Result;

            Assert.Equal("Tag validation failed.", Assert.Throws<InvalidOperationException>(() => fight([Mara, null, null, null, null])).Message);
            // The place in the lanes does not matter, only that the second fighter is in the team;
            // the empty lanes are not counted.
            Assert.Equal(2, fight([Mara, null, null, null, "mg_upgradeable_gen05_worker01"]).PlayerFighterMetaDatas.Count(fighter => fighter is not null));
            Assert.Throws<NotSupportedException>(() => fight([Tobb, null, null, null, null]));
        });
    }

    /// <summary>The loading screen waits for this.</summary>
    [Fact]
    public void A_missing_and_a_doubled_record_are_left_out()
    {
        var progress = new List<float>();
        // Four references: Mara, a second record for her, one that does not exist, and an enemy.
        // The first record of a doubled fighter stays, hence the ordinary weapon below.
        var data = Tower.Read<BattleSystemDatabaseData>("""
            {"fighterDataReferences": ["data:battle/fighter_mara", "data:battle/fighter_mara_ftue", "data:battle/nobody", "data:battle/gloam_snib_e1"]}
            """);
        Load(data, progress.Add);
        _game.Run(() =>
        {
            Assert.True(_database.TryGetFighterData(Mara, out var mara));
            Assert.Equal("mg_battle_weapon_01", mara.WeaponId);
            Assert.True(_database.TryGetFighterData("gloam_snib_e1", out _));
        });
        // Progress moves by a quarter for each reference, including the two left out, so it still
        // ends at 1.
        Assert.Equal([0.25f, 0.5f, 0.75f, 1], progress);
    }

    private IEnumerable<string> BattleIds => Assets.System.Records("battle").OfType<BattleDataAsset>().Select(battle => battle.Id);

    private void Load() => Load(_game.Run(BattleContent.Load), _ => { });

    private void Load(BattleSystemDatabaseData data, Action<float> onProgress)
    {
        var isComplete = false;
        _game.Run(() => new LoadBattleSystemDatabaseLoadPhase(_game.Container, () => data).Load((_, share) => onProgress(share), _ => isComplete = true));
        // Loading goes on over frames. At most 100 steps of 0.02 seconds are given, so a load that
        // never completes fails the assertion instead of hanging the test.
        for (var frame = 0; !isComplete && frame < 100; frame++)
            _game.Step(0.02);
        Assert.True(isComplete);
    }

    /// <summary>
    /// Callers run this inside _game.Run, before asking which fighters a battle offers.
    /// </summary>
    private void Own(params string[] cards) => Array.ForEach(cards, card => _game.Container.Resolve<IUpgradeableCurrency>(card).SetObtained(true));
}
