using System.Numerics;

namespace Vessick.Presentation;

/// <summary>Tells how a battle ended. It shows itself, and pays what the battle has earned when the player leaves it.</summary>
public class BattleResultPanel : Panel, IInjectable
{
    [Stored] public BattleOutcomeContainer battleOutcomeContainer = null!;
    [Stored] public SceneObject victoryBannerContainer = null!;
    [Stored] public SceneObject defeatBannerContainer = null!;
    [Stored] public CanvasGroup tintCanvasGroup = null!;

    /// <summary>Beams and confetti behind the winners.</summary>
    [Stored] public CanvasGroup light = null!;

    [Stored] public Box mainContainerTransform = null!;
    [Stored] public BattleVictoryContainer victoryMainContentContainer = null!;
    [Stored] public BattleLossContainer defeatMainContentContainer = null!;
    [Stored] public float tintFadeInDuration;
    [Stored] public float outcomeContainerStartingScale;
    [Stored] public float outcomeContainerScaleInDuration;
    [Stored] public float mainContainerSizeDeltaDuration;
    [Stored] public Ease outcomeContainerScaleInEaseType;
    [Stored] public Ease mainContainerSizeDeltaEaseType;
    [Stored, AudioGroup] public string victoryStingSound = "";
    [Stored, AudioGroup] public string failureStingSound = "";

    private IActionService? _actionService;
    private IBattleProgressService _battleProgressService = null!;
    private Sequence? _outcomeSequence;

    public void Inject(IResolver resolver)
    {
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<BattleCompletedAction>(OnBattleComplete, 500);
        _battleProgressService = resolver.Resolve<IBattleProgressService>();
    }

    /// <summary>Takes the quiet way out, as its button would: merely closing the panel would leave the player on the empty floor.</summary>
    public override void OnBackPressed()
    {
        var loss = defeatMainContentContainer;
        Array.Find([victoryMainContentContainer.claimRewardsButton, loss.continueButton, loss.notNowButton], static button => button.Object.ActiveInHierarchy)?.InvokeOnClickedActions();
    }

    protected override void Initialise()
    {
        base.Initialise();
        victoryMainContentContainer.OnRewardClaimed += HandleCloseButton;
        defeatMainContentContainer.OnNotNow += HandleCloseButton;
        defeatMainContentContainer.OnTryAgain += HandleCloseButton;
        defeatMainContentContainer.OnContinue += HandleCloseButton;
    }

    protected override void Deinitialise()
    {
        _actionService?.Unsubscribe<BattleCompletedAction>(OnBattleComplete);
        _actionService = null;
        base.Deinitialise();
    }

    protected override void HandleCloseButton()
    {
        if (_battleProgressService.OwedRewardId is { } rewardId)
            _actionService!.GrantBattleReward(rewardId);
        _outcomeSequence?.Kill();
        _outcomeSequence = null;
        base.HandleCloseButton();
    }

    private void OnBattleComplete(BattleCompletedAction action)
    {
        if (action.Result is not { Status: BattleCompletionStatus.Win or BattleCompletionStatus.Loss } result)
            return;
        var hasWon = result.Status == BattleCompletionStatus.Win;
        (victoryBannerContainer.Active, defeatBannerContainer.Active) = (hasWon, !hasWon);
        battleOutcomeContainer.Configure(result);
        victoryMainContentContainer.Configure(result);
        defeatMainContentContainer.Configure(result);
        ExecuteBattleOutcomeSequence(hasWon);
    }

    private void ExecuteBattleOutcomeSequence(bool hasWon)
    {
        var (outcome, main) = (battleOutcomeContainer.Object, mainContainerTransform);
        main.Object.Active = false;
        ShowIgnoreQueue();
        tintCanvasGroup.Alpha = 0;
        tintCanvasGroup.FadeTo(1, tintFadeInDuration);
        light.Object.Active = hasWon;
        light.Alpha = 0;
        light.FadeTo(1, outcomeContainerScaleInDuration);
        outcome.LocalScale = new Vector2(outcomeContainerStartingScale);
        main.SizeDelta = new Vector2(0, -Get<Box>()!.Height);
        _outcomeSequence?.Kill();
        _outcomeSequence = new Sequence(this)
            .Append(outcome.ScaleTo(1, outcomeContainerScaleInDuration).Eased(outcomeContainerScaleInEaseType))
            .Call(() => main.Object.Active = true)
            .Append(main.SizeTo(Vector2.Zero, mainContainerSizeDeltaDuration).Eased(mainContainerSizeDeltaEaseType));
        AudioManager.PlayOneShot(hasWon ? victoryStingSound : failureStingSound);
        if (hasWon)
            _outcomeSequence.Call(victoryMainContentContainer.OnOutcomeSequenceComplete);
    }
}
