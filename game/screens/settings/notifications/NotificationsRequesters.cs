using Services;

namespace Vessick.Presentation;

/// <summary>Asks the platform whether the game may notify the player.</summary>
public interface INotificationsRequester : IInjectable
{
    /// <summary>Ends when the player has answered, whatever the answer.</summary>
    Task RequestNotificationsPermission();
}

/// <summary>Asks the device and waits for its answer, which a desktop gives at once.</summary>
public class AndroidNotificationsRequester : INotificationsRequester
{
    private const double PauseSeconds = 0.1;

    public void Inject(IResolver resolver) { }

    public async Task RequestNotificationsPermission()
    {
        Notifications.Current.RequestPermission();
        while (Notifications.Current.Permission == NoticePermission.Pending)
            await GameTime.Delay(PauseSeconds);
    }
}

/// <summary>For a tool that runs the game and has nobody to ask.</summary>
public class EditorNotificationsRequester : INotificationsRequester
{
    public void Inject(IResolver resolver) { }

    public Task RequestNotificationsPermission() => Task.CompletedTask;
}
