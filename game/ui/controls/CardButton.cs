namespace Marrowby.UI;

/// <summary>A button with a look of its own, such as a card.</summary>
public class CardButton : BaseButton
{
    /// <summary>Lies over all of the card while the mouse does.</summary>
    [Stored] public SceneObject? shine;

    protected override void ShowState(ControlState state)
    {
        if (shine is null)
            return;
        shine.Active = state == ControlState.Highlighted;
        if (shine.Active)
            shine.SiblingIndex = int.MaxValue;
    }
}
