/*
 * Plays the show of a reward on its way to a counter, without touching any balance. The
 * CreateDoober overloads hand over to each other: currency id to kind, kind to sprite, and last to
 * target, pool and number of icons. The private Fly then takes one icon from its pool, runs it
 * through a tween sequence and gives it back on landing. Targets and icon pools are arrays indexed
 * by the number of the DooberType, so their order matters. DooberConfiguration feeds the manager
 * from game actions: the icon database after loading, the targets once content is initialised, and
 * it takes both away when content is cleared.
 */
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
    [Stored] public PoolerController?[] currencyControllers = [];
    /// <summary>
    /// Not indexed by kind: PlayEndEffects goes through the whole array and takes one object from
    /// each pool that has any left.
    /// </summary>
    [Stored] public PoolerController?[] effectsControllers = [];
    [Stored] public Sprite? defaultGeneratorSprite;
    [Stored] public Sprite? defaultCharacterSprite;

    /// <summary>All icons fly on it, above every panel.</summary>
    [Stored] public SceneObject sky = null!;
    [Stored] public int dooberMin = 1;
    [Stored] public int dooberMax = 5;
    [Stored] public int currencyMin = 1;
    /// <summary>
    /// Payouts from currencyMin to currencyMax are spread over dooberMin to dooberMax icons. The
    /// two must differ, because their difference is a divisor in GetRewardedAmount.
    /// </summary>
    [Stored] public int currencyMax = 1000;
    [Stored] public int maxGameCurrencyDoobers = 5;

    /// <summary>How far the icons burst, in pixels of the design.</summary>
    [Stored] public float explosionHeight = 40;
    [Stored] public float explosionRadius = 110;
    [Stored] public float explosionMinimum = 50;
    [Stored] public float initialMoveToPositionDuration = 0.15f;

    /// <summary>One icon leaves after the other.</summary>
    [Stored] public float pauseBeforeGoingToUITarget = 0.05f;

    /// <summary>Amounts and cards stay long enough to be read.</summary>
    [Stored] public float nonMeritPauseScalar = 6;
    [Stored] public float amountScale = 1.4f;
    [Stored] public float minimumRandomisedMovementTime = 0.45f;
    [Stored] public float maximumRandomisedMovementTime = 0.65f;
    [Stored] public float endParticleCleanUpDelay = 2;
    [Stored] public DooberAudio? dooberAudio;

    private IContentAssetDatabaseProvider? _databaseProvider;
    /// <summary>
    /// Empty means that no choice has been made, and TargetOf then falls back to mainGameTargets.
    /// </summary>
    private SceneObject?[] _targets = [];

    /// <summary>Earnings outgrow whole numbers: the largest one stands for all above it.</summary>
    public static int ToWholeNumber(double amount) => (int)Math.Clamp(amount, int.MinValue, int.MaxValue);

    /// <summary>Lets what the player has been given fly to where it is kept, with its amount. Nothing is granted here.</summary>
    public static void Fly(CurrencyAmount payout, SceneObject origin, bool hasCanvasOrigin = true)
    {
        // Without a manager the call does nothing. The payout amount of 0 makes GetRewardedAmount
        // pass the real amount through, so the label shows what was given.
        if (Exists)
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
        // The true amount is dropped here; the last overload also leaves out the text for this
        // kind, so no wrong number can show.
        if (type == DooberType.Game)
            amountRewarded = maxGameCurrencyDoobers;
        CreateDoober(type, origin, useTextToDisplayAmount, amountRewarded, FindSprite(type, currencyId), payoutAmount, hasCanvasOrigin);
    }

    public void CreateDoober(
        DooberType type, SceneObject? origin, bool useTextToDisplayAmount, int amountRewarded, Sprite? sprite, int payoutAmount, bool hasCanvasOrigin)
    {
        // The origin is needed just for the starting point below, so it may disappear once the
        // icons are in the air.
        if (!origin.IsAlive())
        {
            Log.Error("Origin transform used for creating doobers is null!");
            return;
        }
        // A kind without a counter or a pool is left out quietly, before any sound is played.
        if (TargetOf(type) is not { } target || PoolOf(type) is not { } pool)
            return;
        var count = GetRewardedAmount(amountRewarded, payoutAmount);
        var amount = "";
        // With text, one icon carries the whole number: 250 gives the text "250" and a count of 1.
        // The right side is evaluated first, so the text still sees the old count.
        if (useTextToDisplayAmount && type != DooberType.Game)
            (amount, count) = (count.ToString(CultureInfo.InvariantCulture), 1);
        dooberAudio?.PlayDooberAudio(type);
        // Fly places icons in the sky's own coordinates, so the origin is converted here. An
        // origin in the world goes through the camera to a screen point first.
        var start = sky.WorldToLocal(hasCanvasOrigin ? origin.Position : ScreenPointOf(origin));
        // The pool is all there is.
        count = Math.Min(count, pool.model!.ObjectPool.Count);
        for (var i = 0; i < count; i++)
        {
            // A single icon on a screen stays where the player looks.
            var burst = hasCanvasOrigin && count == 1 ? Vector2.Zero : BurstPoint();
            // With the default values a lone icon waits 0.05 * 6 = 0.3 seconds, while several
            // leave after 0.05, 0.10, 0.15 seconds and so on.
            var pause = pauseBeforeGoingToUITarget * (count == 1 ? nonMeritPauseScalar : 1 + i);
            // The given sprite wins, then the default of the kind. If both are null, Fly leaves
            // the icon's picture as it is.
            Fly(pool, sprite ?? DefaultSprite(type), amount, start, burst, target, pause, endsInSparks: i < endEffectLimit);
        }
    }

    /// <summary>How many icons stand for a payout.</summary>
    public int GetRewardedAmount(int amountRewarded, int payoutAmount)
    {
        // No payout amount means that the caller has already settled the number of icons.
        if (payoutAmount < 1)
            return amountRewarded;
        // The cast to float keeps the division from being cut to whole numbers. With the defaults
        // a payout of 500 gives 499 / 999, about 0.5, and so 1 + 4 * 0.5, rounded to 3 icons;
        // anything from 1000 up stays at 5.
        var share = Math.Clamp((payoutAmount - currencyMin) / (float)(currencyMax - currencyMin), 0, 1);
        return (int)MathF.Round(dooberMin + (dooberMax - dooberMin) * share, MidpointRounding.ToEven);
    }

    public void SetupTargets(bool mainGame) => _targets = mainGame ? mainGameTargets : eventTargets;

    /// <summary>
    /// Flights that have already begun keep the target they were given.
    /// </summary>
    public void CleanupTargets() => _targets = [];

    public void ConfigureAssetDatabaseProvider(IContentAssetDatabaseProvider databaseProvider) => _databaseProvider = databaseProvider;

    public void CleanupAssetDatabaseProvider() => _databaseProvider = null;

    protected override void Initialise()
    {
        base.Initialise();
        // Fills the pools up front; CreateDoober never launches more icons than wait in the queue.
        // The controllers, templates and sizes must be set before this runs, as an empty array
        // fills nothing.
        ForEachPool(static pool =>
        {
            for (var i = 0; i < pool.Pooler.size; i++)
            {
                var icon = Template.Instantiate(pool.Pooler.template!, pool.Object);
                icon.Active = false;
                pool.ObjectPool.Enqueue(icon);
            }
        });
    }

    protected override void Deinitialise()
    {
        CleanupAssetDatabaseProvider();
        ForEachPool(static pool =>
        {
            // Each flight is tied to its icon by On(icon), which lets it be found and stopped here
            // before the base class shuts down.
            foreach (var icon in pool.SpawnedObjects)
                Tweens.Kill(icon);
        });
        base.Deinitialise();
    }

    private void Fly(PoolerController pool, Sprite? sprite, string amount, Vector2 start, Vector2 burst, SceneObject target, float pause, bool endsInSparks)
    {
        if (pool.SpawnObjectFromPool() is not { } icon)
            return;
        var doober = icon.Get<Doober>()!;
        if (sprite is not null)
            doober.SetSprite(sprite);
        // Pooled icons are used again, so an empty text must be written too, or the amount of an
        // earlier reward would still show.
        doober.SetText(amount.Length > 0 ? "x" + amount : "");
        // The parent comes before the position, because start is measured in the sky's
        // coordinates.
        icon.Parent = sky;
        icon.LocalPosition = start;
        icon.LocalScale = Vector2.Zero;

        // Append begins a step, Join runs beside it and Interval waits. With the defaults a lone
        // icon takes 0.15 + 0.3 seconds and then 0.45 to 0.65 for the flight, so it lands after
        // 0.9 to 1.1 seconds.
        var flight = new Sequence();
        flight.Append(icon.ScaleTo(amount.Length > 0 ? amountScale : 1, initialMoveToPositionDuration).Eased(Ease.OutBack));
        flight.Join(icon.LocalMoveTo(start + burst, initialMoveToPositionDuration).Eased(Ease.OutQuad));
        flight.Interval(pause);
        // Drawn once per icon and shared by the three tweens of the flight, so that they end
        // together.
        var seconds = EngineRandom.Range(minimumRandomisedMovementTime, maximumRandomisedMovementTime);
        // Sideways first, then up or down: the way becomes an arc.
        flight.Append(icon.MoveXTo(target.Position.X, seconds).Eased(Ease.InQuad));
        // Halfway through the time InQuad has covered a quarter of its way and InQuart a
        // sixteenth. The target's position is read now, so a counter that moves later is not
        // followed.
        flight.Join(icon.MoveYTo(target.Position.Y, seconds).Eased(Ease.InQuart));
        flight.Join(icon.ScaleTo(0.6f, seconds).Eased(Ease.InCubic));
        flight.OnComplete(() =>
        {
            // The icon leaves the sky before it goes back, so waiting icons lie under their pool
            // again.
            icon.Parent = pool.Object;
            pool.ReturnObjectToPool(icon);
            target.Pop();
            if (endsInSparks)
                PlayEndEffects(target);
        });
        // A dialog may pause the game while its reward is on the way.
        flight.Unscaled().On(icon);
    }

    private void PlayEndEffects(SceneObject target)
    {
        foreach (var effects in effectsControllers)
        {
            // Sparks are a bonus: a missing or used-up pool is skipped and the reward still lands.
            if (effects is not { model.ObjectPool.Count: > 0 } || effects.SpawnObjectFromPool() is not { } sparks)
                continue;
            sparks.Position = target.Position;
            sparks.Get<Particles>()?.Play();
            // The delay must outlast the particles, or they would be taken away while still
            // visible. Until it is over, the object is missing from its pool.
            Tweens.After(endParticleCleanUpDelay, () => effects.ReturnObjectToPool(sparks)).Unscaled().On(sparks);
        }
    }

    private Vector2 BurstPoint()
    {
        var angle = EngineRandom.Range(0, MathF.Tau);
        // The square root spreads the points evenly over the disc instead of crowding its middle.
        // With the defaults a draw of 0.25 gives 110 * 0.5 = 55, and a draw of 0.04 gives 22,
        // which is raised to 50.
        var distance = MathF.Max(explosionMinimum, explosionRadius * MathF.Sqrt(EngineRandom.Range(0f, 1f)));
        // Abs folds the circle into its upper half, so icons burst upwards: with the defaults y
        // lies between 40 and 150.
        return new Vector2(MathF.Cos(angle) * distance, MathF.Abs(MathF.Sin(angle)) * distance + explosionHeight);
    }

    /// <summary>
    /// Without a camera the icons start from the middle of the screen.
    /// </summary>
    private static Vector2 ScreenPointOf(SceneObject origin) => CameraManager.Instance?.MainCamera?.WorldToScreen(origin.Position) ?? Screen.Size / 2;

    private SceneObject? TargetOf(DooberType type)
    {
        var targets = _targets.Length > 0 ? _targets : mainGameTargets;
        // A kind past the end of the array and an empty slot both give null, which CreateDoober
        // takes as "do not fly".
        return (int)type < targets.Length ? targets[(int)type] : null;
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
        // The database is asked for anew on each call and not kept, so a change behind the
        // provider takes effect at once.
        if (_databaseProvider?.CurrentContentAssetDatabase is not { } database)
        {
            Log.Error("Trying to spawn doober while _databaseProvider is null! Sprite will not be set up correctly.");
            return null;
        }
        Sprite? sprite = null;
        // The found flag is thrown away because callers look at the sprite itself. Kinds not
        // listed, such as Battle, get null and so keep the picture their icon was built with.
        _ = type switch
        {
            DooberType.Game or DooberType.Hard or DooberType.Soft => database.TryGetLargeCurrencyIcon(id, out sprite),
            DooberType.Generator => database.TryGetGeneratorIcon(id, out sprite),
            DooberType.Character => database.TryGetCharacterHead(id, out sprite),
            DooberType.Weapon => database.TryGetWeaponCard(id, out sprite),
            _ => false,
        };
        return sprite;
    }

    private void ForEachPool(Action<PoolerModel> act)
    {
        // Slots without a controller, and controllers without a model, are passed over.
        foreach (var controller in (PoolerController?[])[.. currencyControllers, .. effectsControllers])
            if (controller?.model is { } pool)
                act(pool);
    }
}

/// <summary>Tells the flying rewards which content they belong to.</summary>
public class DooberConfiguration : RegisteredHolmBehaviour, IInjectable
{
    private IActionService? _actionService;
    private IStartup? _startup;
    private IContentAssetDatabaseProvider? _contentAssetDatabaseProvider;

    public virtual void Inject(IResolver resolver)
    {
        _contentAssetDatabaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        _startup = resolver.Resolve<IStartup>();
        _actionService = resolver.Resolve<IActionService>();
        // The startup object is part of this subscription and must be handed over again to
        // unsubscribe, which is why it is kept in a field.
        _actionService.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized, 500);
        _actionService.Subscribe<ClearContentAction>(OnClearContent, 500);
    }

    protected override void Deinitialise()
    {
        if (DooberManager.Exists)
            DooberManager.Instance.CleanupAssetDatabaseProvider();
        // Unsubscribing needs the fields, so they are cleared afterwards. The null checks cover an
        // object that was never injected.
        _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup!);
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService?.Unsubscribe<ClearContentAction>(OnClearContent);
        (_actionService, _startup, _contentAssetDatabaseProvider) = (null, null, null);
        base.Deinitialise();
    }

    private void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        // Until this action arrives the manager has no provider, and FindSprite logs an error and
        // returns null.
        if (DooberManager.Exists)
            DooberManager.Instance.ConfigureAssetDatabaseProvider(_contentAssetDatabaseProvider!);
    }

    private void OnContentInitialized(ContentInitializedAction action)
    {
        if (DooberManager.Exists)
            DooberManager.Instance.SetupTargets(!action.content.IsEvent());
    }

    private void OnClearContent(ClearContentAction action)
    {
        if (!DooberManager.Exists)
            return;
        // Within this class the provider comes back with the next AsyncLoadCompleteAction and the
        // targets with the next ContentInitializedAction. Rewards in between fly to the main
        // game's counters.
        DooberManager.Instance.CleanupAssetDatabaseProvider();
        DooberManager.Instance.CleanupTargets();
    }
}
