namespace Vessick.Presentation;

public enum BattleSpeedupButtonState
{
    Locked = 0,
    Available = 1,
    Active = 2,
}

/// <summary>One speed that a battle can be watched at.</summary>
public class BattleSpeedupButton : Component
{
    [Stored] public BaseButton Button = null!;
    [Stored] public LayoutGroup LayoutGroup = null!;
    [Stored] public Label Text = null!;
    [Stored] public Image IconImage = null!;

    /// <summary>Tells when a locked speed opens.</summary>
    [Stored] public Tooltip? Tooltip;

    [Stored] public BattleSpeedupButtonState State = BattleSpeedupButtonState.Available;
}
