namespace Vessick.Presentation;

/// <summary>Asks the platform whether the game may notify the player.</summary>
public interface INotificationsRequester : IInjectable
{
    /// <summary>Ends when the player has answered, whatever the answer.</summary>
    Task RequestNotificationsPermission();
}

/// <summary>Reminds the player of what is ready while the game is closed.</summary>
public interface ILocalNotificationService : IService;

/// <summary>Finds the moments to ask for a rating.</summary>
public interface IRateGameService : IService;

public interface IRateGameSettingsService : IService
{
    void OverrideBaseRateGameSettings(RateGameData rateGameData);
}

/// <summary>A screen that lists a leaderboard.</summary>
public interface ILeaderboardPanel : IPanel
{
    void SetDataAndShow(string leaderboardId);
}

/// <summary>Hands the player what makes up for something that went wrong.</summary>
public class CreditToolPanel : Panel
{
    /// <summary>Asks whether there is something of that type, and keeps it.</summary>
    public Task<bool> CheckForCredit(CreditType creditType) => Task.FromResult(false);

    public bool CheckIfCreditsAlreadyQueued() => false;

    /// <summary>Whether the currencies of something that is kept exist in the loaded content.</summary>
    public bool CheckIfCreditsCanBeResolved() => false;
}
