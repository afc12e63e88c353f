namespace Vessick.Presentation;

/// <summary>Asks the platform whether the game may notify the player.</summary>
public interface INotificationsRequester : IInjectable
{
    /// <summary>Ends when the player has answered, whatever the answer.</summary>
    Task RequestNotificationsPermission();
}

/// <summary>Reminds the player of what is ready while the game is closed.</summary>
public interface ILocalNotificationService : IService;

/// <summary>Reminds the player of what has finished while the game was closed.</summary>
public class LocalNotificationService : PassiveService, ILocalNotificationService;

/// <summary>Asks the system whether the game may show notifications; a desktop has nothing to ask.</summary>
public class AndroidNotificationsRequester : INotificationsRequester
{
    public void Inject(IResolver resolver) { }

    public Task RequestNotificationsPermission() => Task.CompletedTask;
}
