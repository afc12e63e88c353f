/*
 * Answers queries about rooms without changing them. Two queries scan the rooms the entity
 * resolver returns, while the card lookup reads the stage kept from the latest
 * StageInitializedAction. Inject has to run before Initialize, which subscribes to that action,
 * and before any room scan.
 */
namespace Vessick.Simulation;

/// <summary>Answers what screens and advertisements ask about the rooms.</summary>
public class GeneratorService : IGeneratorService
{
    private IEntityResolver _entityResolver = null!;
    private IActionService? _actionService;
    private IStage? _stage;

    public void Inject(IResolver resolver)
    {
        _entityResolver = resolver.Resolve<IEntityResolver>();
        _actionService = resolver.Resolve<IActionService>();
    }

    public void Initialize(Action<IService>? callback = null)
    {
        callback?.Invoke(this);
        _actionService!.Subscribe<StageInitializedAction>(OnStageInitialized);
    }

    public void Cleanup()
    {
        _actionService?.Unsubscribe<StageInitializedAction>(OnStageInitialized);
        _actionService = null;
        _entityResolver = null!;
        _stage = null;
    }

    public IGeneratorEntity? GetHighestEarningGenerator()
    {
        IGeneratorEntity? best = null;
        var bestRate = 0.0;
        foreach (var generator in _entityResolver.ResolveAll<IGeneratorEntity>())
        {
            // The strict comparison with a start of 0 skips rooms that earn nothing, keeps the
            // first of equal rooms and also rejects a NaN rate.
            if (generator.generatorEntitySavedData.generatorUnit <= 0 || !(generator.payoutAmountPerMillisecond > bestRate))
                continue;
            best = generator;
            bestRate = generator.payoutAmountPerMillisecond;
        }
        return best;
    }

    public bool HasActiveAutomatedGenerator() =>
        Array.Exists(_entityResolver.ResolveAll<IGeneratorEntity>(), generator => generator.IsAutomated());

    public string? GetAffectedGeneratorInCurrentStage(IUpgradeableCurrency entity)
    {
        var modifierDatas = entity.modifierDataCollection.modifierDatas;
        // Only the first modifier is checked for affectAll. Before a stage is initialized, or for
        // a collector card, the answer is null as well.
        if (_stage == null || entity.IsCollector || modifierDatas is [{ affectAll: true }, ..])
            return null;
        // Stage order decides: the first room matched by one of the modifiers wins.
        foreach (var generator in _stage.generatorEntities)
        {
            var modifiableId = generator.modifiableData.modifiableId;
            if (Array.Exists(modifierDatas, modifierData => modifierData.modifiableId == modifiableId))
                return modifiableId;
        }
        return null;
    }

    private void OnStageInitialized(StageInitializedAction action) => _stage = action.stage;
}
