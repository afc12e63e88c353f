using System.Numerics;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Presentation;

namespace Tests.Screens.Main;

/// <summary>Rooms' pictures alone, told by hand what happens.</summary>
public sealed class RoomPictureTests : IDisposable
{
    private readonly GameHost _host = new();

    private SceneObject Root => _host.Scenes.Active.Add("Root");

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_room_is_lit_when_bought_and_swept_by_light_when_it_rises(bool hasSparks)
    {
        var floors = Enumerable.Range(0, 4).Select(level => new Sprite($"floor {level}", Vector2.One)).ToArray();
        var (room, floor, picture) = _host.Run(() =>
        {
            var room = Root.Add<GeneratorSimulator>();
            var dark = new SceneObject("Dark", room.Object).Add<WorldSprite>();
            var lit = new SceneObject("Lit", room.Object).Add<WorldSprite>();
            var floor = new SceneObject("Floor", room.Object).Add<WorldSprite>();
            room.floor = new GeneratorFloor { floorRenderer = floor, floorLevelSprites = floors };
            room.purchaseVfx = new GeneratorPurchaseVfx { activeGeneratorSprite = lit, inActiveGeneratorSprite = dark };
            room.upgradeVfx = new GeneratorUpgradeVfx { upgradeMaterial = lit, particleSystemTransform = hasSparks ? new SceneObject("Sparks", room.Object) : null, endPos = Vector2.UnitX };
            room.Initialize(0, false, GeneratorAlignment.Left, []);
            return (room, floor, lit);
        });
        var usual = picture.Material;
        var heard = new List<string>();
        room.onUpgrade += level => heard.Add($"level {level}");
        room.onUpgradeOut += level => heard.Add($"out {level}");
        room.onUpgradeIn += level => heard.Add($"in {level}");
        room.onUpgradeComplete += level => heard.Add($"done {level}");

        _host.Run(room.OnPurchase);
        Assert.NotSame(usual, picture.Material);
        Rise(1);
        Step(2.1);
        Assert.Equal((0, floors[0]), (heard.Count, floor.Sprite));
        Step(0.2);
        Assert.Equal((false, usual), (room.isPurchase, picture.Material));

        Rise(2);
        Step(0.7);
        Assert.Equal(["level 2", "out 1", "in 2", "done 2"], heard);
        Assert.Same(floors[2], floor.Sprite);
        Rise(7);
        Assert.NotSame(usual, picture.Material);
        Step(2.5);
        Assert.Equal((floors[3], usual), (floor.Sprite, picture.Material));

        _host.Run(room.Cleanup);
        Rise(1);
        Assert.Same(floors[3], floor.Sprite);

        void Rise(int level) => _host.Run(() => room.OnUpgradeStart(level, false, GeneratorAlignment.Left));
    }

    [Fact]
    public void Hands_take_the_places_there_are_and_show_themselves_once_they_are_won()
    {
        var obtained = new HashSet<string> { "cook" };
        var (area, template, places) = _host.Run(() =>
        {
            var area = Root.Add<WorkerAreaGroup>();
            area.anchorContainer = area.Object.Add<WorkerAnchorContainer>();
            area.anchorContainer.workerTransforms = [new SceneObject("first", area.Object), new SceneObject("second", area.Object)];
            return (area, new SceneObject("Hand").Add<WorkerRepresentation>(), area.anchorContainer.workerTransforms);
        });
        var error = Assert.Throws<IndexOutOfRangeException>(() => _host.Run(() => area.InitializeRepresentation([Card("a"), Card("b"), Card("c")], true, [template, template])));
        Assert.Contains("length of 2", error.Message);
        Assert.Contains("length of 3", error.Message);

        WorkerRepresentation?[] hands = [template, null, template, template];
        _host.Run(() => area.InitializeRepresentation([Card("cook"), Card("nobody"), Card("baker"), Card("late")], true, hands));
        Assert.Equal(["cook", null, "baker", null], hands.Select(hand => hand?.Id));
        Assert.Equal((places[0], places[1]), (hands[0]!.Object.Parent, hands[2]!.Object.Parent));
        Assert.Equal((true, false), (hands[0]!.Object.Active, hands[2]!.Object.Active));
        obtained.Add("baker");
        _host.Run(() => area.SetActive(true));
        Assert.True(hands[2]!.Object.Active);

        IUpgradeableCurrency Card(string id) => Answering.With<IUpgradeableCurrency>(question => question switch
        {
            "get_staticDataId" or "get_instanceId" => id,
            "get_obtained" => obtained.Contains(id),
            "get_currencySavedData" => Answering.With<ICurrencySavedData>(_ => null),
            _ => null,
        });
    }

    [Fact]
    public void Pictures_are_drawn_in_the_order_of_their_segments()
    {
        _host.Run(() =>
        {
            var room = Root;
            var figure = room.Add<SkeletonSortOrderSetter>();
            figure.skeletonRenderer = room.Add<Skeleton>();
            var sparks = room.Add<ParticleSystemSortOrderSetter>();
            sparks.buffer = 3;
            sparks.particleSystemRenderers = [room.Add<Particles>(), null];
            sparks.particleSystemRenderers[0]!.SortingOrder = 5;
            var pictures = Sprites(room, 2);
            var hand = new SceneObject("Hand", room);
            var sender = hand.Add<SortOrderSender>();
            var below = new SceneObject("Below", hand);
            var inHand = Sprites(below, 2);
            below.Add<SortOrderReceiver>().segmentCollection = new SortOrderSegmentCollection(new SortOrderSegment(0, inHand));
            room.Add<GeneratorSortOrderHandler>().segmentCollection =
                new SortOrderSegmentCollection(new SortOrderSegment(10, figure, sender, sparks), new SortOrderSegment(1, pictures));
            _host.Step(0.01);

            Assert.Equal((10, 11, 37), (figure.skeletonRenderer.SortingOrder, sender.SortOrder, sparks.particleSystemRenderers[0]!.SortingOrder));
            Assert.Equal([34, 35], pictures.spriteRenderers.Select(picture => picture.SortingOrder));
            Assert.Equal([11, 12], inHand.spriteRenderers.Select(picture => picture.SortingOrder));
        });

        static SpriteSortOrderSetter Sprites(SceneObject parent, int count)
        {
            var setter = parent.Add<SpriteSortOrderSetter>();
            setter.spriteRenderers = [.. Enumerable.Range(0, count).Select(i => new SceneObject($"{i}", parent).Add<WorldSprite>())];
            return setter;
        }
    }

    [Theory]
    [InlineData(3, "payout", "x3")]
    [InlineData(2, "speed", "x2")]
    [InlineData(1, "payout", null)]
    [InlineData(4, "luck", null)]
    public void An_upgrade_shows_what_it_brings_and_is_always_reported_as_over(int level, string group, string? shown)
    {
        var told = 0;
        var effect = _host.Run(() =>
        {
            var place = Root;
            var effect = place.Add<UpgradeableCurrencyUpgradeEffect>();
            (effect.multiplierIcon, effect.multiplierText) = (Add<Image>("Icon"), Add<Label>("Multiplier"));
            (effect.oldLevelText, effect.newLevelText) = (Add<Label>("Old"), Add<Label>("New"));
            var data = new ModifierData(false, "room", group, 1, 2, 6, 6.5);
            var collection = Answering.With<IModifierDataCollection>(_ => new IModifierData[] { data });
            effect.PlayEffect(level, Answering.With<IModifier>(question => question == "get_modifierDataCollection" ? collection : null), () => told++);
            return effect;

            T Add<T>(string name) where T : Component, new() => new SceneObject(name, place).Add<T>();
        });
        if (shown is not null)
        {
            Assert.Equal((shown, 0), (effect.multiplierText.Text, told));
            _host.Run(effect.Complete);
        }
        Assert.Equal(1, told);
        Assert.Equal(($"{level - 1}", $"{level}"), (effect.oldLevelText.Text, effect.newLevelText.Text));
    }

    private void Step(double seconds)
    {
        for (var left = seconds; left > 0; left -= 0.01)
            _host.Step(0.01);
    }
}
