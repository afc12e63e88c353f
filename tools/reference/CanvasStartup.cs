/*
 * Builds the load phases of each kind of run by adding canvas phases around those of the base
 * class. Phases run in the order they are added, so the place of each call decides when the view
 * appears, when the cheats hide and when the canvas is waited for. A failed phase ends up as an
 * error on the same loading view.
 */
namespace Plovent.Tools;

/// <summary>Starts the sample game behind the loading view, and ends each run only when the canvas shows what was loaded.</summary>
public class CanvasStartup : SimpleStartup
{
    [Stored] public CanvasUI _canvasUI = null!;
    [Stored] public CanvasLoadingView _canvasLoadingView = null!;
    [Stored] public CanvasDebugToggle? _canvasDebugToggle;

    public override void ResetGame(bool resetUser)
    {
        base.ResetGame(resetUser);
        // Forgets which ended events were told, so that they can be told again after a reset.
        _canvasUI.eventEndedDialogStatus.Clear();
    }

    protected override void SetInitializationLoadPhases()
    {
        ShowLoadingView();
        ToggleCheats(false);
        base.SetInitializationLoadPhases();
    }

    protected override void SetLoadContentLoadPhases(string? contentId)
    {
        base.SetLoadContentLoadPhases(contentId);
        WaitForCanvas();
    }

    protected override void SetClearContentLoadPhases(string contentId, bool resetContentId)
    {
        ShowLoadingView();
        // Added ahead of the base phases, so that the dialogs are cleared before those phases run.
        AddLoadPhase<CanvasCleanupUILoadPhase>().Initialize(_canvasUI);
        ToggleCheats(false);
        base.SetClearContentLoadPhases(contentId, resetContentId);
    }

    protected override void SetSwitchStageLoadPhases()
    {
        ShowLoadingView();
        ToggleCheats(false);
        base.SetSwitchStageLoadPhases();
        WaitForCanvas();
    }

    protected override void OnLoadPhaseFailed(ILoadPhase phase, Exception failure)
    {
        base.OnLoadPhaseFailed(phase, failure);
        _canvasLoadingView.ShowError("Loading failed - " + phase.GetType().Name, failure.Message);
    }

    private void ShowLoadingView() => AddLoadPhase<CanvasInitializeLoadingViewLoadPhase>().Initialize(_canvasLoadingView);

    private void ToggleCheats(bool isShown) => AddLoadPhase<CanvasToggleDebugUILoadPhase>().Initialize(_canvasDebugToggle, isShown);

    /// <summary>
    /// The wait for the content view is added first, so the cheats come back only once that view
    /// has loaded.
    /// </summary>
    private void WaitForCanvas()
    {
        AddLoadPhase<CanvasInitializeUILoadPhase>().Initialize(_canvasUI.canvasContentView);
        ToggleCheats(true);
    }
}
