/*
 * Keeps the ids of player, content and stage among the attributes that CrashReportConfigManager
 * adds to a report when it is sent. Inject hands the resolver on to that manager and subscribes to
 * three actions, whose handlers write the values. Content that is initialised also starts the
 * watch for a change of account, and clearing the content ends it. The handlers are static and
 * hold no state: the values live in the manager, and while that has no instance a write is
 * dropped.
 */
using static Vessick.ErrorReporting.ErrorReportingConstants;

namespace Vessick.ErrorReporting;

/// <summary>Tells crash reports who plays, and where.</summary>
public interface ICustomAttributeService : IService;

public class CustomAttributeService : PassiveService, ICustomAttributeService
{
    private IActionService? _actionService;

    public override void Inject(IResolver resolver)
    {
        CrashReportConfigManager.Instance?.Inject(resolver);
        _actionService = resolver.Resolve<IActionService>();
        _actionService.Subscribe<StageInitializedAction>(OnStageInitialized);
        _actionService.Subscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService.Subscribe<ClearContentAction>(OnClearContentAction);
    }

    /// <summary>
    /// Mirrors the subscriptions of Inject one by one. The field is null before Inject and after a
    /// first call, so Cleanup does nothing then.
    /// </summary>
    public override void Cleanup()
    {
        _actionService?.Unsubscribe<StageInitializedAction>(OnStageInitialized);
        _actionService?.Unsubscribe<ContentInitializedAction>(OnContentInitialized);
        _actionService?.Unsubscribe<ClearContentAction>(OnClearContentAction);
        _actionService = null;
    }

    private static void OnContentInitialized(ContentInitializedAction action)
    {
        TrackUserId();
        SetAttributeForErrorReportingClients(PlayerProgressCategory, ContentId, action.content.instanceId);
    }

    private static void OnStageInitialized(StageInitializedAction action) =>
        SetAttributeForErrorReportingClients(PlayerProgressCategory, StageId, action.stage.instanceId);

    private static void OnClearContentAction(ClearContentAction action)
    {
        // The order matters: clearing drops every attribute, and UntrackUserId then writes the
        // player id back as "not initialised". The other way round, the report would lack that
        // entry.
        CrashReportConfigManager.Instance?.ClearCustomAttributes();
        UntrackUserId();
    }

    private static void TrackUserId()
    {
        var client = NetworkInitializer.AuthenticationClient;
        // Removed before it is added, so that content initialised twice still leaves one
        // subscription. Removing a handler that is not there does nothing.
        client?.onAuthChange -= OnUserSwitch;
        client?.onAuthChange += OnUserSwitch;
        SetUserIdForErrorReportingClients(client?.UserId);
    }

    private static void UntrackUserId()
    {
        NetworkInitializer.AuthenticationClient?.onAuthChange -= OnUserSwitch;
        SetUserIdForErrorReportingClients(null);
    }

    private static void OnUserSwitch(string userId) => SetUserIdForErrorReportingClients(userId);

    private static void SetUserIdForErrorReportingClients(string? userId) =>
        SetAttributeForErrorReportingClients(UserCategory, NexoPlayerId, string.IsNullOrEmpty(userId) ? NotInitialised : userId);

    private static void SetAttributeForErrorReportingClients(string section, string key, string value) =>
        CrashReportConfigManager.Instance?.SetAttributeWithValue(section, key, value);
}
