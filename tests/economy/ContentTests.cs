/*
 * Loads the game's real content through EconomyGame.OfContent and walks the economy's own services
 * over the records found there: currencies, trades, formulas, rooms, rewards and names. The work
 * happens inside game.Run. Most tests end by asserting that game.Reports recorded no exception, so
 * a failure that was logged instead of thrown still fails the test. The failure messages carry an
 * id where one is at hand, since one bad record among many would otherwise be hard to find.
 */
using Plovent.Framework;
using Plovent.Implementation;

namespace Tests.Economy;

/// <summary>The designers' records of the economy, loaded and used as the game does.</summary>
public class ContentTests
{
    /// <summary>
    /// Folder names as OfContent takes them; "global" is loaded before each of them there. The name
    /// test keeps its own list because it must pair each folder with a theme.
    /// </summary>
    public static TheoryData<string> Contents => new("main", "events/lighthouse", "events/snowglobe");

    [Theory]
    [MemberData(nameof(Contents))]
    public void Everything_loads_without_a_complaint(string content)
    {
        using var game = EconomyGame.OfContent(content);
        game.Run(() =>
        {
            foreach (var currency in game.Currencies.GetAllCurrencies())
                Assert.True(currency.GetExchangeValue() > 0, currency.instanceId);
            // The loaded trade is thrown away: loading is itself the check, and complaints land in
            // the reports asserted below.
            foreach (var data in game.Container.ResolveAll<ITradeData>())
                game.Container.Resolve<IEntityLoaderService>().LoadEntity<ITrade, ITradeData>(data.id);
        });
        Assert.Empty(game.Reports.Exceptions);
        Assert.Empty(game.Reports.Errors);
    }

    [Fact]
    public void Every_formula_hears_each_group_it_names_and_nothing_else()
    {
        using var game = EconomyGame.OfContent("main");
        game.Run(() =>
        {
            var formulas = game.Container.ResolveAll<IModifierFormula>();
            // The count guards against formulas that silently fail to load, so adding or removing
            // a formula record means changing it.
            Assert.Equal(6, formulas.Length);
            foreach (var formula in formulas)
            {
                // Words of one character are dropped as operators, brackets or digits, so "base *
                // card * boost" leaves card and boost. A longer number or a function name would
                // stay and be taken for a group.
                var words = formula.modifierFormulaData.formula.Split(' ').Where(word => word.Length > 1 && word != "base");
                // Both sides are sorted, so order does not matter, but a group named twice in the
                // text must also be listed twice.
                Assert.Equal(words.Order(), formula.affectedModifierGroups.Select(group => group.id).Order());
                Assert.Equal(60, formula.Apply([], 60, 0));
                foreach (var group in formula.affectedModifierGroups)
                {
                    // Only this group gets an amount, 3. A formula that multiplies by it gives 60
                    // * 3 = 180, one that divides gives 60 / 3 = 20, and one that ignores it stays
                    // at 60 and fails.
                    var boost = new BoostData("", [new ModifierData(true, "", group.id, 3)], false);
                    Assert.Contains(formula.Apply([new Always(boost)], 60, 0), new double[] { 20, 180 });
                }
            }
        });
        Assert.Empty(game.Reports.Exceptions);
    }

    /// <summary>A room whose hands cannot be had, or whose prices are broken, would end the game for good.</summary>
    [Theory]
    [MemberData(nameof(Contents))]
    public void Every_room_can_be_bought_filled_and_automated(string content)
    {
        using var game = EconomyGame.OfContent(content);
        var ids = game.Run(() => game.Container.ResolveAll<IGeneratorEntityData>()).Select(data => data.id).ToList();
        // Rooms are grouped by the id up to its last underscore, so "a_b_1" and "a_b_2" both
        // belong to "a_b". An id without an underscore would make the slice throw.
        foreach (var stage in ids.GroupBy(id => id[..id.LastIndexOf('_')]))
        {
            var rooms = stage.Select(game.LoadRoom).ToList();
            foreach (var room in rooms)
                game.Run(() =>
                {
                    var balance = room.generatorBalanceData;
                    // Set anew for every room because buying spends it; 1e300 dwarfs any sane
                    // price and is still finite.
                    game.Currencies.SetCurrencyAmount(new CurrencyAmount(balance.buyCurrencyId, 1e300), "", "", "", "");
                    room.Buy();
                    // Checked straight after buying, while the room has one unit, so the payout
                    // without modifiers must equal the base amount.
                    Assert.Equal((balance.basePayoutAmount, balance.baseDuration), (room.GetPayoutAmount(false), room.duration));
                    Assert.True(room.payoutAmount >= balance.basePayoutAmount);

                    // Buying gave the first unit, so 99 more make the 100 asked about below.
                    room.IncrementGeneratorUnit(99);
                    var hit = room.generatorUnitTargetSequence.GetGeneratorUnitTargetIndex(100);
                    // Leaving the room out of its own modifiers and dividing by that payout
                    // isolates the factor it gives itself. It must be the amount at the index of
                    // the targets reached, where index 0 means none.
                    Assert.Equal(balance.modifierDatas[0].amounts[hit], room.payoutAmount / room.GetPayoutAmount(true, [room]), 6);

                    foreach (var requirement in balance.upgradeableCurrencyAutomationRequirements)
                        Obtain(game.Get<IUpgradeableCurrency>(requirement.upgradeableCurrencyId), requirement.upgradeableCurrencyLevel);
                    // Automate does not throw when a requirement is unmet; the room merely stays
                    // unautomated, hence the assertion after it.
                    room.Automate();
                    Assert.True(room.IsAutomated(), room.instanceId);
                });
            // The stage is closed before the next one is loaded, so its rooms do not modify those
            // of the next.
            game.Run(() => game.Container.Resolve<IEntityLoaderService>().UnloadEntities([.. rooms]));
        }
        Assert.Empty(game.Reports.Exceptions);
    }

    [Theory]
    [MemberData(nameof(Contents))]
    public void Every_reward_pays(string content)
    {
        using var game = EconomyGame.OfContent(content);
        game.Run(() =>
        {
            // Rewards that draw at random choose among available currencies only, so without this
            // they could have nothing to draw.
            foreach (var currency in game.Currencies.GetAllCurrencies())
                currency.SetAvailability(true);
            // Timed rewards are left out because they also depend on a wait. For the others, an
            // empty result is how an unpayable reward shows itself.
            foreach (var reward in game.Container.ResolveAll<IRewardData>().Where(reward => reward is not ITimedRewardData))
                Assert.NotEmpty(game.Rewards.CalculateRewards([reward.id], 1));
        });
        Assert.Empty(game.Reports.Exceptions);
    }

    [Theory]
    [InlineData("main", "Theme0000")]
    [InlineData("events/lighthouse", "Theme0001")]
    [InlineData("events/snowglobe", "Theme0002")]
    public void Everything_the_player_owns_has_a_name_in_every_language(string content, string theme)
    {
        using var game = EconomyGame.OfContent(content);
        game.Run(() =>
        {
            foreach (var language in Texts.Library.Languages)
            {
                // The language is set on the shared library, and Texts.Find below answers in it.
                Texts.Library.Language = language;
                foreach (var id in game.Currencies.GetAllCurrencies().Select(currency => currency.instanceId)
                    .Concat(game.Container.ResolveAll<IGeneratorEntityData>().SelectMany(room => new[] { room.id, room.dataId })))
                    Assert.True(Texts.Find($"{theme}/Name/{id}") != null, $"{id} has no name in {language}.");
                // Each text is a sprite tag; cutting its eight opening characters and the closing
                // bracket leaves the picture's name.
                foreach (var sign in Texts.Library.TermsUnder($"{theme}/SpriteName"))
                    Assert.True(Assets.System.HasPicture(Texts.Find(sign)!["<sprite=".Length..^1]), sign);
            }
        });
    }

    /// <summary>
    /// Raises the level through the saved data instead of the card's own Upgrade, so no copies or
    /// cogs need to be supplied. A card already at the level or above it is only marked as
    /// obtained.
    /// </summary>
    private static void Obtain(IUpgradeableCurrency card, int level)
    {
        card.SetObtained(true);
        while (card.level < level)
            card.upgradeableSavedData.Upgrade();
    }

    /// <summary>
    /// A modifier that applies at all times and stays at index 0, so the first amount of its boost
    /// counts.
    /// </summary>
    private sealed class Always(BoostData data) : IModifier
    {
        public string modifierId => "";
        public bool canBeApplied => true;
        public int modifierDataIndex => 0;
        public IModifierDataCollection modifierDataCollection => data;
    }
}
