namespace Vessick.Presentation;

/// <summary>Sets the term of a localized text where it has a translation, and tells whether it did.</summary>
public static class LocalizeExtension
{
    public static bool TrySetTerm(this Localize localize, string termbase, params object[] parameters) =>
        QvTranslation.SetTermOnLocalizeComponent(localize, termbase, parameters);

    public static bool TrySetTerm(this Localize localize, Action? onFailure, string termbase, params object[] parameters)
    {
        var isSet = localize.TrySetTerm(termbase, parameters);
        if (!isSet)
            onFailure?.Invoke();
        return isSet;
    }

    /// <summary>Without a translation the label shows the term itself.</summary>
    public static bool TrySetTerm(this Localize localize, Label? textComponent, string termbase, params object[] parameters) =>
        localize.TrySetTerm(() =>
        {
            localize.Term = "";
            if (textComponent != null)
                textComponent.Text = termbase;
        }, termbase, parameters);
}
