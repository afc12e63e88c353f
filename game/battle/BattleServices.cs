/*
 * Gives fixed, empty answers about battle progress, triggers and fighters. Calls that hand
 * something over, such as SetBlockingMiniBattle and AddTriggers, leave no trace, so later queries
 * answer the same as before. FighterService answers by itself, without asking an IFighterResolver.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>Remembers the battles that the player has seen; none bars the way yet.</summary>
public class BattleProgressService : PassiveService, IBattleProgressService
{
    /// <summary>
    /// Callers can set these two callbacks, but nothing in this class invokes them, since no battle
    /// becomes blocking here.
    /// </summary>
    public Action? OnBlockingBattleSet { get; set; }
    public Action? OnBlockingBattleUnset { get; set; }
    public IBattleData? LastSeenBattle => null;
    /// <summary>
    /// Just the default value; it is the null in LastSeenBattle that tells that no battle was seen.
    /// </summary>
    public BattleType LastSeenBattleType => default;
    public bool HasBlockingMiniBattle => false;
    public SceneLoad? ActiveSceneHandle => null;

    public void LoadCustomSavedData(IResolver resolver) { }

    public void SetBlockingMiniBattle(string battleId) { }

    public bool HasSeenBattle(string battleId) => false;
}

/// <summary>Opens battles when their moment has come; no content asks for one yet.</summary>
public class BattleTriggerService : PassiveService, IBattleTriggerService
{
    public void AddTriggers(IEnumerable<IBattleTrigger> triggers) { }

    public void Trigger<TTrigger>() where TTrigger : IBattleTrigger { }

    /// <summary>
    /// Empty rather than null, so callers can loop over it without a check.
    /// </summary>
    public IEnumerable<TTrigger> GetTriggers<TTrigger>() where TTrigger : IBattleTrigger => [];
}

/// <summary>Finds fighters; there are none yet.</summary>
public class FighterService : IFighterService
{
    public void Inject(IResolver resolver) { }

    public bool TryGetFighterData(string? id, [NotNullWhen(true)] out IFighterData? fighterData, int? specificLevel = null)
    {
        fighterData = null;
        return false;
    }

    public IReadOnlyCollection<IFighterData> GetPlayerFightersForBattle(IBattleData? battleData) => [];

    public BattlePower GetExpectedPlayerBattlePowerForBattle(IBattleData battleData) => default!;

    public IFighterData?[] GetOpponentFighters(FighterMetadata?[]? fighterMetadatas) => [];

    public bool ValidateBattleTags(IFighterData?[]? fighters, IBattleData battleData) => false;
}
