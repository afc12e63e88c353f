namespace Vessick.Presentation;

public interface IRateGameSettingsService : IService
{
    void OverrideBaseRateGameSettings(RateGameData rateGameData);
}

/// <summary>Puts the server's rules for the rating in place of the shipped ones.</summary>
public class RateGameSettingsService : PassiveService, IRateGameSettingsService
{
    private IRateGameService? _rateGameService;

    public override void Inject(IResolver resolver) => _rateGameService = resolver.Resolve<IRateGameService>();

    public void OverrideBaseRateGameSettings(RateGameData rateGameData)
    {
        _rateGameService!.RateGameData = rateGameData;
        _rateGameService.InitializeResets();
    }
}
