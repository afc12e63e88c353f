using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the leaderboard and what its places pay, for live events and daily battles alike.</summary>
internal static class LeaderboardObjects
{
    private const string Terms = "UIStatic/Leaderboard/";
    private const float RowHeight = 104;
    private const int Tiers = 8;

    public static void AddTo(GameScene scene)
    {
        var board = AddBoard(scene.Dialogs);
        AddRewards<EventLeaderboardRewardsPanel>(scene.Dialogs, board);
        AddRewards<PvpLeaderboardRewardsPanel>(scene.Dialogs, board);
    }

    /// <summary>The foot of a dialog that pays a competition, 500 high: the player's place with its prizes, and the button.</summary>
    public static void AddPlaceAndClaim(RewardsPreviewPanel panel, SceneObject body, float y)
    {
        body.AddSection(Terms + "YourPlace").Place(44, y, 912, 60);
        var plate = body.AddPicture("panel-plate").Place(40, y + 72, 920, 210).Object;
        panel.fetchingContainer = AddMessage(plate, "Fetching");
        panel.errorContainer = AddMessage(plate, "PlaceError");
        var place = panel.defaultContainer = plate.AddArea("Place");
        place.AddPicture("footer-leaderboard").Place(30, 40, 120, 120);
        panel.rankText = place.AddText(TextLook.Section.At(88), align: TextAlign.Left).Place(166, 22, 260, 108);
        var band = place.AddText(TextLook.Strong.At(28), "", TextAlign.Left).Place(166, 130, 260, 44);
        panel.leaderboardRewardTierView = AddTier(place, band, Template.Of(LargePrize));
        panel.claimButton = body.AddButton(ButtonKind.Primary, Terms + "ClaimAll", textSize: 64).Place(190, y + 320, 620, 144);
    }

    /// <summary>A small card that shows any currency, for a list of prizes.</summary>
    public static LeaderboardRewardItemDisplay AddPrizeTile(this SceneObject parent, float width, float height)
    {
        var paper = parent.AddSurface(Surface.Paper).Sized(width, height).Object;
        var tile = paper.Add<LeaderboardRewardItemDisplay>();
        var isWide = width > height * 1.5f;
        var size = isWide ? height - 34 : Math.Min(width - 52, height - 82);
        tile.eventRewardItemDisplay = paper.AddPrizePicture().Place(isWide ? 18 : (width - size) / 2, isWide ? 14 : 22, size, size);
        tile.text = paper.AddText(TextLook.StrongOnPaper.At(isWide ? 30 : 34));
        tile.text.Wrap = false;
        if (isWide)
            tile.text.Fill(size + 20, 0, 12, 6);
        else
            tile.text.AtFoot(38, 44, margin: 12);
        return tile;
    }

    /// <summary>The picture of a prize alone; that of a card lies in a window of its rarity's colour and can be tapped.</summary>
    public static RewardItemDisplay AddPrizePicture(this SceneObject parent)
    {
        var item = parent.AddArea("Prize").Add<RewardItemDisplay>();
        var plain = item.currencyViewGeneric = AddKind<RewardCurrencyViewGeneric, ICurrency>();
        plain.currencyCardView = plain.Object.Add<CurrencyCardView>();
        plain.currencyCardView.iconImage = AddIcon(plain.Object);
        item.currencyViewTimeSkip = AddKind<RewardCurrencyViewTimeSkip, ITimeSkipCurrency>();
        item.currencyViewTimeSkip.iconImage = AddIcon(item.currencyViewTimeSkip.Object);

        var card = item.currencyViewUpgradeable = AddKind<RewardCurrencyViewUpgradeable, IUpgradeableCurrency>();
        card.backgroundRarityImage = card.Object.AddWindow().picture;
        card.backgroundRarityImage.Sprite = Shapes.Solid;
        card.characterOrGeneratorImage = AddIcon(card.backgroundRarityImage.Object);
        card.weaponImage = AddIcon(card.backgroundRarityImage.Object).Fill(6, 6, 6, 6);
        (card.characterOrGeneratorContainer, card.weaponContainer) = (card.characterOrGeneratorImage.Object, card.weaponImage.Object);
        card.baseButton = card.Object.MakePressable().ShineOn(card.Object);
        return item;

        TView AddKind<TView, TCurrency>() where TView : RewardCurrencyView<TCurrency>, new() where TCurrency : class, ICurrency
        {
            var view = item.Object.AddArea(typeof(TView).Name).Add<TView>();
            view.Object.Active = false;
            view.currencyNameText = view.Object.AddText(TextLook.Small);
            view.currencyNameText.Object.Active = false;
            return view;
        }

        static Image AddIcon(SceneObject place)
        {
            var icon = place.AddPicture().Fill();
            icon.KeepAspect = true;
            return icon;
        }
    }

    private static LeaderboardPanel AddBoard(SceneObject dialogs)
    {
        var (panel, body) = dialogs.AddEventDialog<LeaderboardPanel>(Terms + "Title", 1680);
        // It also opens over the battle hub.
        panel.displayPriority = DisplayPriority.IgnorePriority;
        AddBanners(body);
        panel.badgeSprites = [Kit.Picture("badge-place-1"), Kit.Picture("badge-place-2"), Kit.Picture("badge-place-3")];
        panel.unknownAvatar = Kit.Picture("daily/avatar-unknown");
        panel.rowItemPrefab = Template.Of(Row);

        var well = body.AddSurface(Surface.Inset).Place(32, 300, 936, 1196).Object;
        panel.fetchingContainer = AddMessage(well, "Fetching");
        panel.errorContainer = AddMessage(well, "Error");
        panel.listRect = well.AddList(10, padding: 6).Fill(6, 6, 6, 6);
        panel.topTierGroup = AddGroup("Podium", 10);
        var podium = panel.topTierGroup.AddPicture("window", Palette.Violet.Shade).Fill();
        podium.Object.Add<LayoutElement>().IsIgnored = true;
        panel.mainTierGroup = AddGroup("Field", 0);
        panel.currentPlayerRowItem = AddRow(panel.mainTierGroup, isPlayer: true);

        panel.pinnedCurrentPlayerBadge = AddRow(body, isPlayer: true).Place(44, 1516, 912, RowHeight + 12);
        var pinned = panel.pinnedCurrentPlayerBadge.Object;
        pinned.Name = "Pinned row";
        panel.pinnedCurrentPlayerButton = pinned.MakePressable();
        pinned.AddPicture("icon-search").PlaceAt(1, 1, -10, -6, 56, 56);
        return panel;

        SceneObject AddGroup(string name, float padding)
        {
            var group = panel.listRect.Content!.Object.AddColumn(10);
            group.Object.Name = name;
            group.Padding = new SliceMargins(10, padding, 10, padding);
            return group.Object;
        }
    }

    private static void AddBanners(SceneObject body)
    {
        var live = AddBanner<EventLeaderboardBanner>(ContentSpecificComponent.ContentType.Event);
        live.bannerDisplay = live.Object.AddBanner(80, 204, below: 50);
        Furnish<EventTimerDisplay>(live, "EventLeaderboardRewards");
        var prize = live.Object.Add<EventTopPrizeView>();
        prize.showLeaderboardTopPrize = true;
        prize.rewardItemView = live.Object.AddPrizePicture().Place(800, 112, 140, 140);

        var daily = AddBanner<PvpLeaderboardBanner>(ContentSpecificComponent.ContentType.MainGame);
        daily.Object.AddShowcase(Palette.Blue, "daily/trophy").Place(38, 80, 924, 204).picture.Fill(0, 14, 0, 14);
        Furnish<DailyBattleTimerDisplay>(daily, "PvpLeaderboardRewards");
        var prizes = daily.Object.Add<PvpTopPrizeView>();
        prizes.rewardItemView = daily.Object.AddPrizePicture().Place(630, 112, 140, 140);
        prizes.weaponRewardItemView = daily.Object.AddPrizePicture().Place(794, 112, 140, 140);
        daily.Object.AddTopCharacter<PvpTopCharacterPrizeView>(270, 84, 194, 200);

        T AddBanner<T>(ContentSpecificComponent.ContentType content) where T : LeaderboardBanner, new()
        {
            var place = body.AddArea(typeof(T).Name);
            place.SiblingIndex = 1;
            place.Add<ContentSpecificComponent>().targetContentType = content;
            return place.Add<T>();
        }

        static void Furnish<TTimer>(LeaderboardBanner banner, string buttonId) where TTimer : LimitedTimeActivityTimerDisplay, new()
        {
            banner.Object.AddCountdownPill<TTimer>().Place(60, 98, 240, 60);
            banner.seeRewardButton = banner.Object.AddButton(ButtonKind.Event, Terms + "SeeRewards", textSize: 44).Place(60, 168, 240, 100);
            banner.seeRewardsButtonIdentifier = banner.seeRewardButton.Identify(buttonId);
        }
    }

    private static void AddRewards<T>(SceneObject dialogs, LeaderboardPanel board) where T : LeaderboardRewardsPanel, new()
    {
        var (panel, body) = dialogs.AddEventDialog<T>(Terms + "RewardsTitle", 1420);
        panel.displayPriority = board.displayPriority;
        panel.tiers = new LeaderboardRewardTierView[Tiers];
        for (var i = 0; i < Tiers; i++)
        {
            var plate = body.AddPicture("panel-plate").Place(40, 88 + i * 144, 920, 136).Object;
            var band = plate.AddText(i == 0 ? TextLook.Section : TextLook.Button.At(40), "", TextAlign.Left).Place(30, 10, 290, 106);
            panel.tiers[i] = AddTier(plate, band, Template.Of(SmallPrize));
        }
        panel.currentPlayerLeaderboardRowItem = AddRow(body, isPlayer: true).Place(44, 1256, 912, RowHeight + 12);
    }

    private static LeaderboardRewardTierView AddTier(SceneObject plate, Label band, Template prize)
    {
        var row = plate.AddRow(10).Fill(320, 0, 20, 8);
        row.Alignment = new Vector2(1, 0.5f);
        var tier = row.Object.Add<LeaderboardRewardTierView>();
        (tier.rewardGroup, tier.displayPrefab, tier.title) = (row.Object, prize, band.Get<Localize>());
        return tier;
    }

    private static SceneObject SmallPrize() => CardTemplates.Detached(static shelf => shelf.AddPrizeTile(186, 100));

    private static SceneObject LargePrize() => CardTemplates.Detached(static shelf => shelf.AddPrizeTile(150, 168));

    private static SceneObject Row() => CardTemplates.Detached(static shelf => AddRow(shelf, isPlayer: false));

    private static LeaderboardRowItem AddRow(SceneObject parent, bool isPlayer)
    {
        var paper = parent.AddSurface(Surface.Paper).Sized(0, RowHeight);
        paper.Color = isPlayer ? Palette.Lamp.Base : Color.White;
        var place = paper.Object;
        var row = place.Add<LeaderboardRowItem>();
        row.badge = place.AddPicture("badge-place-1").PlaceAt(0, 0.5f, 62, 12, 88, 88);
        row.rankText = place.AddText(TextLook.StrongOnPaper).PlaceAt(0, 0.5f, 62, 1, 92, 60);

        var face = place.AddPicture("round", Palette.Ink).PlaceAt(0, 0.5f, 156, 3, 82, 82).Object.AddArea("Face");
        face.Get<Box>()!.Fill(5, 5, 5, 5);
        face.Add<SpriteMask>().Sprite = Kit.Picture("round");
        face.AddColor(Palette.Blue.Base);
        row.avatar = face.AddPicture("daily/avatar-unknown").Fill();

        row.nameText = place.AddText(TextLook.StrongOnPaper, align: TextAlign.Left).Fill(214, 0, 250, 6);
        row.nameText.IsOneLine = true;
        var score = place.AddRow(8).PlaceAt(1, 0.5f, -140, 3, 216, 60);
        score.Alignment = new Vector2(1, 0.5f);
        row.scoreIcon = score.Object.AddPicture("icon-star").Sized(44, 44);
        row.scoreText = score.Object.AddText(TextLook.StrongOnPaper);
        row.scoreText.Wrap = false;
        return row;
    }

    private static SceneObject AddMessage(SceneObject parent, string name) => parent.AddText(TextLook.Quiet.At(34), Terms + name).Fill(70, 16, 70, 24).Object;
}
