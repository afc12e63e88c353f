using Services;

namespace Vessick.Networking;

/// <summary>Reports the few milestones that the messaging service wants to know.</summary>
public interface IMessagingAnalyticsClient
{
    void SendTutorialCompleteEvent();
    void SendLevelCompleteEvent();
    void SendWatchedTenAdsEvent();
}

/// <summary>Starts the messaging service. The game does without it when the device has not what it needs.</summary>
public class MessagingInstance
{
    public bool MessagingIsInitialized { get; private set; }

    public async Task Initialise()
    {
        var state = await Messaging.Current.Prepare();
        if (state != "Available")
        {
            Log.Error($"Could not resolve all Messaging dependencies: {state}");
            return;
        }
        Messaging.Current.CollectAnalytics(true);
        MessagingIsInitialized = true;
    }
}

public class MessagingAnalyticsClient : IMessagingAnalyticsClient
{
    public const string TUTORIAL_COMPLETE_EVENT_NAME = "TutorialComplete";
    public const string LEVEL_COMPLETE_EVENT_NAME = "LevelComplete";
    public const string WATCHED_10_ADS_EVENT_NAME = "Watched10Ads";

    public void SendTutorialCompleteEvent() => Send(TUTORIAL_COMPLETE_EVENT_NAME);

    public void SendLevelCompleteEvent() => Send(LEVEL_COMPLETE_EVENT_NAME);

    public void SendWatchedTenAdsEvent() => Send(WATCHED_10_ADS_EVENT_NAME);

    private static void Send(string eventName)
    {
        if (NetworkInitializer.MessagingIsActive)
            Messaging.Current.Report(eventName);
    }
}

/// <summary>Remembers the address under which the messaging service reaches this device.</summary>
public class PushMessagingClient
{
    public const string TokenPrefKey = "Messaging_PushNotification_Token_Key";

    public PushMessagingClient() => Messaging.Current.TokenReceived += KeepToken;

    private static void KeepToken(string token)
    {
        QvPlayerPrefs.SetString(TokenPrefKey, token);
        QvPlayerPrefs.Save();
    }
}
