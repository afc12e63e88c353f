using Plovent.Tools.Common;

namespace Marrowby.UI;

/// <summary>A bar that fills softly. When it falls, its ghost follows later and shows what was lost.</summary>
public class Bar : Component
{
    [Stored] public Image? fill;
    [Stored] public Image? ghost;
    [Stored] public Label? text;

    private float _share;

    /// <summary>0 to 1.</summary>
    public float Share => _share;

    public void Show(float share, string? label = null, bool atOnce = false)
    {
        if (text is not null && label is not null)
            text.Text = label;
        share = Math.Clamp(share, 0, 1);
        if (_share == share || fill is null)
            return;
        var falls = share < _share;
        _share = share;
        Tweens.Kill(fill);
        if (ghost is not null)
            Tweens.Kill(ghost);
        if (atOnce || !Object.ActiveInHierarchy)
        {
            fill.FillAmount = share;
            if (ghost is not null)
                ghost.FillAmount = share;
            return;
        }
        if (ghost is null || !falls)
            fill.FillTo(share, 0.3f).Eased(Ease.OutQuad).Unscaled();
        else
            fill.FillAmount = share;
        ghost?.FillTo(share, falls ? 0.4f : 0.3f).Eased(Ease.OutQuad).Delayed(falls ? 0.25f : 0).Unscaled();
    }

    /// <summary>Shows how much there is of how much is needed: "32/40".</summary>
    public void ShowCount(double count, double needed, bool atOnce = false) => Show(
        needed > 0 ? (float)(count / needed) : 1,
        $"{NumberFormatter.FormatDouble(count, true)}/{NumberFormatter.FormatDouble(needed, true)}",
        atOnce);
}
