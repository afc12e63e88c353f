namespace Plovent.Implementation;

/// <summary>How much of a currency the player holds, and whether it is in play and was ever received.</summary>
[Record]
public class CurrencySavedData : BaseSavedData, ICurrencySavedData
{
    private const long FileTimeEpochTicks = 504911232000000000;
    private const long Never = 2650467743999999999;

    [Stored] private double _amount;
    [Stored] private bool _available;
    [Stored] private bool _obtained;
    [Stored] private long _dateObtained = Never;

    public CurrencySavedData()
    {
    }

    public CurrencySavedData(string savedId) : base(savedId)
    {
    }

    public double amount => _amount;
    public bool available => _available;
    public bool obtained => _obtained;
    public long dateObtained => _dateObtained;

    public override void Load()
    {
        base.Load();
        if (!double.IsFinite(_amount))
            throw new DataException($"The saved amount of {savedId} is {_amount}.");
    }

    public virtual void SetAmount(double amount)
    {
        if (double.IsNaN(amount))
        {
            PloventLog.LogException(new ArgumentException($"The amount of {savedId} cannot be {amount}."));
            return;
        }
        // A purse that overflows is full.
        _amount = Math.Clamp(amount, double.MinValue, double.MaxValue);
        Save();
    }

    public virtual void SetAvailability(bool isAvailable)
    {
        _available = isAvailable;
        Save();
    }

    public virtual void SetObtained(bool isObtained)
    {
        _obtained = isObtained;
        _dateObtained = timerService.systemTime.Ticks - FileTimeEpochTicks;
        Save();
    }

    public override void Reset()
    {
        _amount = 0;
        _available = false;
        _obtained = false;
        _dateObtained = Never;
        base.Reset();
    }
}
