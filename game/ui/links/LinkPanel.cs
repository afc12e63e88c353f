namespace Vessick.Presentation;

/// <summary>Shows an address that could not be opened, or a mail that could not be handed over, to be copied.</summary>
public class LinkPanel : WiredPanel
{
    private const float HeightForAddress = 588;
    private const float HeightForLetter = 1060;

    [Stored] public Box frame = null!;
    [Stored] public Localize reason = null!;
    [Stored] public Label addressText = null!;
    [Stored] public BaseButton copyButton = null!;

    private string _toCopy = "";

    public void Show(string reasonTerm, string toCopy)
    {
        reason.Term = reasonTerm;
        _toCopy = toCopy;
        addressText.Text = toCopy.ReplaceLineEndings("\n");
        frame.Height = toCopy.Contains('\n') ? HeightForLetter : HeightForAddress;
        Show();
    }

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(copyButton, () => copyButton.Get<CopyButton>()!.Copy(_toCopy));
    }
}
