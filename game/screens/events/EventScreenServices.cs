namespace Vessick.Presentation;

/// <summary>Asks at a good moment whether the player likes the game.</summary>
public class AndroidRateGameService : PassiveService, IRateGameService;

public class RateGameSettingsService : PassiveService, IRateGameSettingsService
{
    public void OverrideBaseRateGameSettings(RateGameData rateGameData) { }
}

/// <summary>Reminds the player of what has finished while the game was closed.</summary>
public class LocalNotificationService : PassiveService, ILocalNotificationService;

/// <summary>Asks the system whether the game may show notifications; a desktop has nothing to ask.</summary>
public class AndroidNotificationsRequester : INotificationsRequester
{
    public void Inject(IResolver resolver) { }

    public Task RequestNotificationsPermission() => Task.CompletedTask;
}
