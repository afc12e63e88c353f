namespace Vessick.Networking;

/// <summary>Brings the online side up and sets the game's clock; so far by the device's own time.</summary>
public class InitializeNetworkingLoadPhase(IResolver resolver) : ConstructedLoadPhase
{
    private readonly ITimerService _timerService = resolver.Resolve<ITimerService>();

    public override void Load(Action<IAsyncLoadable, float>? onProgress, Action<IAsyncLoadable>? onComplete)
    {
        onProgress?.Invoke(this, 0);
        _timerService.InitializeServerTime(GameTime.UtcNow, (float)GameTime.RealSeconds);
        Complete(onProgress, onComplete);
    }
}

/// <summary>Signs the player in with the platform's account.</summary>
public class UserAuthenticationLoadPhase : PassiveLoadPhase
{
    public UserAuthenticationLoadPhase(IResolver resolver)
    {
    }
}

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

/// <summary>Hands the settings that the server holds to those who follow them.</summary>
public class HandleRemoteConfigsLoadPhase : PassiveLoadPhase
{
    public HandleRemoteConfigsLoadPhase(IResolver resolver)
    {
    }
}
