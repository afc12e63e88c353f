namespace Marrowby.UI;

/// <summary>Lets only some buttons of the game be pressed, while the player is shown something.</summary>
internal sealed class ButtonLock
{
    private static readonly HostLocal<ButtonLock> Locks = new(static () => new ButtonLock());

    private List<BaseButton>? _unlockedButtons = [];

    public static ButtonLock Current => Locks.Value;

    /// <summary>Told with whether the buttons that the lock covers are to be disabled.</summary>
    public event Action<bool>? Changed;

    public bool IsOn { get; private set; }

    public bool Covers(BaseButton button) => IsOn && _unlockedButtons?.Contains(button) != true;

    public void Close(List<BaseButton>? whiteList, bool disableOthers, bool pulse)
    {
        Highlight(false);
        _unlockedButtons = whiteList;
        IsOn = true;
        if (pulse)
            Highlight(true);
        Changed.Each(disableOthers);
    }

    public void Open()
    {
        Highlight(false);
        _unlockedButtons = null;
        IsOn = false;
        Changed.Each(false);
    }

    private void Highlight(bool highlighted)
    {
        foreach (var button in _unlockedButtons ?? [])
            if (button.IsAlive())
                button.buttonAnimator?.SetBoolAndEnable("Highlighted", highlighted);
    }
}
