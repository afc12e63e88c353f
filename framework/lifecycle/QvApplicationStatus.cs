namespace Vessick.Common;

/// <summary>Tells plain objects whether the game is paused or in front, also before this component exists.</summary>
public class QvApplicationStatus : PersistentSingleton<QvApplicationStatus>
{
    private static readonly HostLocal<Status> Current = new(() => new Status());

    /// <summary>In the background and not in front.</summary>
    public static bool GamePaused => AppPaused && !AppFocused;

    /// <summary>In front and not in the background.</summary>
    public static bool GameFocused => !AppPaused && AppFocused;

    public static bool AppPaused => Current.Value.Paused;

    public static bool AppFocused => Current.Value.Focused;

    public static event Action<bool> OnGamePaused
    {
        add => Current.Value.OnGamePaused += value;
        remove => Current.Value.OnGamePaused -= value;
    }

    public static event Action<bool> OnGameFocused
    {
        add => Current.Value.OnGameFocused += value;
        remove => Current.Value.OnGameFocused -= value;
    }

    protected override void Initialise()
    {
        GameHost.Current.FocusChanged += FocusChanged;
        GameHost.Current.Paused += Paused;
    }

    protected override void Deinitialise()
    {
        GameHost.Current.FocusChanged -= FocusChanged;
        GameHost.Current.Paused -= Paused;
    }

    private static void FocusChanged(bool focus)
    {
        Current.Value.Focused = focus;
        if (focus == GameFocused)
            Current.Value.OnGameFocused?.Invoke(focus);
    }

    private static void Paused(bool pause)
    {
        Current.Value.Paused = pause;
        if (pause == GamePaused)
            Current.Value.OnGamePaused?.Invoke(pause);
    }

    private sealed class Status
    {
        public bool Paused;
        public bool Focused = true;
        public Action<bool>? OnGamePaused;
        public Action<bool>? OnGameFocused;
    }
}
