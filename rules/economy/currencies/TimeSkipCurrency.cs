namespace Tembrel.Implementation;

/// <summary>An hourglass: spending one pays a stretch of production at once.</summary>
public class TimeSkipCurrency(string instanceId, string staticDataId) : Currency(instanceId, staticDataId), ITimeSkipCurrency
{
    private ITimeSkipCurrencyData _timeSkipCurrencyData = null!;
    private ITimeSkipCurrencySavedData _timeSkipCurrencySavedData = null!;

    public ITimeSkipCurrencyData timeSkipCurrencyData => _timeSkipCurrencyData;
    public ITimeSkipCurrencySavedData timeSkipCurrencySavedData => _timeSkipCurrencySavedData;

    public override void Inject(IResolver resolver)
    {
        base.Inject(resolver);
        _timeSkipCurrencyData = resolver.Resolve<ITimeSkipCurrencyData>(staticDataId);
        _timeSkipCurrencySavedData = resolver.Resolve<ITimeSkipCurrencySavedData>(instanceId);
    }

    public override void Cleanup(IEntityLoaderService entityLoaderService)
    {
        _timeSkipCurrencyData = null!;
        _timeSkipCurrencySavedData = null!;
        base.Cleanup(entityLoaderService);
    }
}
