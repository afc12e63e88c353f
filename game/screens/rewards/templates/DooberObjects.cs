using System.Numerics;

namespace Vessick.DependencyInjection;

/// <summary>Builds what rewards fly on, above the bars that they fly to.</summary>
internal static class DooberObjects
{
    private const int IconsOfAKind = 20;

    public static void AddTo(GameScene scene)
    {
        var sky = scene.FullscreenCanvas.Object.AddArea("Flying rewards");
        var canvas = sky.Add<Canvas>();
        (canvas.OverrideSorting, canvas.SortingLayer, canvas.SortingOrder) = (true, SortingLayers.Foreground, 60);
        var manager = sky.Add<DooberManager>();
        manager.sky = sky;
        manager.worldSky = scene.StandardCanvas.Object.AddArea("Flying rewards of the world");
        var beneathDialogs = manager.worldSky.Add<Canvas>();
        (beneathDialogs.OverrideSorting, beneathDialogs.SortingOrder) = (true, 60);
        manager.dooberAudio = sky.Add<DooberAudio>();
        sky.Add<DooberConfiguration>();
        SetMotion(manager);

        var counters = scene.Find<HUDContentCanvasGroup>()!;
        manager.mainGameTargets = Targets(scene, counters.mgCurrencyGroups);
        manager.eventTargets = Targets(scene, counters.eventsCurrencyGroups);

        manager.currencyControllers = Array.ConvertAll(Enum.GetValues<DooberType>(), kind => Pool(kind.ToString(), Icon(kind), IconsOfAKind));
        manager.effectsControllers = [Pool("Sparks", Sparks(), 12), Pool("Flashes", Flash(), 12)];
        manager.currencyModels = Array.ConvertAll(manager.currencyControllers, static pool => pool!.model!);
        manager.effectsModels = Array.ConvertAll(manager.effectsControllers, static pool => pool!.model!);
        manager.defaultCharacterSprite = Kit.Picture("footer-collection");
        manager.defaultGeneratorSprite = Kit.Picture("footer-rooms");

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

    /// <summary>Money is collected all day: it bursts out at once and not far, and is home within a second.</summary>
    private static void SetMotion(DooberManager manager)
    {
        manager.worldCanvasDooberHeightOffset = manager.worldCanvasDooberHeightSafezone = 0.2f;
        (manager.worldCanvasDooberExplosionRadius, manager.worldCanvasDooberExplosionMinimum) = (0.6f, 0.25f);
        (manager.worldCanvasScale, manager.iconSpacing, manager.amountScale) = (1 / 192f, 192, 1.4f);
        manager.initialDelayForParticles = 0;
        manager.initialMoveToPositionDuration = manager.initialIconScaleDuration = manager.canvasOriginScaleDuration = 0.15f;
        (manager.pauseBeforeGoingToUITarget, manager.nonMeritPauseScalar) = (0.05f, 6);
        (manager.minimumRandomisedMovementTime, manager.maximumRandomisedMovementTime) = (0.44f, 0.47f);
    }

    /// <summary>The counters at the top, and the tabs at the bottom for what is kept behind them.</summary>
    private static SceneObject?[] Targets(GameScene scene, CurrencyGroup[] counters)
    {
        var (rooms, garvans) = (IconOf(scene.Find<GeneratorButton>()), IconOf(scene.Find<CharacterButton>()));
        var store = IconOf(scene.Find<ShopButton>());
        return [Counter("game"), Counter("hard"), Counter("soft"), rooms, garvans, IconOf(scene.Find<FooterDisplay>()?.battleHubButton), garvans, store];

        SceneObject? Counter(string kind)
        {
            foreach (var group in counters)
                if (Array.IndexOf(group.currencyTags, "shrd_tag_currency_" + kind) is >= 0 and var place)
                    return group.Object.FindAllBelow<CurrencyView>(includeInactive: true)[place].currencyText!.icon!.Object;
            return null;
        }

        static SceneObject? IconOf(BaseButton? tab) => tab?.Object.Child("Look")?.Child("Icon");
    }

    private static SceneObject Icon(DooberType kind)
    {
        var icon = new SceneObject("Icon");
        icon.Add<Box>().Size = new Vector2(84, 84);
        var doober = icon.Add<Doober>();
        doober.dooberType = kind;
        doober.dooberImage = icon.AddPicture(kind switch
        {
            DooberType.Game => "currency-lumen",
            DooberType.Hard => "currency-prisms",
            DooberType.Soft => "currency-cogs",
            DooberType.Battle => "currency-medals",
            DooberType.TimeSkip => "currency-hourglasses",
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
        var sparks = place.Add<Particles>();
        sparks.Sprite = Shapes.Disc;
        (sparks.PlaysAtOnce, sparks.Loops, sparks.Rate, sparks.Burst) = (false, false, 0, 7);
        sparks.StartColor = Palette.Lamp.Light;
        sparks.StartSize = new Spread(8, 18);
        sparks.StartSpeed = new Spread(120, 320);
        sparks.Lifetime = new Spread(0.25f, 0.45f);
        sparks.EndSize = 0.2f;
        (sparks.IsLight, sparks.IgnoresTimeScale) = (true, true);
        return place;
    }

    private static SceneObject Flash()
    {
        var place = new SceneObject("Flash");
        place.Add<Box>().Size = Vector2.Zero;
        var flash = place.Add<Particles>();
        flash.Sprite = Shapes.Glow;
        (flash.PlaysAtOnce, flash.Loops, flash.Rate, flash.Burst) = (false, false, 0, 1);
        flash.StartColor = Palette.Lamp.Light;
        flash.StartSize = 190;
        flash.StartSpeed = 0;
        flash.Lifetime = 0.3f;
        (flash.IsLight, flash.IgnoresTimeScale) = (true, true);
        return place;
    }
}
