using System.Numerics;

namespace Marrowby.UI;

/// <summary>A red mark on the corner of something that the player can do now: a number, or an exclamation mark.</summary>
public class Badge : Component
{
    [Stored] public Image? plate;
    [Stored] public Label? text;

    /// <summary>0 hides the badge.</summary>
    public void ShowCount(int count) => Show(count > 0, "badge-count", count > 99 ? "99+" : $"{count}");

    public void ShowAlert(bool isShown = true) => Show(isShown, "badge-alert", "");

    public void Hide() => Object.Active = false;

    private void Show(bool isShown, string picture, string label)
    {
        var appears = isShown && !Object.Active;
        Object.Active = isShown;
        if (!isShown)
            return;
        if (plate is not null)
            plate.Sprite = Kit.Picture(picture);
        if (text is not null)
            text.Text = label;
        if (!appears || !Object.ActiveInHierarchy)
            return;
        Tweens.Kill(Object);
        Object.LocalScale = new Vector2(0.4f);
        Object.ScaleTo(1, 0.2f).Eased(Ease.OutBack).Unscaled();
    }
}
