using System.Globalization;

namespace Vessick.Presentation;

/// <summary>The row of speeds under a battle.</summary>
public class BattleSpeedupControls : Component
{
    public const int speedLevelOneUnlockStageIndex = 5;

    /// <summary>How far the row sinks at the end, in heights of the screen.</summary>
    private const float SlideOut = 0.33f;

    [Stored] public BattleSpeedupButton[] speedupButtons = [];
    [Stored] public float[] speedValues = [];
    [Stored] public Sprite? activeButtonBackground;
    [Stored] public Sprite? activeButtonPressedBackground;
    [Stored] public Sprite? availableButtonBackground;
    [Stored] public Sprite? availableButtonPressedBackground;
    [Stored] public Sprite? lockedButtonBackground;
    [Stored] public Sprite? activeButtonIcon;
    [Stored] public Sprite? lockedButtonIcon;
    [Stored] public BattlePlayer battlePlayer = null!;
    [Stored] public Image backgroundImage = null!;
    [Stored] public int lockedHorizontalPadding;
    [Stored] public int availableHorizontalPadding;
    [Stored] public int activeHorizontalPadding;

    private bool[] speedupButtonUnlockedStates = [];

    public IReadOnlyList<BattleSpeedupButton> SpeedupButtons => speedupButtons;
    public Image BackgroundImage => backgroundImage;

    public void ShowControls(bool show) => Object.Active = backgroundImage.Object.Active = show;

    public float GetSpeedValue(int index) => speedValues[index];

    public void RefreshButtonStates(int activeIndex)
    {
        foreach (var (index, button) in speedupButtons.Index())
        {
            (button.State, var icon, var plate, var pressed, var padding) =
                !speedupButtonUnlockedStates[index] ? (BattleSpeedupButtonState.Locked, lockedButtonIcon, lockedButtonBackground, lockedButtonBackground, lockedHorizontalPadding)
                : index == activeIndex ? (BattleSpeedupButtonState.Active, activeButtonIcon, activeButtonBackground, activeButtonPressedBackground, activeHorizontalPadding)
                : (BattleSpeedupButtonState.Available, null, availableButtonBackground, availableButtonPressedBackground, availableHorizontalPadding);
            button.IconImage.Sprite = icon;
            button.IconImage.Object.Active = icon is not null;
            button.Button.SetStateSprites(new ButtonStateSprites(plate, pressed, lockedButtonBackground));
            button.LayoutGroup.Padding = button.LayoutGroup.Padding with { Left = padding, Right = padding };
        }
    }

    protected override void Created()
    {
        var isSecondOpen = QvPlayerPrefs.GetInt(ProgressPrefs.CurrentStageIndex, -1) >= speedLevelOneUnlockStageIndex;
        speedupButtonUnlockedStates = new bool[speedupButtons.Length];
        foreach (var (index, button) in speedupButtons.Index())
        {
            button.Text.Text = "x" + speedValues[index].ToString("0", CultureInfo.CurrentCulture);
            button.Tooltip?.SetText("", LockedFeatures.Describe(speedLevelOneUnlockStageIndex + 1));
            speedupButtonUnlockedStates[index] = index == 0 || (index == 1 && isSecondOpen);
        }
        battlePlayer.onEndingBattle += OnEndingBattle;
    }

    protected override void Destroyed() => battlePlayer.onEndingBattle -= OnEndingBattle;

    private void OnEndingBattle(BattleResult result) => Object.MoveYTo(Object.Position.Y - SlideOut * Screen.Size.Y, battlePlayer.EndBattleDuration);
}
