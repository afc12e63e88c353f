using System.Collections;
using System.Numerics;

namespace Marrowby.UI;

/// <summary>
/// The game's button: a press counts only when the pointer went down and came up on it. Drags that begin on it go to the list around it.
/// </summary>
public class BaseButton : Control, IPointerClickHandler, ISubmitHandler, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>A stylus trembles more than a finger.</summary>
    private const float STYLUS_DRAG_THRESHOLD_MULTIPLIER = 1.25f;

    private static readonly HostLocal<Action<BaseButton>?> PushButtonClicked = new();

    /// <summary>After a press the button stays locked until it is enabled again.</summary>
    [Stored] public bool disableOnClick;

    /// <summary>A drag lets the button go even when nothing around it takes the drag.</summary>
    [Stored] public bool deselectOnDrag;
    [Stored] public Image? targetImage;
    [Stored] public ButtonStateSprites stateSprites = new();
    [Stored] public StateAnimator? buttonAnimator;

    /// <summary>The animator sleeps while the button rests.</summary>
    [Stored] public bool shouldDisableAnimator = true;

    /// <summary>What the press does waits until the animator has taken it up.</summary>
    [Stored] public bool waitForAnimation;
    [Stored] public bool debugText;

    /// <summary>A press pays for something: no key that means "back" does that, and no second click of a double click.</summary>
    [Stored] public bool costs;

    private bool _isCreated;
    private bool _isPressed;
    private bool _isLocked;
    private bool _isDragHandedUp;
    private Vector2 _startPosition;

    /// <summary>What a press does.</summary>
    public Action? onClickActions;

    public Action<bool>? OnInteractableChanged;

    /// <summary>The player pressed the button though it is switched off.</summary>
    public event Action? Refused;

    /// <summary>Raised after every accepted click on any button.</summary>
    public static event Action<BaseButton>? onPushButtonClicked
    {
        add => PushButtonClicked.Value += value;
        remove => PushButtonClicked.Value -= value;
    }

    public static bool ButtonsLocked => ButtonLock.Current.IsOn;

    public virtual bool Interactable
    {
        get => ControlInteractable;
        set
        {
            var changed = ControlInteractable != value;
            ControlInteractable = value;
            if (changed)
                OnInteractableChanged.Each(value);
            if (!value && _isPressed)
                buttonAnimator?.SetTriggerAndEnable("ClickButton");
            RefreshInteractableState();
        }
    }

    public ButtonStateSprites StateSprites => stateSprites;

    protected virtual bool TakesDoubleClicks => !costs;

    /// <summary>Whether the canvas groups above let the button be pressed.</summary>
    protected bool GroupsAllowInteraction => CanvasGroup.At(Object).Interactable;

    /// <summary>Restricts pressing to the buttons of a white list until <see cref="UnlockButtons"/>.</summary>
    public static void LockButtons(List<BaseButton>? whiteList, bool disableOthers, bool pulseEnabled) =>
        ButtonLock.Current.Close(whiteList, disableOthers, pulseEnabled);

    /// <summary>Ends the lock. Every button can be pressed then, also those that could not before.</summary>
    public static void UnlockButtons() => ButtonLock.Current.Open();

    /// <summary>Presses the button without a pointer.</summary>
    public void Clicked() => Click(isSimulated: true);

    public void SetStateSprites(ButtonStateSprites buttonStateSprites)
    {
        stateSprites = buttonStateSprites;
        UpdateSpriteState();
    }

    public void SetNewSprites(Sprite? newDefaultSprite, Sprite? newPressedSprite)
    {
        stateSprites.SetDefaultSprite(newDefaultSprite);
        stateSprites.SetPressedSprite(newPressedSprite);
        UpdateSpriteState();
    }

    /// <summary>What the picture shows now becomes the look of the resting button.</summary>
    public void UpdateDefaultSprite() => stateSprites.SetDefaultSprite(targetImage?.Sprite);

    public void SetTargetImageColour(Color colour)
    {
        if (targetImage is not null)
            targetImage.Color = colour;
    }

    public virtual void InvokeOnClickedActions() => onClickActions.Each();

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!Interactable || !GroupsAllowInteraction || _isLocked || _isPressed)
        {
            if (debugText)
                Log.Info("OnPointerDown disabled on " + Object.Name);
            return;
        }
        if (IsCoveredByLock() || (Input.IsDoubleClick && !TakesDoubleClicks))
            return;
        if (debugText)
            Log.Info("OnPointerDown " + Object.Name);
        _isPressed = true;
        _startPosition = pointer.Position;
        buttonAnimator?.ResetTriggerAndEnable("ClickButton");
        buttonAnimator?.ResetTriggerAndEnable("Release");
        buttonAnimator?.SetTriggerAndEnable("Pressed");
        UpdateSpriteState();
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        base.OnPointerExit(pointer);
        LetGo();
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        // What was switched off under the finger, or dragged a list about, has refused nobody.
        if (!Interactable && !_isPressed && !pointer.IsDragging)
            Refused.Each();
        Click(isSimulated: false);
        // A click that was not accepted ends the press too.
        LetGo();
    }

    public virtual void OnSubmit() => Clicked();

    /// <summary>A touch stops the list around the button, as a touch beside the button would.</summary>
    public virtual void OnPotentialDrag(PointerEvent pointer) =>
        Input.Send<IPotentialDragHandler>(Object.Parent, pointer, static (h, e) => h.OnPotentialDrag(e));

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        _isDragHandedUp = false;
        TryHandDragUp(pointer);
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!_isDragHandedUp)
            TryHandDragUp(pointer);
        if (_isDragHandedUp)
            Input.Send<IDragHandler>(Object.Parent, pointer, static (h, e) => h.OnDrag(e));
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (!_isDragHandedUp)
            return;
        if (debugText)
            Log.Info("IEndDragHandler passed Up. Drag End");
        _isDragHandedUp = false;
        Input.Send<IEndDragHandler>(Object.Parent, pointer, static (h, e) => h.OnEndDrag(e));
    }

    protected override void Created()
    {
        base.Created();
        _isCreated = true;
        ButtonLock.Current.Changed += OnButtonsLocked;
        buttonAnimator ??= Get<StateAnimator>();
        if (targetImage is not null && stateSprites.DefaultSprite is null)
            UpdateDefaultSprite();
        RefreshInteractableState();
    }

    protected override void Enabled()
    {
        base.Enabled();
        _isLocked = false;
        if (buttonAnimator is null)
            return;
        buttonAnimator.IsEnabled = true;
        buttonAnimator.SetBoolAndEnable("ShouldDisableAnimator", shouldDisableAnimator);
        buttonAnimator.SetBoolAndEnable("Interactable", Interactable);
    }

    protected override void Disabled()
    {
        base.Disabled();
        _isPressed = false;
        UpdateSpriteState();
    }

    protected override void Destroyed()
    {
        ButtonLock.Current.Changed -= OnButtonsLocked;
        base.Destroyed();
    }

    protected override void StateChanged() => UpdateSpriteState();

    /// <summary>What happens between a click and its actions; the button is locked meanwhile.</summary>
    protected virtual IEnumerator OnPressedRoutine()
    {
        _isLocked = true;
        while (waitForAnimation && buttonAnimator is not null && (buttonAnimator.IsPending("ClickButton") || buttonAnimator.IsPending("Release")))
            yield return Wait.Frame;
        _isLocked = disableOnClick;
        InvokeOnClickedActions();
    }

    protected void RefreshInteractableState(bool force = false)
    {
        UpdateSpriteState();
        buttonAnimator?.SetBoolAndEnable("Interactable", Interactable);
    }

    protected void UpdateSpriteState()
    {
        if (!_isCreated)
            return;
        var state = !Interactable || !GroupsAllowInteraction ? ControlState.Disabled
            : _isPressed ? ControlState.Pressed
            : IsPointerInside ? ControlState.Highlighted
            : ControlState.Normal;
        if (targetImage is not null)
        {
            var special = state switch
            {
                ControlState.Disabled => stateSprites.DisabledSprite,
                ControlState.Pressed => stateSprites.PressedSprite,
                _ => null,
            };
            targetImage.Sprite = special ?? stateSprites.DefaultSprite;
        }
        ShowState(state);
    }

    /// <summary>Told with every refresh of the picture: what stands on the button can follow it.</summary>
    protected virtual void ShowState(ControlState state) { }

    protected virtual void TriggerAnimationOnEnable() => PlayChange("Enable");

    protected virtual void TriggerAnimationOnDisable() => PlayChange("Disable");

    private void PlayChange(string trigger)
    {
        Log.Info($"{trigger}d Interactable: {Interactable} Button Name : {Object.Name}");
        buttonAnimator?.ResetTriggerAndEnable(trigger);
        buttonAnimator?.SetTriggerAndEnable(trigger);
    }

    private void Click(bool isSimulated)
    {
        if (!Interactable || !GroupsAllowInteraction || _isLocked || (!isSimulated && !_isPressed))
        {
            if (debugText)
                Log.Info($"click failed {Object.Name} :{Interactable} : {_isLocked} : {_isPressed}: {isSimulated}");
            return;
        }
        if (IsCoveredByLock())
            return;
        if (debugText)
            Log.Info("OnPointerClick " + Object.Name);
        if (!isSimulated && buttonAnimator is not null)
        {
            if (buttonAnimator.StateName == ButtonMotion.PressedState)
                buttonAnimator.ResetTriggerAndEnable("Pressed");
            buttonAnimator.SetTriggerAndEnable("Release");
        }
        if (Object.ActiveInHierarchy)
            StartRoutine(OnPressedRoutine());
        _isPressed = false;
        UpdateSpriteState();
        PushButtonClicked.Value.Each(this);
    }

    private void LetGo()
    {
        if (!_isPressed)
            return;
        if (debugText)
            Log.Info("OnPointerExit " + Object.Name);
        _isPressed = false;
        buttonAnimator?.ResetTriggerAndEnable("Pressed");
        buttonAnimator?.SetTriggerAndEnable("Release");
        UpdateSpriteState();
    }

    private void TryHandDragUp(PointerEvent pointer)
    {
        var threshold = Input.DragThreshold * (pointer.IsStylus ? STYLUS_DRAG_THRESHOLD_MULTIPLIER : 1);
        if (Object.Parent is null || (_isPressed && Vector2.Distance(pointer.Position, _startPosition) < threshold))
            return;
        _isDragHandedUp = true;
        var taker = Input.Send<IBeginDragHandler>(Object.Parent, pointer, static (h, e) => h.OnBeginDrag(e));
        if (!_isPressed || (taker is null && !deselectOnDrag))
            return;
        if (debugText)
            Log.Info("IBeginDragHandler passed up. Button released");
        LetGo();
    }

    private bool IsCoveredByLock()
    {
        if (!ButtonLock.Current.Covers(this))
            return false;
        if (debugText)
            Log.Info($"Buttons Locked. {Object.Name} is not permitted to be pressed");
        return true;
    }

    private void OnButtonsLocked(bool disabled) => Interactable = !disabled || !ButtonLock.Current.Covers(this);
}

/// <summary>Shows and hides a button together with whether it can be pressed.</summary>
public static class BaseButtonExtensions
{
    /// <summary>Changes the control's own flag only: nobody is told.</summary>
    public static void Show(this BaseButton button, bool interactable)
    {
        button.Object.Active = true;
        button.ControlInteractable = interactable;
    }

    public static void Hide(this BaseButton button) => button.Object.Active = false;
}
