/*
 * Builds the layer for flying rewards: the manager, its sound and its configuration on one area,
 * invisible points that mark the counters, and a pool for each kind of icon and for the sparks.
 * The local functions Target and Pool hang their objects under that area, and Icon and Sparks make
 * the templates that the manager copies into the pools.
 */
using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds what rewards fly on, above the bars that they fly to.</summary>
internal static class DooberObjects
{
    /// <summary>
    /// Also the most icons of one kind that can be in the air at once, over all rewards together.
    /// </summary>
    private const int IconsOfAKind = 20;

    public static void AddTo(GameScene scene)
    {
        var sky = scene.StandardCanvas.Object.AddArea("Flying rewards");
        var manager = sky.Add<DooberManager>();
        manager.sky = sky;
        manager.dooberAudio = sky.Add<DooberAudio>();
        sky.Add<DooberConfiguration>();

        // The counters at the top, and the tabs at the bottom for what is kept behind them.
        var (lumen, cogs, prisms, medals) = (Target(62, 1, -60), Target(376, 1, -60), Target(676, 1, -60), Target(756, 0, 130));
        var (rooms, garvans) = (Target(540, 0, 130), Target(324, 0, 130));
        // The order must match the numbers of DooberType; two kinds share the garvans tab. Both
        // fields hold the same array, so changing an entry for events changes it for the main game
        // too.
        manager.mainGameTargets = manager.eventTargets = [lumen, prisms, cogs, rooms, garvans, medals, garvans];

        // GetValues returns the kinds in order of their numbers, so place and number agree as long
        // as the numbers run from 0 without gaps.
        manager.currencyControllers = Array.ConvertAll(Enum.GetValues<DooberType>(), kind => Pool(kind.ToString(), Icon(kind), IconsOfAKind));
        manager.effectsControllers = [Pool("Sparks", Sparks(), 12)];
        manager.defaultCharacterSprite = Kit.Picture("footer-collection");
        manager.defaultGeneratorSprite = Kit.Picture("footer-rooms");

        SceneObject Target(float x, float end, float y)
        {
            var target = new SceneObject("Target", sky);
            // x is counted from the left edge of a design 1080 wide, but the anchor is in the
            // middle: 62 becomes -478. An end of 1 measures y from the top edge and 0 from the
            // bottom.
            target.Add<Box>().At(new Vector2(0.5f, end), new Vector2(x - 540, y), Vector2.Zero, new Vector2(0.5f));
            return target;
        }

        PoolerController Pool(string name, SceneObject template, int size)
        {
            var place = new SceneObject(name, sky);
            place.Add<Box>().Size = Vector2.Zero;
            var pool = place.Add<PoolerModel>();
            pool.Pooler = new PoolerModel.Pool { template = template, size = size };
            var controller = place.Add<PoolerController>();
            controller.model = pool;
            return controller;
        }
    }

    private static SceneObject Icon(DooberType kind)
    {
        var icon = new SceneObject("Icon");
        icon.Add<Box>().Size = new Vector2(84, 84);
        var doober = icon.Add<Doober>();
        doober.dooberType = kind;
        // The shared last picture is a stand-by for kinds whose own sprite is normally set when
        // they fly.
        doober.dooberImage = icon.AddPicture(kind switch
        {
            DooberType.Game => "currency-lumen",
            DooberType.Hard => "currency-prisms",
            DooberType.Soft => "currency-cogs",
            DooberType.Battle => "currency-medals",
            _ => "footer-collection",
        }).Fill();
        doober.dooberImage.KeepAspect = true;
        doober.amountText = icon.AddText(TextLook.Price.At(34)).PlaceAt(0.5f, 0, 0, -14, 200, 44);
        return icon;
    }

    private static SceneObject Sparks()
    {
        var place = new SceneObject("Sparks");
        place.Add<Box>().Size = Vector2.Zero;
        // Nothing plays until the manager calls Play on arrival. The longest life of 0.45 seconds
        // stays well below the manager's default clean-up delay of 2 seconds.
        var sparks = place.Add<Particles>();
        sparks.Sprite = Shapes.Disc;
        (sparks.PlaysAtOnce, sparks.Loops, sparks.Rate, sparks.Burst) = (false, false, 0, 7);
        sparks.StartColor = Palette.Lamp.Light;
        sparks.StartSize = new Spread(8, 18);
        sparks.StartSpeed = new Spread(120, 320);
        sparks.Lifetime = new Spread(0.25f, 0.45f);
        sparks.EndSize = 0.2f;
        sparks.IsLight = true;
        return place;
    }
}
