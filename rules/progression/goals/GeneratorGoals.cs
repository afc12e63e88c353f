/*
 * Follows what happens to rooms and collectors. GeneratorStepGoal is for steps that a room takes
 * once: activation counts the rooms that have taken it, watches the others, and drops each when
 * its action arrives. Its subclasses only say which rooms are candidates, what the step is and
 * which action reports it. The two collecting goals instead add up the count in each collection
 * they hear of, and keep their targets because a room or collector can be collected from again.
 * BaseCollectorGoal supplies the look-up of rooms and the warnings.
 */
namespace Plovent.Implementation;

/// <summary>A goal about rooms or collectors.</summary>
public abstract class BaseCollectorGoal<TGoalData>(string instanceId, string staticDataId) : Goal<TGoalData>(instanceId, staticDataId)
    where TGoalData : class, IGoalData
{
    /// <summary>
    /// Returns all rooms that can be resolved, bought or not, so callers have to test for purchase
    /// where it matters.
    /// </summary>
    protected IGeneratorEntity[] GetGenerators() => _entityResolver.ResolveAll<IGeneratorEntity>();

    /// <summary>Several rooms may share one data record; together they are one type.</summary>
    protected IGeneratorEntity[] GetGenerators(string generatorId) =>
        _entityResolver.ResolveAll<IGeneratorEntity>(generator => generator.generatorData.id == generatorId);

    /// <summary>
    /// Only logs; the goal stays as it is, even if it cannot be met. The last argument changes the
    /// wording, from "Have: 2 Need: 5" to "Have: 0 Need at least: 1".
    /// </summary>
    protected void ReportTooFew(string what, string where, int have, double need, string quantity = "Need") =>
        PloventLog.LogWarning($"Goal: {staticDataId} - Not enough eligible {what} in the {where}. Have: {have} {quantity}: {need}");

    protected void ReportNoGenerators() =>
        PloventLog.LogWarning($"Goal: {staticDataId} - No IGeneratorEntity can be found in this stage");
}

/// <summary>Counts the rooms that have taken a step that each takes once: bought, automated.</summary>
public abstract class GeneratorStepGoal<TGoalData>(string instanceId, string staticDataId)
    : BaseCollectorGoal<TGoalData>(instanceId, staticDataId)
    where TGoalData : class, IGoalData
{
    public override void Activate()
    {
        base.Activate();
        // Fetched once, so that watching, the warning and the count all speak of the same rooms.
        var candidates = GetCandidates();
        // Rooms that have taken the step are not watched, as they are counted below and must not
        // count twice.
        foreach (var generator in candidates)
            if (!HasTakenStep(generator))
                AddTarget(generator);
        // The comparison is with all candidates and not with those still open, because rooms that
        // have taken the step count towards the amount.
        if (_goalData.amount > candidates.Length)
            ReportTooFew("generators", "stage", candidates.Length, _goalData.amount);
        // Sets the progress from the state of the rooms and does not add to it, so activating
        // again cannot count a room twice. With 5 rooms of which 2 are automated, 3 are watched
        // and progress starts at 2.
        SetProgressGoal(candidates.Count(HasTakenStep));
    }

    /// <summary>
    /// Has to return bought and unbought, automated and plain rooms alike: Activate does the
    /// sorting, and measures the amount against the whole number.
    /// </summary>
    protected abstract IGeneratorEntity[] GetCandidates();
    /// <summary>
    /// Must answer from the room's present state, since Activate uses it both to choose whom to
    /// watch and to count.
    /// </summary>
    protected abstract bool HasTakenStep(IGeneratorEntity generator);

    /// <summary>
    /// The room is dropped before it is counted, so one room adds no more than one.
    /// </summary>
    protected void OnStepTaken(IGeneratorEntity generator)
    {
        RemoveTarget(generator);
        ProgressGoal(1);
    }
}

/// <summary>Counts the rooms that collect by themselves.</summary>
public abstract class AutomateGoal<TGoalData>(string instanceId, string staticDataId) : GeneratorStepGoal<TGoalData>(instanceId, staticDataId)
    where TGoalData : class, IGoalData
{
    protected override bool HasTakenStep(IGeneratorEntity generator) => generator.IsAutomated();

    /// <summary>
    /// The listener is tied to a single room, and subclasses do not need to check whose action it
    /// is.
    /// </summary>
    protected override void SubscribeActionListener(IEntity target) =>
        _actionService.Subscribe<AutomateGeneratorStateAction>(OnAutomated, target);

    protected override void UnsubscribeActionListener(IEntity target) =>
        _actionService.Unsubscribe<AutomateGeneratorStateAction>(OnAutomated, target);

    private void OnAutomated(AutomateGeneratorStateAction action) => OnStepTaken(action.generatorEntity);
}

public class AutomateGeneratorsGoal(string instanceId, string staticDataId)
    : AutomateGoal<AutomateGeneratorsGoalData>(instanceId, staticDataId)
{
    /// <summary>
    /// All rooms are candidates, so the type of a room plays no part.
    /// </summary>
    protected override IGeneratorEntity[] GetCandidates() => GetGenerators();
}

public class AutomateGeneratorTypeGoal(string instanceId, string staticDataId)
    : AutomateGoal<AutomateGeneratorTypeGoalData>(instanceId, staticDataId)
{
    protected override IGeneratorEntity[] GetCandidates() => GetGenerators(_goalData.generatorId);
}

/// <summary>Counts the bought rooms of one kind.</summary>
public class BuyGeneratorTypeGoal(string instanceId, string staticDataId)
    : GeneratorStepGoal<BuyGeneratorTypeGoalData>(instanceId, staticDataId)
{
    /// <summary>
    /// Unbought rooms have to be in here, for they are the ones to watch.
    /// </summary>
    protected override IGeneratorEntity[] GetCandidates() => GetGenerators(_goalData.generatorId);
    protected override bool HasTakenStep(IGeneratorEntity generator) => generator.IsBought();

    protected override void SubscribeActionListener(IEntity target) =>
        _actionService.Subscribe<BuyGeneratorStateAction>(OnBought, target);

    protected override void UnsubscribeActionListener(IEntity target) =>
        _actionService.Unsubscribe<BuyGeneratorStateAction>(OnBought, target);

    private void OnBought(BuyGeneratorStateAction action) => OnStepTaken(action.generatorEntity);
}

/// <summary>Counts the cycles collected from one kind of room, or from any.</summary>
public class CollectFromGeneratorTypeGoal(string instanceId, string staticDataId)
    : BaseCollectorGoal<CollectFromGeneratorTypeGoalData>(instanceId, staticDataId)
{
    public override void Activate()
    {
        base.Activate();
        // The rooms are added without a look at whether they are bought, so one that is bought
        // later is already being watched.
        foreach (var generator in _goalData.any ? GetGenerators() : GetGenerators(_goalData.generatorId))
            AddTarget(generator);
        // Only a complete lack of rooms is reported. The amount is no measure here, because one
        // room can be collected from many times.
        if (numberOfTargets == 0)
            ReportTooFew("generators", "stage", 0, 1, "Need at least");
    }

    protected override void SubscribeActionListener(IEntity target) =>
        _actionService.Subscribe<CollectFromGeneratorStateAction>(OnCollected, target);

    protected override void UnsubscribeActionListener(IEntity target) =>
        _actionService.Unsubscribe<CollectFromGeneratorStateAction>(OnCollected, target);

    /// <summary>
    /// One action can stand for several cycles, so its count is added and not 1: a count of 4 moves
    /// the goal by 4. Cycles from before the activation are not looked up.
    /// </summary>
    private void OnCollected(CollectFromGeneratorStateAction action) => ProgressGoal(action.count);
}

/// <summary>Counts the cycles collected from one kind of collector, or from any.</summary>
public class CollectFromCollectorTypeGoal(string instanceId, string staticDataId)
    : BaseCollectorGoal<CollectFromCollectorTypeGoalData>(instanceId, staticDataId)
{
    public override void Activate()
    {
        base.Activate();
        // The filter runs here only, so the set of collectors is fixed at activation.
        foreach (var collector in _entityResolver.ResolveAll<ICollectorEntity>(IsEligible))
            AddTarget(collector);
        if (numberOfTargets == 0)
            ReportTooFew("collectors", "content", 0, 1, "Need at least");
    }

    protected override void SubscribeActionListener(IEntity target) =>
        _actionService.Subscribe<CollectFromCollectorStateAction>(OnCollected, target);

    protected override void UnsubscribeActionListener(IEntity target) =>
        _actionService.Unsubscribe<CollectFromCollectorStateAction>(OnCollected, target);

    /// <summary>
    /// The flag is tested first, and the id is compared only when it is off.
    /// </summary>
    private bool IsEligible(ICollectorEntity collector) => _goalData.any || collector.collectorData.id == _goalData.collectorId;

    /// <summary>
    /// Adds the cycles in the action, which may be more than one.
    /// </summary>
    private void OnCollected(CollectFromCollectorStateAction action) => ProgressGoal(action.count);
}
