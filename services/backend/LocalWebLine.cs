/*
 * Checks the bearer token against the current session, passes the call named by the address to the
 * functions, and turns the outcome into a web response or exception.
 */
using System.Net;
using System.Text;

namespace Services;

/// <summary>Answers plain web requests to the server's functions without a web: /v1/projects/…/modules/MODULE/FUNCTION.</summary>
internal sealed class LocalWebLine(IServerFunctions functions, LocalAccounts accounts) : HttpMessageHandler
{
    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        if (accounts.Session is not { } session || request.Headers.Authorization is not { Scheme: "Bearer", Parameter: var token } || token != session.AccessToken)
            return new HttpResponseMessage(HttpStatusCode.Unauthorized);
        // The last two segments count: …/modules/Shop/Buy calls Buy in Shop.
        var path = request.RequestUri!.AbsolutePath.Split('/');
        try
        {
            var answer = await functions.Call(path[^2], path[^1]);
            // The answer goes in unquoted, so it must already be JSON; none becomes null.
            return new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent($$"""{"output": {{answer ?? "null"}}}""", Encoding.UTF8, "application/json") };
        }
        catch (BackendException failure) when (failure.Reason == BackendReason.NoInternetConnection)
        {
            // A missing network gives no status code, just as HttpClient throws when it cannot
            // connect; other backend failures become 503.
            throw new HttpRequestException(failure.Message, failure);
        }
        catch (BackendException)
        {
            return new HttpResponseMessage(HttpStatusCode.ServiceUnavailable);
        }
    }
}
