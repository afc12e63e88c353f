namespace Vessick.Presentation;

/// <summary>A button that has an identifier was pressed.</summary>
[Record]
public class PersistentButtonClickedUIFlowTrigger : GameFlowTrigger<PersistentButtonClickedAction>, ICheckedData
{
    [Stored, ButtonId] private string buttonId = "";

    /// <summary>The id that all buttons of one template share, in place of the button's own.</summary>
    [Stored] private bool useSharedButtonId;

    public override bool AsksConditions => true;

    public sealed override bool ShouldTrigger(PersistentButtonClickedAction action) => MatchesButtonId(action);

    public virtual bool MatchesButtonId(PersistentButtonClickedAction action) => (useSharedButtonId ? action.SharedButtonId : action.ButtonId) == buttonId;

    public virtual IEnumerable<string> FindFaults() =>
        buttonId.Length == 0 ? ["buttonId on trigger PersistentButtonClickedUIFlowTrigger cannot be null or empty."] : [];
}

/// <summary>A button that leads to a leaderboard; it tells which.</summary>
[Record]
public class LeaderboardPersistentButtonClickedUIFlowTrigger : PersistentButtonClickedUIFlowTrigger
{
    public override bool MatchesButtonId(PersistentButtonClickedAction action) =>
        action is LeaderboardPersistentButtonClickedAction && base.MatchesButtonId(action);

    protected override IItemTriggerData[] DataFor(PersistentButtonClickedAction action) =>
        [new LeaderboardOpenItemTriggerData(((LeaderboardPersistentButtonClickedAction)action).LeaderboardId ?? "")];
}

/// <summary>The button with which a card was upgraded; it tells which card.</summary>
[Record]
public class UpgradePersistentButtonClickedUIFlowTrigger : PersistentButtonClickedUIFlowTrigger
{
    public override bool MatchesButtonId(PersistentButtonClickedAction action) =>
        action is UpgradePersistentButtonClickedAction { UpgradeableCurrency: not null } && base.MatchesButtonId(action);

    protected override IItemTriggerData[] DataFor(PersistentButtonClickedAction action) =>
        [new EntityIdItemTriggerData(((UpgradePersistentButtonClickedAction)action).UpgradeableCurrency!.instanceId)];
}

/// <summary>A character was upgraded, and the player is back in the tower; of several it tells the last.</summary>
[Record]
public class CharacterUpgradeClosedUIFlowTrigger : UpgradePersistentButtonClickedUIFlowTrigger
{
    private IItemTriggerData[]? _upgraded;

    public override void Cleanup()
    {
        _upgraded = null;
        base.Cleanup();
    }

    protected override void Listen()
    {
        base.Listen();
        ScreenTurns.Current.Ticked += TellInTower;
        OnCleanup(() => ScreenTurns.Current.Ticked -= TellInTower);
    }

    protected override void OnAction(PersistentButtonClickedAction action)
    {
        if (MatchesButtonId(action) && action is UpgradePersistentButtonClickedAction { UpgradeableCurrency.IsCharacter: true })
            _upgraded = DataFor(action);
    }

    /// <summary>Once a frame: who goes from the guild to the store is not in the tower between them.</summary>
    private void TellInTower()
    {
        if (_upgraded is not { } upgraded || PanelManager.Instance?.activePanels.TrueForAll(static panel => panel.ShowType == PanelShowType.AlwaysShow) != true)
            return;
        _upgraded = null;
        Fire(upgraded);
    }
}

/// <summary>A button of the battle's screens, after a battle of one kind and outcome.</summary>
[Record]
public class BattlePersistentButtonClickedUIFlowTrigger : PersistentButtonClickedUIFlowTrigger
{
    [Stored] private BattleType battleType;
    [Stored] private BattleCompletionStatus battleCompletionStatus;

    /// <summary>Of the last battle. It outlives the content, which goes while a battle is left.</summary>
    private BattleResult? _battleResult;

    public override bool MatchesButtonId(PersistentButtonClickedAction action) =>
        Resolver.Resolve<IBattleProgressService>().LastSeenBattleType == battleType
        && (_battleResult?.Status ?? BattleCompletionStatus.None) == battleCompletionStatus
        && base.MatchesButtonId(action);

    protected override void Listen()
    {
        base.Listen();
        ListenTo<BattleCompletedAction>(OnBattleCompleted);
    }

    protected override IItemTriggerData[] DataFor(PersistentButtonClickedAction action) => [new BattleResultItemTriggerData(_battleResult)];

    private void OnBattleCompleted(BattleCompletedAction action) => _battleResult = action.Result;
}

/// <summary>Fires when a panel has hidden after the button was pressed.</summary>
[Record]
public class BattleResultSubPanelClosedUIFlowTrigger : PersistentButtonClickedUIFlowTrigger
{
    [Stored] private ClassReference<IPanel> targetPanel;

    private bool _wasPressed;

    public override void Cleanup()
    {
        _wasPressed = false;
        base.Cleanup();
    }

    protected override void Listen()
    {
        base.Listen();
        PanelManager.onPanelHidden += OnPanelHidden;
        OnCleanup(() => PanelManager.onPanelHidden -= OnPanelHidden);
    }

    protected override void OnAction(PersistentButtonClickedAction action) => _wasPressed |= MatchesButtonId(action);

    private void OnPanelHidden(IPanel panel)
    {
        if (!_wasPressed || !targetPanel.Names(panel))
            return;
        _wasPressed = false;
        Fire();
    }
}

/// <summary>The player asks for the chances of the crate that the confirmation shows.</summary>
[Record]
public class GachaProbabilityFlowTrigger : PersistentButtonClickedUIFlowTrigger
{
    protected override IItemTriggerData[] DataFor(PersistentButtonClickedAction action) =>
        [new GachaProbabilityItemTriggerData(PanelManager.Instance.GetPanel<GachaConfirmationPanel>()!.GetGachaReward())];
}
