using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>
/// Places those who live outside the rooms. Friends of the house and prizes are at home on the terrace: whoever is drawn only to the waist
/// looks over its wall, the others stand on the ledge before it. Next to the lift there is room for the trader's balloon.
/// Positions are those of a tower whose terrace is on the right, in pixels from where its left column ends.
/// </summary>
internal static class AreaObjects
{
    private const int OnTheLedge = -6;
    private const int TheWall = -7;
    private const int BehindTheWall = -8;
    private const int InTheSky = -9;

    private static readonly string[] Themes = ["Theme0000", "Theme0001", "Theme0002"];

    public static void AddTo(SceneObject tower, WorldStageCanvasGroup stage, TowerFrame frame)
    {
        var friends = stage.globalAreaGroup = AddArea<GlobalAreaGroup, GlobalUpgradeableCurrencyView>(tower, "Friends");
        var friendPlaces = friends.globalAnchorContainer = friends.Object.Add<GlobalAnchorContainer>();
        friendPlaces.themeUpgradeableCurrencyAnchors =
        [
            new ThemeAnchorCollection(Themes[0])
            {
                Anchors =
                [
                    Place(friends.Object, "mg_upgradeable_global01", 350, -142, 0.23f, OnTheLedge),
                    Place(friends.Object, "mg_upgradeable_global02", 470, -50, 0.23f, BehindTheWall),
                    Place(friends.Object, "mg_upgradeable_global03", 252, -65, 0.23f, BehindTheWall),
                ],
            },
        ];
        AddEffect(friendPlaces);

        var prizes = stage.prizeAreaGroup = AddArea<PrizeAreaGroup, PrizeUpgradeableCurrencyView>(tower, "Prizes");
        var prizePlaces = prizes.prizeAnchorContainer = prizes.Object.Add<PrizeAreaAnchorContainer>();
        prizePlaces.upgradeableCurrencyAnchors =
        [
            Place(prizes.Object, "shrd_prize_char_gull", 330, -60, 0.21f, BehindTheWall),
            Place(prizes.Object, "shrd_prize_char_snowman", 408, -60, 0.22f, BehindTheWall),
            Place(prizes.Object, "shrd_prize_vehicle_balloon", 470, 40, 0.36f, InTheSky),
            Place(prizes.Object, "shrd_prize_vehicle_sledge", 335, 130, 0.36f, InTheSky),
            Place(prizes.Object, "shrd_prize_decor_lens", 456, -150, 0.32f, OnTheLedge),
            Place(prizes.Object, "shrd_prize_decor_globe", 250, -150, 0.32f, OnTheLedge),
        ];
        AddEffect(prizePlaces);

        AddWaitingHands(tower, stage);
        frame.battlement = AddBattlement(tower);
        frame.onTop = [frame.battlement, friends.Object, prizes.Object, TraderObjects.AddTo(tower)];
    }

    private static SceneObject AddBattlement(SceneObject tower)
    {
        var place = new SceneObject("Battlement", tower) { Active = false };
        TowerPieces.Put(TowerObjects.AddCanvas("Wall", place, TheWall), "rooms/tower/battlement", 60, -TowerFrame.HalfStorey - 4, 528, 120);
        return place;
    }

    /// <summary>Hands beam in when somebody wants to see them: into their dark room, or, if this tower lacks it, at its foot.</summary>
    private static void AddWaitingHands(SceneObject tower, WorldStageCanvasGroup stage)
    {
        var hands = stage.inactiveWorkerAreaGroup = AddArea<InactiveWorkerAreaGroup, InactiveWorkerUpgradeableCurrencyView>(tower, "Waiting hands");
        var places = hands.inactiveWorkerAnchorContainer = hands.Object.Add<InactiveWorkerAnchorContainer>();
        var anchors = Engine.Assets.System.Records("main").OfType<IGuidReferenceableAsset<IUpgradeableCurrencyData>>()
            .Where(card => card.data.tagIds.Contains("mg_tag_hand"))
            .Select(card => Place(hands.Object, card.data.id, TowerPieces.RoomMiddle + 150, 90, 0.26f, 5))
            .ToList();
        var view = hands.Object.FindBelow<InactiveWorkerUpgradeableCurrencyView>(includeInactive: true)!;
        view.beamInEffect = view.Object.AddBeam<CombatCharacterBeamInEffect>(view.upgradeCurrencySprite!.Object, 2);
        // The picture hangs from its middle, the beam stands at its feet.
        view.beamInEffect.Object.LocalPosition = EffectParts.Pixels(0, -320);
        places.themeUpgradeableCurrencyAnchors = [new ThemeAnchorCollection(Themes[0]) { Anchors = anchors }];
        AddEffect(places, below: -20, scale: 0.85f);
    }

    private static TGroup AddArea<TGroup, TView>(SceneObject tower, string name)
        where TGroup : Component, new()
        where TView : WorldUpgradeableCurrencyView, new()
    {
        var area = new SceneObject(name, tower);
        var view = new SceneObject("Character", area).Add<TView>();
        view.upgradeCurrencySprite = new SceneObject("Picture", view.Object) { Active = false }.Add<WorldSprite>();
        return area.Add<TGroup>();
    }

    private static UpgradeableCurrencyAnchor Place(SceneObject area, string id, float x, float y, float scale, int order)
    {
        var place = new SceneObject(id, area) { LocalPosition = new Vector2(x, y) / WorldSprite.PixelsPerUnit, LocalScale = new Vector2(scale) };
        return new UpgradeableCurrencyAnchor(id, place, order);
    }

    private static void AddEffect(WorldAnchorContainer places, float below = 70, float scale = 1)
    {
        var canvas = new SceneObject("Upgrades", places.Object).Add<Canvas>();
        canvas.Space = CanvasSpace.World;
        canvas.SortingOrder = 10;
        canvas.Box.Size = Vector2.Zero;
        places.upgradeableCurrencyUpgradeEffect = RoomEffects.AddMovingUpgrade(canvas.Object, below, scale);
        // In the narrowest window it still ends with the tower.
        places.maxUpgradeEffectLocalPositionX = 540 - RoomEffects.UpgradeWidth / 2;
        places.minUpgradeEffectLocalPositionX = -places.maxUpgradeEffectLocalPositionX;
    }
}
