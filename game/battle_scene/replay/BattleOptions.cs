using System.Globalization;

namespace Vessick.Presentation;

/// <summary>For developers: ends the battle at once with a made-up result. Nothing in the game shows it.</summary>
public class BattleOptions : Component, IInjectable
{
    public const string TutorialBattleId = "MiniBattle_Ep001_01";

    private const int Lanes = 5;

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

/// <summary>For scenes that put a battle's container together by hand.</summary>
public sealed class EditorBattleInstaller : HolmInstaller
{
    public Action<IContainer>? InstallAction { get; set; }
    public Action<IContainer>? UninstallAction { get; set; }

    public override void Install(IContainer container) => InstallAction?.Invoke(container);

    public override void Uninstall(IContainer container) => UninstallAction?.Invoke(container);
}

/// <summary>For developers: every press shows a number, to try its look.</summary>
public class DamageNumbersTest : Component
{
    [Stored] public FloatingNumber numberTemplate = null!;

    protected override void Update()
    {
        if (Input.WasMousePressed())
            numberTemplate.Spawn(Object, Object.Position, EngineRandom.Range(1, 99999).ToString(CultureInfo.CurrentCulture));
    }
}
