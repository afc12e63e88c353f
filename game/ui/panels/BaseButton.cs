namespace Marrowby.UI;

/// <summary>The pictures a button shows in each of its states.</summary>
public class ButtonStateSprites
{
    [Stored] private Sprite? _defaultSprite;
    [Stored] private Sprite? _pressedSprite;
    [Stored] private Sprite? _disabledSprite;

    public ButtonStateSprites() { }

    public ButtonStateSprites(Sprite? defaultSprite, Sprite? pressedSprite = null, Sprite? disabledSprite = null)
    {
        _defaultSprite = defaultSprite;
        _pressedSprite = pressedSprite;
        _disabledSprite = disabledSprite;
    }

    public Sprite? DefaultSprite => _defaultSprite;
    public Sprite? PressedSprite => _pressedSprite;
    public Sprite? DisabledSprite => _disabledSprite;

    public void SetDefaultSprite(Sprite? sprite) => _defaultSprite = sprite;

    public void SetPressedSprite(Sprite? sprite) => _pressedSprite = sprite;
}

/// <summary>The game's button: a press counts only when the pointer went down and came up on it.</summary>
public class BaseButton : Control
{
    [Stored] public bool disableOnClick;
    [Stored] public bool deselectOnDrag;
    [Stored] public Image? targetImage;
    [Stored] public ButtonStateSprites stateSprites = new();
    [Stored] public StateAnimator? buttonAnimator;
    [Stored] public bool shouldDisableAnimator = true;
    [Stored] public bool waitForAnimation;

    /// <summary>What a press does.</summary>
    public Action? onClickActions;

    public Action<bool>? OnInteractableChanged;

    /// <summary>Raised after every accepted click on any button.</summary>
    public static event Action<BaseButton>? onPushButtonClicked { add { } remove { } }

    public static bool ButtonsLocked => false;

    public virtual bool Interactable { get => ControlInteractable; set => ControlInteractable = value; }

    public ButtonStateSprites StateSprites => stateSprites;

    protected bool GroupsAllowInteraction { get; private set; } = true;

    /// <summary>Restricts pressing to the buttons of a white list until <see cref="UnlockButtons"/>.</summary>
    public static void LockButtons(List<BaseButton>? whiteList, bool disableOthers, bool pulseEnabled) { }

    public static void UnlockButtons() { }

    /// <summary>Presses the button without a pointer.</summary>
    public void Clicked() { }

    public void SetStateSprites(ButtonStateSprites buttonStateSprites) { }

    public void SetNewSprites(Sprite? newDefaultSprite, Sprite? newPressedSprite) { }

    public void UpdateDefaultSprite() { }

    public void SetTargetImageColour(Color colour) { }

    public virtual void InvokeOnClickedActions() => onClickActions?.Invoke();

    protected void RefreshInteractableState(bool force = false) { }

    protected void UpdateSpriteState() { }

    protected virtual void TriggerAnimationOnEnable() { }

    protected virtual void TriggerAnimationOnDisable() { }
}

/// <summary>Shows and hides a button together with whether it can be pressed.</summary>
public static class BaseButtonExtensions
{
    public static void Show(this BaseButton button, bool interactable) { }

    public static void Hide(this BaseButton button) { }
}

/// <summary>One named look of a button.</summary>
public class ButtonState<TSettings>
{
    [Stored] private TSettings _settings = default!;

    public TSettings Settings { get => _settings; set => _settings = value; }
}

/// <summary>Switches a button between named looks.</summary>
public abstract class ButtonStateController<TState, TSettings> : Component where TState : struct, Enum
{
    [Stored] public List<ButtonState<TSettings>> buttonStates = [];

    public abstract void ChangeState(TState state);

    protected abstract void ApplyButtonStateSettings(TSettings settings);
}
