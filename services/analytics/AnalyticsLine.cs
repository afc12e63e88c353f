using System.Net.Http.Headers;
using System.Text;

namespace Services;

/// <summary>How a post ended. Without an answer the status is 0.</summary>
public readonly record struct FinishedPost(int Status, string Body, string? Error);

/// <summary>
/// The one place where the game's events leave it. Without the player's yes they go nowhere; an address under ".example" is the
/// <see cref="LocalCollector"/>'s; only for another one is a socket opened.
/// </summary>
public sealed class AnalyticsLine : IDisposable
{
    private HttpMessageInvoker? _local;
    private HttpMessageInvoker? _web;

    public static AnalyticsLine Current => GameHost.Current.Part<AnalyticsLine>();

    /// <summary>Posts a form. Whatever happens on the way is told by the result.</summary>
    public async Task<FinishedPost> Post(string address, IReadOnlyDictionary<string, string> form, CancellationToken cancel)
    {
        if (!AnalyticsConsent.IsGiven)
            return new FinishedPost(200, """{"success": "1"}""", null);
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            return new FinishedPost(0, "", $"\"{address}\" is no address to post to.");
        return await (uri.Host.EndsWith(".example", StringComparison.Ordinal)
            ? Exchange(_local ??= new HttpMessageInvoker(LocalCollector.Current, disposeHandler: false), uri, form, cancel)
            : GameHost.Current.Outstanding(Exchange(_web ??= new HttpMessageInvoker(new SocketsHttpHandler { UseProxy = !uri.IsLoopback }), uri, form, cancel)));
    }

    public void Dispose()
    {
        _local?.Dispose();
        _web?.Dispose();
    }

    private static async Task<FinishedPost> Exchange(HttpMessageInvoker way, Uri uri, IReadOnlyDictionary<string, string> form, CancellationToken cancel)
    {
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, uri) { Content = Encode(form) };
            using var response = await way.SendAsync(request, cancel);
            var status = (int)response.StatusCode;
            return new FinishedPost(status, await response.Content.ReadAsStringAsync(cancel), status == 200 ? null : $"HTTP {status} {response.ReasonPhrase}");
        }
        catch (Exception failure) when (failure is HttpRequestException or IOException or OperationCanceledException)
        {
            return new FinishedPost(0, "", failure.Message);
        }
    }

    private static ByteArrayContent Encode(IReadOnlyDictionary<string, string> form)
    {
        var body = new StringBuilder();
        foreach (var (name, value) in form)
        {
            if (body.Length > 0)
                body.Append('&');
            Append(body, name);
            Append(body.Append('='), value);
        }
        return new ByteArrayContent(Encoding.ASCII.GetBytes(body.ToString())) { Headers = { ContentType = new MediaTypeHeaderValue("application/x-www-form-urlencoded") } };
    }

    private static void Append(StringBuilder body, string? text)
    {
        const string digits = "0123456789abcdef";
        foreach (var unit in Encoding.UTF8.GetBytes(text ?? ""))
        {
            if (char.IsAsciiLetterOrDigit((char)unit) || "-._~*()"u8.Contains(unit))
                body.Append((char)unit);
            else
                body.Append('%').Append(digits[unit >> 4]).Append(digits[unit & 15]);
        }
    }
}
