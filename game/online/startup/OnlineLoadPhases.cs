namespace Vessick.Networking;

/// <summary>Tells the cloud saves what else belongs to the player's progress.</summary>
public class AddExternalCloudBehavioursLoadPhase : PassiveLoadPhase
{
    public AddExternalCloudBehavioursLoadPhase(IResolver resolver)
    {
    }
}

/// <summary>Settles which save is played: the one here or the one in the cloud.</summary>
public class CloudSavesLoadPhase : PassiveLoadPhase
{
    public CloudSavesLoadPhase(IResolver resolver)
    {
    }
}
