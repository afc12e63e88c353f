using System.Collections;
using System.Globalization;
using System.Text.Encodings.Web;
using Services;

namespace Plovent.Zubrak;

public class ZubrakCommonDataInjectedEventArgs(Dictionary<string, string> eventData) : EventArgs
{
    public Dictionary<string, string> EventData { get; } = eventData;
}

public class ZubrakSignedEventDataEventArgs(Dictionary<string, string> sourceData, Dictionary<string, string> targetData) : EventArgs
{
    public Dictionary<string, string> SourceData { get; } = sourceData;

    /// <summary>The table that was given the signature.</summary>
    public Dictionary<string, string> TargetData { get; } = targetData;
}

/// <summary>Signs the fields of a form.</summary>
public class ZubrakAuthenticator
{
    public virtual string Sign(Dictionary<string, string> data, string secret) => FormSignature.Sign(FormatData(data), secret);

    public virtual string FormatData(Dictionary<string, string> data) => FormSignature.TextOf(data, EscapeString);

    public virtual string EscapeString(string value) => FormSignature.Escape(value);
}

/// <summary>Turns an event's table into the text fields of a form, says which program they come from, and signs them.</summary>
public class ZubrakRequestPayloadFormatter
{
    public const string APP_ID_KEY = "app";
    public const string APP_VERSION_KEY = "version";
    public const string PLATFORM_KEY = "platform";
    public const string SIGNATURE_KEY = FormSignature.Key;

    private readonly ZubrakAuthenticator _authenticator = new();
    private string _appId = "";
    private string _signingSecret = "";
    private string _platform = "";
    private string _version = "";

    public event EventHandler<ZubrakSignedEventDataEventArgs>? SignedEventData;
    public event EventHandler<ZubrakCommonDataInjectedEventArgs>? CommonDataInjected;

    public void Initialize(string? appId, string? signingSecret, string? platform, string? version) =>
        (_appId, _signingSecret, _platform, _version) = (appId ?? "", signingSecret ?? "", platform ?? "", version ?? "");

    public virtual Dictionary<string, string> FormatData(EventTable eventData, bool forceNoEscape) =>
        eventData.ToDictionary(static entry => entry.Key, entry => entry.Value switch
        {
            bool flag => flag ? "1" : "0",
            EventTable nested => FormatNestedData(FormatData(nested, forceNoEscape: true), forceNoEscape),
            // A list that comes back from the cache no longer knows that it holds tables.
            IList tables => FormatBatchedEventDatas([.. tables.OfType<EventTable>()]),
            var value => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
        });

    /// <summary>A JSON array whose elements are each signed by themselves.</summary>
    public virtual string FormatBatchedEventDatas(List<EventTable> eventDatas) => $"[{string.Join(',', eventDatas.Select(FormatElement))}]";

    /// <summary>A JSON object; with escapes, one that can stand inside a JSON text.</summary>
    public virtual string FormatNestedData(Dictionary<string, string> data, bool forceNoEscape)
    {
        var members = data.Select(entry => $"\"{Escape(entry.Key)}\":\"{Escape(forceNoEscape ? OnOneLine(entry.Value) : entry.Value)}\"");
        var json = $"{{{string.Join(',', members)}}}";
        return forceNoEscape ? json : Escape(json);
    }

    public virtual void InjectCommonData(Dictionary<string, string> eventData)
    {
        eventData[APP_ID_KEY] = _appId;
        eventData[APP_VERSION_KEY] = _version;
        eventData[PLATFORM_KEY] = _platform;
        CommonDataInjected?.Invoke(this, new ZubrakCommonDataInjectedEventArgs(eventData));
    }

    public virtual void SignEventData(Dictionary<string, string> sourceData, Dictionary<string, string>? targetData)
    {
        targetData ??= sourceData;
        targetData[SIGNATURE_KEY] = _authenticator.Sign(sourceData, _signingSecret);
        SignedEventData?.Invoke(this, new ZubrakSignedEventDataEventArgs(sourceData, targetData));
    }

    private static string Escape(string text) => JavaScriptEncoder.UnsafeRelaxedJsonEscaping.Encode(text);

    private static string OnOneLine(string text) => text.Replace("\r", "", StringComparison.Ordinal).Replace("\n", "", StringComparison.Ordinal);

    /// <summary>Signs the values as the collector will read them: without line breaks and without escapes.</summary>
    private string FormatElement(EventTable table)
    {
        var fields = FormatData(table, forceNoEscape: true).ToDictionary(static field => field.Key, static field => OnOneLine(field.Value));
        InjectCommonData(fields);
        SignEventData(fields, null);
        return FormatNestedData(fields, forceNoEscape: true);
    }
}
