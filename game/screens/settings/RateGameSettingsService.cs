namespace Vessick.Presentation;

public interface IRateGameSettingsService : IService
{
    void OverrideBaseRateGameSettings(RateGameData rateGameData);
}

/// <summary>Puts the server's rules for the rating in place of the shipped ones.</summary>
public class RateGameSettingsService : IRateGameSettingsService
{
    private IRateGameService? _rateGameService;

    public void Inject(IResolver resolver) => _rateGameService = resolver.Resolve<IRateGameService>();

    public void Initialize(Action<IService>? callback = null) { }

    public void Cleanup() => _rateGameService = null;

    public void OverrideBaseRateGameSettings(RateGameData rateGameData)
    {
        _rateGameService!.RateGameData = rateGameData;
        _rateGameService.InitializeResets();
    }
}
