namespace Vessick.BattleSystem.Simulation;

/// <summary>What is remembered about battles across restarts.</summary>
[Record]
public class BattleProgressSavedData : BaseSavedData
{
    [Stored] public BattleType battleType;
    [Stored] public string? battleId;
    [Stored] public HashSet<string> seenBattles = [];

    /// <summary>The mini battle that bars the way until it is fought.</summary>
    [Stored] public string? blockingBattleId;

    /// <summary>The way is free from the last blow on, but the prize is paid only when the result is left.</summary>
    [Stored] public string? owedRewardId;

    /// <summary>The share of the team that beat the tenant, from the last blow until the way up is paid for.</summary>
    [Stored] public float? victory;

    public BattleProgressSavedData() { }

    public BattleProgressSavedData(string savedId) : base(savedId) { }
}

/// <summary>Follows every battle from its request to the end of its scene.</summary>
public class BattleProgressService : IBattleProgressService
{
    /// <summary>The triggers, which listen at the usual priority, know the content by then.</summary>
    private const int AfterTriggers = 400;

    private readonly Subscriptions _subscriptions = new();
    private readonly BattleProgressSavedData _savedData = new(nameof(BattleProgressSavedData));
    private IActionService _actionService = null!;
    private IBattleSystemDatabase _database = null!;
    private IBattleTriggerService _triggers = null!;

    public Action? OnBlockingBattleSet { get; set; }
    public Action? OnBlockingBattleUnset { get; set; }

    /// <summary>None after a restart, until the next battle is asked for; a beaten tenant is remembered.</summary>
    public IBattleData? LastSeenBattle
    {
        get => field ?? (Victory is not null && _database.TryGetBattleData(_savedData.battleId, out var beaten) ? beaten : null);
        private set;
    }

    public BattleType LastSeenBattleType => _savedData.battleType;
    public bool HasBlockingMiniBattle => _savedData.blockingBattleId is not null;
    public string? OwedRewardId => _savedData.owedRewardId;
    public float? Victory => _savedData.victory;
    public SceneLoad? ActiveSceneHandle { get; private set; }

    /// <summary>Whether the battle asked for last frees the way. Any mini battle does: an update may have put another in the place of the one that bars it.</summary>
    public bool IsBlockingMiniBattle => HasBlockingMiniBattle && _savedData.battleType == BattleType.Mini;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _database = resolver.Resolve<IBattleSystemDatabase>();
        _triggers = resolver.Resolve<IBattleTriggerService>();
        _subscriptions.Add<ContentInitializedAction>(_actionService, OnContentInitialized, AfterTriggers);
        _subscriptions.Add<BattleRequestedAction>(_actionService, OnBattleRequested);
        _subscriptions.Add<BattleDecidedAction>(_actionService, OnBattleDecided);
        _subscriptions.Add<BattleCompletedAction>(_actionService, OnBattleCompleted);
        _subscriptions.Add<GrantBattleRewardStateAction>(_actionService, OnBattleRewardGranted);
        _subscriptions.Add<AscensionCompleteStateAction>(_actionService, _ => Remember(victory: null));
        _subscriptions.Add<RewardGrantedAction>(_actionService, OnRewardGranted);
        _subscriptions.Add<BattleContextLoadedAction>(_actionService, OnBattleContextLoaded);
        _subscriptions.Add<BattleContextUnloadedAction>(_actionService, OnBattleContextUnloaded);
        resolver.Resolve<LoadCustomSaveDataLoadPhaseHandler>().RegisterService(this);
    }

    public void Initialize(Action<IService>? callback = null) { }

    public void Cleanup()
    {
        _subscriptions.Clear();
        _actionService = null!;
    }

    public void LoadCustomSavedData(IResolver resolver)
    {
        _savedData.Inject(resolver);
        LastSeenBattle = null;
    }

    public bool HasSeenBattle(string battleId) => _savedData.seenBattles.Contains(battleId);

    public void SetLastSeenBattleData(string? battleId) => SetLastSeenBattleData(_database.TryGetBattleData(battleId, out var battle) ? battle : null);

    public void SetLastSeenBattleData(IBattleData? battleData) => LastSeenBattle = battleData;

    public void SetBlockingMiniBattle(string battleId)
    {
        _savedData.blockingBattleId = battleId;
        _savedData.Save();
        OnBlockingBattleSet?.Invoke();
    }

    public void UnsetBlockingMiniBattle()
    {
        _savedData.blockingBattleId = null;
        _savedData.Save();
        OnBlockingBattleUnset?.Invoke();
    }

    /// <summary>An update may have moved the battle to another goal: nothing would open it any more.</summary>
    private void OnContentInitialized(ContentInitializedAction action)
    {
        if (HasBlockingMiniBattle && !action.content.IsEvent() && !_triggers.GetTriggers<GoalBattleTrigger>().Any(trigger => trigger.CanTrigger(action.content)))
            UnsetBlockingMiniBattle();
    }

    private void OnBattleRequested(BattleRequestedAction action)
    {
        _savedData.battleType = action.BattleType;
        _savedData.battleId = action.BattleData.Id;
        _savedData.seenBattles.Add(action.BattleData.Id);
        _savedData.Save();
        SetLastSeenBattleData(action.BattleData);
    }

    /// <summary>A daily battle cannot be fought again: its outcome stands, whether it is watched to the end or not.</summary>
    private void OnBattleDecided(BattleDecidedAction action)
    {
        if (action.BattleType == BattleType.DailyPvp)
            Owe(action.Result.RewardId is { Length: > 0 } rewardId ? rewardId : null);
    }

    private void OnBattleCompleted(BattleCompletedAction action)
    {
        if (action.Result.Status == BattleCompletionStatus.PvpExpired)
            Owe(null);
        else if (LastSeenBattleType == BattleType.Mini
            && action.Result is { Status: BattleCompletionStatus.Win or BattleCompletionStatus.Loss, RewardId: { Length: > 0 } rewardId })
            Owe(rewardId);
        else if (LastSeenBattleType == BattleType.Boss && action.Result.Status == BattleCompletionStatus.Win)
            Remember(action.Result.WinAmount);
        if (IsBlockingMiniBattle && !string.IsNullOrEmpty(action.Result.RewardId))
            UnsetBlockingMiniBattle();
    }

    private void OnBattleRewardGranted(GrantBattleRewardStateAction action) => Owe(null);

    private void Owe(string? rewardId)
    {
        if (OwedRewardId == rewardId)
            return;
        _savedData.owedRewardId = rewardId;
        _savedData.Save();
    }

    private void Remember(float? victory)
    {
        if (Victory == victory)
            return;
        _savedData.victory = victory;
        _savedData.Save();
    }

    /// <summary>A battle whose result names no reward frees the way once one of its rewards is granted.</summary>
    private void OnRewardGranted(RewardGrantedAction action)
    {
        if (IsBlockingMiniBattle && LastSeenBattle is { } battle && action.reward.instanceId is var reward
            && (reward == battle.WinRewardId || reward == battle.LossRewardId))
            UnsetBlockingMiniBattle();
    }

    private void OnBattleContextLoaded(BattleContextLoadedAction action) => ActiveSceneHandle = action.SceneHandle;
    private void OnBattleContextUnloaded(BattleContextUnloadedAction action) => ActiveSceneHandle = null;
}
