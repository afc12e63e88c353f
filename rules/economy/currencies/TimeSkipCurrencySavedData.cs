namespace Tembrel.Implementation;

/// <summary>The record of an hourglass, stored under a class of its own.</summary>
[Record]
public class TimeSkipCurrencySavedData : CurrencySavedData, ITimeSkipCurrencySavedData
{
    public TimeSkipCurrencySavedData()
    {
    }

    public TimeSkipCurrencySavedData(string savedId) : base(savedId)
    {
    }
}
