namespace Vessick.Presentation;

/// <summary>Shows one of the game's own pages, or an address that could not be opened, or a mail that could not be handed over, to be copied.</summary>
public class LinkPanel : WiredPanel
{
    /// <summary>Where the paper begins under a reason.</summary>
    public const float TopUnderReason = 256;

    private const float TopOfPage = 84;
    private const float HeightForAddress = 588;
    private const float HeightForLetter = 1060;
    private const float HeightForPage = 1640;

    private const string QuestionForm = "<size=115%><b>{0}</b></size>";

    [Stored] public Box frame = null!;
    [Stored] public Localize title = null!;
    [Stored] public Localize reason = null!;
    [Stored] public Box paper = null!;
    [Stored] public ScrollView list = null!;
    [Stored] public Label addressText = null!;
    [Stored] public BaseButton copyButton = null!;

    private string _toCopy = "";

    public void Show(string reasonTerm, string toCopy)
    {
        reason.Term = reasonTerm;
        Show("UIStatic/LinkPanel/Title", toCopy.ReplaceLineEndings("\n"), toCopy, toCopy.Contains('\n') ? HeightForLetter : HeightForAddress);
    }

    public void Show(Page page)
    {
        var folder = GameHost.Current.DataFolder;
        // A path has no spaces, and may be longer than a line.
        var shown = folder.Replace($"{Path.DirectorySeparatorChar}", $"{Path.DirectorySeparatorChar}{TextStyle.MayBreak}", StringComparison.Ordinal);
        Show(page.Title, page.Write(shown, QuestionForm), page.Write(folder), HeightForPage, isPage: true);
    }

    protected override void Initialise()
    {
        base.Initialise();
        Wires.Add(copyButton, () => copyButton.Get<CopyButton>()!.Copy(_toCopy));
    }

    private void Show(string titleTerm, string text, string toCopy, float height, bool isPage = false)
    {
        title.Term = titleTerm;
        _toCopy = toCopy;
        (addressText.IsRich, addressText.Text) = (isPage, text);
        frame.Height = height;
        reason.Object.Active = !isPage;
        paper.OffsetMax = paper.OffsetMax with { Y = isPage ? -TopOfPage : -TopUnderReason };
        list.VerticalPosition = 1;
        Show();
    }
}
