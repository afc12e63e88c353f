using System.Collections;
using System.Text.Json;
using Services;

namespace Plovent.Zubrak;

/// <summary>Posts a form, and tells on a later frame how it went.</summary>
public class ZubrakRequest
{
    public const int _REQUEST_TIMEOUT_SECONDS = 10;

    private readonly ZubrakResponse _response = new();
    private Action<ZubrakResponse>? _responseCallback;
    private Routine? _post;
    private Task<FinishedPost>? _answer;

    public virtual void Initialize(Action<ZubrakResponse> responseCallback) => _responseCallback = responseCallback;

    public virtual void Send(Dictionary<string, string> eventData, string endPoint) => _post = Routine.StartKept(Post(eventData, endPoint));

    /// <summary>Gives up the post that is on its way; nobody hears of it again.</summary>
    public void Abort() => _post?.Stop();

    /// <summary>For the end of the game, when no frame comes any more: an answer that is there is told now, any other post is given up.</summary>
    public void Conclude()
    {
        var answer = _post is { IsDone: false } && _answer is { IsCompletedSuccessfully: true } ? _answer : null;
        Abort();
        if (answer is not null)
            RequestCompletedHandler(answer.Result);
    }

    private IEnumerator Post(Dictionary<string, string> form, string endPoint)
    {
        FinishedPost finished;
        using var giveUp = new CancellationTokenSource();
        try
        {
            var post = _answer = AnalyticsLine.Current.Post(endPoint, form, giveUp.Token);
            // Only the time of frames counts: a minimized game hears no answer, and must not take that for silence.
            var waited = 0f;
            do
                yield return null;
            while (!post.IsCompleted && (waited += GameTime.UnscaledDelta) < _REQUEST_TIMEOUT_SECONDS);
            finished = post.IsCompletedSuccessfully ? post.Result : new FinishedPost(0, "", post.Exception?.InnerException?.Message ?? "Request timeout");
        }
        finally
        {
            giveUp.Cancel();
        }
        RequestCompletedHandler(finished);
    }

    private void RequestCompletedHandler(FinishedPost post) => GameHost.Current.Guard(() =>
    {
        _response.Initialize(post);
        _responseCallback?.Invoke(_response);
    });
}

/// <summary>The collector's answer as it stands in its JSON.</summary>
public record ZubrakResponseObject(string? success, string? serverTime);

/// <summary>What became of the last post. The next one overwrites it.</summary>
public class ZubrakResponse
{
    private string? _error;
    private ZubrakResponseObject _responseObject = new("0", null);

    public virtual bool Success => _responseObject.success == "1";

    public virtual string? Error => _error;

    /// <summary>The HTTP status; 0 when no answer came.</summary>
    public int Status { get; private set; }

    public virtual void Initialize(FinishedPost post)
    {
        Status = post.Status;
        _responseObject = new("0", null);
        _error = post.Status != 200 ? post.Error : post.Body.Length == 0 ? "Invalid response from Zubrak" : Read(post.Body);
    }

    /// <summary>Answers what is wrong with the text, if anything is.</summary>
    private string? Read(string body)
    {
        try
        {
            var members = JsonSerializer.Deserialize<Dictionary<string, object?>>(body) ?? [];
            _responseObject = new(members.GetValueOrDefault("success")?.ToString(), members.GetValueOrDefault("serverTime")?.ToString());
            return null;
        }
        catch (JsonException failure)
        {
            return failure.Message;
        }
    }
}
