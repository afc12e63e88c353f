namespace Vessick.DependencyInjection;

/// <summary>
/// How a crate gives up its prizes: it drops in, shakes, bursts open; each prize leaps out with its back to the player, turns round and is
/// sent away by a tap.
/// </summary>
internal static class RewardMotion
{
    private const string Appear = "Crate_Gacha_Crate_Appear";
    private const string Hush = "Crate_Gacha_Item_Hush";
    private const string Gone = "Crate_Gacha_Item_Gone";
    private const string Claimable = "Crate_Gacha_Claimable";

    /// <summary>Where the crate stands before it is opened and after that, from the middle of the screen.</summary>
    private const float Front = -60;
    private const float Foot = -538;
    private const float FrontSize = 1.45f;

    public static readonly AnimatorTable Reveal = new AnimatorTable()
        .Bool(RewardViewAnimationHandler.UserPressedScreen)
        .Bool(RewardViewAnimationHandler.CanRevealItem)
        .Bool(RewardViewAnimationHandler.IsLegendary)
        .Trigger(RewardViewAnimationHandler.ShowClaimableItems)
        .State(Appear, new MotionClip("Appear", 0.62f)
            .Rise("Crate", Ease.InQuad, (0, 1300), (0.34f, Front))
            .Fade("Crate", (0, 1)).Fade("Card", (0, 0)).Fade("Prizes", (0, 0)).Fade("Halo", (0, 0)).Fade("Hint", (0, 0)).Fade("Crate/Beam", (0, 0)).Fade("Crate/Flash", (0, 0))
            .Widen("Crate", Ease.OutQuad, (0.34f, FrontSize), (0.4f, FrontSize * 1.18f), (0.5f, FrontSize * 0.94f), (0.62f, FrontSize))
            .Stretch("Crate", Ease.OutQuad, (0.34f, FrontSize), (0.4f, FrontSize * 0.78f), (0.5f, FrontSize * 1.08f), (0.62f, FrontSize))
            .Call(0.3f, nameof(RewardPanelAudio.PlayCrateAppearSound)))
        .State(RewardViewAnimationHandler.CrateNotOpenIdleState, new MotionClip("Wait", 2.4f, ClipWrap.Loop)
            .Turn("Crate", Ease.InOutSine, (1.6f, 0), (1.68f, 4), (1.8f, -4), (1.92f, 3), (2.02f, -2), (2.1f, 0))
            .Fade("Hint", (0, 1), (0.8f, 1), (1.2f, 0.55f), (1.6f, 1)))
        .State(RewardViewAnimationHandler.CrateOpenState, new MotionClip("Open", 0.94f)
            .Fade("Hint", (0, 0))
            // Three shakes.
            .Call(0, nameof(RewardPanelAudio.PlayCrateShakeSound))
            .Turn("Crate", Ease.InOutSine, (0, 0), (0.03f, 6), (0.09f, -6), (0.15f, 6), (0.21f, -6), (0.27f, 6), (0.33f, -6), (0.36f, 0))
            .Widen("Crate", Ease.OutQuad, (0.36f, FrontSize), (0.48f, FrontSize * 1.15f), (0.56f, FrontSize * 0.92f), (0.68f, FrontSize), (0.94f, 1))
            .Stretch("Crate", Ease.OutQuad, (0.36f, FrontSize), (0.48f, FrontSize * 0.8f), (0.56f, FrontSize * 1.14f), (0.68f, FrontSize), (0.94f, 1))
            .Rise("Crate", Ease.InOutQuad, (0.66f, Front), (0.94f, Foot))
            .Fade("Crate/Flash", (0.4f, 0), (0.49f, 1), (0.7f, 0))
            .Fade("Crate/Beam", (0.49f, 0), (0.62f, 1))
            .Move<Image>("Crate/Beam", static (beam, share) => beam.FillAmount = MathF.Max(beam.FillAmount, share), Ease.OutQuad, (0.49f, 0), (0.7f, 1))
            .Call(0.49f, nameof(RewardViewItemContainer.OpenGachaLid_AnimationEvent))
            .Call(0.44f, nameof(RewardPanelAudio.PlayCrateOpenSound)))
        .State(Hush, new MotionClip("Hush", 0.4f)
            .Fade("Crate/Beam", (0, 1), (0.1f, 0.2f))
            .Call(0, nameof(RewardPanelAudio.HoldBreath)))
        .State(RewardViewAnimationHandler.CurrencyRewardRevealState, new MotionClip("Reveal", 0.86f)
            .Fade("Card", (0, 0), (0.06f, 1))
            .Rise("Card", Ease.OutBack, (0, Foot + 120), (0.34f, CardHeight))
            .Stretch("Card", Ease.OutQuad, (0, 0.2f), (0.3f, 0.94f), (0.6f, 0.94f), (0.68f, 1.12f), (0.84f, 1))
            // The card turns about its upright axis: it gets narrow, and shows its other side.
            .Widen("Card", Ease.InOutSine, (0, 0.2f), (0.3f, 0.94f), (0.34f, 0.94f), (0.47f, 0.02f), (0.6f, 0.94f), (0.68f, 1.12f), (0.84f, 1))
            .Show("Card/Back", (0, true), (0.47f, false)).Show("Card/Face", (0, false), (0.47f, true))
            .Fade("Halo", (0, 0), (0.5f, 0), (0.66f, 1)).Scale("Halo", (0.5f, 0.5f), (0.7f, 1.15f), (0.86f, 1))
            .Fade("Flash", (0.5f, 0), (0.58f, 1), (0.84f, 0))
            .Fade("Crate/Beam", (0, 1))
            .Call(0.46f, nameof(RewardPanelAudio.PlayRewardSound))
            .Call(0.58f, nameof(RewardViewItemContainer.ShowPrizeSparks_AnimationEvent)))
        .State(RewardViewAnimationHandler.ItemRevealedIdleState, new MotionClip("Admire", 2.4f, ClipWrap.Loop)
            .Rise("Card", Ease.InOutSine, (0, CardHeight), (1.2f, CardHeight + 12), (2.4f, CardHeight))
            .Fade("Hint", (0, 1), (0.8f, 1), (1.2f, 0.55f), (1.6f, 1)))
        .State(RewardViewAnimationHandler.HideCurrencyRewardState, new MotionClip("Away", 0.18f)
            .Call(0, nameof(RewardPanelAudio.PlayRewardAwaySound))
            .Fade("Hint", (0, 0)).Fade("Card", (0, 1), (0.18f, 0)).Fade("Halo", (0, 1), (0.12f, 0))
            .Rise("Card", Ease.InQuad, (0, CardHeight), (0.18f, CardHeight + 420)))
        .State(Gone)
        .State(Claimable, new MotionClip("Claim", 0.4f)
            .Fade("Card", (0, 0)).Fade("Halo", (0, 0)).Fade("Hint", (0, 0)).Fade("Flash", (0, 0)).Fade("Crate/Beam", (0, 0)).Fade("Crate/Flash", (0, 0))
            .Fade("Crate", (0, 1), (0.14f, 0))
            .Fade("Prizes", (0, 0), (0.2f, 1)).Scale("Prizes", (0, 0.8f), (0.24f, 1.04f), (0.4f, 1)))
        .GoFromAny(Claimable, RewardViewAnimationHandler.ShowClaimableItems)
        .GoAtEnd(Appear, RewardViewAnimationHandler.CrateNotOpenIdleState)
        .Go(RewardViewAnimationHandler.CrateNotOpenIdleState, RewardViewAnimationHandler.CrateOpenState, RewardViewAnimationHandler.UserPressedScreen)
        .GoAtEnd(RewardViewAnimationHandler.CrateOpenState, Gone)
        .Go(Gone, Hush, RewardViewAnimationHandler.CanRevealItem, RewardViewAnimationHandler.IsLegendary)
        .Go(Gone, RewardViewAnimationHandler.CurrencyRewardRevealState, RewardViewAnimationHandler.CanRevealItem, "!" + RewardViewAnimationHandler.IsLegendary)
        .GoAtEnd(Hush, RewardViewAnimationHandler.CurrencyRewardRevealState)
        .GoAtEnd(RewardViewAnimationHandler.CurrencyRewardRevealState, RewardViewAnimationHandler.ItemRevealedIdleState)
        .Go(RewardViewAnimationHandler.ItemRevealedIdleState, RewardViewAnimationHandler.HideCurrencyRewardState, RewardViewAnimationHandler.UserPressedScreen)
        .GoAtEnd(RewardViewAnimationHandler.HideCurrencyRewardState, Gone);

    /// <summary>Where a prize is looked at.</summary>
    private const float CardHeight = 215;
}
