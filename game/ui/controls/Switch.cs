using System.Numerics;

namespace Marrowby.UI;

/// <summary>A switch of the kit: it clicks and gives way when the player throws it, and is quiet when a screen sets it.</summary>
public class Switch : Toggle
{
    [Stored, AudioGroup] public string groupId = "UI_Toggle";

    public override void OnSubmit()
    {
        var wasOn = IsOn;
        base.OnSubmit();
        if (IsOn == wasOn)
            return;
        AudioManager.PlayOneShot(groupId);
        Tweens.Kill(Object);
        Object.LocalScale = new Vector2(0.9f);
        Object.ScaleTo(1, 0.14f).Eased(Ease.OutBack).Unscaled();
    }
}
