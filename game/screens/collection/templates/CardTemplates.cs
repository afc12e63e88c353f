using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds the cards of Garvans and weapons: 228 by 296 in a collection, larger where one stands alone.</summary>
public static class CardTemplates
{
    public const string Garvan = "cards/garvan";
    public const string Weapon = "cards/weapon";

    public static CharacterUpgradeableCurrencyView AddGarvanCard(this SceneObject parent) =>
        parent.AddCardOf<CharacterUpgradeableCurrencyView>(UpgradeableCurrencyInfoViewType.Character);

    public static WeaponUpgradableCurrencyView AddWeaponCard(this SceneObject parent) =>
        parent.AddCardOf<WeaponUpgradableCurrencyView>(UpgradeableCurrencyInfoViewType.Weapon);

    /// <summary>The level in a hexagon on the upper left corner: violet, green with a ring all around while it can rise, golden at the top.</summary>
    public static UpgradableCurrencyLevelView AddLevelBadges(this SceneObject owner, float size = 70)
    {
        var view = owner.AddArea("Level").Add<UpgradableCurrencyLevelView>();
        (view.defaultState, view.defaultLabel) = AddBadge("badge-level");
        (view.upgradeState, view.upgradeLabel) = AddBadge("badge-level-ready");
        (view.maxState, view.maxLabel) = AddBadge("badge-level-max");
        var ring = view.upgradeState.AddPicture("card-selected").Fill(-10, -10, -10, -10);
        ring.Object.SiblingIndex = 0;
        return view;

        (SceneObject, Label) AddBadge(string picture)
        {
            var state = view.Object.AddArea(picture);
            state.Active = false;
            var plate = state.AddPicture(picture).PlaceAt(0, 1, 17, -17, size, size).Object;
            return (state, plate.AddText(TextLook.Strong.At(size * 0.43f)).Fill());
        }
    }

    [Template(Garvan)]
    private static SceneObject GarvanCard() => Detached(static shelf => shelf.AddGarvanCard());

    [Template(Weapon)]
    private static SceneObject WeaponCard() => Detached(static shelf => shelf.AddWeaponCard());

    /// <summary>Lets something that has its own look give way and sound under a press like any button.</summary>
    internal static CardButton MakePressable(this SceneObject place)
    {
        place.Add<Touchable>();
        place.Add<StateAnimator>().Table = ButtonMotion.Table;
        var button = place.Add<CardButton>();
        place.Add<ButtonPressAudio>();
        return button;
    }

    /// <summary>Lets a card light up under the mouse like any button.</summary>
    internal static CardButton ShineOn(this CardButton button, SceneObject card)
    {
        var light = card.AddPicture("window", Color.White.WithAlpha(0.1f)).Fill(6, 6, 6, 14);
        light.IsLight = true;
        button.shine = light.Object;
        button.shine.Active = false;
        return button;
    }

    internal static SceneObject Detached(Func<SceneObject, Component> build)
    {
        var made = build(new SceneObject("Shelf")).Object;
        made.Parent = null;
        return made;
    }

    private static T AddCardOf<T>(this SceneObject parent, UpgradeableCurrencyInfoViewType kind) where T : CharacterUpgradeableCurrencyView, new()
    {
        var place = new SceneObject("Card", parent);
        place.Add<Box>().Size = new Vector2(236, 300);
        place.Add<StillGroup>();
        var card = place.Add<T>();
        card.viewType = kind;
        card.cardButton = place.MakePressable().ShineOn(place);
        card.cardButtonIdentifier = card.cardButton.Identify(sharedId: $"Collection{kind}ItemButton");

        var look = place.AddArea("Look");
        card.animator = look.Add<StateAnimator>();
        card.animator.Table = CardMotion.Upgrade;
        AddLight("reward-rays", "Burst").Fill(-110, -80, -110, -80);
        var frame = look.AddCardFrame<CardFrame>().Fill();
        Furnish(card, frame, kind);
        card.upgradeLight = AddLight("window", "Flash").Fill(6, 6, 6, 14);
        return card;

        Image AddLight(string picture, string name)
        {
            var light = look.AddPicture(picture);
            light.Object.Name = name;
            light.Object.Add<CanvasGroup>().Alpha = 0;
            return light;
        }
    }

    private static void Furnish(CharacterUpgradeableCurrencyView card, CardFrame frame, UpgradeableCurrencyInfoViewType kind)
    {
        var place = frame.Object;
        card.face = frame;
        card.title = frame.title;
        card.portraitImage = frame.portrait;
        var locked = place.AddText(TextLook.CardRemark).AtFoot(29, 34);
        card.lockedView = kind == UpgradeableCurrencyInfoViewType.Weapon
            ? locked.Object.Add<WeaponUpgradableCurrencyLockedView>()
            : locked.Object.Add<UpgradableCurrencyLockedView>();
        card.lockedView.unlockText = locked;
        card.lockedOutline = frame.rays.Object.Parent!.AddPicture("icon-lock").PlaceAt(0.5f, 0.5f, 0, 0, 76, 76).Object;

        var owned = place.AddArea("Owned");
        owned.Add<CurrencyCardHideable>();
        var band = owned.AddColor(Palette.Ink.WithAlpha(0.8f)).AtFoot(100, 32, margin: 22).Object;
        card.rarityText = band.AddText(TextLook.Button.At(TextLook.Smallest) with { Outline = 0, Drop = 0 }, align: TextAlign.Left).Fill(8, 0, 50, 0);
        card.colorsRarityText = false;
        card.iconImage = AddHelped(owned);
        card.iconContainer = card.iconImage.Object.Parent;
        card.upgradeInfoView = AddCopies(owned);
        card.currencyLevelView = owned.AddLevelBadges();
        card.breadcrumbContainer = AddBreadcrumb(owned, card);
        card.bannerView = AddBanner(owned);
    }

    /// <summary>A small window over the corner of the portrait.</summary>
    private static Image AddHelped(SceneObject owned)
    {
        var window = owned.AddPicture("window", Palette.Night.Light).PlaceAt(1, 0, -38, 112, 52, 52).Object;
        var icon = window.AddPicture().Fill(4, 4, 4, 4);
        icon.KeepAspect = true;
        window.AddPicture("window-frame").Fill(-4, -4, -4, -4);
        return icon;
    }

    private static CardUpgradeInfoView AddCopies(SceneObject owned)
    {
        var view = owned.AddArea("Copies").Add<CardUpgradeInfoView>();
        view.requirementViews = [new UpgradeRequirementView(view.Object.AddBar(BarKind.Units).AtFoot(29, 34))];
        view.completeSprite = Kit.Picture("bar-fill-goal");
        view.inProgressSprite = Kit.Picture("bar-fill-units");
        var full = view.Object.AddBar(BarKind.Episode).AtFoot(29, 34);
        full.fill!.FillAmount = 1;
        full.text!.Object.Add<Localize>().Term = "UIDynamic/UpgradeInfoView/Max";
        view.maxLevelMark = full.Object;
        return view;
    }

    private static SceneObject AddBreadcrumb(SceneObject owned, CharacterUpgradeableCurrencyView card)
    {
        var place = new SceneObject("Breadcrumb", owned) { Active = false };
        place.Add<Box>().At(Vector2.One, new Vector2(-12, -8), new Vector2(56));
        card.breadcrumbView = place.Add<UpgradableCurrencyBreadcrumbView>();
        card.breadcrumbView.animator = place.Add<StateAnimator>();
        card.breadcrumbView.animator.Table = CardMotion.Breadcrumb;
        place.AddPicture("goal-upgrade").Fill().Object.Name = "Arrow";
        return place;
    }

    private static UpgradableCurrencyBannerView AddBanner(SceneObject owned)
    {
        var mark = owned.AddNewMark().PlaceAt(1, 1, -34, 2, 116, 80);
        mark.Object.Active = false;
        var banner = mark.Object.Add<UpgradableCurrencyBannerView>();
        banner.label = mark.Localize;
        return banner;
    }
}
