using Plovent.Framework;
using Plovent.Implementation;
using Tests.Economy;
using Tests.Screens.Main;
using Vessick.DependencyInjection;
using Vessick.Presentation;
using Vessick.Simulation;

namespace Tests.Screens.Collection;

public sealed class CollectionTests
{
    private const string Mara = "mg_upgradeable_gen01_worker01";
    private const string LampPole = "mg_battle_weapon_01";

    [Theory]
    [InlineData("Close_CharacterUpgradableCurrencyPanel")]
    [InlineData("Footer_Rooms")]
    public void Who_leaves_the_guild_has_seen_those_who_are_in_it(string way)
    {
        using var tower = new PlayedTower();
        tower.Have(1, Mara);
        tower.Player.Tap("Footer_Garvans");
        tower.Player.Wait(0.5);
        Assert.False(HasSeen(Mara));
        tower.Player.Tap(way);
        tower.Player.Wait(0.5);
        Assert.Equal((true, false), (HasSeen(Mara), HasSeen("mg_upgradeable_gen02_worker01")));

        bool HasSeen(string id) => tower.Player.Host.Run(() => tower.Resolve<ICurrencyProgressService>().HasSeenCurrency(tower.Container.Resolve<ICurrency>(id)));
    }

    [Fact]
    public void A_card_without_a_picture_or_a_colour_is_shown_all_the_same()
    {
        using var tower = new PlayedTower();
        tower.Player.Host.Run(() =>
        {
            tower.Container.Resolve<IDataLoaderService>().LoadData([Make.Card("stranger", [])]);
            var card = tower.Find<HudPanel>().Object.AddGarvanCard();
            card.Object.InjectRecursive(tower.Container);
            card.Initialize("stranger", null, null);
            Assert.True(card.UpdateSourceVisuals());
            Assert.NotNull(card.portraitImage!.Sprite);
        });
    }

    [Fact]
    public void The_armoury_holds_the_weapons_and_a_weapon_leads_to_its_garvan()
    {
        using var tower = new PlayedTower();
        tower.Have(1, Mara);
        var armoury = tower.Find<WeaponUpgradableCurrencyPanel>();
        Fill("no_such_tag");
        Assert.False(armoury.HasEntities);
        Fill("no_such_tag", "shrd_tag_battle_weapon");
        Assert.All(armoury.entityViews, card => Assert.True(card.Entity!.IsBattleWeapon()));
        Assert.Single(armoury.entityViews.Select(card => card.Object.Parent).Distinct());

        tower.Player.Host.Run(armoury.Show);
        tower.Player.Wait(0.5);
        tower.Player.Tap("CollectionWeaponItemButton_" + LampPole);
        tower.Player.WaitFor("DetailsPanelCharacterUpgradeButton_" + Mara, 2);
        Assert.Empty(tower.Player.Errors);

        void Fill(params string[] tags)
        {
            armoury.includeAnyTags = tags;
            tower.Player.Host.Run(() => tower.Find<HudPanel>().StartRoutine(armoury.CreateEntityViews(tower.Container.ResolveAll<IUpgradeableCurrency>(), null)));
            tower.Player.Wait(0.3);
        }
    }

    [Theory]
    [InlineData(Mara, "rare", "character weapon")]
    [InlineData("mg_upgradeable_gen01_worker02", "rare", "character")]
    [InlineData("mg_upgradeable_gen08", "epic", "character")]
    [InlineData("mg_upgradeable_global01", "legendary", "character")]
    [InlineData("shrd_prize_vehicle_balloon", "epic", "item")]
    [InlineData("mg_battle_weapon_07", "epic", "weapon")]
    public void A_card_is_explained_in_the_frame_of_its_rarity_with_what_its_kind_has_to_tell(string id, string frame, string parts)
    {
        using var tower = new PlayedTower();
        var panel = tower.Find<RewardDetailPanel>();
        tower.Player.Host.Run(() => panel.ShowAndConfigure(tower.Container.Resolve<IUpgradeableCurrency>(id)));
        tower.Player.Wait(0.4);
        var modal = Assert.Single(panel.Object.FindAllBelow<RewardDetailContainer>());
        Assert.Same(frame switch { "rare" => panel.rareModal, "epic" => panel.epicModal, _ => panel.legendaryModal }, modal);
        (string Name, Component Stats)[] all = [("character", modal.characterStatContainer), ("item", modal.itemStatContainer), ("weapon", modal.weaponStatContainer)];
        Assert.Equal(parts, string.Join(' ', all.Where(part => part.Stats.Object.ActiveInHierarchy).Select(part => part.Name)));
        Assert.Single([modal.characterImage, modal.itemImage, modal.weaponImage], picture => picture.Sprite is not null);
        Assert.Empty(tower.Player.Errors);
    }

    [Fact]
    public void A_listed_reward_opens_its_card_and_that_leads_to_the_weapon_and_back()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        var list = player.Host.Run(() =>
        {
            var made = tower.Find<HudPanel>().Object.AddRewardList();
            made.Inject(tower.Container);
            made.Display([new("mg_currency_game", 1)]);
            made.Display([new(Mara, 2), new("unknown", 1), new("mg_currency_soft", 1500), new("shrd_currency_timeskip1", 1), new(LampPole, 3)]);
            return made;
        });
        player.Step();
        Assert.Equal(["x2", "x1.5K", "x1", "x3"], list.Object.FindAllBelow<RewardItemDisplay>().Select(item => item.currencyAmountText!.Text));

        var panel = tower.Find<RewardDetailPanel>();
        foreach (var (tapped, title) in new[] { (nameof(RewardCurrencyViewUpgradeable), "Mara Quill"), ("Partner", "Lamp-Pole"), ("Partner", "Mara Quill") })
        {
            player.Tap(tapped);
            player.Wait(0.6);
            Assert.Equal((true, title), (panel.IsBeingPresented(), panel.rareModal.titleText.Text));
        }
        player.Tap("Okay");
        player.Wait(0.4);
        Assert.False(panel.IsBeingPresented());
        Assert.Empty(player.Errors);
    }
}
