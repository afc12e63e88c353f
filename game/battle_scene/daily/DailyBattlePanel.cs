using Vessick.Common.Utils;

namespace Vessick.Presentation;

/// <summary>The search for an opponent. It costs a Match once somebody is found, unless one was paid who still waits, and ends by asking for the battle.</summary>
public sealed class DailyBattlePanel : Panel, IInjectable
{
    public const string ErrorExplainerId = "PvP/Queue";

    /// <summary>The panel cannot be left during a search, so the server gets no longer than this.</summary>
    private const double PatienceSeconds = 10;

    [Stored] public float opponentFoundWaitTimeSeconds;
    [Stored] public PvpEnergyData pvpEnergyData = null!;
    [Stored] public BaseButton searchButton = null!;
    [Stored] public Localize searchLabel = null!;
    [Stored] public PvpEnergyDisplay energyDisplay = null!;
    [Stored] public Label playerNameLabel = null!;
    [Stored] public Label playerRankLabel = null!;
    [Stored] public Label opponentNameLabel = null!;
    [Stored] public Label opponentRankLabel = null!;
    [Stored] public Image playerAvatar = null!;
    [Stored] public PvpAvatarSearch pvpAvatarSearch = null!;

    private readonly NewestAnswer _playerEntry = new();
    private IResolver _resolver = null!;
    private IActionService _actionService = null!;
    private IEnergy _pvpEnergy = null!;

    /// <summary>Stands for the search that runs. One whose panel was hidden meanwhile finds another here, or none, and stops.</summary>
    private object? _search;

    public void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _actionService = resolver.Resolve<IActionService>();
    }

    public override void OnBackPressed()
    {
        if (_search is null)
            base.OnBackPressed();
    }

    protected override void Initialise()
    {
        base.Initialise();
        searchButton.onClickActions += OnSearchPressed;
        _pvpEnergy = _resolver.Resolve<IEnergyService>().Get(pvpEnergyData.PvpEnergyId);
        energyDisplay.Initialize(_actionService, _pvpEnergy);
    }

    protected override void Enabled()
    {
        _actionService.Subscribe<DailyBattleScheduleStateChangeAction>(OnChange);
        _actionService.Subscribe<EnergyChangedAction>(OnChange);
    }

    protected override void Disabled()
    {
        _actionService.Unsubscribe<DailyBattleScheduleStateChangeAction>(OnChange);
        _actionService.Unsubscribe<EnergyChangedAction>(OnChange);
        _playerEntry.Drop();
        _search = null;
    }

    protected override void OnShow()
    {
        base.OnShow();
        SetPanelButtonStates();
        playerAvatar.Sprite = _resolver.Resolve<IPlayerProfileService>().TryGetAvatar(out var avatar) ? avatar : null;
        playerNameLabel.Text = opponentNameLabel.Text = RankFormatter.UnknownId;
        playerRankLabel.ShowRank(RankFormatter.UnknownRankText);
        opponentRankLabel.ShowRank(RankFormatter.UnknownRankText);
        _playerEntry.Ask(
            () => _resolver.Resolve<IFactory<ILeaderboardService>>().Instance.GetUserScore(Scheduler.LeaderboardId),
            entry =>
            {
                playerNameLabel.Text = entry.PlayerName;
                playerRankLabel.ShowRank(entry.Rank);
            },
            static _ => { });
    }

    private IPvpService Pvp => _resolver.Resolve<IPvpService>();

    private ILimitedTimeActivityScheduler Scheduler => _resolver.Resolve<IDailyBattleSchedulerService>().LimitedTimeActivityScheduler;

    private void OnChange(IAction action) => SetPanelButtonStates();

    private void SetPanelButtonStates()
    {
        var isIdle = closeButton!.Object.Active = _search is null;
        searchButton.Interactable = isIdle && (Pvp.HasPaidOpponent || _pvpEnergy.CanSpend(1)) && Scheduler.HasActivityScheduled;
        searchLabel.Term = Pvp.HasPaidOpponent ? "UIStatic/DailyBattlePanel/SearchFree" : "UIStatic/DailyBattlePanel/Search";
        energyDisplay.OverrideEnergyButtonActive(isIdle);
        energyDisplay.RefreshDisplay();
    }

    private void OnSearchPressed()
    {
        if (_search is null && PanelManager.Instance.activePanels.Contains(this))
            SearchForOpponent(_search = new object()).Forget();
    }

    private async Task SearchForOpponent(object search)
    {
        SetPanelButtonStates();
        var found = await QueueForMatch();
        if (_search != search)
            return;
        if (found is not { } match)
        {
            _search = null;
            SetPanelButtonStates();
            var explainer = PanelManager.Instance.GetPanel<ExplainerPanel>()!;
            explainer.SetExplainerId(ErrorExplainerId);
            explainer.Show();
            return;
        }

        pvpAvatarSearch.SetOpponentAvatar(match.OpponentAvatar);
        pvpAvatarSearch.StartAnimation();
        await pvpAvatarSearch.WaitForAnimation();
        if (_search != search || !Object.ActiveInHierarchy)
            return;
        if (!Pvp.HasPaidOpponent && !_pvpEnergy.Spend(1))
        {
            Hide();
            return;
        }
        Pvp.KeepOpponent(match);

        opponentNameLabel.Text = match.ShownName;
        opponentRankLabel.ShowRank(match.OpponentRank);
        await GameTime.Delay(opponentFoundWaitTimeSeconds);
        if (_search == search)
            OnOpponentFound(match);
    }

    private async Task<PvpMatchData?> QueueForMatch()
    {
        try
        {
            var queue = Pvp.QueueAsync();
            return await Task.WhenAny(queue, GameTime.Delay(PatienceSeconds)) == queue ? await queue : throw new TimeoutException("The server does not answer.");
        }
        catch (Exception failure)
        {
            Log.Warning("Failed to queue for PvP with error " + failure.Message);
            return null;
        }
    }

    private void OnOpponentFound(PvpMatchData match)
    {
        _actionService.Dispatch<DailyBattleOpponentFoundAction>();
        var request = _actionService.Get<PvpBattleRequestedAction>();
        request.Initialize(BattleType.DailyPvp, match);
        _actionService.Dispatch(request);
        // The flow that hides it may wait for one that waits for a dialog beneath it, which nobody can reach.
        if (IsBeingPresented())
            Hide();
    }
}

/// <summary>Has no behaviour of its own.</summary>
public class WeeklyBattlePanel : Panel;
