/*
 * Runs one stage: it loads the generators and goal sequences, keeps the current goal of each
 * sequence active, and handles claims. Inject must come before Initialize, which starts the stage
 * if it is new and fills the slots. ClaimGoal dispatches the claim, then puts the next goal into
 * the freed slot and announces when enough goals are done. The saved activeGoalIndices say how far
 * each sequence has come, while activeGoals holds the matching goals in memory.
 */
namespace Plovent.Implementation;

/// <summary>One level of a content; keeps one goal in play in each of its slots and says when the player may move on.</summary>
public class Stage : IStage
{
    private IActionService _actionService = null!;

    /// <summary>Every goal of every slot's sequence, loaded up front.</summary>
    private IGoal[][] _goals = [];

    public Stage(string instanceId, string staticDataId)
    {
        this.instanceId = instanceId;
        this.staticDataId = staticDataId;
    }

    public string instanceId { get; }
    public string staticDataId { get; }
    public IGeneratorEntity[] generatorEntities { get; private set; } = [];
    public IGoal?[] activeGoals { get; private set; } = [];
    public IStageData stageData { get; private set; } = null!;
    public IModifiableData modifiableData => stageData;
    public IStageSavedData stageSavedData { get; private set; } = null!;
    public int numGoalSlots => activeGoals.Length;

    public void Inject(IResolver resolver)
    {
        stageData = resolver.Resolve<IStageData>(staticDataId);
        stageSavedData = resolver.Resolve<IStageSavedData>(instanceId);
        _actionService = resolver.Resolve<IActionService>();

        var entityLoaderService = resolver.Resolve<IEntityLoaderService>();
        generatorEntities = entityLoaderService.LoadEntities<IGeneratorEntity, IGeneratorEntityData>(stageData.generatorEntityIds);
        _goals = [.. stageData.goalDataSequences.Select(sequence =>
            entityLoaderService.LoadEntities<IGoal, IGoalData>(sequence.goalIds))];
        // One slot for each sequence, all empty until Initialize, so slot numbers index _goals,
        // activeGoals and the saved indices alike.
        activeGoals = new IGoal?[_goals.Length];
    }

    public void Initialize()
    {
        // Read before the dispatch below, so that the slots and the final action are told how the
        // stage stood on entry.
        var isNew = !stageSavedData.hasStarted;
        if (isNew)
        {
            var newStage = _actionService.Get<NewStageStateAction>();
            newStage.Initialize(this);
            _actionService.Dispatch(newStage, this);
        }

        for (var slot = 0; slot < numGoalSlots; slot++)
            ActivateGoalInSlot(slot, isNew);

        var initialized = _actionService.Get<StageInitializedAction>();
        initialized.stage = this;
        initialized.wasNew = isNew;
        _actionService.Dispatch(initialized, this);
    }

    public void Cleanup(IEntityLoaderService entityLoaderService)
    {
        entityLoaderService.UnloadEntities(generatorEntities);
        foreach (var sequence in _goals)
            entityLoaderService.UnloadEntities(sequence);
        generatorEntities = [];
        _goals = [];
        activeGoals = [];
        stageData = null!;
        stageSavedData = null!;
        _actionService = null!;
    }

    /// <summary>
    /// Stays true beyond the required number, unlike the announcement in ClaimGoal, which is made
    /// at the exact count.
    /// </summary>
    public bool CanAscend() => stageSavedData.GetNumberOfCompletedGoals() >= stageData.numberOfGoalsRequired;

    public void ClaimGoal(IGoal goal)
    {
        // A goal that cannot be claimed yet and one that sits in no slot both end as -1 and are
        // refused together, before any reward is granted.
        var slot = goal.canClaim ? Array.FindIndex(activeGoals, active => active?.instanceId == goal.instanceId) : -1;
        if (slot < 0)
        {
            PloventLog.LogException(new GoalNotFoundException(
                $"Invalid attempt to claim IGoal <b>{goal.instanceId}</b> on Stage <b>{instanceId}</b>"));
            return;
        }

        // The goal must still be in activeGoals during this dispatch, as the action looks up its
        // slot there again before it calls the saved data's ClaimGoal.
        var claim = _actionService.Get<ClaimGoalStateAction>();
        claim.Initialize(this, goal, slot);
        _actionService.Dispatch(claim, goal);

        // Relies on the claim having moved the saved index; with the old index the same goal would
        // be picked again.
        ActivateGoalInSlot(slot, isNew: true);

        // Equality makes the announcement come once as claims add up: with 5 required, the fifth
        // claim sends it and the sixth does not.
        if (stageSavedData.GetNumberOfCompletedGoals() != stageData.numberOfGoalsRequired)
            return;
        var available = _actionService.Get<AscensionAvailableAction>();
        available.stage = this;
        _actionService.Dispatch(available, this);
    }

    public IGeneratorEntity? GetGenerator(string id)
    {
        var generator = Array.Find(generatorEntities, generator => generator.staticDataId == id);
        if (generator is null)
            PloventLog.LogException(new GeneratorNotFoundException($"Generator id: {id} not found in Stage id: {stageData.id}"));
        return generator;
    }

    /// <summary>The goal in play in the slot whose sequence holds the id, which may be another goal of that sequence.</summary>
    public IGoal? GetGoal(string id)
    {
        // Searches whole sequences, not just active goals. The result is null both for an unknown
        // id and for a slot whose sequence is finished.
        var slot = Array.FindIndex(_goals, sequence => sequence.Any(goal => goal.staticDataId == id));
        return slot < 0 ? null : activeGoals[slot];
    }

    public IGoal? GetActiveGoal(int index)
    {
        if (index >= 0 && index < numGoalSlots)
            return activeGoals[index];
        PloventLog.LogException(new GoalNotFoundException($"Invalid Goal Slot index {index} passed to Stage id: {stageData.id}"));
        return null;
    }

    protected virtual void ActivateGoalInSlot(int slot, bool isNew)
    {
        // After a claim this stops the old goal's listeners and resets its saved data. On
        // Initialize the slot is still empty, so a goal resumed after a reload keeps its progress.
        activeGoals[slot]?.Reset();
        // An index past the end gives null and means the sequence is finished: with 3 goals, index
        // 3 leaves the slot empty. Loading such a stage dispatches the slot's completion again.
        var goal = activeGoals[slot] = _goals[slot].ElementAtOrDefault(stageSavedData.activeGoalIndices[slot]);

        if (goal is null)
        {
            var slotCompleted = _actionService.Get<StageGoalSlotCompletedAction>();
            slotCompleted.stage = this;
            slotCompleted.track = slot;
            _actionService.Dispatch(slotCompleted, this);
            return;
        }

        // Activated before the action goes out, so that its listeners meet a goal whose target is
        // stored.
        goal.Activate();
        var activated = _actionService.Get<GoalActivatedAction>();
        activated.goal = goal;
        activated.Slot = slot;
        activated.IsNewGoal = isNew;
        _actionService.Dispatch(activated, this);
    }
}
