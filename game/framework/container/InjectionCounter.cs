namespace Marrowby.Systems;

/// <summary>Helps to find an object that is injected twice, or let go more often than it was injected.</summary>
public class InjectionCounter
{
    private int injectionCount;
    private string injectionContextString = "";

    public bool InjectionCountErrorDetected => injectionCount is not (0 or 1);

    /// <summary>Names the object in a report.</summary>
    public void SetInjectionContextString(string text) => injectionContextString = text;

    public virtual void IncrementInjectionCount()
    {
        injectionCount++;
        ReportInjectionCount();
    }

    public virtual void DecrementInjectionCount()
    {
        injectionCount--;
        ReportInjectionCount();
    }

    public override string ToString() => $"{injectionContextString}: {injectionCount}";

    /// <summary>Where a subclass tells of the count.</summary>
    protected virtual void ReportInjectionCount() { }
}
