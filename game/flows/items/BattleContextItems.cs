using System.Collections;

namespace Vessick.Presentation;

/// <summary>Asks for a battle, as its button would.</summary>
[Record]
public class TriggerBattleStartFlowItemData : FlowItemData<TriggerBattleStartFlowItem>
{
    [Stored] private BattleType battleType;
    [Stored, GuidReference(typeof(IBattleDataAsset))] private string battleId = "";

    public BattleType BattleType => battleType;
    public string BattleId => battleId;

    /// <summary>What an author may choose from.</summary>
    public static List<string> GetBattleIds() => [.. Engine.Assets.System.Records("battle").OfType<BattleDataAsset>().Select(static battle => battle.Id)];
}

public class TriggerBattleStartFlowItem : InstantFlowItem<TriggerBattleStartFlowItemData>
{
    protected override void Act()
    {
        if (!Resolver.Resolve<IBattleSystemDatabase>().TryGetBattleData(Data.BattleId, out var battle))
        {
            GiveUp($"there is no battle {Data.BattleId}.");
            return;
        }
        var bus = Resolver.Resolve<IActionService>();
        var request = bus.Get<BattleRequestedAction>();
        request.Initialize(Data.BattleType, battle);
        bus.Dispatch(request);
    }
}

/// <summary>Its steps run only while the battle that was asked for is still to be fought: one that is asked for twice is fought, and paid, once.</summary>
[Record]
public class DueBattleFlowItemData : CompositeFlowItemData, IGatedFlowItemData
{
    public override IFlowItem GetItem() => new DueBattleFlowItem();

    public bool IsDue(IResolver resolver) => resolver.Resolve<IBattleProgressService>() is { LastSeenBattle: not null } battles && battles.LastSeenBattleType switch
    {
        BattleType.Mini => battles.HasBlockingMiniBattle,
        BattleType.Boss => resolver.CurrentContent()?.currentStage is { } stage && battles.IsBossBattleDue(stage),
        _ => true,
    };
}

public class DueBattleFlowItem : GatedFlowItem
{
    protected override bool IsDue(IResolver resolver) => (_data as DueBattleFlowItemData)?.IsDue(resolver) == true;
}

/// <summary>What the steps into a battle's scene and out of it share. They move the bar of the loading panel; other steps show and hide it.</summary>
public abstract class BattleContextFlowItem<TData> : GameFlowItem<TData> where TData : class, IFlowItemData
{
    private Routine? _work;

    protected IBattleProgressService Battles => Resolver.Resolve<IBattleProgressService>();

    public sealed override void Activate() => _work = Routine.StartKept(WorkAndComplete());

    protected abstract IEnumerator Work();

    protected override void Undo() => _work?.Stop();

    protected static void ShowProgress(float progress) => PanelManager.Instance?.TryGetPanel<BattleLoadingPanel>()?.SetProgress(progress);

    /// <summary>A routine logs the failure of one that it calls and goes on: the step ends whatever happens.</summary>
    private IEnumerator WorkAndComplete()
    {
        yield return Work();
        Complete();
    }
}

/// <summary>Lays the scene of the battle that was asked for last over the tower. If that fails, the player stays in the tower.</summary>
[Record]
public class LoadBattleContextFlowItemData : FlowItemData<LoadBattleContextFlowItem>;

public class LoadBattleContextFlowItem : BattleContextFlowItem<LoadBattleContextFlowItemData>
{
    protected override IEnumerator Work()
    {
        if (Battles.ActiveSceneHandle is not null)
            yield break;
        yield return Load();
        if (Battles.ActiveSceneHandle is not null)
        {
            // The tower's pictures make room for those of the battle.
            Routine.StartKept(Engine.Assets.System.ReleaseUnseen());
            yield break;
        }
        Log.Error($"The battle {Battles.LastSeenBattle?.Id} could not be loaded.");
        Resolver.Resolve<IBattleContextDatabase>().UnloadAssets();
        AudioManager.BGM.Default.Resume();
    }

    private IEnumerator Load()
    {
        if (Battles.LastSeenBattle is not { } battle)
            yield break;
        yield return Resolver.Resolve<IBattleContextDatabase>().LoadAssets(battle, static progress => ShowProgress(progress / 2));
        var scene = GameHost.Current.Scenes.Load("Scenes/" + Resolver.Resolve<IBattleSystemDatabase>().ClientSceneName, additive: true);
        do
        {
            ShowProgress(0.5f + scene.Progress / 2);
            yield return Wait.Frame;
        }
        while (!scene.IsDone);
        if (scene.Scene?.Find<BattleInstaller>() is not { IsInstalled: true })
        {
            scene.Unload();
            yield break;
        }
        ShowProgress(1);
        var bus = Resolver.Resolve<IActionService>();
        var loaded = bus.Get<BattleContextLoadedAction>();
        loaded.Initialize(battle, scene);
        bus.Dispatch(loaded);
    }
}

/// <summary>Takes the battle's scene away again. Needs a flow whose trigger brings the battle's result.</summary>
[Record]
public class UnloadBattleContextFlowItemData : FlowItemData<UnloadBattleContextFlowItem>;

public class UnloadBattleContextFlowItem : BattleContextFlowItem<UnloadBattleContextFlowItemData>
{
    protected override IEnumerator Work()
    {
        // The press that leads here is heard by others, too: they come first.
        yield return Wait.Frame;
        if (Battles.ActiveSceneHandle is { } scene)
            scene.Unload();
        else
            Log.Error("Attempting to unload the battle scene with no active handle. Unloading skipped, but completing flow item to prevent soft lock.");
        ShowProgress(1);
        Resolver.Resolve<IBattleContextDatabase>().UnloadAssets();
        Routine.StartKept(Engine.Assets.System.ReleaseUnused());

        // Without a result the tower must come back all the same.
        BattleResult? result = null;
        GameHost.Current.Guard(() => result = TriggerData<BattleResultItemTriggerData>().BattleResult);
        var bus = Resolver.Resolve<IActionService>();
        var unloaded = bus.Get<BattleContextUnloadedAction>();
        unloaded.Initialize(Battles.LastSeenBattle?.Id ?? "", Battles.LastSeenBattleType, result ?? new BattleResult { Status = BattleCompletionStatus.None });
        bus.Dispatch(unloaded);
    }
}

/// <summary>Tells the story and the tutorial that a battle lies behind the player. A tenant who has won does not.</summary>
[Record]
public class TriggerBattleFlowCompletedActionFlowItemData : FlowItemData<TriggerBattleFlowCompletedActionFlowItem>;

public class TriggerBattleFlowCompletedActionFlowItem : InstantFlowItem<TriggerBattleFlowCompletedActionFlowItemData>
{
    protected override void Act()
    {
        var bus = Resolver.Resolve<IActionService>();
        var completed = bus.Get<BattleFlowCompletedAction>();
        completed.Initialize(Resolver.Resolve<IBattleProgressService>().LastSeenBattle?.Id!);
        bus.Dispatch(completed);
    }
}

/// <summary>Pays for a battle whose result the player has never left.</summary>
[Record]
public class GrantOwedBattleRewardFlowItemData : FlowItemData<GrantOwedBattleRewardFlowItem>, IGatedFlowItemData
{
    public bool IsDue(IResolver resolver) => resolver.Resolve<IBattleProgressService>().OwedRewardId is not null;
}

public class GrantOwedBattleRewardFlowItem : InstantFlowItem<GrantOwedBattleRewardFlowItemData>
{
    public override bool ShouldActivate() => Data.IsDue(Resolver);

    protected override void Act() => Resolver.Resolve<IActionService>().GrantBattleReward(Resolver.Resolve<IBattleProgressService>().OwedRewardId!);
}
