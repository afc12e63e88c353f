using System.Numerics;

namespace Marrowby.UI;

/// <summary>The pictures a button shows in each of its states.</summary>
[Record]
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

/// <summary>Takes a button's touches without being seen, unless the canvas groups above switched it off: then what lies behind gets them.</summary>
public class Touchable : TouchArea
{
    /// <summary>What a mask cuts off takes no touches; without this, all of the box does.</summary>
    [Stored] public bool ignoreMaskedRaycasts = true;

    public override bool IsHitBeyondMasks => !ignoreMaskedRaycasts;

    public override bool Hits(Vector2 local) => base.Hits(local) && CanvasGroup.At(Object).Interactable;
}

/// <summary>How buttons move: they give way under the finger, spring back, and beat while they are pointed out.</summary>
public static class ButtonMotion
{
    public const string PressedState = "Button Pressed";

    private const string Resting = "Button Resting";
    private const string Released = "Button Released";
    private const string Pulsing = "Button Highlighted";
    private const string Asleep = "Button Asleep";

    /// <summary>The animator of every button. It switches itself off when there is nothing to move; the next press wakes it.</summary>
    public static readonly AnimatorTable Table = NewTable();

    /// <summary>The same for buttons that know more parameters.</summary>
    public static AnimatorTable NewTable() => new AnimatorTable()
        .Bool("ShouldDisableAnimator")
        .Bool("Interactable", true)
        .Bool("Highlighted")
        .Trigger("Pressed")
        .Trigger("Release")
        .Trigger("ClickButton")
        .Trigger("Enable")
        .Trigger("Disable")
        .State(Resting, entered: static animator => SetScale(animator.Object, 1))
        .State(PressedState, new MotionClip(PressedState, 0.06f).Scale("", (0, 0.97f), (0.06f, 0.94f)))
        .State(Released, new MotionClip(Released, 0.14f).Move<SceneObject>("", SetScale, Ease.OutQuad, (0, 0.94f), (0.06f, 1.04f), (0.14f, 1)))
        .State(Pulsing, new MotionClip(Pulsing, 0.9f, ClipWrap.Loop).Scale("", (0, 1), (0.45f, 1.06f), (0.9f, 1)))
        .State(Asleep, entered: static animator => animator.IsEnabled = false)
        .GoFromAny(PressedState, "Pressed")
        .GoFromAny(Released, "Release")
        .GoFromAny(Released, "ClickButton")
        .GoFromAny(Released, "Enable")
        .GoFromAny(Released, "Disable")
        .GoAtEnd(Released, Resting)
        .Go(Resting, Pulsing, "Highlighted")
        .Go(Pulsing, Resting, "!Highlighted")
        .GoAtEnd(Resting, Asleep, "ShouldDisableAnimator")
        .GoAtEnd(Asleep, Resting);

    private static void SetScale(SceneObject target, float scale) => target.LocalScale = new Vector2(scale);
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
