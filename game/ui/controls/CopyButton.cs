/*
 * Swaps the label's term for the copied notice and puts the old one back when the countdown ends
 * or the component is disabled.
 */
namespace Marrowby.UI;

/// <summary>Puts a text on the clipboard, and has its button say so for a moment.</summary>
public class CopyButton : Component
{
    private const float Seconds = 1.5f;
    private const string CopiedTerm = "UIStatic/Common/Copied";

    [Stored] public Localize label = null!;

    private string? _restingTerm;
    private float _secondsLeft;

    public void Copy(string text)
    {
        GameHost.Current.Part<InputSystem>().Clipboard.Text = text;
        // Kept only if none is held: a second press at 1.0 seconds would otherwise save the notice
        // itself. It just extends the notice to 2.5.
        _restingTerm ??= label.Term;
        label.Term = CopiedTerm;
        _secondsLeft = Seconds;
    }

    protected override void Update()
    {
        if ((_secondsLeft -= GameTime.UnscaledDelta) <= 0)
            Rest();
    }

    protected override void Disabled() => Rest();

    private void Rest()
    {
        if (_restingTerm is not null)
            label.Term = _restingTerm;
        _restingTerm = null;
    }
}
