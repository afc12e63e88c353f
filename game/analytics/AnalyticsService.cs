/*
 * Runs the life of the analytics service: its dependencies, its modules, the session and the data
 * common to all events. Inject must come before Initialize, which creates the modules, then the
 * helper that watches the application, and subscribes to the game's actions last. Events leave by
 * two ways: SendEvent goes through the sendEventAction delegate, while currency, session and
 * summary events are calls on each module. A session begins on resume once the player is signed
 * in, and ends on pause, quit or Cleanup.
 */
using System.Globalization;
using Plovent.Zubrak;

namespace Vessick.Analytics;

public delegate void SendEventAction(string eventName, EventTable eventData, List<string>? providerFilter);

public delegate void OnApplicationPauseAction(bool paused);

/// <summary>
/// Hears the game on the action bus and hands what it makes of it to five modules, each of which decides what its collector
/// gets. A fault in here is logged and never reaches the game.
/// </summary>
public partial class AnalyticsService : IAnalyticsService
{
    public const string StageXXid = StandardContent.StageXXId;

    /// <summary>Whoever leaves this stage has seen all that the tutorial teaches.</summary>
    public const string Stage5id = "mg_stage005";

    /// <summary>
    /// With no listener attached, SendEvent does nothing.
    /// </summary>
    public SendEventAction? sendEventAction;
    public OnApplicationPauseAction? onApplicationPauseAction;

    private readonly List<AnalyticsModule> _modules = [];
    private string? _currentUserId;
    private bool _isInSession;
    private IResolver _resolver = null!;
    private ICurrencyService? _currencyService;
    private IActionService? _actionService;
    private IThemeLocalizationService? _themeLocalizationService;
    private ApplicationStateHelper? _stateHelper;
    private IStartup? _startup;
    private IUserAuthenticationService? _authenticationService;

    private bool IsSignedIn => _authenticationService?.IsUserAuthenticated() == true;

    public virtual void Inject(IResolver resolver)
    {
        _resolver = resolver;
        _currencyService = resolver.Resolve<ICurrencyService>();
        _actionService = resolver.Resolve<IActionService>();
        _startup = resolver.Resolve<IStartup>();
        _authenticationService = resolver.Resolve<IUserAuthenticationService>();
        _themeLocalizationService = resolver.Resolve<IThemeLocalizationService>();
    }

    public virtual void Initialize(Action<IService>? callback = null) => GameHost.Current.Guard(() =>
    {
        _modules.Add(new OstrelAnalyticsModule(this, _resolver));
        _modules.Add(new NexoAnalyticsModule(this, _resolver));
        _modules.Add(new MessagingAnalyticsModule(this, _resolver));
        _modules.Add(new AttributionAnalyticsModule(this, _resolver));
        _modules.Add(new SocialNetworkAnalyticsModule(this, _resolver));
        // Starts only after all five are in the list, and before Subscribe, so the first action
        // heard finds every module ready.
        _modules.ForEach(static module => module.Initialise());

        _stateHelper = GameHost.Current.Scenes.Active.Add(nameof(ApplicationStateHelper)).Add<ApplicationStateHelper>();
        _stateHelper.OnGamePaused += OnApplicationPause;
        _stateHelper.OnGameDestroy += OnApplicationQuit;
        Subscribe();
    });

    public virtual void Cleanup()
    {
        // Must run while the modules are still in the list, or the end of the session would reach
        // none of them.
        GameHost.Current.Guard(SendSessionEndEvent);
        _modules.ForEach(static module => module.DeInitialise());
        _modules.Clear();
        // The handlers come off before Destroy, because the helper raises OnGameDestroy while it
        // is being destroyed.
        if (_stateHelper.IsAlive())
        {
            _stateHelper.OnGamePaused -= OnApplicationPause;
            _stateHelper.OnGameDestroy -= OnApplicationQuit;
            _stateHelper.Destroy();
        }
        Unsubscribe();
        _actionService = null;
        _authenticationService = null;
        _themeLocalizationService = null;
    }

    public void SendActionEvent(string name, string source, string subsource, List<string>? providerFilter = null) =>
        SendEvent(AnalyticsConstants.ActionEvent, AnalyticsConstants.ActionTable(name, source, subsource), providerFilter);

    public void SendEvent(string eventName, EventTable eventData, List<string>? providerFilter = null) => sendEventAction?.Invoke(eventName, eventData, providerFilter);

    public void SendEventWithCurrency(
        EventTable? eventData, CurrencyAmount[]? currencyEarned, CurrencyAmount[]? currencySpent,
        string source, string subsource, string? details, string? transactionId, string eventName, List<string>? providerFilter = null)
    {
        // Without a table from the caller a new one is made; otherwise the caller's own table is
        // filled and sent.
        var table = AppendCommonData(eventData);
        List<EventTable> earned = [], spent = [];
        // A null list leaves its result empty. Both calls write the same source and subsource into
        // the shared table, so their order does not matter.
        SetupCurrencyData(currencyEarned, source, subsource, earned, table, details, transactionId);
        SetupCurrencyData(currencySpent, source, subsource, spent, table, details, transactionId);
        _modules.ForEach(module => module.SendEventWithCurrency(eventName, table, earned, spent, providerFilter));
    }

    public void OnApplicationPause(bool paused)
    {
        // Listeners hear of every call, even when the session does not change.
        onApplicationPauseAction?.Invoke(paused);
        if (paused)
            SendSessionEndEvent();
        else
            SendSessionBeginEvent();
    }

    /// <summary>
    /// With no stage stored, -1 + 1 gives level 0; stage index 4 gives level 5.
    /// </summary>
    public EventTable GetUserData() => AppendCommonData(new()
    {
        [ZubrakUserDataBase.ID_KEY] = GetCurrentUserId(),
        [ZubrakUserDataBase.LEVEL_KEY] = QvPlayerPrefs.GetInt(AnalyticsPrefs.MainGameCurrentStage, -1) + 1,
        ["lbkId"] = "",
    });

    public void SendTutorialCompleteEvent()
    {
        if (QvPlayerPrefs.GetBool(AnalyticsPrefs.TutorialCompleteKey))
            return;
        _modules.ForEach(static module => module.SendTutorialCompleteEvent());
        // Stored last, so a fault in a module leaves the flag unset and the event can be sent
        // another time.
        QvPlayerPrefs.SetBool(AnalyticsPrefs.TutorialCompleteKey, true);
    }

    /// <summary>The id of the first player who was signed in; "none" until then.</summary>
    public string GetCurrentUserId() => (_currentUserId ??= IsSignedIn ? _authenticationService!.GetCurrentUserId() : null) ?? "none";

    /// <summary>
    /// Changes the table it is given and returns that same table. The action carries it to its
    /// listeners, whose entries then land in it as well.
    /// </summary>
    public EventTable AppendCommonData(EventTable? eventData)
    {
        eventData ??= [];
        eventData[ZubrakUserDataBase.LEVEL_VERSION_KEY] = 0;
        eventData[ZubrakUserDataBase.ASSET_VERSION_KEY] = Text(QvPlayerPrefs.GetInt(InitializeNetworkingLoadPhase.ReleaseNumberKey));
        _actionService?.Dispatch(new AnalyticsAppendAction(eventData));
        return eventData;
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    private void SetupCurrencyData(
        CurrencyAmount[]? currencyAmounts, string source, string subsource, List<EventTable> currencyData, EventTable eventData, string? details, string? transactionId)
    {
        if (currencyAmounts is null)
            return;
        eventData[AnalyticsConstants.Source] = source;
        eventData[AnalyticsConstants.SubSource] = subsource;
        foreach (var amount in currencyAmounts)
        {
            var id = amount.currencyId;
            // Unknown currencies are left out, and so is the game currency, as what the rooms earn
            // is not reported.
            if (_currencyService?.GetCurrency(id) is not { } currency || currency.IsGameCurrency())
                continue;
            var name = _themeLocalizationService?.GetNameFromEntityId(id) ?? "";
            currencyData.Add(new CurrencyEventData(id, amount.currencyAmount, name, currency, currency.Get(), details, transactionId).GetCurrencyTable());
        }
    }

    /// <summary>A session is one sitting, whatever is loaded in it.</summary>
    private void SendSessionBeginEvent()
    {
        if (_isInSession)
            return;
        // Without a signed-in player the begin event waits for the sign-in. Several resumes before
        // that can add the handler several times, but _isInSession lets only the first call send.
        if (!IsSignedIn)
        {
            Log.Detail("AnalyticsService : Defer sending session begin event due to non-authenticated user");
            _authenticationService?.OnAuthenticationChange += OnAuthenticationChange;
            return;
        }
        _isInSession = true;
        _modules.ForEach(static module => module.SendSessionBeginEvent());
        Log.Detail($"AnalyticsService : Sent session begin event for {_currentUserId}");
    }

    private void OnAuthenticationChange(string userId)
    {
        // Stays subscribed when the change did not sign anyone in, and so waits for the next one.
        if (!IsSignedIn)
            return;
        GameHost.Current.Guard(SendSessionBeginEvent);
        _authenticationService!.OnAuthenticationChange -= OnAuthenticationChange;
    }

    private void SendSessionEndEvent()
    {
        // Makes a repeated end harmless: a pause followed by quitting sends one event.
        if (!_isInSession)
            return;
        _isInSession = false;
        _modules.ForEach(static module => module.SendSessionEndEvent());
    }

    private void OnApplicationQuit() => SendSessionEndEvent();

    /// <summary>Tells when the window is minimized or restored, and once when the game ends.</summary>
    public class ApplicationStateHelper : Component
    {
        public event Action<bool>? OnGamePaused;
        public event Action? OnGameDestroy;

        protected override void Created()
        {
            GameHost.Current.Paused += Paused;
            GameHost.Current.Quitting += Ended;
        }

        protected override void Destroyed()
        {
            // While the game quits, the Quitting event calls Ended; calling it here too would
            // raise OnGameDestroy twice.
            if (!GameHost.Current.IsQuitting)
                Ended();
        }

        private void Paused(bool paused) => OnGamePaused?.Invoke(paused);

        private void Ended()
        {
            // Lets go of the host first, so that it no longer calls a helper that has ended.
            GameHost.Current.Paused -= Paused;
            GameHost.Current.Quitting -= Ended;
            OnGameDestroy?.Invoke();
        }
    }
}
