/*
 * Measures how many units rooms have, and how many unit targets they hit. GeneratorUnitGoal
 * listens to purchases and increments of each target and passes both to OnUnitsAdded, where the
 * subclasses differ: one adds the units, some count the rooms over a bar, one follows the leading
 * room. Activation first reads the present units from the saved data of the rooms, so earlier
 * growth counts. HitGeneratorUnitTargetsGoal stands apart: it hears of target hits instead, and
 * fits its own target to what is left. Two of the goals compute their target before they call
 * base.Activate, and that order must be kept.
 */
namespace Plovent.Implementation;

/// <summary>Hears every change of the units of the rooms it is about, the first unit that comes with buying one included.</summary>
public abstract class GeneratorUnitGoal<TGoalData>(string instanceId, string staticDataId)
    : BaseCollectorGoal<TGoalData>(instanceId, staticDataId)
    where TGoalData : class, IGoalData
{
    /// <summary>
    /// Read from the saved data each time and not cached, so comparisons see the units as they are
    /// now.
    /// </summary>
    protected static int GetUnits(IGeneratorEntity generator) => generator.generatorEntitySavedData.generatorUnit;

    /// <summary>
    /// Called for a purchase with 1 and for an increment with its value. Implementations that call
    /// GetUnits rely on the saved units being up to date by then.
    /// </summary>
    protected abstract void OnUnitsAdded(IGeneratorEntity generator, int units);

    /// <summary>
    /// Two actions belong to each target, and both have to be taken off again in
    /// UnsubscribeActionListener, or a dropped room would go on counting.
    /// </summary>
    protected override void SubscribeActionListener(IEntity target)
    {
        _actionService.Subscribe<IncrementGeneratorUnitStateAction>(OnIncremented, target);
        _actionService.Subscribe<BuyGeneratorStateAction>(OnBought, target);
    }

    protected override void UnsubscribeActionListener(IEntity target)
    {
        _actionService.Unsubscribe<IncrementGeneratorUnitStateAction>(OnIncremented, target);
        _actionService.Unsubscribe<BuyGeneratorStateAction>(OnBought, target);
    }

    private void OnIncremented(IncrementGeneratorUnitStateAction action) => OnUnitsAdded(action.generatorEntity, action.value);
    /// <summary>
    /// A purchase brings the first unit without an increment of its own, so it is passed on as 1.
    /// </summary>
    private void OnBought(BuyGeneratorStateAction action) => OnUnitsAdded(action.generatorEntity, 1);
}

/// <summary>Counts the units of all rooms together.</summary>
public class GetTotalGeneratorUnitsGoal(string instanceId, string staticDataId)
    : GeneratorUnitGoal<GetTotalGeneratorUnitsGoalData>(instanceId, staticDataId)
{
    public override void Activate()
    {
        base.Activate();
        var generators = GetGenerators();
        if (generators.Length == 0)
            ReportNoGenerators();
        foreach (var generator in generators)
            AddTarget(generator);
        // Starts from the units that are there and lets OnUnitsAdded add the rest. Rooms with 10
        // and 5 units start the goal at 15, and an increment of 3 makes 18.
        SetProgressGoal(generators.Sum(GetUnits));
    }

    protected override void OnUnitsAdded(IGeneratorEntity generator, int units) => ProgressGoal(units);
}

/// <summary>Counts the rooms that have so many units each.</summary>
public abstract class GeneratorsWithUnitsGoal<TGoalData>(string instanceId, string staticDataId)
    : GeneratorUnitGoal<TGoalData>(instanceId, staticDataId)
    where TGoalData : class, IGoalData
{
    /// <summary>Counts the rooms that are there and watches the others, until enough are there.</summary>
    protected void CountOrWatch(IGeneratorEntity[] generators, int enough)
    {
        var count = 0;
        foreach (var generator in generators)
        {
            // Once enough rooms are counted the rest need no watching. With an amount of 25,
            // enough at 2 and rooms of 30, 10, 40 and 5 units, the second is watched, the third
            // makes the count 2, and the fourth is not looked at. When enough is 0 the loop ends
            // at once.
            if (count == enough)
                break;
            if (GetUnits(generator) >= _goalData.amount)
                count++;
            else
                AddTarget(generator);
        }

        // The count replaces the earlier progress, so a new activation does not add the same rooms
        // again.
        SetProgressGoal(count);
    }

    protected override void OnUnitsAdded(IGeneratorEntity generator, int units)
    {
        // The bar is for the room's total, so the units just added are not used: with an amount of
        // 25, a step from 20 to 24 does nothing and one from 24 to 30 counts once.
        if (GetUnits(generator) < _goalData.amount)
            return;
        // A room over the bar must be dropped, or its next unit would count it a second time.
        RemoveTarget(generator);
        ProgressGoal(1);
    }
}

/// <summary>Every room of the stage has to reach a number of units.</summary>
public class GetGeneratorUnitsForAllGeneratorsGoal(string instanceId, string staticDataId)
    : GeneratorsWithUnitsGoal<GetGeneratorUnitsForAllGeneratorsGoalData>(instanceId, staticDataId)
{
    /// <summary>
    /// The number of rooms in the stage. It is 0 until Activate has run.
    /// </summary>
    private double _targetProgression;

    public override double targetProgression => _targetProgression;

    public override void Activate()
    {
        var generators = GetGenerators();
        if (generators.Length == 0)
            ReportNoGenerators();
        // Set before base.Activate, so that the target is already right for whatever the base does
        // with it. The amount in the data is units per room and would be the wrong target here.
        _targetProgression = generators.Length;
        base.Activate();
        CountOrWatch(generators, enough: generators.Length);
    }
}

/// <summary>Some rooms, whichever they are, have to reach a number of units.</summary>
public class GetGeneratorUnitsForGeneratorsGoal(string instanceId, string staticDataId)
    : GeneratorsWithUnitsGoal<GetGeneratorUnitsForGeneratorsGoalData>(instanceId, staticDataId)
{
    /// <summary>
    /// Progress counts rooms, so the target is the number of rooms and not the amount, which is the
    /// bar for each.
    /// </summary>
    public override double targetProgression => _goalData.generatorAmount;

    public override void Activate()
    {
        base.Activate();
        var generators = GetGenerators();
        // With fewer rooms than asked for the goal still starts, and those present are counted or
        // watched.
        if (generators.Length < _goalData.generatorAmount)
            PloventLog.LogWarning($"Goal: {staticDataId} - The generatorAmount from the goal data must be less or equal to the number of generators.");
        CountOrWatch(generators, enough: _goalData.generatorAmount);
    }
}

/// <summary>Follows the room of a type that has the most units.</summary>
public class GetGeneratorUnitsForGeneratorTypeGoal(string instanceId, string staticDataId)
    : GeneratorUnitGoal<GetGeneratorUnitsForGeneratorTypeGoalData>(instanceId, staticDataId)
{
    /// <summary>
    /// The room whose units are shown as progress; null when no room of the type was found.
    /// </summary>
    private IGeneratorEntity? _mostUnitsGenerator;

    public override void Activate()
    {
        base.Activate();
        // Forgets the leader of an earlier activation, so that the search starts afresh.
        _mostUnitsGenerator = null;
        if (GetGenerators().Length == 0)
        {
            ReportNoGenerators();
            return;
        }

        foreach (var generator in GetGenerators(_goalData.generatorId))
        {
            // The first room takes the lead whatever it has, so from here on the leader is not
            // null.
            if (TakesTheLead(generator))
                _mostUnitsGenerator = generator;
            // A leader at the bar settles the goal and the search stops. With an amount of 50 and
            // rooms of 10, 60 and 20 units, the first is watched, the second ends the loop
            // unwatched, and progress is 60.
            if (GetUnits(_mostUnitsGenerator!) >= _goalData.amount)
                break;
            AddTarget(generator);
        }

        if (_mostUnitsGenerator is null)
            PloventLog.LogWarning($"No IGeneratorEntity with id {_goalData.generatorId} in this Stage");
        else
            SetProgressGoal(GetUnits(_mostUnitsGenerator));
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        base.Cleanup(entityLoaderService);
        // Lets go of the room, so that a cleaned-up goal does not keep it alive.
        _mostUnitsGenerator = null;
    }

    protected override void OnUnitsAdded(IGeneratorEntity generator, int units)
    {
        // Growth of a room behind the leader changes nothing. With the leader at 20, another room
        // that reaches 20 is passed over, and at 21 it takes the lead.
        if (generator != _mostUnitsGenerator && !TakesTheLead(generator))
            return;
        _mostUnitsGenerator = generator;
        // Progress is the leader's total and is set, not added, because the leader may have
        // changed.
        SetProgressGoal(GetUnits(generator));
    }

    /// <summary>
    /// A tie leaves the lead where it is, as only more units will do.
    /// </summary>
    private bool TakesTheLead(IGeneratorEntity generator) =>
        _mostUnitsGenerator is null || GetUnits(generator) > GetUnits(_mostUnitsGenerator);
}

/// <summary>Counts the unit targets that rooms reach; asks for no more than are still ahead.</summary>
public class HitGeneratorUnitTargetsGoal(string instanceId, string staticDataId)
    : BaseCollectorGoal<HitGeneratorUnitTargetsGoalData>(instanceId, staticDataId)
{
    private double _targetProgression;

    public override double targetProgression => _targetProgression;

    public override void Activate()
    {
        var generators = GetGenerators();
        // What is already counted plus what is still ahead is the most the goal can reach.
        var withinReach = currentProgression + generators.Sum(GetTargetsAhead);
        // With an amount of 10, progress of 2 and 3 targets ahead, the goal asks for 5; with 20
        // ahead it asks for 10. If nothing is within reach the amount is kept, so that the target
        // does not become 0.
        _targetProgression = withinReach == 0 ? _goalData.amount : Math.Min(withinReach, _goalData.amount);
        // Comes after the target is worked out, so that the base does not meet an old or zero
        // value.
        base.Activate();

        // Rooms that have hit all their targets are left out, as they have none ahead to report.
        foreach (var generator in generators)
            if (GetTargetsAhead(generator) > 0)
                AddTarget(generator);
        // With nothing left to hit, progress is set to the full amount, which is never below the
        // target, so the goal does not wait for a hit that cannot come.
        if (numberOfTargets == 0)
            SetProgressGoal(_goalData.amount);
    }

    protected override void SubscribeActionListener(IEntity target) =>
        _actionService.Subscribe<GeneratorUnitTargetHitStateAction>(OnTargetHit, target);

    protected override void UnsubscribeActionListener(IEntity target) =>
        _actionService.Unsubscribe<GeneratorUnitTargetHitStateAction>(OnTargetHit, target);

    /// <summary>
    /// The length of the sequence less the targets hit: 8 targets with 3 hit leave 5.
    /// </summary>
    private static int GetTargetsAhead(IGeneratorEntity generator) =>
        generator.generatorUnitTargetSequence.generatorUnitTargets.Length - generator.generatorEntitySavedData.generatorUnitTargetHit;

    /// <summary>
    /// One action can cover several targets, so the distance between the indices is added: from 1
    /// to 3 counts 2.
    /// </summary>
    private void OnTargetHit(GeneratorUnitTargetHitStateAction action) =>
        ProgressGoal(action.finalUnitTargetIndex - action.startingUnitTargetIndex);
}
