using System.Collections;

namespace Vessick.Presentation;

/// <summary>Celebrates a unit target: what it multiplies, and its rewards that fly to their counters, one target after the other.</summary>
public class GeneratorMilestoneEffect : Component
{
    [Stored] public StateAnimator? effectAnimator;
    [Stored] public SceneObject? glowTransform;
    [Stored] public Label multiplierText = null!;

    /// <summary>Says what is multiplied: the Cogs that follow wear an "x" too.</summary>
    [Stored] public SceneObject? caption;
    [Stored] public float initialDelay = 0.8f;
    [Stored] public float multipleDooberTypeDelay = 1;

    private readonly Queue<(CurrencyAmount[] Payouts, SceneObject Origin)> _generatorUnitHitEffectIEQueue = [];
    private bool _unitTargetHitIsPlaying;

    public void PlayMultiplierEffect(int unitTargetHitNumber, double[] modifierAmounts)
    {
        SetMultiplierText(GetUnitTargetHitMultiplierAmount(unitTargetHitNumber, modifierAmounts));
        Burst();
        AudioManager.PlayOneShot("Milestone");
    }

    /// <summary>A room that has learnt to work by itself says so in the same way.</summary>
    public void PlayAutomationEffect()
    {
        multiplierText.Text = QvTranslation.Get("UIStatic/Room/Automated");
        caption?.Active = false;
        Burst();
    }

    public void PlayMilestoneRewardsEffect(CurrencyAmount[] payoutResults, SceneObject buttonTransform)
    {
        _generatorUnitHitEffectIEQueue.Enqueue((payoutResults, buttonTransform));
        if (!_unitTargetHitIsPlaying)
            StartRoutine(FlyRewards());
    }

    /// <summary>Forgets the targets that wait; a burst under way flies on.</summary>
    public void CleanUpGeneratorUnitHitEffects() => _generatorUnitHitEffectIEQueue.Clear();

    /// <summary>The effect's animation has ended.</summary>
    public void Complete() => ShowGlow();

    protected override void Created() => ShowGlow();

    /// <summary>By how much a target multiplies what the one before it gave; 0 after the last.</summary>
    internal static double GetUnitTargetHitMultiplierAmount(int index, double[] amounts) =>
        index >= amounts.Length ? 0 : index <= 0 ? amounts[0] : amounts[index] / amounts[index - 1];

    /// <summary>Amounts are compared as coarsely as they are drawn.</summary>
    internal static bool IsNearly(double a, double b)
    {
        var (first, second) = ((float)a, (float)b);
        return MathF.Abs(second - first) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(first), MathF.Abs(second)), float.Epsilon * 8);
    }

    private void Burst()
    {
        effectAnimator?.SetTriggerAndEnable("MilestoneHit");
        ShowGlow();
    }

    private void ShowGlow()
    {
        if (glowTransform is not null)
            glowTransform.Active = true;
    }

    private void SetMultiplierText(double value)
    {
        var isLast = IsNearly(value, 0);
        multiplierText.Text = isLast ? QvTranslation.Get("UIStatic/Max/Upper") : "X" + ModifierRowItem.FormatFactor(value);
        caption?.Active = !isLast;
    }

    private IEnumerator FlyRewards()
    {
        _unitTargetHitIsPlaying = true;
        try
        {
            while (_generatorUnitHitEffectIEQueue.TryDequeue(out var reward))
            {
                yield return Wait.Seconds(initialDelay);
                for (var i = reward.Payouts.Length - 1; i >= 0; i--)
                {
                    DooberManager.Fly(reward.Payouts[i], reward.Origin, hasCanvasOrigin: false);
                    yield return Wait.Seconds(multipleDooberTypeDelay);
                }
            }
        }
        finally
        {
            _unitTargetHitIsPlaying = false;
        }
    }
}

/// <summary>Shows a card's new level in the world, and what it brings.</summary>
public class UpgradeableCurrencyUpgradeEffect : Component
{
    private const string PayoutIncreaseID = "payout";
    private const string SpeedIncreaseID = "speed";

    [Stored] public StateAnimator? effectAnimator;
    [Stored] public Image multiplierIcon = null!;
    [Stored] public Label multiplierText = null!;
    [Stored] public Label oldLevelText = null!;
    [Stored] public Label newLevelText = null!;
    [Stored] public Sprite? payoutIncreaseIcon;
    [Stored] public Sprite? speedIncreaseIcon;

    private Action? _completeAction;

    /// <summary>
    /// Shows the first payout or speed that the level changed. The callback comes when that is over, or at once when there is nothing
    /// to show: flows wait for it.
    /// </summary>
    public void PlayEffect(int level, IModifier modifier, Action? completeAction)
    {
        // Whoever still waits for the upgrade before this one has seen enough of it.
        var interrupted = _completeAction;
        _completeAction = completeAction;
        interrupted?.Invoke();
        oldLevelText.Text = $"{level - 1}";
        newLevelText.Text = $"{level}";
        foreach (var data in modifier.modifierDataCollection.modifierDatas)
        {
            var previous = data.GetAmount(Math.Max(level - 2, 0));
            var current = data.GetAmount(Math.Max(level - 1, 0));
            var isSpeed = data.modifierGroupId.Contains(SpeedIncreaseID, StringComparison.Ordinal);
            if (GeneratorMilestoneEffect.IsNearly(previous, current)
                || !(isSpeed || data.modifierGroupId.Contains(PayoutIncreaseID, StringComparison.Ordinal)))
                continue;
            multiplierIcon.Sprite = isSpeed ? speedIncreaseIcon : ThemePictures.InCurrentTheme(payoutIncreaseIcon);
            multiplierIcon.KeepAspect = true;
            PlayEffect(current / previous);
            return;
        }
        Complete();
    }

    public void PlayEffect(double textAmount)
    {
        multiplierText.Text = "x" + ModifierRowItem.FormatFactor(textAmount);
        Object.Active = true;
        effectAnimator?.SetBoolAndEnable("IsPermanent", true);
        effectAnimator?.SetTriggerAndEnable("Upgraded");
        AudioManager.PlayOneShot("Room_Upgrade");
    }

    /// <summary>The effect's animation has ended.</summary>
    public void Complete()
    {
        Object.Active = false;
        var completeAction = _completeAction;
        _completeAction = null;
        completeAction?.Invoke();
    }
}
