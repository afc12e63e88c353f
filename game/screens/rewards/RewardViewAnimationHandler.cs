namespace Vessick.Presentation;

/// <summary>Drives the reveal's animation and tells how far it is.</summary>
public class RewardViewAnimationHandler(StateAnimator animator)
{
    public const string UserPressedScreen = "UserPressedScreen";
    public const string CanRevealItem = "CanRevealItem";
    public const string ShowClaimableItems = "ShowClaimableItems";

    /// <summary>The next item deserves a moment of silence.</summary>
    public const string IsLegendary = "IsLegendary";
    public const string CrateNotOpenIdleState = "Crate_Gacha_Crate_Idle";
    public const string CrateOpenState = "Crate_Gacha_Crate_Open";
    public const string ItemRevealedIdleState = "Crate_Gacha_Item_Idle";
    public const string HideCurrencyRewardState = "Crate_Gacha_Item_Hide";
    public const string CurrencyRewardRevealState = "Crate_Gacha_Item_Reveal";

    public event Action? CurrencyRewardRevealAnimationPlayed;
    public event Action? CurrencyRewardHiddenAnimationPlayed;

    /// <summary>A press waits for the animation if it must; nothing takes it back but that.</summary>
    public void UpdateAnimations(bool userPressedScreen, bool displayCurrencyRewards)
    {
        if (userPressedScreen)
            animator.SetBool(UserPressedScreen, true);
        animator.SetBool(CanRevealItem, displayCurrencyRewards);
    }

    public void PrepareItem(bool isLegendary) => animator.SetBool(IsLegendary, isLegendary);

    public void ShowClaimableItemsScreen() => animator.SetTrigger(ShowClaimableItems);

    public void ConsumeUserInput() => animator.SetBool(UserPressedScreen, false);

    public void AnimationStateExited(string state)
    {
        switch (state)
        {
            // While the crate bursts open nobody means to send its first prize away.
            case CrateNotOpenIdleState or CrateOpenState or ItemRevealedIdleState: ConsumeUserInput(); break;
            case HideCurrencyRewardState:
                // A second tap on a prize that is leaving must not send the next one away unseen.
                ConsumeUserInput();
                CurrencyRewardHiddenAnimationPlayed.Each();
                break;
            case CurrencyRewardRevealState: CurrencyRewardRevealAnimationPlayed.Each(); break;
        }
    }
}

/// <summary>Tells the reward view beside it which states their animator leaves.</summary>
public class RewardViewAnimationStateNotifier : Component
{
    private RewardViewAnimationHandler? handler;

    protected override void Created() => Get<StateAnimator>()!.StateLeft += OnStateExit;

    private void OnStateExit(string state) => (handler ??= Get<RewardView>()?.AnimationHandler)?.AnimationStateExited(state);
}
