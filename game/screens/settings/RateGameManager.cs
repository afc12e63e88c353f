namespace Vessick.Presentation;

/// <summary>Holds the shipped rules for the rating.</summary>
public class RateGameManager : Singleton<RateGameManager>
{
    [Stored] public RateGameData? androidRateGameData;
    [Stored] public RateGameData? iosRateGameData;

    public RateGameData? GetRateGameData() => androidRateGameData;
}
