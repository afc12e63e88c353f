namespace Marrowby.Systems;

/// <summary>Helps to find an object that is injected twice, or let go more often than it was injected.</summary>
public class InjectionCounter
{
    private int injectionCount;
    private string injectionContextString = "";

    /// <summary>No counter raises it: each is asked for itself.</summary>
    public static bool InjectionErrorDetected => false;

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

    /// <summary>Places for a breakpoint while such an object is hunted.</summary>
    public void OnInject() { }

    public void OnEject() { }

    public static void ReportInjectionResults() { }

    public override string ToString() => $"{injectionContextString}: {injectionCount}";

    /// <summary>Where a subclass tells of the count.</summary>
    protected virtual void ReportInjectionCount() { }
}
