/*
 * Holds the event names and table keys shared by the analytics code, so that the sender and the
 * reader of a table use the same text. ActionTable builds the usual table of an action event from
 * them.
 */
namespace Vessick.Analytics;

/// <summary>The names that the service and its modules must agree on.</summary>
public static class AnalyticsConstants
{
    public const string ActionEvent = "action";
    public const string CurrencyEvent = "currency";
    public const string PurchaseEvent = "purchase";
    public const string TutorialEvent = "tutorial";

    public const string Name = "name";
    public const string Source = "source";
    public const string SubSource = "subsource";
    public const string Details = "details";

    public const string Amount = "_Amount";
    public const string Currency = "_Currency";
    public const string ProductId = "_Product";
    public const string Product = "product";

    public const string MainGame = "mainGame";

    public const string VideoAdStart = "Video Ad Start";
    public const string VideoAdComplete = "Video Ad Complete";
    public const string VideoAdUnavailable = "Video Ad Unavailable";
    public const string VideoAdFailed = "Video Ad Failed";
    public const string VideoAdErrorCredit = "Video Ad Error Credit";

    /// <summary>The table of an "action" event.</summary>
    public static EventTable ActionTable(string name, string source, string subsource, string? details = null)
    {
        var table = new EventTable { [Name] = name, [Source] = source, [SubSource] = subsource };
        // Null leaves the key out, while an empty text keeps it with an empty value.
        // SendActionEvent passes no details and so sends no such key; the switchWorld event passes
        // "" and does.
        if (details is not null)
            table[Details] = details;
        return table;
    }
}
