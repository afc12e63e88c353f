/*
 * Shows how a load run is going, fed by the load actions. Initialize activates the object and
 * subscribes; a progress action passes through OnLoadProgress to UpdateProgress, and the
 * completion action hides the object. ShowError puts a message in place of the bar.
 */
namespace Plovent.Tools;

/// <summary>Covers the canvas during a load run: tells which phase runs and how far the run is, or why it has failed.</summary>
public class CanvasLoadingView : Component
{
    [Stored] public Label _titleText = null!;
    [Stored] public Slider _progressSlider = null!;
    [Stored] public Label _progressText = null!;
    [Stored] public Label _errorText = null!;

    private readonly Subscriptions _subscriptions = new();

    public virtual void Initialize(IStartup startup, IActionService actionService)
    {
        Object.Active = true;
        // The same view is initialized again for later runs; without the clear, the old
        // subscriptions would handle each action a second time.
        _subscriptions.Clear();
        _subscriptions.Add<AsyncLoadProgressAction>(actionService, OnAsyncLoadProgress, startup);
        _subscriptions.Add<AsyncLoadCompleteAction>(actionService, OnAsyncLoadComplete, startup);
    }

    public void ShowError(string title, string message)
    {
        Object.Active = true;
        _titleText.Text = title;
        _progressSlider.Object.Active = _progressText.Object.Active = false;
        _errorText.Text = message;
    }

    protected virtual void OnAsyncLoadProgress(AsyncLoadProgressAction action) => OnLoadProgress(action.loadable, action.progress);

    protected virtual void OnAsyncLoadComplete(AsyncLoadCompleteAction action) => OnLoadComplete(action.loadable);

    protected virtual void OnLoadProgress(IAsyncLoadable? loadable, float progress) => UpdateProgress(loadable, progress);

    protected virtual void OnLoadComplete(IAsyncLoadable? loadable) => Object.Active = false;

    protected virtual void UpdateProgress(IAsyncLoadable? loadable, float progress)
    {
        // A null loadable adds nothing to the title, since a null string concatenates as empty.
        _titleText.Text = "Loading - " + loadable?.GetType().Name;
        // The slider takes the raw fraction and the text a percentage with two decimals, so 0.375
        // reads as 37.50%.
        _progressSlider.Value = progress;
        _progressText.Text = $"{progress * 100:F2}%";
    }
}
