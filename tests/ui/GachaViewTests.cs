/*
 * Opens one crate in a played tower and checks the cards, pictures and currency amount that its
 * view works out. The nested CrateView makes protected parts of the base view readable and leaves
 * claiming and clean-up empty. The test fills the view's fields, injects the container,
 * initializes the view and lets time pass before it reads anything.
 */
using Marrowby.UI;
using Plovent.Framework;
using Tests.Screens.Main;

namespace Tests.Ui;

public sealed class GachaViewTests
{
    private const string Rare = "shrd_rarity_rare";
    private const string Common = "shrd_rarity_common";

    [Fact]
    public void A_crate_shows_the_cards_it_can_give_by_rarity_and_hides_what_content_lacks()
    {
        using var tower = new PlayedTower();
        var player = tower.Player;
        var view = player.Host.Run(() =>
        {
            var view = player.Host.Scenes.Active.Add("crate").Add<CrateView>();
            view.preferredRarityDisplayOrder = [Rare, Common];
            view.gachaImage = AddImage(view, "picture");
            view.primaryRewardCurrencyIcon = AddImage(view, "currency");
            // No currency matches this id, which is why the icon is expected to be hidden while
            // the crate's picture stays visible.
            view.primaryRewardCurrencyTagId = "nothing carries this";
            // There must be more slots than cards, because the test also looks at the first unused
            // slot, at index cards.Count.
            for (var i = 0; i < 60; i++)
                view.chanceUpgradeableCurrencyImageContainers.Add(new(new SceneObject($"card {i}", view.Object), AddImage(view, "frame"), AddImage(view, "portrait")));
            view.Inject(tower.Container);
            view.Initialize("mg_gacha_lantern", null, null);
            return view;
        });
        player.Step(10);

        var cards = view.Cards;
        Assert.NotEmpty(cards);
        Assert.Equal(cards.Distinct(), cards);
        Assert.All(cards, card => Assert.True(card.IsCharacter || card.IsGenerator));
        Assert.Equal([Rare, Common], cards.Select(card => card.rarityData!.id).Distinct());
        // OrderBy is stable and puts false before true, so the lists are equal only if the rare
        // cards all come before the common ones.
        Assert.Equal(cards.OrderBy(card => card.rarityData!.id == Common), cards);

        var slots = view.chanceUpgradeableCurrencyImageContainers;
        Assert.Equal(cards.Count, slots.Count(slot => slot.Assigned && slot.CardObject!.Active));
        Assert.All(slots.Take(cards.Count), slot => Assert.NotNull(slot.UpgradeableCurrencyImage!.Sprite));
        Assert.False(slots[cards.Count].CardObject!.Active);

        Assert.True(view.gachaImage!.Object.Active);
        Assert.False(view.primaryRewardCurrencyIcon!.Object.Active);
        Assert.Equal(120, view.MostCogs);
        Assert.Empty(player.Errors);
    }

    private static Image AddImage(CrateView view, string name) => new SceneObject(name, view.Object).Add<Image>();

    private sealed class CrateView : IdleGameGachaView<IGachaReward>
    {
        public List<IUpgradeableCurrency> Cards => [.. _potentialRewards.Cast<IUpgradeableCurrency>()];

        /// <summary>
        /// Reads the entity and the reward service, so it can be asked only once the view is
        /// initialized.
        /// </summary>
        public double MostCogs => GetPotentialMaxCurrency("mg_currency_soft", _entity!.gachaRewardData, _rewardService!);

        protected override void OnClaimClicked() { }

        protected override void SetupRewardDisplay()
        {
            // Emptied first, so that a repeated call does not list the cards twice.
            _potentialRewards.Clear();
            SetUpgradeableCurrencyRewardDisplay(_entity!);
        }

        protected override System.Collections.IEnumerator InitializeEntities(Action<float>? onProgress)
        {
            yield break;
        }

        protected override void CleanupView() { }

        protected override void CleanupEntities() { }
    }
}
