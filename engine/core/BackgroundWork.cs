namespace Engine;

/// <summary>
/// Work of other threads under a clock that is moved by hand. Whoever sets it going waits until it is over or waits for a delay
/// itself, so that it takes the same frames on every machine.
/// </summary>
internal sealed class BackgroundWork
{
    /// <summary>Work that takes longer than this is taken to hang, and the game goes on beside it.</summary>
    private static readonly TimeSpan LongestStretch = TimeSpan.FromSeconds(60);

    private static readonly AsyncLocal<BackgroundWork?> CurrentWork = new();

    private volatile TaskCompletionSource _rest = new();
    private volatile bool _isOver;

    /// <summary>The work that the caller is part of.</summary>
    public static BackgroundWork? Current => CurrentWork.Value;

    public static Task<T> Run<T>(Func<Task<T>> work)
    {
        var (background, done) = (new BackgroundWork(), new TaskCompletionSource<T>());
        background.GoOn(() => Task.Run(() =>
        {
            CurrentWork.Value = background;
            return work();
        }).ContinueWith(ended =>
        {
            background._isOver = true;
            done.SetFromTask(ended);
            background.Rest();
        }, TaskScheduler.Default));
        return done.Task;
    }

    /// <summary>Sets the work going, and returns when it rests again.</summary>
    public void GoOn(Action wake)
    {
        var rest = _isOver ? _rest : _rest = new TaskCompletionSource();
        wake();
        rest.Task.Wait(LongestStretch);
    }

    public void Rest() => _rest.TrySetResult();
}
