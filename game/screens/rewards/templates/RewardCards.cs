using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds what an amount of anything is shown on: large, as it comes out of a crate, or as one of several.</summary>
public static class RewardCards
{
    /// <summary>A place for one amount, with the amount on its lower edge.</summary>
    public static CurrencyAmountView AddPrize(this SceneObject parent)
    {
        var view = AddAmountView(parent, new Vector2(628, 858), 60);
        view.currencyCard = Template.Of(LargeCurrency);
        view.timeSkipCurrencyCard = Template.Of(LargeTimeSkip);
        view.characterCard = Template.Of(LargeCharacter);
        view.weaponCard = Template.Of(LargeWeapon);
        return view;
    }

    public static CurrencyAmountView AddSmallPrize(this SceneObject parent)
    {
        var view = AddAmountView(parent, new Vector2(290, 370), 38);
        view.currencyCard = Template.Of(SmallCurrency);
        view.timeSkipCurrencyCard = Template.Of(SmallTimeSkip);
        view.characterCard = Template.Of(SmallCharacter);
        view.weaponCard = Template.Of(SmallWeapon);
        return view;
    }

    public static SceneObject SmallPrize() => CardTemplates.Detached(static shelf => shelf.AddSmallPrize());

    /// <summary>A row of small tiles, one for each thing that is given.</summary>
    public static CreditToolRewardList AddRewardList(this SceneObject parent)
    {
        var row = parent.AddRow(20);
        row.Alignment = new Vector2(0.5f, 0.5f);
        var list = row.Object.Add<CreditToolRewardList>();
        list.layoutTransform = row.Object;
        list.itemDisplay = row.Object.AddRewardItem();
        list.itemDisplay.Object.Active = false;
        return list;
    }

    /// <summary>A tile with a picture, a name and an amount. That of a card can be tapped.</summary>
    public static RewardItemDisplay AddRewardItem(this SceneObject parent, bool tellsAmount = true)
    {
        var foot = tellsAmount ? 78 : 32;
        var item = parent.AddSurface(Surface.Paper).Sized(210, 212 + foot).Object.Add<RewardItemDisplay>();
        var plain = item.currencyViewGeneric = AddKind<RewardCurrencyViewGeneric, ICurrency>(out var ground, out var picture);
        plain.currencyCardView = plain.Object.Add<CurrencyCardView>();
        (plain.currencyCardView.iconImage, plain.currencyCardView.backgroundImages) = (picture, [ground]);

        item.currencyViewTimeSkip = AddKind<RewardCurrencyViewTimeSkip, ITimeSkipCurrency>(out _, out picture);
        item.currencyViewTimeSkip.iconImage = picture;

        var card = item.currencyViewUpgradeable = AddKind<RewardCurrencyViewUpgradeable, IUpgradeableCurrency>(out ground, out picture);
        card.backgroundRarityImage = ground;
        card.weaponImage = picture;
        card.characterOrGeneratorImage = ground.Object.Parent!.AddPicture().Fill();
        (card.weaponContainer, card.characterOrGeneratorContainer) = (picture.Object, card.characterOrGeneratorImage.Object);
        card.rarityText = card.Object.AddColor(Palette.Ink).Place(22, 154, 166, 32).Object.AddText(TextLook.CardRemark.In(Color.White)).Fill();
        card.baseButton = card.Object.MakePressable().ShineOn(card.Object);

        item.currencyAmountText = item.Object.AddText(TextLook.StrongOnPaper).AtFoot(40, 44);
        item.currencyAmountText.Object.Active = false;
        return item;

        TView AddKind<TView, TCurrency>(out Image ground, out Image picture) where TView : RewardCurrencyView<TCurrency>, new() where TCurrency : class, ICurrency
        {
            var view = item.Object.AddArea(typeof(TView).Name).Add<TView>();
            picture = view.Object.AddWindow().Place(20, 18, 170, 170).picture.Fill(18, 18, 18, 18);
            picture.KeepAspect = true;
            ground = picture.Object.Parent!.AddColor(Palette.Teal.Shade);
            ground.Object.SiblingIndex = 0;
            view.currencyNameText = view.Object.AddText(TextLook.NarrowOnPaper).AtFoot(foot, 36, margin: 14);
            view.currencyNameText.Wrap = false;
            return view;
        }
    }

    private static CurrencyAmountView AddAmountView(SceneObject parent, Vector2 size, float textSize)
    {
        var place = new SceneObject("Amount", parent);
        place.Add<Box>().Size = size;
        var view = place.Add<CurrencyAmountView>();
        var plate = place.AddPicture("pill").PlaceAt(0.5f, 0, 0, textSize * -0.55f, textSize * 4.2f, textSize * 1.5f);
        view.currencyAmountText = plate.Object.AddText(TextLook.Price.At(textSize)).Fill(14, 0, 14, 0);
        return view;
    }

    private static SceneObject LargeCharacter() => CardTemplates.Detached(static shelf => AddLargeCard<CharacterUpgradeableCurrencyView>(shelf));

    private static SceneObject LargeWeapon() => CardTemplates.Detached(static shelf => AddLargeCard<WeaponUpgradableCurrencyView>(shelf));

    private static T AddLargeCard<T>(SceneObject shelf) where T : CharacterUpgradeableCurrencyView, new()
    {
        var frame = shelf.AddPrizeFrame();
        var card = frame.Object.Add<T>();
        card.viewType = UpgradeableCurrencyInfoViewType.Undefined;
        card.canBeDisplayedUnobtained = false;
        card.face = frame;
        card.title = frame.title;
        card.portraitImage = frame.portrait;
        card.rarityText = frame.Object.AddText(TextLook.Button.At(36).In(Palette.Ink) with { Outline = 0, Drop = 0, Tracking = 0.15f }).AtFoot(146, 42);
        card.colorsRarityText = false;
        card.description = frame.Object.AddText(TextLook.StrongOnPaper.At(26) with { LineHeight = 30 }).AtFoot(90, 62, margin: 60);
        var mark = frame.Object.AddNewMark().PlaceAt(1, 1, -114, -44, 136, 96);
        mark.Object.LocalScale = new Vector2(1.75f);
        card.bannerView = mark.Object.Add<UpgradableCurrencyBannerView>();
        card.bannerView.label = mark.Localize;
        return card;
    }

    private static SceneObject LargeCurrency() => CardTemplates.Detached(static shelf =>
    {
        var (frame, icon) = AddLargePaper(shelf);
        var card = frame.Object.Add<CurrencyCardView>();
        card.iconImage = icon;
        card.currencyNameText = frame.title;
        card.useText = frame.Object.AddText(TextLook.QuietOnPaper.At(34)).AtFoot(88, 50);
        card.shadowImages = [frame.rays.back];
        card.backgroundImages = [frame.rays.beams];
        return card;
    });

    private static SceneObject LargeTimeSkip() => CardTemplates.Detached(static shelf =>
    {
        var (frame, icon) = AddLargePaper(shelf);
        var card = frame.Object.Add<TimeSkipCurrencyCardView>();
        card.iconImage = icon;
        card.currencyNameText = frame.title;
        card.ownedText = frame.Object.AddText(TextLook.QuietOnPaper.At(34)).AtFoot(88, 50);
        return card;
    });

    private static (CardFrame Frame, Image Icon) AddLargePaper(SceneObject shelf)
    {
        var frame = shelf.AddPrizeFrame();
        frame.frame.Sprite = Kit.Picture("prize-currency");
        frame.rays.Show(Palette.Teal);
        frame.portrait.PlaceAt(0.5f, 0.5f, 0, 0, 340, 340);
        frame.title.AtFoot(160, 100, margin: 44);
        return (frame, frame.portrait);
    }

    private static SceneObject SmallCharacter() => CardTemplates.Detached(static shelf => JustShown(shelf.AddGarvanCard()));

    private static SceneObject SmallWeapon() => CardTemplates.Detached(static shelf => JustShown(shelf.AddWeaponCard()));

    /// <summary>Here a card is looked at, not opened.</summary>
    internal static CharacterUpgradeableCurrencyView JustShown(CharacterUpgradeableCurrencyView card)
    {
        card.canBeDisplayedUnobtained = false;
        card.currencyLevelView!.showsLevelToCome = true;
        card.cardButton!.ControlInteractable = false;
        card.viewType = UpgradeableCurrencyInfoViewType.Undefined;
        return card;
    }

    private static SceneObject SmallCurrency() => CardTemplates.Detached(static shelf =>
    {
        var paper = AddSmallPaper(shelf, out var icon, out var name);
        var card = paper.Object.Add<CurrencyCardView>();
        (card.iconImage, card.currencyNameText) = (icon, name);
        var rays = paper.Object.FindBelow<Rays>(includeInactive: true)!;
        (card.shadowImages, card.backgroundImages) = ([rays.back], [rays.beams]);
        return card;
    });

    private static SceneObject SmallTimeSkip() => CardTemplates.Detached(static shelf =>
    {
        var paper = AddSmallPaper(shelf, out var icon, out var name);
        var card = paper.Object.Add<TimeSkipCurrencyCardView>();
        (card.iconImage, card.currencyNameText) = (icon, name);
        return card;
    });

    private static Image AddSmallPaper(SceneObject shelf, out Image icon, out Label name)
    {
        var paper = shelf.AddSurface(Surface.Paper);
        icon = paper.Object.AddShowcase(Palette.Teal).Fill(20, 20, 20, 104).picture.Fill(28, 28, 28, 28);
        name = paper.Object.AddText(TextLook.StrongOnPaper.At(36)).AtFoot(62, 52, margin: 14);
        return paper;
    }
}
