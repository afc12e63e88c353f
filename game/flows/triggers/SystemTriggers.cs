namespace Vessick.Presentation;

/// <summary>A cutscene waits for its turn among the flows.</summary>
[Record]
public class CutsceneRuntimeUIFlowTrigger : GameFlowTrigger<QueueRuntimeCutsceneAction>
{
    public override bool AsksConditions => true;

    protected override IItemTriggerData[] DataFor(QueueRuntimeCutsceneAction action) =>
        [new CutsceneRuntimeTriggerData(action.StorySequenceId, action.ConditionId, action.OnTriggerCutscene)];
}

/// <summary>The base of triggers that fire only in the main game, or only in live events.</summary>
public abstract class ContentDependentFlowTrigger<TAction> : GameFlowTrigger<TAction>, ICheckedData where TAction : IAction
{
    [Stored] private bool fireInEvent;
    [Stored] private bool fireInMainGame;

    public override bool ShouldTrigger(TAction action) => Content is IEventContent ? fireInEvent : fireInMainGame;

    public IEnumerable<string> FindFaults()
    {
        const string Advice = "Consider using a different trigger type if these aren't needed.";
        if (fireInEvent && fireInMainGame)
            Log.Warning("Both fireInEvent and fireInMainGame are ticked, meaning this will fire regardless of content. " + Advice);
        return fireInEvent || fireInMainGame ? [] : ["neither fireInEvent or fireInMainGame is ticked, meaning this will never fire. " + Advice];
    }
}

[Record]
public class EventEndedFlowTrigger : ContentDependentFlowTrigger<EventEndedStateAction>;

/// <summary>Hears the first answer of the network, too.</summary>
[Record]
public class NetworkConnectionChangedFlowTrigger : ContentDependentFlowTrigger<NetworkConnectionStatusChangedAction>
{
    [Stored] private bool fireOnConnectionLost;
    [Stored] private bool fireOnConnectionRegained;

    public override bool ShouldTrigger(NetworkConnectionStatusChangedAction action) =>
        base.ShouldTrigger(action) && ShouldTriggerNetworkConnection(action.IsConnected);

    public bool ShouldTriggerNetworkConnection(bool isConnected) => isConnected ? fireOnConnectionRegained : fireOnConnectionLost;
}

[Record]
public class CloudSavesDisabledUIFlowTrigger : GameFlowTrigger<CloudSavesDisabledAction>
{
    [Stored] public List<DisableCloudSaveReason> TriggerReasons = [];

    /// <summary>
    /// While this machine cannot save, nobody may read that the tower is safe on it. Nor that the cloud will get a copy of it, while it
    /// is open whether that may replace the tower there.
    /// </summary>
    public override bool ShouldTrigger(CloudSavesDisabledAction action) =>
        !FileTroubles.Current.IsSavingRefused && !QvPlayerPrefs.GetBool(CloudSavesFileConflictResolver.UnresolvedKey) && TriggerReasons.Contains(action.DisableCloudSaveReason);
}

[Record]
public class CloudSavesFileConflictUIFlowTrigger : GameFlowTrigger<CloudSavesFileConflictAction>
{
    [Stored] private bool _triggerIfRemoteSaveReadable;
    [Stored] private bool _triggerIfRemoteSaveIsNotReadable;

    public override bool ShouldTrigger(CloudSavesFileConflictAction action) =>
        action.CanReadFromRemote ? _triggerIfRemoteSaveReadable : _triggerIfRemoteSaveIsNotReadable;
}

[Record]
public class RateUsPromptUIFlowTrigger : GameFlowTrigger<RateUsPromptAction>;

/// <summary>The player tried to connect an account.</summary>
[Record]
public class UserLinkedIdentityProviderFlowTrigger : GameFlowTrigger
{
    [Stored] private List<ExternalAuthenticationLinkResponse> responseTriggers = [];

    protected override void Listen()
    {
        var accounts = Resolver.Resolve<IUserAuthenticationService>();
        accounts.LinkIdentityProviderResponse += OnProviderLinked;
        OnCleanup(() => accounts.LinkIdentityProviderResponse -= OnProviderLinked);
    }

    private void OnProviderLinked(ExternalAuthenticationLinkResponse response)
    {
        // Who closes the platform's sheet needs no message that they did.
        if (responseTriggers.Contains(response) && !Services.GameAccount.Current.WasTurnedDown)
            Fire();
    }
}
