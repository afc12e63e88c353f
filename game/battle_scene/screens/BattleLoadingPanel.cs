namespace Vessick.Presentation;

/// <summary>Covers the way into a battle and out of it.</summary>
public class BattleLoadingPanel : Panel
{
    [Stored] public Slider slider = null!;

    public void SetProgress(float progress) => slider.Value = Math.Clamp(progress, 0, 1);

    public override void OnBackPressed() { }

    protected override void OnShow()
    {
        slider.Value = 0;
        base.OnShow();
    }
}
