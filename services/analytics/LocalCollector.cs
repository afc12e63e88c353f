using System.Globalization;
using System.Net;
using System.Text;
using System.Text.Json;
using System.Web;

namespace Services;

/// <summary>
/// Answers the game's posts of events without a web, checks their signatures as the publisher's collector would, and writes
/// them to the <see cref="AnalyticsRecording"/>. Whoever tests the game can have it misbehave.
/// </summary>
public sealed class LocalCollector : HttpMessageHandler
{
    public const string Name = "Ostrel";

    private readonly Dictionary<string, string> _secrets = [];

    public static LocalCollector Current => GameHost.Current.Part<LocalCollector>();

    /// <summary>Any other status than 200 is answered to every post, and nothing is kept.</summary>
    public int Status { get; set; } = 200;

    /// <summary>Every answer is a page that is no JSON, and nothing is kept.</summary>
    public bool TalksRubbish { get; set; }

    /// <summary>Seconds until a post is looked at. One that the game gave up by then is lost.</summary>
    public double Delay { get; set; }

    public void Admit(string appId, string secret) => _secrets[appId] = secret;

    public void Behave() => (Status, TalksRubbish, Delay) = (200, false, 0);

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        // A post arrives in the frame in which it is answered: one that the end of the game cut off has not arrived.
        await (Delay > 0 ? GameTime.Delay(Delay, cancel) : GameTime.NextFrame());
        cancel.ThrowIfCancellationRequested();
        if (!Backend.Current.HasNetwork)
            throw new HttpRequestException("There is no network.");
        if (Status != 200)
            return new HttpResponseMessage((HttpStatusCode)Status);
        if (TalksRubbish)
            return new HttpResponseMessage { Content = new StringContent("<html>Welcome to the lobby's network</html>") };

        var form = HttpUtility.ParseQueryString(await request.Content!.ReadAsStringAsync(cancel));
        var status = Take(form.AllKeys.OfType<string>().ToDictionary(key => key, key => form[key] ?? ""));
        var answer = string.Create(CultureInfo.InvariantCulture,
            $$"""{"success": "{{(status == HttpStatusCode.OK ? 1 : 0)}}", "serverTime": "{{(long)(GameTime.UtcNow - DateTime.UnixEpoch).TotalSeconds}}"}""");
        return new HttpResponseMessage(status) { Content = new StringContent(answer, Encoding.UTF8, "application/json") };
    }

    private static List<Dictionary<string, string>>? ReadBatch(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<List<Dictionary<string, string>>>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Keeps all events of a post, or none.</summary>
    private HttpStatusCode Take(Dictionary<string, string> form)
    {
        if (!IsSigned(form))
            return HttpStatusCode.Unauthorized;
        var events = form.TryGetValue("events", out var batch) ? ReadBatch(batch) : [form];
        if (events is null || events.Exists(static fields => fields?.ContainsKey("event") != true))
            return HttpStatusCode.BadRequest;
        if (batch is not null && !events.TrueForAll(IsSigned))
            return HttpStatusCode.Unauthorized;
        foreach (var fields in events)
            AnalyticsRecording.Current.Add(Name, fields["event"], fields.Where(static field => field.Key is not ("event" or FormSignature.Key)));
        return HttpStatusCode.OK;
    }

    private bool IsSigned(Dictionary<string, string> fields) =>
        _secrets.TryGetValue(fields.GetValueOrDefault("app") ?? "", out var secret) && FormSignature.IsValid(fields, secret);
}
