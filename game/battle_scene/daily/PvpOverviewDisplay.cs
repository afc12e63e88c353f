using Vessick.Common.Utils;

namespace Vessick.Presentation;

/// <summary>The daily battle in the hub: time, place and Matches while it runs, and only the claim when it has paid out. Flows answer its buttons.</summary>
public class PvpOverviewDisplay : RegisteredHolmBehaviour, IInjectable
{
    [Stored] public PvpEnergyData pvpEnergyData = null!;
    [Stored] public Label leaderboardRank = null!;
    [Stored] public PvpEnergyDisplay energyDisplay = null!;
    [Stored] public SceneObject timerContainer = null!;

    /// <summary>Counts down to a battle that has not begun.</summary>
    [Stored] public SceneObject comingContainer = null!;

    [Stored] public SceneObject battleHeading = null!;
    [Stored] public SceneObject completeHeading = null!;
    [Stored] public SceneObject completeUnderlay = null!;
    [Stored] public BaseButton leaderboardButton = null!;
    [Stored] public BaseButton dailyBattleButton = null!;
    [Stored] public BaseButton claimRewardsButton = null!;
    [Stored] public ButtonIdentifier leaderboardButtonIdentifier = null!;
    [Stored] public ButtonIdentifier dailyBattleButtonIdentifier = null!;
    [Stored] public ButtonIdentifier claimRewardsButtonIdentifier = null!;
    [Stored] public MomentDataAsset? FTUEPvpIntroMoment;
    [Stored] public MomentDataAsset? FTUEPvpLeaderboardMoment;
    [Stored] public BattleDataAsset? pvpUnlockBattleData;

    private readonly NewestAnswer _rank = new();
    private IResolver _resolver = null!;
    private IActionService? _actionService;
    private IPvpService? _pvpService;
    private IEnergy? _energy;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
        _pvpService = resolver.Resolve<IPvpService>();
    }

    public void RefreshDisplay()
    {
        SetButtonStates();
        SetLayout();
        if (_energy is null)
            energyDisplay.Initialize(_actionService!, _energy = _resolver.Resolve<IEnergyService>().Get(pvpEnergyData.PvpEnergyId));
        else
            energyDisplay.RefreshDisplay();
        FetchRank();
    }

    protected override void Initialise()
    {
        base.Initialise();
        leaderboardButton.onClickActions += OnLeaderboardClicked;
        dailyBattleButton.onClickActions += () => _actionService?.ReportClick(dailyBattleButtonIdentifier);
        claimRewardsButton.onClickActions += () => _actionService?.ReportClick(claimRewardsButtonIdentifier);
    }

    protected override void Enabled()
    {
        _actionService?.Subscribe<DailyBattleScheduleStateChangeAction>(OnChange);
        _actionService?.Subscribe<DailyBattleCountedAction>(OnChange);
        _actionService?.Subscribe<FTUEMomentUpdate>(OnMomentUpdated);
    }

    protected override void Disabled()
    {
        _actionService?.Unsubscribe<DailyBattleScheduleStateChangeAction>(OnChange);
        _actionService?.Unsubscribe<DailyBattleCountedAction>(OnChange);
        _actionService?.Unsubscribe<FTUEMomentUpdate>(OnMomentUpdated);
        _rank.Drop();
    }

    /// <summary>Rewards go with their claim, but they come and lapse by the device's clock, and nobody tells of that.</summary>
    protected override void Update()
    {
        if (_pvpService is not null && _pvpService.HasPendingRewards != completeHeading.Active)
            RefreshDisplay();
    }

    private ILimitedTimeActivityScheduler Scheduler => _resolver.Resolve<IDailyBattleSchedulerService>().LimitedTimeActivityScheduler;

    private void OnChange(IAction action) => RefreshDisplay();

    private void OnMomentUpdated(FTUEMomentUpdate action) => SetButtonStates();

    private void SetButtonStates()
    {
        leaderboardButton.Interactable = HasLearned(FTUEPvpLeaderboardMoment) && _pvpService!.NumBattlesPlayed > 0;
        dailyBattleButton.Interactable = HasLearned(FTUEPvpIntroMoment);
    }

    private bool HasLearned(MomentDataAsset? moment) => LockedFeatures.IsOpen(_resolver.Resolve<IFTUEProgressService>(), moment)
        || _resolver.Resolve<IBattleProgressService>().HasSeenBattle(pvpUnlockBattleData?.Id ?? "");

    private void SetLayout()
    {
        var (isPending, state) = (_pvpService!.HasPendingRewards, Scheduler.CurrentActivityScheduledState);
        completeHeading.Active = completeUnderlay.Active = claimRewardsButton.Object.Active = isPending;
        battleHeading.Active = energyDisplay.Object.Active = !isPending;
        timerContainer.Active = dailyBattleButton.Object.Active = leaderboardButton.Object.Active = !isPending && state == LimitedTimeActivityScheduledState.Active;
        comingContainer.Active = !isPending && state == LimitedTimeActivityScheduledState.Future;
    }

    private void FetchRank()
    {
        _rank.Drop();
        leaderboardRank.ShowRank(RankFormatter.UnknownRank);
        if (Scheduler.LeaderboardId is { Length: > 0 } id)
        {
            _rank.Ask(
                () => _resolver.Resolve<IFactory<ILeaderboardService>>().Instance.GetUserScore(id),
                entry => leaderboardRank.ShowRank(entry.Rank), static _ => { });
        }
    }

    private void OnLeaderboardClicked() => _actionService?.ReportClick(leaderboardButtonIdentifier, Scheduler.LeaderboardId);
}
