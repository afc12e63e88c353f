using System.Numerics;

namespace StorySequence;

/// <summary>The narrator's line.</summary>
public abstract class BaseCaption : Component
{
    public abstract void Show(string text);

    public abstract void Hide();
}

/// <summary>A box as large as its text. A term is looked up.</summary>
public class AmbrelCanvasCaption : BaseCaption
{
    [Stored] public Box _container = null!;
    [Stored] public Label _textField = null!;
    [Stored] public float _widestText = 700;

    public override void Show(string text)
    {
        _container.Object.Active = true;
        _textField.Text = Texts.Find(text) ?? text;
        _container.Size = _textField.EvenSize(_widestText) - _textField.Box.SizeDelta;
    }

    public override void Hide()
    {
        _container.Object.Active = false;
        _textField.Text = "";
    }
}

/// <summary>Takes the tap that turns the page, and after a while shows that it waits for one.</summary>
public abstract class BaseNextFrameButton : Component
{
    public abstract void AddOnClickCallback(Action callback);

    public abstract void RemoveOnClickCallback(Action callback);

    public abstract void Show(float delaySeconds);

    /// <summary>Only the sign goes: a tap always counts.</summary>
    public abstract void Hide();
}

public class AmbrelCanvasNextFrameButton : BaseNextFrameButton
{
    [Stored] public Button Button = null!;
    [Stored] public CanvasGroup? _continueGroup;
    [Stored] public float _fadeInDurationSeconds;

    public override void AddOnClickCallback(Action callback) => Button.Clicked += callback;

    public override void RemoveOnClickCallback(Action callback) => Button.Clicked -= callback;

    public override void Show(float delaySeconds) => _continueGroup?.FadeTo(1, _fadeInDurationSeconds).Delayed(delaySeconds);

    public override void Hide()
    {
        if (_continueGroup is null)
            return;
        Tweens.Kill(_continueGroup);
        _continueGroup.Alpha = 0;
    }
}

/// <summary>Bars above and below the picture on a screen that is narrower than it. They follow the window.</summary>
public class StorySequenceLetterboxer : Component
{
    public const float idealAspectRatio = 0.56f;

    /// <summary>Beyond 1, a bar reaches over the edge of the screen.</summary>
    [Stored] public float coverageMultiplier = 2;

    [Stored] public Image? topBar;
    [Stored] public Image? bottomBar;

    public static bool LetterboxingRequired => ScreenSize.GetScreenSize() is var screen && screen.X / screen.Y < idealAspectRatio;

    public bool Valid => topBar is not null && bottomBar is not null;

    public void MoveIn()
    {
        if (!Valid)
        {
            if (LetterboxingRequired)
                Logs.Log(LogSeverity.Log, "Letterboxer attempting to move in with missing components");
            return;
        }
        var screen = ScreenSize.GetScreenSize();
        var band = LetterboxingRequired ? (screen.Y - screen.X / idealAspectRatio) / 2 / Canvas.ScreenScale(screen) : 0;
        Place(topBar!.Box, -band);
        Place(bottomBar!.Box, band);

        void Place(Box bar, float y)
        {
            bar.AnchoredPosition = new Vector2(bar.AnchoredPosition.X, y);
            bar.Height = band * coverageMultiplier;
        }
    }

    protected override void Enabled() => Screen.Info.Resized += MoveIn;

    protected override void Disabled() => Screen.Info.Resized -= MoveIn;
}

public static class ScreenSize
{
    /// <summary>In pixels.</summary>
    public static Vector2 GetScreenSize() => Screen.Size;
}
