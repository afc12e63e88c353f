namespace Plovent.Implementation;

/// <summary>
/// The timer of a production cycle. Its start is the one in the saved record and nobody else moves it: a collect that
/// changes the speed of its own room would otherwise pay periods twice.
/// </summary>
public class ProductionTimer(IBaseCollectorEntitySavedData savedData, long duration, bool loop) : TimerSubscription(duration, loop)
{
    private readonly IBaseCollectorEntitySavedData _savedData = savedData;

    public override long startTimestamp
    {
        get => _savedData.timeStarted;
        set { }
    }

    /// <summary>Milliseconds that are not to be paid.</summary>
    public void Skip(long duration) => _savedData.BeginProduction(_savedData.timeStarted + duration);
}
