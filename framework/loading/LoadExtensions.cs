namespace Vessick.Common;

public static class LoadExtensions
{
    /// <summary>Waits for all tasks, in whatever order they end, and reports the share done after each. Empties the list.</summary>
    public static async Task LoadWithProgress(this List<Task> loads, Action<float>? onProgress = null)
    {
        var total = loads.Count;
        while (loads.Count > 0)
        {
            loads.Remove(await Task.WhenAny(loads));
            onProgress?.Invoke((total - loads.Count) / (float)total);
        }
    }
}
