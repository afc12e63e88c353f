using System.Diagnostics.CodeAnalysis;
using Marrowby.Assets;
using Plovent.Framework;
using Plovent.Implementation;
using Tests.Economy;
using Vessick.Assets;
using Vessick.Balancing;
using Vessick.BattleSystem.Simulation;
using Vessick.DependencyInjection;
using Vessick.Presentation;

namespace Tests.Screens.Collection;

public sealed class StatTests
{
    [Theory]
    [InlineData(ModifierGroupOperation.ADD, 4.2, "+ 5")]
    [InlineData(ModifierGroupOperation.ADD, 1500, "+ 1.5K")]
    [InlineData(ModifierGroupOperation.MULTIPLY, 1.05, "x 1.05")]
    [InlineData(ModifierGroupOperation.MULTIPLY, 1500, "x 1.5K")]
    public void Bonuses_are_written_with_how_they_count(ModifierGroupOperation operation, double amount, string text) =>
        Assert.Equal(text, ModifierRowItem.Format(operation, amount));

    [Fact]
    public void A_card_lists_a_row_for_each_modifier_and_after_an_upgrade_the_values_roll()
    {
        using var stage = new CardStage(
            Make.Card("card", [new ModifierData(true, "", "card", 1, 2, 4), new ModifierData(true, "", "speed", 1, 1.5, 2)], null, (1, 1), (1, 1)));
        var (game, _) = (stage.Game, Pictures.Bind(stage.Game));
        (game["card"], game["cogs"]) = (9, 9);
        var card = game.Get<IUpgradeableCurrency>("card");
        var stats = stage.Add(static canvas => canvas.AddStats(600));
        game.Run(() => stats.Initialize(card, game.Container));
        Assert.Equal(["x 1>x 2", "x 1>x 1.5"], Rows());

        var ends = 0;
        game.Run(() =>
        {
            card.Upgrade();
            stats.PlayUpgradeEffects(() => ends++);
        });
        game.Step(0.375);
        Assert.Equal(["x 1.5>x 2", "x 1.25>x 1.5"], Rows());
        for (var i = 0; i < 30; i++)
            game.Step(0.1);
        Assert.Equal(["x 2>x 4", "x 1.5>x 2"], Rows());
        Assert.Equal(1, ends);

        game.Run(card.Upgrade);
        game.Run(stats.Refresh);
        Assert.Equal(["x 4", "x 2"], Rows());

        string[] Rows() => [.. stats.Object.FindAllBelow<ModifierRowItem>().Select(row =>
            row.previousModifierLabel!.Text + (row.nextModifierLabel!.Object.Active ? ">" + row.nextModifierLabel.Text : ""))];
    }

    [Fact]
    public void A_weapon_tells_what_it_makes_of_its_garvan()
    {
        using var stage = new CardStage(
            new ModifierGroupData("battle_group_health", ModifierGroupOperation.MULTIPLY), new ModifierGroupData("battle_group_damage", ModifierGroupOperation.MULTIPLY),
            new WeaponUpgradeableCurrencyData("sword", "garvan", true, [new UpgradeLevelData(new UpgradeRequirement("cogs", 1))],
                [new ModifierData(false, "", "battle_group_health", 1, 2), new ModifierData(false, "", "battle_group_damage", 1, 3)], isContentSpecific: false));
        Pictures.Bind(stage.Game);
        stage.Game.Run(() => stage.Game.Container.Bind<IFighterService>().ToInstance(new OneFighter()).AsSingleton().Conclude());
        var stats = stage.Add(static canvas => canvas.AddWeaponStats(600));
        stage.Game.Run(() => stats.Initialize(stage.Game.Get<IUpgradeableCurrency>("sword"), stage.Game.Container));
        Assert.Equal(["1.8K>10.8K", "150>300", "12>36"], stats.Object.FindAllBelow<ModifierRowItem>()
            .Select(row => $"{row.previousModifierLabel!.Text}>{row.nextModifierLabel!.Text}"));
    }

    [Theory]
    [InlineData(true, 10.5, "5", "2.5s", "10")]
    [InlineData(true, 12.7, "6", "2.5s", "12")]
    [InlineData(false, 12.7, "–", "2.5s", "12")]
    public void A_room_tells_what_it_earns(bool isAutomated, double payout, string perSecond, string time, string total)
    {
        using var stage = new CardStage(
            [.. Make.Room("room", payout: payout, seconds: 2.5f, cards: ["card"]), Make.Card("card", [], ["shrd_tag_generator"], (1, 1))]);
        var game = stage.Game;
        game["card"] = 1;
        var room = game.LoadRoom("room");
        game.Run(room.Buy);
        if (isAutomated)
            game.Run(room.Automate);
        Assert.Equal(isAutomated, room.IsAutomated());
        var view = stage.Add(static canvas => RoomCollection.AddCard(canvas)).productionView!;
        game.Run(() => view.Initialize(game.Get<IUpgradeableCurrency>("card"), game.Container));
        Assert.Equal((perSecond, time, total), (view.productionPerSecondLabel!.Text, view.productionTimeLabel!.Text, view.totalProductionValueLabel!.Text));
    }

    [Fact]
    public void What_an_upgrade_needs_is_shown_again_after_a_card_that_needs_nothing()
    {
        using var stage = new CardStage(Make.Card("top", [], null, (1, 1)), Make.Card("card", [], null, (4, 10)));
        var game = stage.Game;
        Pictures.Bind(game);
        (game["top"], game["card"], game["cogs"]) = (1, 1, 1);
        game.Run(game.Get<IUpgradeableCurrency>("top").Upgrade);
        game["cogs"] = 10;
        var view = stage.Add(static canvas => canvas.AddNeeds());
        var asked = new List<string>();
        game.Hear<UpgradeableCurrencyPresentationAction>(action => asked.Add(action.GetType().Name));
        game.Hear<UpgradeCurrencyPreConfirmationAction>(action => asked.Add("upgrade"));
        game.Hear<PurchaseUpgradeRequirementsPreConfirmationAction>(action => asked.Add("buy"));

        Show("top");
        Assert.Equal((false, false), (view.requirementViews[0].RequirementsSlider!.Object.Active, view.upgradeButton!.Interactable));
        Show("card");
        Assert.Equal((true, true), (view.requirementViews[0].RequirementsSlider!.Object.Active, view.upgradeButton.Interactable));
        Press();
        game["card"] = 4;
        Show("card");
        Press();
        Assert.Equal(["buy", "upgrade"], asked);

        game.Run(() => view.upgradeButtonStateOverrider!.SetInteractableState(false));
        Assert.False(view.upgradeButton.Interactable);

        void Show(string id) => game.Run(() => view.Initialize(game.Get<IUpgradeableCurrency>(id), game.Container));

        void Press()
        {
            game.Run(view.upgradeButton!.Clicked);
            game.Step(0.1);
        }
    }

    /// <summary>A fighter with 150 health and 12 damage, whoever is asked for.</summary>
    private sealed class OneFighter : IFighterService, IFighterDataAsset
    {
        public string Id => "garvan";
        public string WeaponId => "sword";
        public int Damage => 12;
        public int Health => 150;
        public LevelConstrained<SkillDataAsset>[] Skills => [];
        public LevelConstrained<OffenseTag>[] OffensiveTagIds => [];
        public LevelConstrained<DefenseTag>[] DefensiveTagIds => [];

        public void Inject(Plovent.IoC.IResolver resolver) { }

        public bool TryGetFighterData(string? id, [NotNullWhen(true)] out IFighterData? fighterData, int? specificLevel = null)
        {
            fighterData = new FighterData(this, [new ModifierData(false, "", "battle_group_health", 1, 2), new ModifierData(false, "", "battle_group_damage", 1, 3)]);
            return id == Id;
        }

        public IReadOnlyCollection<IFighterData> GetPlayerFightersForBattle(IBattleData? battleData) => [];

        public BattlePower GetExpectedPlayerBattlePowerForBattle(IBattleData battleData) => BattlePower.Zero;

        public IFighterData?[] GetOpponentFighters(FighterMetadata?[]? fighterMetadatas) => [];

        public bool ValidateBattleTags(IFighterData?[]? fighters, IBattleData battleData) => true;
    }

    /// <summary>A theme without any picture.</summary>
    private sealed class Pictures : IContentAssetDatabaseProvider
    {
        public IContentAssetDatabase? CurrentContentAssetDatabase { get; } = new ContentAssetDatabase();
        public IGlobalAssetDatabase? GlobalContentAssetDatabase => null;
        public IAssetDatabase? CurrentThemeAssetDatabase => CurrentContentAssetDatabase;
        public IStageAssetDatabase? CurrentStageAssetDatabase => null;
        public IThemeIdDatabase? ThemeIdDatabase => null;

        public static Pictures Bind(EconomyGame game) => game.Run(() =>
        {
            var pictures = new Pictures();
            game.Container.Bind<IContentAssetDatabaseProvider>().ToInstance(pictures).AsSingleton().Conclude();
            return pictures;
        });

        public Task LoadMetaAssetDatabases() => Task.CompletedTask;

        public void Cleanup() { }
    }
}
