/*
 * Builds, replaces and tears down the simulator that draws the room, and looks up the levels of
 * the room and its workers. LoadSimulation makes the new simulator from the stage's prefab,
 * unloads the old one, then lets LoadSimulator fill it with workers and start it. The field
 * generatorSimulator is the shared state: it is null whenever no picture is loaded, so the methods
 * here test it before use. Missing data is logged or answered with a neutral value instead of an
 * exception.
 */
using System.Collections;

namespace Vessick.Presentation;

/// <summary>How a room gets its picture, and the picture its hands.</summary>
public partial class WorldGeneratorView
{
    /// <summary>
    /// The first associated id stands for the room's own card; with no entity or an empty list the
    /// result is an empty string.
    /// </summary>
    private string GeneratorCardId => _entity?.generatorData.associatedUpgradeableCurrencyIds is [var card, ..] ? card : "";

    /// <summary>Whether those who hold a dark room show themselves.</summary>
    public void ShowGloamlings(bool isShown)
    {
        // Comparing with false also rules out a missing entity, because the null result equals
        // neither true nor false.
        if (_entity?.IsBought() == false && generatorSimulator.IsAlive())
            generatorSimulator.Get<RoomIntruders>()?.ShowGang(isShown);
    }

    private IEnumerator LoadSimulation()
    {
        // Stays null when the entity, the database or the prefab is missing. The old picture is
        // still removed then, and LoadSimulator logs the error.
        GeneratorSimulator? simulator = null;
        if (_entity is not null && _databaseProvider?.CurrentStageAssetDatabase?.TryGetGeneratorPrefab(_entity.generatorData.id, out var template) == true)
            simulator = template?.Instantiate(generatorSimulatorAnchor).Get<GeneratorSimulator>();
        UnloadSimulation();
        generatorSimulator = simulator;
        LoadSimulator(ShownLevel, _entity?.IsAutomated() == true);
        // Makes this an iterator: nothing above runs until the caller enumerates it, and then all
        // of it runs in one step without waiting a frame.
        yield break;
    }

    private void LoadSimulator(int level, bool automated)
    {
        if (generatorSimulator is null)
        {
            Log.Error($"GeneratorSimulator not set for the Generator {_entity?.generatorData.id}");
            return;
        }
        // Fetched once, so that the representations and Initialize receive the same workers in the
        // same order.
        var workers = GetWorkerEntities();
        generatorSimulator.Workers.ApplySourceAssets(GetWorkerRepresentations(_databaseProvider?.CurrentContentAssetDatabase, workers));
        generatorSimulator.Initialize(level, automated, generatorAlignment, workers);
        generatorSimulator.Workers.ConfigureUpgradeEffect(_modifierService!, _actionService!, generatorAlignment);
    }

    /// <summary>A hand without a usable template leaves its slot empty.</summary>
    private WorkerRepresentation?[] GetWorkerRepresentations(IContentAssetDatabase? contentDatabase, IUpgradeableCurrency[] workers) => Array.ConvertAll(workers, worker =>
    {
        // ConvertAll keeps positions, so slot i of the result belongs to workers[i], even when
        // that slot is null.
        Template? template = null;
        if (_databaseProvider?.CurrentStageAssetDatabase?.TryGetWorkerPrefab(worker.instanceId, out template) != true || template is null)
        {
            Log.Error($"Failed to retrieve workerPrefab from CurrentStageAssetDatabase {worker.instanceId} ");
            return null;
        }
        var representation = Find<WorkerRepresentation>(template);
        // The palette goes onto the template itself, before the simulator receives its
        // representation. A template without this component logs an error but still yields its
        // representation.
        if (Find<GarvanCombatCharacter>(template) is { } character
            && contentDatabase?.TryGetCharacterData(worker.instanceId, out var data) == true && data is not null)
            character.BeamInEffect?.ApplyColorPalette(data.ColorPalette);
        return representation;

        static T? Find<T>(Template template) where T : Component
        {
            var found = template.Root.Get<T>();
            if (found is null)
                Log.Error($"workerPrefab does not contain component {typeof(T).Name}");
            return found;
        }
    });

    private void RemoveBaseSimulation()
    {
        if (generatorSimulator.IsAlive())
            generatorSimulator.Object.Destroy();
        generatorSimulator = null;
    }

    private void UnloadSimulation()
    {
        // Cleanup has to come before the object is destroyed. A second call finds null and does
        // nothing, so several teardown paths may call this.
        if (generatorSimulator.IsAlive())
            generatorSimulator.Cleanup();
        RemoveBaseSimulation();
    }

    internal IUpgradeableCurrency[] GetWorkerEntities() => _entity?.GetWorkers(_modifierService!, _tagService) ?? [];

    private int GetGeneratorUpgradeableCurrencyLevel() => _entityResolver?.Resolve<IUpgradeableCurrency>(GeneratorCardId)?.level ?? 0;

    /// <summary>As the player reads it.</summary>
    private int GetSimulatorLevel() => GetGeneratorUpgradeableCurrencyLevel() + 1;

    private int GetWorkerUpgradeableCurrencyLevel(string workerId)
    {
        if (Array.Find(GetWorkerEntities(), worker => worker.staticDataId == workerId) is { } worker)
            return worker.level;
        Log.Error($"Cannot find worker with ID {workerId} in {_entity?.staticDataId} WorldGeneratorView!");
        // An unknown worker gives -1, which GetWorkerLevel turns into 0; a known worker of level 0
        // is shown as 1.
        return -1;
    }

    private int GetWorkerLevel(string workerId) => GetWorkerUpgradeableCurrencyLevel(workerId) + 1;
}
