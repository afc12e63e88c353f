namespace Vessick.Presentation;

/// <summary>Finds the moments to ask for a rating.</summary>
public interface IRateGameService : IService;

public interface IRateGameSettingsService : IService
{
    void OverrideBaseRateGameSettings(RateGameData rateGameData);
}

/// <summary>Asks at a good moment whether the player likes the game.</summary>
public class AndroidRateGameService : PassiveService, IRateGameService;

public class RateGameSettingsService : PassiveService, IRateGameSettingsService
{
    public void OverrideBaseRateGameSettings(RateGameData rateGameData) { }
}
