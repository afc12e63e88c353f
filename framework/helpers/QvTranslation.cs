using System.Globalization;

namespace Vessick.Common;

/// <summary>Marks a text that is a term, or that completes some; content whose term lacks a text is refused.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TermAttribute(params string[] formats) : Attribute
{
    public IEnumerable<string> Complete(string text) => formats.Length == 0 ? [text] : formats.Select(format => string.Format(CultureInfo.InvariantCulture, format, text));
}

/// <summary>
/// Translates terms and falls back to a readable text. A term may have numbered placeholders itself ("Battle/Skill/{0}"), which its parameters fill;
/// those of the text that the player reads are filled by <see cref="Say"/>.
/// </summary>
public static class QvTranslation
{
    /// <summary>The translation with values in its placeholders: "{0} of {1} rooms".</summary>
    public static string Say(string term, params object[] values) => string.Format(CultureInfo.CurrentCulture, Get(term), values);

    /// <summary>The translation, or the finished term itself. The parameters are an array, so that none is taken for a fallback.</summary>
    public static string Get(string term, object[]? termParameters = null) =>
        CheckMakeTerm(term, out var finished, out var translation, termParameters) ? translation : finished;

    /// <summary>The translation, or the fallback.</summary>
    public static string Get(string term, string fallback, object[]? termParameters = null) =>
        CheckMakeTerm(term, out _, out var translation, termParameters) ? translation : fallback;

    public static bool Has(string term, params object[] termParameters) => CheckMakeTerm(term, out _, termParameters);

    /// <summary>Fills the placeholders of a term and tells whether it has a translation.</summary>
    public static bool CheckMakeTerm(string termbase, out string term, params object[] termParameters) =>
        CheckMakeTerm(termbase, out term, out _, termParameters);

    /// <summary>Leaves the component alone when the term has no translation.</summary>
    public static bool SetTermOnLocalizeComponent(Localize localize, string termbase, params object[] termParameters)
    {
        var isTranslated = CheckMakeTerm(termbase, out var term, termParameters);
        if (isTranslated)
            localize.Term = term;
        return isTranslated;
    }

    /// <summary>All terms under a heading.</summary>
    public static string[] GetTermsList(string term) => [.. Texts.Library.TermsUnder(term)];

    public static string[] GetTranslationList(string term) => Array.ConvertAll(GetTermsList(term), entry => Get(entry));

    public static string BattleOffenseTagToName(int tagId) => NameOf("Battle/OffenseTag/{0}", tagId);

    public static string BattleDefenseTagToName(int tagId) => NameOf("Battle/DefenseTag/{0}", tagId);

    public static string SkillIdToName(string skillId) => NameOf("Battle/Skill/{0}", skillId);

    /// <summary>Replaces "{key}" in the text that is just being localized.</summary>
    public static void ReplaceKeyword(string key, string value)
    {
        if (Localize.Current is { } localize)
            localize.Translation = localize.Translation.Replace($"{{{key}}}", value, StringComparison.Ordinal);
    }

    private static string NameOf(string term, object id) => Get(term, Convert.ToString(id, CultureInfo.InvariantCulture)!, [id]);

    private static bool CheckMakeTerm(string termbase, out string term, out string translation, object[]? termParameters)
    {
        term = termParameters is { Length: > 0 } ? string.Format(CultureInfo.InvariantCulture, termbase, termParameters) : termbase;
        var found = Texts.Find(term);
        translation = found ?? "";
        return found is not null;
    }
}
