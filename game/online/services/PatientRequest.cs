namespace Vessick.Networking;

/// <summary>
/// Something that the server has to hear or to answer. Once it is asked for it is tried again each minute, and when the line is back, until
/// an attempt has succeeded.
/// </summary>
public sealed class PatientRequest
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    private readonly Func<Task<bool>> _attempt;
    private readonly Subscriptions _subscriptions = new();
    private readonly ITimerService _timerService;
    private readonly INetworkConnectionStatusService _connection;
    private TimerListener? _nextTry;
    private bool _isDue;
    private bool _isAsking;
    private bool _isOver;

    public PatientRequest(IResolver resolver, Func<Task<bool>> attempt)
    {
        _attempt = attempt;
        _timerService = resolver.Resolve<ITimerService>();
        _connection = resolver.Resolve<INetworkConnectionStatusService>();
        _subscriptions.Add<NetworkConnectionStatusChangedAction>(resolver.Resolve<IActionService>(), _ => Try());
    }

    /// <summary>During an attempt it asks for the next one, in a minute.</summary>
    public void Ask()
    {
        _isDue = true;
        Try();
    }

    public void Cleanup()
    {
        _isOver = true;
        _subscriptions.Clear();
        _nextTry?.Cleanup();
    }

    private void Try()
    {
        if (_isDue && !_isAsking && !_isOver && _connection.HasConnection)
            Attempt().Forget();
    }

    private async Task Attempt()
    {
        _nextTry?.Cleanup();
        (_isAsking, _isDue) = (true, false);
        var hasSucceeded = false;
        try
        {
            hasSucceeded = await _attempt();
        }
        finally
        {
            _isAsking = false;
            _isDue |= !hasSucceeded;
            if (_isDue && !_isOver)
                _nextTry = new TimerListener(_timerService, _timerService.gameTime, _timerService.gameTime + Patience, Try);
        }
    }
}
