namespace Vessick.Presentation;

/// <summary>A page that the game has with it, for when there is none outside. It shows the texts under its heading, in the order of their file.</summary>
public sealed record Page(string Heading, string Title)
{
    public static readonly Page Privacy = new("UIStatic/PrivacyPage", "UIStatic/PrivacyPolicyPanel/PolicyButton");
    public static readonly Page Terms = new("UIStatic/TermsPage", "UIStatic/PrivacyPolicyPanel/ToSButton");
    public static readonly Page Questions = new("UIStatic/QuestionsPage", "UIStatic/CustomerSupportPanel/Faq");

    private const string Question = "/Question";

    /// <summary>The whole page; questions are set apart by their look.</summary>
    public string Write(string folder, string questionForm = "{0}") =>
        string.Concat(Texts.Library.TermsUnder(Heading).Select(term => Paragraph(term, questionForm))).Trim().Replace("{FOLDER}", folder, StringComparison.Ordinal);

    private static string Paragraph(string term, string questionForm)
    {
        var text = Texts.Find(term);
        return term.EndsWith(Question, StringComparison.Ordinal) ? questionForm.Replace("{0}", text, StringComparison.Ordinal) + "\n" : text + "\n\n";
    }
}
