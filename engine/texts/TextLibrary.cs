using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The game's texts by term, in the player's language. Content keeps them as "texts/en/screens/settings.json": {"term": "text"},
/// or {"term": {"text": "…", "about": "…"}} where a term says something about itself, such as who speaks.
/// </summary>
public sealed class TextLibrary
{
    public const string DefaultLanguage = "en";
    private const string Folder = "texts/";

    private readonly GameHost _host = GameHost.Current;
    private readonly Dictionary<string, Dictionary<string, TermText>> _languages = new(StringComparer.Ordinal);
    private string _language = DefaultLanguage;

    /// <summary>Another language was chosen.</summary>
    public event Action? LanguageChanged;

    /// <summary>The languages that content has texts in.</summary>
    public IReadOnlyList<string> Languages { get; } =
        [.. Assets.System.FilesIn(Folder).Select(file => file[Folder.Length..].Split('/')[0]).Distinct()];

    /// <summary>The player's language as a code of two letters. What the player reads is written in its manner from then on.</summary>
    public string Language
    {
        get => _language;
        set
        {
            if (_language == value)
                return;
            _language = value;
            _host.Culture = CultureInfo.GetCultureInfo(value);
            Version++;
            foreach (var shown in Shown.ToArray())
                shown.Refresh();
            LanguageChanged.Each();
        }
    }

    public IEnumerable<string> AllTerms => Terms(_language).Keys;

    /// <summary>The texts that are on the screen; hundreds come and go with a list.</summary>
    internal HashSet<Localize> Shown { get; } = [];

    /// <summary>Counts up with every change of the language.</summary>
    internal int Version { get; private set; }

    /// <summary>Takes the language of a culture, or the default one when the game does not speak it.</summary>
    public void Choose(CultureInfo culture) =>
        Language = Languages.Contains(culture.TwoLetterISOLanguageName) ? culture.TwoLetterISOLanguageName : DefaultLanguage;

    /// <summary>The text of a term; none when the language has no translation.</summary>
    public string? Find(string term) => Terms(_language).TryGetValue(term, out var found) ? found.Text : null;

    /// <summary>What the term says about itself, whatever the language.</summary>
    public string About(string term) =>
        Terms(_language).TryGetValue(term, out var own) && own.About.Length > 0 ? own.About
        : Terms(DefaultLanguage).TryGetValue(term, out var first) ? first.About : "";

    /// <summary>All terms that stand under a heading: "Battle/Skill" has "Battle/Skill/rally".</summary>
    public IEnumerable<string> TermsUnder(string heading) =>
        Terms(_language).Keys.Where(term => term.StartsWith(heading + "/", StringComparison.Ordinal));

    public void Add(string language, string term, string text, string about = "") => Terms(language)[term] = new TermText(text, about);

    private Dictionary<string, TermText> Terms(string language)
    {
        if (_languages.TryGetValue(language, out var terms))
            return terms;
        _languages[language] = terms = new Dictionary<string, TermText>(StringComparer.Ordinal);
        foreach (var file in Assets.System.FilesIn($"{Folder}{language}/"))
            Read(file, terms);
        return terms;
    }

    private static void Read(string file, Dictionary<string, TermText> terms)
    {
        using var json = JsonDocument.Parse(Assets.Read(file));
        foreach (var entry in json.RootElement.EnumerateObject())
        {
            var text = entry.Value.ValueKind == JsonValueKind.String
                ? new TermText(entry.Value.GetString()!, "")
                : new TermText(entry.Value.GetProperty("text").GetString()!, entry.Value.GetProperty("about").GetString()!);
            if (!terms.TryAdd(entry.Name, text))
                Log.Error($"{file}: the term \"{entry.Name}\" stands in another file too.");
        }
    }

    private readonly record struct TermText(string Text, string About);
}

/// <summary>The short way to the running game's texts.</summary>
public static class Texts
{
    public static TextLibrary Library => GameHost.Current.Part<TextLibrary>();

    /// <summary>The text of a term; none when the language has no translation.</summary>
    public static string? Find(string term) => Library.Find(term);
}
