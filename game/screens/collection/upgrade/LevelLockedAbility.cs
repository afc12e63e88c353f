using System.Collections;

namespace Vessick.Presentation;

/// <summary>Something that a Garvan can do, or will be able to from some level of the weapon on. A tap explains it.</summary>
public class LevelLockedAbility : Component
{
    public const string UnlockStateId = "UI_Tag_Unlock";

    private const string LockedParam = "isLocked";
    private const string UnlockedParam = "Unlock";
    private const string NextParam = "isNext";

    /// <summary>The game goes on even if the animator never unlocks.</summary>
    private const double LongestUnlockSeconds = 2;

    [Stored] public StateAnimator? animator;
    [Stored] public Label? lockedText;
    [Stored] public BaseButton? tooltipButton;
    [Stored] public Tooltip? tooltip;
    [Stored] public Tooltip? altTooltip;

    private Tooltip? _activeTooltip;
    private bool _isLocked;
    private bool _isNext;

    /// <summary>Stored levels count from 0.</summary>
    public int LevelUnlockedAt { get; private set; }

    /// <summary>The one in use; none while the ability cannot be seen.</summary>
    public Tooltip? Tooltip => _activeTooltip;

    public void SetState(int currentLevel, int unlockLevel, bool useAltTooltip)
    {
        LevelUnlockedAt = unlockLevel;
        _isLocked = currentLevel < unlockLevel;
        _isNext = false;
        ApplyState();
        if (lockedText is not null)
            lockedText.Text = QvTranslation.Say("UIStatic/LevelLockedAbility/Title", unlockLevel + 1);
        if (useAltTooltip)
            _activeTooltip = altTooltip;
    }

    /// <summary>Says that the upgrade which the player is about to make brings this.</summary>
    public void Announce()
    {
        _isNext = true;
        ApplyState();
        if (lockedText is not null)
            lockedText.Text = QvTranslation.Say("UIDynamic/LevelLockedAbility/Next", LevelUnlockedAt + 1);
    }

    /// <summary>Shows the ability as new and explains it until the explanation is closed.</summary>
    public IEnumerator PlayUpgradeEffect()
    {
        if (Tooltip is { State: ToggleState.Off } closed)
            closed.Toggle();
        animator?.SetTrigger(UnlockedParam);
        var end = GameTime.RealSeconds + LongestUnlockSeconds;
        do
            yield return Wait.EndOfFrame;
        while (animator is not null && animator.StateName != UnlockStateId && GameTime.RealSeconds < end);
        while (Tooltip is { State: ToggleState.On })
            yield return Wait.EndOfFrame;
    }

    protected override void Enabled()
    {
        _activeTooltip = tooltip;
        // Animators forget when they are switched off.
        ApplyState();
        if (tooltipButton is not null)
            tooltipButton.onClickActions += OnTooltipToggle;
    }

    protected override void Disabled()
    {
        _activeTooltip = null;
        if (tooltipButton is not null)
            tooltipButton.onClickActions -= OnTooltipToggle;
    }

    private void ApplyState()
    {
        animator?.SetBool(LockedParam, _isLocked);
        animator?.SetBool(NextParam, _isNext);
    }

    private void OnTooltipToggle() => Tooltip?.Toggle();
}
