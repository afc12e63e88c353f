/*
 * Answers for battle content while there is none: lookups report failure, collections come back
 * empty and tag checks fail. The data assets have no members of their own, and the SetData methods
 * keep nothing of them. BattleSystemDatabase acts both as the database and as the fighter
 * resolver. Two calls raise an error instead of giving an empty answer: GetFighter for a fighter
 * that is not null, and GetBattleResultAsync through its task.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>The records of all battles and fighters.</summary>
[Record]
public class BattleSystemDatabaseData : DataAsset;

/// <summary>The backgrounds of the battles and the objects of the fighters.</summary>
[Record]
public class BattleContextDatabaseData : DataAsset;

/// <summary>The pictures of the battle tags.</summary>
[Record]
public class TagDatabaseData : DataAsset;

/// <summary>Every battle and fighter of the game; there are none yet.</summary>
public class BattleSystemDatabase : IBattleSystemDatabase, IFighterResolver
{
    public int NumLanes => 5;
    public string ClientSceneName => "Battle";

    public void Inject(IResolver resolver) { }

    public void SetData(BattleSystemDatabaseData data) { }

    /// <summary>
    /// Completes before it returns: onComplete runs inside this call, so whatever it relies on must
    /// be ready beforehand. onProgress is not called, and either callback may be null.
    /// </summary>
    public void Initialize(Action<float>? onProgress, Action? onComplete) => onComplete?.Invoke();

    /// <summary>
    /// An out parameter needs a value on each path, hence the null; callers may rely on it only
    /// after a true result.
    /// </summary>
    public bool TryGetBattleData(string? id, [NotNullWhen(true)] out IBattleData? battleData)
    {
        battleData = null;
        return false;
    }

    public bool TryGetDailyBattleLeaderboardRewards(string id, [NotNullWhen(true)] out DailyBattleLeaderboardRewards? rewards)
    {
        rewards = null;
        return false;
    }

    public bool TryGetFighterData(string? id, [NotNullWhen(true)] out IFighterData? fighterData, int? specificLevel = null)
    {
        fighterData = null;
        return false;
    }

    public IReadOnlyCollection<IFighterData> GetPlayerFightersForBattle(IBattleData? battleData) => [];

    /// <summary>
    /// Null in gives null out. For a real fighter the interface promises a result that is not null,
    /// so this throws rather than break that promise.
    /// </summary>
    public Fighter? GetFighter(IFighterData? fighterData, IBattleData? battleData = null) =>
        fighterData is null ? null : throw new KeyNotFoundException("There are no fighters.");

    public IFighterData?[] GetOpponentFighters(FighterMetadata?[]? fighterMetadatas) => [];

    /// <summary>
    /// False whatever the arguments, even for a null or empty team.
    /// </summary>
    public bool ValidateBattleTags(IFighterData?[]? fighters, IBattleData battleData) => false;

    public bool ValidateBattleTags(Fighter?[]? fighters, IBattleData battleData) => false;
}

/// <summary>Loads what a battle shows; there is nothing yet.</summary>
public class BattleContextDatabase : IBattleContextDatabase
{
    public void SetData(BattleContextDatabaseData data) { }

    /// <summary>
    /// The task is already complete, so awaiting it continues at once; onProgress is not called.
    /// </summary>
    public Task LoadAssets(IBattleData battleData, Action<float>? onProgress = null) => Task.CompletedTask;

    public void UnloadAssets() { }

    public bool TryGetBattleFighterObject(string id, [NotNullWhen(true)] out AssetReference<Template>? fighterObject)
    {
        fighterObject = null;
        return false;
    }

    public bool TryGetBattleBackground(string id, [NotNullWhen(true)] out AssetReference<Sprite>? background)
    {
        background = null;
        return false;
    }
}

public class TagDatabase : ITagDatabase
{
    public void SetData(TagDatabaseData data) { }

    public Sprite? GetTagIcon(int tagId, TagType tagType) => null;
}

/// <summary>Computes a whole battle; there is none to compute yet.</summary>
public class LocalBattleSystem : IBattleSystem
{
    public void Inject(IResolver resolver) { }

    /// <summary>
    /// The error travels in the returned task: the call itself does not throw, and the exception
    /// surfaces when the task is awaited.
    /// </summary>
    public Task<BattleResult> GetBattleResultAsync(IBattleData battleData, string?[] playerFighterIds) =>
        Task.FromException<BattleResult>(new NotSupportedException("There are no battles."));
}

/// <summary>
/// The constructor neither calls nor keeps the retrieving function, so building this phase fetches
/// no data; its behaviour is that of PassiveLoadPhase.
/// </summary>
public class LoadBattleSystemDatabaseLoadPhase : PassiveLoadPhase
{
    public LoadBattleSystemDatabaseLoadPhase(IResolver resolver, Func<BattleSystemDatabaseData?> dataRetrieveFunc)
    {
    }
}

public class LoadBattleContextDatabaseLoadPhase : PassiveLoadPhase
{
    public LoadBattleContextDatabaseLoadPhase(IResolver resolver, Func<BattleContextDatabaseData?> dataRetrieveFunc)
    {
    }
}

public class LoadTagDatabaseLoadPhase : PassiveLoadPhase
{
    public LoadTagDatabaseLoadPhase(IResolver resolver, Func<TagDatabaseData?> dataRetrieveFunc)
    {
    }
}
