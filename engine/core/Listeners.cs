/*
 * Walks a delegate's invocation list and calls the entries one by one, since invoking the delegate
 * itself would stop at the first exception.
 */
namespace Engine;

/// <summary>Calls listeners so that a failure of one is logged and the others are still told.</summary>
public static class Listeners
{
    public static void Each(this Action? listeners)
    {
        if (listeners is null)
            return;
        // Delegates are immutable, so a listener removed during this loop is still called, and one
        // added waits for the next call.
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    public static void Each<T>(this Action<T>? listeners, T value)
    {
        if (listeners is null)
            return;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            // If the second of three throws, the third still gets the value.
            try
            {
                listener(value);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }
}
