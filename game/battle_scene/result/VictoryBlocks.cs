/*
 * Shows what a battle brings: a crate alone, or a prize that is counted up fighter by fighter. For
 * the counting kind Configure must come first, since it stores the result and the counts and then
 * resets the display; AnimateWinAmount then starts a routine that walks the surviving cards. The
 * base class decides who is counted and in what order, while the subclasses supply the reset and
 * the animation of one step.
 */
using System.Collections;

namespace Vessick.Presentation;

/// <summary>The crate that a mini battle has earned.</summary>
public class MiniVictoryContainer : Component, IInjectable
{
    public const string ChestParamKey = "CHEST_NAME";
    public const string ChestNameLocPrefix = "{0}/Name/";

    [Stored] public Image crateImage = null!;
    [Stored] public Localize paramsManager = null!;

    private IContentAssetDatabaseProvider _dbProvider = null!;

    public void Inject(IResolver resolver) => _dbProvider = resolver.Resolve<IContentAssetDatabaseProvider>();

    public void Configure(BattleResult result)
    {
        crateImage.Sprite = _dbProvider.ClosedCrateOf(result.RewardId);
        // The theme id is the argument for the {0} in the prefix, and the reward id ends the key.
        // A current content database must be loaded by now, because its theme id is read without a
        // null check.
        paramsManager.SetParameter(ChestParamKey, QvTranslation.Get(ChestNameLocPrefix + result.RewardId, [_dbProvider.CurrentContentAssetDatabase!.ThemeId]));
    }
}

/// <summary>A prize that grows with every fighter who still stands, one after the other.</summary>
public abstract class CountingVictoryContainer : Component
{
    /// <summary>By lane.</summary>
    [Stored] public CharacterBattleView[] characters = [];

    protected BattleResult _battleResult = null!;
    protected int _aliveFighters;
    protected int _totalFighters;

    private BattleTeam _targetTeam;

    public virtual void Configure(BattleResult result, int aliveFighters, int totalFighters, BattleTeam targetTeam)
    {
        (_battleResult, _aliveFighters, _totalFighters, _targetTeam) = (result, aliveFighters, totalFighters, targetTeam);
        // Comes after the fields are set, so an override can already read them.
        ResetScoreDisplay();
    }

    public abstract void ResetScoreDisplay();

    /// <summary>Stops where it stands when the result is closed.</summary>
    public virtual void AnimateWinAmount() => StartRoutine(AnimateCharacterSegmentsSequence());

    /// <summary>Counts from 0.</summary>
    protected abstract IEnumerator AnimateSegment(int survivor);

    private IEnumerator AnimateCharacterSegmentsSequence()
    {
        // The health is looked up by lane, but Index follows the filter and numbers only the
        // survivors: with lanes 0 and 2 standing, they get 0 and 1. Take caps them at the count
        // given to Configure.
        foreach (var (index, card) in characters.Where((_, lane) => _battleResult.FinalHealth(_targetTeam, lane) > 0).Take(_aliveFighters).Index())
        {
            card.TriggerScoreContributionAnimation();
            yield return AnimateSegment(index);
        }
    }
}

/// <summary>The bonus for moving up: a share of it for each who still stands.</summary>
public class BossVictoryContainer : CountingVictoryContainer
{
    [Stored] public Label survivingGarvansText = null!;
    [Stored] public Label bonusRewardsPercentText = null!;
    [Stored] public Image rewardBar = null!;
    [Stored] public Image rewardGhostBar = null!;

    /// <summary>Seconds for one share.</summary>
    [Stored] public float fillSpeed = 1;

    [Stored] public float ghostBarFillSpeed = 0.5f;
    [Stored] public Ease fillEaseType = Ease.InOutQuad;
    [Stored] public int percentAnimateTotalNumbers = 50;
    [Stored, AudioGroup] public string garvanHighlightSound = "";
    [Stored, AudioGroup] public string barFillSound = "";

    public override void ResetScoreDisplay()
    {
        rewardBar.FillAmount = rewardGhostBar.FillAmount = 0;
        survivingGarvansText.Text = "";
        ShowPercentage(0);
    }

    public override void AnimateWinAmount()
    {
        survivingGarvansText.Text = QvTranslation.Say("Battle/BattleResult/SurvivingGarvans", _aliveFighters, _totalFighters);
        base.AnimateWinAmount();
    }

    protected override void Disabled()
    {
        // The fills are tweens of their own and not part of the routine, so they are ended
        // separately.
        Tweens.Kill(rewardBar);
        Tweens.Kill(rewardGhostBar);
    }

    protected override IEnumerator AnimateSegment(int survivor)
    {
        // Reached only for a survivor within _aliveFighters, so the divisor is at least 1. With a
        // WinAmount of 0.3 and three alive, a share is 0.1, and survivor 1 takes the bar from 0.1
        // to 0.2 and the number from 10 to 20.
        var share = _battleResult.WinAmount / _aliveFighters;
        var reached = share + share * survivor;
        AudioManager.PlayOneShot(garvanHighlightSound);
        // Nothing waits for the number: it runs beside the bars in a fraction of fillSpeed, and
        // only the fill of the main bar ends the step.
        StartRoutine(AnimatePercentage(MathF.Round(share * survivor * 100), MathF.Round(reached * 100), fillSpeed / _aliveFighters));
        rewardGhostBar.FillTo(reached, ghostBarFillSpeed).Eased(fillEaseType);
        AudioManager.PlayOneShot(barFillSound);
        yield return rewardBar.FillTo(reached, fillSpeed).Eased(fillEaseType);
    }

    /// <summary>By the clock and not step by step: with fewer frames than steps it would still count when the next share begins.</summary>
    private IEnumerator AnimatePercentage(float start, float target, float seconds)
    {
        for (var time = 0f; time < seconds; time += GameTime.Delta)
        {
            // Progress is cut down to whole steps: with 50 of them, a quarter of the time is 12.5
            // and becomes 12, so a count from 10 to 20 stands at 12.4 and shows 12.
            ShowPercentage(float.Lerp(start, target, MathF.Floor(time / seconds * percentAnimateTotalNumbers) / percentAnimateTotalNumbers));
            yield return Wait.Frame;
        }
        // The loop ends before time reaches the full duration, so the target itself is shown here.
        ShowPercentage(target);
    }

    private void ShowPercentage(float percent) => bonusRewardsPercentText.Text = "+" + QvTranslation.Say("UIDynamic/Common/Percent", (int)MathF.Round(percent));
}

/// <summary>The crate of a daily battle, and a point for each who still stands.</summary>
public class DailyPvpVictoryContainer : CountingVictoryContainer, IInjectable
{
    public const string PointsParamKey = "POINTS";

    [Stored] public Localize pointsParamsManager = null!;
    [Stored] public Image crateImage = null!;

    /// <summary>Seconds between two points.</summary>
    [Stored] public float sequenceSpeed = 1;

    private IContentAssetDatabaseProvider _dbProvider = null!;

    public void Inject(IResolver resolver) => _dbProvider = resolver.Resolve<IContentAssetDatabaseProvider>();

    public override void Configure(BattleResult result, int aliveFighters, int totalFighters, BattleTeam targetTeam)
    {
        crateImage.Sprite = _dbProvider.ClosedCrateOf(result.RewardId);
        base.Configure(result, aliveFighters, totalFighters, targetTeam);
    }

    public override void ResetScoreDisplay() => pointsParamsManager.SetParameter(PointsParamKey, "0");

    protected override IEnumerator AnimateSegment(int survivor)
    {
        // The index starts at 0, so the third survivor, with index 2, brings the points to 3.
        pointsParamsManager.SetParameter(PointsParamKey, $"{survivor + 1}");
        yield return Wait.Seconds(sequenceSpeed);
    }
}
