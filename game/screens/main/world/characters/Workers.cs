using System.Numerics;

namespace Vessick.Presentation;

/// <summary>One hand in its room.</summary>
public class WorkerRepresentation : Component, IWorldRepresentation
{
    [Stored] public Skeleton? animator;

    public IUpgradeableCurrency? UpgradeableCurrency { get; set; }

    public string? Id => UpgradeableCurrency?.staticDataId;
    public Vector2 Position => Object.Position;

    /// <summary>Whether the player has this hand. A blow may still land when the cards of a tower that is left are gone.</summary>
    public bool Active => UpgradeableCurrency is { currencySavedData: not null, obtained: true };

    public virtual void Initialize(IUpgradeableCurrency upgradeableCurrency) => UpgradeableCurrency = upgradeableCurrency;

    public virtual void Deinitialize() => UpgradeableCurrency = null;

    public virtual void SetActive(bool active)
    {
        var arrives = active && Active && !Object.Active;
        Object.Active = active && Active;
        if (arrives)
            Get<GarvanCombatCharacter>()?.BeamIn();
    }

    public virtual void SetAnchor(UpgradeableCurrencyAnchor anchor)
    {
        Object.Parent = anchor.Anchor;
        Object.LocalScale = Vector2.One;
        Object.LocalPosition = Vector2.Zero;
    }

    public void SetSortOrder(int order)
    {
        if (animator is not null)
            animator.SortingOrder = order;
    }

    public void Cheer() => Get<GarvanCombatCharacter>()?.Cheer();
}

/// <summary>Makes the hands of one room from their templates and puts each in its place.</summary>
public class WorkerAreaGroup : RegisteredHolmBehaviour, IWorldAreaGroup
{
    [Stored] public WorkerAnchorContainer? anchorContainer;

    /// <summary>First the templates, then the hands made from them; a hand without a template or a place leaves its slot empty.</summary>
    private WorkerRepresentation?[]? workers;

    public IWorldAnchorContainer? AnchorContainer => anchorContainer;

    public Action<WorkerRepresentation?[]>? WorkersInitialized { get; set; }

    public void InitializeRepresentation(IUpgradeableCurrency[] workerCurrencies, bool active, WorkerRepresentation?[] workerTemplates)
    {
        workers = workerTemplates;
        InitializeRepresentation(workerCurrencies);
        SetActive(active);
        WorkersInitialized?.Invoke(workers);
    }

    public virtual void InitializeRepresentation(IUpgradeableCurrency[] upgradeableCurrencies)
    {
        if (workers is null || workers.Length != upgradeableCurrencies.Length)
            throw new IndexOutOfRangeException(
                $"{nameof(workers)} has length of {workers?.Length ?? 0}, {nameof(upgradeableCurrencies)} has a length of {upgradeableCurrencies.Length}. Both should have a length of 2.");
        for (var i = 0; i < workers.Length; i++)
        {
            var template = workers[i];
            workers[i] = null;
            if (template is not null && anchorContainer?.GetUpgradeableCurrencyAnchor(upgradeableCurrencies[i].instanceId) is { } place)
                workers[i] = Make(template, upgradeableCurrencies[i], place, i);
        }
    }

    public virtual void CleanupRepresentation()
    {
        for (var i = workers?.Length - 1 ?? -1; i >= 0; i--)
            workers![i]?.Object.Destroy();
        workers = null;
    }

    public virtual bool TryGetCharacterPosition(string upgradeableCurrencyId, out Vector2 position)
    {
        var worker = workers is null ? null : Array.Find(workers, worker => worker?.Id == upgradeableCurrencyId && worker.Object.Active);
        position = worker?.Position ?? Vector2.Zero;
        return worker is not null;
    }

    public void SetActive(bool active)
    {
        foreach (var worker in workers ?? [])
            worker?.SetActive(active);
    }

    public void Cheer()
    {
        foreach (var worker in workers ?? [])
            if (worker is { Object.Active: true })
                worker.Cheer();
    }

    public void WorkerPlayUpgradeEffect(string upgradeableCurrencyId, int level)
    {
        if (!TryGetCharacterPosition(upgradeableCurrencyId, out var position))
            return;
        anchorContainer?.ConfigureUpgradeTransform(position);
        anchorContainer?.PlayUpgradedEffect(upgradeableCurrencyId, level);
    }

    public void ConfigureUpgradeEffect(IModifierService modifierService, IActionService actionService, GeneratorAlignment generatorAlignment) =>
        anchorContainer?.ConfigureUpgradeEffect(modifierService, actionService, generatorAlignment);

    private static WorkerRepresentation Make(WorkerRepresentation template, IUpgradeableCurrency currency, UpgradeableCurrencyAnchor place, int order)
    {
        for (var i = place.Anchor.Children.Count - 1; i >= 0; i--)
            place.Anchor.Children[i].DestroyNow();
        var worker = Template.Instantiate(template, place.Anchor);
        worker.Initialize(currency);
        worker.SetSortOrder(order);
        worker.SetAnchor(place);
        return worker;
    }
}
