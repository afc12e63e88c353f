namespace Vessick.CloudSaves.CloudBehaviours;

/// <summary>Knows whether anything may be sent: not after the backend has failed, and not while a conflict is open.</summary>
public class CloudDisabler(ICloudSavesService cloudSavesService, IActionService actionService) : CloudBehaviour(cloudSavesService)
{
    private bool _savesDisabledTemporarily;

    public bool SavesDisabled => SavesDisabledForSession || _savesDisabledTemporarily;

    public bool SavesDisabledForSession { get; private set; }

    public DisableCloudSaveReason DisabledReason { get; private set; }

    public void DisableSaves() => _savesDisabledTemporarily = true;

    /// <summary>Who has chosen this machine's tower learns now when the cloud gets it.</summary>
    public void EnableSaves()
    {
        _savesDisabledTemporarily = false;
        if (SavesDisabledForSession)
            Announce();
    }

    /// <summary>The first reason stays.</summary>
    public void DisableSavesForSession(DisableCloudSaveReason reason)
    {
        if (SavesDisabledForSession)
            return;
        (SavesDisabledForSession, DisabledReason) = (true, reason);
        Log.Warning($"{nameof(CloudDisabler)} :: Disabling cloud saves for this session. Reason provided: {reason}");
        Announce();
    }

    /// <summary>An answer that comes after the game was taken down is told to nobody, and nothing more is sent.</summary>
    public override void Cleanup() => SavesDisabledForSession = true;

    internal void Announce()
    {
        var action = actionService.Get<CloudSavesDisabledAction>();
        action.Initialize(DisabledReason);
        actionService.Dispatch(action);
    }
}
