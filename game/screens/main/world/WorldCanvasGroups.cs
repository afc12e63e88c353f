using System.Collections;

namespace Vessick.Presentation;

/// <summary>The world of the current episode: its rooms, and the characters outside them.</summary>
public class WorldStageCanvasGroup : IdleGameCanvasGroup
{
    [Stored] public WorldGeneratorGroup worldGeneratorGroup = null!;
    [Stored] public GlobalAreaGroup globalAreaGroup = null!;
    [Stored] public PrizeAreaGroup prizeAreaGroup = null!;
    [Stored] public InactiveWorkerAreaGroup inactiveWorkerAreaGroup = null!;

    public virtual int NumViewTypes => 4;

    protected override void OnInject(IResolver resolver)
    {
        base.OnInject(resolver);
        // After all who could show the upgrade.
        _actionService?.Subscribe<UpgradeableCurrencyUpgradeEffectStartAction>(AnswerForNobody, 0);
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<UpgradeableCurrencyUpgradeEffectStartAction>(AnswerForNobody);
        base.Deinitialise();
    }

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        yield return new WaitAll(this, onProgress, PopulateWorldGeneratorGroup(), PopulateGlobalAreaGroup(), PopulatePrizeAreaGroup(), PopulateInactiveWorkerAreaGroup());
        if (worldGeneratorGroup is not null)
            inactiveWorkerAreaGroup?.inactiveWorkerAnchorContainer?.MoveInto(worldGeneratorGroup);
        CameraManager.Instance?.Panner?.UpdateCameraBounds();
    }

    protected override void CleanupView()
    {
        worldGeneratorGroup.CleanupEntityViews();
        globalAreaGroup.CleanupEntityViews();
        prizeAreaGroup.CleanupEntityViews();
        inactiveWorkerAreaGroup.CleanupEntityViews();
        base.CleanupView();
    }

    protected virtual IEnumerator PopulateWorldGeneratorGroup()
    {
        IGeneratorEntity[] generators = [.. _entityResolver!.ResolveAll<IGeneratorEntity>()];
        Array.Sort(generators, static (a, b) => StringComparer.InvariantCultureIgnoreCase.Compare(a.generatorData.id, b.generatorData.id));
        yield return worldGeneratorGroup.CreateEntityViews(generators, null);
    }

    protected virtual IEnumerator PopulateGlobalAreaGroup()
    {
        yield return globalAreaGroup.CreateEntityViews(Cards(static card => card.instanceId.Contains("global", StringComparison.Ordinal)), null);
    }

    protected virtual IEnumerator PopulatePrizeAreaGroup()
    {
        yield return prizeAreaGroup.CreateEntityViews(Cards(static card => card.IsPrizeAreaCurrency()), null);
    }

    protected virtual IEnumerator PopulateInactiveWorkerAreaGroup()
    {
        yield return inactiveWorkerAreaGroup.CreateEntityViews(Cards(static card => card.IsGeneratorWorker()), null);
    }

    private IUpgradeableCurrency[] Cards(Predicate<IUpgradeableCurrency> belongsHere) => Array.FindAll(_entityResolver!.ResolveAll<IUpgradeableCurrency>(), belongsHere);

    /// <summary>A card that nobody in the world shows has no upgrade to wait for.</summary>
    private void AnswerForNobody(UpgradeableCurrencyUpgradeEffectStartAction action)
    {
        var id = action.UpgradeableCurrencyId ?? "";
        var isSeen = worldGeneratorGroup.TryGetGeneratorPosition(id, out _) || worldGeneratorGroup.TryGetWorkerPosition(id, out _)
            || globalAreaGroup.TryGetCharacterPosition(id, out _) || prizeAreaGroup.TryGetCharacterPosition(id, out _)
            || (inactiveWorkerAreaGroup.IsCharacterViewActive(id) && inactiveWorkerAreaGroup.TryGetCharacterPosition(id, out _));
        if (!isSeen)
            _actionService!.TellUpgradeShown(id);
    }
}

/// <summary>What of the world would live as long as its content; all of this tower comes and goes with its stage.</summary>
public class WorldContentCanvasGroup : IdleGameCanvasGroup
{
    public virtual int NumViewTypes => 0;

    protected override IEnumerator InitializeEntities(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }

    protected override IEnumerator InitializeView(Action<float>? onProgress)
    {
        onProgress?.Invoke(1);
        yield break;
    }
}

/// <summary>The backdrop behind the prizes, which each episode may replace.</summary>
public class PrizeAreaBackgroundView : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public SceneObject prizeAreaBackgroundTransform = null!;

    /// <summary>Only live events have it.</summary>
    [Stored] public SceneObject eventSeparatorTransform = null!;

    private IActionService? _actionService;
    private IStartup? _startup;
    private IContentAssetDatabaseProvider? _databaseProvider;

    public virtual void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _startup = resolver.Resolve<IStartup>();
        _databaseProvider = resolver.Resolve<IContentAssetDatabaseProvider>();
        if (_startup is not null)
            _actionService?.Subscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup, 500);
    }

    protected override void Deinitialise()
    {
        if (_startup is not null)
            _actionService?.Unsubscribe<AsyncLoadCompleteAction>(OnAsyncLoadComplete, _startup);
        (_databaseProvider, _actionService, _startup) = (null, null, null);
        base.Deinitialise();
    }

    protected virtual void OnAsyncLoadComplete(AsyncLoadCompleteAction action)
    {
        eventSeparatorTransform.Active = _databaseProvider?.CurrentContentAssetDatabase is { IsMainGameContent: false };
        Template? template = null;
        if (_databaseProvider?.CurrentStageAssetDatabase?.TryGetPrizeAreaPrefab(out template) != true || template is null)
            return;
        for (var i = prizeAreaBackgroundTransform.Children.Count - 1; i >= 0; i--)
            prizeAreaBackgroundTransform.Children[i].DestroyNow();
        template.Instantiate(prizeAreaBackgroundTransform).LocalPosition = System.Numerics.Vector2.Zero;
        CameraManager.Instance?.Panner?.UpdateCameraBounds();
    }
}
