namespace Vessick.Presentation;

/// <summary>The base of triggers that wait a little and fire only if their reason still holds then.</summary>
public abstract class DelayedFlowTrigger : GameFlowTrigger
{
    [Stored, GuidReference(typeof(IStageData))] private string stageId = "";

    /// <summary>In seconds of real time.</summary>
    [Stored] private float delay;

    /// <summary>Another one for each content, so that nothing fires that began in the last.</summary>
    private object? _listening;

    protected override void Listen() => _listening = new object();

    public override void Cleanup()
    {
        _listening = null;
        base.Cleanup();
    }

    protected bool IsOnItsStage => Content.IsOnStage(stageId);

    /// <summary>Every event waits for itself: two of them fire twice.</summary>
    protected async void FireLater(Func<bool> shouldTrigger)
    {
        var listening = _listening;
        if (!shouldTrigger())
            return;
        await GameTime.Delay(delay);
        if (_listening == listening && shouldTrigger())
            Fire();
    }
}

/// <summary>The base of delayed triggers for the time between the ends of two moments of the tutorial.</summary>
public abstract class DelayedTutorialFlowTrigger : DelayedFlowTrigger
{
    [Stored, GuidReference(typeof(MomentDataAsset))] private string beginWithFtueId = "";
    [Stored, GuidReference(typeof(MomentDataAsset))] private string endWithFtueId = "";

    protected bool IsItsTime => IsOnItsStage && Resolver.Resolve<IFTUEProgressService>() is { } progress
        && !progress.CheckIfFTUEMomentCompleted(endWithFtueId) && progress.CheckIfFTUEMomentCompleted(beginWithFtueId);
}

/// <summary>A goal waits to be claimed.</summary>
[Record]
public class CollectFromGoalUIFlowTrigger : DelayedFlowTrigger
{
    [Stored, GuidReference(typeof(IGoalData))] private string[] goalIds = [];

    protected override void Listen()
    {
        base.Listen();
        ListenTo<ProgressGoalStateAction>(OnGoalProgressed);
    }

    public bool ShouldTrigger(IGoal goal) => IsOnItsStage && goalIds.Contains(goal.instanceId) && goal.currentProgression >= goal.targetProgression;

    private void OnGoalProgressed(ProgressGoalStateAction action)
    {
        var goal = action.goal;
        FireLater(() => ShouldTrigger(goal));
    }
}

/// <summary>A room waits to be collected from.</summary>
[Record]
public class CollectFromGeneratorUIFlowTrigger : DelayedTutorialFlowTrigger
{
    [Stored, GuidReference(typeof(IGeneratorEntityData))] private string[] generatorIds = [];

    protected override void Listen()
    {
        base.Listen();
        ListenTo<CollectFromGeneratorAction>(OnCollectFromGenerator);
    }

    public bool ShouldTrigger(string? generatorId) => IsItsTime && generatorIds.Contains(generatorId);

    private void OnCollectFromGenerator(CollectFromGeneratorAction action)
    {
        var generatorId = action.GeneratorId;
        FireLater(() => ShouldTrigger(generatorId));
    }
}

/// <summary>The player can pay for all units up to a room's next target. The trigger rests from then on until that target is reached.</summary>
[Record]
public class UnitMilestoneAvailableUIFlowTrigger : DelayedTutorialFlowTrigger
{
    /// <summary>The first of them that is ready counts.</summary>
    [Stored, GuidReference(typeof(IGeneratorEntityData))] private string[] generatorIds = [];

    private IEntityResolver _entityResolver = null!;
    private IGeneratorEntity? _generatorEntityReady;

    protected override void Listen()
    {
        base.Listen();
        _entityResolver = Resolver.Resolve<IEntityResolver>();
        ListenTo<CurrencyChangedAction>(OnCurrencyChanged);
        ListenTo<GeneratorUnitTargetHitStateAction>(OnUnitTargetHit);
    }

    public override void Cleanup()
    {
        _generatorEntityReady = null;
        base.Cleanup();
    }

    public bool ShouldTrigger() => IsItsTime && _generatorEntityReady is not null;

    private void OnCurrencyChanged(CurrencyChangedAction action)
    {
        if (_generatorEntityReady is not null || !action.currency.IsGameCurrency())
            return;
        foreach (var id in generatorIds)
        {
            if (!_entityResolver.CanResolve<IGeneratorEntity>(id) || _entityResolver.Resolve<IGeneratorEntity>(id) is not { } generator
                || !generator.CanReachNextUnitMilestoneTarget())
                continue;
            _generatorEntityReady = generator;
            FireLater(ShouldTrigger);
            return;
        }
    }

    private void OnUnitTargetHit(GeneratorUnitTargetHitStateAction action)
    {
        if (action.generatorEntity == _generatorEntityReady)
            _generatorEntityReady = null;
    }
}
