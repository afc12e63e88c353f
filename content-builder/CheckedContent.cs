/*
 * Holds the loaded records, the files they came from and the texts of each language, and collects
 * the problems that checks find in them. The constructor builds all lookups once; checks then
 * query records with All and PartsOf and texts with FindText and TextsOf, and report through
 * Refuse. RefuseHalfTranslated has to run after the checks that use FindMissingTexts, because it
 * leaves out what those have noted in _told.
 */
using System.Text.Json;
using Plovent.Framework;
using Plovent.Implementation;
using Vessick.Assets;

namespace ContentBuilder;

/// <summary>The records and texts of a build as the checks look at them, and what they refuse.</summary>
internal sealed class CheckedContent
{
    /// <summary>
    /// Keyed by reference, so that two records with equal values still keep their own files.
    /// </summary>
    private readonly Dictionary<object, ContentFile> _fileOf = new(ReferenceEqualityComparer.Instance);
    private readonly List<object> _records = [];
    private readonly Dictionary<string, Dictionary<string, (JsonElement Text, ContentFile File)>> _termsByLanguage;
    private readonly HashSet<(string Language, string Term)> _told = [];
    private readonly Dictionary<string, string[]> _themesByFolder;
    private readonly string[] _themes;
    private readonly Dictionary<object, object[]> _partsOf = new(ReferenceEqualityComparer.Instance);
    private readonly List<ContentProblem> _problems = [];

    /// <summary>Takes records whose references all hold.</summary>
    public CheckedContent(IEnumerable<(object Record, ContentFile File)> records, List<ContentFile> files, RecordInspection inspection)
    {
        // This loop must come first: All and the theme lookups below read what it fills.
        foreach (var (asset, file) in records)
        {
            // A wrapping asset is replaced by the data inside it, so checks must pass that data,
            // not the asset, to ThemesOf, PartsOf and Refuse.
            var record = (asset as IGuidReferenceableAsset<IStaticData>)?.data ?? asset;
            _records.Add(record);
            _fileOf[record] = file;
            _partsOf[record] = [.. inspection.PartsOf(record)];
        }
        // The second part of the name is the language: "texts/en/menu.json" belongs to "en". If a
        // term stands in several files of one language, the first in the order of files counts.
        _termsByLanguage = files.Where(file => file.Name.StartsWith("texts/", StringComparison.Ordinal))
            .GroupBy(file => file.Name.Split('/')[1])
            .ToDictionary(language => language.Key, language => language.SelectMany(TermsIn).DistinctBy(term => term.Key).ToDictionary());
        // A stage named by several databases takes the theme of the first; without DistinctBy the
        // second would make ToDictionary throw.
        var themes = All<StageAssetDatabase>().DistinctBy(database => database.StageId).ToDictionary(database => database.StageId, database => database.ThemeId);
        _themes = [.. themes.Values.Distinct()];
        _themesByFolder = All<IStageData>().Where(stage => themes.ContainsKey(stage.id))
            .GroupBy(stage => _fileOf[stage].Folder, stage => themes[stage.id])
            .ToDictionary(folder => folder.Key, folder => folder.Distinct().ToArray());
    }

    /// <summary>
    /// Problems are compared by value, so the same sentence about the same file is told once,
    /// however often it was refused.
    /// </summary>
    public IEnumerable<ContentProblem> Problems => _problems.Distinct();

    public IEnumerable<T> All<T>() => _records.OfType<T>();

    /// <summary>The themes in which a record is shown: that of the tower beside it, else all of them.</summary>
    public string[] ThemesOf(object record) => _themesByFolder.GetValueOrDefault(_fileOf[record].Folder, _themes);

    /// <summary>The record itself and whatever stands inside it.</summary>
    public object[] PartsOf(object record) => _partsOf[record];

    public void Refuse(object record, string message) =>
        _problems.Add(new ContentProblem(_fileOf[record].Path, $"\"{RecordInspection.NameOf(record)}\": {message}"));

    public JsonElement? FindText(string language, string term) =>
        _termsByLanguage.TryGetValue(language, out var terms) && terms.TryGetValue(term, out var found) ? found.Text : null;

    /// <summary>What the player reads, in each language that has the text.</summary>
    public IEnumerable<(string Language, string Text)> TextsOf(string term)
    {
        foreach (var language in _termsByLanguage.Keys)
            if (FindText(language, term) is { } text)
                yield return (language, (text.ValueKind == JsonValueKind.Object ? text.GetProperty("text") : text).ToString());
    }

    /// <summary>One sentence for each language that lacks a text.</summary>
    public IEnumerable<string> FindMissingTexts(string term)
    {
        foreach (var language in LanguagesWithout(term))
        {
            // This runs only as the caller enumerates; a sentence that is not fetched is not noted
            // as told.
            _told.Add((language, term));
            yield return $"there is no text \"{term}\" in texts/{language}/";
        }
    }

    /// <summary>Refuses what only some languages say, unless a check has told of it already.</summary>
    public void RefuseHalfTranslated()
    {
        // The problem is laid to the file of the first language that has the term, since the
        // lacking language has no file to name.
        foreach (var (term, (_, file)) in _termsByLanguage.Values.SelectMany(terms => terms).DistinctBy(term => term.Key))
            foreach (var language in LanguagesWithout(term).Where(language => !_told.Contains((language, term))))
                _problems.Add(new ContentProblem(file.Path, $"\"{term}\" is missing in texts/{language}/"));
    }

    private IEnumerable<string> LanguagesWithout(string term) => _termsByLanguage.Keys.Where(language => !_termsByLanguage[language].ContainsKey(term));

    private static IEnumerable<KeyValuePair<string, (JsonElement Text, ContentFile File)>> TermsIn(ContentFile table)
    {
        try
        {
            return [.. JsonSerializer.Deserialize<JsonElement>(table.Bytes).EnumerateObject().Select(term => KeyValuePair.Create(term.Name, (term.Value, table)))];
        }
        catch (JsonException fault)
        {
            // Broken JSON ends the constructor at once, unlike Refuse, which only collects.
            throw new ContentException(table.Path, fault.Message);
        }
    }
}
