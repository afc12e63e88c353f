using System.Globalization;
using System.Numerics;

namespace Vessick.Presentation;

/// <summary>
/// Lets rewards fly from where they were won to the HUD: icons burst out of the place, wait for a moment and are drawn to their counter,
/// where some of them end in sparks.
/// </summary>
public class DooberManager : Singleton<DooberManager>
{
    /// <summary>Where each kind flies to; the main game and live events may have counters in different places.</summary>
    [Stored] public SceneObject?[] mainGameTargets = [];
    [Stored] public SceneObject?[] eventTargets = [];

    /// <summary>How many icons of one reward end in sparks.</summary>
    [Stored] public int endEffectLimit = 3;

    /// <summary>The icons by kind, and the sparks before and behind a counter.</summary>
    [Stored] public PoolerModel[] currencyModels = [];
    [Stored] public PoolerController?[] currencyControllers = [];
    [Stored] public PoolerModel[] effectsModels = [];
    [Stored] public PoolerController?[] effectsControllers = [];
    [Stored] public Sprite? defaultGeneratorSprite;
    [Stored] public Sprite? defaultCharacterSprite;

    /// <summary>Icons from a screen fly on it, above every panel.</summary>
    [Stored] public SceneObject sky = null!;

    /// <summary>Icons from the world fly on it: a dialog that opens covers them.</summary>
    [Stored] public SceneObject worldSky = null!;
    [Stored] public int dooberMin = 1;
    [Stored] public int dooberMax = 5;
    [Stored] public int currencyMin = 1;
    [Stored] public int currencyMax = 1000;
    [Stored] public int maxGameCurrencyDoobers = 5;

    /// <summary>Where icons from the world burst to, in its units: somewhere in half a circle above their origin.</summary>
    [Stored] public float worldCanvasDooberHeightOffset = 1;
    [Stored] public float worldCanvasDooberHeightSafezone = 1;
    [Stored] public float worldCanvasDooberExplosionRadius = 1;
    [Stored] public float worldCanvasDooberExplosionMinimum = 0.2f;

    /// <summary>How much of the world one pixel of an icon covers there.</summary>
    [Stored] public float worldCanvasScale = 0.006f;

    /// <summary>How far several icons on a screen move apart, in its pixels.</summary>
    [Stored] public float iconSpacing;

    // The steps of a flight, in seconds.
    [Stored] public float initialDelayForParticles = 0.3f;
    [Stored] public float initialMoveToPositionDuration = 0.3f;
    [Stored] public float initialIconScaleDuration = 0.4f;
    [Stored] public float canvasOriginScaleDuration = 0.275f;

    /// <summary>One icon leaves after the other.</summary>
    [Stored] public float pauseBeforeGoingToUITarget = 0.17f;

    /// <summary>Amounts and cards stay long enough to be read, and are larger.</summary>
    [Stored] public float nonMeritPauseScalar = 2.2f;
    [Stored] public float amountScale = 1;
    [Stored] public float minimumRandomisedMovementTime = 0.75f;
    [Stored] public float maximumRandomisedMovementTime = 1.1f;
    [Stored] public float endParticleCleanUpDelay = 2;
    [Stored] public DooberAudio? dooberAudio;

    private IContentAssetDatabaseProvider? _databaseProvider;
    private SceneObject?[] targets = [];

    /// <summary>Whether any icon is on its way.</summary>
    public static bool IsFlying => Exists && Array.Exists(Instance.currencyModels, static pool => pool.SpawnedObjects.Count > 0);

    /// <summary>Earnings outgrow whole numbers: the largest one stands for all above it.</summary>
    public static int ToWholeNumber(double amount) => (int)Math.Clamp(amount, int.MinValue, int.MaxValue);

    /// <summary>Lets what the player has been given fly to where it is kept, with its amount. Nothing is granted here, and what was taken does not fly.</summary>
    public static void Fly(CurrencyAmount payout, SceneObject origin, bool hasCanvasOrigin = true)
    {
        if (!Exists || payout.currencyAmount < 0)
            return;
        // The tower's own rewards never end.
        if (hasCanvasOrigin)
            ScreenTurns.Current.LetWatch(Instance.LongestFlight);
        Instance.CreateDoober(payout.currencyId, origin, true, ToWholeNumber(payout.currencyAmount), 0, hasCanvasOrigin);
    }

    /// <summary>Lets a reward fly from anywhere in the world or on a screen; amounts of the game's own currency are always a handful of icons.</summary>
    public void CreateDoober(string currencyId, SceneObject origin, bool useTextToDisplayAmount, int amountRewarded, int payoutAmount, bool hasCanvasOrigin)
    {
        if (string.IsNullOrEmpty(currencyId))
        {
            Log.Error("CreateDoober: currencyIdString is null!");
            return;
        }
        CreateDoober(DooberTypeConverter.CurrencyIdToDooberType(currencyId), currencyId, origin, useTextToDisplayAmount, amountRewarded, payoutAmount, hasCanvasOrigin);
    }

    public void CreateDoober(
        DooberType type, string currencyId, SceneObject origin, bool useTextToDisplayAmount, int amountRewarded, int payoutAmount, bool hasCanvasOrigin)
    {
        // A reward may take off late, behind the loading picture: the pictures of its tower are gone then.
        if (_databaseProvider?.CurrentContentAssetDatabase is null && ScreenTurns.Current.IsHeldBy(ScreenHolder.Load))
            return;
        if (type == DooberType.Game)
            amountRewarded = maxGameCurrencyDoobers;
        CreateDoober(type, origin, useTextToDisplayAmount, amountRewarded, FindSprite(type, currencyId), payoutAmount, hasCanvasOrigin);
    }

    public void CreateDoober(
        DooberType type, SceneObject? origin, bool useTextToDisplayAmount, int amountRewarded, Sprite? sprite, int payoutAmount, bool hasCanvasOrigin)
    {
        if (!origin.IsAlive())
        {
            Log.Error("Origin transform used for creating doobers is null!");
            return;
        }
        if (TargetOf(type) is not { } target || PoolOf(type) is not { } pool)
            return;
        var count = GetRewardedAmount(amountRewarded, payoutAmount);
        var amount = "";
        if (useTextToDisplayAmount && type != DooberType.Game)
            (amount, count) = (count.ToString(CultureInfo.InvariantCulture), 1);
        var world = hasCanvasOrigin ? null : CameraManager.Instance?.MainCamera;
        if (!hasCanvasOrigin && world is null)
        {
            Log.Error("MainCamera not found");
            return;
        }
        dooberAudio?.PlayDooberAudio(type);
        // The pool is all there is.
        count = Math.Min(count, pool.model!.ObjectPool.Count);
        for (var i = 0; i < count; i++)
        {
            var icon = TakeIcon(pool, sprite ?? DefaultSprite(type), amount, world is null ? sky : worldSky);
            var size = amount.Length > 0 ? amountScale : 1;
            var flight = world is null ? BurstOnScreen(icon, origin.Position, size, isAlone: count == 1) : BurstInWorld(icon, origin.Position, size, world);
            flight.Interval(pauseBeforeGoingToUITarget * (count == 1 ? nonMeritPauseScalar : 1 + i));
            FlyToTarget(flight, icon, pool, target, endsInSparks: i < endEffectLimit);
        }
    }

    /// <summary>How many icons stand for a payout.</summary>
    public int GetRewardedAmount(int amountRewarded, int payoutAmount)
    {
        if (payoutAmount < 1)
            return amountRewarded;
        var share = Math.Clamp((payoutAmount - currencyMin) / (float)(currencyMax - currencyMin), 0, 1);
        return (int)MathF.Round(dooberMin + (dooberMax - dooberMin) * share, MidpointRounding.ToEven);
    }

    public void SetupTargets(bool mainGame) => targets = mainGame ? mainGameTargets : eventTargets;

    public void CleanupTargets() => targets = [];

    public void ConfigureAssetDatabaseProvider(IContentAssetDatabaseProvider databaseProvider) => _databaseProvider = databaseProvider;

    public void CleanupAssetDatabaseProvider() => _databaseProvider = null;

    public void ConfigurePools()
    {
        foreach (var pool in currencyModels.Concat(effectsModels))
        {
            for (var i = 0; i < pool.Pooler.size; i++)
            {
                var icon = Template.Instantiate(pool.Pooler.template!, pool.Object);
                icon.Active = false;
                pool.ObjectPool.Enqueue(icon);
            }
        }
    }

    /// <summary>Whatever is on its way stops and goes back to its pool.</summary>
    public void CleanUpPools()
    {
        foreach (var pool in currencyControllers.Concat(effectsControllers).OfType<PoolerController>())
        {
            foreach (var icon in pool.GetSpawnedObjects())
                Tweens.Kill(icon);
            pool.ReturnAllToPool();
        }
    }

    protected override void Initialise()
    {
        base.Initialise();
        ConfigurePools();
    }

    protected override void Deinitialise()
    {
        CleanupAssetDatabaseProvider();
        CleanUpPools();
        base.Deinitialise();
    }

    /// <summary>Of a single icon with its amount.</summary>
    private float LongestFlight => canvasOriginScaleDuration + pauseBeforeGoingToUITarget * nonMeritPauseScalar + maximumRandomisedMovementTime;

    private static SceneObject TakeIcon(PoolerController pool, Sprite? sprite, string amount, SceneObject sky)
    {
        var icon = pool.SpawnObjectFromPool()!;
        var doober = icon.Get<Doober>()!;
        if (sprite is not null)
            doober.SetSprite(sprite);
        doober.SetText(amount.Length > 0 ? "x" + amount : "");
        icon.Parent = sky;
        icon.LocalScale = Vector2.Zero;
        return icon;
    }

    /// <summary>A single icon stays where the player looks.</summary>
    private Sequence BurstOnScreen(SceneObject icon, Vector2 origin, float size, bool isAlone)
    {
        icon.LocalPosition = sky.WorldToLocal(origin);
        var flight = new Sequence();
        flight.Append(icon.ScaleTo(size, canvasOriginScaleDuration).Eased(Ease.OutBack));
        if (!isAlone)
            flight.Join(icon.LocalMoveTo(icon.LocalPosition + BurstOffset() * iconSpacing, canvasOriginScaleDuration).Eased(Ease.OutQuad));
        return flight;
    }

    private Sequence BurstInWorld(SceneObject icon, Vector2 origin, float size, Camera world)
    {
        icon.LocalPosition = OnSky(origin);
        size *= Vector2.Distance(icon.LocalPosition, OnSky(origin + Vector2.UnitX)) * worldCanvasScale;
        var flight = new Sequence();
        flight.Interval(initialDelayForParticles);
        flight.Append(icon.ScaleTo(size, initialIconScaleDuration).Eased(Ease.OutBack));
        // Rooms reach to the edge of the screen; their money stays in sight.
        var burst = OnSky(origin + BurstOffset());
        var reach = MathF.Max(0, worldSky.Get<Box>()!.Width - icon.Get<Box>()!.Width * size) / 2;
        flight.Join(icon.LocalMoveTo(burst with { X = Math.Clamp(burst.X, -reach, reach) }, initialMoveToPositionDuration).Eased(Ease.OutQuad));
        return flight;

        Vector2 OnSky(Vector2 point) => worldSky.WorldToLocal(world.WorldToScreen(point));
    }

    private void FlyToTarget(Sequence flight, SceneObject icon, PoolerController pool, SceneObject target, bool endsInSparks)
    {
        var seconds = EngineRandom.Range(minimumRandomisedMovementTime, maximumRandomisedMovementTime);
        // Sideways first, then up or down: the way becomes an arc.
        flight.Append(icon.MoveXTo(target.Position.X, seconds).Eased(Ease.InQuad));
        flight.Join(icon.MoveYTo(target.Position.Y, seconds).Eased(Ease.InCubic));
        flight.Join(icon.ScaleTo(0.6f, seconds).Eased(Ease.InCubic));
        flight.OnComplete(() =>
        {
            var sky = icon.Parent!;
            icon.Parent = pool.Object;
            pool.ReturnObjectToPool(icon);
            target.Pop();
            if (endsInSparks)
                PlayEndEffects(target, sky);
        });
        // A dialog may pause the game while its reward is on the way.
        flight.Unscaled().On(icon);
    }

    private void PlayEndEffects(SceneObject target, SceneObject sky)
    {
        foreach (var effects in effectsControllers)
        {
            if (effects is not { model.ObjectPool.Count: > 0 } || effects.SpawnObjectFromPool() is not { } sparks)
                continue;
            sparks.Parent = sky;
            sparks.Position = target.Position;
            sparks.Get<Particles>()?.Play();
            Tweens.After(endParticleCleanUpDelay, () => effects.ReturnObjectToPool(sparks)).Unscaled().On(sparks);
        }
    }

    private Vector2 BurstOffset()
    {
        var angle = EngineRandom.Range(0, MathF.PI);
        var distance = worldCanvasDooberExplosionRadius * MathF.Sqrt(EngineRandom.Range(0f, 1f));
        if (distance < worldCanvasDooberExplosionMinimum)
            distance = worldCanvasDooberExplosionRadius;
        return new Vector2(MathF.Cos(angle) * distance, MathF.Max(MathF.Sin(angle) * distance + worldCanvasDooberHeightOffset, worldCanvasDooberHeightSafezone));
    }

    private SceneObject? TargetOf(DooberType type)
    {
        var inUse = targets.Length > 0 ? targets : mainGameTargets;
        return (int)type < inUse.Length ? inUse[(int)type] : null;
    }

    private PoolerController? PoolOf(DooberType type) => (int)type < currencyControllers.Length ? currencyControllers[(int)type] : null;

    private Sprite? DefaultSprite(DooberType type) => type switch
    {
        DooberType.Generator => defaultGeneratorSprite,
        DooberType.Character => defaultCharacterSprite,
        _ => null,
    };

    private Sprite? FindSprite(DooberType type, string id)
    {
        if (_databaseProvider?.CurrentContentAssetDatabase is not { } database)
        {
            Log.Error("Trying to spawn doober while _databaseProvider is null! Sprite will not be set up correctly.");
            return null;
        }
        Sprite? sprite = null;
        _ = type switch
        {
            DooberType.Game or DooberType.Hard or DooberType.Soft or DooberType.TimeSkip => database.TryGetLargeCurrencyIcon(id, out sprite),
            DooberType.Generator => database.TryGetGeneratorIcon(id, out sprite) || database.TryGetLargeCurrencyIcon(id, out sprite),
            DooberType.Character => database.TryGetCharacterHead(id, out sprite),
            DooberType.Weapon => database.TryGetWeaponCard(id, out sprite),
            _ => false,
        };
        return sprite;
    }
}
