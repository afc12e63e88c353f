namespace Vessick.Presentation;

/// <summary>A row that is on or off; whoever listens to its button says which.</summary>
public class SettingsToggle : Component
{
    public const string SoundToggle = nameof(SoundToggle);

    [Stored] public BaseButton button = null!;
    [Stored] public StateAnimator animator = null!;

    private bool enabled;

    public BaseButton Button => button;

    public bool IsOn => enabled;

    public void SetToggle(bool isOn)
    {
        enabled = isOn;
        animator.SetBoolAndEnable(SoundToggle, isOn);
    }

    protected override void Enabled() => SetToggle(enabled);
}
