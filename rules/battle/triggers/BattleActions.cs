namespace Vessick.BattleSystem.Simulation;

[Flags]
public enum BattleType
{
    None = 0,
    Mini = 1,
    Boss = 2,
    DailyPvp = 4,
}

/// <summary>The player wants to fight a battle; sent before its scene loads.</summary>
public class BattleRequestedAction : BaseAction
{
    public BattleType BattleType { get; protected set; }
    public IBattleData BattleData { get; protected set; } = null!;

    public void Initialize(BattleType battleType, IBattleData battleData)
    {
        BattleType = battleType;
        BattleData = battleData;
    }

    public override void ResetAction()
    {
        BattleType = BattleType.None;
        BattleData = null!;
    }
}

/// <summary>The battle scene was loaded.</summary>
public class BattleContextLoadedAction : BaseAction
{
    public IBattleData BattleData { get; private set; } = null!;
    public SceneLoad SceneHandle { get; private set; } = null!;

    public void Initialize(IBattleData battleData, SceneLoad sceneHandle)
    {
        BattleData = battleData;
        SceneHandle = sceneHandle;
    }

    public override void ResetAction()
    {
        BattleData = null!;
        SceneHandle = null!;
    }
}

/// <summary>A battle is decided, and its replay begins.</summary>
public class BattleDecidedAction : BaseAction
{
    public BattleType BattleType { get; private set; }
    public BattleResult Result { get; private set; } = null!;

    public void Initialize(BattleType battleType, BattleResult result) => (BattleType, Result) = (battleType, result);
    public override void ResetAction() => (BattleType, Result) = (BattleType.None, null!);
}

/// <summary>The replay of a battle has ended.</summary>
public class BattleCompletedAction : BaseAction
{
    public BattleResult Result { get; private set; } = null!;

    public void Initialize(BattleResult result) => Result = result;
    public override void ResetAction() => Result = null!;
}

/// <summary>The battle scene was unloaded.</summary>
public class BattleContextUnloadedAction : BaseAction
{
    public string BattleId { get; private set; } = "";
    public BattleType BattleType { get; private set; }
    public BattleResult BattleResult { get; private set; } = null!;

    public void Initialize(string battleId, BattleType battleType, BattleResult battleResult)
    {
        BattleId = battleId;
        BattleType = battleType;
        BattleResult = battleResult;
    }

    public override void ResetAction()
    {
        BattleId = "";
        BattleType = BattleType.None;
        BattleResult = null!;
    }
}

/// <summary>Everything that belongs to a battle is over, its result screens included.</summary>
public class BattleFlowCompletedAction : BaseAction
{
    public string BattleId { get; private set; } = null!;

    public void Initialize(string battleId) => BattleId = battleId;
    public override void ResetAction() => BattleId = null!;
}

/// <summary>Grants what a battle pays.</summary>
public class GrantBattleRewardStateAction : GrantRewardStateAction
{
    private string _rewardId = null!;

    public GrantBattleRewardStateAction() =>
        _typesToDispatchAs = [typeof(GrantBattleRewardStateAction), typeof(GrantRewardStateAction)];

    public void Initialize(string rewardId) => _rewardId = rewardId;

    public override void Apply() =>
        GrantRewards([_rewardId], _randomService.GetRandomSeed(), "mainGame", "gachaReward", "battleGacha", "");

    public override void ResetAction()
    {
        base.ResetAction();
        _rewardId = null!;
    }
}

public static class BattleRewards
{
    public static void GrantBattleReward(this IActionService actionService, string rewardId)
    {
        var grant = actionService.Get<GrantBattleRewardStateAction>();
        grant.Initialize(rewardId);
        actionService.Dispatch(grant);
    }
}
