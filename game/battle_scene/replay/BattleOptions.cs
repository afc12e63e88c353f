namespace Vessick.Presentation;

/// <summary>For developers: ends the battle at once with a made-up result. Nothing in the game shows it.</summary>
public class BattleOptions : Component, IInjectable
{
    public const string TutorialBattleId = "MiniBattle_Ep001_01";

    private const int Lanes = 5;

    /// <summary>Has no effect: a battle is simulated before it is shown.</summary>
    [Stored] public BaseButton simulateButton = null!;

    [Stored] public BaseButton winButton = null!;
    [Stored] public BaseButton loseButton = null!;

    private IActionService _actionService = null!;
    private IBattleProgressService _battleProgressService = null!;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
    }

    public void ShowOptions(bool show) => Object.Active = show;

    public void TriggerCompletionAction(bool didWin)
    {
        var completed = _actionService.Get<BattleCompletedAction>();
        completed.Initialize(GetBattleResult(didWin));
        _actionService.Dispatch(completed);
    }

    public BattleResult GetBattleResult(bool didWin)
    {
        var battle = _battleProgressService.LastSeenBattle!;
        return new BattleResult
        {
            Status = battle.Id == TutorialBattleId ? BattleCompletionStatus.Tutorial : didWin ? BattleCompletionStatus.Win : BattleCompletionStatus.Loss,
            Rounds = [new BattleRound(0, Lanes)],
            WinAmount = didWin ? 1 : 0,
            RewardId = didWin ? battle.WinRewardId : battle.LossRewardId,
        };
    }

    protected override void Enabled()
    {
        winButton.onClickActions += OnWin;
        loseButton.onClickActions += OnLose;
    }

    protected override void Disabled()
    {
        winButton.onClickActions -= OnWin;
        loseButton.onClickActions -= OnLose;
    }

    private void OnWin() => TriggerCompletionAction(didWin: true);

    private void OnLose() => TriggerCompletionAction(didWin: false);
}
