/*
 * Turns a unit count into a target index, and an index into target data. Inject loads the targets,
 * which the lookups then read, so it has to run first; Cleanup empties them again. The index
 * counts reached targets and therefore also points at the next one, which GetProgression uses to
 * find both ends of the current stretch.
 */
namespace Plovent.Implementation;

/// <summary>Answers which unit targets a number of units has reached. Shared by the rooms that name it; keeps nothing.</summary>
public class GeneratorUnitTargetSequence(string instanceId, string staticDataId) : IGeneratorUnitTargetSequence
{
    private readonly string _instanceId = instanceId;
    private readonly string _staticDataId = staticDataId;
    private IGeneratorUnitTargetSequenceData _generatorUnitTargetSequenceData = null!;
    /// <summary>
    /// Must be in ascending order of generatorUnitAmount, because the index search stops at the
    /// first target that is too high.
    /// </summary>
    private IGeneratorUnitTargetData[] _generatorUnitTargets = [];

    public string instanceId => _instanceId;
    public string staticDataId => _staticDataId;
    public IGeneratorUnitTargetSequenceData generatorUnitTargetSequenceData => _generatorUnitTargetSequenceData;
    public IGeneratorUnitTargetData[] generatorUnitTargets => _generatorUnitTargets;

    public virtual void Inject(IResolver resolver)
    {
        _generatorUnitTargetSequenceData = resolver.Resolve<IGeneratorUnitTargetSequenceData>(staticDataId);
        _generatorUnitTargets = resolver.ResolveAll<IGeneratorUnitTargetData>(_generatorUnitTargetSequenceData.generatorUnitTargetIds);
    }

    public virtual void Initialize()
    {
    }

    public virtual void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _generatorUnitTargetSequenceData = null!;
        _generatorUnitTargets = [];
    }

    /// <summary>
    /// A negative index logs an error and gives null. One past the end logs a warning and gives the
    /// last target, or null when there are no targets.
    /// </summary>
    public virtual IGeneratorUnitTargetData? GetGeneratorUnitTarget(int targetIndex)
    {
        if (targetIndex < 0)
        {
            PloventLog.LogError(new InvalidGeneratorUnitException("The index of IGeneratorUnitTarget cannot be < 0."));
            return null;
        }
        if (targetIndex < _generatorUnitTargets.Length)
            return _generatorUnitTargets[targetIndex];
        var lastIndex = _generatorUnitTargets.Length - 1;
        PloventLog.LogWarning($"targetIndex of {targetIndex} exceeds the maximum index {lastIndex} using the maximum index {lastIndex} instead.");
        return _generatorUnitTargets.LastOrDefault();
    }

    public virtual int GetGeneratorUnitTargetAmount(int targetIndex) => GetGeneratorUnitTarget(targetIndex)?.generatorUnitAmount ?? 0;

    public virtual int GetGeneratorUnitTargetIndex(int units)
    {
        var index = 0;
        // An amount equal to the units counts as reached: with targets at 10, 25 and 50, 24 units
        // give 1 and 25 give 2.
        while (index < _generatorUnitTargets.Length && _generatorUnitTargets[index].generatorUnitAmount <= units)
            index++;
        return index;
    }

    public virtual float GetProgression(int units)
    {
        var index = GetGeneratorUnitTargetIndex(units);
        // Reached when the units meet or pass the last target, and also when the list is empty.
        if (index >= _generatorUnitTargets.Length)
        {
            PloventLog.LogWarning($"Number of units ({units}) has exceed the maximum units amount of {GetLastAmount()} returning progress of 1.0f.");
            return 1;
        }
        // Before the first target the stretch starts at 0 units.
        var from = index == 0 ? 0 : _generatorUnitTargets[index - 1].generatorUnitAmount;
        var to = _generatorUnitTargets[index].generatorUnitAmount;
        // The cast comes before the division, since whole numbers would give 0. Between 10 and 25,
        // 16 units give 6 / 15 = 0.4. Equal ends return 0 instead of dividing by zero, and the
        // clamp catches negative units.
        return from == to ? 0 : Math.Clamp((float)(units - from) / (to - from), 0f, 1f);
    }

    private int GetLastAmount() => _generatorUnitTargets.LastOrDefault()?.generatorUnitAmount ?? 0;
}
