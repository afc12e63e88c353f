namespace Vessick.Common;

/// <summary>Translates terms with numbered placeholders and falls back to a readable text.</summary>
public static class QvTranslation
{
    /// <summary>The translation, or the finished term itself. The parameters are an array, so that none is taken for a fallback.</summary>
    public static string Get(string term, object[]? parameters = null) => term;

    /// <summary>The translation, or the fallback.</summary>
    public static string Get(string term, string fallback, object[]? parameters = null) => fallback;

    public static bool Has(string term, params object[] parameters) => false;

    /// <summary>Fills the placeholders of a term and tells whether it has a translation.</summary>
    public static bool CheckMakeTerm(string termbase, out string term, params object[] parameters)
    {
        term = termbase;
        return false;
    }

    public static bool SetTermOnLocalizeComponent(Localize localize, string termbase, params object[] parameters) => false;

    public static string[] GetTermsList(string term) => [];

    public static string[] GetTranslationList(string term) => [];

    public static string BattleOffenseTagToName(int tagId) => string.Empty;

    public static string BattleDefenseTagToName(int tagId) => string.Empty;

    public static string SkillIdToName(string skillId) => skillId;

    /// <summary>Replaces "{key}" in the text that is just being localized.</summary>
    public static void ReplaceKeyword(string key, string value) { }
}
